#include "startup/config/GameConfig.h"

#include "startup/remote/GameRemoteConfig.h"

FIELDS_OF(GameConfig, BoosterConfig, dailyBonusConfig, CasinoConfig, avatarConfig, flagTeamConfig, chestRewardConfig,
          configGiftBestLevel, buttonEventConfig, configConvertBoosterToCoin, chestConfig, rewardItemConfig, timeZoneConfig,
          rulesOrderShowOfferInShopConfig, botNameConfig, botScoreConfig)

int GameConfig::GetLevelViewMapping(int levelView) {
  int level = levelView + GameRemoteConfig::I->GetSkipLevelNum(levelView);
  return level <= MaxLevelReturn ? level : (level - MaxLevelReturn) % AmountLevelLoop + StartLevelLoop;
}
