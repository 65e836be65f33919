// HomeCheck.cpp: goes through the coming year, and counts the buttons at home on each day.
#include "support/HomeCheck.h"

#include <algorithm>
#include <set>

#include "calendar/Calendar.h"
#include "engine/core/DateTime.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/data/Resources.h"
#include "engine/layouts/Layouts.h"
#include "liveops/BaseDynamicEvent.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "menus/eventbase/ButtonMainBase.h"
#include "offers/piggybank/PiggyBankManager.h"
#include "player/GameData.h"
#include "support/Bed.h"

namespace {
constexpr int ROOM = 16;  // Buttons that fit on a usual phone. Others are folded away.
constexpr int64_t DAY = DateTime::SECONDS_PER_DAY;

// Shows the game each day of the coming year. The game's clock doesn't move. Instead, the dates of the events are moved to the
// game's day.
class Year {
 public:
  Year(const home::Calendar& calendar, const std::map<std::string, DynamicEventInfo>& events) : calendar(calendar), events(events) {
    for (const auto& [id, info] : events) {
      types.insert(info.type);
      if (info.toDate == 0) Apply(id, info);  // This event is always on.
    }
    PiggyBankManager::I->ActiveEventPiggyBanks();
  }

  void Show(int day) {
    newest = {};
    for (const std::string& type : types) {
      home::Running running = calendar.Find(type, DateTime::UnixNow() + day * DAY);
      if (running.id.empty()) {
        if (applied.contains(type)) SetDays(type, 0, 1);
        continue;
      }
      std::string id = running.line["id"];
      auto info = events.find(id);
      if (info == events.end()) continue;
      if (auto known = applied.find(type); known == applied.end() || known->second != id) Apply(id, info->second);
      SetDays(type, running.from - day * DAY, running.to - day * DAY);
      if (running.from > newest.from) newest = running;
    }
  }

  static int CountButtons() {
    return int(std::ranges::count_if(Resources::Names("UI/HomeButtons/", ".xml"), [](const std::string& name) {
      const auto* button = Layouts::Load(name)->Get<ButtonMainBase>();
      return button->place == eHomePlace::Side && button->CanShow();
    }));
  }

  home::Running newest;  // The event that began last, of those that end.

 private:
  static BaseDynamicEvent& EventOf(const std::string& type) { return *BaseDynamicEvent::Find(*Parse<eDynamicEventType>(type)); }

  void Apply(const std::string& id, const DynamicEventInfo& info) {
    BaseDynamicEvent& event = EventOf(info.type);
    if (info.toDate > 0) applied[info.type] = id;
    event.ApplyEventInfo(info, false);
    event.BeginAnew();
    event.HandleIfNewEvent();
    if (event.TakeSettings()) event.OnSuccessDownload();
    for (int frames = 0; frames < 200 && !event.HasDataDLC(); frames++) Bed::Frames();  // Until the game has its pictures.
  }

  void SetDays(const std::string& type, int64_t from, int64_t to) {
    BaseDynamicEvent& event = EventOf(type);
    event.EventInfo->fromDate = from;
    event.EventInfo->toDate = to;
    event.CheckAvailable();
  }

  const home::Calendar& calendar;
  const std::map<std::string, DynamicEventInfo>& events;
  std::set<std::string> types;
  std::map<std::string, std::string> applied;  // For each type of event, the line of the calendar that was on last.
};
}  // namespace

std::vector<ContentFault> CheckHome(const home::Calendar& calendar, const std::map<std::string, DynamicEventInfo>& events,
                                    const std::function<size_t(const std::string& id)>& lineOf) {
  constexpr int EVERYTHING = 1000;
  GameData::I->SetMaxLevelPlayed(EVERYTHING);
  Year year(calendar, events);
  struct Crowd {
    int days = 0, most = 0;
    int64_t first = 0;
  };
  std::map<std::string, Crowd> crowds;  // By the line of the calendar that began last.
  for (int day = 0; day < 365; day++) {
    year.Show(day);
    int count = Year::CountButtons();
    if (count <= ROOM) continue;
    Crowd& crowd = crowds[year.newest.id.empty() ? "" : year.newest.line["id"]];
    crowd.most = std::max(crowd.most, count);
    if (crowd.days++ == 0) crowd.first = DateTime::UnixNow() + day * DAY;
  }
  Log::Clear();  // Errors of events whose faults are reported elsewhere.
  std::vector<ContentFault> faults;
  for (const auto& [id, crowd] : crowds)
    faults.push_back({"server/content/events.json", lineOf(id),
                      Text::Format("with it the home has up to {0} buttons, and room for {1}. Some fold away from {2} on; days of "
                                   "the coming year: {3}",
                                   crowd.most, ROOM, DateTime(crowd.first * DateTime::SECOND).Format("yyyy-MM-dd"), crowd.days),
                      true});
  return faults;
}
