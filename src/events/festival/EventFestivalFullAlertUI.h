// EventFestivalFullAlertUI.h: warns a player who is about to leave a level whose balls would fill the festival's next step.
#pragma once
#include "framework/ui/BaseUIComp.h"

class FestivalProgress;
class Label;

class EventFestivalFullAlertUI : public BaseUIComp {
  FIELDS(EventFestivalFullAlertUI)
  Ref<FestivalProgress> progress;
  Ref<Label> desText;

  void OnEnable() override;
};
