// DefaultLiveOpsManager.h: the live-op that sorts players into segments, which are groups with similar habits. Its archive
// holds the rules for that and the table of offers. This class counts the player's habits, and hands them to the rules.
#pragma once
#include "engine/core/DateTime.h"
#include "framework/core/Singleton.h"
#include "liveops/rules/DynamicLiveOpsManager.h"
#include "services/messages/LiveOpsRecords.h"
#include "services/store/IapBuyLiveOpsInfo.h"

// For testers: the player's habits, as the rules see them, and the segments that follow from them.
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
  static constexpr int INTERVAL_30_DAYS_IN_SECS = 30 * DateTime::SECONDS_PER_DAY;
  static constexpr const char* KEY_CONFIG_URL = "ConfigURL";

  // ---- Its content
  void OnUpdateConfig(LocalDynamicLiveOpsInfo& info) override;
  void RefreshLocalData(bool onlineData, bool isOnlineDataUnchanged) override;
  void OnFailDownload() override;
  void OnFailRequest() override { DynamicLiveOpsManager::OnEventSegmentDataFailed(); }
  void OnInactive() override;

  // ---- Habits
  // Hands the present values of all habits to the rules.
  void UpdateSegmentProfile();
  void HandlePurchaseSuccess(const std::string& originPackName, const IapBuyLiveOpsInfo& buyInfo);
  void HandleWatchAdsSuccess();

  // ---- Scores of the player's habits: see HabitScores.h
  int GetProfile_Recency(int64_t now) const;           // The last payment.
  int GetProfile_Frequency(int64_t now) const;         // Payments in a month.
  int GetProfile_Monetary() const;                     // Money paid ever.
  int GetProfile_MaxOnePay() const;                    // Money paid at once.
  int GetProfile_RewardAdsRecency(int64_t now) const;  // How long the player hasn't watched a video for a reward.
  int GetProfile_RewardAdsDailyFrequency() const;      // Such videos today.
  int GetProfile_RewardAdsMonetary() const;            // Such videos, ever.
  int GetProfile_RewardAdsLastLogin(int64_t now) const; // How long the player was away. This has nothing to do with ads.

  // ---- For testers, as readable JSON
  UserStatsInfo AllocStatInfo() const;  // The player's segments alone.
  std::string GetStatInfo() const;      // Segments and scores.
  std::string GetSegmentInfo() const;

  void Awake() override;

 private:
  bool HandleConfig(bool isDataUnchanged);
  Task<> HandleUserSessionChanged();
  Task<> HandleDayPlayedChanged();
  void BeginMonthIfDue();
};
