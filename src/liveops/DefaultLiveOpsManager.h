// DefaultLiveOpsManager.h: the live-op that sorts players into segments. Its archive holds the rules and the table of offers; the
// player's habits are counted here.
#pragma once
#include "framework/core/Singleton.h"
#include "liveops/DynamicLiveOpsManager.h"
#include "shop/IapBuyLiveOpsInfo.h"

class DefaultLiveOpsManager : public SingletonMono<DefaultLiveOpsManager>, public IDynamicLiveOpsData {
  FIELDS(DefaultLiveOpsManager)
  static constexpr int INTERVAL_1_DAY_IN_SECS = 86400, INTERVAL_30_DAYS_IN_SECS = 2592000;
  static constexpr const char* KEY_CONFIG_URL = "ConfigURL";

  // ---- Its content
  void OnUpdateConfig(LocalDynamicLiveOpsInfo& info) override;
  void RefreshLocalData(bool onlineData, bool isOnlineDataUnchanged) override;
  void OnFailDownload() override;
  void OnFailRequest() override { DynamicLiveOpsManager::OnEventSegmentDataFailed(); }
  void OnInactive() override;

  // ---- Habits
  // The values that the rules ask for, as they are now.
  void UpdateSegmentProfile();
  void HandlePurchaseSuccess(const std::string& originPackName, const IapBuyLiveOpsInfo& buyInfo);
  void HandleWatchAdsSuccess();

  void Awake() override;

 private:
  bool HandleConfig(bool isDataUnchanged);
  Task<> HandleUserSessionChanged();
  Task<> HandleDayPlayedChanged();
  void CheckMonth(LiveOpsUserProfile& profile, int64_t now);
};
