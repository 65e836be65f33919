// NewItemPopup.h: shows a lesson during a level: a panel from the folder assets/Tutorial. Most panels lie on a card and
// explain something new. Those of the first levels cover the whole screen. The level stands still meanwhile, as under any
// popup.
#pragma once
#include "framework/menus/BaseMenu.h"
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

  Ref<Object> board, GBoard;  // the card; the place of the panel on it
  Ref<Label> TextContent;
  Ref<Button> ButtonQuit, TapToContinueButton;
  Ref<CanvasGroup> tapToContGroup;
  Action<> callback;  // called when the popup has closed

  // Shows a panel, and ends when the player has closed it.
  static Routine CRShow(const Object* tutorialPrefab, const TutorialPathConfig* config);

  void Init(const MenuParams& initParams) override;
  bool Setup(const Object* tutorialPrefab, const TutorialPathConfig& config);  // false if there is no panel
  void HandleSafeChoice() override;
  void Quit();  // The lesson counts as seen, however early the player closes it.

 private:
  void ShowTapToContinueButton(bool isKnown);
  Ref<TutorialController> tutController;  // the panel
  GameTracking::eTutorialStep step = GameTracking::eTutorialStep::None;
};
