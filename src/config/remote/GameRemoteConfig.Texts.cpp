// GameRemoteConfig.Texts.cpp: reads the settings that the server sends as short texts. The
// remark above each function explains its text.
#include "config/remote/GameRemoteConfig.h"

#include <nlohmann/json.hpp>

#include "config/BoosterType.h"
#include "config/remote/SettingsText.h"
#include "player/PuzzleData.h"
#include "shop/store/IAPManager.h"

// ---- Which texts there are

struct GameRemoteConfig::Setting {
  std::string SaveGameData::* field;                          // where the text is saved
  const char* usual;                                          // the text that holds until the server sends one
  void (GameRemoteConfig::*take)(const SettingsText& text);  // the function that reads it
};

const std::vector<GameRemoteConfig::Setting>& GameRemoteConfig::Settings() {
  using Save = SaveGameData;
  using Config = GameRemoteConfig;
  static const std::vector<Setting> settings = {
      {&Save::Piggy, "100;300;500;5000;10000", &Config::TakePiggy},
      {&Save::VibrationTypes, "light;light;failure", &Config::TakeVibrationTypes},
      {&Save::SkipLevel, "21;0;0", &Config::TakeSkipLevel},
      {&Save::RemoveBall, "0;3;0;3", &Config::TakeRemoveBall},
      {&Save::ShowPopupMain, "", &Config::TakeShowPopupMain},
      {&Save::PackSortShop, "", &Config::TakePackSortShop},
      {&Save::HideShop, "", &Config::TakeHideShop},
      {&Save::OfferAds, "", &Config::TakeOfferAds},
      {&Save::X2Reward, "24;2;24;2;2", &Config::TakeX2Reward},
      {&Save::OfferTimeFrequency, "2;7;8", &Config::TakeOfferTimeFrequency},
      {&Save::RewardBonus, "5;2", &Config::TakeRewardBonus},
      {&Save::AdsInterControl, "", &Config::TakeAdsInterControl},
      {&Save::AdsInterOrder, "", &Config::TakeAdsInterOrder},
      {&Save::QuestTimeOpen, "day;7;1;2;3;time;96;break;0", &Config::TakeQuestTimeOpen},
      {&Save::ChallengeTimeOpen, "day;4;5;6;time;72;break;0", &Config::TakeChallengeTimeOpen},
      {&Save::OutOfMove, "", &Config::TakeOutOfMove},
      {&Save::ComboPackDiscount, "on;7", &Config::TakeComboPackDiscount},
      {&Save::UnlockAdsIntern, "off", &Config::TakeUnlockAdsIntern},
      {&Save::AdsCampIAP, "0;2;2;30;campaign_default", &Config::TakeAdsCampIAP},
      {&Save::UnlockLevel, "11;0;50;0;7", &Config::TakeUnlockLevel},
      {&Save::AirBooster, "off", &Config::TakeAirBooster},
  };
  return settings;
}

void GameRemoteConfig::FillTexts() {
  for (const Setting& setting : Settings())
    if ((saveData.*setting.field).empty()) saveData.*setting.field = setting.usual;
}

void GameRemoteConfig::TakeTexts() {
  for (const Setting& setting : Settings())
    if (!(saveData.*setting.field).empty()) (this->*setting.take)(SettingsText(saveData.*setting.field));
}

void GameRemoteConfig::TakeText(std::string SaveGameData::* field, const std::string& text) {
  saveData.*field = text;
  for (const Setting& setting : Settings())
    if (setting.field == field) (this->*setting.take)(SettingsText(text));
}

// ---- Packs. The texts name them by short codes

