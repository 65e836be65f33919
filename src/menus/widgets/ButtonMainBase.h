// ButtonMainBase.h: a button of the home screen that leads to one of the running features.
#pragma once
#include "framework/ui/BaseUIComp.h"
#include "liveops/eDynamicEventType.h"

class BaseButton;
class EventIconNotify;
class TimeBoardItem;

class ButtonMainBase : public BaseUIComp {
  FIELDS(ButtonMainBase)
  Ref<BaseButton> button;
  Ref<TimeBoardItem> timeBoard;
  Ref<EventIconNotify> iconNotify;

  virtual eDynamicEventType eventType() const { return eDynamicEventType::None; }
  // Should the player see it now?
  virtual bool CanShow() const;
  // The feature's own screen is opened by those who derive from this, after it.
  virtual void OnButtonClicked();
  virtual void UpdateUI();

  void Awake() override;
};
