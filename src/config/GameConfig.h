// GameConfig.h: numbers that hold for the whole game, and the way to most configuration records:
//
//   const int stars = GameConfig::I->chestRewardConfig->StarChestStep;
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
  static constexpr int MaxLevelViewMain = 10011;  // the last number on the level map
  static constexpr int MaxLevel = 10000;          // the last level that can be won
  // GetLevelViewMapping: behind this level, so many levels come again and again, beginning with the start.
  static constexpr int MaxLevelReturn = 5000, AmountLevelLoop = 4000, StartLevelLoop = 1000;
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

  // Nothing calls these two. LevelConfigList.h decides which file a level plays.
  static int GetLevelViewMapping(int levelView);
  static int GetLevelMappingModifier(int levelView) { return 1; }
};
