// BaseMenu.cpp: what comes with the opening and closing of a menu: animations, sounds, the dim background, and the actions
// that wait for its end.
#include "framework/ui/BaseMenu.h"

#include "engine/animation/Animator.h"
#include "engine/animation/Clip.h"
#include "engine/core/Text.h"
#include "engine/data/Layouts.h"
#include "framework/sound/SoundController.h"
#include "framework/ui/BGPopup.h"
#include "framework/ui/CanvasManager.h"
#include "framework/ui/HandleAnim.h"
#include "framework/ui/SelfFade.h"

bool BaseMenu::isInit = false;

namespace {
std::vector<std::string> listPopupId;          // open popups with a background, the newest last
Map<std::string, Ref<Animator>> dicAnimPopup;  // popups that were opened with an animation, and will close with one

void PlaySound(eSoundInfoType sound) {
  if (SoundController::I) SoundController::I->PlayTapSound(sound);
}

void BeforeShow(const ShowOptions& options) {
  if (options.isDisableCurPopup) CanvasManager::PopTop(eUILayer::Popup);
  if (options.isForceDisableBg) BaseMenu::UpdateBlackBackgroundWhenHide("");
}

void PlayShow(const std::string& identifier, BaseUIMenu* menu, const ShowOptions& options) {
  Ref<Animator> animator = menu->Get<Animator>();
  const bool wasClosedWithoutAnimation = BaseMenu::IsAnimPopup(identifier);
  const bool hasCommonAnimation = wasClosedWithoutAnimation || BaseMenu::IsAnimPopup(animator);
  if (!animator || (!hasCommonAnimation && !options.newAnimator)) return;
  dicAnimPopup.Set(identifier, animator);
  const bool playsOwn = options.newAnimator && !wasClosedWithoutAnimation;
  if (!playsOwn) return HandleAnim::PlayAnim(BaseMenu::nameAnimShow, animator);
  const bool isForced = false;
  HandleAnim::PlayAnim(options.newAnimator->nameAnimShow, animator, isForced, options.newAnimator->nameClipShow);
}

void AfterShow(const std::string& identifier, BaseUIMenu* menu, const ShowOptions& options) {
  if (menu->UILayer == eUILayer::Popup && options.isShowBlackUI) {
    BaseMenu::UpdateListPopupId(identifier);
    PlayShow(identifier, menu, options);
    BGPopup::Show();
    if (options.isForcePlayAnimBlackUI && BGPopup::I) BGPopup::I->PlayAnimShow();
    if (options.isUpdateSiblingBlackUI) BGPopup::SetSiblingIndex(menu->object->SiblingIndex() - 1);
  } else if (menu->UILayer == eUILayer::Popup && menu->Get<SelfFade>()) {
    // The popup has a dark cover of its own, often with a hole for the object that the player has to tap. The background
    // must not lie over that object.
    BaseMenu::UpdateBlackBackgroundWhenHide(identifier);
  } else if (menu->UILayer == eUILayer::Menu && !CanvasManager::IsPopupShown()) {
    BGPopup::Hide(true);  // The menu may have opened a popup at once, which needs the background. Then it stays.
  }
}

void RunAll(const std::vector<Action<>>& actions) {
  for (size_t i = 0; i < actions.size(); i++) actions[i]();  // By index, since an action may add another one.
}

// The hide animation has ended: closes the menu, and puts the background in order.
void Close(const std::string& identifier, Ref<BaseUIMenu> menu, std::shared_ptr<MenuClosing> closing, HideOptions options) {
  RunAll(closing->callbacks);
  const bool isPopup = menu && menu->UILayer == eUILayer::Popup;
  // Something else may have closed the menu meanwhile, and it may even be open again: then it stays.
  const bool isStillClosing = menu && menu->closing == closing && CanvasManager::IsSpecificUIShown(identifier) == menu;
  if (isStillClosing) {
    if (closing->isDestroy) CanvasManager::PopSelf(menu, true);
    else menu->Pop();
    std::erase(listPopupId, identifier);
  }
  if (CanvasManager::IsPopupShown() && !options.isForceHideBlackUI) {
    BaseMenu::UpdateBlackBackgroundWhenHide(identifier);
  } else {
    if (options.isForceHideBlackUI) BGPopup::Hide(true);  // Otherwise BGPopup waits a moment, in case another popup follows.
    if (options.isUpdateSiblingBlackUI && isPopup && BGPopup::I)
      BGPopup::SetSiblingIndex(std::max(BGPopup::I->object->SiblingIndex() - 2, 0));
  }
  RunAll(closing->onComplete);
}

bool IsOpenToStay(const std::string& identifier, const BaseUIMenu* menu) {
  return menu && !menu->IsClosing() && CanvasManager::IsSpecificUIShown(identifier) == menu;
}
}  // namespace

