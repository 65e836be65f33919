// PlayerPreference.h: the key of a preference that belongs to the player. Such a preference follows the player to other devices,
// as the saved records do (online/accounts/PlayerProgress.h). All others stay with the device, whoever plays on it.
//
//   static const PlayerPreference LAST_INVITATION("EventInvited");
//   Preferences::SetInt(LAST_INVITATION, today);
//
//   static const PlayerPreference SEEN("seen_tutorial_*");   // The star stands for all preferences that begin so.
//   Preferences::SetInt(SEEN + "12", 1);
//
// Define it in a .cpp file and outside of functions, so that it is known before any progress is packed.
#pragma once
#include <string>
#include <vector>

class PlayerPreference {
 public:
  explicit PlayerPreference(const std::string& name);
  operator const std::string&() const { return key; }
  std::string operator+(const std::string& rest) const { return key + rest; }

  // The names of all of them, for Preferences::Copy.
  static const std::vector<std::string>& Names() { return AllNames(); }

 private:
  static std::vector<std::string>& AllNames();
  std::string key;  // without the star
};
