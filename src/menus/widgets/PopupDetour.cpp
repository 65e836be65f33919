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

// The popups that were left, in this order: is each still to come back?
std::vector<bool> left;

// After whatever was opened, and what may follow it at once. A way aside may begin within another: the newest ends first, and the
// others wait until what it leads back to has closed, too.
Task<> Return(Ref<BaseUIMenu> from, int opening, std::string identifier, MenuParams openedWith, Ground ground) {
  left.push_back(true);
  auto isWaiting = [number = left.size()] { return CanvasManager::IsPopupShown() || left.size() != number; };
  do {
    while (isWaiting()) co_await NextFrame();
    co_await NextFrame();
  } while (isWaiting());
  bool isDue = left.back();
  left.pop_back();
  bool wasShownSince = from && from->timesOpened != opening;
  if (isDue && Ground() == ground && !wasShownSince) BaseMenu::Show(identifier, from ? MenuParams{Again()} : openedWith);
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

bool PopupDetour::IsAway() { return !left.empty(); }

void PopupDetour::PlayOn(bool isInLevel) {
  for (size_t i = isInLevel; i < left.size(); i++) left[i] = false;
}
