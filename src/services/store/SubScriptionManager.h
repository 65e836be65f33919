// SubScriptionManager.h: the player's membership of the club, which is the game's subscription. It knows whether they are a
// member, what they have paid for it, and whether they have had today's gift. How the club is sold, and how its gifts are
// shown, stands in sales/Club.h.
//
// Only the store knows whether a subscription runs. It is asked at each start, after each purchase, and when the paid time
// is over.
#pragma once
#include "config/rewards/GivenRewards.h"
#include "framework/core/ISaveData.h"
#include "framework/core/Singleton.h"
#include "services/store/IAPPackages.h"
#include "services/store/SubProductInfo.h"
#include "services/store/SubscriptionHistory.h"

struct ProfileSubscriptionInfo;

class SubScriptionManager : public SingletonMono<SubScriptionManager>, public ISaveData {
  FIELDS(SubScriptionManager)
  static constexpr int DAY_FREE_TRIAL = 0;                      // The days of a free trial. There is none now.
  static inline constinit Event<> EventOnUpdateUISubScription;  // A membership has begun or ended.
  static inline constinit Event<> OnCharged;                    // The player has paid for another period.
  static inline bool IsClaimRewardDaily = false;                // The gift that follows a purchase was shown.

  using SubSaveInfo = ::SubSaveInfo;
  struct SaveGameData : SubscriptionHistory {
    FIELDS(SaveGameData)
    int CounterDay = -1;  // The row of the next daily gift in its table; -1 before the first gift, which counts as 0.
    int MultipDailyReward = 1;
    bool StatusEventSubScription = false;  // A subscription runs.
    bool IsViewSubScription = true;
    bool IsSignUpBonus = true;  // No subscription runs, so a new one would bring the welcome gift.
    std::shared_ptr<PackageInfo> currentInfo;
    int64_t ExpireDate = -1;  // When the paid period ends, as a file time; -1 if there is none.
    bool HasCancelFreeTrial = false;
    SubProductInfo LastProductInfo;  // The store's last report.
  } mData;

  // ---- The membership
  bool IsHaveSubScription() const;
  bool HasUserPaidForSubscription() const;
  // True until the game has loaded for the first time. No ad is shown then.
  bool GetViewSubScription() const { return mData.IsViewSubScription; }
  void ViewedSubScription() { Change(mData.IsViewSubScription, false); }
  // Members get the daily bonus so many times.
  int GetMultipDailyReward() const;
  int GetCounterDay() const { return mData.CounterDay; }
  // The membership that the player last wanted to buy; null if there was none.
  const PackageInfo* CurrentInfo() const { return mData.currentInfo.get(); }
  void SetCurrentInfo(const PackageInfo& pack);
  // A membership was paid.
  void OnPaid(const PackageInfo& pack);
  // The store has told anew what the player owns.
  void OnStoreReport();

  // ---- The daily gift
  bool HasDailyGift() const;
  // Gives today's gift and marks it as taken, in one step. Call it only if HasDailyGift().
  GivenRewards TakeDailyGift();
  int indexCheatDay = -1;  // A developer sets this to see the gift of a certain day.

  // ---- What was paid for subscriptions
  int GetTotalPurchaseTime() const { return mData.ChargeCount(); }
  float GetTotalSubscriptionValue() const { return mData.TotalValue(); }
  ProfileSubscriptionInfo GetSubInfoForBackUp() const;
  void OverrideSubInfoBackUp(const ProfileSubscriptionInfo& info);

  std::string GetData() override;
  void SetData(const std::string& data) override;
  void OnAllDataLoaded() override;
  void RegisterSaveData() override;

 private:
  template <class T>
  void Change(T& field, const std::type_identity_t<T>& value) {
    field = value;
    SetDataChanged();
  }
  // Draws a part of the gift by chance, so two calls may return different gifts.
  std::vector<PrimitiveRewardInfo> GetRewardDailyConfig() const;
  void SetStatusHaveSubScription(bool status);
  void SetExpireDate(DateTime date);
  void UpdateLastProductInfo(SubProductInfo product);
  Routine CRWatchExpiry();
  RoutineHandle expiryWatch;
};
