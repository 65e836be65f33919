// PopupDetour.cpp: remembers the popups that the player has left for others, and brings them back in the reverse order.
#include "menus/widgets/PopupDetour.h"

#include "framework/menus/BaseMenu.h"
#include "framework/menus/CanvasManager.h"
#include "framework/menus/MenuAgain.h"
#include "menus/main/MainMenu.h"

namespace {
// What lies below the popups: a menu, and in the main menu one of its areas. The next level has the same menu, but opened
// once more.
struct Ground {
  Ref<BaseUIMenu> menu = BaseMenu::GetCurrentMenuByLayer(eUILayer::Menu);
  int opening = menu ? menu->timesOpened : 0;
  eAreaMenu area = MainMenu::I ? MainMenu::I->CurrentArea() : eAreaMenu::Main;
  bool operator==(const Ground&) const = default;
};

// A popup that the player has left.
struct LeftPopup {
  Ref<BaseUIMenu> popup;
  int opening;  // its `timesOpened` when the player left it
  std::string identifier;
  MenuParams openedWith;
  Ground ground;
};

// One entry for each popup that was left and hasn't come back, in the order in which they were left: will it come back?
std::vector<bool> comesBack;

// Waits until the player has closed whatever was opened instead, then opens the popup again. If the player has left several
// popups, the last one comes back first. The others wait until that one has closed, too.
Task<> CRReturn(LeftPopup left) {
  comesBack.push_back(true);
  const size_t own = comesBack.size();
  const auto mustWait = [own] { return CanvasManager::IsPopupShown() || comesBack.size() != own; };
  do {
    while (mustWait()) co_await NextFrame();
    co_await NextFrame();  // Another popup may follow at once.
  } while (mustWait());
  const bool isWanted = comesBack.back();
  comesBack.pop_back();
  const bool wasOpenedSince = left.popup && left.popup->timesOpened != left.opening;
  const bool isOnSameGround = Ground() == left.ground;
  if (!isWanted || !isOnSameGround || wasOpenedSince) co_return;
  BaseMenu::Show(left.identifier, left.popup ? MenuParams{Again()} : left.openedWith);
}
}  // namespace

void PopupDetour::Go(BaseUIMenu* from, Action<> open) {
  if (!from) return open();
  if (from->IsClosing()) return;
  const LeftPopup left{from, from->timesOpened, from->UIIdentifier, from->openedWith, Ground()};
  BaseMenu::Hide(left.identifier, {.onComplete = Do(CanvasManager::I.Get(), [=] {
    open();
    CRReturn(left);
  })});
}

bool PopupDetour::IsAway() { return !comesBack.empty(); }

void PopupDetour::PlayOn(bool isInLevel) {
  const size_t first = isInLevel ? 1 : 0;
  for (size_t i = first; i < comesBack.size(); i++) comesBack[i] = false;
}
