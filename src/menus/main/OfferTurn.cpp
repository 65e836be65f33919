#include "menus/main/OfferTurn.h"

#include "engine/core/DeviceInfo.h"
#include "engine/data/Preferences.h"
#include "liveops/BaseDynamicEvent.h"
#include "liveops/DynamicLiveOpsManager.h"
#include "menus/main/HomeTurn.h"
#include "online/transport/TimeOnline.h"
#include "startup/records/GameData.h"

static constexpr const char* GREETED = "OfferGreeted";  // the day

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
  return IsOn(offer) && !BaseDynamicEvent::Find(offer)->HasShownNotify() ? NEW : 0;
}

// ---- The choice

bool OfferTurn::HasGreetedToday() { return Preferences::GetInt(GREETED) == TimeOnline::Today(); }

static int64_t TimeLeft(eDynamicEventType offer) {
  const BaseDynamicEvent* event = BaseDynamicEvent::Find(offer);
  return event ? event->GetRemainTime() : 0;
}

// They may draw lots; and the time of what they name begins, unless it begins with its popup.
static std::optional<std::vector<LiveOpsEventData>> named;
void OfferTurn::BeginPass() { named.reset(); }

eHomeStep OfferTurn::Choose() {
  if (!named) named = DynamicLiveOpsManager::I->CanTrigger("enterMainMenu", -1);
  if (isTaken || HasGreetedToday() || !IsAskable()) return eHomeStep::Count;
  eHomeStep best = eHomeStep::Count;
  std::tuple<int, int, int64_t> first;  // the least comes first
  for (int i = 0; i < int(eHomeStep::Count); i++) {
    const HomeStep& step = HomeTurn::StepOf(eHomeStep(i));
    if (step.kind != eHomeKind::Offer || !step.run) continue;
    if (step.byRules && std::ranges::count(*named, step.offer, &LiveOpsEventData::eventType) == 0) continue;
    int priority = step.priority(), lastDay = Preferences::GetInt(LastDayOf(step.offer));
    if (priority <= 0 || lastDay == TimeOnline::Today() - 1)
      continue;  // none comes on two days in a row, also where its window is a new one
    std::tuple turn(-priority, lastDay, TimeLeft(step.offer));
    if (best != eHomeStep::Count && turn >= first) continue;
    best = eHomeStep(i);
    first = turn;
  }
  return best;
}

void OfferTurn::NoteGreeting(eDynamicEventType offer) {
  Preferences::SetInt(GREETED, TimeOnline::Today());
  Preferences::SetInt(LastDayOf(offer), TimeOnline::Today());
  isTaken = true;
}

bool OfferTurn::MayTakeAtLevel(eDynamicEventType offer) { return !isTaken && IsAskable() && !HasComeToday(offer); }
bool OfferTurn::TakeAtLevel(eDynamicEventType offer) {
  if (!MayTakeAtLevel(offer)) return false;
  Preferences::SetInt(LastDayOf(offer), TimeOnline::Today());
  return isTaken = true;
}
