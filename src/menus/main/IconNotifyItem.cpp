#include "menus/main/IconNotifyItem.h"

FIELDS_OF(IconNotifyItem, Icon, notifyIcons)

void IconNotifyItem::OnEnable() {
  IconNotifyManager::I->onChanged.Add(this, &IconNotifyItem::Refresh);
  Refresh();
}
void IconNotifyItem::OnDisable() {
  if (IconNotifyManager::I) IconNotifyManager::I->onChanged.Remove(this, &IconNotifyItem::Refresh);
}
void IconNotifyItem::Refresh() {
  Callback_UpdateUIIconNotify(
      std::ranges::any_of(notifyIcons, [](IconNotifyType icon) { return IconNotifyManager::I->IsActiveIcon(icon); }));
}
void IconNotifyItem::Callback_UpdateUIIconNotify(bool isActive) { Icon->SetActive(isActive); }
