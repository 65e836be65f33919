// CheatServerTimeController.cpp: shifts the game's online clock, and shows when the chosen event runs.
#include "tools/cheats/CheatServerTimeController.h"

#include "engine/core/Clock.h"
#include "engine/core/Text.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/InputField.h"
#include "liveops/calendar/DynamicEventManager.h"
#include "liveops/rules/DefaultLiveOpsManager.h"
#include "online/accounts/AuthenManager.h"
#include "online/api/OnlineManager.h"
#include "services/server/TimeOnline.h"

// Two amounts of hours are at work here: the shift in force, which OnlineManager holds, and
// cheatAddHourValue, which is chosen but not yet applied. OnShift gathers the second, OnApply adds
// it to the first, and Init drops it. GoTo skips the choosing and works out the shift from the
// dates of the chosen event. Every change of the shift in force goes through SetShift. Meanwhile
// Update redraws the clock, and now and then the line about the event.
FIELDS_OF(CheatServerTimeController, txtTimeServer, btnApplyTime, events, textEvent, textView)
METHODS_OF(CheatServerTimeController, OnShift, OnApply, OnReset, OnEventBegin, OnEventEnd, OnView)

static void SetShift(float hours) {
  // This replaces the whole shift, so a caller that wants to move on from the present one must add
  // CheatAddHour() itself. The shift is set before the sign-in starts again, so that it is already
  // in place by then.
  OnlineManager::I->SetCheatAddHour(hours);
  AuthenManager::I->RestartAuthentication();
}

void CheatServerTimeController::Awake() {
  std::vector<std::string> names;
  for (const BaseDynamicEvent* event : DynamicEventManager::I->GetListBaseEvent()) names.push_back(NameOf(event->EventType()));
  std::ranges::sort(names);
  events->SetOptions(names);
  textView->SetActive(false);
}

// CheatMenu also calls this whenever its page changes, so hours that were chosen but not applied
// are lost then.
void CheatServerTimeController::Init() {
  btnApplyTime->SetInteractable(false);
  cheatAddHourValue = 0;
}

void CheatServerTimeController::Update() {
  int64_t seconds = TimeOnline::WallClock() + int64_t(cheatAddHourValue * 3600);
  txtTimeServer->SetText(DateTime::FromSeconds(double(seconds)).Format("dd-MM-yyyy HH:mm:ss"));
  constexpr double PAUSE = 0.5;
  if (Clock::RealTime() - lookedAt > PAUSE) ShowEvent();
}

void CheatServerTimeController::OnShift(int minutes) {
  // Dividing as float keeps parts of an hour: 90 minutes add 1.5, which Update shows as 5400
  // seconds ahead, and -30 minutes take off 0.5.
  cheatAddHourValue += float(minutes) / 60;
  btnApplyTime->SetInteractable(true);
}

void CheatServerTimeController::OnApply() {
  // With 24 hours in force and 1.5 chosen, the new shift is 25.5. Init then clears the choice, or
  // a second click would add the 1.5 again.
  SetShift(OnlineManager::I->CheatAddHour() + cheatAddHourValue);
  Init();
}

void CheatServerTimeController::OnReset() { SetShift(0); }

// ---- Events

eDynamicEventType CheatServerTimeController::Chosen() const {
  // The options were made with NameOf from the event types, so Parse turns the chosen name back
  // into its type. Sorting them does no harm, because the name counts and not its position.
  return Parse<eDynamicEventType>(events->options.at(size_t(events->value))).value_or(eDynamicEventType());
}

void CheatServerTimeController::ShowEvent() {
  lookedAt = Clock::RealTime();
  const BaseDynamicEvent* event = DynamicEventManager::GetBaseEvent(Chosen());
  const DynamicEventInfo* window = DynamicEventManager::CheatWindow(Chosen());
  std::string text;
  if (event && event->IsAvailable()) text = "Runs";
  else if (event) text = event->IsUnlocked() ? "Doesn't run" : "Locked at this level";
  auto day = [](int64_t time) { return DateTime::FromSeconds(double(time)).Format("dd-MM HH:mm"); };
  if (!window) text += ", not in the calendar";
  else if (window->FromDate() > 0) text += Text::Format(", {0} to {1}", day(window->FromDate()), day(window->ToDate()));
  else text += ", always on";
  textEvent->SetText(text);
}

void CheatServerTimeController::GoTo(eMoment moment) {
  constexpr int64_t AFTER_BEGIN = 60, AFTER_END = 5;  // Seconds.
  const DynamicEventInfo* window = DynamicEventManager::CheatWindow(Chosen());
  // An event without a begin date is always on, so there is no moment to go to.
  if (!window || window->FromDate() <= 0) return;
  const int64_t goal = moment == eMoment::Begin ? window->FromDate() + AFTER_BEGIN : window->ToDate() + AFTER_END;
  // The way is counted from the event's own present time. If it begins in 7200 seconds, the goal
  // is 7260 seconds away, and about 2.02 hours are added to the shift. For a moment in the past
  // the number is negative, and the clock goes back.
  const int64_t seconds = goal - window->Now();
  SetShift(OnlineManager::I->CheatAddHour() + float(seconds) / 3600);
  Init();
}

// The developers' views name colors by words. Labels need them as numbers, in shades that are readable on the panel.
static std::string Readable(std::string text) {
  static constexpr std::pair<const char*, const char*> colours[] = {
      {"cyan", "#6FE0E8"},   {"yellow", "#FFD84A"}, {"orange", "#FFA04A"}, {"lime", "#8CE04A"},
      {"purple", "#C08CFF"}, {"teal", "#4ABFA8"},   {"red", "#F66565"}};
  // The signs around the name limit this to tags: "=red>" changes, while the word "red" in plain
  // text stays.
  for (const auto& [name, value] : colours)
    text = Text::Replace(text, std::string("=") + name + ">", std::string("=") + value + ">");
  return text;
}

void CheatServerTimeController::OnView(const std::string& which) {
  static const Map<std::string, std::string (*)(const std::string&)> views = {
      {"status", [](const std::string&) { return DynamicEventManager::CheatShowEventStatus(); }},
      {"player",
       [](const std::string&) {
    return DefaultLiveOpsManager::I->GetSegmentInfo() + "\n" + DefaultLiveOpsManager::I->GetStatInfo();
  }},
      {"record", &DynamicEventManager::CheatShowEventInfo},
      {"table", &DynamicEventManager::CheatShowEventConfig},
      {"progress", &DynamicEventManager::CheatShowEventProgress}};
  const bool isAboutAllEvents = which == "status" || which == "player";
  // These two views don't depend on the chosen event, so its name is left out. A second click then
  // hides them even if another event was chosen in between, whereas "progress" shows the new
  // event's text instead.
  const std::string kind = isAboutAllEvents ? "" : NameOf(Chosen());
  const std::string asked = which + kind;
  // The name alone isn't enough, since view keeps its value after the text was hidden. Without the
  // look at ActiveSelf, a third click wouldn't show it again.
  bool isShown = textView->object->ActiveSelf() && view == asked;
  view = asked;
  textView->SetActive(!isShown);
  std::string text = views.At(which)(kind);
  textView->SetText(text.empty() ? "Nothing is known of it" : Readable(text));
}
