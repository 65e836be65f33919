// BaseMenu.cpp: opens and closes menus with their sounds and animations, and runs the actions that wait for their end.
#include "framework/menus/BaseMenu.h"

#include "engine/layouts/Layouts.h"
#include "framework/menus/BGPopup.h"
#include "framework/menus/BackgroundPlace.h"
#include "framework/menus/CanvasManager.h"
#include "framework/menus/PopupAnimation.h"
#include "framework/sound/SoundController.h"

bool BaseMenu::isInit = false;

namespace {
void PlaySound(eSoundInfoType sound) {
  if (SoundController::I) SoundController::I->PlayTapSound(sound);
}

void RunAll(const std::vector<Action<>>& actions) {
  for (size_t i = 0; i < actions.size(); i++) actions[i]();  // By index, since an action may add another one.
}

// The hide animation has ended.
void Close(const std::string& identifier, Ref<BaseUIMenu> menu, std::shared_ptr<MenuClosing> closing, HideOptions options) {
  // These run while the menu is still in its place. They may close it or open it again, so its
  // state is looked up only afterwards.
  RunAll(closing->callbacks);
  const bool isPopup = menu && BaseMenu::IsLayerPopup(menu->UILayer);
  // Something else may have closed the menu meanwhile, and it may even be open again: then it stays.
  const bool isStillClosing = menu && menu->closing == closing && CanvasManager::IsSpecificUIShown(identifier) == menu;
  if (isStillClosing) {
    // Read from the shared `closing` and not from `options`, because a later Hide may have asked
    // for the menu to be destroyed.
    if (closing->isDestroy) CanvasManager::PopSelf(menu, true);
    else menu->Pop();
    BackgroundPlace::Remove(identifier);
  }
  // These are the options of the Hide that began the closing. A later Hide adds its callbacks and
  // `isDestroy`, but its other options have no effect.
  BackgroundPlace::OnHidden(identifier, isPopup, options);
  RunAll(closing->onComplete);
}

bool IsOpenToStay(const std::string& identifier, const BaseUIMenu* menu) {
  return menu && !menu->IsClosing() && CanvasManager::IsSpecificUIShown(identifier) == menu;
}
}  // namespace

// ---- Showing

BaseUIMenu* BaseMenu::Show(const std::string& identifier, const MenuParams& initParams, const ShowOptions& options) {
  if (options.isDisableCurPopup) CanvasManager::PopTop(eUILayer::Popup);
  if (options.isForceDisableBg) BackgroundPlace::Follow();
  // The two steps above take effect even if the menu turns out to be open and null is returned.
  if (IsShow(identifier)) return nullptr;
  if (options.isPlaySound) PlaySound(eSoundInfoType::popup_in);
  Ref<BaseUIMenu> menu = CanvasManager::Push(identifier, initParams);
  if (!IsOpenToStay(identifier, menu)) return menu;  // It has found nothing to show, and has closed itself.
  if (IsLayerPopup(menu->UILayer) && options.isShowBlackUI) PopupAnimation::PlayShow(menu, options.newAnimator);
  BackgroundPlace::OnShown(*menu, options);
  return menu;
}

// The parameters are taken by value, because the coroutine goes on after the caller's expression
// has ended. References to temporary objects would be dangling by the next frame.
Task<Ref<BaseUIMenu>> BaseMenu::ShowAsync(std::string identifier, MenuParams initParams, ShowOptions options) {
  co_await NextFrame();
  co_return Show(identifier, initParams, options);
}

