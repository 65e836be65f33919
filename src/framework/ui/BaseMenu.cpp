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
std::vector<std::string> listPopupId;           // in the order of their last opening
Map<std::string, Ref<Animator>> dicAnimPopup;  // of popups that were shown with an animation

void PlaySound(eSoundInfoType sound) {
  if (SoundController::I) SoundController::I->PlayTapSound(sound);
}

void BeforeShow(const ShowOptions& options) {
  if (options.isDisableCurPopup) CanvasManager::PopTop(eUILayer::Popup);
  if (options.isForceDisableBg) BaseMenu::UpdateBlackBackgroundWhenHide("");
}

void PlayShow(const std::string& identifier, BaseUIMenu* menu, const ShowOptions& options) {
  Ref<Animator> animator = menu->Get<Animator>();
  bool known = BaseMenu::IsAnimPopup(identifier);  // it was closed without its hide animation
  if (!animator || (!known && !options.newAnimator && !BaseMenu::IsAnimPopup(animator))) return;
  dicAnimPopup.Set(identifier, animator);
  if (known || !options.newAnimator) HandleAnim::PlayAnim(BaseMenu::nameAnimShow, animator);
  else HandleAnim::PlayAnim(options.newAnimator->nameAnimShow, animator, false, options.newAnimator->nameClipShow);
}

void AfterShow(const std::string& identifier, BaseUIMenu* menu, const ShowOptions& options) {
  if (menu->UILayer == eUILayer::Popup && options.isShowBlackUI) {
    BaseMenu::UpdateListPopupId(identifier);
    PlayShow(identifier, menu, options);
    BGPopup::Show();
    if (options.isForcePlayAnimBlackUI && BGPopup::I) BGPopup::I->PlayAnimShow();
    if (options.isUpdateSiblingBlackUI) BGPopup::SetSiblingIndex(menu->object->SiblingIndex() - 1);
  } else if (menu->UILayer == eUILayer::Popup && menu->Get<SelfFade>()) {
    // It has a darkness of its own, often with a hole for what is to be tapped: nothing else may lie over that.
    BaseMenu::UpdateBlackBackgroundWhenHide(identifier);
  } else if (menu->UILayer == eUILayer::Menu && !CanvasManager::IsPopupShown()) {
    BGPopup::Hide(true);  // a popup that greets at once keeps it
  }
}

void RunAll(const std::vector<Action<>>& actions) {
  for (size_t i = 0; i < actions.size(); i++) actions[i]();  // one may add another
}

void Close(const std::string& identifier, Ref<BaseUIMenu> menu, std::shared_ptr<MenuClosing> closing, HideOptions options) {
  RunAll(closing->callbacks);
  bool layerPopup = menu && menu->UILayer == eUILayer::Popup;
  // Something else may have closed it meanwhile, and opened it again.
  if (menu && menu->closing == closing && CanvasManager::IsSpecificUIShown(identifier) == menu) {
    if (closing->isDestroy) CanvasManager::PopSelf(menu, true);
    else menu->Pop();
    std::erase(listPopupId, identifier);
  }
  if (CanvasManager::IsPopupShown() && !options.isForceHideBlackUI) {
    BaseMenu::UpdateBlackBackgroundWhenHide(identifier);
  } else {
    if (options.isForceHideBlackUI) BGPopup::Hide(true);  // else it looks by itself whether another one follows
    if (options.isUpdateSiblingBlackUI && layerPopup && BGPopup::I)
      BGPopup::SetSiblingIndex(std::max(BGPopup::I->object->SiblingIndex() - 2, 0));
  }
  RunAll(closing->onComplete);
}

// Nor is it on its way out.
bool IsOpen(const std::string& identifier, const BaseUIMenu* menu) {
  return menu && !menu->IsClosing() && CanvasManager::IsSpecificUIShown(identifier) == menu;
}
}  // namespace

// ---- Showing

