/*
 * Looks for the shop's layout at each opening, and takes either a detour to that popup or a flying
 * text.
 */
#include "menus/widgets/CoinShop.h"

#include "framework/menus/BaseMenu.h"
#include "menus/popups/TextFlyPopup.h"
#include "menus/widgets/PopupDetour.h"

static constexpr const char* SHOP_POPUP = "Popup/ShopPopup";

bool CoinShop::Exists() { return BaseMenu::Exists(SHOP_POPUP); }

void CoinShop::Open(BaseUIMenu* from) {
  if (Exists()) PopupDetour::Go(from, [] { BaseMenu::Show(SHOP_POPUP); });
  else TextFlyPopup::Show({.term = "NotEnoughCoins_Name"});
}