// ---- Showing

BaseUIMenu* BaseMenu::Show(const std::string& identifier, const MenuParams& initParams, const ShowOptions& options) {
  BeforeShow(options);
  if (IsShow(identifier)) return nullptr;
  if (options.isPlaySound) PlaySound(eSoundInfoType::popup_in);
  Ref<BaseUIMenu> menu = CanvasManager::Push(identifier, initParams);
  // A menu that finds nothing to show may have closed itself already.
  if (IsOpenToStay(identifier, menu)) AfterShow(identifier, menu, options);
  return menu;
}

Task<Ref<BaseUIMenu>> BaseMenu::ShowAsync(std::string identifier, MenuParams initParams, ShowOptions options) {
  BeforeShow(options);
  if (IsShow(identifier)) co_return nullptr;
  Ref<BaseUIMenu> menu = co_await CanvasManager::PushAsync(identifier, initParams);
  if (options.isPlaySound) PlaySound(eSoundInfoType::popup_in);
  if (IsOpenToStay(identifier, menu)) AfterShow(identifier, menu, options);
  co_return menu;
}
Task<Ref<BaseUIMenu>> BaseMenu::ShowAsync(std::string identifier, MenuParams initParams) {
  return ShowAsync(std::move(identifier), std::move(initParams), ShowOptions());
}
Task<Ref<BaseUIMenu>> BaseMenu::ShowAsync(std::string identifier) { return ShowAsync(std::move(identifier), MenuParams()); }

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
Task<bool> BaseMenu::ShowAndWait(std::string identifier) { return ShowAndWait(std::move(identifier), MenuParams()); }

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

  std::string state, clip;  // of the hide animation, if the menu has one
  Ref<Animator> animator = dicAnimPopup.Contains(identifier) ? menu->Get<Animator>() : nullptr;
  if (menu->UILayer == eUILayer::Popup && IsAnimPopup(animator)) {
    state = nameAnimHide;
  } else if (options.newAnimator && animator) {
    state = options.newAnimator->nameAnimHide;
    clip = options.newAnimator->nameClipHide;
  }
  // The action belongs to CanvasManager, not to the popup: it must run even if the popup is destroyed meanwhile.
  Action<> close = Do(CanvasManager::I.Get(), [=] { Close(identifier, menu, closing, options); });
  if (!state.empty()) {
    dicAnimPopup.Remove(identifier);
    HandleAnim::PlayAnim(state, animator, false, clip, 0, 0, close);
  } else if (auto* fade = menu->Get<SelfFade>()) {
    fade->Leave(close);
  } else {
    close();
  }
}

void BaseMenu::UpdateBlackBackgroundWhenHide(const std::string& currentUIId) {
  for (size_t i = listPopupId.size(); i-- > 0;) {
    BaseUIMenu* popup = listPopupId[i] == currentUIId ? nullptr : CanvasManager::IsSpecificUIShown(listPopupId[i]);
    if (!popup) continue;
    // First to the lowest place, so that the popup's index doesn't depend on where the background was.
    BGPopup::SetSiblingIndex(0);
    BGPopup::SetSiblingIndex(std::max(popup->object->SiblingIndex() - 1, 0));
    return;
  }
  BGPopup::Hide(true);
}

void BaseMenu::PopAllLayer(eUILayer layer) {
  BGPopup::Hide(true);
  CanvasManager::PopAllLayer(layer);
}

// ---- Questions

void BaseMenu::UpdateListPopupId(const std::string& identifier) {
  std::erase(listPopupId, identifier);
  listPopupId.push_back(identifier);
}

bool BaseMenu::IsShow(const std::string& identifier) { return CanvasManager::IsSpecificUIShown(identifier) != nullptr; }
bool BaseMenu::Exists(const std::string& identifier) { return Layouts::Exists("UI/" + identifier); }
BaseUIMenu* BaseMenu::GetMenu(const std::string& identifier) { return CanvasManager::GetMenu(identifier); }
BaseUIMenu* BaseMenu::GetCurrentMenuByLayer(eUILayer layer) { return CanvasManager::GetCurrentMenuByLayer(layer); }
bool BaseMenu::IsLayerPopup(eUILayer layer) { return layer == eUILayer::Popup; }
bool BaseMenu::IsLayerMenu(eUILayer layer) { return layer == eUILayer::Menu; }

bool BaseMenu::IsAnimPopup(const std::string& identifier) { return IsAnimPopup(dicAnimPopup.Get(identifier)); }
bool BaseMenu::IsAnimPopup(const Animator* animator) {
  return animator && animator->clips && Text::Contains(animator->clips->name, "Controller");
}
