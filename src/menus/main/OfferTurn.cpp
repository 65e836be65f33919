/*
 * Decides by day numbers kept in Preferences which offer may come to the player now. BeginPass
 * drops the cached rules, and the next Choose fetches them and returns the step with the least
 * order. NoteGreeting and TakeAtLevel record the day on which an offer came, and both take the one
 * shared turn. While it is taken, Choose and MayTakeAtLevel refuse alike, until BeginLevel deletes
 * it or the next day comes.
 */
#include "menus/main/OfferTurn.h"

#include "engine/core/DeviceInfo.h"
#include "engine/data/Preferences.h"
#include "liveops/BaseDynamicEvent.h"
#include "liveops/DynamicLiveOpsManager.h"
#include "menus/main/HomeTurn.h"
#include "online/transport/TimeOnline.h"
#include "player/GameData.h"

static constexpr const char *GREETED = "OfferGreeted", *TAKEN = "OfferTurn", *AT_LEVEL = "OfferAtLevel";  // their days

void OfferTurn::Take() { Preferences::SetInt(TAKEN, TimeOnline::Today()); }
bool OfferTurn::IsTaken() { return Preferences::GetInt(TAKEN) >= TimeOnline::Today(); }  // later: a clock was ahead
void OfferTurn::BeginLevel() { Preferences::Delete(TAKEN); }

static std::string LastDayOf(eDynamicEventType offer) { return "Offered" + NameOf(offer); }
bool OfferTurn::HasComeToday(eDynamicEventType offer) { return Preferences::GetInt(LastDayOf(offer)) == TimeOnline::Today(); }
bool OfferTurn::HasComeLately(eDynamicEventType offer) {
  return HasComeToday(offer) || Preferences::GetInt(LastDayOf(offer)) == TimeOnline::Today() - 1;
}

static bool IsAskable() { return DeviceInfo::Online() && GameData::I->MaxLevelPlayed() >= OfferTurn::GREETS_FROM; }

bool OfferTurn::IsOn(eDynamicEventType offer) {
  const BaseDynamicEvent* event = BaseDynamicEvent::Find(offer);
  return event && event->IsShowInMain();
}
int OfferTurn::OnceInAWindow(eDynamicEventType offer) {
  const BaseDynamicEvent* event = BaseDynamicEvent::Find(offer);
  return event && event->IsUnseen() ? NEW : 0;
}

// ---- The choice

bool OfferTurn::HasGreetedToday() { return Preferences::GetInt(GREETED) == TimeOnline::Today(); }

// An offer without an event gets 0, which sorts before those with time left.
static int64_t TimeLeft(eDynamicEventType offer) {
  const BaseDynamicEvent* event = BaseDynamicEvent::Find(offer);
  return event ? event->GetRemainTime() : 0;
}

// They may draw lots; and the time of what they name begins, unless it begins with its popup.
static std::optional<std::vector<LiveOpsEventData>> named;
void OfferTurn::BeginPass() { named.reset(); }

eHomeStep OfferTurn::Choose() {
  // This comes before the checks below, so the rules are asked in a pass even if nothing may
  // greet.
  if (!named) named = DynamicLiveOpsManager::I->CanTrigger("enterMainMenu", -1);
  if (IsTaken() || HasGreetedToday() || !IsAskable()) return eHomeStep::Count;
  // The least comes first: by its priority and its last day, then by its place among the rules, or by its time.
  struct Turn {
    // Priorities are negated, so a candidate begins with -1 or less and beats this 1. Count stays
    // if there is no candidate.
    std::tuple<int, int, int64_t> order{1, 0, 0};
    eHomeStep step = eHomeStep::Count;
  } byRules, byDays;
  for (int i = 0; i < int(eHomeStep::Count); i++) {
    const HomeStep& step = HomeTurn::StepOf(eHomeStep(i));
    if (step.kind != eHomeKind::Offer || !step.run) continue;
    auto rule = std::ranges::find(*named, step.offer, &LiveOpsEventData::eventType);
    if (step.byRules && rule == named->end()) continue;
    int priority = step.priority(), lastDay = Preferences::GetInt(LastDayOf(step.offer));
    if (priority <= 0 || lastDay == TimeOnline::Today() - 1)
      continue;  // none comes on two days in a row, also where its window is a new one
    Turn& best = step.byRules ? byRules : byDays;
    // NEW gives -2 and so comes before SEEN with -1. At equal priority the smaller, older day
    // wins. On a full tie the strict comparison below keeps the earlier step.
    std::tuple order(-priority, lastDay, step.byRules ? rule - named->begin() : TimeLeft(step.offer));
    if (order < best.order) best = {order, eHomeStep(i)};
  }
  // A place among the rules can't be compared with a time, so the winner by rules gets its time
  // left before it meets the other winner.
  if (byRules.step != eHomeStep::Count) std::get<2>(byRules.order) = TimeLeft(HomeTurn::StepOf(byRules.step).offer);
  return std::tie(byRules.order, byRules.step) < std::tie(byDays.order, byDays.step) ? byRules.step : byDays.step;
}

// GREETED is kept apart from the turn: BeginLevel frees the turn, but the home still greets only
// once that day.
void OfferTurn::NoteGreeting(eDynamicEventType offer) {
  Preferences::SetInt(GREETED, TimeOnline::Today());
  Preferences::SetInt(LastDayOf(offer), TimeOnline::Today());
  Take();
}

// HasComeToday also holds back an offer that has greeted at home today, even if a level has begun
// since.
bool OfferTurn::MayTakeAtLevel(eDynamicEventType offer) {
  return !IsTaken() && IsAskable() && !HasComeToday(offer) && Preferences::GetInt(AT_LEVEL) != TimeOnline::Today();
}
bool OfferTurn::TakeAtLevel(eDynamicEventType offer) {
  if (!MayTakeAtLevel(offer)) return false;
  Preferences::SetInt(AT_LEVEL, TimeOnline::Today());
  Preferences::SetInt(LastDayOf(offer), TimeOnline::Today());
  Take();
  return true;
}
