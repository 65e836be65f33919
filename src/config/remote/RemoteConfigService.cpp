// RemoteConfigService.cpp: when remote settings are fetched, and what is done after a failure.
#include "config/remote/RemoteConfigService.h"

#include "config/remote/ServiceAppInstance.h"
#include "engine/core/Text.h"
#include "engine/files/Preferences.h"
#include "engine/routines/MainThread.h"
#include "services/ads/AdsManager.h"
#include "services/analytics/TrackingManager.h"
#include "services/promo/APromoManager.h"

// Once Init has registered the defaults, every fetch goes through FetchDataAsync, whether it comes
// from the start, from a return to the game or from the routine that waits after an error. The
// fields inited, isLoading and nextFetchTime decide there whether a request goes out. Fetch then
// sets the next time by the outcome, and passes new values to TakeOver. That activates them before
// it posts UpdateGameParams to the main thread, so the values read there are the new ones.
FIELDS_OF(RemoteConfigService)

// For so many seconds nothing is fetched after an error, and after an answer that says that the last one is still pending.
static constexpr int ERROR_PAUSE = 300, PENDING_PAUSE = 300;  // The second one comes on top of the usual pause.

// ---- One value

bool RemoteConfigDataHelper::GetBooleanValue() const {
  for (const char* word : {"true", "1", "yes", "on"})
    if (Text::Same(held.text, word)) return true;
  for (const char* word : {"false", "0", "no", "off", ""})
    if (Text::Same(held.text, word)) return false;
  throw BadConfigValue("neither true nor false: " + held.text);
}

int64_t RemoteConfigDataHelper::GetLongValue() const {
  if (std::optional<int64_t> value = Text::ToInt(held.text)) return *value;
  throw BadConfigValue("no whole number: " + held.text);
}

double RemoteConfigDataHelper::GetDoubleValue() const {
  if (std::optional<double> value = Text::ToFloat(held.text)) return *value;
  throw BadConfigValue("no number: " + held.text);
}

std::optional<RemoteConfigDataHelper> RemoteConfigService::GetValue(const std::string& key) const {
  ConfigValue value = HostedConfig::GetValue(key);
  // A value from SetDefaults counts as not sent, so Apply skips its key.
  if (value.source != eConfigSource::Remote) return std::nullopt;
  return RemoteConfigDataHelper(std::move(value));
}

// ---- Fetching

static double Now() { return double(DateTime::UtcNow().ticks) / double(DateTime::SECOND); }

void RemoteConfigService::Start() { ServiceAppInstance::ChecAndTryInit({this, &RemoteConfigService::Init}); }

void RemoteConfigService::OnApplicationPause(bool paused) {
  if (!paused) FetchDataAsync();
}

Task<> RemoteConfigService::Init() {
  Map<std::string, std::string> defaults;
  SetupDefaultConfig(defaults);
  Task<> registered = HostedConfig::SetDefaults(defaults);
  co_await registered;
  // Must come before the call below, which would otherwise return false. Until then, a return to
  // the game fetches nothing either.
  inited = true;
  FetchDataAsync();
}

// True means only that a fetch has begun, since nothing here waits for its outcome.
bool RemoteConfigService::FetchDataAsync() {
  if (!inited || isLoading || Now() < nextFetchTime) return false;
  isLoading = true;
  // A fetch that fails with "Error" starts a new wait, so the old one must not go on beside it.
  askAgain.Stop();
  Fetch();
  return true;
}

