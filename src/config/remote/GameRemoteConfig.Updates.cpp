// GameRemoteConfig.Updates.cpp: what is done with new values from the server. Each setting is read by itself: if one can't be
// read, the log says so, and the others are taken.
#include "config/remote/GameRemoteConfig.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "collection/records/GunConfig.h"
#include "config/remote/SettingsText.h"
#include "engine/data/Json.h"
#include "player/GameData.h"
#include "services/ads/AdsManager.h"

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
  UpdateTexts();
  UpdateSwitches();
  UpdateOthers();
  SetDataChanged();
  IsValueUpdated = true;
}

void GameRemoteConfig::UpdateSwitches() {
  struct Switch {
    const char* key;
    bool SaveGameData::* isOn;
  };
  static constexpr Switch SWITCHES[] = {
      {"level_bonus_coin", &SaveGameData::isLevelBonusCoin},
      {"show_target_ingame", &SaveGameData::showTargetIngame},
      {"power_button", &SaveGameData::EnablePreplayAdsPowerButton},
      {"power_by_combo", &SaveGameData::EnablePowerByCombo},
      {"no_internet_popup", &SaveGameData::IsForceInternet},
      {"tutorial_gun_collection", &SaveGameData::IsShowTutorialGunCollection},
      {"changeball_popup", &SaveGameData::IsShowChangeBallPopup},
      {"use_daily_offer", &SaveGameData::UseDailyOffer},
  };
  for (const Switch& each : SWITCHES) Apply(each.key, [&](const Value& value) { saveData.*each.isOn = value.GetBooleanValue(); });
}

