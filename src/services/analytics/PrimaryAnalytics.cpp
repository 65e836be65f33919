// PrimaryAnalytics.cpp: writes events with the types of their values.
#include "services/analytics/PrimaryAnalytics.h"

#include "config/remote/ServiceAppInstance.h"
#include "engine/core/Text.h"
#include "framework/util/Utility.h"
#include "services/phone/AnalyticsService.h"

static constexpr const char* APP = "app";

void PrimaryAnalytics::Init(const std::vector<std::string>& args) {
  // TrackingManager keeps this object until the game ends, so `this` is still there when the services are ready.
  ServiceAppInstance::ChecAndTryInit(Do(AnalyticsService::I.Get(), [this] {
    AnalyticsService::I->Write(APP, "user id  " + Utility::GetUDID());
    TrackEvent("login", {});
    InitSuccess = true;
  }));
}

// The value as the service gets it, with its type.
static std::string Typed(const TrackingValue& value) {
  const TrackingValue::Any& held = value.Get();
  const bool isWhole = std::holds_alternative<int>(held) || std::holds_alternative<int64_t>(held);
  const bool isFraction = std::holds_alternative<float>(held) || std::holds_alternative<double>(held);
  if (isWhole) return value.ToText() + " (long)";
  if (isFraction) return value.ToText() + " (double)";
  return "\"" + value.ToText() + "\"";
}

void PrimaryAnalytics::TrackEvent(const std::string& eventName, const TrackingValues& parameters) {
  if (!ServiceAppInstance::HasInstance()) return;
  std::vector<std::string> texts;
  for (const auto& [key, value] : parameters) texts.push_back(key + "=" + Typed(value));
  AnalyticsService::I->Write(APP, eventName + "  " + Text::Join(texts, ", "));
}

void PrimaryAnalytics::SetUserProperty(const std::string& name, const std::string& value) {
  if (ServiceAppInstance::HasInstance()) AnalyticsService::I->Write(APP, "user property  " + name + "=\"" + value + "\"");
}
