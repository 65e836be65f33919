// EventLockPopup.h: tells the player which level opens an event. Each kind of event has a layout of its own:
//
//   <EventLockPopup UILayer="Popup" use="Parts/LockNote" eventType="ArcheryArena" title.term="ArcheryArena_Name"
//       picture.sprite="Emblems/ArcheryArena" text.term="ArcheryArenaLock_Name"/>
#pragma once
#include "config/LiveOpsEnums.h"
#include "framework/menus/BaseUIMenu.h"

class EventLockPopup : public BaseUIMenu {
  FIELDS(EventLockPopup)
  eDynamicEventType eventType{};
  Ref<class Label> text;  // Its term has the parameter {[Level]}.

  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;
};
