#include "menus/main/HomeTurn.h"

#include "engine/core/DeviceInfo.h"
#include "engine/data/Preferences.h"
#include "online/transport/TimeOnline.h"
#include "startup/GameManager.h"

static constexpr const char* INVITED = "EventInvited";  // the day
// Since the last level began:
static bool isShown = false;   // an event's screen
static bool hasCutIn = false;  // one of those that can't wait: it puts off offers, but no other event

HomeStep& HomeTurn::StepOf(eHomeStep step) {
  static HomeStep steps[size_t(eHomeStep::Count)];
  return steps[size_t(step)];
}

bool HomeTurn::OpensEvent(eHomeStep step) {
  const HomeStep& handed = StepOf(step);
  return handed.run && handed.priority && handed.kind == eHomeKind::Usual;
}

static int LeastPriority() {
  if (isShown) return HomeTurn::NOW;
  return Preferences::GetInt(INVITED) == TimeOnline::Today() ? HomeStep::URGENT : 1;
}

// 0 when it has nothing to show here and now.
static int WorthOf(const HomeStep& step) {
  return !step.priority || (step.needsNetwork && !DeviceInfo::Online()) ? 0 : step.priority();
}

// 0 also when it has no right to.
static int PriorityOf(eHomeStep step) {
  int priority = HomeTurn::OpensEvent(step) ? WorthOf(HomeTurn::StepOf(step)) : 0;
  return priority < LeastPriority() ? 0 : priority;
}

// Of the later steps, those from this priority on apart.
static int HighestAfter(int step, int limit = std::numeric_limits<int>::max()) {
  int highest = 0;
  for (int later = step + 1; later < int(eHomeStep::Count); later++)
    if (int priority = PriorityOf(eHomeStep(later)); priority < limit) highest = std::max(highest, priority);
  return highest;
}

bool HomeTurn::MayOpen(eHomeStep step) { return PriorityOf(step) > 0; }
bool HomeTurn::IsIts(eHomeStep step) { return MayOpen(step) && PriorityOf(step) >= HighestAfter(int(step), HomeTurn::NOW); }

eHomeStep HomeTurn::ComesFirst() {
  eHomeStep first = eHomeStep::Count;
  int highest = 0;
  for (int i = 0; i < int(eHomeStep::Count); i++) {
    int priority = PriorityOf(eHomeStep(i));
    if ((priority != HomeStep::FIRST && priority != HomeStep::LOST_RACE) || priority <= highest) continue;
    first = eHomeStep(i);
    highest = priority;
  }
  return first;
}

bool HomeTurn::Take(eHomeStep step, int priority) {
  if (isShown || priority < HighestAfter(int(step), HomeTurn::NOW)) return false;
  Note(priority);
  return true;
}

void HomeTurn::BeginVisit() { isShown = hasCutIn = false; }

void HomeTurn::Note(int priority) {
  if (priority < NOW) isShown = true;
  else hasCutIn = true;
  if (priority < HomeStep::URGENT) Preferences::SetInt(INVITED, TimeOnline::Today());
  GameManager::OnStartPlayLevel.Remove(&BeginVisit);
  GameManager::OnStartPlayLevel.Add(&BeginVisit);
}

bool HomeTurn::HasInvitedLately() {
  int ago = TimeOnline::Today() - Preferences::GetInt(INVITED);
  return ago == 0 || ago == 1;  // below 0: a clock was ahead
}

bool HomeTurn::IsOwed() {
  for (int i = 0; i < int(eHomeStep::Count); i++) {
    const HomeStep& step = StepOf(eHomeStep(i));
    int priority = step.kind == eHomeKind::Offer ? 0 : WorthOf(step);
    if (priority >= HomeStep::URGENT && priority < NOW) return true;  // lessons and the like need no pass of their own
  }
  return false;
}

bool HomeTurn::MayOffer(bool isStart) {
  int lastOffer = int(eHomeStep::Count) - 1;
  while (lastOffer >= 0 && StepOf(eHomeStep(lastOffer)).kind != eHomeKind::Offer) lastOffer--;
  if (isStart) return HighestAfter(lastOffer, NOW) < HomeStep::URGENT;  // else a prize follows
  return !isShown && !hasCutIn && HighestAfter(lastOffer) == 0;
}
