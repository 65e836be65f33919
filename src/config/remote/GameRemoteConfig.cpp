// GameRemoteConfig.cpp: the saved record of remote settings, and what is done with new values from the server.
#include "config/remote/GameRemoteConfig.h"

#include <algorithm>

#include "collection/records/GunConfig.h"
#include "config/remote/SettingsText.h"
#include "engine/data/Json.h"
#include "engine/data/Resources.h"
#include "framework/core/HandIn.h"
#include "framework/core/SaveGameManager.h"
#include "framework/core/SavedRecords.h"
#include "framework/sound/SoundController.h"
#include "player/GameData.h"
#include "services/ads/AdsManager.h"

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
  // The contents of gun chests come from GunConfig, but their settings begin with the usual values of the records.
  if (GunConfig::I) GunFragmentConfig = GunConfig::I->gunFragmentConfig;
  GunFragmentConfig.NormalGunChestConfig = {};
  GunFragmentConfig.VipGunChestConfig = {};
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

void GameRemoteConfig::OnAllDataLoaded() {
  TakeTexts();
  OnBallVersion();
  isLoaded = true;
  if (!updateWaits) return;
  updateWaits = false;
  UpdateGameParams();
}

// ---- New values from the server

// Returns null if the text is empty. Throws if it is broken.
template <class T>
static std::shared_ptr<T> ReadRecord(const std::string& text) {
  if (SettingFaults::onRecord) SettingFaults::onRecord(T::StaticType());
  std::shared_ptr<T> record;
  Json::Read(text, record);
  return record;
}

void GameRemoteConfig::SetupDefaultConfig(Map<std::string, std::string>& defaults) {
  defaults["DynamicLevel"] = "";
  defaults["show_banner"] = "false";
  defaults["first_play_challenge"] = std::to_string(first_play_challenge_df);
  defaults["level_challenge_config"] = Json::Write(level_challenge_config_df);
  defaults["show_open_ads"] = show_open_ads_df ? "true" : "false";
  defaults["next_play"] = next_play_df ? "true" : "false";
  defaults["new_game_install"] = Json::Write(new_game_install_df);
  RemoteConfigService::SetupDefaultConfig(defaults);
}

void GameRemoteConfig::UpdateGameParams() {
  if (!isLoaded) {
    // The saved record still has to be read, and would replace the new values. OnAllDataLoaded calls this again.
    updateWaits = true;
    return;
  }
  CanUpdateGameParams = true;
  RemoteConfigService::UpdateGameParams();
  UpdateDeclaredKeys();

  // `text` reads one of the short texts, and `on` a switch.
  using Value = const RemoteConfigDataHelper&;
  SaveGameData& data = saveData;
  auto text = [this](std::string SaveGameData::* field) {
    return [this, field](Value value) { TakeText(field, value.GetStringValue()); };
  };
  auto on = [](bool& field) { return [&field](Value value) { field = value.GetBooleanValue(); }; };

  Apply("piggy_remote_2", text(&SaveGameData::Piggy));
  Apply("show_banner", [this](Value value) { TakeShowBanner(value.GetBooleanValue()); });
  Apply("unlock_ads_intern", text(&SaveGameData::UnlockAdsIntern));
  std::optional<RemoteConfigDataHelper> powers = GetValue("unlock_power");
  TakeUnlockPower(SettingsText(powers ? powers->GetStringValue() : ""));
  Apply("unlock_level", text(&SaveGameData::UnlockLevel));
  Apply("air_booster", text(&SaveGameData::AirBooster));
  Apply("play_ads", [this](Value value) { TakePlayAds(SettingsText(value.GetStringValue())); });
  Apply("level_bonus_coin", on(data.isLevelBonusCoin));
  Apply("level_config_v2", [this](Value value) { TakeLevelMapping(value.GetStringValue()); });
  Apply("new_ball", [this](Value value) { TakeBallVersion(value.GetStringValue()); });
  Apply("show_target_ingame", on(data.showTargetIngame));
  Apply("new_level_2", [this](Value value) { TakeLevelPack(value.GetStringValue()); });
  Apply("test_gun_default", [this](Value value) { TakeTestGun(value.GetStringValue()); });
  Apply("power_button", on(data.EnablePreplayAdsPowerButton));
  Apply("power_by_combo", on(data.EnablePowerByCombo));
  Apply("no_internet_popup", on(data.IsForceInternet));
  Apply("remove_ads_by_ads", [](Value value) {
    auto config = ReadRecord<RemoveAdsByAdsConfig>(value.GetStringValue());
    if (config && GameData::I) GameData::I->SetRemoveAdsByAdsConfig(config);
  });
  Apply("tutorial_gun_collection", on(data.IsShowTutorialGunCollection));
  Apply("free_chest", [this](Value value) { TakeFreeGunChest(value.GetStringValue()); });
  Apply("VIP_chest", [this](Value value) { TakeVipGunChest(value.GetStringValue()); });
  Apply("control_difficult",
        [&data](Value value) { data.DifficultyConfig = ReadRecord<DifficultyControlRemoteConfig>(value.GetStringValue()); });
  Apply("speed_ball", [this](Value value) { TakeBallSpeed(value.GetStringValue()); });
  Apply("changeball_popup", on(data.IsShowChangeBallPopup));
  Apply("pack_sort_shop", text(&SaveGameData::PackSortShop));
  Apply("hide_shop", text(&SaveGameData::HideShop));
  Apply("offer_ads", text(&SaveGameData::OfferAds));
  Apply("use_daily_offer", on(data.UseDailyOffer));
  auto losses = [](int& target) {
    return [&target](Value value) {
      constexpr int64_t MOST_LOSSES = 1000;
      constexpr int AFTER_EACH_LOSS = -1;
      const int64_t count = value.GetLongValue();
      target = count < 1 ? AFTER_EACH_LOSS : int(std::min(count, MOST_LOSSES));
    };
  };
  Apply("lose_offer_loop_time", losses(data.loseOfferLoopTime));
  Apply("lose_offer_loop_time_purchase", losses(data.loseOfferLoopTimePurchase));

  SetDataChanged();
  IsValueUpdated = true;
}

