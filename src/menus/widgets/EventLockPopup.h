// EventLockPopup.h: an event that opens at a later level. One layout for each kind:
//
//   <EventLockPopup UILayer="Popup" use="Parts/LockNote" eventType="ArcheryArena" title.term="ArcheryArena_Name"
//       picture.sprite="Emblems/ArcheryArena" text.term="ArcheryArenaLock_Name"/>
#pragma once
#include "config/LiveOpsEnums.h"
#include "framework/ui/BaseUIMenu.h"

class EventLockPopup : public BaseUIMenu {
  FIELDS(EventLockPopup)
  eDynamicEventType eventType{};
  Ref<class Label> text;  // names the level

  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;
};
