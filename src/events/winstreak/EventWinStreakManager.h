// EventWinStreakManager.h: the win streak ladder. Each won level lifts the player's balloon along the ladder, and a lost one
// lets it sink to the ground, unless it hasn't reached the first step yet. A step that the balloon has reached once can be
// claimed, whatever the player loses later.
//
// A level that begins without a network counts neither as a win nor as a loss.
//
// Steps have indexes from the top, as they stand on the screen: 0 is the highest one.
#pragma once
#include "events/winstreak/EventWinStreakConfig.h"
#include "liveops/BaseDynamicEvent.h"

class EventWinStreakManager : public DynamicEvent<EventWinStreakManager> {
  FIELDS(EventWinStreakManager)
  static const eDynamicEventType TYPE;
  static constexpr const char* SAVE_NAME = "EventWinStreak";
  static constexpr const char* KEY_CONFIG_URL = "ConfigURL";
  using Rewards = std::vector<PrimitiveRewardInfo>;
  struct SaveData : BaseDynamicEventSaveData {
    FIELDS(SaveData)
    std::vector<ValueClaimInfo> listCheckClaimed;  // The steps. `value`: wins from the step below. `isReady`: reached once.
    std::vector<ValueClaimInfo> formerSteps;       // Steps that the present table lacks, should it be mended.
    int score = 0;                                 // Wins in a row.
    bool isFinished = false;                       // Only games from before 1 January 2027 read this: see DynamicEvent.
  };
  SaveData saveData;
  std::vector<EventWinStreakConfig> listConfig;
  bool isPlayAnimInit = false;  // The home shows the ladder, since a step was reached or the balloon has sunk.

  EventWinStreakManager() { KeyUrlDict = {{KEY_CONFIG_URL, ""}}; }

  // ---- Questions
  int score() const { return std::min(saveData.score, maxScore()); }  // The balloon stays at the top, though the record counts on.
  bool isShowInit() const { return IsUnseen(); }
  int maxScore() const { return WinsTo(saveData.listCheckClaimed, 0); }
  int StepCount() const { return int(saveData.listCheckClaimed.size()); }
  // How many wins in a row lead to the step with this index. The index behind the last one is the ground.
  static int WinsTo(const std::vector<ValueClaimInfo>& steps, int index);
  // The index of the highest step that the balloon has reached now; -1 if it is below all of them.
  int curDataIndex() const;
  // How many wins the balloon is above that step.
  int scoreIndex() const;
  Rewards RewardsOf(const std::string& content) const;
  bool IsClaimedAllPack() const;
  bool IsReadyAllPack() const { return StepCount() > 0 && score() >= maxScore(); }
  // Has the event ended, or was it taken off, while rewards are left to claim?
  bool CheckHandleAllReward() const;

  // ---- Orders
  void AddScore(int wins);
  void LoseLevel();
  // Gives the rewards of a step, if it was reached and isn't claimed.
  GivenRewards Claim(const std::string& content);
  // Gives the rewards of all such steps.
  GivenRewards ClaimRest();
  void ResetAllSetting();
  // Where the player has seen the balloon last. From now on that is its present place.
  int TakeShownScore() { return std::exchange(shownScore, score()); }

  // ---- The life of the event
  bool CheckDownloadDLCCondition() const override;
  bool CheckEndCondition() const override { return IsClaimedAllPack(); }
  EVENT_PROGRESSION_TYPE ProgressType() const override { return EVENT_PROGRESSION_TYPE::Milestone; }
  std::vector<float> GetEventProgress() const override;
  int GetClaimableRewardCount() const override;
  void OnLevelStart() override;
  bool CountsWins() const override { return IsAvailable() && countsLevel; }
  bool CountsOfflineWins() const override { return true; }  // Only the level's start matters.
  bool CountsEachWin() const override { return true; }
  eLevelLoss LostByLeaving() const override;
  void OnLossFound() override {
    if (curDataIndex() >= 0) LoseLevel();
  }
  LevelStake GetLevelStake(bool isWon) const override;
  void RegisterCallback() override;
  void TakeOver(const SaveData& last);
  void PayOwed(const std::string& window) override;
  bool HandleConfig() override;
  void PrepareAvailable() override { shownScore = score(); }
  void CheckAvailable() override;
  void Awake() override;

 private:
  // Old levels count, too. So these listen to levels themselves, instead of overriding OnLevelWon.
  void OnWin();
  void OnLose();
  bool IsStreakAtStake() const;  // Would a loss of the present level end the player's row of wins?
  [[nodiscard]] Rewards Take(ValueClaimInfo& step);
  GivenRewards Give(const Rewards& rewards);
  void ReadSteps(const std::string& window);
  void MarkReachedSteps();
  int shownScore = 0;
  bool countsLevel = false;  // The network was there when the level that is played now began.
};
