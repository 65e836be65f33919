// MissionPassManager.h: the season pass. Each new level that the player wins brings a ticket, and tickets fill the steps of
// the pass one after the other. A full step has a reward for everybody, and another one for players who have bought the
// pass.
//
// A season is a window of the event: the time for which the server offers it. When the next season begins, the rewards of
// full steps that the player hasn't claimed are given at once.
//
// A payment may arrive long after the order. The player gets what the shop promised all the same: a pass that comes too late
// opens the next season instead.
//
// MissionPassTable says what the steps need and give, and MissionPassRecord what the player has done. This class joins the
// two with the life of the event and with the shop.
#pragma once
#include "events/missionpass/MissionPassOffer.h"
#include "liveops/BaseDynamicEvent.h"

class MissionPassManager : public DynamicEvent<MissionPassManager> {
  FIELDS(MissionPassManager)
  using Rewards = std::vector<PrimitiveRewardInfo>;
  static const eDynamicEventType TYPE;
  static constexpr const char *SAVE_NAME = "mission_pass_data", *SHOP_NAME = "Mission Pass";
  static constexpr const char* WITH_NEXT = "Mission Pass and Next";  // PackSale::content when the next season is sold, too.
  static constexpr const char *KEY_SEASON = "Season", *KEY_THEME_TYPE = "Theme_Type", *KEY_PACKAGE_NAME = "packageName",
                              *KEY_CONFIG_EVENT_URL = "ConfigEventURL", *KEY_CONFIG_BOX_URL = "ConfigBoxURL";
  using SaveData = MissionPassRecord;
  SaveData saveData;

  MissionPassManager();

  // ---- The steps
  const std::vector<MissionPassRewardConfigItem>& MissionPassRewards() const { return table.Steps(); }
  int LastStep() const { return table.LastStep(); }
  int CurrentMileStone() const { return saveData.CurrentMilestone; }
  int CurrentScore() const { return saveData.CurrentScore; }
  int LastMileStone() const { return saveData.LastMilestone; }
  int LastScore() const { return saveData.LastScore; }
  int GetLimitScore(int milestone) const { return table.TicketsFor(milestone); }
  int CurrentLimitScore() const { return GetLimitScore(saveData.CurrentMilestone); }
  float GetCurrentProgress() const;  // Of the step that is being filled, from 0 to 1.
  bool IsFinished() const { return saveData.IsFinished(table); }
  // A player who stands beyond the last step gathers tickets, too: the table was cut short, and may be mended some time.
  // They count even while the pictures of the pass are still on their way.
  bool TakesTickets() const {
    return IsAvailable() && IsEventReady(true) && (!IsFinished() || saveData.CurrentMilestone > LastStep());
  }
  void AddScoreHasSetScoreNumber(int tickets);  // The player has won tickets.

  // ---- Rewards
  RewardListItemState GetState(int milestone, ePassSide side) const { return saveData.StateOf(milestone, side, table); }
  Rewards RewardsOf(int milestone, ePassSide side) const { return table.RewardsOf(milestone, side); }
  eChestType GetChest(int milestone, ePassSide side) const { return table.ChestOf(milestone, side); }
  Rewards BonusBankRewards() const { return table.BonusBankRewards(); }
  bool IsBankClaimed() const { return saveData.IsBankClaimed(table); }
  bool CanClaim() const { return IsAvailable() || HasEnded(); }  // Until the next season begins.
  // Marks the reward as claimed, gives it, and returns what it was. Nothing happens if it can't be claimed.
  GivenRewards Claim(int milestone, ePassSide side);
  GivenRewards ClaimAll();

  // ---- The pass
  bool IsUnlockedPass() const { return saveData.IsUnlockedPass; }
  bool IsOnSale() const;
  MissionPassOffer Offer() const { return {saveData, table, GetRemainTime()}; }  // What a buyer gets now.
  bool CanBuyPass() const { return IsShowInMain() && IsOnSale(); }
  bool CanShowBottomBoard() const { return CanBuyPass() && IsEventReady(false); }
  bool CanShowInShop() const { return CanShowBottomBoard(); }
  // In editions without payments everybody has the pass, and videos pay for each of its rewards.
  int GetChinaAdsUnlockAmount(int milestone) const;  // Videos that this reward costs.
  int GetChinaWatchedAdsAmount(int milestone) const;
  void SetChinaWatchedAdsAmount(int milestone, int amount);
  bool IsPaidWithVideos(int milestone) const;  // Videos are missing until the reward can be claimed.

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
  // Should the home open the pass? It does so for a step that was filled since the game started, unless the player has
  // looked at the pass today, and once on the last day.
  bool OpensByItself() const;
  // Notes that the player sees the present state of the pass.
  void FinishAnimMilestone();
  void SetExplained();  // Notes that the player has seen the explanation.

  // Avatars and frames: does the pass offer this one, and has the player got it through a pass? Today's passes offer none.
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
  bool CountsEachWin() const override { return true; }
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
  void PrepareAvailable() override;
  void OnRunning() override;
  std::string PackOf(const std::string& shopName) const override { return shopName == SHOP_NAME ? saveData.packageName : ""; }
  eShopPlace PlaceInShop(const std::string& packName) const override;
  void GrantPack(const PackSale& sale, const std::string& eventId) override;

 private:
  MissionPassTable ReadTable(const std::string& window) const;
  GivenRewards Give(const Rewards& free, const Rewards& paid);
  void GiveBankIfOwed();
  void LetPassWaitIfCutShort(const std::string& season);

  void OpenPass();
  void OpenFirstSeasonWithoutPass(bool isThisSeasonServed);
  void GiveReadyOf(const std::string& season);

  MissionPassTable table;
  int milestoneAtStart = -1;  // The step that was being filled when the game started. -1 before that is known.
};

inline MissionPassManager& SeasonPass() { return *MissionPassManager::I; }
