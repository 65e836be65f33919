// HomeTurn.cpp: compares the priorities of all steps, and remembers what has opened since the last level.
#include "menus/greeting/HomeTurn.h"

#include "engine/core/DeviceInfo.h"
#include "engine/files/Preferences.h"
#include "framework/core/PlayerPreference.h"
#include "menus/greeting/OfferTurn.h"
#include "services/server/TimeOnline.h"

static const PlayerPreference LAST_INVITATION("EventInvited");  // the day on which an invitation last opened
static const PlayerPreference INVITED("Invited*");              // the same for this event
static std::string LastDayOf(eHomeStep step) { return INVITED + NameOf(step); }

namespace {
// What has opened since the last level began. A later one of these counts more than an earlier one.
enum class eOpened {
  Nothing,
  OnlyUrgent,  // only what couldn't wait. No offer comes after it, but events still do.
  Event,       // An event's screen has taken the turn.
};
eOpened opened = eOpened::Nothing;
bool hasTaught = false;  // A lesson has opened since then.

// What a priority stands for: see HomeStep.
enum class eWish { None, Invitation, Prize, Now, Lesson };
eWish WishOf(int priority) {
  if (priority >= HomeTurn::LESSON) return eWish::Lesson;
  if (priority >= HomeTurn::NOW) return eWish::Now;
  if (priority >= HomeStep::URGENT) return eWish::Prize;
  return priority > 0 ? eWish::Invitation : eWish::None;
}
bool TakesTurn(eWish wish) { return wish == eWish::Invitation || wish == eWish::Prize; }
}  // namespace

bool HomeTurn::NeedsTurn(eHomeStep step) {
  const HomeStep& handed = HomeStep::Of(step);
  return handed.run && handed.priority && handed.kind == eHomeKind::Usual;
}

// ---- Priorities

// 0 if the step has nothing to show, or can't show it without a network.
static int PriorityOf(eHomeStep step) {
  const HomeStep& handed = HomeStep::Of(step);
  if (!handed.priority) return 0;
  const bool isOutOfReach = handed.needsNetwork && !DeviceInfo::Online();
  return isOutOfReach ? 0 : handed.priority();
}

static bool HasInvitedToday() { return Preferences::GetInt(LAST_INVITATION) == TimeOnline::Today(); }

static bool MayOpenNow(eWish wish) {
  switch (wish) {
    case eWish::None: return false;
    case eWish::Invitation: return opened != eOpened::Event && !HasInvitedToday();
    case eWish::Prize: return opened != eOpened::Event;
    case eWish::Now: return true;
    case eWish::Lesson: return !hasTaught;
  }
  return false;
}

// 0 also if the step may not open a screen now.
static int PriorityNow(eHomeStep step) {
  if (!HomeTurn::NeedsTurn(step)) return 0;
  const int priority = PriorityOf(step);
  return MayOpenNow(WishOf(priority)) ? priority : 0;
}

static bool IsAnythingToComeAfter(eHomeStep step) {
  return std::ranges::any_of(HomeStep::All(), [=](eHomeStep later) { return later > step && PriorityNow(later) > 0; });
}

// The highest priority among the steps behind this one. What can't be shown later is no rival, as it takes nobody's turn.
static int HighestRivalAfter(eHomeStep step) {
  int highest = 0;
  for (eHomeStep later : HomeStep::All()) {
    if (later <= step) continue;
    const int priority = PriorityNow(later);
    if (TakesTurn(WishOf(priority))) highest = std::max(highest, priority);
  }
  return highest;
}

// ---- The turn

bool HomeTurn::MayOpen(eHomeStep step) { return PriorityNow(step) > 0; }

// Did an invitation open today or yesterday?
static bool HasInvitedLately() {
  const int daysAgo = TimeOnline::Today() - Preferences::GetInt(LAST_INVITATION);
  return daysAgo == 0 || daysAgo == 1;  // Below 0 if the clock was ahead then.
}

static bool MustWaitForFirstLevel(int priority) {
  if (WishOf(priority) != eWish::Invitation || !HasInvitedLately()) return false;
  return OfferTurn::HasGreetedToday() || OfferTurn::Choose() != eHomeStep::Count;
}

// Only one event a day invites the player, so the one that has done so lately gives way to the others.
static bool HasInvitedAfterRivals(eHomeStep step) {
  const int day = Preferences::GetInt(LastDayOf(step));
  return std::ranges::any_of(HomeStep::All(), [=](eHomeStep later) {
    const bool isRival = later > step && WishOf(PriorityNow(later)) == eWish::Invitation;
    return isRival && Preferences::GetInt(LastDayOf(later)) < day;
  });
}

bool HomeTurn::HasTurn(eHomeStep step, eGreeting greeting) {
  const int priority = PriorityNow(step);
  if (priority == 0 || priority < HighestRivalAfter(step)) return false;
  if (WishOf(priority) == eWish::Invitation && HasInvitedAfterRivals(step)) return false;
  return greeting != eGreeting::FirstOfDay || !MustWaitForFirstLevel(priority);
}

std::optional<eHomeStep> HomeTurn::BeforeNextLevel() {
  for (eHomeStep step : HomeStep::All())
    if (PriorityNow(step) == HomeStep::LOST_RACE) return step;
  return {};
}

void HomeTurn::NoteOpened(eHomeStep step, int priority) {
  const eWish wish = WishOf(priority);
  opened = std::max(opened, TakesTurn(wish) ? eOpened::Event : eOpened::OnlyUrgent);
  if (wish == eWish::Lesson) hasTaught = true;
  if (wish != eWish::Invitation) return;
  Preferences::SetInt(LAST_INVITATION, TimeOnline::Today());
  Preferences::SetInt(LastDayOf(step), TimeOnline::Today());
}

bool HomeTurn::Take(eHomeStep step, int priority) {
  if (opened == eOpened::Event || priority < HighestRivalAfter(step)) return false;
  NoteOpened(step, priority);
  return true;
}

void HomeTurn::BeginVisit() {
  opened = eOpened::Nothing;
  hasTaught = false;
}

// ---- What else may come

bool HomeTurn::IsPrizeWaiting() {
  return std::ranges::any_of(HomeStep::All(), [](eHomeStep step) {
    const bool isOffer = HomeStep::Of(step).kind == eHomeKind::Offer;  // Offers have priorities of their own.
    return !isOffer && WishOf(PriorityOf(step)) == eWish::Prize;
  });
}

static eHomeStep LastOf(eHomeKind kind) {
  eHomeStep last = eHomeStep::AllowTracking;
  for (eHomeStep step : HomeStep::All())
    if (HomeStep::Of(step).kind == kind) last = step;
  return last;
}

bool HomeTurn::MayGive(int priority, eGreeting greeting) {
  if (greeting == eGreeting::FirstOfDay) return true;
  return opened != eOpened::Event && priority >= HighestRivalAfter(LastOf(eHomeKind::Gift));
}

bool HomeTurn::MayOffer(eGreeting greeting) {
  const eHomeStep lastOffer = LastOf(eHomeKind::Offer);
  if (greeting == eGreeting::FirstOfDay) return WishOf(HighestRivalAfter(lastOffer)) != eWish::Prize;
  return opened == eOpened::Nothing && !IsAnythingToComeAfter(lastOffer);
}
