// APlayerFilter.h: stands in the first scene and decides whether the game may start on this device. If not, it stays there.
#pragma once
#include "engine/scene/Component.h"

class APlayerFilter : public Component {
  FIELDS(APlayerFilter)
  std::vector<std::string> RestrictLanguages = {"zh"};        // two letters, as the device has them
  std::vector<std::string> RestrictRegions = {"cn", "zh"};    // parts of the device's region
  std::vector<std::string> RestrictRegionsByIP = {"cn"};      // parts of the country of its network address
  std::string IPSite;      // answers a request with {"country_code": "…"}; empty: nobody is asked
  float timeout = 10;      // seconds; without an answer the game starts
  std::string mainScene = "Main";

  void Start() override;

 private:
  Routine CRCheck();
};
