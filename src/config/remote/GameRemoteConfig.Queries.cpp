// GameRemoteConfig.Queries.cpp: what the rest of the game asks of the settings, where the answer isn't just a saved value.
#include "config/remote/GameRemoteConfig.h"

#include "config/remote/SettingsText.h"
#include "framework/sound/SoundController.h"
#include "player/GameData.h"
#include "services/store/IAPManager.h"

// ---- Subscriptions

std::string GameRemoteConfig::GetVipType() const { return Text::Lower(NameOf(IsShowVip() ? vipType() : eSubScriptionType::Week)); }

const PackageInfo* GameRemoteConfig::GetVipPackInfo(bool useDefaultPack) const {
  if (!IsShowVip() && !useDefaultPack) return nullptr;
  return IAPManager::GetPack("SubScription " + NameOf(IsShowVip() ? vipType() : eSubScriptionType::Week) + " Deal");
}

// ---- Coins for a video

// "on;20;5": from level 20 on, coins for a video are offered after every five wins.
void GameRemoteConfig::TakePlayAds(const SettingsText& text) {
  if (text.Count() == 1 && text[0].empty()) return;
  playAdsStatus = Text::Same(text[0], "on") || Text::Same(text[0], "true");
  text.Take(1, levelUnlockPlayAds);
  text.Take(2, leveldistanceShowPlayAds);
}

bool GameRemoteConfig::isUnlockPlayAds() const { return playAdsStatus && GameData::I->MaxLevelPlayed() + 1 >= levelUnlockPlayAds; }

bool GameRemoteConfig::isShowPlayAds() const {
  return isUnlockPlayAds() && (saveData.counterLevelDistanceShowPlayAds == -1 || isResetCounterLevelDistancePlayAds());
}

bool GameRemoteConfig::isResetCounterLevelDistancePlayAds() const {
  return saveData.counterLevelDistanceShowPlayAds >= leveldistanceShowPlayAds - 1;
}

void GameRemoteConfig::SetCounterLevelDistanceShowPlayAds() {
  if (!isUnlockPlayAds()) return;
  int& counter = saveData.counterLevelDistanceShowPlayAds;
  Change(counter, isResetCounterLevelDistancePlayAds() ? 0 : counter + 1);
}

// ---- Vibration

// "light;light;failure": how the vibrations 1, 2 and 3 of UseVibration feel. "light" is short for "LightImpact".
void GameRemoteConfig::TakeVibrationTypes(const SettingsText& text) {
  static constexpr std::array<eHaptic, 3> USUAL = {eHaptic::LightImpact, eHaptic::LightImpact, eHaptic::Failure};
  for (size_t i = 0; i < USUAL.size(); i++) {
    std::optional<eHaptic> haptic = Parse<eHaptic>(text[i], true);
    if (!haptic) haptic = Parse<eHaptic>(std::string(text[i]) + "impact", true);
    VibrationTypeList[i] = haptic.value_or(USUAL[i]);
  }
}

void GameRemoteConfig::UseVibration(eHaptic haptic) { SoundController::RunVibration(haptic); }

void GameRemoteConfig::UseVibration(int vibrationCase) {
  constexpr int FAILURE = 3;
  const bool isKnown = vibrationCase >= 1 && vibrationCase <= FAILURE;
  const bool isWanted = saveData.UseVibration || vibrationCase == FAILURE;  // The setting turns off only the small ones.
  if (isKnown && isWanted) UseVibration(VibrationTypeList[size_t(vibrationCase - 1)]);
}
