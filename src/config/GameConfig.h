// GameConfig.h: the rules of which file plays which level, and the way to most configuration records.
#pragma once
#include "framework/core/Singleton.h"

class AvatarConfig;
class BoosterConfig;
class ButtonEventConfig;
class CasinoConfig;
class ChestConfig;
class ChestRewardConfig;
class ConfigConvertBoosterToCoin;
class ConfigGiftBestLevel;
class DailyBonusConfig;
class EventBotNameConfig;
class EventBotScoreConfig;
class FlagTeamConfig;
class RewardItemConfig;
class RulesOrderShowOfferInShopConfig;
class TimeZoneConfig;

class GameConfig : public ManualSingletonMono<GameConfig> {
  FIELDS(GameConfig)
  static constexpr float DefaultAspect = 0.5625f;  // width to height
  static constexpr float AspectIpadMax = 0.75f, AspectIpadMin = 0.5633803f;
  static constexpr int MaxLevelViewMain = 10011;   // on the level map
  static constexpr int MaxLevel = 10000;
  static constexpr int MaxLevelReturn = 5000;      // after it, levels come again
  static constexpr int AmountLevelLoop = 4000;
  static constexpr int StartLevelLoop = 1000;
  static constexpr int numberLevelPvp = 0;
  static constexpr int numberLevelChangeBackgroundinPvp = 5;

  Res<::BoosterConfig> BoosterConfig;
  Res<DailyBonusConfig> dailyBonusConfig;
  Res<::CasinoConfig> CasinoConfig;
  Res<AvatarConfig> avatarConfig;
  Res<FlagTeamConfig> flagTeamConfig;
  Res<ChestRewardConfig> chestRewardConfig;
  Res<ConfigGiftBestLevel> configGiftBestLevel;
  Res<ButtonEventConfig> buttonEventConfig;
  Res<ConfigConvertBoosterToCoin> configConvertBoosterToCoin;
  Res<ChestConfig> chestConfig;
  Res<RewardItemConfig> rewardItemConfig;
  Res<TimeZoneConfig> timeZoneConfig;
  Res<RulesOrderShowOfferInShopConfig> rulesOrderShowOfferInShopConfig;
  Res<EventBotNameConfig> botNameConfig;
  Res<EventBotScoreConfig> botScoreConfig;

  // Without a caller: which file a level plays is up to LevelConfigList.h.
  static int GetLevelViewMapping(int levelView);
  static int GetLevelMappingModifier(int levelView) { return 1; }
};
