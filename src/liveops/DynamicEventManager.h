// DynamicEventManager.h: the registry of all events and offers.
#pragma once
#include "framework/core/Singleton.h"

class EventFestivalManager;
class EventGameThemeManager;
class EventRemoteConfigManager;
class MissionPassManager;

class DynamicEventManager : public SingletonMono<DynamicEventManager> {
  FIELDS(DynamicEventManager)
  EventRemoteConfigManager* RemoteConfig();
  MissionPassManager* MissionPass();
  EventFestivalManager* Festival();
  EventGameThemeManager* GameTheme();
};
