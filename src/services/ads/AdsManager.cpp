// AdsManager.cpp: decides whether an ad may be shown, shows it through the adapter, and reports it to statistics.
#include "services/ads/AdsManager.h"

#include "engine/core/DeviceInfo.h"
#include "engine/core/Log.h"
#include "engine/data/Json.h"
#include "engine/data/Resources.h"
#include "framework/core/FrameworkGlobalConfig.h"
#include "framework/core/SaveGameManager.h"
#include "framework/menus/CanvasManager.h"
#include "services/ads/MediationAdapter.h"
#include "services/analytics/TrackingManager.h"

FIELDS_OF(AdsManager::SaveData, RemoveAds, RewardAdsViewed, UseInterstitialForReward, AdsDownloadTimeout)
FIELDS_OF(AdsManager, AutoInit, AutoStartAdThread, SupportAdsType, _DefaultBannerPosition, _ShowSimpleLoadingScreen,
          UseInterstitialForRewardAd)
METHODS_OF(AdsManager, GetRewardAdsViewNumber)

// ---- Starting

void AdsManager::Start() {
  if (FrameworkGlobalConfig::I) FrameworkGlobalConfig::I->CheckTester();
  if (AutoInit) Init();
}

// Both Start and OnAllDataLoaded may call this, and only the first call does the work. The mark is
// set before the configuration is checked, so a call that fails there isn't repeated; _Adapter
// then stays null, which is why other methods test it.
void AdsManager::Init() {
  if (inited) return;
  inited = true;
  const BaseAdapterConfig* config = BaseAdapterConfig::I.Get();
  if (!config || !config->Platform()) return Log::Error("AdsManager does not have correct Ads Config");
  _Adapter = Object::Create("AdsAdapter", object)->Add<MediationAdapter>();
  _Adapter->Init(config);
  _Adapter->SetBannerPosition(_DefaultBannerPosition);
  BaseAdsAdapter::InternalEventOnInterstitialAdsChanged.Add(this, &AdsManager::OnInterstitialChanged);
  BaseAdsAdapter::InternalEventOnRewardAdsChanged.Add(this, &AdsManager::OnRewardChanged);
  // Keeps the names of the placements by kind, so that UnitOf can turn a name into the platform's
  // id.
  for (size_t type = size_t(AdsType::Interstitial); type < ADS_TYPES; type++)
    for (const auto& [name, id] : config->Platform()->Placements(AdsType(type))) placements[type].Set(name, id);
  if (AutoStartAdThread) UpdateAdThread();
}

// Both handlers use _Adapter without a test. They may, since Init adds them only after it has
// created the adapter.
void AdsManager::OnInterstitialChanged() { EventOnInterstitialAdsChanged(_Adapter->IsAdAvailable(AdsType::Interstitial, "", 0)); }
void AdsManager::OnRewardChanged() { EventOnRewardAdsChanged(_Adapter->IsAdAvailable(AdsType::RewardedVideo, "", 0)); }

bool AdsManager::IsAdapterInited() const { return inited && _Adapter && _Adapter->IsInited(); }

void AdsManager::UpdateAdThread() {
  if (_Adapter) StartRoutine(CRStartAdThread());
  else Log::Error("AdsManager is not inited correctly!");
}

// The adapter may not be ready yet when its Init returns, so the start of the loading waits for
// IsInited.
Routine AdsManager::CRStartAdThread() {
  co_await Until([this] { return IsAdapterInited(); });
  _Adapter->StartAdsThread();
}

bool AdsManager::IsAdEnabled(AdsType type) const {
  // The range is tested first, since it guards the index into SupportAdsType.
  if (size_t(type) >= ADS_TYPES || !SupportAdsType[size_t(type)]) return false;
  // Removing ads concerns here only banners and interstitials. Videos stay enabled, so a player
  // who has bought the removal can still watch them for a gift.
  const bool comesUnasked = type == AdsType::Banner || type == AdsType::Interstitial;
  if (!comesUnasked || !IsAdsRemoved()) return true;
  return UseInterstitialForRewardAd;  // It may still be needed in place of a video.
}

