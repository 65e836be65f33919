// ShopCheatBundle.cpp: makes the items of these bundles from their table.
#include "shop/ShopCheatBundle.h"

#include "engine/core/Log.h"
#include "engine/layouts/Layouts.h"
#include "engine/pictures/Sprite.h"
#include "player/GameData.h"
#include "sales/GameIAP.h"

FIELDS_OF(ShopCheatBundleConfigItem, titleName, packageName, packageNameId, rewards, prefab, spriteCoin, hasUse, buyOnlyOne)
FIELDS_OF(ShopCheatBundleConfig, records)
FIELDS_OF(ShopCheatBundleItem)
FIELDS_OF(ShopGroupCheatBundle, prefab)

void ShopCheatBundleItem::SetUI(const ShopCheatBundleConfigItem& row) {
  data = row;
  if (row.spriteCoin) picture = row.spriteCoin;
  const PackageInfo* pack = GameIAP::GetPack(row.packageName);
  if (!pack && !row.packageNameId.empty()) pack = GameIAP::GetPackById(row.packageNameId);
  if (!pack) Log::Error("Can't find PackageInfo: " + row.packageName);
  // The offer and the check for earlier purchases both go by this name. A pack found by its store
  // id therefore has to hand over its own name, or MakeOffer would look for the row's name in
  // vain.
  PackageName = pack ? pack->PackageName : row.packageName;
}

bool ShopCheatBundleItem::IsOffered() const { return !data.buyOnlyOne || !GameData::I->HasEverBought(PackageName); }

PackOffer ShopCheatBundleItem::MakeOffer() const {
  PackOffer offer{
      .pack = GameIAP::GetPack(PackageName), .title = data.titleName, .type = eIAPLiveOpsType::Cheat, .repeats = !data.buyOnlyOne};
  // The rewards come from the table's row, not from the store's pack.
  offer.sale.rewards = data.rewards;
  return offer;
}

void ShopGroupCheatBundle::MakeItems() {
  for (const ShopCheatBundleConfigItem& row : ShopCheatBundleConfig::I->records) {
    if (!row.hasUse) continue;
    Object* ownLayout = row.prefab.empty() ? nullptr : Layouts::Load(row.prefab);
    auto* item = Instantiate(ownLayout ? ownLayout : prefab->object, object)->Get<ShopCheatBundleItem>();
    // A purchase can end the sale of a bundle that is sold once, so the whole group is checked
    // again.
    item->Card()->onPaid = Do(this, [this] { CheckShowAllCheatItem(); });
    item->SetUI(row);
    shopCheatBundleItems.push_back(item);
  }
}

void ShopGroupCheatBundle::CheckShowAllCheatItem() {
  // Items are made once and then reused. If no row is in use, the list stays empty and each call
  // goes through the table again.
  if (shopCheatBundleItems.empty()) MakeItems();
  bool isAnyShown = false;
  for (const Ref<ShopCheatBundleItem>& item : shopCheatBundleItems) {
    item->UpdateUI();
    // HasContent reads the offer on the card, so UpdateUI has to run before it.
    item->SetActive(item->IsOffered() && item->HasContent());
    // This asks for the item's own state, which doesn't depend on whether the group is hidden. So
    // a hidden group can come back.
    if (item->object->ActiveSelf()) isAnyShown = true;
  }
  SetActive(isAnyShown);
}
