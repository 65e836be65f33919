/*
 * Keeps one bit for each kind of badge, set or cleared by what the kind's source answers.
 */
#include "menus/main/IconNotifyManager.h"

NAMES_OF(IconNotifyType, NOTIFY_MISSION_PASS, INBOX, COLLECTION, RANKING, WEEKLY_CONTEST, DECORATION, TEAM)
FIELDS_OF(IconNotifyManager)

void IconNotifyManager::RegisterSourceIconNotify(IconNotifyType icon, Source isActive) { sources.Set(icon, isActive); }

void IconNotifyManager::VerifyActiveIcon(IconNotifyType icon) {
  Source isActive = sources.Get(icon);
  if (!isActive) return;
  int bit = 1 << int(icon);
  // INBOX is 1, so its bit is 2; the other kinds' bits stay as they were.
  notifyAllStatus = isActive() ? notifyAllStatus | bit : notifyAllStatus & ~bit;
  onChanged();
}
