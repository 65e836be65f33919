// DynamicEventManager.h: the registry of all events and offers.
#pragma once
#include "framework/core/Singleton.h"

class DiscountPackManager;
class DuckRaceManager;
class EventFestivalManager;
class EventGameThemeManager;
class EventInstantShowdownManager;
class EventRemoteConfigManager;
class MissionPassManager;
class OfferHardLevelManager;
class OfferRemoveAdsManager;
class StarterPackManager;
class WeekendPackManager;

class DynamicEventManager : public SingletonMono<DynamicEventManager> {
  FIELDS(DynamicEventManager)
  EventRemoteConfigManager* RemoteConfig();
  MissionPassManager* MissionPass();
  EventFestivalManager* Festival();
  EventGameThemeManager* GameTheme();
  DuckRaceManager* DuckRace();
  EventInstantShowdownManager* InstantShowdown();
  OfferRemoveAdsManager* RemoveAds();
  StarterPackManager* StarterPack();
  WeekendPackManager* WeekendPack();
  DiscountPackManager* DiscountPack();
  OfferHardLevelManager* OfferHardLevel();

  // The records of all events, those that matter most first.
  void RegisterAllEventList() {}
  // Events that were running go on.
  void UpdateDynamicEventFromSave() {}
};
