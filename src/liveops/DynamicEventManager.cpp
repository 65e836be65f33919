#include "liveops/DynamicEventManager.h"

#include "content/EventGameThemeManager.h"
#include "events/competitive/DuckRaceManager.h"
#include "events/competitive/EventInstantShowdownManager.h"
#include "events/progress/EventFestivalManager.h"
#include "events/progress/MissionPassManager.h"
#include "liveops/EventRemoteConfigManager.h"
#include "offers/DiscountPackManager.h"
#include "offers/OfferHardLevelManager.h"
#include "offers/OfferRemoveAdsManager.h"
#include "offers/WeekendPackManager.h"
#include "shop/StarterPackManager.h"

FIELDS_OF(DynamicEventManager)

EventRemoteConfigManager* DynamicEventManager::RemoteConfig() { return object->GetOrAdd<EventRemoteConfigManager>(); }
MissionPassManager* DynamicEventManager::MissionPass() { return object->GetOrAdd<MissionPassManager>(); }
EventFestivalManager* DynamicEventManager::Festival() { return object->GetOrAdd<EventFestivalManager>(); }
EventGameThemeManager* DynamicEventManager::GameTheme() { return object->GetOrAdd<EventGameThemeManager>(); }
DuckRaceManager* DynamicEventManager::DuckRace() { return object->GetOrAdd<DuckRaceManager>(); }
EventInstantShowdownManager* DynamicEventManager::InstantShowdown() { return object->GetOrAdd<EventInstantShowdownManager>(); }
OfferRemoveAdsManager* DynamicEventManager::RemoveAds() { return object->GetOrAdd<OfferRemoveAdsManager>(); }
StarterPackManager* DynamicEventManager::StarterPack() { return object->GetOrAdd<StarterPackManager>(); }
WeekendPackManager* DynamicEventManager::WeekendPack() { return object->GetOrAdd<WeekendPackManager>(); }
DiscountPackManager* DynamicEventManager::DiscountPack() { return object->GetOrAdd<DiscountPackManager>(); }
OfferHardLevelManager* DynamicEventManager::OfferHardLevel() { return object->GetOrAdd<OfferHardLevelManager>(); }
