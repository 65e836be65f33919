// IconNotifyManager.h: the badges of the main menu: who asks for one, and who shows it.
#pragma once
#include "framework/core/Singleton.h"

enum class IconNotifyType : int { NOTIFY_MISSION_PASS, INBOX, COLLECTION, RANKING, WEEKLY_CONTEST, DECORATION, TEAM };
NAMES(IconNotifyType)

class IconNotifyManager : public ManualSingletonMono<IconNotifyManager> {
  FIELDS(IconNotifyManager)
  int serverNotifyMark = 0;
  void Load() {}
  // Looks again whether this kind has something new.
  void VerifyActiveIcon(IconNotifyType icon) {}
};
