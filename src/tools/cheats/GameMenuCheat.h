// GameMenuCheat.h: the panels beside a level that is played from the level editor. Here the designer goes from level to level,
// edits the map (EditPathManager.h does the work), and tries the level in windows of other shapes.
//
// Changes of the map are saved before the level is played again. Before the designer leaves the level, a question offers to save
// them.
//
// Beside this component stand TestResult (the clock, and how the game ended), TestSettings, and MapPictures.
#pragma once
#include "framework/core/Singleton.h"

class Button;
class EIngameTab;
class EQuestion;
class InputField;
class InputPositionGroup;
class Label;

// The phone whose shape the window takes. The choice lasts as long as the program runs.
ENUM(ToolPhoneModel, None, Iphone, Ipad, IphoneX)

class GameMenuCheat : public SingletonMono<GameMenuCheat> {
  FIELDS(GameMenuCheat)
  static inline ToolPhoneModel toolPhoneModel = ToolPhoneModel::None;
  static constexpr float aspectList[] = {0.5622189f, 0.75f, 0.4613734f};  // Width divided by height, for each model but None.

  Ref<Object> wide, narrow;  // `wide` holds the panels. A window that is too narrow for them shows `narrow` instead.
  Ref<Object> leftPanel;     // The panel for editing the map.
  std::vector<Ref<EIngameTab>> eIngameTabs;
  std::vector<Ref<Object>> eIngameViewers;
  Ref<InputField> inputLevel;
  Ref<Button> buttonUndo, buttonRedo, buttonSave, buttonEditPath;
  Ref<Object> changedMark;
  Ref<InputPositionGroup> inputPositionGroup;
  Ref<Label> textMessage;
  Ref<EQuestion> question;

  void Awake() override;
  void Start() override;
  void Update() override;
  void OnEnable() override;
  void OnDestroy() override;

  // Both show a message until the next one.
  void Tell(const std::string& message);
  void Warn(const std::string& problem);

  void OnTab(int index);
  void OnShape(int model);  // Gives the window the shape of this ToolPhoneModel.

  // ---- Which level, and back
  void OnEditor();
  void OnNext();
  void OnBack();
  void OnReplay();   // Plays the level again. Saves changes of the map first.
  void PlayAgain();  // The same without saving. If the level can't be played, it opens the map instead.
  void OnSave();
  // Call this before something that ends the work on this map. If it has unsaved changes, the designer is asked first. `what` names
  // the step for the answer "… without saving".
  void Leave(const std::string& what, Action<> go);

  // ---- The map
  void OnEditPath();  // Opens the map, or plays the level if the map is open.
  void CloseMap();
  void OnCommand(const std::string& name);  // Calls this method of EditPathManager.
  void OnBossPlace();
  void OnCopyPattern();
  void OnPastePattern();

  // ---- The running level
  void OnWin();
  void OnAutoPlay();

 private:
  void GoTo(int levelIndex);
  // May ask first whether to replace what others have written. `then` follows once the map is saved.
  void Save(Action<> then = {});
  void Write(const std::string& file, Action<> then);
  void ShowLevelNumber();
  void BeginOnceLevelIsThere();
  void ShowPanelsThatFit();
  void ReadKeys();
  void ShowState();
  static bool MayClose();
  void OnLevelLoaded();
  void OnSelectedPointChanged();
  void OnLevelTyped(const std::string& text);
  bool hasBegun = false;  // The game has started, and has loaded its first level.
  double lookedAt = 0;  // When ShowState looked for changes last.
};