Task<bool> BaseMenu::ShowAndWait(std::string identifier, MenuParams initParams, ShowOptions options) {
  while (IsShow(identifier)) co_await NextFrame();
  Ref<BaseUIMenu> menu = Show(identifier, initParams, options);
  // The same menu object is used again when it reopens, so the pointer alone can't tell two
  // openings apart. If this was opening 3 and the count is 4 a frame later, the wait is over,
  // though the menu is shown.
  const int opening = menu ? menu->timesOpened : 0;
  auto isSameOpening = [&] { return menu && menu->timesOpened == opening; };
  auto isShown = [&] { return isSameOpening() && CanvasManager::IsSpecificUIShown(identifier) == menu; };
  const bool hadNothingToShow = !isShown();
  // A menu that closed itself at once counts as answered. Else CRAsk would open it again and
  // again.
  bool isAnswered = hadNothingToShow;
  while (isShown()) {
    co_await NextFrame();
    // Hide leaves a trace here, since the menu is closing for a while before it is gone. A menu
    // that is swept away vanishes without that, and the result stays false. The closing of a newer
    // opening doesn't count.
    if (isSameOpening() && menu->IsClosing()) isAnswered = true;
  }
  co_return isAnswered;
}
Task<bool> BaseMenu::ShowAndWait(std::string identifier, MenuParams initParams) {
  return ShowAndWait(std::move(identifier), std::move(initParams), ShowOptions());
}

Routine BaseMenu::CRAsk(std::string identifier, bool (*mayAsk)()) {
  bool isAnswered = false;
  while (!isAnswered) {
    // Asked anew in each round: after the popup was swept away, it may have to wait again until
    // the moment suits.
    co_await Until(mayAsk);
    isAnswered = co_await ShowAndWait(identifier);
  }
}

// ---- Hiding

void BaseMenu::Hide(const std::string& identifier, const HideOptions& options) {
  Ref<BaseUIMenu> menu = CanvasManager::IsSpecificUIShown(identifier);
  if (!menu) return;
  const bool wasClosing = menu->IsClosing();
  if (!wasClosing) menu->StartClosing();
  // All calls of Hide during one closing share this object, and the action below holds it too. So
  // callbacks added while the animation runs are still found at its end, even if the menu has been
  // destroyed.
  const std::shared_ptr<MenuClosing> closing = menu->closing;
  if (options.callback) closing->callbacks.push_back(options.callback);
  if (options.onComplete) closing->onComplete.push_back(options.onComplete);
  if (options.isDestroy) closing->isDestroy = true;
  // The first call has already started the sound and the animation, and its action will run the
  // callbacks that were just added.
  if (wasClosing) return;
  if (options.isPlaySound) PlaySound(eSoundInfoType::popup_out);

  // The action belongs to CanvasManager, not to the popup: it must run even if the popup is destroyed meanwhile.
  Action<> close = Do(CanvasManager::I.Get(), [=] { Close(identifier, menu, closing, options); });
  PopupAnimation::PlayHide(menu, options.newAnimator, close);
}

void BaseMenu::PopAllLayer(eUILayer layer) {
  // Forced, since `isHoldBG` would otherwise keep the background although the popups may be gone.
  BGPopup::Hide(true);
  CanvasManager::PopAllLayer(layer);
}

// ---- Questions

bool BaseMenu::IsShow(const std::string& identifier) { return CanvasManager::IsSpecificUIShown(identifier) != nullptr; }
// For "Popup/HintPopup" the layout is "UI/Popup/HintPopup".
bool BaseMenu::Exists(const std::string& identifier) { return Layouts::Exists("UI/" + identifier); }
BaseUIMenu* BaseMenu::GetMenu(const std::string& identifier) { return CanvasManager::GetMenu(identifier); }
BaseUIMenu* BaseMenu::GetCurrentMenuByLayer(eUILayer layer) { return CanvasManager::GetCurrentMenuByLayer(layer); }
bool BaseMenu::IsAnimPopup(const std::string& identifier) { return PopupAnimation::HasCommon(identifier); }
bool BaseMenu::IsAnimPopup(const Animator* animator) { return PopupAnimation::IsCommon(animator); }

// An identifier that is listed already moves to the end, so each popup stands in the list once.
void BaseMenu::UpdateListPopupId(const std::string& identifier) { BackgroundPlace::Add(identifier); }
void BaseMenu::UpdateBlackBackgroundWhenHide(const std::string& currentUIId) { BackgroundPlace::Follow(currentUIId); }
