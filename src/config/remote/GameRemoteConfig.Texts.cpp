// GameRemoteConfig.Texts.cpp: the list of settings that are short texts. The function that reads a text explains it.
#include "config/remote/GameRemoteConfig.h"

#include "config/remote/SettingsText.h"

// One row ties a saved text to the function that reads it. Both are member pointers, so a single
// table serves FillTexts, TakeTexts and UpdateTexts, and a new text setting needs just one more
// row here.
struct GameRemoteConfig::Setting {
  const char* key;                    // in the server's answer; null: the server doesn't send it any more
  std::string SaveGameData::* field;  // where the text is saved
  const char* usual;                  // the text that holds until the server sends one
  // May be inherited: TakePiggy, for one, comes from a part of this class, and its pointer
  // converts to this type.
  void (GameRemoteConfig::*take)(const SettingsText& text);  // reads it
};

// The table is built on the first call and then shared.
const std::vector<GameRemoteConfig::Setting>& GameRemoteConfig::Settings() {
  using Save = SaveGameData;
  using Config = GameRemoteConfig;
  static const std::vector<Setting> settings = {
      {"piggy_remote_2", &Save::Piggy, "100;300;500;5000;10000", &Config::TakePiggy},
      {nullptr, &Save::VibrationTypes, "light;light;failure", &Config::TakeVibrationTypes},
      {nullptr, &Save::SkipLevel, "21;0;0", &Config::TakeSkipLevel},
      {nullptr, &Save::RemoveBall, "0;3;0;3", &Config::TakeRemoveBall},
      {nullptr, &Save::ShowPopupMain, "", &Config::TakeShowPopupMain},
      {"pack_sort_shop", &Save::PackSortShop, "", &Config::TakePackSortShop},
      {"hide_shop", &Save::HideShop, "", &Config::TakeHideShop},
      {"offer_ads", &Save::OfferAds, "", &Config::TakeOfferAds},
      {nullptr, &Save::X2Reward, "24;2;24;2;2", &Config::TakeX2Reward},
      {nullptr, &Save::OfferTimeFrequency, "2;7;8", &Config::TakeOfferTimeFrequency},
      {nullptr, &Save::RewardBonus, "5;2", &Config::TakeRewardBonus},
      {nullptr, &Save::AdsInterControl, "", &Config::TakeAdsInterControl},
      {nullptr, &Save::AdsInterOrder, "", &Config::TakeAdsInterOrder},
      {nullptr, &Save::QuestTimeOpen, "day;7;1;2;3;time;96;break;0", &Config::TakeQuestTimeOpen},
      {nullptr, &Save::ChallengeTimeOpen, "day;4;5;6;time;72;break;0", &Config::TakeChallengeTimeOpen},
      {nullptr, &Save::OutOfMove, "", &Config::TakeOutOfMove},
      {nullptr, &Save::ComboPackDiscount, "on;7", &Config::TakeComboPackDiscount},
      {"unlock_ads_intern", &Save::UnlockAdsIntern, "off", &Config::TakeUnlockAdsIntern},
      {nullptr, &Save::AdsCampIAP, "0;2;2;30;campaign_default", &Config::TakeAdsCampIAP},
      {"unlock_level", &Save::UnlockLevel, "11;0;50;0;7", &Config::TakeUnlockLevel},
      {"air_booster", &Save::AirBooster, "off", &Config::TakeAirBooster},
  };
  return settings;
}

// SetData calls this after reading the record. An empty SkipLevel becomes "21;0;0", while an empty
// PackSortShop stays empty, as its usual text is empty too.
void GameRemoteConfig::FillTexts() {
  for (const Setting& setting : Settings())
    if ((saveData.*setting.field).empty()) saveData.*setting.field = setting.usual;
}

// An empty text is skipped, so its setting keeps the values it already has. ForgetSettings
// therefore resets the parts of this class before it calls this.
void GameRemoteConfig::TakeTexts() {
  for (const Setting& setting : Settings())
    if (!(saveData.*setting.field).empty()) (this->*setting.take)(SettingsText(saveData.*setting.field));
}

// Runs after ForgetSettings has put the usual texts back, so a row that is skipped here ends up
// with its usual text, not with the one saved earlier.
void GameRemoteConfig::UpdateTexts() {
  for (const Setting& setting : Settings()) {
    if (!setting.key) continue;
    Apply(setting.key, [&](const RemoteConfigDataHelper& value) {
      // The text itself is saved too, so that TakeTexts can read it at the next start, before the
      // server answers.
      saveData.*setting.field = value.GetStringValue();
      (this->*setting.take)(SettingsText(value.GetStringValue()));
    });
  }
}
