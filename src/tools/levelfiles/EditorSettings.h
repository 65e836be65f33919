// EditorSettings.h: which level and folder the designer has chosen. The preferences keep it, so the game finds it during a test play,
// when the level editor doesn't exist. Indexes of levels begin with 0.
#pragma once
#include <string>

class EditorSettings {
 public:
  // The name that the designer gave to this window. Editors that run side by side keep their levels and folders under different
  // names.
  static inline std::string windowPrefix;

  // In a test play the game plays the level of the editor, and the player wins and loses nothing.
  static bool EditorPlay();
  static void SetEditorPlay(bool on);
  static int PlayLevelIndex();  // The level of the test play.
  static void SetPlayLevelIndex(int index);
  static int LevelIndex();  // The level that is open in the editor.
  static void SetLevelIndex(int index);
  static std::string LevelFolder();  // Empty if the designer works on the game's own levels.
  static void SetLevelFolder(const std::string& folder);
  static bool useChappter();  // A switch in the editor's bar, which nothing else reads.
  static void SetuseChappter(bool on);
};
