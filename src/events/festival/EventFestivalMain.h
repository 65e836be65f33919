// EventFestivalMain.h: the festival's bar in the middle of the home. It shows how many balls fill the next step, what that
// step gives, and how long double balls last. After a won level the balls fly in, and the bar fills step by step.
#pragma once
#include "config/rewards/GivenRewards.h"
#include "menus/eventbase/ButtonMainBase.h"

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
  void ForceStopAnimFly() override {}  // SkipAtHome ends this flight.
  void OnEnable() override;
  void OnDisable() override;

  bool IsAnimating() const { return show.has_value(); }  // Balls fly in, or prizes are shown.

  // The bar, if the home shows it now; else nullptr.
  static EventFestivalMain* Find();
  // For the home: the balls of won levels fly in, and the prizes of full steps are shown.
  static Routine CRShowAtHome();
  static void SkipAtHome();

 private:
  Routine CRShowProgress();
  Routine CRFill(int to, int limit, float seconds);
  Routine CRCountDouble();
  void UpdateTagX2();
  void OnColorblindChanged(bool isColorblind);
  // Shows the progress that the player has seen last.
  void ShowState();
  void ShowRewards(const GivenRewards& prizes);
  // Ends the show, if one runs, and shows the present progress. Returns the prizes that the player hasn't seen yet.
  [[nodiscard]] GivenRewards Settle();
  // The same, but the home tells of these prizes when it has time.
  void SettleQuietly();

  // The balls fly, then the bar fills, and then the prizes are shown. The player has got these before.
  struct Show {
    GivenRewards prizes;
    RoutineHandle routine;
    bool hasLanded = false;  // The balls have reached the bar.
  };
  std::optional<Show> show;  // None while the bar stands still.
  RoutineHandle crDouble;
};
