// GameConfig.cpp: lists the configuration records, which the scene sets.
#include "config/GameConfig.h"

#include "config/BoosterConfig.h"
#include "config/ButtonEventConfig.h"
#include "config/CasinoConfig.h"
#include "config/ChestConfig.h"
#include "config/ConfigConvertBoosterToCoin.h"
#include "config/ConfigGiftBestLevel.h"
#include "config/DailyBonusConfig.h"
#include "config/EventBotConfigs.h"
#include "config/FlagTeamConfig.h"
#include "config/ProfileConfig.h"
#include "config/RewardItemConfig.h"
#include "config/TimeZoneConfig.h"
#include "config/remote/GameRemoteConfig.h"
#include "shop/store/RulesOrderShowOfferInShopConfig.h"

FIELDS_OF(GameConfig, BoosterConfig, dailyBonusConfig, CasinoConfig, avatarConfig, flagTeamConfig, chestRewardConfig,
          configGiftBestLevel, buttonEventConfig, configConvertBoosterToCoin, chestConfig, rewardItemConfig, timeZoneConfig,
          rulesOrderShowOfferInShopConfig, botNameConfig, botScoreConfig)

int GameConfig::GetLevelViewMapping(int levelView) {
  int level = levelView + GameRemoteConfig::I->GetSkipLevelNum(levelView);
  return level <= MaxLevelReturn ? level : (level - MaxLevelReturn) % AmountLevelLoop + StartLevelLoop;
}
