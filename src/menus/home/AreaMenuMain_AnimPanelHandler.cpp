// AreaMenuMain_AnimPanelHandler.cpp: decides from the open popups and the speed of the map whether the side panels are shown.
#include "menus/home/AreaMenuMain_AnimPanelHandler.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/core/Clock.h"
#include "engine/input/Input.h"
#include "engine/lists/ScrollView.h"
#include "framework/menus/CanvasManager.h"
#include "framework/ui/HandleAnim.h"
#include "menus/main/MainMenu.h"
#include "menus/rewards/FlyPopup.h"
#include "town/DecorationManager.h"

// Without a map, Update takes the place as 0, which counts as an end. No fling is seen then, and
// only popups and EventShow hide the panels.
FIELDS_OF(AreaMenuMain_AnimPanelHandler, Optional(scroll))

// Popups that leave the home in sight. The side panels stay while one of them is open.
static constexpr const char* ExcludePopupList[] = {
    "Popup/CoinFlyPopup",   "Popup/StarFlyPopup",        "Popup/EventFestivalFlyPopup", "Popup/FirstTryPopup",
    "Popup/HammerFlyPopup", "Popup/CollectibleFlyPopup", "Popup/ItemRewardFlyPopup",    "Popup/UserLeagueTutorialPopup",
    "Popup/TextFlyPopup"};

void AreaMenuMain_AnimPanelHandler::Awake() {
  anim = Get<ClipPlayer>();
  anim->SetEnabled(false);
}

void AreaMenuMain_AnimPanelHandler::OnEnable() {
  Listen(CanvasManager::EventOnMenuPushed, &AreaMenuMain_AnimPanelHandler::OnMenuPushed);
  Listen(CanvasManager::EventOnMenuPopped, &AreaMenuMain_AnimPanelHandler::OnMenuPopped);
  Listen(EventShow, &AreaMenuMain_AnimPanelHandler::OnEventShow);
  // A finger that was lifted while this component was disabled went unnoticed, so the state of
  // touch and fling starts anew.
  waitTime = 0;
  canCheckScroll = false;
  Release();
  ShowInstant();
}

// ---- Sliding

void AreaMenuMain_AnimPanelHandler::ShowHideAnim(bool show) {
  isMenuShowed = show;
  HandleAnim::PlayAnim(show ? ANIM_SHOW : ANIM_HIDE, anim, true);
}

// Compares with the state the panels are heading for, not with how far the clip has come, so a
// slide that is under way isn't started again.
bool AreaMenuMain_AnimPanelHandler::CheckShowHideAnim(bool show) {
  if (show == isMenuShowed) return false;
  ShowHideAnim(show);
  return true;
}

bool AreaMenuMain_AnimPanelHandler::BringBack() {
  // The popup may still be open. Update stays out while it is, and OnMenuPopped has nothing left
  // to do because the panels count as shown.
  IsCheckPopup = false;
  return CheckShowHideAnim(true);
}

void AreaMenuMain_AnimPanelHandler::ShowInstant() {
  isMenuShowed = true;
  StartRoutine(CRShowInstant());
}

Routine AreaMenuMain_AnimPanelHandler::CRShowInstant() {
  co_await NextFrame();
  // A popup may have hidden the panels during the frame of waiting. Playing the default clip then
  // would put them back in sight.
  if (isMenuShowed) HandleAnim::PlayAnim(ANIM_DEFAULT, anim, true);
}

// ---- For popups

static bool CoversHome(const BaseUIMenu* menu) {
  const bool isExcluded = std::ranges::find(ExcludePopupList, menu->UIIdentifier) != std::end(ExcludePopupList);
  return menu->UILayer == eUILayer::Popup && !isExcluded;
}

// Looks at all open popups, since one that flies may lie over another that is still open.
bool AreaMenuMain_AnimPanelHandler::IsHomeFree() {
  return MainMenu::IsHomeInFront() && std::ranges::none_of(CanvasManager::GetAllOpenedUI(), [](const BaseUIMenu* menu) {
    return CoversHome(menu) && !menu->IsClosing() && !dynamic_cast<const FlyPopup*>(menu);
  });
}

void AreaMenuMain_AnimPanelHandler::OnMenuPushed(BaseUIMenu* menu) {
  // If a fling has hidden the panels already, IsCheckPopup stays false, so Update can bring them
  // back once no popup is shown.
  if (!CoversHome(menu) || !isMenuShowed || !MainMenu::IsHomeInFront()) return;
  ShowHideAnim(false);
  IsCheckPopup = true;
}

void AreaMenuMain_AnimPanelHandler::OnMenuPopped(BaseUIMenu* menu) {
  // During the greeting IsCheckPopup stays true. EndGreeting alone therefore doesn't return the
  // panels: a later popup that closes, BringBack, Release or EventShow has to.
  if (menu->UILayer != eUILayer::Popup || IsAnimShowPopup || isMenuShowed) return;
  if (CanvasManager::IsPopupShown() || !MainMenu::IsHomeInFront() || DecorationManager::IsDecoEditMode()) return;
  ShowHideAnim(true);
  IsCheckPopup = false;
}

void AreaMenuMain_AnimPanelHandler::OnEventShow(bool show) {
  // Panels hidden by this event are held like those hidden by a popup, so the map can't return
  // them. If no slide was needed, the hold stays as it was.
  if (CheckShowHideAnim(show)) IsCheckPopup = !show;
}

// ---- For the level map

void AreaMenuMain_AnimPanelHandler::Update() {
  if (IsCheckPopup || IsAnimShowPopup || CanvasManager::IsPopupShown()) return;
  if (Input::PointerDown()) canCheckScroll = true;
  if (Input::PointerUp()) canCheckScroll = false;

  constexpr float FLING_SPEED = 500;  // units a second
  const float place = scroll ? scroll->NormalizedPosition().y : 0;
  // At either end the map doesn't count as flung, however fast it moves there.
  const bool isAtEnd = place <= 0 || place >= 1;
  const bool isFlung = scroll && !isAtEnd && std::abs(scroll->Velocity().y) > FLING_SPEED;
  if (isFlung) {
    // Hiding needs a finger on the screen, but every fast frame renews the wait, also after the
    // finger has left. Say the map runs at 800 and slows to 400: from then on 0.42 seconds are
    // counted down, and the panels slide back in the frame after.
    if (isMenuShowed && canCheckScroll) ShowHideAnim(false);
    waitTime = WAIT_TIME;
  } else if (!isMenuShowed && waitTime <= 0) {
    ShowHideAnim(true);
  } else if (waitTime > 0) {
    waitTime -= Clock::DeltaTime();
  }
}
