// DLCScenery.cpp: shows and hides objects when downloads end and when events begin or end.
#include "downloads/DLCScenery.h"

#include "downloads/DLCManager.h"
#include "downloads/EventGameThemeManager.h"
#include "framework/screen/ScreenShape.h"
#include "sales/GameAds.h"
#include "services/ads/AdsManager.h"

// Switches scenery on and off by listening to downloads, events, themes and ad banners. DLCOnOff
// joins two conditions, an ended download or pictures on the device, and an available event.
// DLCEventType works out its height from the one it had in Awake. In DLCToggleController, each of
// its triggers leads to UpdateEventTheme, which hides the event sceneries and picks the season's
// objects.
FIELDS_OF(DLCOnOff, eventType, isUpdateUI)
FIELDS_OF(DLCEventType, eventType, isSetAllSpritesPosToBottom, unit)
FIELDS_OF(DLCToggleController, Optional(dicEventBG), Optional(dicGameTheme))

void DLCOnOff::Awake() {
  isHasDLC = DLCManager::I->IsDLCAtlasReady(eventType);  // Pictures from an earlier run come without a download.
  // UpdateUI may return without touching the object, so it has to be hidden first.
  SetActive(false);
  UpdateUI();
  DLCManager::OnDownloadCompleted.Add(this, &DLCOnOff::DownloadCompleted);
  BaseDynamicEvent::OnAvailableChanged.Add(this, &DLCOnOff::OnEventChanged);
}
void DLCOnOff::DownloadCompleted() {
  // The signal doesn't say which event it was for, and also comes after a failure.
  isHasDLC = true;
  UpdateUI();
}
void DLCOnOff::OnEventChanged(eDynamicEventType type, bool status) {
  if (type == eventType) UpdateUI();
}
void DLCOnOff::UpdateUI() {
  if (!isHasDLC || !isUpdateUI) return;
  const BaseDynamicEvent* event = BaseDynamicEvent::Find(eventType);
  SetActive(event && event->IsAvailable());
}

void DLCEventType::Awake() { backupPosY = object->Position().y; }
void DLCEventType::OnEnable() {
  Listen(AdsManager::EventOnBannerAdsChanged, &DLCEventType::UpdatePos);
  UpdatePos(GameAds::CanShowAdsBanner());
}
void DLCEventType::UpdatePos(bool isShowBanner) {
  if (!isSetAllSpritesPosToBottom) return;
  const float upForBanner = isShowBanner ? 1 : 0;
  const float downOnLargeDevice = SharedHelper::isDeviceLarge() ? SharedHelper::ratioPortrait() : 0;
  Vec3 position = object->Position();
  // Starts from backupPosY, so repeated calls don't add up. With backupPosY -4, unit 0.5 and a
  // banner, the result is -3.5; on a large device with a ratio of 1.5 it is -4.25.
  position.y = backupPosY + unit * (upForBanner - downOnLargeDevice);
  object->SetPosition(position);
}

void DLCToggleController::OnEnable() {
  Listen(EventGameThemeManager::OnThemeChange, &DLCToggleController::UpdateEventTheme);
  Listen(DLCManager::OnDownloadCompleted, &DLCToggleController::UpdateUI);
  Listen(BaseDynamicEvent::OnAvailableChanged, &DLCToggleController::OnEventChanged);
  UpdateUI();
}
void DLCToggleController::UpdateUI() {
  EventGameThemeManager* theme = EventGameThemeManager::FindInstance();
  // Without a theme manager, the objects under Default are shown.
  UpdateEventTheme(theme ? theme->themeType : eGameThemeType::Default);
}
void DLCToggleController::DisableAllEventBG() {
  for (const auto& [eventType, scenery] : dicEventBG) scenery->SetActive(false);
}
void DLCToggleController::UpdateEventTheme(eGameThemeType themeType) {
  DisableAllEventBG();
  for (const auto& [theme, objects] : dicGameTheme) objects->SetActive(theme == themeType);
}
void DLCToggleController::OnEventChanged(eDynamicEventType eventType, bool status) {
  // The end of an event changes nothing here, nor does an event without an entry in dicEventBG.
  if (status && dicEventBG.Contains(eventType)) UpdateUI();
}
