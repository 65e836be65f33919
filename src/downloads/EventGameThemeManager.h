// EventGameThemeManager.h: the season that the whole game is dressed for. The server's calendar names it; whatever looks
// different in a season hears OnThemeChange (see DLCToggleController in DLCTextures.h).
//
//   eGameThemeType season;
//   if (EventGameThemeManager::CheckActiveEventTheme(season, eDynamicEventType::PickOne)) …    // and its pictures are here
#pragma once
#include "liveops/BaseDynamicEvent.h"

class EventGameThemeManager : public DynamicEvent<EventGameThemeManager> {
  FIELDS(EventGameThemeManager)
  static const eDynamicEventType TYPE;
  static constexpr const char* SAVE_NAME = "EventGameThemeSave";
  static constexpr const char *KEY_THEME_TYPE = "Theme_Type", *dlcXmasName = "Xmas2023", *dlcNewYear = "NewYear2023";
  static inline constinit Event<eGameThemeType> OnThemeChange;
  SaveData saveData;

  eGameThemeType themeType = eGameThemeType::Default;  // now

  EventGameThemeManager() { KeyDict = {{KEY_THEME_TYPE, ""}}; }
  std::vector<std::string> Atlases() const override;
  bool HandleConfig() override;
  void CheckAvailable() override;
  void DownloadContentDLC() override { CheckThemeToDownloadDLC(); }
  void Start() override { OnThemeChange.Add(this, &EventGameThemeManager::ThemeChange); }

  // The season that the screen of an event or offer, or an avatar, is dressed for.
  static bool CheckActiveEventTheme(eGameThemeType& themeType, eDynamicEventType eventType, bool isAvatar = false);
  static bool CheckEventTheme(eGameThemeType themeType, eDynamicEventType eventType, bool isAvatar);
  // Avatars that belong to a season.
  static bool IsThemeAvatar(eGameThemeType themeType, int id);
  static bool CheckThemeAvatar(eGameThemeType& themeType, int id);

 private:
  void ThemeChange(eGameThemeType themeType);
  void CheckThemeToDownloadDLC();
  eGameThemeType season = eGameThemeType::Default;  // as the calendar names it, for the time of the event
};
