// IconNotifyItem.h: a badge on a button. It is lit while something new waits in any of the named features, and carries a
// sign if that is a gift.
//
//   <IconNotifyItem use="Parts/Badge" notifyIcons="RANKING;WEEKLY_CONTEST"/>
#pragma once
#include "framework/ui/BaseUIComp.h"
#include "menus/home/IconNotifyManager.h"

class IconNotifyItem : public BaseUIComp {
  FIELDS(IconNotifyItem)
  Ref<Object> Icon, giftMark;
  std::vector<IconNotifyType> notifyIcons;

  void OnEnable() override;
  virtual void Callback_UpdateUIIconNotify(bool isActive);

 private:
  void Refresh();
};
