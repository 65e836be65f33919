// EventGameThemeManager.h: the season that the whole game is dressed for.
#pragma once
#include "liveops/BaseDynamicEvent.h"

enum class eGameThemeType : int { Default, Xmas, NewYear, Valentine };
NAMES(eGameThemeType)

class EventGameThemeManager : public BaseDynamicEvent {
  FIELDS(EventGameThemeManager)
  eGameThemeType themeType = eGameThemeType::Default;
};