BaseUIMenu* BaseMenu::Show(const std::string& identifier, const MenuParams& initParams, const ShowOptions& options) {
  BeforeShow(options);
  if (IsShow(identifier)) return nullptr;
  if (options.isPlaySound) PlaySound(eSoundInfoType::popup_in);
  Ref<BaseUIMenu> menu = CanvasManager::Push(identifier, initParams);
  // Some close themselves as they find nothing to show.
  if (IsOpen(identifier, menu)) AfterShow(identifier, menu, options);
  return menu;
}

Task<Ref<BaseUIMenu>> BaseMenu::ShowAsync(std::string identifier, MenuParams initParams, ShowOptions options) {
  BeforeShow(options);
  if (IsShow(identifier)) co_return nullptr;
  Ref<BaseUIMenu> menu = co_await CanvasManager::PushAsync(identifier, initParams);
  if (options.isPlaySound) PlaySound(eSoundInfoType::popup_in);
  if (IsOpen(identifier, menu)) AfterShow(identifier, menu, options);
  co_return menu;
}
Task<Ref<BaseUIMenu>> BaseMenu::ShowAsync(std::string identifier, MenuParams initParams) {
  return ShowAsync(std::move(identifier), std::move(initParams), ShowOptions());
}
Task<Ref<BaseUIMenu>> BaseMenu::ShowAsync(std::string identifier) { return ShowAsync(std::move(identifier), MenuParams()); }

Task<bool> BaseMenu::ShowAndWait(std::string identifier, MenuParams initParams, ShowOptions options) {
  while (IsShow(identifier)) co_await NextFrame();
  Ref<BaseUIMenu> menu = Show(identifier, initParams, options);
  int opening = menu ? menu->timesOpened : 0;
  auto isSame = [&] { return menu && menu->timesOpened == opening; };
  auto isShown = [&] { return isSame() && CanvasManager::IsSpecificUIShown(identifier) == menu; };
  bool isAnswered = !isShown();  // it had nothing to show
  while (isShown()) {
    co_await NextFrame();
    isAnswered |= isSame() && menu->IsClosing();
  }
  co_return isAnswered;
}
Task<bool> BaseMenu::ShowAndWait(std::string identifier, MenuParams initParams) {
  return ShowAndWait(std::move(identifier), std::move(initParams), ShowOptions());
}
Task<bool> BaseMenu::ShowAndWait(std::string identifier) { return ShowAndWait(std::move(identifier), MenuParams()); }

Routine BaseMenu::CRAsk(std::string identifier, bool (*mayAsk)()) {
  for (bool isAnswered = false; !isAnswered;) {
    co_await Until(mayAsk);
    isAnswered = co_await ShowAndWait(identifier);
  }
}

// ---- Hiding

void BaseMenu::Hide(const std::string& identifier, const HideOptions& options) {
  Ref<BaseUIMenu> menu = CanvasManager::IsSpecificUIShown(identifier);
  if (!menu) return;
  bool already = menu->IsClosing();
  if (!already) menu->StartClosing();
  std::shared_ptr<MenuClosing> closing = menu->closing;
  if (options.callback) closing->callbacks.push_back(options.callback);
  if (options.onComplete) closing->onComplete.push_back(options.onComplete);
  closing->isDestroy |= options.isDestroy;
  if (already) return;
  if (options.isPlaySound) PlaySound(eSoundInfoType::popup_out);

  std::string state, clip;
  Ref<Animator> animator = dicAnimPopup.Contains(identifier) ? menu->Get<Animator>() : nullptr;
  if (menu->UILayer == eUILayer::Popup && IsAnimPopup(animator)) {
    state = nameAnimHide;
  } else if (options.newAnimator && animator) {
    state = options.newAnimator->nameAnimHide;
    clip = options.newAnimator->nameClipHide;
  }
  // Owned by the stack, since what follows must happen even if the popup is destroyed meanwhile.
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
