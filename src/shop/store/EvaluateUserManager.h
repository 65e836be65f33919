// EvaluateUserManager.h: judges how well the player plays, how much they have paid, and how many videos they watch. Levels,
// the order of packs in the shop, and the offers that are paid with videos adapt to that.
#pragma once
#include "engine/core/DateTime.h"
#include "framework/core/ISaveData.h"
#include "framework/core/Singleton.h"

struct LevelTrackingInfo;

ENUM(eSkillUserState, None = -1, Low, Mid, High)

class EvaluateUserManager : public SingletonMono<EvaluateUserManager>, public ISaveData {
  FIELDS(EvaluateUserManager)
  static constexpr size_t JUDGED_LEVELS = 20;  // The first levels of the game. They decide how well the player plays.
  static inline constinit Event<float> OnTotalIAPValueChanged;  // The parameter is the new value.

  // Times are texts in UTC; "" means that there is none.
  struct SaveGameData {
    FIELDS(SaveGameData)
    // Skill. The lists have an entry for each judged level: the player's best result, or -1 if it hasn't been won yet.
    std::vector<int> Star, MoveLeft;
    std::vector<float> PlayTime;  // Seconds.
    bool IsEvaluate = false;      // The player has been judged.
    int TotalEvalScore = 0;       // From 3 (the best) to 9.
    eSkillUserState SkillState = eSkillUserState::None;

    // Payments and videos. Each `IndexTrack…` counts the milestones that were reported to the statistics.
    float TotalIAPValue = 0;  // In the reference currency.
    int IndexTrackIAP = 0;
    int TotalAdsRewardView = 0, IndexTrackAdsReward = 0, IndexTrackCompleteLevel = 0;

    // The chest after a won level; see GetMultiplyReward.
    bool IsFirstMultiplyReward = false;   // The first wait is over.
    std::string NextFirstMultiplyTime;    // When the first wait ends.
    bool IsSecondMultiplyReward = false;  // The second wait is over, too.
    std::string NextSecondMultiplyTime;   // When the second wait ends.
    int NumWatchAdsMultiply = 0;          // Videos watched for more than the usual factor.
    bool IsApplyMultiplyForever = false;  // One factor holds from now on.

    // The daily offer for videos.
    std::string StartTimeShowDailyOfferAds;  // When the present offer began.
    std::string NextTimeShowDailyOfferAds;   // Only in records of older games.
    std::string TimeCheckNotBuyIAP;          // When the first offer began for a player who has never bought anything.
    int ProgressAdsDailyOffer = 0;           // Videos watched for the present offer.
    int NumGetDailyOfferAds = 0;             // Offers earned so far.
    int dayBecomePU = 0;                     // The day of play on which the player first paid.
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

  // ---- How well the player plays
  // Notes the result of a won level. After the last judged level the player is judged, once and for good.
  void SetSkillUser(const LevelTrackingInfo& levelInfo);
  eSkillUserState GetSkillUserState() const { return mData.SkillState; }

  // ---- The chest after a won level
  // By what factor a video multiplies the chest's coins. A player who doesn't watch videos gets another factor after a wait
  // of some hours, and yet another one after a second wait. Despite its name, this function begins those waits.
  int GetMultiplyReward();
  // The player has watched a video for this factor. The waits begin anew; after three videos for more than the usual
  // factor, one factor holds for good.
  void WatchAdsMultiply(int multiplyValue);

  // ---- The daily offer: a reward that costs several videos
  // Begins the next offer when it is time.
  void CheckDailyOfferAds();
  // When the present offer ends. If there has never been one, it begins now.
  DateTime GetDailyOfferTimeEnd();
  // Whether the player has watched enough videos for the present offer.
  bool HasClaimDailyOfferAds() const { return mData.ProgressAdsDailyOffer >= DailyOfferPrice(); }
  struct DailyOffer {
    int progress, price;  // In videos.
    int amountBonus;      // The reward is multiplied by this.
  };
  DailyOffer GetProgressDailyOfferAds() const { return {mData.ProgressAdsDailyOffer, DailyOfferPrice(), DailyOfferBonus()}; }
  // Counts a watched video. Returns whether the offer is earned now.
  bool WatchDailyOfferAds();
  // The player has just bought something, which changes when the next offer comes.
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
