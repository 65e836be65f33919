// MissionPassRecord.cpp: fills steps with tickets, and marks rewards as claimed.
#include "events/missionpass/MissionPassRecord.h"

#include <cassert>

#include "config/rewards/AddRewards.h"

FIELDS_OF(MissionPassRecord, Season, SeasonJoined, IsUnlockedPass, RewardUnlockPass, IsShowTutorialFirstTime, IsShowLastReward,
          CurrentMilestone, CurrentScore, LastMilestone, LastScore, ClaimedMilestoneFree, ClaimedMilestonePass, isBankClaimed,
          WatchedAdsMilestonePass, themeType, packageName, isPassWaiting, morePassesWaiting, passWaitsAfter, hasSeenEnd, daySeen)

// ---- The steps

bool MissionPassRecord::IsFinished(const MissionPassTable& table) const {
  // Without HasSteps an empty table would finish a new record at once, since step, last step and
  // tickets needed are all 0. A player beyond the last step counts as finished, because TicketsFor
  // gives 0 there.
  return table.HasSteps() && CurrentMilestone >= table.LastStep() && CurrentScore >= table.TicketsFor(CurrentMilestone);
}

// The last step stays the present one after it has filled, so a comparison of numbers alone would
// never call it full.
bool MissionPassRecord::IsFull(int milestone, const MissionPassTable& table) const {
  return milestone < CurrentMilestone || (milestone == CurrentMilestone && IsFinished(table));
}

// If a step needs 10 tickets and has 8, then 5 more fill it: the next step starts from 0, 3
// tickets are lost, and the number of the filled step is returned.
int MissionPassRecord::AddTickets(int tickets, const MissionPassTable& table) {
  CurrentScore += tickets;
  // A player who stands beyond the last step (an edited table may have fewer) goes on gathering tickets, until the table is
  // mended.
  const int needed = table.TicketsFor(CurrentMilestone);
  const bool isKnownStep = needed > 0;
  if (!isKnownStep || CurrentScore < needed) return 0;
  CurrentScore = needed;
  // The last step keeps its full score instead of moving on, as IsFinished recognises the end by
  // it. Further tickets are cut back to the same score.
  if (IsFinished(table)) return 0;
  CurrentMilestone++;
  CurrentScore = 0;
  return CurrentMilestone - 1;
}

// Unlike AddTickets, this carries the rest over. With steps of 10 tickets each and 25 gathered,
// two steps fill and 5 tickets remain, provided that the last step isn't reached before.
void MissionPassRecord::FillBy(const MissionPassTable& table) {
  while (!IsFinished(table)) {
    const int needed = table.TicketsFor(CurrentMilestone);
    // A step that the table lacks needs 0 tickets. Without this exit, an empty table would keep
    // the loop running, as it is never finished.
    if (needed == 0 || CurrentScore < needed) return;
    CurrentScore -= needed;
    CurrentMilestone++;
  }
}

// ---- Rewards

RewardListItemState MissionPassRecord::StateOf(int milestone, ePassSide side, const MissionPassTable& table) const {
  const bool isFree = side == ePassSide::Free;
  const std::vector<int>& claimed = isFree ? ClaimedMilestoneFree : ClaimedMilestonePass;
  // The order of these questions matters. A side without rewards is NONE whatever was claimed, and
  // a claimed reward stays CLAIMED even if the player doesn't have the pass.
  if (table.RewardsOf(milestone, side).empty()) return RewardListItemState::NONE;
  if (std::ranges::binary_search(claimed, milestone)) return RewardListItemState::CLAIMED;
  if (!isFree && !IsUnlockedPass) return RewardListItemState::LOCKED;
  return IsFull(milestone, table) ? RewardListItemState::CAN_CLAIM : RewardListItemState::UNLOCKED;
}

MissionPassRecord::Rewards MissionPassRecord::Take(int milestone, ePassSide side, const MissionPassTable& table) {
  assert(StateOf(milestone, side, table) == RewardListItemState::CAN_CLAIM);  // Otherwise it might be given twice.
  Rewards rewards;
  AddRewards(rewards, table.RewardsOf(milestone, side));
  // The bank has to be taken before the step is marked below. While isBankClaimed is missing,
  // IsBankClaimed judges by that very mark, and would take the bank for claimed already.
  if (side == ePassSide::Paid && milestone == table.LastStep()) AddRewards(rewards, TakeBank(table));
  std::vector<int>& claimed = side == ePassSide::Free ? ClaimedMilestoneFree : ClaimedMilestonePass;
  // Inserting at the lower bound keeps the list sorted, which the binary search in StateOf relies
  // on.
  claimed.insert(std::ranges::lower_bound(claimed, milestone), milestone);
  return rewards;
}

// Each step is marked as it is taken, so a second call finds nothing. On the paid side, the last
// step brings the bank along through Take.
MissionPassRecord::Rewards MissionPassRecord::TakeReady(ePassSide side, const MissionPassTable& table) {
  Rewards rewards;
  for (const MissionPassTable::Step& step : table.Steps())
    if (StateOf(step.Milestone, side, table) == RewardListItemState::CAN_CLAIM)
      AddRewards(rewards, Take(step.Milestone, side, table));
  return rewards;
}

bool MissionPassRecord::IsBankClaimed(const MissionPassTable& table) const {
  if (isBankClaimed) return *isBankClaimed;
  return StateOf(table.LastStep(), ePassSide::Paid, table) == RewardListItemState::CLAIMED;
}

MissionPassRecord::Rewards MissionPassRecord::TakeBank(const MissionPassTable& table) {
  // The answer is kept before the flag is set, because afterwards IsBankClaimed would always say
  // yes.
  const bool isTaken = IsBankClaimed(table);
  isBankClaimed = true;
  return isTaken ? Rewards() : table.BonusBankRewards();
}

MissionPassRecord::Rewards MissionPassRecord::TakeBankIfOwed(const MissionPassTable& table) {
  // While the last paid reward can still be claimed, the bank is left to Take, which hands out
  // both together.
  const bool comesWithLastReward = StateOf(table.LastStep(), ePassSide::Paid, table) == RewardListItemState::CAN_CLAIM;
  return IsUnlockedPass && IsFinished(table) && !comesWithLastReward ? TakeBank(table) : Rewards();
}

// ---- Passes that wait for a season

void MissionPassRecord::LetPassWait(int64_t after) {
  // The first pass sets the flag and only further ones are counted, so three waiting passes are
  // the flag and a count of 2. The newest date replaces the former one for all of them.
  if (isPassWaiting) morePassesWaiting++;
  isPassWaiting = true;
  passWaitsAfter = after;
}

bool MissionPassRecord::TakeWaitingPass(int64_t seasonStart) {
  // A season that begins exactly at the saved date doesn't open the pass; it has to begin later.
  if (!isPassWaiting || seasonStart <= passWaitsAfter) return false;
  // The extra passes are used up first, one for each call, and the flag falls with the last one.
  if (morePassesWaiting > 0) morePassesWaiting--;
  else isPassWaiting = false;
  return true;
}
