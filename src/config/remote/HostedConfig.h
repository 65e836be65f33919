// HostedConfig.h: the service from which the game fetches its remote settings.
//
// The settings lie in three files, and each one replaces settings of those before it:
//
//   1. Services/RemoteConfig.json of the game's assets, which lists all keys
//   2. the same file of the home server. So what a designer changes there reaches all players. The game keeps the last answer, for
//      starts without a network
//   3. RemoteConfig.json in the data folder, with which a tester changes some of them on this device
//
//   {
//     "Service": "Available",                  any other word: the service is missing on this device
//     "Fetch": "Success",                      or "Pending", "Invalid", "Throttled", "Error"
//     "ThrottleEnd": "2025-03-12 12:00:00",    UTC
//     "Values": {"speed_ball": "0.8", "show_banner": true, "free_chest": {"pieces": 12}, "new_ball": null}
//   }
//
// Only the files of this device say what the service answers; of the server's file the game takes nothing but the values.
//
// A value that is null or missing counts as one that the service doesn't know. A list of texts, as in "group": ["a", "b"], is a
// trial: each game draws one of them, and keeps it. If a value turns out to be a mistake, that of the game's assets holds.
#pragma once
#include <optional>
#include <string>

#include "engine/core/DateTime.h"
#include "engine/core/Map.h"
#include "engine/routines/Routine.h"

// Where a value comes from. Static: neither the service nor SetDefaults knows the key.
enum class eConfigSource : int { Static, Remote, Default };

struct ConfigValue {
  std::string text;
  eConfigSource source = eConfigSource::Static;
};

struct ConfigFetchInfo {
  enum eStatus { Success, Failure, Pending } status = Pending;
  std::string reason;    // why it failed: "Invalid", "Throttled" or "Error"
  DateTime throttleEnd;  // If it was throttled: when the service answers again, as UTC.
  bool isServerSilent = false;  // It has succeeded, but with the server's last answer instead of a new one.
};

// Each Task ends in a later frame, as with a real service.
namespace HostedConfig {
Task<std::string> CheckDependencies();                       // Returns "Available", or what is wrong.
Task<> SetDefaults(Map<std::string, std::string> defaults);  // values for keys that the service doesn't know
Task<> Fetch();
const ConfigFetchInfo& LastFetch();
Task<> Activate();  // From now on, GetValue returns what was fetched last.
ConfigValue GetValue(const std::string& key);
std::optional<std::string> BuiltInValue(const std::string& key);  // what the game's assets say
}  // namespace HostedConfig
