#include "shop/AreaShop.h"

#include "engine/ui/ScrollView.h"
#include "menus/main/MainMenu.h"
#include "shop/ShopList.h"

FIELDS_OF(AreaShop, list)

Task<> AreaShop::Preload() {
  co_await AreaMenuBase::Preload();
  list->Open(true);
}

void AreaShop::OnShowUI() {
  bool wasShowing = IsShowing();
  AreaMenuBase::OnShowUI();
  if (!wasShowing) list->Open(true);
}

void AreaShop::UpdateUI(bool isUpdateAll) {
  if (isUpdateAll) list->Open(true);
}

void AreaShop::OnEnable() { Listen(MainMenu::OnChangeAreaMenu, &AreaShop::OnChangeAreaMenu); }

void AreaShop::OnChangeAreaMenu(eAreaMenu, eAreaMenu now) {
  if (now != eAreaMenu::Subscription_Shop) list->ScrollRect->StopMovement();
}
