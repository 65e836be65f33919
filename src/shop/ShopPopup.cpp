/*
 * Opens the list folded or unfolded as isDefaultShowMore says, and passes the caller's action on
 * to the closing of the popup.
 */
#include "shop/ShopPopup.h"

#include "framework/menus/BaseMenu.h"
#include "shop/ShopList.h"

FIELDS_OF(ShopPopup, list, isDefaultShowMore)

void ShopPopup::Init(const MenuParams& initParams) {
  BaseUIMenu::Init(initParams);
  callback = initParams.Get<Action<>>(0);
  list->Open(isDefaultShowMore);
}

void ShopPopup::HandleSafeChoice() {
  if (!IsClosing()) BaseMenu::Hide(identifier, {.onComplete = callback});
}
