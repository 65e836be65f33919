// ServerCalendar.cpp: asks the server for the calendar of events.
#include "liveops/calendar/ServerCalendar.h"

#include "liveops/calendar/DynamicEventData.h"
#include "liveops/calendar/ServerLists.h"
#include "online/accounts/AuthenManager.h"
#include "services/server/TimeOnline.h"

static constexpr const char* GET_EVENT_LIST_API = "/eventlist?clientVer={0}&country={1}";
static constexpr double SECONDS_BETWEEN_QUESTIONS = 10;

Task<bool> ServerCalendar::Download() {
  const LatestCall::Turn turn = asking.Begin();
  co_await Until([] { return AuthenManager::IsAuthenedGuest(); });
  while (!turn.IsOver()) {
    const std::string text = co_await ServerLists::Ask(eOnlineDomainKey::EVENT_DOMAIN, GET_EVENT_LIST_API);
    // If the player has signed in anew meanwhile, this may be the calendar of somebody else.
    if (turn.IsOver()) co_return false;
    std::optional<DynamicEventData> calendar = ReadReply<DynamicEventData>(text);
    if (calendar && calendar->IsSuccess()) {
      // The days of events are compared with the server's time, whatever the device's clock says.
      if (calendar->serverTime > 0) TimeOnline::UpdateServerTime(calendar->serverTime);
      allEventCache = std::move(calendar->data);
      allTagCache = std::move(calendar->tags);
      hasCalendar = true;
      co_return true;
    }
    if (calendar) calendar->CheckServerStatus();
    co_await RealSeconds(SECONDS_BETWEEN_QUESTIONS);
  }
  co_return false;
}

void ServerCalendar::Restart() {
  asking.End();
  hasCalendar = false;
}
