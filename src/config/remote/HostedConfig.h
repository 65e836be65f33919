// HostedConfig.h: the service from which the game fetches its remote settings.
//
// On a desktop a file plays this service: Services/RemoteConfig.json of the assets, which lists all keys. A tester can change
// some of them in a file RemoteConfig.json in the data folder. The file says what the service answers:
//
//   {
//     "Service": "Available",                  any other word: the service is missing on this device
//     "Fetch": "Success",                      or "Pending", "Invalid", "Throttled", "Error"
//     "ThrottleEnd": "2025-03-12 12:00:00",    UTC
//     "Values": {"speed_ball": "0.8", "show_banner": true, "free_chest": {"pieces": 12}, "new_ball": null}
//   }
//
// A value that is null or missing counts as one that the service doesn't know.
#pragma once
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
};

// Each Task ends in a later frame, as with a real service.
namespace HostedConfig {
Task<std::string> CheckDependencies();                       // Returns "Available", or what is wrong.
Task<> SetDefaults(Map<std::string, std::string> defaults);  // values for keys that the service doesn't know
Task<> Fetch();
const ConfigFetchInfo& LastFetch();
Task<> Activate();  // From now on, GetValue returns what was fetched last.
ConfigValue GetValue(const std::string& key);
}  // namespace HostedConfig
