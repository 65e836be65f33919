// GameRemoteConfig.cpp: the saved record of remote settings.
#include "config/remote/GameRemoteConfig.h"

#include <algorithm>

#include "config/remote/SettingsText.h"
#include "engine/data/Json.h"
#include "framework/core/HandIn.h"
#include "framework/core/SaveGameManager.h"
#include "framework/core/SavedRecords.h"
#include "framework/sound/SoundController.h"
#include "player/GameData.h"
#include "player/collection/GunConfig.h"

// DifficultyConfig is optional, so that a missing one isn't written as zeros: these would be a valid difficulty.
FIELDS_OF(GameRemoteConfig::SaveGameData, Piggy, UseVibration, VibrationTypes, LevelShowSub, SkipLevel, RemoveBall, ShowPopupMain,
          PackSortShop, HideShop, OfferAds, X2Reward, UseDailyOffer, DailyOfferTime, OfferPrice, OfferTimeFrequency, RewardBonus,
          AdsInterControl, AdsInterOrder, NewBoosterUI, enablePower, QuestTimeOpen, ChallengeTimeOpen, OutOfMove, NewLevel,
          ComboPackDiscount, showBanner, UnlockAdsIntern, AdsCampIAP, UnlockLevel, VipType, AirBooster, forceUpdate,
          loseOfferLoopTime, loseOfferLoopTimePurchase, isNewRewardsVip, counterLevelDistanceShowPlayAds, isLevelBonusCoin,
          levelMappingKey, levelMappingVal, levelMappingBallNumber, ballVer, showTargetIngame, levelPack, testGunDefault,
          EnablePreplayAdsPowerButton, PreplayPowerAdsCount, RetryPowerAdsCount, EnablePowerByCombo, IsForceInternet,
          RemoveAdsByAds, IsShowTutorialGunCollection, FreeGunChestConfig, VipGunChestConfig, Optional(DifficultyConfig), BallSpeed,
          IsShowChangeBallPopup, first_play_challenge, level_challenge_config, show_open_ads, next_play, new_game_install)
FIELDS_OF(GameRemoteConfig, first_play_challenge_df, level_challenge_config_df, show_open_ads_df, next_play_df, new_game_install_df)
METHODS_OF(GameRemoteConfig, BallSpeed, BallVersion, LevelPack, TestGunDefault)

static const HandIn vibration = [] {
  SoundController::playCase = [](int vibrationCase) { GameRemoteConfig::I->UseVibration(vibrationCase); };
};

static constexpr const char* USUAL_PLAY_ADS = "on;20;5";

// ---- The start

void GameRemoteConfig::Awake() {
  saveData.first_play_challenge = first_play_challenge_df;
  saveData.level_challenge_config = std::make_shared<ChallengeFromLevelConfigList>(level_challenge_config_df);
  saveData.show_open_ads = show_open_ads_df;
  saveData.next_play = next_play_df;
  saveData.new_game_install = std::make_shared<NewVersionAppInfo>(new_game_install_df);
  SetDataChanged();
  quest.Plan();
  challenge.Plan();
  UseUsualGunChests();
}

void GameRemoteConfig::UseUsualGunChests() {
  if (GunConfig::I) GunFragmentConfig = GunConfig::I->gunFragmentConfig;
}

void GameRemoteConfig::OnPreWin() {
  SetCounterLevelDistanceShowPlayAds();
  SetRetryPowerAdsCount(0);
  SetPreplayPowerAdsCount(0);
}

// ---- The record

void GameRemoteConfig::RegisterSaveData() { SavedRecords::RegisterDeviceData("remote_config", this); }

std::string GameRemoteConfig::GetData() { return Json::Write(saveData); }

void GameRemoteConfig::SetData(const std::string& data) {
  saveData = {};
  Json::Read(data, saveData);
  FillTexts();
  // What follows are the usual values of settings that the record lacks.
  if (saveData.LevelShowSub == -1) saveData.LevelShowSub = 7;
  saveData.UseDailyOffer = false;
  if (saveData.DailyOfferTime <= 0) saveData.DailyOfferTime = 4;
  saveData.OfferPrice = std::max(saveData.OfferPrice, 1);
  for (int* losses : {&saveData.loseOfferLoopTime, &saveData.loseOfferLoopTimePurchase})
    if (*losses == 0) *losses = 2;  // 0 means missing. An offer after each loss is -1.
  SetDataChanged();
}

void GameRemoteConfig::ForgetSettings() {
  const SaveGameData before = saveData;
  SetData("");
  // The record also holds what isn't a setting: what the player has watched and won, and the gun that was given on trial.
  saveData.counterLevelDistanceShowPlayAds = before.counterLevelDistanceShowPlayAds;
  saveData.PreplayPowerAdsCount = before.PreplayPowerAdsCount;
  saveData.RetryPowerAdsCount = before.RetryPowerAdsCount;
  saveData.testGunDefault = before.testGunDefault;

  static_cast<AdSettings&>(*this) = {};
  static_cast<OfferSettings&>(*this) = {};
  static_cast<LevelSettings&>(*this) = {};
  TakeTexts();
  UseUsualGunChests();
  // These two lie elsewhere.
  TakePlayAds(SettingsText(USUAL_PLAY_ADS));
  if (GameData::I) GameData::I->SetRemoveAdsByAdsConfig(std::make_shared<RemoveAdsByAdsConfig>());
}

void GameRemoteConfig::OnAllDataLoaded() {
  TakeTexts();
  // Also gun chests are as the server wanted them last, until it answers.
  if (!saveData.FreeGunChestConfig.empty())
    SettingFaults::Read("free_chest", [this] { TakeFreeGunChest(saveData.FreeGunChestConfig); });
  if (!saveData.VipGunChestConfig.empty())
    SettingFaults::Read("VIP_chest", [this] { TakeVipGunChest(saveData.VipGunChestConfig); });
  OnBallVersion();
  isLoaded = true;
  if (!updateWaits) return;
  updateWaits = false;
  UpdateGameParams();
}
