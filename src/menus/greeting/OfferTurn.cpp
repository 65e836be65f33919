// OfferTurn.cpp: chooses the offer that greets, and remembers in the preferences on which day each of them came.
#include "menus/greeting/OfferTurn.h"

#include "engine/core/DeviceInfo.h"
#include "engine/files/Preferences.h"
#include "framework/core/PlayerPreference.h"
#include "liveops/BaseDynamicEvent.h"
#include "liveops/rules/DynamicLiveOpsManager.h"
#include "menus/greeting/HomeStep.h"
#include "player/GameData.h"
#include "services/server/TimeOnline.h"

// Each holds the day on which this last happened.
static const PlayerPreference LAST_GREETING("OfferGreeted");  // An offer greeted at home.
static const PlayerPreference LAST_AT_LEVEL("OfferAtLevel");  // An offer came before or after a level.
static const PlayerPreference TURN_TAKEN("OfferTurn");        // The turn was taken. Deleted when the next level begins.
static const PlayerPreference OFFERED("Offered*");            // This offer came.
static std::string LastDayOf(eDynamicEventType offer) { return OFFERED + NameOf(offer); }

static int DayOf(const std::string& preference) { return Preferences::GetInt(preference); }
static void SetToToday(const std::string& preference) { Preferences::SetInt(preference, TimeOnline::Today()); }

void OfferTurn::Take() { SetToToday(TURN_TAKEN); }
bool OfferTurn::IsTaken() { return DayOf(TURN_TAKEN) >= TimeOnline::Today(); }  // A later day: the clock was ahead.
void OfferTurn::BeginLevel() { Preferences::Delete(TURN_TAKEN); }

bool OfferTurn::HasComeToday(eDynamicEventType offer) { return DayOf(LastDayOf(offer)) == TimeOnline::Today(); }
static bool HasComeYesterday(eDynamicEventType offer) { return DayOf(LastDayOf(offer)) == TimeOnline::Today() - 1; }
bool OfferTurn::HasComeLately(eDynamicEventType offer) { return HasComeToday(offer) || HasComeYesterday(offer); }

static bool IsPlayerReadyForOffers() { return DeviceInfo::Online() && GameData::I->MaxLevelPlayed() >= OfferTurn::GREETS_FROM; }

bool OfferTurn::IsOn(eDynamicEventType offer) {
  const BaseDynamicEvent* event = BaseDynamicEvent::Find(offer);
  return event && event->IsShowInMain();
}
int OfferTurn::OnceInAWindow(eDynamicEventType offer) {
  const BaseDynamicEvent* event = BaseDynamicEvent::Find(offer);
  return event && event->IsUnseen() ? NEW : 0;
}

// ---- The choice at home

bool OfferTurn::HasGreetedToday() { return DayOf(LAST_GREETING) == TimeOnline::Today(); }

static int64_t RemainingSeconds(eDynamicEventType offer) {
  const BaseDynamicEvent* event = BaseDynamicEvent::Find(offer);
  return event ? event->GetRemainTime() : 0;
}

// The offers that the rules of the live-ops manager name in this pass, the most important first. The rules are asked only
// once: they may draw lots, and asking starts the time of the offers that they name (except of those whose time begins with
// their popup).
static std::optional<std::vector<LiveOpsEventData>> namedByRules;
void OfferTurn::BeginPass() { namedByRules.reset(); }

namespace {
struct Candidate {
  eHomeStep step = eHomeStep::Count;  // none
  int priority = 0;
  int lastDay = 0;          // on which the player was shown this offer
  int64_t placeOrTime = 0;  // its place among the rules, or the seconds until it ends

  bool ComesBefore(const Candidate& other) const {
    if (priority != other.priority) return priority > other.priority;
    return std::tie(lastDay, placeOrTime, step) < std::tie(other.lastDay, other.placeOrTime, other.step);
  }
};
}  // namespace

eHomeStep OfferTurn::Choose() {
  if (!namedByRules) namedByRules = DynamicLiveOpsManager::I->CanTrigger("enterMainMenu", -1);
  if (IsTaken() || HasGreetedToday() || !IsPlayerReadyForOffers()) return eHomeStep::Count;
  Candidate bestByRules, bestOfOthers;
  for (eHomeStep step : HomeStep::All()) {
    const HomeStep& handed = HomeStep::Of(step);
    if (handed.kind != eHomeKind::Offer || !handed.run) continue;
    const auto rule = std::ranges::find(*namedByRules, handed.offer, &LiveOpsEventData::eventType);
    if (handed.byRules && rule == namedByRules->end()) continue;
    const int priority = handed.priority();
    if (priority <= 0 || HasComeYesterday(handed.offer)) continue;

    const int64_t placeOrTime = handed.byRules ? rule - namedByRules->begin() : RemainingSeconds(handed.offer);
    const Candidate candidate{step, priority, DayOf(LastDayOf(handed.offer)), placeOrTime};
    Candidate& best = handed.byRules ? bestByRules : bestOfOthers;
    if (candidate.ComesBefore(best)) best = candidate;
  }
  // Against offers of the other kind, the time that is left decides.
  if (bestByRules.step != eHomeStep::Count) bestByRules.placeOrTime = RemainingSeconds(HomeStep::Of(bestByRules.step).offer);
  return bestByRules.ComesBefore(bestOfOthers) ? bestByRules.step : bestOfOthers.step;
}

void OfferTurn::NoteGreeting(eDynamicEventType offer) {
  SetToToday(LAST_GREETING);
  SetToToday(LastDayOf(offer));
  Take();
}

// ---- Around levels

bool OfferTurn::MayTakeAtLevel(eDynamicEventType offer) {
  const bool hasAnyComeToday = DayOf(LAST_AT_LEVEL) == TimeOnline::Today();
  return !IsTaken() && IsPlayerReadyForOffers() && !HasComeToday(offer) && !hasAnyComeToday;
}

void OfferTurn::NoteBought(eDynamicEventType offer) {
  SetToToday(LAST_AT_LEVEL);
  SetToToday(LastDayOf(offer));
  Take();
}

bool OfferTurn::TakeAtLevel(eDynamicEventType offer) {
  if (!MayTakeAtLevel(offer)) return false;
  SetToToday(LAST_AT_LEVEL);
  SetToToday(LastDayOf(offer));
  Take();
  return true;
}
