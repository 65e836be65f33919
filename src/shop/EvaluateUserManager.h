// EvaluateUserManager.h: judges how well a player plays and how much they buy; levels and offers follow it.
#pragma once
#include "framework/core/Singleton.h"

class EvaluateUserManager : public SingletonMono<EvaluateUserManager> {
  FIELDS(EvaluateUserManager)
  void RegisterSaveData() {}
  float TotalIAPValue() const { return 0; }
  int GetSkillUserState() const { return 0; }  // 1 and 2 are the skilled ones
  void UpdateIAPUserState(const std::string& packageName, int purchaseTime) {}
  void UpdateNextTimeShowDailyOfferAds() {}
  void UpdateAdsRewardUserState() {}
  // A new level was won; its number.
  void TrackingUACompleteLevel(int levelView);
};
