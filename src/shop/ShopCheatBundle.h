// ShopCheatBundle.h: bundles of the shop that stand in a table of their own, Configs/ShopCheatBundleConfig.json. The shop
// shows them only if the server's settings say so.
#pragma once
#include "framework/core/AssetConfig.h"
#include "shop/ShopItems.h"

struct ShopCheatBundleConfigItem {
  FIELDS(ShopCheatBundleConfigItem)
  std::string titleName;      // A term.
  std::string packageName;    // The name of the pack that is sold,
  std::string packageNameId;  // or its store id, which is used if there is no pack of that name.
  std::vector<PrimitiveRewardInfo> rewards;
  std::string prefab;       // A layout of its own, "UI/Parts/…". If empty, the group's layout is used.
  Res<Sprite> spriteCoin;   // The picture of its coins. If empty, the layout's picture stays.
  bool hasUse = true;       // False takes the bundle off the shelves.
  bool buyOnlyOne = false;  // Each player can buy it only once.
};

class ShopCheatBundleConfig : public AssetConfig<ShopCheatBundleConfig> {
  FIELDS(ShopCheatBundleConfig)
  std::vector<ShopCheatBundleConfigItem> records;
};

class ShopCheatBundleItem : public ShopBaseItem {
  FIELDS(ShopCheatBundleItem)
  void SetUI(const ShopCheatBundleConfigItem& row);
  bool IsOffered() const override;

 protected:
  PackOffer MakeOffer() const override;

 private:
  ShopCheatBundleConfigItem data;
};

// All these bundles together.
class ShopGroupCheatBundle : public BaseUIComp {
  FIELDS(ShopGroupCheatBundle)
  Ref<ShopCheatBundleItem> prefab;  // The usual layout of a bundle.
  // Shows the bundles that are on sale now. If there is none, the group is hidden.
  void CheckShowAllCheatItem();

 private:
  void MakeItems();
  std::vector<Ref<ShopCheatBundleItem>> shopCheatBundleItems;
};
