#include "menus/main/IconNotifyItem.h"

FIELDS_OF(IconNotifyItem, Icon, notifyIcons)

void IconNotifyItem::OnEnable() {
  Listen(IconNotifyManager::I->onChanged, &IconNotifyItem::Refresh);
  Refresh();
}
void IconNotifyItem::Refresh() {
  Callback_UpdateUIIconNotify(
      std::ranges::any_of(notifyIcons, [](IconNotifyType icon) { return IconNotifyManager::I->IsActiveIcon(icon); }));
}
void IconNotifyItem::Callback_UpdateUIIconNotify(bool isActive) { Icon->SetActive(isActive); }
