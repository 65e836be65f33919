// EventFestivalMain.h: the festival's bar in the middle of the home: how many balls fill the next step, what it gives, and the time of
// double balls. After a won level the balls fly in, and it fills step by step.
#pragma once
#include "config/GivenRewards.h"
#include "menus/widgets/ButtonMainBase.h"

class FestivalProgress;
class Label;

class EventFestivalMain : public ButtonMainBase, public IButtonMainFlyItem {
  FIELDS(EventFestivalMain)
  Ref<FestivalProgress> progress;
  Ref<Label> TextDoubleFestivalTime;
  Ref<Object> TagX2;
  Ref<ClipPlayer> AnimProgressBar, AnimReward;

  eDynamicEventType eventType() const override;
  eDownloadDLC_Type downloadType() const override { return eDownloadDLC_Type::Auto; }
  bool CanShow() const override;
  void OnButtonClicked() override;
  void UpdateUI() override;
  void UpdateUIFlyItem() override;
  void ForceStopAnimFly() override {}  // its own step ends it
  void OnEnable() override;
  void OnDisable() override;

  // On the home now; else none.
  static EventFestivalMain* Find();
  // For the home: the balls of won levels, and the prizes of full steps.
  static Routine CRShowAtHome();
  static void SkipAtHome();

 private:
  Routine CRShowProgress();
  Routine CRFill(int to, int limit, float seconds);
  Routine CRCountDouble();
  void UpdateTagX2();
  void OnColorblindChanged(bool isColorblind);
  void ShowState();
  void ShowRewards();
  void Settle();

  GivenRewards given;  // to be shown once the bar is full
  RoutineHandle crShow, crDouble;
  bool IsAnimating = false, hasLanded = false;
};
