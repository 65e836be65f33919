// GameRemoteConfig.Queries.cpp: what the rest of the game asks of the settings, where the answer isn't just a saved value.
#include "config/remote/GameRemoteConfig.h"

#include <algorithm>

#include "engine/core/Text.h"
#include "framework/sound/SoundController.h"
#include "player/GameData.h"
#include "services/analytics/AttributionAnalytics.h"
#include "shop/store/EvaluateUserManager.h"
#include "shop/store/IAPManager.h"

int GameRemoteConfig::GetSkipLevelNum(int levelView) const {
  if (levelView < StartLevelSkip) return 0;
  switch (EvaluateUserManager::I->GetSkillUserState()) {
    case eSkillUserState::Mid: return SkipLevelMid;
    case eSkillUserState::High: return SkipLevelHigh;
    default: return 0;
  }
}

int GameRemoteConfig::GetMoveLeftPlus(int curLevelIndex) const {
  const GameDataSave& player = GameData::I->Data;
  const bool isNewestLevel = curLevelIndex == player.MaxLevelPlayed;
  if (!isNewestLevel) return 0;
  return player.StreakWin < 1 ? PlusBallStreakLose.For(player.StreakLose) : -MinusBallStreakWin.For(player.StreakWin);
}

std::string GameRemoteConfig::GetPopupBundleInMain(int curIndex) const {
  if (ShowPopupMainList.empty() || curIndex < 0) return "";
  return ShowPopupMainList[size_t(curIndex) % ShowPopupMainList.size()];
}

int GameRemoteConfig::GetOutOfMoveNumAds(int num) const { return OutOfMoveNumAds[size_t(std::clamp(num, 1, 2) - 1)]; }

// ---- Subscriptions

std::string GameRemoteConfig::GetVipType() const { return Text::Lower(NameOf(IsShowVip() ? vipType() : eSubScriptionType::Week)); }

const PackageInfo* GameRemoteConfig::GetVipPackInfo(bool useDefaultPack) const {
  if (!IsShowVip() && !useDefaultPack) return nullptr;
  return IAPManager::GetPack("SubScription " + NameOf(IsShowVip() ? vipType() : eSubScriptionType::Week) + " Deal");
}

// ---- Ads between levels

bool GameRemoteConfig::IsShowAds(int levelCheck, bool until) const {
  return (GameData::I->MaxLevelPlayed() + 1 <= levelCheck) == until;
}

int GameRemoteConfig::GetAdsInterStart() const {
  constexpr int USUAL_LEVEL = 6;
  return UseAdsInterOrder() && !AdsInterOrderDict.empty() ? AdsInterOrderDict.front().level : USUAL_LEVEL;
}

GameRemoteConfig::AdsInterStep GameRemoteConfig::GetAdsInterStep(int levelView) const {
  AdsInterStep step;
  for (const AdsInterStep& next : AdsInterOrderDict) {
    if (next.level > levelView) break;
    step = next;
  }
  return step;
}

const std::string& GameRemoteConfig::CurEventCampId() {
  if (curEventCampId.empty()) curEventCampId = AttributionAnalytics::Campaign();
  return curEventCampId;
}

const GameRemoteConfig::InterstitialRule& GameRemoteConfig::InterRule() {
  return std::ranges::count(AdsCampIapCampName, CurEventCampId()) ? AdsCampIap : UnlockAdsIntern;
}

// ---- Coins for a video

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

void GameRemoteConfig::UseVibration(eHaptic haptic) { SoundController::RunVibration(haptic); }

void GameRemoteConfig::UseVibration(int vibrationCase) {
  constexpr int FAILURE = 3;
  const bool isKnown = vibrationCase >= 1 && vibrationCase <= FAILURE;
  const bool isWanted = saveData.UseVibration || vibrationCase == FAILURE;  // The setting turns off only the small ones.
  if (isKnown && isWanted) UseVibration(VibrationTypeList[size_t(vibrationCase - 1)]);
}
