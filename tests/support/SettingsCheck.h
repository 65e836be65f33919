// SettingsCheck.h: checks the remote settings in assets/Services/RemoteConfig.json. The game reads them when it starts, and says what
// it can't use. So this object must exist before that.
#pragma once
#include <map>

#include "support/ContentFault.h"

namespace home {
class World;
}
struct TypeInfo;

class SettingsCheck : public FaultFinder {
 public:
  static constexpr const char* SETTINGS = "assets/Services/RemoteConfig.json";
  explicit SettingsCheck(std::vector<ContentFault>& faults);  // Begins to listen.
  ~SettingsCheck() { StopListening(); }
  SettingsCheck(const SettingsCheck&) = delete;

  void LookAtSettings(home::World& world);  // Call this when the game has started.
  // Films and pictures that advertise other games. Those with a full address lie on other servers, and aren't checked.
  void LookAtPromotions(home::World& world, const std::string& content);

 private:
  static void StopListening();
  void LookAtFilm(const std::string& content, const std::string& file);

  std::vector<std::string> asked;  // The settings that the game reads.
  std::vector<std::pair<std::string, std::string>> settingFaults;
  std::map<std::string, const TypeInfo*> settingRecords;
};
