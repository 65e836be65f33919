// AreaShop.cpp: shows the shelves or the club.
#include "shop/AreaShop.h"

#include "engine/lists/ScrollView.h"
#include "menus/main/MainMenu.h"
#include "sales/GlobalClub.h"
#include "shop/AreaSubscription.h"
#include "shop/ShopList.h"
#include "shop/SubScriptionPopup.h"

FIELDS_OF(AreaShop, list, subscription)

void AreaShop::Awake() { SubScriptionPopup::HandInStep(); }

void AreaShop::Open() {
  const bool isClubShown = GlobalClub::IsShowAreaSubscription();
  list->SetActive(!isClubShown);
  if (isClubShown) {
    // The club is made once, beside the list under the same parent, and kept for later. Its
    // UpdateUI still runs each time, to refresh the prices and end its purchase lock.
    if (!club) club = Instantiate(subscription, list->object->Parent());
    club->UpdateUI();
  } else {
    constexpr bool IS_UNFOLDED = true;
    list->Open(IS_UNFOLDED);
  }
}

Task<> AreaShop::Preload() {
  co_await AreaMenuBase::Preload();
  Open();
}

void AreaShop::OnShowUI() {
  // Read before the base class runs, so that it holds the state from before this call. A page that
  // was already showing isn't opened again.
  const bool wasShowing = IsShowing();
  AreaMenuBase::OnShowUI();
  if (!wasShowing) Open();
}

void AreaShop::UpdateUI(bool isUpdateAll) {
  if (isUpdateAll) Open();
}

void AreaShop::OnEnable() { Listen(MainMenu::OnChangeAreaMenu, &AreaShop::OnChangeAreaMenu); }

void AreaShop::OnChangeAreaMenu(eAreaMenu, eAreaMenu now) {
  // Stops a list that is still gliding when the player leaves for another page.
  if (now != eAreaMenu::Subscription_Shop) list->ScrollRect->StopMovement();
}
