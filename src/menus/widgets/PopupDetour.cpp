#include "menus/widgets/PopupDetour.h"

#include "framework/ui/BaseMenu.h"
#include "framework/ui/CanvasManager.h"
#include "framework/ui/MenuAgain.h"
#include "menus/main/MainMenu.h"

namespace {
// What lies below the popups. The next level has the same menu, opened anew; the main menu has several areas.
struct Ground {
  Ref<BaseUIMenu> menu = BaseMenu::GetCurrentMenuByLayer(eUILayer::Menu);
  int opening = menu ? menu->timesOpened : 0;
  eAreaMenu area = MainMenu::I ? MainMenu::I->CurrentArea() : eAreaMenu::Main;
  bool operator==(const Ground&) const = default;
};

// After whatever was opened, and what may follow it at once.
Task<> Return(Ref<BaseUIMenu> from, int opening, std::string identifier, MenuParams openedWith, Ground ground) {
  do {
    while (CanvasManager::IsPopupShown()) co_await NextFrame();
    co_await NextFrame();
  } while (CanvasManager::IsPopupShown());
  bool wasShownSince = from && from->timesOpened != opening;
  if (Ground() == ground && !wasShownSince) BaseMenu::Show(identifier, from ? MenuParams{Again()} : openedWith);
}
}  // namespace

void PopupDetour::Go(BaseUIMenu* from, Action<> open) {
  if (!from) return open();
  if (from->IsClosing()) return;  // a second tap
  Ref<BaseUIMenu> popup = from;
  int opening = from->timesOpened;
  std::string identifier = from->UIIdentifier;
  MenuParams openedWith = from->openedWith;
  Ground ground;
  BaseMenu::Hide(identifier, {.onComplete = Do(CanvasManager::I.Get(), [=] {
    open();
    Return(popup, opening, identifier, openedWith, ground);
  })});
}
