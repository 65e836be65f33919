// DLCTextures.cpp: fills images with downloaded pictures, and shows or hides what depends on them.
#include "downloads/DLCTextures.h"

#include "downloads/DLCMenus.h"
#include "engine/core/DeviceInfo.h"
#include "engine/core/Log.h"
#include "framework/ui/BaseMenu.h"
#include "framework/ui/WideScene.h"
#include "framework/util/ScreenShape.h"
#include "liveops/DynamicEventManager.h"
#include "services/ads/AdsManager.h"
#include "shop/sales/GameAds.h"

FIELDS_OF(DLCTextureBase, texturePath, textureWrapMode)
FIELDS_OF(DLCImage)
FIELDS_OF(DLCRawImage)
FIELDS_OF(DLCSpriteRenderer)
FIELDS_OF(DLCContainer, atlasInfo)
FIELDS_OF(DLCPopup, useTheme)
FIELDS_OF(DLCThemeController, showDownloadPage, Optional(container), Optional(hiddenList))
FIELDS_OF(DLCOnOff, eventType, isUpdateUI)
FIELDS_OF(DLCEventType, eventType, isSetAllSpritesPosToBottom, unit)
FIELDS_OF(DLCToggleController, Optional(dicEventBG), Optional(dicGameTheme))

// ---- One picture

void DLCTextureBase::UpdateTexture() {
  DLCManager::I->GetSprite(DLCManager::Resolve(texturePath), Do(this, [this](const Res<Sprite>& sprite) {
    if (sprite->texture->Wrap() != textureWrapMode) sprite->texture->SetWrap(textureWrapMode);
    SetTexture(sprite);
  }));
}
// An image without a picture would be a white box, so it is switched off until the picture comes.
void DLCImage::Awake() {
  if (Image* image = Get<Image>()) image->SetEnabled(bool(image->sprite));
  DLCTextureBase::Awake();
}
void DLCImage::SetTexture(const Res<Sprite>& sprite) {
  if (Image* image = Get<Image>()) {
    image->SetSprite(sprite);
    image->SetEnabled(bool(sprite));
  }
  if (WideScene* scene = Get<WideScene>()) scene->OnRectChange();
}
void DLCRawImage::SetTexture(const Res<Sprite>& sprite) {
  RawImage* image = Get<RawImage>();
  if (!image) return;
  image->texture = sprite ? sprite->texture : nullptr;
  if (sprite) image->part = sprite->TextureRect();
}
void DLCSpriteRenderer::SetTexture(const Res<Sprite>& sprite) {
  auto* renderer = Get<SpriteRenderer>();
  if (!renderer) return;
  Vec2 size = renderer->size;
  renderer->sprite = sprite;
  renderer->size = size;
}

// ---- All pictures below an object

bool DLCContainer::LoadAtlas(bool showsMenu) {
  DLCAtlasInfo atlas = atlasInfo;
  atlas.name = DLCManager::Resolve(atlas.name);
  if (atlas.name == loadedAtlas) return true;
  if (const DLCAtlasInfo* known = DLCManager::I->GetAtlasByName(atlas.name)) atlas = *known;
  if (DLCManager::I->CheckAtlasTexture(atlas)) {
    loadedAtlas = atlas.name;
    UpdateDLCImagesTexture();
    return true;
  }
  StartRoutine(CRDownloadAtlasTextures(atlas, showsMenu));
  return false;
}

void DLCContainer::UpdateDLCImagesTexture() {
  for (DLCTextureBase* image : object->GetAllInChildren<DLCTextureBase>(true)) image->UpdateTexture();
}

Routine DLCContainer::CRDownloadAtlasTextures(DLCAtlasInfo atlas, bool showsMenu) {
  Log::Info("Download DLC " + atlas.name);
  const bool wantsMenu = showsMenu && DeviceInfo::Online();
  if (wantsMenu) {
    isMenuOpen = BaseMenu::IsShow(DLCDownloadMenu::identifier) ||
                 BaseMenu::Show(DLCDownloadMenu::identifier, {}, {.isShowBlackUI = false});
  }
  Action<float> progress = &DLCDownloadMenu::ShowProgress;
  const bool isLoaded = co_await DLCManager::I->CRGetAtlasTexture(atlas, progress);
  constexpr float SECONDS_AT_THE_END = 0.3f;  // so that the player sees 100%
  if (isMenuOpen) co_await Seconds(SECONDS_AT_THE_END);
  CloseMenu();
  const bool isStillNeeded = atlas.name == DLCManager::Resolve(atlasInfo.name);  // The event may have changed its looks.
  if (!isLoaded || !isStillNeeded) co_return;
  loadedAtlas = atlas.name;
  UpdateDLCImagesTexture();
}

void DLCContainer::CloseMenu() {
  if (!isMenuOpen) return;
  isMenuOpen = false;
  BaseMenu::Hide(DLCDownloadMenu::identifier);
}
void DLCContainer::OnDisable() { CloseMenu(); }

void DLCPopup::OnEnable() {
  if (!useTheme && !atlasInfo.name.empty()) LoadAtlas(true);
}

void DLCThemeController::OnEnable() {
  Listen(BaseDynamicEvent::OnAvailableChanged, &DLCThemeController::OnEventChanged);
  Dress();
}
void DLCThemeController::OnEventChanged() {
  if (asked != DLCManager::Resolve(atlasInfo.name)) Dress();
}
void DLCThemeController::Dress() {
  asked = DLCManager::Resolve(atlasInfo.name);
  if (LoadAtlas(showDownloadPage && BaseMenu::isInit)) return;
  if (container) container->SetActive(false);
  for (const Ref<Object>& each : hiddenList) each->SetActive(true);
}
void DLCThemeController::UpdateDLCImagesTexture() {
  DLCContainer::UpdateDLCImagesTexture();
  if (container) container->SetActive(true);
  for (const Ref<Object>& each : hiddenList) each->SetActive(false);
}

// ---- What is there only at times

// Pictures from an earlier run are on the device already, so no download will announce them.
void DLCOnOff::Awake() {
  isHasDLC = DLCManager::I->IsDLCAtlasReady(eventType);
  SetActive(false);
  if (isHasDLC && isUpdateUI) UpdateUI(eventType);
  DLCManager::OnDownloadCompleted.Add(this, &DLCOnOff::DownloadCompleted);
  BaseDynamicEvent::OnAvailableChanged.Add(this, &DLCOnOff::OnEventChanged);
}
void DLCOnOff::DownloadCompleted() {
  if (isUpdateUI) UpdateUI(eventType);
  isHasDLC = true;
}
void DLCOnOff::OnEventChanged(eDynamicEventType type, bool status) {
  if (type == eventType && isHasDLC && isUpdateUI) UpdateUI(type);
}
void DLCOnOff::UpdateUI(eDynamicEventType type) {
  BaseDynamicEvent* event = BaseDynamicEvent::Find(eventType);
  SetActive(type == eventType && event && event->IsAvailable());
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
  if (status && dicEventBG.Contains(eventType)) UpdateUI();
}
