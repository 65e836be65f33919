#include "downloads/EventGameThemeManager.h"

#include "config/ProfileConfig.h"
#include "downloads/DLCManager.h"
#include "framework/core/HandIn.h"
#include "liveops/DynamicEventManager.h"
#include "liveops/EventSlip.h"
#include "liveops/eDynamicEventType.h"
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

// The last window's description may come from the cache long after its end: nothing is dressed for it then.
void EventGameThemeManager::CheckAvailable() {
  DynamicEvent::CheckAvailable();
  eGameThemeType now = IsAvailable() ? season : eGameThemeType::Default;
  if (now != themeType) OnThemeChange(now);
}

void EventGameThemeManager::ThemeChange(eGameThemeType theme) {
  themeType = theme;
  CheckThemeToDownloadDLC();
}

// What waits for them in plain looks hears when they are here.
void EventGameThemeManager::CheckThemeToDownloadDLC() {
  const char* atlas = AtlasOf(themeType);
  if (atlas) DLCManager::I->CheckAndDownloadAtlas(atlas, [] { DLCManager::OnDownloadCompleted(); }, {});
}

// ---- What is dressed for it

// Some events and offers have looks of their own, which their settings name: "Xmas", "XmasPass", "XmasLaser". All others go
// with the game.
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
  themeType = id == 25 ? eGameThemeType::Xmas : id == 26 ? eGameThemeType::NewYear : eGameThemeType::Default;
  return themeType != eGameThemeType::Default;
}
bool EventGameThemeManager::IsThemeAvatar(eGameThemeType themeType, int id) {
  eGameThemeType own;
  return CheckThemeAvatar(own, id) && own == themeType;
}
