// SavedSwitch.h: a setting of the player that is on or off. The device keeps it as a preference.
//
//   static inline SavedSwitch isMusicOn{"IsMusicOn", SavedSwitch::eUsual::On};
#pragma once
#include "engine/files/Preferences.h"

class SavedSwitch {
 public:
  enum class eUsual { Off, On };
  // `usual`: how it stands until the player changes it.
  constexpr SavedSwitch(const char* key, eUsual usual) : key(key), usual(usual), isOn(usual == eUsual::On) {}

  bool IsOn() const { return isOn; }
  void Set(bool on) {
    isOn = on;
    Preferences::SetInt(key, on);
  }
  // As it was set in an earlier run. IsOn doesn't know that before somebody calls Set with it.
  bool Saved() const { return Preferences::GetInt(key, usual == eUsual::On) == 1; }

 private:
  const char* key;  // of the preference
  eUsual usual;
  bool isOn;
};
