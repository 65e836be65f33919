/*
 * Lights a badge by asking IconNotifyManager about the kinds in `notifyIcons`, on enabling and at
 * each `onChanged`.
 */
#include "menus/main/IconNotifyItem.h"

FIELDS_OF(IconNotifyItem, Icon, Optional(giftMark), notifyIcons)

void IconNotifyItem::OnEnable() {
  Listen(IconNotifyManager::I->onChanged, &IconNotifyItem::Refresh);
  Refresh();
}
void IconNotifyItem::Refresh() {
  auto isActive = [](IconNotifyType icon) { return IconNotifyManager::I->IsActiveIcon(icon); };
  // A gift counts only while its kind is on, too.
  auto isGift = [isActive](IconNotifyType icon) { return IconNotifyManager::I->IsGift(icon) && isActive(icon); };
  Callback_UpdateUIIconNotify(std::ranges::any_of(notifyIcons, isActive));
  if (giftMark) giftMark->SetActive(std::ranges::any_of(notifyIcons, isGift));
}
void IconNotifyItem::Callback_UpdateUIIconNotify(bool isActive) { Icon->SetActive(isActive); }
