// PlayerDevice.h: what the device says about the player: who they are for the server, and where they probably live.
#pragma once
#include <string>

#include "engine/core/Event.h"

class PlayerDevice {
 public:
  // The device's id, by which the server knows it. Never empty.
  static const std::string& GetUDID();
  // Calls back at once, with the same id. Nothing uses this yet.
  static void GetAdvertisingIdAsync(const Action<std::string>& callback);

  static const Map<std::string, std::string> CountryCodeDict;  // the country to assume for each language
  static std::string GetDefaultCountry();  // "xx" if the language says nothing
  // Does the law of the player's country ask for a notice about the policy? Nothing asks this yet.
  static bool IsShowUpdatePolicy();
};
