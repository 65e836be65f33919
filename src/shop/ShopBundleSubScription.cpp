/*
 * Shows and sells the club's pack, which is looked up in the remote settings anew for display and
 * for purchase. Without such a pack the card keeps its present texts, and the button does nothing.
 */
#include "shop/ShopBundleSubScription.h"

#include "config/GlobalTexts.h"
#include "config/remote/GameRemoteConfig.h"
#include "engine/ui/Label.h"
#include "framework/menus/BaseMenu.h"
#include "sales/GameIAP.h"
#include "sales/GlobalClub.h"
#include "sales/SubShowItem.h"

FIELDS_OF(ShopBundleSubScription, textPrice, holderLeft01, holderLeft02, listItemTop, listItemBottom)
METHODS_OF(ShopBundleSubScription, OnBuy)

void ShopBundleSubScription::UpdateUI() {
  const PackageInfo* pack = GameRemoteConfig::I->GetVipPackInfo(false);
  if (!pack) return;
  textPrice->SetTerm(GlobalTexts::GetTermContentSub(GameRemoteConfig::I->vipType()));
  textPrice->SetValue("ValuePrice", GameIAP::GetDisplayPrice(*pack));
  GlobalClub::CheckShowSubItem(eSubShowItemMenuType::Bundle, holderLeft01, holderLeft02, listItemTop, listItemBottom);
}

void ShopBundleSubScription::OnBuy() {
  const PackageInfo* pack = GameRemoteConfig::I->GetVipPackInfo(false);
  // The second argument names the screen of the purchase: the shop's popup if it is open,
  // otherwise the main menu.
  if (pack) GlobalClub::BuySub(*pack, BaseMenu::IsShow("Popup/ShopPopup") ? "Popup/ShopPopup" : "MainMenu");
}
