// TrackingManager.h: tells the analytics service what happens in the game.
#pragma once
#include "engine/core/Map.h"
#include "framework/core/Singleton.h"

class TrackingManager : public SingletonMono<TrackingManager> {
  FIELDS(TrackingManager)

  void TrackEvent(const std::string& eventName, const Map<std::string, std::string>& parameters = {});
  // Rules for events of the attribution service, as JSON.
  void UpdateCustomRuleData(const std::string& data) {}
  // How long a menu was open, in seconds.
  virtual void TrackMenuActiveTime(const std::string& menuName, float time);
};
