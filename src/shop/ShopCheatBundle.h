// ShopCheatBundle.h: bundles of the shop that stand in a table of their own, Configs/ShopCheatBundleConfig.json. Some are sold only once.
#pragma once
#include "framework/core/AssetConfig.h"
#include "shop/ShopItems.h"

struct ShopCheatBundleConfigItem {
  FIELDS(ShopCheatBundleConfigItem)
  std::string titleName;  // a term
  std::string packageName, packageNameId;  // of the store; the second where a store knows it only by its identifier
  std::vector<PrimitiveRewardInfo> rewards;
  std::string prefab;  // a layout of its own, "UI/Parts/…"; none: the group's
  Res<Sprite> spriteCoin;  // of its coins; none: the layout's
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
