// LevelEditorUI.h: the level editor. It holds one level at a time, undoes and redoes changes of it, and hands it to the game for
// a test play. Views show parts of the level (RecordView.h). A view calls BackupData before it changes the level.
//
// The editor has two pages: the paths of the level, and the patterns, which are rows of balls that many levels share. On the page
// of patterns, the keys for undo, redo and save belong to the pattern that the designer pressed last.
#pragma once
#include "framework/core/Singleton.h"
#include "tools/levelfiles/EditedFile.h"
#include "tools/levelfiles/EditorSettings.h"

class BallPalette;
class EPatternArea;
class EQuestion;
class Label;

class LevelEditorUI : public SingletonMono<LevelEditorUI>, public EditorSettings {
  FIELDS(LevelEditorUI)
  static constexpr Color TEXT = Color::Hex(0xE6EBF2), DIM = Color::Hex(0x93A0B4), WRONG = Color::Hex(0xFF7B6B);
  static constexpr Color WELL = Color::Hex(0x1B2028), FOCUSED = Color::Hex(0x24364F);

  Ref<BallPalette> palette;
  Ref<EQuestion> question;
  Ref<Object> views;  // Holds all views of the level.
  Ref<Label> textMessage, textStatistic;
  Ref<Object> pathsPage, patternsPage;  // One of them is shown.
  Ref<EPatternArea> patterns;
  Ref<Object> buttonPatterns;  // Leads to the other page.
  bool isDrawMode = true;      // A plain click on a ball paints it.
  LevelConfig levelConfig;     // The level, with all changes that are not saved yet.
  // The bar and other panels show the level's number and file anew. Raised after loading, and also when the editor stays with
  // its level although the designer has typed another number.
  Event<> OnLevelLoaded;

  void Awake() override;
  void Start() override;
  void LateUpdate() override { BringUpToDate(); }
  void OnDestroy() override;

  // ---- The level
  // Reads the level at LevelIndex from its file. If it has none, the editor keeps the level that was open before, so that the
  // designer can save it as a copy under the new number.
  void LoadLevel();
  // Saves the level, then calls `then`. May ask the designer first whether to replace what others have written. In that case it
  // returns false at once, and goes on after the answer.
  bool SaveLevel(Action<> then = {});
  bool ShowsPaths() const { return showsPaths; }
  bool IsChanged() const { return isChanged; }
  int Openings() const { return openings; }  // How many levels were opened or begun so far.
  // Does the level come from the folder and number that are chosen now? The designer may have typed another folder since it was
  // read.
  bool IsFromHere() const;
  // Call this before something that ends the work on this level. Calls `go` at once if all is saved. Otherwise it asks the
  // designer what to do with the changes, first with those of patterns, then with the level's. `what` names the step for the
  // answer "… without saving".
  void Leave(const std::string& what, Action<> go);
  void Play();
  void OnMap();          // Opens the level's map in the path tool, even if the level can't be played yet.
  void OnNew();          // Replaces the level by a small new one. The designer can undo that.
  void OnGame();         // Leaves the editor for the game.
  static void Return();  // Comes back from a test play.

  // ---- Changes
  void BackupData();                  // Call this before each change of the level: it keeps a step for Undo.
  void Changed() { isStale = true; }  // Call this after a change outside the level, such as one of a pattern: views show it.
  void Undo();
  void Redo();
  bool CanUndo() const;
  bool CanRedo() const;

  void OnPatterns();  // Goes to the other page.
  // All patterns that a path can use, as their files had them when the page of paths was opened.
  const std::vector<PatternConfig>& PatternsForPaths() const { return patternsForPaths; }

  // How many balls and covers of each kind the level has, as text.
  std::string GetInfo() const;
  // Both show a message below the editor until the next one. An empty one clears the place.
  void Tell(const std::string& message);
  void Warn(const std::string& problem);

 private:
  static bool MayClose();
  void FillStarScores();
  void BringUpToDate();  // After a change: works out `isChanged`, and refreshes the views.
  void EndTyping();
  void LeaveLevel(const std::string& what, Action<> go);
  void PlayNow();
  void OpenMap();
  void SaveIfNeeded(Action<> go);  // Calls `go` once the level is in its file.
  void GoToGame();
  void ShowPatterns(bool on);
  void ShowStep(const char* said, const LevelConfig& before);
  bool SaveInto(const std::string& file, Action<> then);
  void Write(const std::string& file, Action<> then);
  void ReadAgainIfOthersWrote();

  EditedFile<LevelConfig> edited{levelConfig};
  std::vector<PatternConfig> patternsForPaths;
  bool showsPaths = false;  // False while this level has no readable file, and the editor still holds the one before.
  int openings = 0;
  bool isChanged = false;    // The level has unsaved changes.
  bool lacksScores = false;  // Its file has no scores for three stars.
  bool isStale = false;      // Something has changed since BringUpToDate.
};

inline LevelEditorUI& Editor() { return *LevelEditorUI::I; }