// If the server doesn't send these settings, they take the values that the scene has given to SetupDefaultConfig.
void GameRemoteConfig::UpdateDeclaredKeys() {
  auto apply = [](const char* key, auto take) {
    std::string text = HostedConfig::GetValue(key).text;
    if (!text.empty()) SettingFaults::Read(key, [&] { take(text); });
  };
  SaveGameData& data = saveData;
  apply("first_play_challenge", [&](const std::string& text) {
    data.first_play_challenge = 0;
    SettingsText(text).Take(0, data.first_play_challenge);
  });
  apply("level_challenge_config",
        [&](const std::string& text) { data.level_challenge_config = ReadRecord<ChallengeFromLevelConfigList>(text); });
  apply("show_open_ads", [&](const std::string& text) { data.show_open_ads = Text::Same(text, "true"); });
  apply("next_play", [&](const std::string& text) { data.next_play = Text::Same(text, "true"); });
  apply("new_game_install", [&](const std::string& text) { data.new_game_install = ReadRecord<NewVersionAppInfo>(text); });
}

void GameRemoteConfig::TakeShowBanner(bool show) {
  saveData.showBanner = show;
  if (show) AdsManager::I->ShowBanner();
  else AdsManager::I->HideBanner();
}

void GameRemoteConfig::TakeBallVersion(const std::string& version) {
  if (version.empty()) return;
  saveData.ballVer = version;
  OnBallVersion();
}

// The pack's name becomes part of an address and of a path, so only plain characters are allowed.
void GameRemoteConfig::TakeLevelPack(const std::string& pack) {
  auto isPlain = [](char c) { return std::isalnum(static_cast<unsigned char>(c)) || c == '_' || c == '-' || c == '.'; };
  const bool leadsToParentFolder = pack.find("..") != std::string::npos;
  const bool isName = !pack.empty() && !leadsToParentFolder && std::ranges::all_of(pack, isPlain);
  if (!isName) throw BadConfigValue("no name of a pack: " + pack);
  saveData.levelPack = pack;
  OnLevelPack();
}

// Gives the player a gun and chooses it, but only when the server first names it:
// the player may have chosen another gun since.
void GameRemoteConfig::TakeTestGun(const std::string& codeName) {
  if (codeName == saveData.testGunDefault) return;
  auto named = [&](const GunInfor& gun) { return !codeName.empty() && gun.gunCodeName == codeName; };
  if (!std::ranges::any_of(GunConfig::I->gunInfors, named)) throw BadConfigValue("no gun: " + codeName);
  saveData.testGunDefault = codeName;
  int gun = GunConfig::I->GetGunIndexByGunCodeName(codeName);
  constexpr bool USE_IT_AT_ONCE = true;
  if (GameData::I) GameData::I->UnlockGun(gun, USE_IT_AT_ONCE, GunUnlockType::COLLECT);
}

void GameRemoteConfig::TakeFreeGunChest(const std::string& text) {
  auto chest = ReadRecord<NormalGunChestRemoteConfig>(text);
  saveData.FreeGunChestConfig = text;
  if (!chest) return;
  GunFragmentConfig.NormalGunChestConfig = *chest;
  GunFragmentConfig.NormalFragGrtConfig = GunConfig::GetGuaranteedConfig(chest->fragGrtConfig);
  GunFragmentConfig.NormalFirstOpenConfig = GunConfig::GetFirstOpenList(chest->firstOpenConfig);
}

void GameRemoteConfig::TakeVipGunChest(const std::string& text) {
  auto chest = ReadRecord<VipGunChestRemoteConfig>(text);
  saveData.VipGunChestConfig = text;
  if (!chest) return;
  GunFragmentConfig.VipGunChestConfig = *chest;
  GunFragmentConfig.VipFragGrtConfig = GunConfig::GetGuaranteedConfig(chest->fragGrtConfig);
  GunFragmentConfig.VipFirstOpenConfig = GunConfig::GetFirstOpenList(chest->firstOpenConfig);
}

void GameRemoteConfig::TakeBallSpeed(const std::string& text) {
  if (Text::ToFloat(text).value_or(0) <= 0) SettingFaults::TellUnfit(text, "number above 0");
  const float speed = float(Text::ToFloat(text, true).value_or(0));
  const bool isUsable = speed > 0 && std::isfinite(speed);
  saveData.BallSpeed = isUsable ? speed : SaveGameData().BallSpeed;
}
