// LocalAnalytics.cpp: sends events as JSON to the developers' server.
#include "services/analytics/LocalAnalytics.h"

#include "engine/core/DeviceInfo.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/data/Json.h"
#include "engine/net/Http.h"
#include "framework/core/Developer.h"
#include "framework/util/Utility.h"
#include "services/phone/AnalyticsService.h"

// Queues events while a developer's device is in the set network, and posts them one at a time.
// Init decides by the device's addresses whether the service is on. TrackEvent then appends to
// currentStack, and CRPostEventThread sends from its front, so events arrive in the order they
// happened.
static constexpr int MOST_ERRORS_IN_A_ROW = 10;

void LocalAnalytics::Init(const std::vector<std::string>& args) {
  if (!Developer::On) return;
  if (const char* subnet = std::getenv("ROLLIX_TRACKING_SUBNET")) ServerPrefix = subnet;
  if (const char* server = std::getenv("ROLLIX_TRACKING_SERVER")) ServerPostLink = server;
  if (ServerPrefix.empty()) return;
  // One matching address is enough, since a device may have several.
  for (const std::string& address : DeviceInfo::LocalAddresses()) InitSuccess |= IsInside(address, ServerPrefix);
}

void LocalAnalytics::TrackEvent(const std::string& eventName, const TrackingValues& parameters) {
  if (!InitSuccess) return;
  currentStack.push_back({eventName, parameters});
  // The number goes into the queued copy, so the caller's parameters stay as they were.
  currentStack.back().data.Set("eventCount", eventCount++);
}

std::string LocalAnalytics::BodyOf(const LocalEventData& event, const std::string& deviceId) const {
  std::vector<std::string> values;
  for (const auto& [key, value] : event.data) values.push_back(Json::Write(key) + ":" + value.ToJson());
  return "{\"bundleId\":" + Json::Write(DeviceInfo::AppId()) + ",\"appVersion\":" + Json::Write(DeviceInfo::AppVersion()) +
         ",\"idfa\":" + Json::Write(deviceId) + ",\"eventName\":" + Json::Write(event.name) + ",\"params\":{" +
         Text::Join(values, ",") + "}}";
}

Routine LocalAnalytics::CRPostEventThread() {
  std::string deviceId = Utility::GetAndroidAdvertiserId();
  int errors = 0;
  while (true) {
    if (currentStack.empty()) {
      co_await RealSeconds(1);
      continue;
    }
    HttpRequest request;
    request.address = ServerPostLink;
    request.method = "POST";
    request.headers.Set("Content-Type", "application/json");
    request.body = BodyOf(currentStack.front(), deviceId);
    // The callback shares ownership of the status, so a late reply still has a place to write to
    // if this routine has ended.
    auto status = std::make_shared<std::optional<int>>();
    Http::Send(request, Do(AnalyticsService::I.Get(), [status](const HttpReply& reply) { *status = reply.status; }));
    co_await Until([answer = status.get()] { return answer->has_value(); });
    const bool isSent = **status >= 200 && **status < 300;
    if (isSent) {
      // An event leaves the queue only after a 2xx status. After a failure the same one is sent
      // again, and later ones wait behind it.
      currentStack.pop_front();
      errors = 0;
      co_await NextFrame();
      continue;
    }
    errors++;
    if (errors >= MOST_ERRORS_IN_A_ROW) break;
    co_await RealSeconds(1);
  }
  Log::Info("statistics go to " + ServerPostLink + " no more, since it hasn't taken any for a while");
  // From here TrackEvent drops events, so the cleared queue can't grow again with nobody to empty
  // it.
  InitSuccess = false;
  currentStack.clear();
}
