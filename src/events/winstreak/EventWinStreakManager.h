// EventWinStreakManager.h: the win streak ladder. Each won level lifts the player's balloon, a lost one lets it sink to the ground.
// A step that he has reached once is his to claim, whatever he loses later.
//
// Steps are counted from the top, as they stand on the screen: 0 is the highest one.
#pragma once
#include "events/winstreak/EventWinStreakConfig.h"
#include "liveops/BaseDynamicEvent.h"

struct EventSlip;

class EventWinStreakManager : public DynamicEvent<EventWinStreakManager> {
  FIELDS(EventWinStreakManager)
  static const eDynamicEventType TYPE;
  static constexpr const char* SAVE_NAME = "EventWinStreak";
  static constexpr const char* KEY_CONFIG_URL = "ConfigURL";
  using Rewards = std::vector<PrimitiveRewardInfo>;
  struct SaveData : BaseDynamicEventSaveData {
    FIELDS(SaveData)
    std::vector<ValueClaimInfo> listCheckClaimed;  // the steps; `value` is the wins from the one below, `isReady`: reached once
    std::vector<ValueClaimInfo> formerSteps;  // that the table lacks now
    int score = 0;  // wins in a row
    bool isFinished = false;  // for older games: see DynamicEvent
  };
  SaveData saveData;
  std::vector<EventWinStreakConfig> listConfig;
  bool isPlayAnimInit = false;  // a step was reached, or all is lost: the home shows it
  int shownScore = 0;  // where the player has seen his balloon last

  EventWinStreakManager() { KeyUrlDict = {{KEY_CONFIG_URL, ""}}; }

  // ---- Questions
  int score() const { return std::min(saveData.score, maxScore()); }  // the balloon stays at the top
  bool isShowInit() const { return IsUnseen(); }
  int maxScore() const { return GetLevelView(StepCount()); }
  int StepCount() const { return int(saveData.listCheckClaimed.size()); }
  // Wins that lead to the step of this number, from the ground on.
  int GetLevelView(int number) const;
  // The highest step that the balloon reaches; -1 when it is below all of them.
  int curDataIndex() const;
  // Wins beyond it.
  int scoreIndex() const;
  Rewards RewardsOf(const std::string& content) const;
  bool IsClaimedAllPack() const;
  bool IsReadyAllPack() const { return StepCount() > 0 && score() >= maxScore(); }
  // The event is over, or out of the calendar, and still owes something.
  bool CheckHandleAllReward() const;

  // ---- Orders
  void AddScore(int wins);
  void LoseLevel();
  // Marks a step and gives what it holds; nothing unless it is reached and not claimed.
  GivenRewards Claim(const std::string& content);
  // The same with all that are left.
  GivenRewards ClaimRest();
  void ResetAllSetting();

  // ---- The life of the event
  bool CheckDownloadDLCCondition() const override;
  bool CheckEndCondition() const override { return IsClaimedAllPack(); }
  EVENT_PROGRESSION_TYPE ProgressType() const override { return EVENT_PROGRESSION_TYPE::Milestone; }
  std::vector<float> GetEventProgress() const override;
  int GetClaimableRewardCount() const override;
  eLevelLoss LostByLeaving() const override;
  void OnLossFound() override {
    if (curDataIndex() >= 0) LoseLevel();
  }
  LevelStake GetLevelStake(bool isWon) const override;
  void RegisterCallback() override;
  void TakeOver(const SaveData& last);
  void PayOwed(const std::string& window) override;
  bool HandleConfig() override;
  EventSlip Problem() const;
  void PrepareAvailable() override { shownScore = score(); }
  void CheckAvailable() override;
  void Awake() override;

 private:
  // Levels that were won before count, too; so it listens by itself.
  void OnWin();
  void OnLose();
  GivenRewards Give(const Rewards& rewards);
  void ReadSteps(const std::string& window);
  void MarkReached();
};
