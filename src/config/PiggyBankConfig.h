// PiggyBankConfig.h: when the popup of the piggy bank comes by itself, and its looks. Nothing reads Data,
// OnlevelEnablePiggyBank, MaxCoin and MinCoin any more: remote settings have taken their place.
#pragma once
#include "engine/render/Material.h"
#include "framework/core/AssetConfig.h"

ENUM(eShowPiggyBankPopupType, None = -1, Half, Full, Three_Level, Win_Two_Levels_In_Session)
ENUM(eShowPiggyBankPlace, None = -1, Main, InGame)

struct PiggyBankConfigItem {
  FIELDS(PiggyBankConfigItem)
  int valueStar = 0;
  int rewardAmount = 0;
};

struct ShowPiggyBankConfig {
  FIELDS(ShowPiggyBankConfig)
  int targetShow = 0;
  int everyValueLevel = 0;
  eShowPiggyBankPopupType showType = eShowPiggyBankPopupType::None;
  eShowPiggyBankPlace placeType = eShowPiggyBankPlace::None;
};

class PiggyBankConfig : public AssetConfig<PiggyBankConfig> {
  FIELDS(PiggyBankConfig)
  std::vector<PiggyBankConfigItem> Data;
  std::vector<ShowPiggyBankConfig> DataShow;
  int DurationEvent = 0;
  int OnlevelEnablePiggyBank = 0;
  int MaxCoin = 0, MinCoin = 0;
  Res<Material> grayMat;
  Color ActiveOnColor = {0, 0, 0}, ActiveOffColor = {0, 0, 0};
  Res<Material> halfCoinTagMat, fullCoinTagMat;  // of the tag's text
};
