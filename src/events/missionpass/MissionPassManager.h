// MissionPassManager.h: the season pass. Each new level that the player wins brings a ticket, and tickets fill the steps of the
// pass one after the other. A full step has a reward for everybody, and another one for players who have bought the pass.
//
// A season is a window of the event: the time for which the server offers it. When the next season begins, the rewards of full
// steps that the player hasn't claimed are given at once.
//
// A payment may arrive long after the order. The player gets what the shop promised all the same: a pass that comes too late
// opens the next season instead. In its last days a season sells only the rewards that are ready; these are then given directly.
#pragma once
#include "config/ChestConfig.h"
#include "config/eThemeMissionPassType.h"
#include "liveops/BaseDynamicEvent.h"
#include "liveops/EventItemInfo.h"

struct EventSlip;
struct PackOffer;

// MissionPassRewardConfigItem: a step, as the table has it.
struct MissionPassRewardConfigItem {
  FIELDS(MissionPassRewardConfigItem)
  int Milestone = 0;                 // The step's number, from 1.
  int LimitScore = 0;                // Tickets that fill it.
  int ChinaAdsUnlockAmount = 0;      // In editions without payments: videos to watch for the reward of the paid side.
  std::string ChestFree, ChestPass;  // A row of the table of chests. Empty: the side has the single reward below.
  ePrimitiveRewardType rewardFreeType{}, rewardPassType{};
  int rewardFreeAmount = 0, rewardPassAmount = 0;
  ePrimitiveRewardAddType rewardFreeAddType = ePrimitiveRewardAddType::Item, rewardPassAddType = ePrimitiveRewardAddType::Item;
};

struct MissionPassChestConfigItem : RewardLists {
  FIELDS(MissionPassChestConfigItem)
  std::string NameChest;  // If this is the name of an eChestType, the chest looks like that one.
};

// The two sides of each step: for everybody, and for players who have the pass.
enum class ePassSide : int { Free, Paid };
// UNLOCKED: the reward can be claimed as soon as the step is full. LOCKED: the pass is missing.
enum class RewardListItemState : int { NONE = -1, LOCKED, UNLOCKED, CAN_CLAIM, CLAIMED };

class Label;

class MissionPassManager : public DynamicEvent<MissionPassManager> {
  FIELDS(MissionPassManager)
  using Rewards = std::vector<PrimitiveRewardInfo>;
  static const eDynamicEventType TYPE;
  static constexpr const char *SAVE_NAME = "mission_pass_data", *SHOP_NAME = "Mission Pass";
  static constexpr const char* BONUS_BANK = "Bonus Bank";            // The row of chests that comes with the last step.
  static constexpr const char* WITH_NEXT = "Mission Pass and Next";  // PackSale::content when the next season is sold, too.
  static constexpr const char *KEY_SEASON = "Season", *KEY_THEME_TYPE = "Theme_Type", *KEY_PACKAGE_NAME = "packageName",
                              *KEY_CONFIG_EVENT_URL = "ConfigEventURL", *KEY_CONFIG_BOX_URL = "ConfigBoxURL";
  struct SaveData : BaseDynamicEventSaveData {
    FIELDS(SaveData)
    int Season = 0;
    int SeasonJoined = -1;  // The last season in which the player has looked at the pass.
    bool IsUnlockedPass = false;
    std::vector<PrimitiveRewardInfo> RewardUnlockPass;            // Avatars and frames that came with a pass.
    bool IsShowTutorialFirstTime = false;                         // The explanation was shown.
    bool IsShowLastReward = false;                                // The player has seen that the last step is full.
    int CurrentMilestone = 0, CurrentScore = 0;                   // The step that is being filled, and its tickets.
    int LastMilestone = 0, LastScore = 0;                         // The same, as the player has seen it last.
    std::vector<int> ClaimedMilestoneFree, ClaimedMilestonePass;  // Sorted.
    std::optional<bool> isBankClaimed;                            // Missing in records of older games: see IsBankClaimed.
    std::vector<int> WatchedAdsMilestonePass;                     // Videos watched for each step.
    eThemeMissionPassType themeType = eThemeMissionPassType::MissionPass;
    std::string packageName = SHOP_NAME;
    // Passes that were paid but have opened no season yet.
    bool isPassWaiting = false;
    int morePassesWaiting = 0;   // Besides that one.
    int64_t passWaitsAfter = 0;  // They open only a season that begins later than this date.
    bool hasSeenEnd = false;     // The player has looked at the pass on its last day.
    int daySeen = -1;            // The day on which the player looked at it last, as GameData::DayPlayed counts.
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
  int GetLimitScore(int milestone) const;  // Tickets that fill this step; 0 if the table lacks it.
  int CurrentLimitScore() const { return GetLimitScore(saveData.CurrentMilestone); }
  float GetCurrentProgress() const;  // Of the step that is being filled, from 0 to 1.
  bool IsFinished() const;           // The last step is full.
  // A player who stands beyond the last step gathers tickets, too: the table was cut short, and may be mended some time.
  bool TakesTickets() const { return IsAvailableToCollect() && (!IsFinished() || saveData.CurrentMilestone > LastStep()); }
  void AddScoreHasSetScoreNumber(int tickets);

