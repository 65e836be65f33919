// DailyBonusConfig.h: what each day of the daily bonus gives.
#pragma once
#include "config/rewards/PrimitiveRewardInfo.h"
#include "engine/pictures/Sprite.h"
#include "framework/core/AssetConfig.h"

struct DailyBonusConfigItem {
  FIELDS(DailyBonusConfigItem)
  int id = -1;  // only for designers. The game goes by the place in the list.
  std::vector<PrimitiveRewardInfo> rewardItems;
  std::optional<PrimitiveRewardInfo> rewardSpecial;  // the extra gift of a day that is a milestone
};

class DailyBonusConfig : public AssetConfig<DailyBonusConfig> {
  FIELDS(DailyBonusConfig)
  Res<Sprite> itemBG_Normal, itemBG_Selected, itemBG_Special;
  Color Normal_Color, BigSize_Color, Special_Color;
  std::vector<DailyBonusConfigItem> Data;
};
