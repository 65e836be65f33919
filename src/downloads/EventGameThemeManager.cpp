// EventGameThemeManager.cpp: changes the season with the server's calendar, and says which screens are decorated for it.
#include "downloads/EventGameThemeManager.h"

#include "config/players/ProfileConfig.h"
#include "downloads/DLCManager.h"
#include "framework/core/HandIn.h"
#include "liveops/calendar/DynamicEventManager.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "liveops/tables/EventSlip.h"
#include "player/GameData.h"

FIELDS_OF(EventGameThemeManager, themeType)
const eDynamicEventType EventGameThemeManager::TYPE = eDynamicEventType::GameTheme;
static const HandIn seasonNow = [] { ProfileCondition::Season = [] { return EventGameThemeManager::I->themeType; }; };

static const char* AtlasOf(eGameThemeType theme) {
  switch (theme) {
    case eGameThemeType::Xmas: return EventGameThemeManager::dlcXmasName;
    case eGameThemeType::NewYear: return EventGameThemeManager::dlcNewYear;
    default: return nullptr;
  }
}

std::vector<std::string> EventGameThemeManager::Atlases() const {
  const char* atlas = AtlasOf(season);
  return atlas ? std::vector<std::string>{atlas} : DynamicEvent::Atlases();
}

bool EventGameThemeManager::HandleConfig() {
  if (!FromText(KeyDict.Get(KEY_THEME_TYPE), season)) {
    NoSuchName(KEY_THEME_TYPE, KeyDict.Get(KEY_THEME_TYPE), NamesOf(season)).Tell();
    return false;
  }
  return true;
}

// The event's description may come from the cache long after the event has ended. So the
// season counts only while the event is available.
void EventGameThemeManager::CheckAvailable() {
  DynamicEvent::CheckAvailable();
  const eGameThemeType presentSeason = IsAvailable() ? season : eGameThemeType::Default;
  if (presentSeason != themeType) OnThemeChange(presentSeason);
}

void EventGameThemeManager::ThemeChange(eGameThemeType theme) {
  themeType = theme;
  CheckThemeToDownloadDLC();
}

// Downloads the pictures of the season. Screens that have their plain looks until then listen to OnDownloadCompleted.
void EventGameThemeManager::CheckThemeToDownloadDLC() {
  const char* atlas = AtlasOf(themeType);
  if (!atlas) return;
  const Action<> tryAgain = Do(this, [this] { CheckThemeToDownloadDLC(); });
  const Action<> onFailed = Do(this, [tryAgain] { DLCManager::I->TryAgainLater(NameOf(TYPE), tryAgain); });
  DLCManager::I->CheckAndDownloadAtlas(atlas, [] { DLCManager::OnDownloadCompleted(); }, onFailed);
}

// ---- What is decorated

// The settings of some events and offers name looks of their own: "Xmas", "XmasPass",
// "XmasLaser". All others follow the season of the game.
static bool IsDressedFor(eGameThemeType theme, eDynamicEventType eventType) {
  const BaseDynamicEvent* event = BaseDynamicEvent::Find(eventType);
  const std::string* own = event ? event->OwnTheme() : nullptr;
  return own ? own->starts_with(NameOf(theme)) : EventGameThemeManager::I->themeType == theme;
}

bool EventGameThemeManager::CheckEventTheme(eGameThemeType theme, eDynamicEventType eventType, bool isAvatar) {
  const char* atlas = AtlasOf(theme);
  if (!atlas || !I || !I->IsAvailable()) return false;
  if (!isAvatar) return DLCManager::I->CheckAtlasReady(atlas) && IsDressedFor(theme, eventType);
  bool hasLooks = DynamicEventManager::Any([](const BaseDynamicEvent& event) { return event.HasSeasonLooks(); });
  if (I->themeType == theme && hasLooks) return true;
  return theme == eGameThemeType::Xmas ? GameData::I->isHasAvatarXmas() : GameData::I->isHasAvatarNewYear();
}

bool EventGameThemeManager::CheckActiveEventTheme(eGameThemeType& themeType, eDynamicEventType eventType, bool isAvatar) {
  using enum eGameThemeType;
  for (eGameThemeType theme : {Xmas, NewYear, Valentine}) {
    themeType = theme;
    if (CheckEventTheme(theme, eventType, isAvatar)) return true;
  }
  themeType = Default;
  return false;
}

bool EventGameThemeManager::CheckThemeAvatar(eGameThemeType& themeType, int id) {
  constexpr int XMAS_AVATAR = 25, NEW_YEAR_AVATAR = 26;
  themeType = eGameThemeType::Default;
  if (id == XMAS_AVATAR) themeType = eGameThemeType::Xmas;
  if (id == NEW_YEAR_AVATAR) themeType = eGameThemeType::NewYear;
  return themeType != eGameThemeType::Default;
}
bool EventGameThemeManager::IsThemeAvatar(eGameThemeType themeType, int id) {
  eGameThemeType own;
  return CheckThemeAvatar(own, id) && own == themeType;
}
