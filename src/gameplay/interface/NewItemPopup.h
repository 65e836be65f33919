// NewItemPopup.h: announces a new thing, or teaches the first steps, with a panel of the folder Tutorial. The level stands
// meanwhile, as under any popup.
#pragma once
#include "framework/ui/BaseMenu.h"
#include "services/analytics/GameTracking.h"

class Button;
class CanvasGroup;
class Label;
class TutorialController;
struct TutorialPathConfig;

class NewItemPopup : public BaseUIMenu {
  FIELDS(NewItemPopup)
  static constexpr const char* identifier = "Popup/NewItemPopup";
  static AnimPopupInfo animPopupInfo() { return {"Popup_Show", "Popup_Hide", "PopupTutorial_Show", "PopupTutorial_Hide"}; }

  Ref<Object> board, GBoard;  // the card, and where the panel lies on it
  Ref<Label> TextContent;
  Ref<Button> ButtonQuit, TapToContinueButton;
  Ref<CanvasGroup> tapToContGroup;
  Action<> callback;          // when it has gone

  // To its end.
  static Routine CRShow(const Object* tutorialPrefab, const TutorialPathConfig* config);

  void Init(const MenuParams& initParams) override;
  bool Setup(const Object* tutorialPrefab, const TutorialPathConfig& config);
  void HandleSafeChoice() override;
  // It counts as seen, however early it is closed.
  void Quit();

 private:
  void ShowTapToContinueButton(bool isChecked);
  Ref<TutorialController> tutController;
  GameTracking::eTutorialStep step = GameTracking::eTutorialStep::None;
};
