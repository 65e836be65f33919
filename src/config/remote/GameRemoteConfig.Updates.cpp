// GameRemoteConfig.Updates.cpp: what is done with new values from the server. Each setting is read by itself: if one can't be
// read, the log says so, and the others are taken.
#include "config/remote/GameRemoteConfig.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "config/remote/SettingsText.h"
#include "engine/data/Json.h"
#include "player/GameData.h"
#include "player/collection/GunConfig.h"
#include "services/ads/AdsManager.h"

// Returns false if the text is empty. Throws if it is broken.
template <class T>
static bool ReadInto(const std::string& text, T& record) {
  if (SettingFaults::onRecord) SettingFaults::onRecord(T::StaticType());
  return Json::Read(text, record);
}

// Returns null if the text is empty. Throws if it is broken.
template <class T>
static std::shared_ptr<T> ReadRecord(const std::string& text) {
  if (SettingFaults::onRecord) SettingFaults::onRecord(T::StaticType());
  std::shared_ptr<T> record;
  Json::Read(text, record);
  return record;
}

// How many times as fast all balls move. A speed that can't be used counts as the usual one.
static float BallSpeedIn(const std::string& text) {
  if (Text::ToFloat(text).value_or(0) <= 0) SettingFaults::TellUnfit(text, "number above 0");
  const float speed = float(Text::ToFloat(text, true).value_or(0));
  const bool isUsable = speed > 0 && std::isfinite(speed);
  return isUsable ? speed : GameRemoteConfig::SaveGameData().BallSpeed;
}

// How many losses bring no offer before the next one does: with 2, the third loss after a won level or an offer brings it.
// The record writes "after each one" as -1, since 0 means there that the value is missing.
static int LossesUntilOffer(const RemoteConfigDataHelper& value) {
  constexpr int64_t MOST_LOSSES = 1000;
  constexpr int AFTER_EACH_LOSS = -1;
  const int64_t count = value.GetLongValue();
  return count < 1 ? AFTER_EACH_LOSS : int(std::min(count, MOST_LOSSES));
}

static void TakeRemoveAdsByAds(const std::string& text) {
  const auto config = ReadRecord<RemoveAdsByAdsConfig>(text);
  if (config && GameData::I) GameData::I->SetRemoveAdsByAdsConfig(config);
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
  const SaveGameData before = saveData;
  ForgetSettings();
  RemoteConfigService::UpdateGameParams();
  UpdateDeclaredKeys();
  UpdateTexts();
  UpdateSwitches();
  UpdateOthers();
  TellChanges(before);
  SetDataChanged();
  IsValueUpdated = true;
}

// Some settings change what is on the screen, or need a download. They may have changed because the server no longer sends them.
void GameRemoteConfig::TellChanges(const SaveGameData& before) const {
  if (saveData.showBanner) AdsManager::I->ShowBanner();
  else AdsManager::I->HideBanner();
  if (saveData.ballVer != before.ballVer) OnBallVersion();
  if (saveData.levelPack != before.levelPack || GetValue("new_level_2")) OnLevelPack();
}

void GameRemoteConfig::UpdateSwitches() {
  auto read = [this](const char* key, bool& isOn) { Apply(key, [&](const Value& value) { isOn = value.GetBooleanValue(); }); };
  read("level_bonus_coin", saveData.isLevelBonusCoin);
  read("show_target_ingame", saveData.showTargetIngame);
  read("power_button", saveData.EnablePreplayAdsPowerButton);
  read("power_by_combo", saveData.EnablePowerByCombo);
  read("no_internet_popup", saveData.IsForceInternet);
  read("tutorial_gun_collection", saveData.IsShowTutorialGunCollection);
  read("changeball_popup", saveData.IsShowChangeBallPopup);
  read("use_daily_offer", saveData.UseDailyOffer);
  read("show_banner", saveData.showBanner);
}

