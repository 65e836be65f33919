// SubScriptionManager.h: the membership of the club. Does the player subscribe, since when, what has he paid for it, and has he
// had today's gift? How the club is sold and its gifts are shown: shop/sales/Club.h.
//
// Whether a subscription runs, only the store knows; it is asked at each start, after each purchase and when the time is up.
#pragma once
#include "config/GivenRewards.h"
#include "engine/core/DateTime.h"
#include "framework/core/ISaveData.h"
#include "framework/core/Singleton.h"
#include "shop/store/IAPPackages.h"
#include "shop/store/SubProductInfo.h"

struct ProfileSubscriptionInfo;

class SubScriptionManager : public SingletonMono<SubScriptionManager>, public ISaveData {
  FIELDS(SubScriptionManager)
  static constexpr int DAY_FREE_TRIAL = 0;  // there is none: so no cancellation counts as one of a free trial
  static inline constinit Event<> EventOnUpdateUISubScription;  // its state or its benefits
  static inline constinit Event<> OnCharged;                    // he has paid for another period
  static inline bool IsClaimRewardDaily = false;  // today's gift was claimed

  // One subscription that was bought. Times are UTC; "" while it is open.
  struct SubSaveInfo {
    FIELDS(SubSaveInfo)
    int Id = -1;
    std::string Name;  // of the pack
    std::string StartDate, EndDate;
    int GetTotalChargeNum() const;
    int GetDayPassed() const;
  };
  struct SaveGameData {
    FIELDS(SaveGameData)
    int CounterDay = -1;  // the row of the next daily gift; before the first one still -1, which counts as 0
    int MultipDailyReward = 1;
    bool StatusEventSubScription = false;
    bool IsViewSubScription = true;
    bool IsSignUpBonus = true;  // its benefits have not begun
    std::shared_ptr<PackageInfo> currentInfo;
    int64_t ExpireDate = -1;  // as a file time
    bool HasCancelFreeTrial = false;
    int IdNewSub = 0;
    float totalPaidBefore = 0;  // for those that are no longer listed, in the reference currency
    std::vector<SubSaveInfo> SubSaveInfos;  // the newest last
    SubProductInfo LastProductInfo;
  } mData;

  bool IsHaveSubScription() const;
  bool HasUserPaidForSubscription() const;
  // Until the game has loaded for the first time: no ad then.
  bool GetViewSubScription() const { return mData.IsViewSubScription; }
  void ViewedSubScription() { Change(mData.IsViewSubScription, false); }
  int GetMultipDailyReward() const;  // of the daily bonus
  int GetCounterDay() const { return mData.CounterDay; }
  const PackageInfo* CurrentInfo() const { return mData.currentInfo.get(); }  // that the player last wanted to buy
  void SetCurrentInfo(const PackageInfo& pack);

  // ---- Its life
  void OnPaid(const PackageInfo& pack);
  void OnStoreReport();

  // ---- Its gift of each day: given in one call with its mark
  bool HasDailyGift() const;
  GivenRewards TakeDailyGift();
  int indexCheatDay = -1;  // the day whose gift a developer wants to see

  // ---- What was paid for subscriptions
  int GetTotalPurchaseTime() const;
  float GetTotalSubscriptionValue() const;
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
  std::vector<PrimitiveRewardInfo> GetRewardDailyConfig() const;  // draws a part of the gift by chance, anew with each call
  void SaveSubInfo(const std::string& packName);
  void SetStatusHaveSubScription(bool status);
  void SetExpireDate(DateTime date);
  void UpdateLastProductInfo(SubProductInfo product);
  Routine CRWatchExpiry();
  RoutineHandle expiryWatch;
};
