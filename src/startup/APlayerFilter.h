// APlayerFilter.h: stands in the first scene, and decides by language and country whether the game may start on this device.
// If it may not, the first scene stays, and tells the player why.
#pragma once
#include "engine/scene/Component.h"

class APlayerFilter : public Component {
  FIELDS(APlayerFilter)
  // The game doesn't start in these languages and countries.
  std::vector<std::string> RestrictLanguages = {"zh"};      // two letters, as the device names its language
  std::vector<std::string> RestrictRegions = {"cn", "zh"};  // found anywhere in the name of the device's region
  std::vector<std::string> RestrictRegionsByIP = {"cn"};    // found in the country of the device's network address

  // The address of a service that answers {"country_code": "…"}. If it is empty, only the device is asked.
  std::string IPSite;
  float timeout = 10;  // seconds. If the service doesn't answer in this time, the game starts.
  std::string mainScene = "Main";

  Ref<Object> notice;
  Ref<class Label> reason;

  void Start() override;
  void OnQuit();

 private:
  Routine CRCheck();
  // `term`: what the player reads. `what` and `code` are for the log.
  void Refuse(const char* term, const char* what, const std::string& code);
  Task<std::string> CountryOfAddress();
};
