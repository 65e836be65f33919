/*
 * Polls the manager for each listed kind on enabling and on every onChanged, so the badge and the
 * optional gift mark keep no state of their own. A gift counts only while its kind is active.
 */
#include "menus/home/IconNotifyItem.h"

FIELDS_OF(IconNotifyItem, Icon, Optional(giftMark), notifyIcons)

void IconNotifyItem::OnEnable() {
  Listen(IconNotifyManager::I->onChanged, &IconNotifyItem::Refresh);
  Refresh();
}
void IconNotifyItem::Refresh() {
  bool isAnyActive = false, isAnyGift = false;
  for (IconNotifyType icon : notifyIcons) {
    if (!IconNotifyManager::I->IsActiveIcon(icon)) continue;
    isAnyActive = true;
    if (IconNotifyManager::I->IsGift(icon)) isAnyGift = true;
  }
  Callback_UpdateUIIconNotify(isAnyActive);
  if (giftMark) giftMark->SetActive(isAnyGift);
}
void IconNotifyItem::Callback_UpdateUIIconNotify(bool isActive) { Icon->SetActive(isActive); }
