// GlobalDownloads.h: offers a download where a screen needs pictures of an event that aren't on this device.
#pragma once
#include "engine/core/Event.h"

enum class eDynamicEventType : int;

class GlobalDownloads {
 public:
  // Returns `isHasDataDLC`, so that the caller opens its screen or waits. If the pictures aren't there, the player is asked
  // whether to download them, and `callbackDownLoad` is called on "yes".
  [[nodiscard]] static bool CheckDownLoadDataDLC(bool isHasDataDLC, eDynamicEventType eventType, Action<> callbackDownLoad);
};
