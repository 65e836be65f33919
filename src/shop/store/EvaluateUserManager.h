// EvaluateUserManager.h: judges how well a player plays, how much he buys and how many videos he watches. Levels, the shop's order
// and the offers paid with videos follow it.
#pragma once
#include "engine/core/DateTime.h"
#include "framework/core/ISaveData.h"
#include "framework/core/Singleton.h"

struct LevelTrackingInfo;

ENUM(eSkillUserState, None = -1, Low, Mid, High)

class EvaluateUserManager : public SingletonMono<EvaluateUserManager>, public ISaveData {
  FIELDS(EvaluateUserManager)
  static constexpr size_t JUDGED_LEVELS = 20;
  static inline constinit Event<float> OnTotalIAPValueChanged;  // the new total

  // Times are UTC; "" is none.
  struct SaveGameData {
    FIELDS(SaveGameData)
    std::vector<int> Star, MoveLeft;  // the best of each judged level; -1 before it is won
    std::vector<float> PlayTime;      // seconds
    bool IsEvaluate = false;
    int TotalEvalScore = 0;           // 3 to 9, the best is 3
    eSkillUserState SkillState = eSkillUserState::None;
    float TotalIAPValue = 0;          // in the reference currency
    int IndexTrackIAP = 0;            // milestones that were told
    int TotalAdsRewardView = 0, IndexTrackAdsReward = 0, IndexTrackCompleteLevel = 0;
    bool IsFirstMultiplyReward = false;
    std::string NextFirstMultiplyTime;
    bool IsSecondMultiplyReward = false;
    std::string NextSecondMultiplyTime;
    int NumWatchAdsMultiply = 0;
    bool IsApplyMultiplyForever = false;
    std::string StartTimeShowDailyOfferAds, NextTimeShowDailyOfferAds, TimeCheckNotBuyIAP;
    int ProgressAdsDailyOffer = 0, NumGetDailyOfferAds = 0;
    int dayBecomePU = 0;              // the day of play on which he first paid
  } mData;

  // ---- What he has paid; it only grows
  float TotalIAPValue() const { return mData.TotalIAPValue; }
  void SetTotalIAPValue(float value);
  bool IsPU() const { return TotalIAPValue() > 0; }
  int GetDayCountBeingPU() const;
  void UpdateIAPUserState(const std::string& packageName, int purchaseTime);
  int TotalAdsRewardView() const { return mData.TotalAdsRewardView; }
  void UpdateAdsRewardUserState();
  void TrackingUACompleteLevel(int levelView);  // a new level was won; its number

  // ---- How he plays: judged once, by his first levels
  void SetSkillUser(const LevelTrackingInfo& levelInfo);
  eSkillUserState GetSkillUserState() const { return mData.SkillState; }

  // ---- What a video makes of the chest after a won level: more for who has watched none for long
  int GetMultiplyReward();
  void WatchAdsMultiply(int multiplyValue);

  // ---- The daily offer for videos
  void CheckDailyOfferAds();  // begins the next one when it is time
  DateTime GetDailyOfferTimeEnd();
  bool HasClaimDailyOfferAds() const { return mData.ProgressAdsDailyOffer >= DailyOfferPrice(); }
  struct DailyOffer {
    int progress, price;  // in videos
    int amountBonus;      // so many times the reward
  };
  DailyOffer GetProgressDailyOfferAds() const { return {mData.ProgressAdsDailyOffer, DailyOfferPrice(), DailyOfferBonus()}; }
  bool WatchDailyOfferAds();  // true when it is earned
  void UpdateNextTimeShowDailyOfferAds();

  std::string GetData() override;
  void SetData(const std::string& data) override;
  void OnAllDataLoaded() override;
  void RegisterSaveData() override;

 private:
  void ValidateIAPUserState();
  void TrackTotalIAP();
  void Evaluate();
  void BeginDailyOffer();
  int DailyOfferBonus() const;
  int DailyOfferPrice() const;
};