  // ---- Rewards
  RewardListItemState GetState(int milestone, ePassSide side) const;
  Rewards RewardsOf(int milestone, ePassSide side) const;
  eChestType GetChest(int milestone, ePassSide side) const;  // None for a single reward.
  const Rewards& BonusBankRewards() const { return bonusBankRewards; }
  // The bonus bank comes with the last step of the paid side. Older games gave both in one, and noted only the step.
  bool IsBankClaimed() const {
    return saveData.isBankClaimed.value_or(GetState(LastStep(), ePassSide::Paid) == RewardListItemState::CLAIMED);
  }
  // What a buyer gets, by kind: all rewards of the paid side. In the last days only those that are ready, since few players can
  // still fill more steps.
  Rewards RewardsOnSale() const;
  bool CanClaim() const { return IsAvailable() || HasEnded(); }  // Until the next season begins.
  // Marks the reward as claimed, gives it, and returns what it was. Nothing happens if it can't be claimed.
  GivenRewards Claim(int milestone, ePassSide side);
  GivenRewards ClaimAll();

  // ---- The pass
  bool IsUnlockedPass() const { return saveData.IsUnlockedPass; }
  bool IsOnSale() const;
  bool CanBuyPass() const { return IsShowInMain() && IsOnSale(); }
  bool IsEnding() const { return GetRemainTime() < LAST_DAYS * DAY; }
  // In the last days the next season's pass comes with this one, unless the rewards that are ready are worth the price alone.
  bool IsSoldWithNext() const { return IsEnding() && FullSteps() < STEPS_WORTH_THE_PRICE; }
  void PutInto(PackOffer& offer) const;  // Adds what is sold now.
  void TellOnSale(Label& text) const;    // Says in a sentence what a buyer gets.
  int TicketsMissing() const;            // Until the last step is full. A won level brings one ticket.
  bool CanShowBottomBoard() const { return CanBuyPass() && IsEventReady(false); }
  bool CanShowInShop() const { return CanShowBottomBoard(); }
  // In editions without payments everybody has the pass, and videos pay for each of its rewards.
  int GetChinaAdsUnlockAmount(int milestone) const;
  int GetChinaWatchedAdsAmount(int milestone) const;
  void SetChinaWatchedAdsAmount(int milestone, int amount);

  // ---- What there is to show
  int Season() const { return saveData.Season; }
  eThemeMissionPassType themeType() const { return saveData.themeType; }
  std::string termPass() const { return NameOf(saveData.themeType) + "_Name"; }
  std::string termShort() const { return NameOf(saveData.themeType) + "Short_Name"; }
  bool CanShowTutorial() const { return IsAvailableToCollect() && !saveData.IsShowTutorialFirstTime; }
  bool IsNewSeason() const { return IsAvailableToCollect() && saveData.SeasonJoined != saveData.Season; }
  bool CanShowAnimMain() const;  // Steps have become full since the player last saw the pass.
  bool IsLastDay() const;        // It is the season's last day, and a reward can be claimed.
  bool WarnsOfEnd() const { return IsAvailableToCollect() && IsLastDay() && !saveData.hasSeenEnd; }
  // Should the home open the pass? It does so for a step that was filled since the game started, unless the player has looked
  // at the pass today, and once on the last day.
  bool OpensByItself() const;
  // Notes that the player sees the present state of the pass.
  void FinishAnimMilestone();

  // Avatars and frames: does the pass offer this one, and has the player got it through a pass?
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
  static constexpr int64_t DAY = 86400;  // Seconds.
  static constexpr int LAST_DAYS = 7;
  static constexpr int STEPS_WORTH_THE_PRICE = 17;

  const MissionPassRewardConfigItem* Find(int milestone) const;
  const MissionPassChestConfigItem* FindChest(const std::string& name) const;
  bool IsFull(int milestone) const {
    return milestone < saveData.CurrentMilestone || (milestone == saveData.CurrentMilestone && IsFinished());
  }
  int FullSteps() const;
  void ReadSteps(const std::string& window);

  // Marks the reward as claimed, and adds it to `rewards`. `Give` hands them out.
  void Take(int milestone, ePassSide side, Rewards& rewards);
  void TakeIfReady(int milestone, ePassSide side, Rewards& rewards);
  void TakeBank(Rewards& rewards);
  GivenRewards Give(const Rewards& free, const Rewards& paid);

  void OpenPass();
  void OpenFirstSeasonWithoutPass(bool isThisSeasonServed);
  void GiveReadyOf(const std::string& season);
  bool IsCutShort(const std::string& season) const;
  void LetPassWait(int64_t after);
  bool TakeWaitingPass();

  std::vector<MissionPassRewardConfigItem> missionPassRewards;
  std::vector<MissionPassChestConfigItem> missionPassChests;
  Rewards bonusBankRewards;
  int milestoneAtStart = -1;  // The step that was being filled when the game started; -1 before that is known.
};

inline MissionPassManager& SeasonPass() { return *MissionPassManager::I; }
