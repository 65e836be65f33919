// SubScriptionConfig.h: what players get who subscribe to the club: each day (Data), at once when they join
// (DataSighUpReward…), and what the offer shows of it (DataShowItem).
#pragma once
#include "config/BoosterType.h"
#include "config/rewards/PrimitiveRewardInfo.h"
#include "framework/core/AssetConfig.h"

ENUM(eSubShowItemMenuType, None = -1, Popup, Bundle)
ENUM(eSubShowItemType, None = -1, RoyalCollection, DailyBonusCoin, FreeBooster, DoubleDaily, RemoveAds, EpicAvatar)

struct SubScriptionConfigItem {
  FIELDS(SubScriptionConfigItem)
  int Day = -1;
  BoosterType Booster_Type = BoosterType::None;
  int Booster_Amount = 0;
};

struct SubSighUpRewardConfig {
  FIELDS(SubSighUpRewardConfig)
  ePrimitiveRewardType rewardType{};
  int amount = 0;
  ePrimitiveRewardAddType addType = ePrimitiveRewardAddType::Item;
};

struct SubScriptionItemShowConfig {
  FIELDS(SubScriptionItemShowConfig)
  eSubShowItemMenuType menuType = eSubShowItemMenuType::None;
  eSubShowItemType showTopType = eSubShowItemType::None;
  std::vector<eSubShowItemType> listShowBottomType;
};

class SubScriptionConfig : public AssetConfig<SubScriptionConfig> {
  FIELDS(SubScriptionConfig)
  std::vector<SubScriptionConfigItem> Data;
  std::vector<SubSighUpRewardConfig> DataSighUpRewardOld, DataSighUpRewardNew;
  std::vector<SubScriptionItemShowConfig> DataShowItem;
};
