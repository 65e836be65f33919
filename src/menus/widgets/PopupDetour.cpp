#include "menus/widgets/PopupDetour.h"

#include "framework/ui/BaseMenu.h"
#include "framework/ui/CanvasManager.h"

// Whatever was opened, and what may follow it at once.
static Task<> Return(std::string identifier, Ref<BaseUIMenu> below) {
  do {
    while (CanvasManager::IsPopupShown()) co_await NextFrame();
    co_await NextFrame();
  } while (CanvasManager::IsPopupShown());
  MenuParams again = {1};  // it shows what it showed before
  if (BaseMenu::GetCurrentMenuByLayer(eUILayer::Menu) == below) BaseMenu::Show(identifier, again);
}

void PopupDetour::Go(Action<> open) {
  BaseUIMenu* popup = BaseMenu::GetCurrentMenuByLayer(eUILayer::Popup);
  if (!popup) return open();
  std::string identifier = popup->UIIdentifier;
  Ref<BaseUIMenu> below = BaseMenu::GetCurrentMenuByLayer(eUILayer::Menu);
  BaseMenu::Hide(identifier, {.onComplete = Do(CanvasManager::I.Get(), [=] {
    open();
    Return(identifier, below);
  })});
}
