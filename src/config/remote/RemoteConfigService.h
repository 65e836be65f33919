// RemoteConfigService.h: fetches remote settings when the game starts, and when the player comes back to it after half a
// day. It then calls UpdateGameParams. GameRemoteConfig derives from this class, and knows what the settings mean. If the server
// doesn't answer, its last answer holds, and the game asks again every five minutes.
#pragma once
#include "config/remote/HostedConfig.h"
#include "config/remote/SettingFaults.h"
#include "engine/scene/Component.h"

// A value that can't be read as what the caller expects, such as "abc" for a number.
struct BadConfigValue : std::runtime_error {
  using runtime_error::runtime_error;
};

// One value from the server. The functions throw BadConfigValue.
class RemoteConfigDataHelper {
 public:
  explicit RemoteConfigDataHelper(ConfigValue value) : held(std::move(value)) {}
  bool GetBooleanValue() const;
  int64_t GetLongValue() const;
  double GetDoubleValue() const;
  const std::string& GetStringValue() const { return held.text; }
  const std::string& GetByteArrayValue() const { return held.text; }

 private:
  ConfigValue held;
};

class RemoteConfigService : public Component {
  FIELDS(RemoteConfigService)
  static constexpr const char* AF_CUSTOM_EVENT = "af_custom_event_v2";
  static constexpr const char* ADS_INTERSTITIAL_FOR_REWARD = "ads_interstitial_for_reward";
  static constexpr const char* ADS_DOWNLOAD_TIMEOUT = "ads_download_timeout";
  static constexpr const char* ACROSS_PROMO = "across_promo";
  static constexpr int LoadSuccessCooldownTime = 43200;  // seconds between two successful fetches

  // Some events are sent to statistics once for an installation. This preference has a bit for each that was sent.
  static constexpr const char* ONCE_EVENTS = "service_once_events";
  static constexpr int FIRST_LAUNCH = 1, FIRST_UPDATE = 2;

  // Nothing if the server hasn't sent this setting.
  std::optional<RemoteConfigDataHelper> GetValue(const std::string& key) const;
  // Returns false, and fetches nothing, if the last fetch is too recent or still running.
  bool FetchDataAsync();

  void Start() override;
  void OnApplicationPause(bool paused) override;

 protected:
  // Adds values for settings that the server doesn't send.
  virtual void SetupDefaultConfig(Map<std::string, std::string>& defaults) {}
  // Called when new values have arrived.
  virtual void UpdateGameParams();
  // Calls `apply` with the value of this key, if the server has sent one. If it throws, the log says so, and the value of the
  // game's own file takes its place.
  template <class F>
  void Apply(const char* key, F&& apply) const {
    const std::optional<RemoteConfigDataHelper> value = GetValue(key);
    if (!value || SettingFaults::Read(key, [&] { apply(*value); })) return;
    const std::optional<std::string> own = HostedConfig::BuiltInValue(key);
    if (own && *own != value->GetStringValue())
      SettingFaults::Read(key, [&] { apply(RemoteConfigDataHelper({*own, eConfigSource::Remote})); });
  }

  bool inited = false;
  bool isLoading = false;
  double nextFetchTime = 0;  // Nothing is fetched before this time, in seconds of the device's clock.

 private:
  Task<> Init();
  Task<> Fetch();
  Task<> TakeOver();  // what was fetched
  void FetchFailed(const std::string& reason, const DateTime& throttleEnd = {});
  Routine CRAskAgain();
  void ForgetAdSettings() const;
  void SendFirstUpdate();

  bool hasSettings = false;  // They have been taken over since the start.
  RoutineHandle askAgain;
};
