// EventGameThemeManager.h: the season, such as Christmas, for which the whole game is decorated. The
// server's calendar of events names it. Screens that look different in a season listen to
// OnThemeChange, as DLCToggleController in DLCScenery.h does.
//
//   eGameThemeType season;
//   if (EventGameThemeManager::CheckActiveEventTheme(season, eDynamicEventType::PickOne)) …
#pragma once
#include "liveops/BaseDynamicEvent.h"

class EventGameThemeManager : public DynamicEvent<EventGameThemeManager> {
  FIELDS(EventGameThemeManager)
  static const eDynamicEventType TYPE;
  static constexpr const char* SAVE_NAME = "EventGameThemeSave";
  static constexpr const char *KEY_THEME_TYPE = "Theme_Type", *dlcXmasName = "Xmas2023", *dlcNewYear = "NewYear2023";
  static inline constinit Event<eGameThemeType> OnThemeChange;
  SaveData saveData;

  eGameThemeType themeType = eGameThemeType::Default;  // the present season

  EventGameThemeManager() { KeyDict = {{KEY_THEME_TYPE, ""}}; }
  std::vector<std::string> Atlases() const override;
  bool HandleConfig() override;
  void CheckAvailable() override;
  void DownloadContentDLC() override { CheckThemeToDownloadDLC(); }
  void Start() override { OnThemeChange.Add(this, &EventGameThemeManager::ThemeChange); }

  // Finds the season for which the screen of an event or offer, or an avatar, is decorated. Returns false if there is none.
  static bool CheckActiveEventTheme(eGameThemeType& themeType, eDynamicEventType eventType, bool isAvatar = false);
  static bool CheckEventTheme(eGameThemeType themeType, eDynamicEventType eventType, bool isAvatar);
  // Does an avatar belong to this season? CheckThemeAvatar finds out its season, and returns false if it has none.
  static bool IsThemeAvatar(eGameThemeType themeType, int id);
  static bool CheckThemeAvatar(eGameThemeType& themeType, int id);

 private:
  void ThemeChange(eGameThemeType themeType);
  void CheckThemeToDownloadDLC();
  eGameThemeType season = eGameThemeType::Default;  // the one that the calendar names. It counts only while the event runs.
};
