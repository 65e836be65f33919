// DefaultLiveOpsManager.h: the live-op that sorts players into segments. Its archive holds the rules and the table of
// offers; the player's habits are counted here.
#pragma once
#include "framework/core/Singleton.h"
#include "liveops/DynamicLiveOpsManager.h"
#include "online/records/LiveOpsRecords.h"
#include "shop/store/IapBuyLiveOpsInfo.h"

// What the rules see of a player, and what they make of it.
struct LiveOpsProfile {
  FIELDS(LiveOpsProfile)
  int Pay_TotalDay = 0, Pay_PurchaseTime = 0, Pay_PayLastMonth = 0, Pay_PayPerMonth = 0, Act_AvgTime = 0;
};
struct UserSegmentStats {
  FIELDS(UserSegmentStats)
  LiveOpsProfile user_info;
  std::vector<std::string> segments;
  std::string payment_segment, activity_segment;
};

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

  // ---- His scores, from 0 to 5
  int GetProfile_Recency(int64_t now) const;  // 5: he has paid today
  int GetProfile_Frequency(int64_t now) const;
  int GetProfile_Monetary() const;
  int GetProfile_MaxOnePay() const;
  int GetProfile_RewardAdsRecency(int64_t now) const;  // 5: the last video was long ago
  int GetProfile_RewardAdsDailyFrequency() const;
  int GetProfile_RewardAdsMonetary() const;
  int GetProfile_RewardAdsLastLogin(int64_t now) const;

  // ---- For testers, as readable JSON
  UserStatsInfo AllocStatInfo() const;  // his segments alone
  std::string GetStatInfo() const;      // and his scores
  std::string GetSegmentInfo() const;

  void Awake() override;

 private:
  bool HandleConfig(bool isDataUnchanged);
  Task<> HandleUserSessionChanged();
  Task<> HandleDayPlayedChanged();
  void CheckMonth(LiveOpsUserProfile& profile, int64_t now);
};
