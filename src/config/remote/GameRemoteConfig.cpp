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

// Without a value the difficulty is left out: all members zero would be a difficulty of its own.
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

// ---- Life

void GameRemoteConfig::Awake() {
  saveData.first_play_challenge = first_play_challenge_df;
  saveData.level_challenge_config = std::make_shared<ChallengeFromLevelConfigList>(level_challenge_config_df);
  saveData.show_open_ads = show_open_ads_df;
  saveData.next_play = next_play_df;
  saveData.new_game_install = std::make_shared<NewVersionAppInfo>(new_game_install_df);
  SetDataChanged();
  quest.Plan();
  challenge.Plan();
  // The chests hold what the catalogue says; their numbers are those of new records.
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
  if (saveData.LevelShowSub == -1) saveData.LevelShowSub = 7;
  saveData.UseDailyOffer = false;
  if (saveData.DailyOfferTime <= 0) saveData.DailyOfferTime = 4;
  saveData.OfferPrice = std::max(saveData.OfferPrice, 1);
  for (int* losses : {&saveData.loseOfferLoopTime, &saveData.loseOfferLoopTimePurchase})
    if (*losses == 0) *losses = 2;  // nobody has asked for an offer after each defeat, which is -1
  SetDataChanged();
}

void GameRemoteConfig::OnAllDataLoaded() {
  TakeTexts();
  OnBallVersion();
  isLoaded = true;
  if (std::exchange(updateWaits, false)) UpdateGameParams();
}

// ---- New values from the server

// None when the text holds none; a broken one throws.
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
  updateWaits = !isLoaded;  // else the saved record would take the place of the new values
  if (updateWaits) return;
  CanUpdateGameParams = true;
  RemoteConfigService::UpdateGameParams();
  UpdateDeclaredKeys();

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
      int64_t count = value.GetLongValue();
      target = count < 1 ? -1 : int(std::min<int64_t>(count, 1000));
    };
  };
  Apply("lose_offer_loop_time", losses(data.loseOfferLoopTime));
  Apply("lose_offer_loop_time_purchase", losses(data.loseOfferLoopTimePurchase));

  SetDataChanged();
  IsValueUpdated = true;
}

// These take the values of the scene again when the server has none.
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

// The name becomes part of an address and of a path.
void GameRemoteConfig::TakeLevelPack(const std::string& pack) {
  auto plain = [](char c) { return std::isalnum(static_cast<unsigned char>(c)) || c == '_' || c == '-' || c == '.'; };
  bool climbs = pack.find("..") != std::string::npos;
  if (pack.empty() || climbs || !std::ranges::all_of(pack, plain)) throw BadConfigValue("no name of a pack: " + pack);
  saveData.levelPack = pack;
  OnLevelPack();
}

// Only a new one: the player may have chosen another gun since.
void GameRemoteConfig::TakeTestGun(const std::string& codeName) {
  if (codeName == saveData.testGunDefault) return;
  auto named = [&](const GunInfor& gun) { return !codeName.empty() && gun.gunCodeName == codeName; };
  if (!std::ranges::any_of(GunConfig::I->gunInfors, named)) throw BadConfigValue("no gun: " + codeName);
  saveData.testGunDefault = codeName;
  int gun = GunConfig::I->GetGunIndexByGunCodeName(codeName);
  if (GameData::I) GameData::I->UnlockGun(gun, true, GunUnlockType::COLLECT);  // a locked one is gone at the next start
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
  float speed = float(Text::ToFloat(text, true).value_or(0));
  saveData.BallSpeed = speed > 0 && std::isfinite(speed) ? speed : SaveGameData().BallSpeed;
}