Task<> RemoteConfigService::Fetch() {
  co_await HostedConfig::Fetch();
  const ConfigFetchInfo info = HostedConfig::LastFetch();
  if (info.status == ConfigFetchInfo::Success) {
    // A silent server still counts as Success, but its last answer is worth taking over only once
    // after a start.
    const bool hasNews = !info.isServerSilent || !hasSettings;
    if (hasNews) co_await TakeOver();
    nextFetchTime = Now() + LoadSuccessCooldownTime;
    // Must follow the line above: it cuts the pause from 43200 seconds to 300.
    if (info.isServerSilent) FetchFailed("Error");
  } else if (info.status == ConfigFetchInfo::Pending) {
    nextFetchTime = Now() + LoadSuccessCooldownTime + PENDING_PAUSE;
  } else {
    // "Invalid" leaves nextFetchTime as it was, so the next return to the game may fetch at once.
    FetchFailed(info.reason, info.throttleEnd);
  }
  isLoading = false;
}

Task<> RemoteConfigService::TakeOver() {
  hasSettings = true;
  co_await HostedConfig::Activate();
  // The component may be gone by the time this runs, hence the check of self.
  MainThread::Post([self = Ref(this)] {
    if (self) self->UpdateGameParams();
  });
}

void RemoteConfigService::FetchFailed(const std::string& reason, const DateTime& throttleEnd) {
  TrackingManager::I->TrackEvent("REMOTE_CONFIG_FAIL", {{"reason", reason}});
  // No routine waits for this time; a later return to the game has to ask again.
  if (reason == "Throttled") nextFetchTime = double(throttleEnd.ticks) / double(DateTime::SECOND);
  if (reason != "Error") return;
  nextFetchTime = Now() + ERROR_PAUSE;
  askAgain = StartRoutine(CRAskAgain());
}

// The device's clock may be changed meanwhile, so it doesn't count here.
Routine RemoteConfigService::CRAskAgain() {
  co_await RealSeconds(ERROR_PAUSE);
  // If the clock was set back by an hour, the old time would block fetches for that hour.
  nextFetchTime = 0;
  FetchDataAsync();
}

// ---- New values

// The record of ads keeps two settings. They are as usual again if the server no longer sends them.
void RemoteConfigService::ForgetAdSettings() const {
  if (!AdsManager::IsInstanceValid()) return;
  const AdsManager::SaveData usual;
  if (!GetValue(ADS_INTERSTITIAL_FOR_REWARD)) AdsManager::I->SetUseInterstitialForReward(usual.UseInterstitialForReward);
  if (!GetValue(ADS_DOWNLOAD_TIMEOUT)) AdsManager::I->SetAdsDownloadTimeout(usual.AdsDownloadTimeout);
}

void RemoteConfigService::UpdateGameParams() {
  // Resets only settings that weren't sent, before the calls below apply those that were.
  ForgetAdSettings();
  Apply(ADS_INTERSTITIAL_FOR_REWARD, [](const RemoteConfigDataHelper& value) {
    if (AdsManager::IsInstanceValid()) AdsManager::I->SetUseInterstitialForReward(value.GetBooleanValue());
  });
  Apply(AF_CUSTOM_EVENT, [](const RemoteConfigDataHelper& value) {
    if (TrackingManager::I) TrackingManager::I->UpdateCustomRuleData(value.GetStringValue());
  });
  if (TrackingManager::I) SendFirstUpdate();
  Apply(ADS_DOWNLOAD_TIMEOUT, [](const RemoteConfigDataHelper& value) {
    if (AdsManager::IsInstanceValid()) AdsManager::I->SetAdsDownloadTimeout(int(value.GetLongValue()));
  });
  Apply(ACROSS_PROMO, [](const RemoteConfigDataHelper& value) {
    if (APromoManager::I) APromoManager::I->OnReceivePromoData(value.GetStringValue());
  });
}

void RemoteConfigService::SendFirstUpdate() {
  const int sentEvents = Preferences::GetInt(ONCE_EVENTS);
  if (sentEvents & FIRST_UPDATE) return;
  TrackingManager::I->TrackEvent("remote_config_first_update");
  // The other bits stay: 1 for the first launch becomes 3.
  Preferences::SetInt(ONCE_EVENTS, sentEvents | FIRST_UPDATE);
}
