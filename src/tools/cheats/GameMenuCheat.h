// GameMenuCheat.h: the panels beside a level that is played from the level editor. Here the designer goes from level to level,
// edits the map (EditPathManager.h does the work), and tries the level in windows of other shapes and at another speed.
//
// Changes of the map are saved before the level is played again. Before the designer leaves the level, a question offers to save
// them.
#pragma once
#include "engine/core/Math.h"
#include "framework/core/Singleton.h"

class Button;
class EIngameTab;
class EQuestion;
class InputField;
class InputPositionGroup;
class Label;
class Toggle;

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
  Ref<InputField> inputLevel, inputCapture, inputFieldStartGunPos, inputGridSize, inputScaleSpeed, inputStreakThunder,
      inputStreakColorBursh, inputStreakRocket;
  Ref<Toggle> pathComboToggle, gridToggle, rulerToggle;
  Ref<Object> rulers;
  Ref<Button> buttonUndo, buttonRedo, buttonSave, buttonEditPath, buttonCapture;
  Ref<Object> changedMark;
  Ref<InputPositionGroup> inputPositionGroup;
  Ref<Label> textPlayingTime, textResult, textMessage;
  Ref<EQuestion> question;

  void Awake() override;
  void Start() override;
  void Update() override;
  void OnEnable() override;
  void OnDestroy() override;

  void OnTab(int index);
  // ---- Which level, and back
  void OnEditor();
  void OnNext();
  void OnBack();
  void OnReplay();  // Plays the level again. Saves changes of the map first.
  void OnSave();
  void OnEditPath();
  // ---- The map
  void OnCommand(const std::string& name);  // Carries out the command of the path tool with this name.
  void OnCopyPattern();
  void OnPastePattern();
  // ---- Trying
  void OnWin();
  void OnAutoPlay();
  void OnShape(int model);
  void CaptureLevel();  // Takes pictures of many levels. A second press stops that.

  void Tell(const std::string& message, bool isProblem = false);
  std::optional<Int2> CaptureRange();

 private:
  void Leave(const std::string& what, Action<> go);
  void GoTo(int levelIndex);
  void PlayAgain();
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
  void OnStartPushDone();
  void OnEndLevel();
  void OnSelectedPointChanged();
  void OnProblem(std::string why) { Tell(why, true); }
  void OnTakenBack(std::string what) { Tell(what); }
  void OnLevelTyped(const std::string& text);
  void ShowGunAngle();
  void OnGunAngleTyped(const std::string& text);
  void OnSettingTyped();
  void ShowSettings();
  void UpdatePlayingTime();
  Routine CRPlayingTime();
  Routine CRCaptureLevel2(Int2 range);
  void EndCapture();
  RoutineHandle coPlayingTime, capture;
  float playingTime = 0;  // Seconds.
  bool hasBegun = false;  // The game has started, and has loaded its first level.
  bool isChanged = false;
  double lookedAt = 0;  // When ShowState looked for changes last.
};
