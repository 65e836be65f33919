// GameAds.cpp: decides when videos, ads between levels and the banner appear.
#include "shop/sales/GameAds.h"

#include "config/remote/GameRemoteConfig.h"
#include "engine/core/Clock.h"
#include "engine/core/DeviceInfo.h"
#include "framework/core/SaveGameManager.h"
#include "framework/ui/BaseMenu.h"
#include "liveops/AdsTrackingData.h"
#include "menus/main/MessageMenu.h"
#include "menus/popups/LoadingMenu.h"
#include "online/transport/InternetChecker.h"
#include "online/transport/TimeOnline.h"
#include "player/GameData.h"
#include "player/Lasting.h"
#include "services/analytics/ExportResourceManager.h"
#include "services/analytics/GameTracking.h"
#include "shop/sales/AdsBreakPopup.h"
#include "shop/store/EvaluateUserManager.h"
#include "shop/store/SubScriptionManager.h"
#include "startup/GameManager.h"

FIELDS_OF(GameAds)

// ---- Videos

bool GameAds::CanShowReward() { return AdsManager::I->IsRewardAvailable(); }

// Counts a watched video by its purpose. The location or the item that the caller of ShowReward names tells the purpose;
// AdsTrackingData knows those that aren't listed here.
static void CountView(const std::string& location, const std::string& itemType) {
  using enum AdsTrackingData::eAdsRewardTrackType;
  static const Map<std::string, AdsTrackingData::eAdsRewardTrackType> PURPOSES = {
      {"add_3_move", AdsContinue},    {"AddShot", AdsContinue},
      {"Revive", AdsContinue},        {"button_hint_challenge", AdsDailyChallenge},
      {"CompletePopup", AdsX2Reward}, {"level_chest", AdsX2Reward},
      {"star_chest", AdsX2Reward},    {"level_complete_chest", AdsX2Reward},
      {"buy_power", AdsPower},        {"FreeCoinPopup", AdsFreeCoin}};
  // The location goes before the item: a video at "level_chest" for "buy_power" counts as
  // AdsX2Reward, not as AdsPower.
  const auto* purpose = PURPOSES.Find(location);
  if (!purpose) purpose = PURPOSES.Find(itemType);
  if (purpose) AdsTrackingData::I->TrackAdsRewardData(*purpose);
  else AdsTrackingData::I->TrackAdsRewardData(location, itemType);
}

// The callback gives the goods.
static void OnWatched(const Action<bool>& callback, const std::string& location, const std::string& itemType) {
  CountView(location, itemType);
  {
    // Lives only in this block, so that the price type Ads covers what the callback gives and
    // nothing after it.
    ExportResourceManager::Detail price({.priceType = ePriceType::Ads});
    callback(true);
  }
  // In China videos take the place of money, so each counts as a payment of 1.
  EvaluateUserManager& player = *EvaluateUserManager::I;
  if (GameManager::IsChina) player.SetTotalIAPValue(player.TotalIAPValue() + 1);
}

void GameAds::ShowReward(const Action<bool>& callback, const std::string& location, const std::string& itemType,
                         bool isShowNotify) {
  AdsManager& ads = *AdsManager::I;
  if (ads.IsFullscreenAdRunning()) return;
  // Only a completed video sets lastRewardTime, so one that was left early starts no wait. After a
  // video that was completed at second 100, a tap at 102.5 is too soon, and one at 103 passes.
  const bool isTooSoon = Clock::RealTime() - lastRewardTime < REWARD_INTERVAL || ads.IsFullscreenAdShowing();
  if (isTooSoon) return MessageMenu::Show(eMessageText::AdIsNotReady);
  if (!GameManager::CheckNetwork()) return;
  if (!ads.IsRewardAvailable(location)) {
    // The callback isn't called on this path, so the caller can't take "BlockUI" away in its
    // answer. It is hidden here.
    if (BaseMenu::IsShow("BlockUI")) BaseMenu::Hide("BlockUI");
    if (isShowNotify) BaseMenu::Show("Popup/NotifyAdsPopup");
    return;
  }
  GameManager::PauseAds = true;
  auto answer = [=](bool isWatched) {
    // Asked when the ad manager answers, not at the tap. A video that was left while on screen
    // gives callback(false); one that never appeared gives no callback at all.
    const bool hasAppeared = isWatched || AdsManager::I->IsFullscreenAdShowing();
    if (isWatched) OnWatched(callback, location, itemType);
    else if (hasAppeared) callback(false);
  };
  ads.ShowRewardVideo(Action<bool>(Do(&ads, answer)), location, itemType);
}

