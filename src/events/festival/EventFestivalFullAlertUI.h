// EventFestivalFullAlertUI.h: what the balls of this level would fill, for popups that warn before it is left.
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
