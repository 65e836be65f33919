// RemoteConfigService.h: fetches remote settings when the game starts and when the player comes back after half a day, and
// tells the game when new ones hold. GameRemoteConfig derives from it and knows what they mean.
#pragma once
#include "config/remote/HostedConfig.h"
#include "config/remote/SettingFaults.h"
#include "engine/scene/Component.h"

// One value, read as what the caller expects. What does not read so throws BadConfigValue.
struct BadConfigValue : std::runtime_error {
  using runtime_error::runtime_error;
};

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
  static constexpr int LoadSuccessCooldownTime = 43200;  // seconds between two fetches

  // A preference with a bit for each event that is sent once for an installation.
  static constexpr const char* ONCE_EVENTS = "service_once_events";
  static constexpr int FIRST_LAUNCH = 1, FIRST_UPDATE = 2;

  // None unless the server has supplied it.
  std::optional<RemoteConfigDataHelper> GetValue(const std::string& key) const;
  // False when it is too early, or one is under way.
  bool FetchDataAsync();

  void Start() override;
  void OnApplicationPause(bool paused) override;

 protected:
  // What holds for keys that the server does not supply.
  virtual void SetupDefaultConfig(Map<std::string, std::string>& defaults);
  // New values hold.
  virtual void UpdateGameParams();
  // Applies one key if the server has supplied it. A value that can't be used is logged, and the next keys follow.
  template <class F>
  void Apply(const char* key, F&& apply) const {
    if (std::optional<RemoteConfigDataHelper> value = GetValue(key)) SettingFaults::Read(key, [&] { apply(*value); });
  }

  bool inited = false;
  bool isLoading = false;
  double lastLoadTime = -999'999'999;  // seconds of the device's clock

 private:
  void Init();
  Task<> Register(Map<std::string, std::string> defaults);
  Task<> Fetch();
  void FetchFailed(const ConfigFetchInfo& info);
  void SendFirstUpdate();
};
