// HostedConfig.cpp: plays the service of remote settings with two files.
#include "config/remote/HostedConfig.h"

#include <nlohmann/json.hpp>

#include "config/remote/SettingFaults.h"
#include "engine/core/Log.h"
#include "engine/data/Resources.h"
#include "engine/files/Files.h"

using JsonValue = nlohmann::ordered_json;

static Map<std::string, std::string> defaults, fetched, active;
static ConfigFetchInfo lastFetch;

static std::string TextOf(const JsonValue& value) { return value.is_string() ? value.get<std::string>() : value.dump(); }

static JsonValue Parse(const std::string& text) {
  // Values are read by functions that call themselves for each level, so a file that is too deep would end the game.
  constexpr int MOST_LEVELS = 100;
  auto checkDepth = [](int depth, JsonValue::parse_event_t, JsonValue&) {
    if (depth > MOST_LEVELS) throw std::runtime_error("values lie too deep in each other");
    return true;
  };
  constexpr bool THROWS = true, IGNORES_COMMENTS = true;
  return text.empty() ? JsonValue::object() : JsonValue::parse(text, checkDepth, THROWS, IGNORES_COMMENTS);
}

// Reads both files anew each time, since a tester may have changed them. Throws if one is broken.
static JsonValue ReadFile() {
  JsonValue file = Parse(Resources::Read("Services/RemoteConfig", ".json"));
  const std::string testersFile = Files::DataFolder() + "RemoteConfig.json";
  if (Files::Exists(testersFile)) file.merge_patch(Parse(Files::Read(testersFile).value_or("")));
  return file;
}

// A broken file counts as a fetch that fails, not as a missing service.
static std::string ServiceStatus() {
  try {
    return ReadFile().value("Service", "Available");
  } catch (const std::exception&) {
    return "Available";
  }
}

static void FetchFrom(const JsonValue& file) {
  std::string answer = file.value("Fetch", "Success");
  if (answer == "Pending") {
    lastFetch = {ConfigFetchInfo::Pending, "", {}};
  } else if (answer == "Success") {
    fetched.Clear();
    JsonValue values = file.value("Values", JsonValue::object());
    for (const auto& [key, value] : values.items())
      if (!value.is_null()) fetched.Set(key, TextOf(value));
    lastFetch = {ConfigFetchInfo::Success, "", {}};
  } else {
    DateTime end = DateTime::Parse(file.value("ThrottleEnd", "")).value_or(DateTime::UtcNow());
    lastFetch = {ConfigFetchInfo::Failure, answer, end};
  }
}

Task<std::string> HostedConfig::CheckDependencies() {
  co_await NextFrame();
  co_return ServiceStatus();
}

Task<> HostedConfig::SetDefaults(Map<std::string, std::string> values) {
  co_await NextFrame();
  defaults = std::move(values);
}

Task<> HostedConfig::Fetch() {
  co_await NextFrame();
  try {
    FetchFrom(ReadFile());
  } catch (const std::exception& error) {
    Log::Error(std::string("Remote settings can't be read: ") + error.what());
    lastFetch = {ConfigFetchInfo::Failure, "Error", {}};
  }
}

const ConfigFetchInfo& HostedConfig::LastFetch() { return lastFetch; }

Task<> HostedConfig::Activate() {
  co_await NextFrame();
  active = fetched;
}

ConfigValue HostedConfig::GetValue(const std::string& key) {
  if (SettingFaults::onAsked) SettingFaults::onAsked(key);
  if (const std::string* value = active.Find(key)) return {*value, eConfigSource::Remote};
  if (const std::string* value = defaults.Find(key)) return {*value, eConfigSource::Default};
  return {};
}
