#include "services/analytics/PrimaryAnalytics.h"

#include "config/remote/ServiceAppInstance.h"
#include "engine/core/Text.h"
#include "framework/util/Utility.h"
#include "services/phone/AnalyticsService.h"

static constexpr const char* APP = "app";

void PrimaryAnalytics::Init(const std::vector<std::string>& args) {
  ServiceAppInstance::ChecAndTryInit(Do(AnalyticsService::I.Get(), [this] {  // lives as long as the game
    AnalyticsService::I->Write(APP, "user id  " + Utility::GetUDID());
    TrackEvent("login", {});
    InitSuccess = true;
  }));
}

void PrimaryAnalytics::TrackEvent(const std::string& eventName, const TrackingValues& parameters) {
  if (!ServiceAppInstance::HasInstance()) return;
  std::vector<std::string> typed;
  for (const auto& [key, value] : parameters) {
    bool whole = std::holds_alternative<int>(value.Get()) || std::holds_alternative<int64_t>(value.Get());
    bool part = std::holds_alternative<float>(value.Get()) || std::holds_alternative<double>(value.Get());
    typed.push_back(key + "=" +
                    (whole  ? value.ToText() + " (long)"
                     : part ? value.ToText() + " (double)"
                            : "\"" + value.ToText() + "\""));
  }
  AnalyticsService::I->Write(APP, eventName + "  " + Text::Join(typed, ", "));
}

void PrimaryAnalytics::SetUserProperty(const std::string& name, const std::string& value) {
  if (ServiceAppInstance::HasInstance()) AnalyticsService::I->Write(APP, "user property  " + name + "=\"" + value + "\"");
}
