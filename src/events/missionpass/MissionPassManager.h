// MissionPassManager.h: the season pass: each newest level that is won brings a ticket, tickets fill thirty steps, and each step gives
// something to everybody, and more to who has bought the pass.
//
// A season is a window of the event. Steps that are full and not claimed at its end come as a gift. Who pays too late for the season in
// which he has ordered gets what he was told all the same: the next season opens, or, in the last days, what was ready comes by itself.
#pragma once
#include "config/ChestConfig.h"
#include "config/eThemeMissionPassType.h"
#include "liveops/BaseDynamicEvent.h"
#include "liveops/EventItemInfo.h"

struct EventSlip;
struct PackOffer;

struct MissionPassRewardConfigItem {
  FIELDS(MissionPassRewardConfigItem)
  int Milestone = 0;  // from 1, in their order
  int LimitScore = 0;
  int ChinaAdsUnlockAmount = 0;  // videos for its paid side, where the pass can't be bought
  std::string ChestFree, ChestPass;  // a row of the chests, in place of the one reward
  ePrimitiveRewardType rewardFreeType{}, rewardPassType{};
  int rewardFreeAmount = 0, rewardPassAmount = 0;
  ePrimitiveRewardAddType rewardFreeAddType = ePrimitiveRewardAddType::Item, rewardPassAddType = ePrimitiveRewardAddType::Item;
};

struct MissionPassChestConfigItem : RewardLists {
  FIELDS(MissionPassChestConfigItem)
  std::string NameChest;  // also its look, when that is the name of a chest
};

enum class RewardListItemState : int { NONE = -1, LOCKED, UNLOCKED, CAN_CLAIM, CLAIMED };

class Label;

class MissionPassManager : public DynamicEvent<MissionPassManager> {
  FIELDS(MissionPassManager)
  using Rewards = std::vector<PrimitiveRewardInfo>;
  static const eDynamicEventType TYPE;
  static constexpr const char *SAVE_NAME = "mission_pass_data", *SHOP_NAME = "Mission Pass", *BONUS_BANK = "Bonus Bank";
  static constexpr const char* WITH_NEXT = "Mission Pass and Next";  // as the content of a sale: the next season, too
  static constexpr const char *KEY_SEASON = "Season", *KEY_THEME_TYPE = "Theme_Type", *KEY_PACKAGE_NAME = "packageName",
                              *KEY_CONFIG_EVENT_URL = "ConfigEventURL", *KEY_CONFIG_BOX_URL = "ConfigBoxURL";
  struct SaveData : BaseDynamicEventSaveData {
    FIELDS(SaveData)
    int Season = 0;
    int SeasonJoined = -1;  // the last one in which he has looked at the pass
    bool IsUnlockedPass = false;
    std::vector<PrimitiveRewardInfo> RewardUnlockPass;  // avatars and frames that came with a pass
    bool IsShowTutorialFirstTime = false;  // it has been shown
    bool IsShowLastReward = false;  // so has the end of the last step
    int CurrentMilestone = 0, CurrentScore = 0;  // being filled
    int LastMilestone = 0, LastScore = 0;  // as he has seen it last
    std::vector<int> ClaimedMilestoneFree, ClaimedMilestonePass;
    std::optional<bool> isBankClaimed;  // the bonus bank; none in records of older games
    std::vector<int> WatchedAdsMilestonePass;  // by step
    eThemeMissionPassType themeType = eThemeMissionPassType::MissionPass;
    std::string packageName = SHOP_NAME;
    bool isPassWaiting = false;  // paid when no season was there for it, or not yet
    int morePassesWaiting = 0;
    int64_t passWaitsAfter = 0;  // for a season that begins later than this
    bool hasSeenEnd = false;  // he has looked at it on its last day
    int daySeen = -1;  // when he looked at it last, as GameData::DayPlayed counts
  };
  SaveData saveData;

  MissionPassManager();

  // ---- The steps
  const std::vector<MissionPassRewardConfigItem>& MissionPassRewards() const { return missionPassRewards; }
  int LastStep() const { return missionPassRewards.empty() ? 0 : missionPassRewards.back().Milestone; }
  int CurrentMileStone() const { return saveData.CurrentMilestone; }
  int CurrentScore() const { return saveData.CurrentScore; }
  int LastMileStone() const { return saveData.LastMilestone; }
  int LastScore() const { return saveData.LastScore; }
  int GetLimitScore(int milestone) const;
  int CurrentLimitScore() const { return GetLimitScore(saveData.CurrentMilestone); }
  float GetCurrentProgress() const;
  bool IsFinished() const;  // the last one is full
  // Also beyond the last step: a table that was cut short is mended some time.
  bool TakesTickets() const { return IsAvailableToCollect() && (!IsFinished() || saveData.CurrentMilestone > LastStep()); }
  void AddScoreHasSetScoreNumber(int tickets);

  // ---- Rewards
  RewardListItemState GetState(int milestone, bool isFree) const;
  Rewards RewardsOf(int milestone, bool isFree) const;
  eChestType GetChest(int milestone, bool isFree) const;  // None: a single reward
  const Rewards& BonusBankRewards() const { return bonusBankRewards; }
  // It is his with the last step of the paid side. Older games gave both in one.
  bool IsBankClaimed() const {
    return saveData.isBankClaimed.value_or(GetState(LastStep(), false) == RewardListItemState::CLAIMED);
  }
  // What a buyer gets, by kind: the whole paid side. In the season's last days only what is ready for him, since few can fill more.
  Rewards RewardsOnSale() const;
  bool CanClaim() const { return IsAvailable() || HasEnded(); }  // until the next season begins
  // Mark, give, and tell what it was; nothing when it can't be claimed.
  GivenRewards Claim(int milestone, bool isFree);
  GivenRewards ClaimAll();

