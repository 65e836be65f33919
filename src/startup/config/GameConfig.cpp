/*
 * Lists the parts of the game's configuration, and turns the level number a player sees into the
 * level that is played.
 */
#include "startup/config/GameConfig.h"

#include "shop/store/RulesOrderShowOfferInShopConfig.h"
#include "startup/config/BoosterConfig.h"
#include "startup/config/ButtonEventConfig.h"
#include "startup/config/CasinoConfig.h"
#include "startup/config/ChestConfig.h"
#include "startup/config/ConfigConvertBoosterToCoin.h"
#include "startup/config/ConfigGiftBestLevel.h"
#include "startup/config/DailyBonusConfig.h"
#include "startup/config/EventBotConfigs.h"
#include "startup/config/FlagTeamConfig.h"
#include "startup/config/ProfileConfig.h"
#include "startup/config/RewardItemConfig.h"
#include "startup/config/TimeZoneConfig.h"
#include "startup/remote/GameRemoteConfig.h"

FIELDS_OF(GameConfig, BoosterConfig, dailyBonusConfig, CasinoConfig, avatarConfig, flagTeamConfig, chestRewardConfig,
          configGiftBestLevel, buttonEventConfig, configConvertBoosterToCoin, chestConfig, rewardItemConfig, timeZoneConfig,
          rulesOrderShowOfferInShopConfig, botNameConfig, botScoreConfig)

int GameConfig::GetLevelViewMapping(int levelView) {
  int level = levelView + GameRemoteConfig::I->GetSkipLevelNum(levelView);
  // Past MaxLevelReturn the levels repeat within a block of AmountLevelLoop, which must not be 0.
  // With a maximum of 100, a block of 20 and a start of 81, level 101 becomes 82, 119 becomes 100
  // and 120 becomes 81.
  return level <= MaxLevelReturn ? level : (level - MaxLevelReturn) % AmountLevelLoop + StartLevelLoop;
}
