// MissionPassOffer.cpp: adds up what a buyer of the season pass gets.
#include "events/missionpass/MissionPassOffer.h"

#include "config/rewards/AddRewards.h"
#include "engine/ui/Label.h"
#include "events/missionpass/MissionPassManager.h"
#include "services/store/PackOffer.h"

// The limit is strict: with exactly 604800 seconds left the whole season is still on sale, and one
// second later the ending begins. A season that is already over counts as ending too.
bool MissionPassOffer::IsEnding() const {
  constexpr int64_t LAST_DAYS = 7 * DateTime::SECONDS_PER_DAY;
  return remainingSeconds < LAST_DAYS;
}

// Before the last days this adds up the paid side of every step, filled or not, and the bonus
// bank. Once the season is ending, a step counts only if it is full, and the bank only if the last
// step is.
std::vector<PrimitiveRewardInfo> MissionPassOffer::Rewards() const {
  std::vector<PrimitiveRewardInfo> total;
  for (const MissionPassRewardConfigItem& step : table.Steps())
    if (!IsEnding() || record.IsFull(step.Milestone, table)) AddRewards(total, table.RewardsOf(step.Milestone, ePassSide::Paid));
  if (!IsEnding() || record.IsFinished(table)) AddRewards(total, table.BonusBankRewards());
  return total;
}

int MissionPassOffer::FullSteps() const {
  return int(std::ranges::count_if(table.Steps(), [this](const auto& step) { return record.IsFull(step.Milestone, table); }));
}

bool MissionPassOffer::IsWithNext() const {
  constexpr int STEPS_WORTH_THE_PRICE = 17;
  // With 16 full steps the next pass is added; with 17 the rewards stand alone.
  return IsEnding() && FullSteps() < STEPS_WORTH_THE_PRICE;
}

// Counts the present step and those after it. If steps 1 to 3 need 10, 20 and 30 tickets and the
// player has 5 on step 2, then 20 + 30 - 5 = 45 are missing. Beyond the last step nothing is
// needed, but tickets may still have gathered, so the result is held at 0.
int MissionPassOffer::TicketsMissing() const {
  int needed = 0;
  for (const MissionPassRewardConfigItem& step : table.Steps())
    if (step.Milestone >= record.CurrentMilestone) needed += step.LimitScore;
  return std::max(0, needed - record.CurrentScore);
}

void MissionPassOffer::TellOn(Label& text) const {
  const int missing = TicketsMissing();
  const char* term = "MissionPassBundle_Name";
  // This case has to be asked first, because it is a part of IsEnding and the next condition would
  // swallow it.
  if (IsWithNext()) term = "MissionPassWithNext_Name";
  else if (IsEnding() || missing == 0) term = "MissionPassReady_Name";
  text.SetTerm(term, {{"Count", std::to_string(missing)}});
}

void MissionPassOffer::PutInto(PackOffer& offer) const {
  offer.sale.content = IsWithNext() ? MissionPassManager::WITH_NEXT : MissionPassManager::SHOP_NAME;
  offer.later = Rewards();
  if (IsEnding()) offer.sale.ready = offer.later;
  offer.repeats = false;
}
