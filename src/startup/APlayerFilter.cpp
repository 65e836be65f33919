#include "startup/APlayerFilter.h"

#include "engine/core/DeviceInfo.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/data/Json.h"
#include "engine/data/Scenes.h"
#include "engine/net/Http.h"
#include "player/TestPlay.h"

FIELDS_OF(APlayerFilter, RestrictLanguages, RestrictRegions, RestrictRegionsByIP, IPSite, timeout, mainScene)

struct GeoReply {
  FIELDS(GeoReply)
  std::string country_code;
};
FIELDS_OF(GeoReply, country_code)

static bool HoldsOne(const std::string& code, const std::vector<std::string>& parts) {
  return std::any_of(parts.begin(), parts.end(), [&](const std::string& part) { return Text::Contains(code, part, true); });
}

static void Refuse(const char* what, const std::string& code) {
  Log::Warning(std::string("the game does not start here: ") + what + " \"" + code + "\" is shut out");
}

void APlayerFilter::Start() {
  TestPlay::Set(false);  // a test play may have been left by closing the window
  StartRoutine(CRCheck());
}

Routine APlayerFilter::CRCheck() {
  for (const std::string& language : RestrictLanguages)
    if (Text::Same(language, DeviceInfo::Language())) co_return Refuse("the language", language);
  if (HoldsOne(DeviceInfo::Country(), RestrictRegions)) co_return Refuse("the region", DeviceInfo::Country());

  if (!RestrictRegionsByIP.empty() && !IPSite.empty() && DeviceInfo::Online()) {
    auto reply = std::make_shared<std::optional<HttpReply>>();
    HttpRequest request;
    request.address = IPSite;
    request.timeout = timeout;
    Http::Send(request, Do(this, [reply](const HttpReply& answer) { *reply = answer; }));
    co_await Until([answer = reply.get()] { return answer->has_value(); });
    GeoReply geo;
    try {
      Json::Read((*reply)->body, geo);
    } catch (const JsonError&) {  // whoever can't be placed may play
    }
    if (HoldsOne(geo.country_code, RestrictRegionsByIP)) co_return Refuse("the network's country", geo.country_code);
  }
  Scenes::LoadAsync(mainScene);
}
