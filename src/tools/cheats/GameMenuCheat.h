// GameMenuCheat.h: the panels beside a level that is played from the level editor. They edit its map (EditPathManager.h), step
// through levels, and try what levels do in other shapes and at another pace.
//
// What was changed on the map is saved before the level is played again, and asked for before it is left.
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

// Shapes of the window; they last as long as the program runs.
ENUM(ToolPhoneModel, None, Iphone, Ipad, IphoneX)

class GameMenuCheat : public SingletonMono<GameMenuCheat> {
  FIELDS(GameMenuCheat)
  static inline ToolPhoneModel toolPhoneModel = ToolPhoneModel::None;
  static constexpr float aspectList[] = {0.5622189f, 0.75f, 0.4613734f};  // width for height

  Ref<Object> wide, narrow;  // beside the level, or where it fills the window
  Ref<Object> leftPanel;     // what belongs to editing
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
  void OnReplay();                      // saves what was edited first
  void OnSave();
  void OnEditPath();
  // ---- The map
  void OnCommand(const std::string& name);  // one of the path tool's
  void OnCopyPattern();
  void OnPastePattern();
  // ---- Trying
  void OnWin();
  void OnAutoPlay();
  void OnShape(int model);
  void CaptureLevel();                  // or ends it, and goes back to the level from before

  void Tell(const std::string& message, bool isProblem = false);
  std::optional<Int2> CaptureRange();

 private:
  void Leave(const std::string& what, Action<> go);
  void GoTo(int levelIndex);
  void PlayAgain();
  void Save(Action<> then = {});        // also after a question
  void Write(const std::string& file, Action<> then);
  void ShowLevelNumber();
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
  float playingTime = 0;  // seconds
  bool hasBegun = false;  // the first level was loaded
  bool isChanged = false;
  double lookedAt = 0;                  // for changes
};
