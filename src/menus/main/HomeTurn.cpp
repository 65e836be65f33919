#include "menus/main/HomeTurn.h"

#include "engine/core/DeviceInfo.h"
#include "engine/data/Preferences.h"
#include "online/transport/TimeOnline.h"
#include "startup/GameManager.h"

static constexpr const char* INVITED = "EventInvited";  // the day
static bool isShown = false;                            // by an event, since the last level began

static int Today() { return int(TimeOnline::DateTimeZoneToday().DayNumber()); }

HomeStep& HomeTurn::StepOf(eHomeStep step) {
  static HomeStep steps[size_t(eHomeStep::Count)];
  return steps[size_t(step)];
}

static bool IsOffer(eHomeStep step) {
  using enum eHomeStep;
  return (step >= SubscriptionOffer && step <= OfferRemoveAds) || (step >= ComboPack && step <= Offer7Days);
}
bool HomeTurn::OpensEvent(eHomeStep step) { return StepOf(step).run && StepOf(step).priority && !IsOffer(step); }

// 0 when it has nothing to show, or no right to.
static int PriorityOf(eHomeStep step) {
  using enum eHomeStep;
  bool needsNetwork = step >= EventWinStreak && step <= EventInstantShowdown;
  if (isShown || !HomeTurn::OpensEvent(step) || (needsNetwork && !DeviceInfo::Online())) return 0;
  int least = Preferences::GetInt(INVITED) == Today() ? HomeStep::URGENT : 1, priority = HomeTurn::StepOf(step).priority();
  return priority < least ? 0 : priority;
}

static int HighestAfter(eHomeStep step) {
  int highest = 0;
  for (int later = int(step) + 1; later < int(eHomeStep::Count); later++) highest = std::max(highest, PriorityOf(eHomeStep(later)));
  return highest;
}

bool HomeTurn::IsIts(eHomeStep step) {
  int priority = PriorityOf(step);
  return priority > 0 && priority >= HighestAfter(step);
}

bool HomeTurn::Take(eHomeStep step, int priority) {
  if (isShown || priority < HighestAfter(step)) return false;
  Note();
  return true;
}

static void OnStartPlayLevel() { isShown = false; }

void HomeTurn::Note() {
  isShown = true;
  Preferences::SetInt(INVITED, Today());
  GameManager::OnStartPlayLevel.Remove(&OnStartPlayLevel);
  GameManager::OnStartPlayLevel.Add(&OnStartPlayLevel);
}

bool HomeTurn::MayOffer(bool isStart) { return isStart || (!isShown && HighestAfter(eHomeStep::OfferRemoveAds) == 0); }
