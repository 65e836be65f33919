// HostedConfig.h: the service that hosts the game's remote settings.
//
// On a desktop that is a file that a person can edit: Services/RemoteConfig.json of the assets, which lists all keys, with
// RemoteConfig.json in the data folder laid over it. It says what the service answers:
//
//   {
//     "Service": "Available",                  any other word: the service is missing on this device
//     "Fetch": "Success",                      or "Pending", "Invalid", "Throttled", "Error"
//     "ThrottleEnd": "2025-03-12 12:00:00",    UTC
//     "Values": {"speed_ball": "0.8", "show_banner": true, "free_chest": {"pieces": 12}, "new_ball": null}
//   }
//
// A value may be written plainly, whatever its type; one that is null or missing is not supplied.
#pragma once
#include <string>

#include "engine/core/DateTime.h"
#include "engine/core/Map.h"
#include "engine/core/Routine.h"

enum class eConfigSource : int { Static, Remote, Default };  // Static: nobody knows this key

struct ConfigValue {
  std::string text;
  eConfigSource source = eConfigSource::Static;
};

struct ConfigFetchInfo {
  enum eStatus { Success, Failure, Pending } status = Pending;
  std::string reason;    // of a failure: "Invalid", "Throttled" or "Error"
  DateTime throttleEnd;  // UTC
};

// Every answer comes in a later frame.
namespace HostedConfig {
Task<std::string> CheckDependencies();  // "Available", or what is wrong
Task<> SetDefaults(Map<std::string, std::string> defaults);
Task<> Fetch();
const ConfigFetchInfo& LastFetch();
Task<> Activate();  // what was fetched last holds from now on
ConfigValue GetValue(const std::string& key);
}  // namespace HostedConfig
