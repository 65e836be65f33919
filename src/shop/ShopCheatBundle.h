// ShopCheatBundle.h: bundles of the shop that stand in a table of their own, Configs/ShopCheatBundleConfig.json. Some are sold only once.
#pragma once
#include "framework/core/AssetConfig.h"
#include "shop/ShopItems.h"

struct ShopCheatBundleConfigItem {
  FIELDS(ShopCheatBundleConfigItem)
  std::string titleName;  // a term
  std::string packageName;  // of the store
  std::vector<PrimitiveRewardInfo> rewards;
  bool hasUse = true, buyOnlyOne = false;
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

class ShopGroupCheatBundle : public BaseUIComp {
  FIELDS(ShopGroupCheatBundle)
  Ref<ShopCheatBundleItem> prefab;  // a layout
  void CheckShowAllCheatItem();  // the group goes with its last one

 private:
  std::vector<Ref<ShopCheatBundleItem>> shopCheatBundleItems;
};
