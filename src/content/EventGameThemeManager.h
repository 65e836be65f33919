// EventGameThemeManager.h: the season that the whole game is dressed for.
#pragma once
#include "liveops/BaseDynamicEvent.h"

// The .cpp file lists these names again in NAMES_OF, in the same order. A new theme must be added
// in both places.
enum class eGameThemeType : int { Default, Xmas, NewYear, Valentine };
NAMES(eGameThemeType)

class EventGameThemeManager : public DynamicEvent<EventGameThemeManager> {
  FIELDS(EventGameThemeManager)
  static constexpr eDynamicEventType TYPE = eDynamicEventType::GameTheme;
  static constexpr const char* SAVE_NAME = "EventGameThemeSave";
  SaveData saveData;

  eGameThemeType themeType = eGameThemeType::Default;

  bool CheckUnlockCondition() const override;
};
