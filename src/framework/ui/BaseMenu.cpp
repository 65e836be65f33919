// BaseMenu.cpp: what comes with the opening and closing of a menu: animations, sounds, the dim background, and the actions
// that wait for its end.
#include "framework/ui/BaseMenu.h"

#include "engine/data/Layouts.h"
#include "framework/sound/SoundController.h"
#include "framework/ui/BGPopup.h"
#include "framework/ui/BackgroundPlace.h"
#include "framework/ui/CanvasManager.h"
#include "framework/ui/PopupAnimation.h"
#include "framework/ui/SelfFade.h"

bool BaseMenu::isInit = false;

namespace {
void PlaySound(eSoundInfoType sound) {
  if (SoundController::I) SoundController::I->PlayTapSound(sound);
}

void AfterShowPopup(BaseUIMenu* popup, const ShowOptions& options) {
  if (options.isShowBlackUI) {
    BackgroundPlace::Add(popup->UIIdentifier);
    PopupAnimation::PlayShow(popup, options.newAnimator);
    BGPopup::Show();
    if (options.isForcePlayAnimBlackUI && BGPopup::I) BGPopup::I->PlayAnimShow();
    if (options.isUpdateSiblingBlackUI) BGPopup::SetSiblingIndex(popup->object->SiblingIndex() - 1);
    return;
  }
  BackgroundPlace::Remove(popup->UIIdentifier);  // It may have wanted the background when it was opened before.
  // A popup with a dark cover of its own often has a hole in it for the object that the player has to tap. The background must
  // not lie over that object.
  const bool hasOwnCover = popup->Get<SelfFade>();
  if (hasOwnCover) BackgroundPlace::Follow();
}

void AfterShow(BaseUIMenu* menu, const ShowOptions& options) {
  if (BaseMenu::IsLayerPopup(menu->UILayer)) return AfterShowPopup(menu, options);
  // The menu may have opened a popup at once, which needs the background. Then it stays.
  const bool isAlone = BaseMenu::IsLayerMenu(menu->UILayer) && !CanvasManager::IsPopupShown();
  if (isAlone) BGPopup::Hide(true);
}

void RunAll(const std::vector<Action<>>& actions) {
  for (size_t i = 0; i < actions.size(); i++) actions[i]();  // By index, since an action may add another one.
}

void AfterHide(const std::string& identifier, bool wasPopup, const HideOptions& options) {
  if (options.isForceHideBlackUI) BGPopup::Hide(true);
  else if (CanvasManager::IsPopupShown()) return BackgroundPlace::Follow(identifier);
  // Without force the background stays for a moment by itself, in case another popup follows.
  if (options.isUpdateSiblingBlackUI && wasPopup) BackgroundPlace::StepBack();
}

// The hide animation has ended.
void Close(const std::string& identifier, Ref<BaseUIMenu> menu, std::shared_ptr<MenuClosing> closing, HideOptions options) {
  RunAll(closing->callbacks);
  const bool isPopup = menu && BaseMenu::IsLayerPopup(menu->UILayer);
  // Something else may have closed the menu meanwhile, and it may even be open again: then it stays.
  const bool isStillClosing = menu && menu->closing == closing && CanvasManager::IsSpecificUIShown(identifier) == menu;
  if (isStillClosing) {
    if (closing->isDestroy) CanvasManager::PopSelf(menu, true);
    else menu->Pop();
    BackgroundPlace::Remove(identifier);
  }
  AfterHide(identifier, isPopup, options);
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
  if (IsShow(identifier)) return nullptr;
  if (options.isPlaySound) PlaySound(eSoundInfoType::popup_in);
  Ref<BaseUIMenu> menu = CanvasManager::Push(identifier, initParams);
  // A menu that finds nothing to show may have closed itself already.
  if (IsOpenToStay(identifier, menu)) AfterShow(menu, options);
  return menu;
}

Task<Ref<BaseUIMenu>> BaseMenu::ShowAsync(std::string identifier, MenuParams initParams, ShowOptions options) {
  co_await NextFrame();
  co_return Show(identifier, initParams, options);
}

Task<bool> BaseMenu::ShowAndWait(std::string identifier, MenuParams initParams, ShowOptions options) {
  while (IsShow(identifier)) co_await NextFrame();
  Ref<BaseUIMenu> menu = Show(identifier, initParams, options);
  const int opening = menu ? menu->timesOpened : 0;
  auto isSameOpening = [&] { return menu && menu->timesOpened == opening; };
  auto isShown = [&] { return isSameOpening() && CanvasManager::IsSpecificUIShown(identifier) == menu; };
  const bool hadNothingToShow = !isShown();
  bool isAnswered = hadNothingToShow;
  while (isShown()) {
    co_await NextFrame();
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
  const std::shared_ptr<MenuClosing> closing = menu->closing;
  if (options.callback) closing->callbacks.push_back(options.callback);
  if (options.onComplete) closing->onComplete.push_back(options.onComplete);
  if (options.isDestroy) closing->isDestroy = true;
  if (wasClosing) return;
  if (options.isPlaySound) PlaySound(eSoundInfoType::popup_out);

  // The action belongs to CanvasManager, not to the popup: it must run even if the popup is destroyed meanwhile.
  Action<> close = Do(CanvasManager::I.Get(), [=] { Close(identifier, menu, closing, options); });
  PopupAnimation::PlayHide(menu, options.newAnimator, close);
}

void BaseMenu::PopAllLayer(eUILayer layer) {
  BGPopup::Hide(true);
  CanvasManager::PopAllLayer(layer);
}

// ---- Questions

bool BaseMenu::IsShow(const std::string& identifier) { return CanvasManager::IsSpecificUIShown(identifier) != nullptr; }
bool BaseMenu::Exists(const std::string& identifier) { return Layouts::Exists("UI/" + identifier); }
BaseUIMenu* BaseMenu::GetMenu(const std::string& identifier) { return CanvasManager::GetMenu(identifier); }
BaseUIMenu* BaseMenu::GetCurrentMenuByLayer(eUILayer layer) { return CanvasManager::GetCurrentMenuByLayer(layer); }
bool BaseMenu::IsAnimPopup(const std::string& identifier) { return PopupAnimation::HasCommon(identifier); }
bool BaseMenu::IsAnimPopup(const Animator* animator) { return PopupAnimation::IsCommon(animator); }

void BaseMenu::UpdateListPopupId(const std::string& identifier) { BackgroundPlace::Add(identifier); }
void BaseMenu::UpdateBlackBackgroundWhenHide(const std::string& currentUIId) { BackgroundPlace::Follow(currentUIId); }
