// APlayerFilter.cpp: checks the language, the region, and the country of the network address, then loads the main scene.
#include "startup/APlayerFilter.h"

#include "engine/core/DeviceInfo.h"
#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/data/Json.h"
#include "engine/layouts/Scenes.h"
#include "engine/net/Http.h"
#include "engine/ui/Label.h"
#include "player/levels/TestPlay.h"

FIELDS_OF(APlayerFilter, RestrictLanguages, RestrictRegions, RestrictRegionsByIP, IPSite, timeout, mainScene, Optional(notice),
          Optional(reason))
METHODS_OF(APlayerFilter, OnQuit)

static constexpr const char *LANGUAGE = "ShutOutLanguage_Name", *REGION = "ShutOutRegion_Name";

// The field has the same name as the key in the service's answer, because Json::Read fills it by
// that name.
struct GeoReply {
  FIELDS(GeoReply)
  std::string country_code;
};
FIELDS_OF(GeoReply, country_code)

static bool ContainsAny(const std::string& code, const std::vector<std::string>& parts) {
  // A part counts wherever it stands in the code, in capitals or not: "CN" contains "cn". An empty
  // code contains no part that has letters.
  constexpr bool IGNORE_CASE = true;
  return std::ranges::any_of(parts, [&](const std::string& part) { return Text::Contains(code, part, IGNORE_CASE); });
}

// Without a notice object the refusal is only logged. The game stays shut out all the same,
// because CRCheck ends before it loads the main scene.
void APlayerFilter::Refuse(const char* term, const char* what, const std::string& code) {
  Log::Warning(std::string("the game does not start here: ") + what + " \"" + code + "\" is shut out");
  if (!notice) return;
  reason->SetTerm(term);
  notice->SetActive(true);
}

void APlayerFilter::OnQuit() { Engine::Quit(); }

void APlayerFilter::Start() {
  TestPlay::Set(false);  // A designer may have closed the window while trying a level.
  StartRoutine(CRCheck());
}

// The checks that need only the device come first and cost no waiting. Each refusal ends the
// routine, so the last line is reached only if no check has matched.
Routine APlayerFilter::CRCheck() {
  for (const std::string& language : RestrictLanguages)
    if (Text::Same(language, DeviceInfo::Language())) co_return Refuse(LANGUAGE, "the language", language);
  if (ContainsAny(DeviceInfo::Country(), RestrictRegions)) co_return Refuse(REGION, "the region", DeviceInfo::Country());

  const bool canAskForCountry = !RestrictRegionsByIP.empty() && !IPSite.empty() && DeviceInfo::Online();
  if (canAskForCountry) {
    const std::string country = co_await CountryOfAddress();
    if (ContainsAny(country, RestrictRegionsByIP)) co_return Refuse(REGION, "the network's country", country);
  }
  Scenes::LoadAsync(mainScene);
}

// Asks IPSite for the country. Returns "" if there is no usable answer: then the game may start.
Task<std::string> APlayerFilter::CountryOfAddress() {
  // The handler shares ownership of this slot, so it can still write there if the answer comes
  // after the routine has gone. The wait below can use a plain pointer, since `reply` lives as
  // long as the routine waits.
  auto reply = std::make_shared<std::optional<HttpReply>>();
  HttpRequest request;
  request.address = IPSite;
  request.timeout = timeout;
  Http::Send(request, Do(this, [reply](const HttpReply& answer) { *reply = answer; }));
  co_await Until([answer = reply.get()] { return answer->has_value(); });
  GeoReply geo;
  try {
    // Only the body decides whether the answer is usable. If it can't be read as JSON, the country
    // stays unknown and shuts nobody out.
    Json::Read((*reply)->body, geo);
  } catch (const JsonError& error) {
    Log::Info("the network's country is unknown: " + (*reply)->Outcome() + ", " + error.what());
    co_return "";
  }
  co_return geo.country_code;
}