  // ---- The pass
  bool IsUnlockedPass() const { return saveData.IsUnlockedPass; }
  bool IsOnSale() const;
  bool CanBuyPass() const { return IsShowInMain() && IsOnSale(); }
  bool IsEnding() const { return GetRemainTime() < LAST_DAYS * 86400; }
  // While what is ready is worth less than the price, the last days sell the next season with it.
  bool IsSoldWithNext() const { return IsEnding() && FullSteps() < WORTH_ITS_PRICE; }
  void PutInto(PackOffer& offer) const;  // as it is sold now
  void TellOnSale(Label& text) const;  // what he gets, in a sentence
  int TicketsMissing() const;  // to its end: a won level brings one
  bool CanShowBottomBoard() const { return CanBuyPass() && IsEventReady(false); }
  bool CanShowInShop() const { return CanShowBottomBoard(); }
  // Where it can't be bought, it is open, and videos pay for each reward.
  int GetChinaAdsUnlockAmount(int milestone) const;
  int GetChinaWatchedAdsAmount(int milestone) const;
  void SetChinaWatchedAdsAmount(int milestone, int amount);

  // ---- What there is to show
  int Season() const { return saveData.Season; }
  eThemeMissionPassType themeType() const { return saveData.themeType; }
  std::string termPass() const { return NameOf(saveData.themeType) + "_Name"; }
  std::string termShort() const { return NameOf(saveData.themeType) + "Short_Name"; }  // beside its ticket
  bool CanShowTutorial() const { return IsAvailableToCollect() && !saveData.IsShowTutorialFirstTime; }
  bool IsNewSeason() const { return IsAvailableToCollect() && saveData.SeasonJoined != saveData.Season; }
  bool CanShowAnimMain() const;  // steps that he has not seen full
  bool IsLastDay() const;  // and something is ready
  bool WarnsOfEnd() const { return IsAvailableToCollect() && IsLastDay() && !saveData.hasSeenEnd; }
  // For a step that was filled in this run, unless he has looked at the pass today; and once on its last day.
  bool OpensByItself() const;
  // He sees the pass now.
  void FinishAnimMilestone();

  // Avatars and frames: does the pass offer it, and does the player have it through the pass?
  bool IsRewardUnlockPassAvailable(ePrimitiveRewardType type, int id) const { return false; }
  bool HasRewardUnlockPass(ePrimitiveRewardType type, int id) const;

  // ---- The life of the event
  void Awake() override;
  void OnAllDataLoaded() override;
  EVENT_PROGRESSION_TYPE ProgressType() const override { return EVENT_PROGRESSION_TYPE::Milestone; }
  std::vector<float> GetEventProgress() const override;
  int GetClaimableRewardCount() const override;
  int GetPopupPriority() const override;
  std::vector<std::string> Atlases() const override;
  void OnPreWin() override;
  void OnLevelWon(bool isFirstTry) override;
  eLevelLoss LostByLeaving() const override { return TakesTickets() ? eLevelLoss::Items : eLevelLoss::None; }
  LevelStake GetLevelStake(bool isWon) const override;
  void PayOwed(const std::string& window) override;
  void TakeOver(const SaveData& last);
  const std::string* OwnTheme() const override { return KeyDict.Find(KEY_THEME_TYPE); }
  bool HasSeasonLooks() const override { return IsAvailable(); }
  bool OffersLook(ePrimitiveRewardType type, int id) const override {
    return IsAvailable() && IsRewardUnlockPassAvailable(type, id);
  }
  bool HasGivenLook(ePrimitiveRewardType type, int id) const override { return HasRewardUnlockPass(type, id); }
  bool HandleConfig() override;
  EventSlip Problem() const;
  void PrepareAvailable() override;
  void OnRunning() override;
  std::string PackOf(const std::string& shopName) const override { return shopName == SHOP_NAME ? saveData.packageName : ""; }
  eShopPlace PlaceInShop(const std::string& packName) const override;
  void GrantPack(const PackSale& sale, const std::string& eventId) override;

 private:
  static constexpr int LAST_DAYS = 7, WORTH_ITS_PRICE = 17;  // full steps
  const MissionPassRewardConfigItem* Find(int milestone) const;
  const MissionPassChestConfigItem* FindChest(const std::string& name) const;
  bool IsFull(int milestone) const {
    return milestone < saveData.CurrentMilestone || (milestone == saveData.CurrentMilestone && IsFinished());
  }
  int FullSteps() const;
  void ReadSteps(const std::string& window);
  void Mark(int milestone, bool isFree, Rewards& rewards);  // if it can be claimed
  void Take(int milestone, bool isFree, Rewards& rewards);
  void TakeBank(Rewards& rewards);  // with the last step
  GivenRewards Give(const Rewards& free, const Rewards& paid);
  void OpenPass();
  void OpenNext(bool afterThis);
  void GiveReadyOf(const std::string& season);
  void LetPassWait(int64_t after);
  bool TakeWaitingPass();

  std::vector<MissionPassRewardConfigItem> missionPassRewards;
  std::vector<MissionPassChestConfigItem> missionPassChests;
  Rewards bonusBankRewards;
  int milestoneAtStart = -1;  // of this run
};

inline MissionPassManager& SeasonPass() { return *MissionPassManager::I; }
