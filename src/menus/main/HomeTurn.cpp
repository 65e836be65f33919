// HomeTurn.cpp: compares the priorities of all steps, and remembers what has opened since the last level.
#include "menus/main/HomeTurn.h"

#include "engine/core/DeviceInfo.h"
#include "engine/data/Preferences.h"
#include "online/transport/TimeOnline.h"
#include "startup/GameManager.h"

static constexpr const char* LAST_INVITATION = "EventInvited";  // preference: the day on which an invitation last opened

// Since the last level began:
static bool isTurnTaken = false;          // An event's screen has opened.
// Something opened that couldn't wait. After it no offer comes, but events still do.
static bool hasOpenedWithoutTurn = false;

HomeStep& HomeTurn::StepOf(eHomeStep step) {
  static HomeStep steps[size_t(eHomeStep::Count)];
  return steps[size_t(step)];
}

bool HomeTurn::NeedsTurn(eHomeStep step) {
  const HomeStep& handed = StepOf(step);
  return handed.run && handed.priority && handed.kind == eHomeKind::Usual;
}

// ---- Priorities

static int LowestPriorityThatMayOpen() {
  constexpr int INVITATION = 1;
  if (isTurnTaken) return HomeTurn::NOW;
  const bool hasInvitedToday = Preferences::GetInt(LAST_INVITATION) == TimeOnline::Today();
  return hasInvitedToday ? HomeStep::URGENT : INVITATION;
}

// 0 if the step has nothing to show, or can't show it without a network.
static int PriorityOf(const HomeStep& step) {
  if (!step.priority) return 0;
  const bool isOutOfReach = step.needsNetwork && !DeviceInfo::Online();
  return isOutOfReach ? 0 : step.priority();
}

// 0 also if the step may not open a screen now.
static int PriorityNow(eHomeStep step) {
  if (!HomeTurn::NeedsTurn(step)) return 0;
  const int priority = PriorityOf(HomeTurn::StepOf(step));
  return priority < LowestPriorityThatMayOpen() ? 0 : priority;
}

// The highest priority among the steps behind this one. Priorities from `limit` on don't count.
static int HighestAfter(eHomeStep step, int limit = std::numeric_limits<int>::max()) {
  int highest = 0;
  for (int later = int(step) + 1; later < int(eHomeStep::Count); later++) {
    const int priority = PriorityNow(eHomeStep(later));
    if (priority < limit) highest = std::max(highest, priority);
  }
  return highest;
}

// ---- The turn

bool HomeTurn::MayOpen(eHomeStep step) { return PriorityNow(step) > 0; }

bool HomeTurn::HasTurn(eHomeStep step) {
  const int priority = PriorityNow(step);
  return priority > 0 && priority >= HighestAfter(step, NOW);
}

eHomeStep HomeTurn::BeforeNextLevel() {
  eHomeStep first = eHomeStep::Count;
  int highest = 0;
  for (int i = 0; i < int(eHomeStep::Count); i++) {
    const int priority = PriorityNow(eHomeStep(i));
    const bool mustBeSeen = priority == HomeStep::FIRST || priority == HomeStep::LOST_RACE;
    if (!mustBeSeen || priority <= highest) continue;
    first = eHomeStep(i);
    highest = priority;
  }
  return first;
}

void HomeTurn::NoteOpened(int priority) {
  if (priority < NOW) isTurnTaken = true;
  else hasOpenedWithoutTurn = true;
  const bool isInvitation = priority < HomeStep::URGENT;
  if (isInvitation) Preferences::SetInt(LAST_INVITATION, TimeOnline::Today());
  GameManager::OnStartPlayLevel.Remove(&BeginVisit);
  GameManager::OnStartPlayLevel.Add(&BeginVisit);
}

bool HomeTurn::Take(eHomeStep step, int priority) {
  if (isTurnTaken || priority < HighestAfter(step, NOW)) return false;
  NoteOpened(priority);
  return true;
}

void HomeTurn::BeginVisit() { isTurnTaken = hasOpenedWithoutTurn = false; }

// ---- What else may come

bool HomeTurn::HasInvitedLately() {
  const int daysAgo = TimeOnline::Today() - Preferences::GetInt(LAST_INVITATION);
  return daysAgo == 0 || daysAgo == 1;  // Below 0 if the clock was ahead then.
}

bool HomeTurn::IsPrizeWaiting() {
  for (int i = 0; i < int(eHomeStep::Count); i++) {
    const HomeStep& step = StepOf(eHomeStep(i));
    if (step.kind == eHomeKind::Offer) continue;
    const int priority = PriorityOf(step);
    if (priority >= HomeStep::URGENT && priority < NOW) return true;
  }
  return false;
}

static eHomeStep LastOffer() {
  int last = int(eHomeStep::Count) - 1;
  while (last >= 0 && HomeTurn::StepOf(eHomeStep(last)).kind != eHomeKind::Offer) last--;
  return eHomeStep(last);
}

bool HomeTurn::MayOfferInFirstGreeting() { return HighestAfter(LastOffer(), NOW) < HomeStep::URGENT; }
bool HomeTurn::MayOfferAfterLevel() { return !isTurnTaken && !hasOpenedWithoutTurn && HighestAfter(LastOffer()) == 0; }