static const Map<std::string, std::string> IAPPackNameConvert = {
    {"weekend", "Weekend Sale"},       {"starter", "Starter Bundle"},      {"pop", "Pop Bundle"},
    {"greate", "Greate Bundle"},       {"mighty", "Mighty Bundle"},        {"superior", "Superior Bundle"},
    {"legendary", "Legendary Bundle"}, {"removeads", "Remove Pop-up-Ads"}, {"removeadssale", "Remove Pop-up-Ads Sale"},
    {"pack1", "Coin Pack 1"},          {"pack2", "Coin Pack 2"},           {"pack3", "Coin Pack 3"},
    {"pack4", "Coin Pack 4"},          {"pack5", "Coin Pack 5"},           {"pack6", "Coin Pack 6"},
    {"piggy", "Piggy Bank"},
};

// The name of a pack, or "" for an unknown code. Blanks in the code don't matter.
static std::string PackNameOf(std::string_view code) {
  const std::string name = IAPPackNameConvert.Get(Text::Replace(std::string(code), " ", ""));
  if (!name.empty()) return name;
  std::vector<std::string> knownCodes;
  for (const auto& [knownCode, pack] : IAPPackNameConvert) knownCodes.push_back(knownCode);
  SettingFaults::TellUnfit(code, "code of a pack; there are " + Text::Join(knownCodes, ", "));
  return "";
}

static std::vector<std::string> PacksOf(const SettingsText& text) {
  std::vector<std::string> packs;
  for (size_t i = 0; i < text.Count(); i++) {
    const std::string pack = PackNameOf(text[i]);
    if (!pack.empty()) packs.push_back(pack);
  }
  return packs;
}

void GameRemoteConfig::TakeShowPopupMain(const SettingsText& text) { ShowPopupMainList = PacksOf(text); }
void GameRemoteConfig::TakePackSortShop(const SettingsText& text) { PackSortShopList = PacksOf(text); }
void GameRemoteConfig::TakeHideShop(const SettingsText& text) { HideShopList = PacksOf(text); }

// "starter;3;pop;5": the starter bundle costs three videos, the pop bundle five.
void GameRemoteConfig::TakeOfferAds(const SettingsText& text) {
  OfferAdsDict.Clear();
  for (size_t i = 0; i + 1 < text.Count(); i += 2) {
    std::string pack = PackNameOf(text[i]);
    int count = 0;
    if (!pack.empty() && text.Take(i + 1, count)) OfferAdsDict.Set(pack, count);
  }
  IAPManager::UpdateIapConfigExt(OfferAdsDict);
}

// ---- The other texts

// "100;300;500;5000;10000": a win with one, two or three stars puts so many coins into the piggy bank. The player can buy it
// from 5000 coins on, and it holds 10000.
void GameRemoteConfig::TakePiggy(const SettingsText& text) {
  if (!text.Has(5)) return;
  for (size_t i = 0; i < PiggyCoinReward.size(); i++) text.Take(i, PiggyCoinReward[i]);
  text.Take(3, piggyCoinMin);
  text.Take(4, piggyCoinMax);
}

// "light;light;failure": how the vibrations 1, 2 and 3 of UseVibration feel. "light" is short for "LightImpact".
void GameRemoteConfig::TakeVibrationTypes(const SettingsText& text) {
  static constexpr std::array<eHaptic, 3> USUAL = {eHaptic::LightImpact, eHaptic::LightImpact, eHaptic::Failure};
  for (size_t i = 0; i < USUAL.size(); i++) {
    std::optional<eHaptic> haptic = Parse<eHaptic>(text[i], true);
    if (!haptic) haptic = Parse<eHaptic>(std::string(text[i]) + "impact", true);
    VibrationTypeList[i] = haptic.value_or(USUAL[i]);
  }
}

// "21;2;1": from level 21 on, very good players leave out two levels, and good players one.
void GameRemoteConfig::TakeSkipLevel(const SettingsText& text) {
  if (!text.Take(0, StartLevelSkip)) StartLevelSkip = 21;
  if (!text.Take(1, SkipLevelHigh)) SkipLevelHigh = 0;
  if (!text.Take(2, SkipLevelMid)) SkipLevelMid = 0;
}

