// LevelEditorUI.h: the level editor. It holds one level at a time, leads back and forth through its changes, and hands it to the
// game for a test play. Views show parts of it (RecordView.h); whoever changes it calls BackupData before. On the page of
// patterns, the keys for steps back and forth and for saving belong to the one that was pressed last.
//
// What the game asks, and what must outlast a test play, belongs to the class: there is no editor while a level is played.
#pragma once
#include "engine/core/Math.h"
#include "framework/core/Singleton.h"
#include "gameplay/session/LevelConfig.h"
#include "tools/editor/Snapshots.h"

class BallPalette;
class EPatternArea;
class EQuestion;
class Label;

class LevelEditorUI : public SingletonMono<LevelEditorUI> {
  FIELDS(LevelEditorUI)
  static constexpr Color TEXT = Color::Hex(0xE6EBF2), DIM = Color::Hex(0x93A0B4), WRONG = Color::Hex(0xFF7B6B);
  static constexpr Color WELL = Color::Hex(0x1B2028), FOCUSED = Color::Hex(0x24364F);

  // ---- Kept in the preferences. Several editors side by side keep apart what is theirs by their instance name.
  static inline std::string windowPrefix;
  static bool EditorPlay();                  // the game takes its level from here, and books nothing
  static void SetEditorPlay(bool on);
  static int PlayLevelIndex();               // levels from 0
  static void SetPlayLevelIndex(int index);
  static int LevelIndex();
  static void SetLevelIndex(int index);
  static std::string LevelFolder();          // empty: that of the game
  static void SetLevelFolder(const std::string& folder);
  static bool useChappter();
  static void SetuseChappter(bool on);

  Ref<BallPalette> palette;
  Ref<EQuestion> question;
  Ref<Object> views;                         // all that show the record
  Ref<Label> textMessage, textStatistic;
  Ref<Object> pathsPage, patternsPage;       // one of them is shown
  Ref<EPatternArea> patterns;
  Ref<Object> buttonPatterns;                // leads to the other one
  bool isDrawMode = true;                    // a plain click on a ball paints it
  LevelConfig levelConfig;
  Event<> OnLevelLoaded;

  void Awake() override;
  void Start() override;
  void Update() override;
  void LateUpdate() override;
  void OnDestroy() override;

  // ---- The level
  void LoadLevel();                          // from its file; without one the level that is held stays, for a copy
  // False when it asks first. What is to follow comes after questions too.
  bool SaveLevel(Action<> then = {});
  bool ShowsPaths() const { return showsPaths; }
  bool IsChanged() const { return isChanged; }
  bool IsFromHere() const;                   // not from the folder that stood in the box before
  // Does it at once, or after asking what shall become of changes that are not saved: first those of patterns, then the level's.
  void Leave(const std::string& what, Action<> go);
  void Play();
  void OnMap();                              // opens it in the game, also of a level that can't be played yet
  void OnNew();                              // one to begin with, in place of what is held
  void OnGame();                             // leaves the editor
  // Back from the game.
  static void Return();

  // ---- Changes
  void BackupData();                         // before one
  void Changed() { isStale = true; }         // after one that kept no way back
  void Undo();
  void Redo();
  bool CanUndo() const;
  bool CanRedo() const;

  void OnPatterns();                         // the other page

  // How many balls and covers of each kind there are.
  std::string GetInfo() const;
  // Below the editor, until something else is told.
  void Tell(const std::string& message, bool isProblem = false);

 private:
  static bool MayClose();
  void Settle();                             // whatever is typed counts, and is looked at
  void LeaveLevel(const std::string& what, Action<> go);
  void PlayNow();
  void OpenMap();
  void WhenSaved(Action<> go);
  void GoToGame();
  void ShowPatterns(bool on);
  void TakeBack(bool found, const LevelConfig& before, const char* said);
  void ReadKeys();
  bool IsAnythingOpen() const;
  bool SaveInto(const std::string& file, Action<> then);
  void Write(const std::string& file, Action<> then);
  void TakeFromOthers();
  Snapshots& Steps() const { return Snapshots::Of(savedFile); }
  std::string savedFile, savedText;          // where the record belongs, and what is written there
  bool showsPaths = false;                   // not those of the level before, while this one has no file that can be read
  bool isChanged = false, isStale = false;
};

inline LevelEditorUI& Editor() { return *LevelEditorUI::I; }
