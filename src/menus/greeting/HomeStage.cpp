// HomeStage.cpp: says when the next step may show something, and keeps the home out of the way meanwhile.
#include "menus/greeting/HomeStage.h"

#include "engine/input/Input.h"
#include "engine/ui/Canvas.h"
#include "framework/menus/BGPopup.h"
#include "framework/menus/BaseMenu.h"
#include "framework/menus/CanvasManager.h"
#include "menus/greeting/HomeTurn.h"
#include "menus/home/AreaMenuMain_AnimPanelHandler.h"
#include "menus/home/ButtonQuickPlayUI.h"
#include "menus/main/MainMenu.h"
#include "menus/map/AreaMenuMain_ScrollLevelController.h"
#include "menus/map/WayToNextLevel.h"
#include "menus/popups/Curtain.h"
#include "menus/rewards/RewardTurns.h"
#include "menus/widgets/PopupDetour.h"
#include "online/accounts/AuthenManager.h"
#include "online/accounts/DataConflict.h"
#include "town/DecorationManager.h"

// Polls in coroutines until the home has room, then opens a popup or clears the way for flights.
// SetShown records each opened menu, and this record feeds both the next wait and the limit on
// counted popups. Reserve starts a greeting with fresh values, BeginPopups and EndPopups frame its
// popups, and ResetOnShowPopupValue gives back touches, panels and background.
FIELDS_OF(HomeStage, touchGroup, sidePanels, levelMap)

// ---- Waiting

bool HomeStage::InWaitShowNextPopup() const {
  const bool isPlayerBusy = Input::PointerHeld() || DecorationManager::IsDecoEditMode();
  if (isPlayerBusy || isPause || !MainMenu::IsHomeInFront() || CanvasManager::IsPopupShown()) return true;

  const bool isQuestionDue = DataConflict::IsDue() || AuthenManager::I->IsLossUntold();
  if (isQuestionDue || PopupDetour::IsAway()) return true;
  if (waitsForCurtain && !MainMenu::I->IsUncovered()) return true;
  if (RewardTurns::IsInstanceValid() && RewardTurns::I->IsShowing()) return true;
  return currentShowPopupMenu && currentShowPopupMenu->ActiveInTree();
}

Routine HomeStage::CRWaitUntilFree() {
  co_await Until([this] { return !InWaitShowNextPopup(); });
}

// Has conditions of its own: one added to InWaitShowNextPopup doesn't hold back flights.
Routine HomeStage::CRWaitToFly() {
  auto* curtain = MainMenu::I->curtain->GetInParents<Curtain>();
  co_await Until([=, this] {
    // After a won level the player's figure first hops on to the next one.
    const bool isMapReady = levelMap->way->LeavesRoom();
    return !isPause && AreaMenuMain_AnimPanelHandler::IsHomeFree() && curtain->IsWide() && isMapReady;
  });
  sidePanels->EndGreeting();
  BGPopup::Hide(true);
  ButtonQuickPlayUI::Show();  // With it a hurried player ends the flights, and plays on.
  sidePanels->CheckShowHideAnim(true);
}

// ---- Opening popups

Routine HomeStage::CRWaitToShowCounted(std::string popupName, MenuParams initParams) {
  // Asked before the wait and not again after it. With two menus shown a third still opens; with
  // three the step ends at once.
  if (HasShownEnough()) co_return;
  co_await CRWaitToShowPopup(std::move(popupName), std::move(initParams));
}

Routine HomeStage::CRWaitToShowPopup(std::string popupName, MenuParams initParams) {
  // Loads before it waits, so that nothing suspends between finding the stage free and opening the
  // popup.
  if (!BaseMenu::GetMenu(popupName)) co_await CanvasManager::TryCacheUIAsync(popupName);
  co_await CRWaitUntilFree();
  SetShown(BaseMenu::Show(popupName, initParams));
}

void HomeStage::SetShown(BaseUIMenu* menu) {
  // A menu that didn't open neither counts nor replaces the last one.
  if (!menu) return;
  currentShowPopupMenu = menu;
  shownCount++;
}

// ---- For the greeting

void HomeStage::SetTouchable(bool touchable) { touchGroup->blocksTouches = touchable; }

void HomeStage::Reserve(eGreeting greeting) {
  // Has to come first, since it makes the home touchable again.
  ResetOnShowPopupValue();
  SetTouchable(false);
  shownCount = 0;
  // Later greetings begin with flights, which wait for the curtain by themselves.
  waitsForCurtain = greeting == eGreeting::FirstOfDay;
}

void HomeStage::BeginPopups() {
  sidePanels->BeginGreeting();
  HoldBackground(true);
}

void HomeStage::EndPopups() {
  HoldBackground(false);
  BGPopup::Hide();
  sidePanels->CheckShowHideAnim(true);
}

// Leaves shownCount as it is; only Reserve sets it back to 0.
void HomeStage::ResetOnShowPopupValue() {
  currentShowPopupMenu = nullptr;
  HoldBackground(false);
  SetTouchable(true);
  sidePanels->Release();
}

void HomeStage::HoldBackground(bool hold) {
  // Remembers the wish even while another area is in front, so that SetInView can darken the
  // background again when the home returns.
  holdsBackground = hold;
  BGPopup::isHoldBG = hold && MainMenu::IsHomeInFront();
}

void HomeStage::SetInView(bool inView) { BGPopup::isHoldBG = inView && holdsBackground; }
