// AdsBetweenLevels.cpp: the rules by which ads follow levels.
#include "sales/AdsBetweenLevels.h"

#include "config/remote/GameRemoteConfig.h"
#include "framework/menus/BaseMenu.h"
#include "liveops/rules/AdsTrackingData.h"
#include "player/GameData.h"
#include "sales/AdsBreakPopup.h"
#include "services/ads/AdsManager.h"
#include "services/store/SubScriptionManager.h"
#include "startup/GameManager.h"

void AdsBetweenLevels::ShowInterAds(const Action<bool>& callback, const std::string& location) {
  const bool isPossible = CanShowAdsInter();
  const bool isTurn = CanShowAdsInterByRemote();  // Counts this chance, even if no ad is possible now.
  // The order matters: CanShowAdsInterByLastLogin takes 1 from the ads to spare, so it is asked
  // only after the two answers before it are yes. Asked earlier, it would also use them up at
  // chances where no ad is possible or due.
  const bool isShowing = isPossible && isTurn && CanShowAdsInterByLastLogin() && location != "pause_replay";
  if (isShowing) ShowInterWithPopup(callback, location);
  else callback(true);
}

bool AdsBetweenLevels::CanShowAdsInter() {
  return StatusPackRemoveAds && StatusAdsInter && !SubScriptionManager::I->IsHaveSubScription() && !AdsManager::I->IsAdsRemoved();
}

bool AdsBetweenLevels::IsUnlockedAdsIntern() {
  GameRemoteConfig& remote = *GameRemoteConfig::I;
  if (!remote.GetUnlockAdsInternActive() || GameData::I->MaxLevelPlayed() < remote.GetUnlockAdsInternLevelStart()) return false;
  const double secondsSinceInstall = DateTime::Now().SecondsSince(GameData::I->FirstOpenTime());
  const bool isClockPlausible = secondsSinceInstall > 0;
  // The cast drops the fraction, so 47 hours count as 1 day and 48 as 2. It also turns -0.5 into
  // 0, so without isClockPlausible a clock behind the install time would pass when the setting is
  // 0 days.
  return isClockPlausible && int(secondsSinceInstall / DateTime::SECONDS_PER_DAY) >= remote.GetUnlockAdsInternDay();
}

bool AdsBetweenLevels::CanShowAdsInterByRemote() {
  if (!IsUnlockedAdsIntern()) return false;
  const int chancesBefore = sLevelCount;
  sLevelCount++;
  constexpr int ALWAYS = -1, ONCE = 0;
  const int step = GameRemoteConfig::I->GetUnlockAdsInternLevelStep();
  if (step == ALWAYS) return true;
  if (step == ONCE) return chancesBefore == 0;
  // With a step of 3, chancesBefore runs 0, 1, 2, 3, so the first and the fourth chance bring an
  // ad. A step of 0 has returned above and can't reach this division.
  return chancesBefore % step == 0;
}

bool AdsBetweenLevels::CanShowAdsInterByLastLogin() {
  const int adsToSpare = GameData::I->NumLevelNotShowAdsInter();
  if (adsToSpare <= 0) return true;
  GameData::I->SetNumLevelNotShowAdsInter(adsToSpare - 1, true);
  return false;
}

void AdsBetweenLevels::ShowInterWithPopup(const Action<bool>& callback, const std::string& location, const std::string& placement) {
  // ShowAfterBreak takes copies, because it goes on after this function has returned, when the
  // caller's strings may be gone.
  ShowAfterBreak(callback, location, placement);
}

// The ad follows in whichever way the notice was closed: the callback, which leads on to the next level, comes only after
// the ad.
Task<> AdsBetweenLevels::ShowAfterBreak(Action<bool> callback, std::string location, std::string placement) {
  if (AdsManager::I->IsInterstitialAvailabie(placement)) {
    if (location.find("win") != std::string::npos) CanShowRemoveAdsPopup = true;
    co_await BaseMenu::ShowAndWait(AdsBreakPopup::identifier);
  }
  // Set before the ad is asked for, and taken back if ShowInterstitial returns false. Only an ad
  // that it accepts is counted.
  GameManager::PauseAds = true;
  AdsTrackingData& counts = *AdsTrackingData::I;
  if (AdsManager::I->ShowInterstitial(callback, location, placement)) counts.SetNumShowAdsInter(counts.Data.numShowAdsInter + 1);
  else GameManager::PauseAds = false;
}
