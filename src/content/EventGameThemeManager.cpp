/*
 * Names the themes and ties the event's unlocking to the Unlock_GameTheme gate.
 */
#include "content/EventGameThemeManager.h"

#include "liveops/EventRemoteConfigManager.h"

NAMES_OF(eGameThemeType, Default, Xmas, NewYear, Valentine)
FIELDS_OF(EventGameThemeManager)

bool EventGameThemeManager::CheckUnlockCondition() const { return HasReached(Gates().Unlock_GameTheme); }