// "2;3;1;4": two shots fewer for every three wins in a row, one shot more for every four losses.
void GameRemoteConfig::TakeRemoveBall(const SettingsText& text) {
  auto take = [&](size_t at, StreakMoves& moves) {
    const bool areBothNumbers = text.Take(at, moves.amount) && text.Take(at + 1, moves.step);
    if (!areBothNumbers) moves = {};
  };
  take(0, MinusBallStreakWin);
  take(2, PlusBallStreakLose);
}

// "24;2;48;3;4": a player who has watched no video for 24 hours gets twice the coins for a win, and three times as many after
// another 48 hours. The last number is the factor that stays from then on.
void GameRemoteConfig::TakeX2Reward(const SettingsText& text) {
  if (text.Count() != 5) return;
  auto takeFactor = [&](size_t at, int& factor) {
    if (text.Take(at, factor)) factor = std::max(factor, 2);
  };
  text.Take(0, TimeCheckNotWatchAds[0]);
  takeFactor(1, MultiplyRewardWin[0]);
  text.Take(2, TimeCheckNotWatchAds[1]);
  takeFactor(3, MultiplyRewardWin[1]);
  takeFactor(4, MultiplyRewardWinForever);
}

// "2;7;8": for 7 days after a purchase, the next offer comes after 2 days. Otherwise it comes after 8 hours.
void GameRemoteConfig::TakeOfferTimeFrequency(const SettingsText& text) {
  if (text.Count() != 3) return;
  text.Take(0, OfferTimeFrequency[0]);
  text.Take(1, DayToChangeOfferTimeFrequency);
  text.Take(2, OfferTimeFrequency[1]);
}

// "5;2": once the player has taken five daily offers, their reward is doubled.
void GameRemoteConfig::TakeRewardBonus(const SettingsText& text) {
  if (text.Count() != 2) return;
  text.Take(0, NumToGetRewardBonus);
  if (text.Take(1, AmountRewardBonus)) AmountRewardBonus = std::max(AmountRewardBonus, 1);
}

// "back;on;10;interrupt;off;4": an ad comes when the player returns to the home screen from levels up to 10, and after
// interruptions from level 5 on.
void GameRemoteConfig::TakeAdsInterControl(const SettingsText& text) {
  if (text.Count() != 6) return;
  if (text[0] == "back") IsShowAdsBackToMainUntil = text[1] != "off";
  text.Take(2, LevelCheckShowAdsBackToMain);
  if (text[3] == "interrupt") IsShowAdsInterruptUntil = text[4] != "off";
  text.Take(5, LevelCheckShowAdsInterrupt);
}

// "5;2;10;time_30": from level 5 on an ad comes at every second chance, from level 10 on every 30 seconds.
void GameRemoteConfig::TakeAdsInterOrder(const SettingsText& text) {
  AdsInterOrderDict.clear();
  for (size_t i = 0; i + 1 < text.Count(); i += 2) {
    constexpr std::string_view TIME = "time_";
    AdsInterStep step;
    if (!text.Take(i, step.level)) return;
    std::string_view value = text[i + 1];
    step.isTime = Text::StartsWith(value, TIME);
    if (step.isTime) value.remove_prefix(TIME.size());
    if (SettingsText(value).Take(0, step.value)) AdsInterOrderDict.push_back(step);
  }
}

// "3;2": the numbers that GetOutOfMoveNumAds returns.
void GameRemoteConfig::TakeOutOfMove(const SettingsText& text) {
  if (text.Count() < 2) return;
  text.Take(0, OutOfMoveNumAds[0]);
  text.Take(1, OutOfMoveNumAds[1]);
}

// "off", or "on;7": IsShowPackDiscount and PackDiscountTime, which nothing uses yet.
void GameRemoteConfig::TakeComboPackDiscount(const SettingsText& text) {
  if (text[0] != "on" && text[0] != "off") return;
  IsShowPackDiscount = text[0] == "on";
  if (IsShowPackDiscount) text.Take(1, PackDiscountTime);
}

