// MissionPassRecord.h: what is saved of a season of the pass: which steps the player has filled and claimed, and passes that
// wait for their season. What the steps need and give, the season's table says each time.
#pragma once
#include "config/eThemeMissionPassType.h"
#include "events/missionpass/MissionPassTable.h"
#include "liveops/BaseDynamicEventSaveData.h"

// UNLOCKED: the reward can be claimed as soon as the step is full. LOCKED: the pass is missing.
enum class RewardListItemState : int { NONE = -1, LOCKED, UNLOCKED, CAN_CLAIM, CLAIMED };

struct MissionPassRecord : BaseDynamicEventSaveData {
  FIELDS(MissionPassRecord)
  using Rewards = MissionPassTable::Rewards;

  int Season = 0;
  int SeasonJoined = -1;  // The last season in which the player has looked at the pass.
  bool IsUnlockedPass = false;
  std::vector<PrimitiveRewardInfo> RewardUnlockPass;            // Avatars and frames that came with a pass.
  bool IsShowTutorialFirstTime = false;                         // The explanation was shown.
  bool IsShowLastReward = false;                                // The player has seen that the last step is full.
  int CurrentMilestone = 0, CurrentScore = 0;                   // The step that is being filled, and its tickets.
  int LastMilestone = 0, LastScore = 0;                         // The same, as the player has seen it last.
  std::vector<int> ClaimedMilestoneFree, ClaimedMilestonePass;  // Sorted.
  std::optional<bool> isBankClaimed;                            // Missing before 1 January 2027: see IsBankClaimed.
  std::vector<int> WatchedAdsMilestonePass;                     // Videos watched for each step.
  eThemeMissionPassType themeType = eThemeMissionPassType::MissionPass;
  std::string packageName = "Mission Pass";
  // Passes that were paid but have opened no season yet.
  bool isPassWaiting = false;
  int morePassesWaiting = 0;   // Besides that one.
  int64_t passWaitsAfter = 0;  // They open only a season that begins later than this date.
  bool hasSeenEnd = false;     // The player has looked at the pass on its last day.
  int daySeen = -1;            // The day on which the player looked at it last, as GameData::DayPlayed counts.

  // ---- The steps
  bool IsFinished(const MissionPassTable& table) const;  // The last step is full.
  bool IsFull(int milestone, const MissionPassTable& table) const;
  // Tickets fill one step at most; what is left over is lost. Returns the number of the step that has become full, if
  // another one follows it, or else 0.
  int AddTickets(int tickets, const MissionPassTable& table);
  // An edited table may need fewer tickets: then those that the player has gathered fill more steps.
  void FillBy(const MissionPassTable& table);

  // ---- Rewards. Functions called Take mark them as claimed, and the caller gives what they return
  RewardListItemState StateOf(int milestone, ePassSide side, const MissionPassTable& table) const;
  [[nodiscard]] Rewards Take(int milestone, ePassSide side, const MissionPassTable& table);
  [[nodiscard]] Rewards TakeReady(ePassSide side, const MissionPassTable& table);  // All that can be claimed now.
  // The bonus bank is due once the last step is full and the player has the pass. It usually comes together with the last
  // reward of the paid side. Games from before 1 January 2027 noted only that reward.
  bool IsBankClaimed(const MissionPassTable& table) const;
  // Gives the bank by itself if no such reward is left: an edited table may end the pass with a step that the player has
  // claimed before, or that has nothing for the paid side.
  [[nodiscard]] Rewards TakeBankIfOwed(const MissionPassTable& table);

  // ---- Passes that wait for a season
  void LetPassWait(int64_t after);
  // True if a pass was waiting for the season that begins on this date. It is used up then.
  [[nodiscard]] bool TakeWaitingPass(int64_t seasonStart);

 private:
  [[nodiscard]] Rewards TakeBank(const MissionPassTable& table);
};
