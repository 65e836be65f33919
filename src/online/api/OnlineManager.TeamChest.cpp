// OnlineManager.TeamChest.cpp: asks the server about the events in which a team fills a chest, and about the league of these
// chests.
#include "online/api/OnlineManager.h"

#include "liveops/calendar/DynamicEventManager.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "online/api/ClaimedGifts.h"
#include "services/messages/TeamChestRecords.h"

// Asks the server about the team chest events and hands the replies to the caller; none of them is
// kept in the reply cache here. Requests about an event first look up the origin id of the running
// one and give nullopt, without any request, when there is none. The two league requests share one
// template and differ only in the reply type, which also names the leaderboard. League gifts come
// from the player's general gift list and are filtered on the device.
static constexpr const char* GET_EVENT_LEADER_BOARD_API = "/event/leaderboard?id={0}&type={1}&lbname={2}";
static constexpr const char* GET_TEAM_CHEST_INFO_API = "/api/team/chestInfo?id={0}";
static constexpr const char* GET_TEAM_CHEST_GIFT_API = "/api/team/chestGift";
static constexpr const char* GET_GIFT_API = "/api/user/gift";

// The id by which the server knows the running event; "" if none runs. All windows of an event share it, and so its
// standings.
static std::string OriginId(eDynamicEventType type) {
  // An event without EventInfo counts as not running, so callers only have to test for an empty
  // id.
  const BaseDynamicEvent* event = DynamicEventManager::GetBaseEvent(type);
  return event && event->EventInfo ? event->EventInfo->GetOriginId() : "";
}

Task<std::optional<ConfigEventTeamChestRecord>> OnlineManager::GetTeamChestInfoOnline() {
  std::string id = OriginId(eDynamicEventType::TeamChest);
  if (id.empty()) co_return std::nullopt;
  std::string url = GetGameURL(GET_TEAM_CHEST_INFO_API, {id});
  std::optional<ConfigEventTeamChestRecord> reply = co_await Fetch<ConfigEventTeamChestRecord>(url);
  co_return reply;
}

Task<std::optional<ConfigEventTeamChestGiftCode>> OnlineManager::GetTeamChestGift() {
  std::string url = GetGameURL(GET_TEAM_CHEST_GIFT_API);
  std::optional<ConfigEventTeamChestGiftCode> reply = co_await Fetch<ConfigEventTeamChestGiftCode>(url);
  // Not awaited: the caller gets its reply without waiting for the gift list.
  if (reply) UpdateGiftData();
  co_return reply;
}

template <class T>
Task<std::optional<T>> OnlineManager::GetTeamChestLeague() {
  std::string id = OriginId(eDynamicEventType::TeamChestLeague);
  if (id.empty()) co_return std::nullopt;
  std::string url = GetGameURL(GET_EVENT_LEADER_BOARD_API, {id, NameOf(eDynamicEventType::TeamChestLeague), T::lbname});
  std::optional<T> reply = co_await Ask<T>("GET", url);
  // A refusal becomes nullopt, except the one that says the league doesn't exist. That one is
  // passed on, so the caller can tell it from a failed request.
  if (reply && !reply->IsSuccess() && !reply->IsTeamChestLeagueNotExist()) reply.reset();
  co_return reply;
}
Task<std::optional<ConfigTeamChestLeagueMyTeamRecord>> OnlineManager::GetTeamChestLeagueMyTeamInfo() {
  return GetTeamChestLeague<ConfigTeamChestLeagueMyTeamRecord>();
}
Task<std::optional<ConfigTeamChestLeagueRankingRecord>> OnlineManager::GetTeamChestLeagueRankingInfo() {
  return GetTeamChestLeague<ConfigTeamChestLeagueRankingRecord>();
}

Task<std::optional<std::vector<OnlineGiftInfo>>> OnlineManager::GetTeamChestLeagueGiftInfo() {
  std::optional<OnlineGiftData> reply = co_await Fetch<OnlineGiftData>(GetGameURL(GET_GIFT_API));
  if (!reply) co_return std::nullopt;
  // The server may still list a gift that ClaimedGifts already holds, so it is dropped here. If
  // nothing remains, the caller gets an empty list; nullopt means that there was no reply.
  std::erase_if(reply->data, [](const OnlineGiftInfo& gift) {
    const bool isOfLeague = gift.GetGiftType() == eOnlineGiftType::TeamChestLeague;
    return !isOfLeague || ClaimedGifts::I->Has(gift.giftId);
  });
  co_return reply->data;
}
