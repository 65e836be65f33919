// SubScriptionManager.h: does the player subscribe, and since when?
#pragma once
#include "framework/core/Singleton.h"
#include "shop/IAPPackages.h"

class SubScriptionManager : public SingletonMono<SubScriptionManager> {
  FIELDS(SubScriptionManager)
  static inline constinit Event<> EventOnUpdateUISubScription;

  bool IsHaveSubScription() const;
  void RegisterSaveData() {}
  bool GetViewSubScription() const { return false; }  // its offer is on screen
  void ViewedSubScription() {}
  int GetMultipDailyReward() const;                // how often the daily bonus gives what it holds
  int GetTotalPurchaseTime() const { return 0; }
  PackageInfo CurrentInfo;  // that the player last wanted to buy
  void SaveSubInfo(const std::string& packageName);
  static inline bool IsClaimRewardDaily = false;  // today's gift
  void OnPaid(const PackageInfo& pack);  // the benefits of a new subscriber
  void OnStoreReport();                  // only the store knows whether a subscription runs
  void CheckReset() {}      // has a new day begun?

  bool subscribed = false;
};
