// FestivalTrack.cpp: fills the steps of the festival.
#include "events/festival/FestivalTrack.h"

#include "config/rewards/AddRewards.h"

// Keeps two positions on the track, the present one and the one last seen, each a step with its
// balls, and a list of claimed steps. AddBalls moves the first, SetSeenUpTo and SetAllSeen the
// second, and TakePrizes extends the list. The table is passed in where it is needed, so the same
// record can be measured against an edited one.
FIELDS_OF(EventFestivalConfig, milestone, amount, reward1Type, reward1Amount, reward1AddType)

// Steps that give nothing were left out of the table. So its numbers may have gaps, and are given anew.
FestivalSteps::FestivalSteps(std::vector<EventFestivalConfig> tableRows) : rows(std::move(tableRows)) {
  for (EventFestivalConfig& row : rows) {
    limits.push_back(row.amount);
    // Rows numbered 1, 2 and 5 become 1, 2 and 3, so a step's number less one is its index.
    row.milestone = int(limits.size());
  }
}

std::optional<PrimitiveRewardInfo> FestivalSteps::PrizeOf(int step) const {
  if (step < 1 || step > Last()) return {};
  return PrimitiveRewardInfo::ConvertToCoin(rows[size_t(step) - 1].Reward1());
}

eFestivalTrack FestivalTrack::State(const FestivalSteps& steps) const {
  if (steps.empty() || currentMilestone < steps.Last()) return eFestivalTrack::Filling;
  if (currentMilestone > steps.Last()) return eFestivalTrack::Beyond;
  // With ten steps, step 10 is Filling below its limit, then Full until ten steps are claimed,
  // then Claimed.
  const bool isLastStepFull = currentScore >= steps.LimitOf(steps.Last());
  if (!isLastStepFull) return eFestivalTrack::Filling;
  return int(claimedMilestones.size()) < steps.Last() ? eFestivalTrack::Full : eFestivalTrack::Claimed;
}

int FestivalTrack::FullSteps(const FestivalSteps& steps) const {
  const bool isFilling = State(steps) == eFestivalTrack::Filling;
  // While step 4 is being filled, three steps are full. The minimum keeps the count within the
  // table.
  return isFilling ? std::min(currentMilestone - 1, steps.Last()) : steps.Last();
}

void FestivalTrack::CheckInitMilestone() {
  constexpr int FIRST = 1;
  if (currentMilestone == 0) currentMilestone = FIRST;
  if (lastMilestone == 0) lastMilestone = FIRST;
}

std::vector<int> FestivalTrack::AddBalls(int balls, const FestivalSteps& steps) {
  std::vector<int> full;
  StepProgress progress{currentMilestone, currentScore};
  progress.Add(balls, steps.Limits(), [&full](int step) { full.push_back(step); });
  currentMilestone = progress.step;
  currentScore = progress.amount;
  return full;
}

std::vector<PrimitiveRewardInfo> FestivalTrack::TakePrizes(const FestivalSteps& steps) {
  std::vector<PrimitiveRewardInfo> prizes;
  // Claims have no gaps, so their count gives the next step. FullSteps never exceeds Last(), so
  // PrizeOf finds a row for it.
  while (int(claimedMilestones.size()) < FullSteps(steps)) {
    const int next = int(claimedMilestones.size()) + 1;
    AddRewards(prizes, {*steps.PrizeOf(next)});
    claimedMilestones.push_back(next);
  }
  return prizes;
}

// ---- What the bar still has to show

int FestivalTrack::UnseenBalls(const FestivalSteps& steps) const {
  const StepProgress present{currentMilestone, currentScore}, seen{lastMilestone, lastScore};
  // Seen at step 2 with 5 of 20 balls and now at step 3 with 4, the player has 15 + 4 = 19 unseen.
  return present.Since(seen, steps.Limits());
}

void FestivalTrack::SetSeenUpTo(int fullStep) {
  lastMilestone = fullStep + 1;
  lastScore = 0;
}

void FestivalTrack::SetAllSeen() {
  lastMilestone = currentMilestone;
  lastScore = currentScore;
}
