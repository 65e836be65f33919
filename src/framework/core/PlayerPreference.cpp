#include "framework/core/PlayerPreference.h"

PlayerPreference::PlayerPreference(const std::string& name) : key(name.substr(0, name.find('*'))) { AllNames().push_back(name); }

// Exists before the first key, whichever file that stands in.
std::vector<std::string>& PlayerPreference::AllNames() {
  static std::vector<std::string> names;
  return names;
}