void GameRemoteConfig::UpdateOthers() {
  Apply("play_ads", [this](const Value& value) { TakePlayAds(SettingsText(value.GetStringValue())); });
  Apply("level_config_v2", [this](const Value& value) { TakeLevelMapping(value.GetStringValue()); });
  Apply("new_ball", [this](const Value& value) { TakeBallVersion(value.GetStringValue()); });
  Apply("new_level_2", [this](const Value& value) { TakeLevelPack(value.GetStringValue()); });
  Apply("test_gun_default", [this](const Value& value) { TakeTestGun(value.GetStringValue()); });
  Apply("remove_ads_by_ads", [](const Value& value) { TakeRemoveAdsByAds(value.GetStringValue()); });
  Apply("free_chest", [this](const Value& value) { TakeFreeGunChest(value.GetStringValue()); });
  Apply("VIP_chest", [this](const Value& value) { TakeVipGunChest(value.GetStringValue()); });
  Apply("control_difficult", [this](const Value& value) {
    saveData.DifficultyConfig = ReadRecord<DifficultyControlRemoteConfig>(value.GetStringValue());
  });
  Apply("speed_ball", [this](const Value& value) { saveData.BallSpeed = BallSpeedIn(value.GetStringValue()); });
  Apply("lose_offer_loop_time", [this](const Value& value) { saveData.loseOfferLoopTime = LossesUntilOffer(value); });
  Apply("lose_offer_loop_time_purchase",
        [this](const Value& value) { saveData.loseOfferLoopTimePurchase = LossesUntilOffer(value); });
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

void GameRemoteConfig::TakeBallVersion(const std::string& version) {
  if (!version.empty()) saveData.ballVer = version;
}

// The pack's name becomes part of an address and of a path, so only plain characters are allowed.
void GameRemoteConfig::TakeLevelPack(const std::string& pack) {
  auto isPlain = [](char c) { return std::isalnum(static_cast<unsigned char>(c)) || c == '_' || c == '-' || c == '.'; };
  const bool leadsElsewhere = pack == "." || pack.find("..") != std::string::npos;
  const bool isName = !pack.empty() && !leadsElsewhere && std::ranges::all_of(pack, isPlain);
  if (!isName) throw BadConfigValue("no name of a pack: " + pack);
  saveData.levelPack = pack;
}

// Gives the player a gun and chooses it, but only when the server first names it:
// the player may have chosen another gun since.
void GameRemoteConfig::TakeTestGun(const std::string& codeName) {
  if (codeName == saveData.testGunDefault) return;
  auto named = [&](const GunInfor& gun) { return !codeName.empty() && gun.gunCodeName == codeName; };
  if (!std::ranges::any_of(GunConfig::I->gunInfors, named)) throw BadConfigValue("no gun: " + codeName);
  if (!GameData::I) return;  // The gun comes with the next answer.
  saveData.testGunDefault = codeName;
  int gun = GunConfig::I->GetGunIndexByGunCodeName(codeName);
  constexpr bool USE_IT_AT_ONCE = true;
  GameData::I->UnlockGun(gun, USE_IT_AT_ONCE, GunUnlockType::COLLECT);
}

// Numbers that the text doesn't name stay as usual.
void GameRemoteConfig::TakeFreeGunChest(const std::string& text) {
  NormalGunChestRemoteConfig chest = GunFragmentConfig.NormalGunChestConfig;
  const bool isThere = ReadInto(text, chest);
  if (chest.duration < 1) throw BadConfigValue("duration: from 1 second on; the free chests would have no end");
  saveData.FreeGunChestConfig = text;
  if (isThere) GunFragmentConfig.SetNormalChest(chest);
}

void GameRemoteConfig::TakeVipGunChest(const std::string& text) {
  VipGunChestRemoteConfig chest = GunFragmentConfig.VipGunChestConfig;
  const bool isThere = ReadInto(text, chest);
  saveData.VipGunChestConfig = text;
  if (isThere) GunFragmentConfig.SetVipChest(chest);
}

// {"lv_12":[30,5]}: level 12 of the map plays level 30, with 5 balls.
void GameRemoteConfig::TakeLevelMapping(const std::string& json) {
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
