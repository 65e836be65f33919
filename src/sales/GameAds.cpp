// GameAds.cpp: decides when videos and the banner appear.
#include "sales/GameAds.h"

#include "config/remote/GameRemoteConfig.h"
#include "engine/core/Clock.h"
#include "engine/core/DeviceInfo.h"
#include "framework/core/SaveGameManager.h"
#include "framework/menus/BaseMenu.h"
#include "liveops/rules/AdsTrackingData.h"
#include "menus/main/MessageMenu.h"
#include "menus/popups/LoadingMenu.h"
#include "player/GameData.h"
#include "player/times/Lasting.h"
#include "services/analytics/ExportResourceManager.h"
#include "services/analytics/GameTracking.h"
#include "services/server/InternetChecker.h"
#include "services/server/TimeOnline.h"
#include "services/store/EvaluateUserManager.h"
#include "services/store/SubScriptionManager.h"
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
  // The location goes before the item: "level_chest" with the item "AddShot" counts as
  // AdsX2Reward. The item decides only if the location isn't in the list.
  const auto* purpose = PURPOSES.Find(location);
  if (!purpose) purpose = PURPOSES.Find(itemType);
  if (purpose) AdsTrackingData::I->TrackAdsRewardData(*purpose);
  else AdsTrackingData::I->TrackAdsRewardData(location, itemType);
}

// The callback gives the goods.
static void OnWatched(const Action<bool>& callback, const std::string& location, const std::string& itemType) {
  CountView(location, itemType);
  {
    // `price` lives only while the callback gives the goods. The braces end it before the lines
    // below run.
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
  // A tap while an ad is running is dropped without a message.
  if (ads.IsFullscreenAdRunning()) return;
  // If a video was completed at second 100, a tap before 103 gets the message. A video that was
  // left early doesn't start this wait, because OnRewardAdsViewed notes the time only for
  // completed ones.
  const bool isTooSoon = Clock::RealTime() - lastRewardTime < REWARD_INTERVAL || ads.IsFullscreenAdShowing();
  if (isTooSoon) return MessageMenu::Show(eMessageText::AdIsNotReady);
  if (!GameManager::CheckNetwork()) return;
  if (!ads.IsRewardAvailable(location)) {
    // The callback doesn't come on this path, so an open BlockUI is closed here, before the popup
    // appears.
    if (BaseMenu::IsShow("BlockUI")) BaseMenu::Hide("BlockUI");
    if (isShowNotify) BaseMenu::Show("Popup/NotifyAdsPopup");
    return;
  }
  GameManager::PauseAds = true;
  auto answer = [=](bool isWatched) {
    // `isWatched` is false both when the player left the video and when none appeared. A
    // fullscreen ad that is still showing tells the two apart: only then does the caller hear
    // false.
    const bool hasAppeared = isWatched || AdsManager::I->IsFullscreenAdShowing();
    if (isWatched) OnWatched(callback, location, itemType);
    else if (hasAppeared) callback(false);
  };
  ads.ShowRewardVideo(Action<bool>(Do(&ads, answer)), location, itemType);
}

// Comes after the callback of ShowReward, which has given the goods. The goods and the counts are saved together here.
void GameAds::OnRewardAdsViewed(bool completed) {
  if (completed) lastRewardTime = Clock::RealTime();
  AdsManager::OnRewardAdsViewed(completed);
  EvaluateUserManager::I->UpdateAdsRewardUserState();
  if (!completed) return;
  // Listeners run before the save below, so what they change at once is there when it begins.
  OnWatchAdsSuccess();
  GameTracking::TrackAdsRewardComplete();
  SaveGameManager::I->SaveAsync();
}

// ---- The banner

bool GameAds::CanShowAdsBanner(bool checkRemote, bool checkInters) {
  // This stays true once it is set: if the connection drops later, the banner is still allowed.
  if (DeviceInfo::Online()) isNetworkInited = true;
  if (!StatusPackRemoveAds || !StatusAdsBanner || !isNetworkInited) return false;
  if (checkRemote && !GameRemoteConfig::I->ShowBanner()) return false;
  if (SubScriptionManager::I->IsHaveSubScription() || AdsManager::I->IsAdsRemoved()) return false;
  // These two only look. CanShowAdsInterByRemote would count a chance at each call, and so shift
  // the turns of the ads between levels.
  return !checkInters || (CanShowAdsInter() && IsUnlockedAdsIntern());
}

void GameAds::ShowBanner() {
  if (CanShowAdsBanner() && !BaseMenu::IsShow(LoadingMenu::identifier)) AdsManager::ShowBanner();
}

// ---- Starting

bool GameAds::IsAdsRemoved() const {
  const GameData& player = *GameData::I;
  // The class name before the call is needed: it picks the base version, which this function
  // overrides. Without it, the function would call itself without end.
  return AdsManager::IsAdsRemoved() || SubScriptionManager::I->IsHaveSubScription() ||
         TimeOnline::Now() < Lasting::End(player.FreeAdsTime(), player.RemoveAdsByAdsConfig()->remove_time);
}

void GameAds::Start() {
  AdsManager::Start();
  // Needed because IsAdsRemoved depends on the club too: OnClubChanged passes the news on to those
  // who listen to OnRemoveAdsChanged.
  SubScriptionManager::EventOnUpdateUISubScription.Add(this, &GameAds::OnClubChanged);
  InternetChecker::OnInternetStatusChanged.Add(this, &GameAds::OnInternetChanged);
}

void GameAds::OnClubChanged() { OnRemoveAdsChanged(); }

// Shows the banner when the device comes online for the first time.
void GameAds::OnInternetChanged(bool online) {
  // Going offline leaves the listener in place. The first time online removes it, even if
  // CanShowAdsBanner refuses the banner then.
  if (!online) return;
  ShowBanner();
  InternetChecker::OnInternetStatusChanged.Remove(this, &GameAds::OnInternetChanged);
}

void GameAds::OnAllDataLoaded() {
  // This has to wait for the loaded data, since IsAdsRemoved reads the player's progress. The flag
  // for rewarded videos isn't touched, and ShowReward doesn't ask whether ads are removed, so
  // these players can still be offered videos.
  if (IsAdsRemoved() || GameManager::IsPremium)
    SupportAdsType[size_t(AdsType::Banner)] = SupportAdsType[size_t(AdsType::Interstitial)] = false;
  AdsManager::OnAllDataLoaded();
}