void GameRemoteConfig::UpdateOthers() {
  struct Other {
    const char* key;
    void (GameRemoteConfig::*take)(const Value& value);
  };
  static constexpr Other OTHERS[] = {
      {"show_banner", &GameRemoteConfig::TakeShowBanner},
      {"play_ads", &GameRemoteConfig::TakePlayAds},
      {"level_config_v2", &GameRemoteConfig::TakeLevelMapping},
      {"new_ball", &GameRemoteConfig::TakeBallVersion},
      {"new_level_2", &GameRemoteConfig::TakeLevelPack},
      {"test_gun_default", &GameRemoteConfig::TakeTestGun},
      {"remove_ads_by_ads", &GameRemoteConfig::TakeRemoveAdsByAds},
      {"free_chest", &GameRemoteConfig::TakeFreeGunChest},
      {"VIP_chest", &GameRemoteConfig::TakeVipGunChest},
      {"control_difficult", &GameRemoteConfig::TakeDifficulty},
      {"speed_ball", &GameRemoteConfig::TakeBallSpeed},
      {"lose_offer_loop_time", &GameRemoteConfig::TakeLoseOfferLoopTime},
      {"lose_offer_loop_time_purchase", &GameRemoteConfig::TakeLoseOfferLoopTimePurchase},
  };
  for (const Other& each : OTHERS) Apply(each.key, [&](const Value& value) { (this->*each.take)(value); });
  // Without an answer, the powers have their usual levels.
  const std::optional<RemoteConfigDataHelper> powers = GetValue("unlock_power");
  TakeUnlockPower(SettingsText(powers ? powers->GetStringValue() : ""));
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

// ---- Single settings

void GameRemoteConfig::TakeShowBanner(const Value& value) {
  saveData.showBanner = value.GetBooleanValue();
  if (saveData.showBanner) AdsManager::I->ShowBanner();
  else AdsManager::I->HideBanner();
}

void GameRemoteConfig::TakeBallVersion(const Value& value) {
  const std::string& version = value.GetStringValue();
  if (version.empty()) return;
  saveData.ballVer = version;
  OnBallVersion();
}

// The pack's name becomes part of an address and of a path, so only plain characters are allowed.
void GameRemoteConfig::TakeLevelPack(const Value& value) {
  const std::string& pack = value.GetStringValue();
  auto isPlain = [](char c) { return std::isalnum(static_cast<unsigned char>(c)) || c == '_' || c == '-' || c == '.'; };
  const bool leadsElsewhere = pack == "." || pack.find("..") != std::string::npos;
  const bool isName = !pack.empty() && !leadsElsewhere && std::ranges::all_of(pack, isPlain);
  if (!isName) throw BadConfigValue("no name of a pack: " + pack);
  saveData.levelPack = pack;
  OnLevelPack();
}

// Gives the player a gun and chooses it, but only when the server first names it:
// the player may have chosen another gun since.
void GameRemoteConfig::TakeTestGun(const Value& value) {
  const std::string& codeName = value.GetStringValue();
  if (codeName == saveData.testGunDefault) return;
  auto named = [&](const GunInfor& gun) { return !codeName.empty() && gun.gunCodeName == codeName; };
  if (!std::ranges::any_of(GunConfig::I->gunInfors, named)) throw BadConfigValue("no gun: " + codeName);
  if (!GameData::I) return;  // The gun comes with the next answer.
  saveData.testGunDefault = codeName;
  int gun = GunConfig::I->GetGunIndexByGunCodeName(codeName);
  constexpr bool USE_IT_AT_ONCE = true;
  GameData::I->UnlockGun(gun, USE_IT_AT_ONCE, GunUnlockType::COLLECT);
}

void GameRemoteConfig::TakeFreeGunChest(const Value& value) {
  const std::string& text = value.GetStringValue();
  auto chest = ReadRecord<NormalGunChestRemoteConfig>(text);
  saveData.FreeGunChestConfig = text;
  if (!chest) return;
  GunFragmentConfig.NormalGunChestConfig = *chest;
  GunFragmentConfig.NormalFragGrtConfig = GunFragmentConfig::GetGuaranteedConfig(chest->fragGrtConfig);
  GunFragmentConfig.NormalFirstOpenConfig = GunFragmentConfig::GetFirstOpenList(chest->firstOpenConfig);
}

void GameRemoteConfig::TakeVipGunChest(const Value& value) {
  const std::string& text = value.GetStringValue();
  auto chest = ReadRecord<VipGunChestRemoteConfig>(text);
  saveData.VipGunChestConfig = text;
  if (!chest) return;
  GunFragmentConfig.VipGunChestConfig = *chest;
  GunFragmentConfig.VipFragGrtConfig = GunFragmentConfig::GetGuaranteedConfig(chest->fragGrtConfig);
  GunFragmentConfig.VipFirstOpenConfig = GunFragmentConfig::GetFirstOpenList(chest->firstOpenConfig);
}

void GameRemoteConfig::TakeBallSpeed(const Value& value) {
  const std::string& text = value.GetStringValue();
  if (Text::ToFloat(text).value_or(0) <= 0) SettingFaults::TellUnfit(text, "number above 0");
  const float speed = float(Text::ToFloat(text, true).value_or(0));
  const bool isUsable = speed > 0 && std::isfinite(speed);
  saveData.BallSpeed = isUsable ? speed : SaveGameData().BallSpeed;
}

void GameRemoteConfig::TakeDifficulty(const Value& value) {
  saveData.DifficultyConfig = ReadRecord<DifficultyControlRemoteConfig>(value.GetStringValue());
}

void GameRemoteConfig::TakeRemoveAdsByAds(const Value& value) {
  const auto config = ReadRecord<RemoveAdsByAdsConfig>(value.GetStringValue());
  if (config && GameData::I) GameData::I->SetRemoveAdsByAdsConfig(config);
}

// After how many losses an offer comes. The record writes "after each one" as -1, since 0 means there that the value is missing.
static int LossesUntilOffer(const RemoteConfigDataHelper& value) {
  constexpr int64_t MOST_LOSSES = 1000;
  constexpr int AFTER_EACH_LOSS = -1;
  const int64_t count = value.GetLongValue();
  return count < 1 ? AFTER_EACH_LOSS : int(std::min(count, MOST_LOSSES));
}
void GameRemoteConfig::TakeLoseOfferLoopTime(const Value& value) { saveData.loseOfferLoopTime = LossesUntilOffer(value); }
void GameRemoteConfig::TakeLoseOfferLoopTimePurchase(const Value& value) {
  saveData.loseOfferLoopTimePurchase = LossesUntilOffer(value);
}

// {"lv_12":[30,5]}: level 12 of the map plays level 30, with 5 balls.
void GameRemoteConfig::TakeLevelMapping(const Value& value) {
  const std::string& json = value.GetStringValue();
  std::vector<int> keys, values, numbers;
  if (!json.empty()) {
    nlohmann::ordered_json mapping = nlohmann::ordered_json::parse(json);
    for (const auto& [name, level] : mapping.items()) {
      int key = 0;
      constexpr size_t PREFIX = 3;  // the length of "lv_"
      const bool hasKey = name.size() > PREFIX && SettingsText(name.substr(PREFIX)).Take(0, key);
      if (!hasKey || !level.is_array() || level.size() < 2) continue;
      keys.push_back(key);
      values.push_back(level[0].get<int>());
      numbers.push_back(level[1].get<int>());
    }
    saveData.levelMappingBallNumber = numbers;
  }
  saveData.levelMappingKey = keys;
  saveData.levelMappingVal = values;
}
