// GlobalDownloads.cpp: asks the player before a download.
#include "downloads/GlobalDownloads.h"

#include "downloads/DLCManager.h"
#include "downloads/DLCMenus.h"

// The popup gets only an onConfirm, so nothing here tells the caller when the player refuses. The
// size covers this event's atlases.
bool GlobalDownloads::CheckDownLoadDataDLC(bool isHasDataDLC, eDynamicEventType eventType, Action<> callbackDownLoad) {
  if (isHasDataDLC) return true;
  DownloadContentPopup::Show({.size = DLCManager::I->GetAtlasDownloadSize(eventType), .onConfirm = callbackDownLoad});
  return false;
}
