// PlayerDevice.h: what the device says about the player: who they are for the server, and where they probably live.
#pragma once
#include <string>

#include "engine/core/Event.h"

class PlayerDevice {
 public:
  // The device's id, by which the server knows it. Never empty.
  static const std::string& GetUDID();
  static void GetAdvertisingIdAsync(const Action<std::string>& callback);  // Calls back at once, with the same id.

  static const Map<std::string, std::string> CountryCodeDict;  // the country to assume for each language
  static std::string GetDefaultCountry();                      // "xx" if the language says nothing
  static bool IsShowUpdatePolicy();  // Does the law of the player's country ask for a notice about the policy?
};
