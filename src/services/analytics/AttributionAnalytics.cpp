// AttributionAnalytics.cpp: writes the events of the service, and remembers the campaign that brought the player.
#include "services/analytics/AttributionAnalytics.h"

#include <algorithm>
#include <cctype>

#include "engine/core/DeviceInfo.h"
#include "engine/core/Text.h"
#include "engine/data/Json.h"
#include "engine/data/Resources.h"
#include "engine/files/Preferences.h"
#include "framework/core/FrameworkGlobalConfig.h"
#include "framework/util/HandleRating.h"
#include "framework/util/Utility.h"
#include "services/phone/AnalyticsService.h"

FIELDS_OF(AttributionData, adgroup_id, af_adgroup_id, adset, af_adset, adset_id, af_adset_id, af_siteid, af_status, af_sub1,
          af_sub2, af_sub3, af_sub4, af_sub5, agency, c, campaign, campaign_id, af_c_id, click_time, http_referrer, install_time,
          is_first_launch, media_source, retargeting_conversion_type, ad, af_ad, af_ad_id, af_ad_type, af_channel, channel,
          af_click_lookback, af_cost_currency, cost_currency)

static constexpr const char *SERVICE = "attribution", *CAMPAIGN = "EVENT_CAMPAIGN_ID";

void AttributionAnalytics::Init(const std::vector<std::string>& args) {
  InitSuccess = args.size() == 2 && !args[0].empty() && !args[1].empty();
  if (InitSuccess) AnalyticsService::I->Write(SERVICE, "store  " + FrameworkGlobalConfig::I->androidAFStore);
}

// With a device id of "x1" the player is "af-x1".
std::string AttributionAnalytics::UDID() const { return InitSuccess ? "af-" + Utility::GetUDID() : ""; }

// InitSuccess isn't checked here, so events reach the log even while the service is off. A
// level_end whose level is 12 is written as level_end, two spaces, and level="12". Further pairs
// follow after a comma.
void AttributionAnalytics::TrackEvent(const std::string& eventName, const TrackingValues& parameters) {
  std::vector<std::string> texts;
  for (const auto& [key, value] : parameters) texts.push_back(key + "=\"" + value.ToText() + "\"");
  AnalyticsService::I->Write(SERVICE, eventName + "  " + Text::Join(texts, ", "));
}

// Text that can't be read ends the work here: nothing is saved and no listener is called. The
// campaign is saved before EventOnAppResume is raised, so a listener that asks Campaign() already
// gets the new one. Data without a campaign leaves the saved one as it was.
void AttributionAnalytics::OnConversionData(const std::string& json) {
  AttributionData data;
  if (!Guarded("conversion data", [&] { Json::Read(json, data); })) return;
  if (!data.Campaign().empty()) Preferences::SetText(CAMPAIGN, data.Campaign());
  EventOnAppResume(data, "");
}

std::string AttributionAnalytics::Campaign() { return Preferences::GetText(CAMPAIGN); }

std::string AttributionAnalytics::GetConversionData() { return Preferences::GetText("AF_CONVERSION_DATA"); }

void AttributionAnalytics::CrossPromotionImpression(const std::string& appId, const std::string& campaign) {
  AnalyticsService::I->Write(SERVICE, "cross-promotion impression  " + appId + ", " + campaign);
}

// The tap is logged before the id is checked, so a refused id still leaves its line in the log.
void AttributionAnalytics::OpenStore(const std::string& appId, const std::string& campaign) {
  AnalyticsService::I->Write(SERVICE, "cross-promotion click  " + appId + ", " + campaign);
  // The id comes from outside, and becomes a part of an address.
  auto isPlain = [](char c) { return std::isalnum(uint8_t(c)) || c == '.' || c == '_'; };
  // all_of is true for an empty text, so emptiness needs its own test. "my.game_2" opens the
  // store, while "my/game" doesn't.
  const bool isAppId = !appId.empty() && std::ranges::all_of(appId, isPlain);
  if (isAppId) HandleRating::LinkToStore(appId);
}