// "off", or "0;2;2;30": the numbers of an InterstitialRule.
void GameRemoteConfig::TakeUnlockAdsIntern(const SettingsText& text) {
  const bool isOff = text.Count() == 1 && text[0] == "off";
  if (isOff) {
    UnlockAdsInternActive = false;
    return;
  }
  if (!text.Has(4)) return;
  UnlockAdsInternActive = true;
  UnlockAdsIntern.Take(text);
}

// "0;2;2;30;spring;summer": the rule for players who came through the ad campaigns "spring" and "summer".
void GameRemoteConfig::TakeAdsCampIAP(const SettingsText& text) {
  if (text.Count() < 4) return;
  AdsCampIap.Take(text);
  for (size_t i = 4; i < text.Count(); i++)
    if (std::ranges::count(AdsCampIapCampName, text[i]) == 0) AdsCampIapCampName.emplace_back(text[i]);
}

void GameRemoteConfig::InterstitialRule::Take(const SettingsText& text) {
  text.Take(0, day);
  text.Take(1, levelStart);
  text.Take(2, levelStep);
  text.Take(3, time);
}

// "11;0;50;0;7": the levels for ForceMainLevel and the two chests, in the order below.
void GameRemoteConfig::TakeUnlockLevel(const SettingsText& text) {
  text.Take(0, ForceMainLevel);
  text.Take(1, UnlockLevelChest);
  text.Take(2, EndLevelChest);
  text.Take(3, UnlockStarChest);
  text.Take(4, EndStarChest);
}

// "off", or "on;20;10": from level 20 on, a booster flies over the home screen every 10 minutes.
void GameRemoteConfig::TakeAirBooster(const SettingsText& text) {
  if (text[0] != "on" && text[0] != "off") return SettingFaults::TellUnfit(text[0], "switch; on or off");
  UseAirBooster = text[0] == "on";
  if (!UseAirBooster) return;
  text.Take(1, UnlockLevelAirBooster);
  text.Take(2, TimeLoopAirBooster);
}

// "13;18;27": the levels that unlock the three powers.
void GameRemoteConfig::TakeUnlockPower(const SettingsText& text) {
  std::array<int, 3> levels = {13, 18, 27};
  if (text.Has(levels.size()))
    for (size_t i = 0; i < levels.size(); i++) text.Take(i, levels[i]);
  PuzzleData::I->SetBoosterUnlockLevel(BoosterType::Boomerang, levels[0]);
  PuzzleData::I->SetBoosterUnlockLevel(BoosterType::ColourBall, levels[1]);
  PuzzleData::I->SetBoosterUnlockLevel(BoosterType::RocketBall, levels[2]);
}

// "on;20;5": from level 20 on, coins for a video are offered after every five wins.
void GameRemoteConfig::TakePlayAds(const SettingsText& text) {
  if (text.Count() == 1 && text[0].empty()) return;
  playAdsStatus = Text::Same(text[0], "on") || Text::Same(text[0], "true");
  text.Take(1, levelUnlockPlayAds);
  text.Take(2, leveldistanceShowPlayAds);
}

// {"lv_12":[30,5]}: level 12 of the map plays level 30, with 5 balls.
void GameRemoteConfig::TakeLevelMapping(const std::string& json) {
  std::vector<int> keys, values, numbers;
  if (!json.empty()) {
    nlohmann::ordered_json mapping = nlohmann::ordered_json::parse(json);
    for (const auto& [name, value] : mapping.items()) {
      int key = 0;
      constexpr size_t PREFIX = 3;  // the length of "lv_"
      const bool hasKey = name.size() > PREFIX && SettingsText(name.substr(PREFIX)).Take(0, key);
      if (!hasKey || !value.is_array() || value.size() < 2) continue;
      keys.push_back(key);
      values.push_back(value[0].get<int>());
      numbers.push_back(value[1].get<int>());
    }
    saveData.levelMappingBallNumber = numbers;
  }
  saveData.levelMappingKey = keys;
  saveData.levelMappingVal = values;
}