// ---- What may be shown

std::string AdsManager::UnitOf(AdsType type, const std::string& placement) const { return placements[size_t(type)].Get(placement); }

// False without an adapter or a connection, before the adapter is asked at all.
bool AdsManager::IsReady(AdsType type, const std::string& placement, float safeTime) {
  return _Adapter && DeviceInfo::Online() && _Adapter->IsAdAvailable(type, UnitOf(type, placement), safeTime);
}

bool AdsManager::IsFullscreenAdShowing() const { return _Adapter && _Adapter->FullscreenAdShowing(); }
bool AdsManager::IsFullscreenAdRunning() const { return _Adapter && _Adapter->IsFullscreenAdRunning(); }

bool AdsManager::IsInterstitialAvailabie(const std::string& placement) {
  return IsReady(AdsType::Interstitial, placement, BaseAdsAdapter::AdsAvailableSafeTime);
}
bool AdsManager::IsAppOpenAvailabie(const std::string& placement) {
  return IsReady(AdsType::AppOpen, placement, BaseAdsAdapter::AdsAvailableSafeTime);
}

bool AdsManager::IsRewardAvailable(const std::string& location, const std::string& placement, bool rewardAdOnly) {
  if (!_Adapter || !DeviceInfo::Online()) return false;
  // With a location, each call sends a report, so this isn't a mere question. Callers that only
  // want to know should pass an empty location. Nothing is reported while an ad covers the screen.
  if (!location.empty() && !IsFullscreenAdShowing())
    TrackingManager::I->TrackAdsReady(AdsType::RewardedVideo, {{"location", location}});
  bool ready = IsReady(AdsType::RewardedVideo, placement, BaseAdsAdapter::AdsAvailableSafeTime);
  // Follows the same fallback as ShowRewardVideo, so that a button isn't disabled when an
  // interstitial could stand in. The video's placement isn't passed on, since names of placements
  // are kept by kind.
  return ready || (!rewardAdOnly && UseInterstitialForRewardAd && IsInterstitialAvailabie());
}

// ---- Showing

void AdsManager::ShowBanner() {
  // IsAdEnabled can still say yes for banners after the removal, if interstitials may replace
  // videos. So the removal is tested here too.
  if (_Adapter && !IsAdsRemoved()) _Adapter->ShowAdsBanner();
}
void AdsManager::HideBanner() {
  if (_Adapter) _Adapter->HideAdsBanner();
}

bool AdsManager::ShowInterstitial(const Action<bool>& callback, const std::string& reason, const std::string& placement) {
  return ShowFullScreen(AdsType::Interstitial, callback, reason, placement);
}
bool AdsManager::ShowAppOpen(const Action<bool>& callback, const std::string& reason, const std::string& placement) {
  return ShowFullScreen(AdsType::AppOpen, callback, reason, placement);
}

// If this returns false, the callback has already been called with false, so the caller must not
// treat the result as a second failure. If it returns true, the callback is in the adapter's
// hands.
bool AdsManager::ShowFullScreen(AdsType type, const Action<bool>& callback, const std::string& reason,
                                const std::string& placement) {
  if (DeviceInfo::Online()) {
    // This also covers the null test for the call of ShowAdsFullScreen below.
    const bool isAllowed = !IsAdsRemoved() && _Adapter && !_Adapter->FullscreenAdShowing();
    if (isAllowed) TrackingManager::I->TrackAdsReady(type, {{"location", reason}});
    // Stored before the ad is shown, because OnAdsShowSuccess reads the entry of the kind that has
    // appeared.
    lastAdsShowData[size_t(type)] = {{"location", reason}};
    if (isAllowed && _Adapter->ShowAdsFullScreen(type, callback, UnitOf(type, placement))) return true;
  }
  callback(false);
  return false;
}

