// IconNotifyItem.h: a badge: lit while something new waits in any of its features, and with a sign when it is a gift.
//
//   <IconNotifyItem use="Parts/Badge" notifyIcons="RANKING;WEEKLY_CONTEST"/>
#pragma once
#include "framework/ui/BaseUIComp.h"
#include "menus/main/IconNotifyManager.h"

class IconNotifyItem : public BaseUIComp {
  FIELDS(IconNotifyItem)
  Ref<Object> Icon, giftMark;
  std::vector<IconNotifyType> notifyIcons;

  void OnEnable() override;
  virtual void Callback_UpdateUIIconNotify(bool isActive);

 private:
  void Refresh();
};
