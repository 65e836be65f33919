// HostedConfig.cpp: asks the home server for its settings, and lays the files over each other.
#include "config/remote/HostedConfig.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "config/remote/SettingFaults.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/data/Resources.h"
#include "engine/files/Files.h"
#include "engine/files/Preferences.h"
#include "services/server/OnlineConfig.h"
#include "services/server/UWRManager.h"

using JsonValue = nlohmann::ordered_json;

static Map<std::string, std::string> defaults, fetched, active;
static ConfigFetchInfo lastFetch;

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

// ---- The home server

static constexpr const char* LAST_ANSWER = "remote_settings";  // a preference

static std::optional<JsonValue> ValuesIn(const std::string& answer) {
  try {
    const JsonValue values = Parse(answer).value("Values", JsonValue());
    return values.is_object() ? std::optional(values) : std::nullopt;
  } catch (const std::exception& error) {
    Log::Info(std::string("The server's remote settings can't be read: ") + error.what());  // Perhaps it is a hotel's log-in page.
    return std::nullopt;
  }
}

// Returns whether the server has answered. Its answer takes the place of the last one, even if that came from another server.
static Task<bool> AskServer() {
  constexpr int NOT_FOUND = 404;  // Servers from before 2 January 2027 don't send any.
  const std::string address = OnlineConfig::GetFolderURL(eOnlineFolderKey::REMOTE_CONFIG);
  const UWRReply reply = co_await UWRManager::I->Send("GET", address, "", {.retryCount = 0});
  const bool isOlderServer = reply.status == NOT_FOUND;
  const bool isAnswer = isOlderServer || (reply && ValuesIn(reply.text));
  if (isAnswer) Preferences::SetText(LAST_ANSWER, isOlderServer ? "" : reply.text);
  co_return isAnswer;
}

// ---- All files together

// Reads the files of this device anew each time, since a tester may have changed them. Throws if one is broken.
static JsonValue ReadFile() {
  JsonValue file = Parse(Resources::Read("Services/RemoteConfig", ".json"));
  const std::optional<JsonValue> sent = ValuesIn(Preferences::GetText(LAST_ANSWER));
  if (sent)
    for (const auto& [key, value] : sent->items()) file["Values"][key] = value;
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

static bool IsTrial(const JsonValue& value) {
  return value.is_array() && !value.empty() && std::ranges::all_of(value, [](const JsonValue& each) { return each.is_string(); });
}

// The player stays in the group that was drawn first, as long as the trial has it.
static std::string GroupIn(const std::string& trial, const JsonValue& groups) {
  const std::string preference = "remote_group_" + trial;
  const std::string known = Preferences::GetText(preference);
  if (std::ranges::count(groups, JsonValue(known)) > 0) return known;
  const std::string drawn = Random::Game().Pick(groups).get<std::string>();
  Preferences::SetText(preference, drawn);
  return drawn;
}

static std::string TextOf(const std::string& key, const JsonValue& value) {
  if (IsTrial(value)) return GroupIn(key, value);
  return value.is_string() ? value.get<std::string>() : value.dump();
}

static void FetchFrom(const JsonValue& file) {
  std::string answer = file.value("Fetch", "Success");
  if (answer == "Pending") {
    lastFetch = {ConfigFetchInfo::Pending, "", {}};
  } else if (answer == "Success") {
    fetched.Clear();
    JsonValue values = file.value("Values", JsonValue::object());
    for (const auto& [key, value] : values.items())
      if (!value.is_null()) fetched.Set(key, TextOf(key, value));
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
  const bool isAnswered = co_await AskServer();
  co_await NextFrame();
  try {
    FetchFrom(ReadFile());
    lastFetch.isServerSilent = !isAnswered;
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

std::optional<std::string> HostedConfig::BuiltInValue(const std::string& key) {
  try {
    const JsonValue values = Parse(Resources::Read("Services/RemoteConfig", ".json")).value("Values", JsonValue::object());
    const JsonValue value = values.value(key, JsonValue());
    return value.is_null() ? std::nullopt : std::optional(TextOf(key, value));
  } catch (const std::exception&) {
    return std::nullopt;  // Fetch has reported what is wrong with the file.
  }
}

ConfigValue HostedConfig::GetValue(const std::string& key) {
  if (SettingFaults::onAsked) SettingFaults::onAsked(key);
  if (const std::string* value = active.Find(key)) return {*value, eConfigSource::Remote};
  if (const std::string* value = defaults.Find(key)) return {*value, eConfigSource::Default};
  return {};
}