// Tries a video first and then, if the caller and the settings allow it, an interstitial. The
// removal of ads isn't tested, since the player asks for these ads. As in ShowFullScreen, a result
// of false means that the callback has already had its false.
bool AdsManager::ShowRewardVideo(const Action<bool>& callback, const std::string& location, const std::string& itemType,
                                 const std::string& placement, bool rewardAdOnly) {
  if (_Adapter && !_Adapter->FullscreenAdShowing() && DeviceInfo::Online()) {
    const TrackingValues request = {{"location", location}, {"type", itemType}};
    lastAdsShowData[size_t(AdsType::RewardedVideo)] = request;
    if (ShowForReward(AdsType::RewardedVideo, callback, placement)) return true;
    if (!rewardAdOnly && UseInterstitialForRewardAd) {
      // The request is stored again under the other kind, as the report of the view looks it up by
      // the kind that was really shown.
      lastAdsShowData[size_t(AdsType::Interstitial)] = request;
      if (ShowForReward(AdsType::Interstitial, callback, "")) return true;
    }
  }
  callback(false);
  return false;
}

// Shows an ad for which the player gets a gift. Returns false if none is ready.
bool AdsManager::ShowForReward(AdsType type, const Action<bool>& callback, const std::string& placement) {
  // A refused ad ends here, before the loading popup opens and before OnRewardAdsViewed is added.
  // So it is neither counted nor reported as skipped, and the caller can go on to the next kind.
  if (!_Adapter->ShowAdsFullScreen(type, callback, UnitOf(type, placement))) return false;
  if (_ShowSimpleLoadingScreen) CanvasManager::ShowSystemLoadingPopup(true);
  _Adapter->AddCallback({this, &AdsManager::OnRewardAdsViewed});
  return true;
}

// Comes for interstitials shown in place of a video as well, so these count as viewed too. The
// loading popup that ShowForReward opened is closed for both results.
void AdsManager::OnRewardAdsViewed(bool completed) {
  if (completed) {
    saveData.RewardAdsViewed++;
    SetDataChanged();
  } else {
    TrackingManager::I->TrackAdsRewardSkip();
  }
  if (_ShowSimpleLoadingScreen) CanvasManager::ShowSystemLoadingPopup(false);
}

void AdsManager::OnAdsShowSuccess(AdsType type) { TrackingManager::I->TrackAdsView(type, lastAdsShowData[size_t(type)]); }

// ---- The record

void AdsManager::PurchaseRemoveAds() {
  saveData.RemoveAds = true;
  SetDataChanged();
  // If there is no adapter yet, this only logs an error; the purchase is recorded either way.
  UpdateAdThread();
}

// The value exists twice: the checks read UseInterstitialForRewardAd, while GetData writes only
// saveData. Both must change together, or the choice would be lost with the next load.
void AdsManager::SetUseInterstitialForReward(bool use) {
  UseInterstitialForRewardAd = use;
  saveData.UseInterstitialForReward = use;
  SetDataChanged();
}

void AdsManager::SetAdsDownloadTimeout(int seconds) {
  saveData.AdsDownloadTimeout = seconds;
  SetDataChanged();
}

std::string AdsManager::GetData() { return Json::Write(saveData); }

void AdsManager::SetData(const std::string& data) {
  // Starts from the defaults, so that a field missing in the new record doesn't keep its value
  // from the record before.
  saveData = {};
  saveData.UseInterstitialForReward = UseInterstitialForRewardAd;  // The value of the scene holds if the record has none.
  Json::Read(data, saveData);
  // Copies the result back to the field that the checks read. If the record has no value, this
  // changes nothing.
  UseInterstitialForRewardAd = saveData.UseInterstitialForReward;
}

// Starts the ads even if AutoInit is off. If Start has done so already, Init returns at once.
void AdsManager::OnAllDataLoaded() {
  IsATTAsked = true;
  Init();
}

// GetData and SetData write and read the record that is registered under this key.
void AdsManager::RegisterSaveData() { SaveGameManager::I->RegisterMandatoryData("ads", this); }
