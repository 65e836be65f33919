// GlobalConfigSO.h: a few numbers for all levels, by their keys.
#pragma once
#include "framework/core/AssetConfig.h"

// Each entry pairs a key with a value in up to three forms, of which GetInt reads only the
// integer. The entries are a plain list, so nothing here keeps a key from standing in it twice.
ENUM(Global_Key, Theme_Count, Level_Count, Prop_Duration, Prop_Space, Shoot_Space, Revive_Count, Revive_Cost, Base_Score,
     Combo_Score, Obstacle_Score, PropClear_Multiple, EndDis_Score, SpaceClear_Score, Step_Score, PathPush_Score, Base_Energy,
     Combo_Energy, Prop_Energy, MaxCombo_Energy, AceClear_Energy, GapClear_Energy, Question_Count, Life_MaxValue, Life_AddTime,
     Life_UnlimiedTime, Life_FillUpCoin, Magnifier_MaxValue, Magnifier_AddTime, Magnifier_FillUpCoin, UnlockTreasureLevel,
     ShopVideoCoins, GameLosePropWeight, GameLosePropUnlockLevel, ReturnReward, ChipConvertGainBall, SkinFreeBoxTime, SkinCoinPrice,
     SkinFreeDebris, SkinCoinDebris)

struct GlobalConfigData {
  FIELDS(GlobalConfigData)
  Global_Key id = Global_Key::Theme_Count;
  int value_int = 0;
  std::string value_string;
  std::vector<int> value_int_array;
};
class GlobalConfigSO : public AssetConfig<GlobalConfigSO> {
  FIELDS(GlobalConfigSO)
  std::vector<GlobalConfigData> dataArray;

  // An entry that has only a text or an array still counts as found, so it gives its value_int, 0
  // unless set, and not `missing`.
  int GetInt(Global_Key id, int missing = 0) const;
};
