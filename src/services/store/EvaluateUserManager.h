// EvaluateUserManager.h: knows how well the player plays, how much the player has paid, and how many videos were watched.
// Levels, the order of packs in the shop, and the offers that are paid with videos adapt to that.
#pragma once
#include "framework/core/ISaveData.h"
#include "framework/core/Singleton.h"
#include "services/store/ChestFactor.h"
#include "services/store/DailyVideoOffer.h"
#include "services/store/PlayerSkill.h"

class EvaluateUserManager : public SingletonMono<EvaluateUserManager>, public ISaveData {
  FIELDS(EvaluateUserManager)
  static inline constinit Event<float> OnTotalIAPValueChanged;  // The parameter is the new value.
  // Older payments, or renewals of subscriptions, were found that the value lacks. The parameter is their sum, which is added next.
  static inline constinit Event<float> OnOlderPaymentsFound;

  struct SaveGameData : PlayerSkill, ChestFactor, DailyVideoOffer {
    FIELDS(SaveGameData)
    float TotalIAPValue = 0;  // In the reference currency.
    int dayBecomePU = 0;  // The day of play on which the player first paid.
    int TotalAdsRewardView = 0;
    // How many milestones were reported to the statistics.
    int IndexTrackIAP = 0, IndexTrackAdsReward = 0, IndexTrackCompleteLevel = 0;
  } mData;

  // ---- What the player has paid. A player who has paid anything is a PU, a paying user.
  float TotalIAPValue() const { return mData.TotalIAPValue; }
  void SetTotalIAPValue(float value);
  bool IsPU() const { return TotalIAPValue() > 0; }
  // Days of play since the first payment; 0 for players who have never paid.
  int GetDayCountBeingPU() const;
  // Adds the price of a pack that was bought.
  void UpdateIAPUserState(const std::string& packageName, int purchaseTime);

  // ---- Videos and levels
  int TotalAdsRewardView() const { return mData.TotalAdsRewardView; }
  // Takes over the number of videos that AdsManager has counted.
  void UpdateAdsRewardUserState();
  // The level with this number was won for the first time.
  void TrackingUACompleteLevel(int levelView);

  // ---- How well the player plays: see PlayerSkill.h
  void SetSkillUser(const LevelTrackingInfo& levelInfo);
  eSkillUserState GetSkillUserState() const { return mData.SkillState; }

  // ---- By what factor a video multiplies the chest after a won level: see ChestFactor.h. To be asked when the chest is
  // shown, since a player who doesn't watch gets another factor later.
  int GetMultiplyReward();
  void WatchAdsMultiply(int multiplyValue);  // The player has watched a video for this factor.

  // ---- A reward that costs several videos: see DailyVideoOffer.h
  void CheckDailyOfferAds();  // Begins the next offer when it is time.
  // When the present offer ends. If there has never been one, it begins now.
  DateTime GetDailyOfferTimeEnd();
  // Whether the player has watched enough videos for the present offer.
  bool HasClaimDailyOfferAds() const { return mData.IsEarned(); }
  struct DailyOffer {
    int progress, price;  // In videos.
    int amountBonus;  // The reward is multiplied by this.
  };
  DailyOffer GetProgressDailyOfferAds() const { return {mData.ProgressAdsDailyOffer, mData.Price(), mData.Bonus()}; }
  // Counts a watched video. Returns whether the offer is earned now.
  [[nodiscard]] bool WatchDailyOfferAds();
  // The player has just bought something, which changes when the next offer comes.
  void UpdateNextTimeShowDailyOfferAds() { mData.OnPurchase(); }

  std::string GetData() override;
  void SetData(const std::string& data) override;
  void OnAllDataLoaded() override;
  void RegisterSaveData() override;

 private:
  void ValidateIAPUserState();
  void TrackTotalIAP();
};
