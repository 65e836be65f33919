#include "liveops/DynamicEventManager.h"

#include "content/EventGameThemeManager.h"
#include "events/progress/EventFestivalManager.h"
#include "events/progress/MissionPassManager.h"
#include "liveops/EventRemoteConfigManager.h"

FIELDS_OF(DynamicEventManager)

EventRemoteConfigManager* DynamicEventManager::RemoteConfig() { return object->GetOrAdd<EventRemoteConfigManager>(); }
MissionPassManager* DynamicEventManager::MissionPass() { return object->GetOrAdd<MissionPassManager>(); }
EventFestivalManager* DynamicEventManager::Festival() { return object->GetOrAdd<EventFestivalManager>(); }
EventGameThemeManager* DynamicEventManager::GameTheme() { return object->GetOrAdd<EventGameThemeManager>(); }
