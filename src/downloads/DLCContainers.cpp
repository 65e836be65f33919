// DLCContainers.cpp: downloads the pictures of popups and parts of screens.
#include "downloads/DLCContainers.h"

#include "downloads/DLCManager.h"
#include "downloads/DLCMenus.h"
#include "downloads/DLCTextures.h"
#include "engine/core/DeviceInfo.h"
#include "engine/core/Log.h"
#include "framework/menus/BaseMenu.h"
#include "liveops/BaseDynamicEvent.h"

FIELDS_OF(DLCContainer, atlasInfo)
FIELDS_OF(DLCPopup, useTheme)
FIELDS_OF(DLCThemeController, showDownloadPage, Optional(container), Optional(hiddenList))

// ---- Every container

bool DLCContainer::IsUpToDate() const { return atlas == DLCManager::Resolve(atlasInfo.name); }

void DLCContainer::Dress(bool showsMenu) {
  // An object that is shown again with the right pictures has nothing to do.
  if (isDressed && IsUpToDate()) return;
  // This is noted before the download starts, so that the routine can later see whether another
  // atlas has taken its place.
  atlas = DLCManager::Resolve(atlasInfo.name);
  // Null for a name that no event's atlas has. Then there is nothing to download, and the pictures
  // are updated at once.
  const DLCAtlasInfo* info = DLCManager::I->GetAtlasByName(atlas);
  const bool mustDownload = info && !DLCManager::I->CheckAtlasTexture(*info);
  if (!mustDownload) return UpdateDLCImagesTexture();
  isDressed = false;
  OnDressed(false);
  // If the server has answered 404 for one of the pages, no routine starts, and the container
  // stays as OnDressed(false) left it.
  if (!DLCManager::I->IsMissingOnServer(*info)) StartRoutine(CRDownloadAtlasTextures(*info, showsMenu));
}

void DLCContainer::UpdateDLCImagesTexture() {
  for (DLCTextureBase* image : object->GetAllInChildren<DLCTextureBase>(true)) image->UpdateTexture();
  isDressed = true;
  // Comes last, so that a container appears only after its pictures have been filled in.
  OnDressed(true);
}

// `info` is a copy because the routine runs on after Dress has returned.
Routine DLCContainer::CRDownloadAtlasTextures(DLCAtlasInfo info, bool showsMenu) {
  Log::Info("Download DLC " + info.name);
  // Without a network the menu stays away, but the download is still tried.
  const bool wantsMenu = showsMenu && DeviceInfo::Online();
  if (wantsMenu) {
    isMenuOpen = BaseMenu::IsShow(DLCDownloadMenu::identifier) ||
                 BaseMenu::Show(DLCDownloadMenu::identifier, {}, {.isShowBlackUI = false});
  }
  Action<float> progress = &DLCDownloadMenu::ShowProgress;
  const bool isLoaded = co_await DLCManager::I->CRGetAtlasTexture(info, progress);
  constexpr float SECONDS_AT_THE_END = 0.3f;  // so that the player sees 100%
  if (isMenuOpen) co_await Seconds(SECONDS_AT_THE_END);
  CloseMenu();
  // The event may have changed its looks during the download. If this routine fetched atlas A and
  // Dress has since turned to B, A's end must not mark the container as dressed.
  const bool isStillNeeded = info.name == atlas && IsUpToDate();
  if (isLoaded && isStillNeeded) UpdateDLCImagesTexture();
}

void DLCContainer::CloseMenu() {
  // Both the end of the download and OnDisable come here; the flag lets only the first of them
  // hide the menu.
  if (!isMenuOpen) return;
  isMenuOpen = false;
  BaseMenu::Hide(DLCDownloadMenu::identifier);
}
void DLCContainer::OnDisable() { CloseMenu(); }

// ---- The two kinds

void DLCPopup::OnEnable() {
  if (!useTheme && !atlasInfo.name.empty()) Dress(true);
}

void DLCThemeController::OnEnable() {
  Listen(BaseDynamicEvent::OnAvailableChanged, &DLCThemeController::OnEventChanged);
  DressAnew();
}
void DLCThemeController::OnEventChanged() {
  // The news may concern any event. Only a change of the atlas that the name resolves to matters
  // here.
  if (!IsUpToDate()) DressAnew();
}
// Until BaseMenu::isInit is set, the download runs without the menu.
void DLCThemeController::DressAnew() { Dress(showDownloadPage && BaseMenu::isInit); }
void DLCThemeController::OnDressed(bool hasPictures) {
  if (container) container->SetActive(hasPictures);
  for (const Ref<Object>& each : hiddenList) each->SetActive(!hasPictures);
}
