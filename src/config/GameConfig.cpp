// GameConfig.cpp: lists the configuration records, which the scene sets.
#include "config/GameConfig.h"

#include "config/BoosterConfig.h"
#include "config/ButtonEventConfig.h"
#include "config/CasinoConfig.h"
#include "config/ConfigGiftBestLevel.h"
#include "config/DailyBonusConfig.h"
#include "config/TimeZoneConfig.h"
#include "config/players/EventBotConfigs.h"
#include "config/players/FlagTeamConfig.h"
#include "config/players/ProfileConfig.h"
#include "config/remote/GameRemoteConfig.h"
#include "config/rewards/ChestConfig.h"
#include "config/rewards/ConfigConvertBoosterToCoin.h"
#include "config/rewards/RewardItemConfig.h"
#include "services/store/RulesOrderShowOfferInShopConfig.h"

// The names must match the members in GameConfig.h, since each entry refers to a field of the
// class.
FIELDS_OF(GameConfig, BoosterConfig, dailyBonusConfig, CasinoConfig, avatarConfig, flagTeamConfig, chestRewardConfig,
          configGiftBestLevel, buttonEventConfig, configConvertBoosterToCoin, chestConfig, rewardItemConfig, timeZoneConfig,
          rulesOrderShowOfferInShopConfig, botNameConfig, botScoreConfig)

int GameConfig::GetLevelViewMapping(int levelView) {
  // The skip is added before the range check, so it can push a level number past 5000 and into the
  // loop.
  int level = levelView + GameRemoteConfig::I->GetSkipLevelNum(levelView);
  // Levels up to 5000 stay as they are. Behind that the result runs from 1000 to 4999: 5001 gives
  // 1 % 4000 + 1000 = 1001, 8999 gives 4999, and 9000 starts again at 1000.
  return level <= MaxLevelReturn ? level : (level - MaxLevelReturn) % AmountLevelLoop + StartLevelLoop;
}