// Comes after the callback of ShowReward, which has given the goods. The goods and the counts are saved together here.
void GameAds::OnRewardAdsViewed(bool completed) {
  // Starts the wait that ShowReward checks. The base class and EvaluateUserManager hear of videos
  // that were left early too; all that follows the return below is for completed ones.
  if (completed) lastRewardTime = Clock::RealTime();
  AdsManager::OnRewardAdsViewed(completed);
  EvaluateUserManager::I->UpdateAdsRewardUserState();
  if (!completed) return;
  OnWatchAdsSuccess();
  GameTracking::TrackAdsRewardComplete();
  SaveGameManager::I->SaveAsync();
}

// ---- Between levels

void GameAds::ShowInterAds(const Action<bool>& callback, const std::string& location) {
  const bool isPossible = CanShowAdsInter();
  const bool isTurn = CanShowAdsInterByRemote();  // Counts this chance, even if no ad is possible now.
  // CanShowAdsInterByLastLogin uses up one spared ad with each call. It stands behind the first
  // two conditions so that a chance without an ad costs the player none of them.
  const bool isShowing = isPossible && isTurn && CanShowAdsInterByLastLogin() && location != "pause_replay";
  if (isShowing) ShowInterWithPopup(callback, location);
  else callback(true);
}

// IsAdsRemoved is virtual: with GameAds as the manager, its override also covers ads that are
// removed for a while.
bool GameAds::CanShowAdsInter() {
  return StatusPackRemoveAds && StatusAdsInter && !SubScriptionManager::I->IsHaveSubScription() && !AdsManager::I->IsAdsRemoved();
}

bool GameAds::IsUnlockedAdsIntern() {
  GameRemoteConfig& remote = *GameRemoteConfig::I;
  if (!remote.GetUnlockAdsInternActive() || GameData::I->MaxLevelPlayed() < remote.GetUnlockAdsInternLevelStart()) return false;
  constexpr double SECONDS_A_DAY = 86400;
  const double secondsSinceInstall = DateTime::Now().SecondsSince(GameData::I->FirstOpenTime());
  const bool isClockPlausible = secondsSinceInstall > 0;
  // Whole days count, and both the level and the day must be reached. 1.9 days after the install
  // the division gives 1, so a required day of 2 isn't reached yet. A clock set to before the
  // install keeps the ads locked.
  return isClockPlausible && int(secondsSinceInstall / SECONDS_A_DAY) >= remote.GetUnlockAdsInternDay();
}

// Chances count only once the ads are unlocked, and the count starts at 0 in each run of the game.
// With a step of 3, the chances 0, 3 and 6 bring an ad. ONCE means the first chance of a run, and
// has to be handled before the modulo, which can't divide by 0.
bool GameAds::CanShowAdsInterByRemote() {
  if (!IsUnlockedAdsIntern()) return false;
  const int chancesBefore = sLevelCount;
  sLevelCount++;
  constexpr int ALWAYS = -1, ONCE = 0;
  const int step = GameRemoteConfig::I->GetUnlockAdsInternLevelStep();
  if (step == ALWAYS) return true;
  if (step == ONCE) return chancesBefore == 0;
  return chancesBefore % step == 0;
}

// Each call with ads to spare uses one up. With 2 to spare, two calls answer false and the third
// answers true.
bool GameAds::CanShowAdsInterByLastLogin() {
  const int adsToSpare = GameData::I->NumLevelNotShowAdsInter();
  if (adsToSpare <= 0) return true;
  GameData::I->SetNumLevelNotShowAdsInter(adsToSpare - 1, true);
  return false;
}

void GameAds::ShowInterWithPopup(const Action<bool>& callback, const std::string& location, const std::string& placement) {
  // Returns as soon as the coroutine first waits. That is why ShowAfterBreak takes its parameters
  // by value: references to the caller's strings could be dead when the ad is shown.
  ShowAfterBreak(callback, location, placement);
}

// The ad follows in whichever way the notice was closed: the callback, which leads on to the next level, comes only after
// the ad.
Task<> GameAds::ShowAfterBreak(Action<bool> callback, std::string location, std::string placement) {
  // Without an ad at hand the player sees no notice, but ShowInterstitial below is still called,
  // as it is what receives the callback.
  if (AdsManager::I->IsInterstitialAvailabie(placement)) {
    if (location.find("win") != std::string::npos) CanShowRemoveAdsPopup = true;
    co_await BaseMenu::ShowAndWait(AdsBreakPopup::identifier);
  }
  GameManager::PauseAds = true;
  AdsTrackingData& counts = *AdsTrackingData::I;
  // Only an ad that ShowInterstitial accepts is counted. Otherwise the pause set above is taken
  // back.
  if (AdsManager::I->ShowInterstitial(callback, location, placement)) counts.SetNumShowAdsInter(counts.Data.numShowAdsInter + 1);
  else GameManager::PauseAds = false;
}

// ---- The banner

bool GameAds::CanShowAdsBanner(bool checkRemote, bool checkInters) {
  // Stays true for the rest of the run, so a connection lost later doesn't rule out the banner by
  // itself.
  if (DeviceInfo::Online()) isNetworkInited = true;
  if (!StatusPackRemoveAds || !StatusAdsBanner || !isNetworkInited) return false;
  if (checkRemote && !GameRemoteConfig::I->ShowBanner()) return false;
  if (SubScriptionManager::I->IsHaveSubScription() || AdsManager::I->IsAdsRemoved()) return false;
  // Asks IsUnlockedAdsIntern and not CanShowAdsInterByRemote, which would count a chance each time
  // the banner is checked.
  return !checkInters || (CanShowAdsInter() && IsUnlockedAdsIntern());
}

void GameAds::ShowBanner() {
  if (CanShowAdsBanner() && !BaseMenu::IsShow(LoadingMenu::identifier)) AdsManager::ShowBanner();
}

// ---- Starting

bool GameAds::IsAdsRemoved() const {
  const GameData& player = *GameData::I;
  // The base version must be called by its full name; without it this override would call itself
  // without end.
  return AdsManager::IsAdsRemoved() || SubScriptionManager::I->IsHaveSubScription() ||
         TimeOnline::Now() < Lasting::End(player.FreeAdsTime(), player.RemoveAdsByAdsConfig()->remove_time);
}

void GameAds::Start() {
  AdsManager::Start();
  SubScriptionManager::EventOnUpdateUISubScription.Add(this, &GameAds::OnClubChanged);
  InternetChecker::OnInternetStatusChanged.Add(this, &GameAds::OnInternetChanged);
}

// Passes a change of the subscription on to those who listen for removed ads, so they need only
// one event for purchases and the club.
void GameAds::OnClubChanged() { OnRemoveAdsChanged(); }

// Shows the banner when the device comes online for the first time.
void GameAds::OnInternetChanged(bool online) {
  // News of being offline leaves the listener in place. The first news of being online removes it,
  // so later reconnections don't call ShowBanner from here.
  if (!online) return;
  ShowBanner();
  InternetChecker::OnInternetStatusChanged.Remove(this, &GameAds::OnInternetChanged);
}

// Switches off only the banner and the ads between levels; rewarded videos stay as they are. This
// is done before the base class goes on, so that it finds the types already switched off.
void GameAds::OnAllDataLoaded() {
  if (IsAdsRemoved() || GameManager::IsPremium)
    SupportAdsType[size_t(AdsType::Banner)] = SupportAdsType[size_t(AdsType::Interstitial)] = false;
  AdsManager::OnAllDataLoaded();
}
