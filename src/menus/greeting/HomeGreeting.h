// HomeGreeting.h: greets the player who comes home. A greeting runs through the list of all steps (HomeStep.h) from top to
// bottom. HomeTurn.h and OfferTurn.h say which of them may open a screen now, and HomeStage.h when there is room for it.
//
// Three screens in a row are enough: events and offers that can wait come after the next level.
//
// Somebody in a hurry taps on "Play" or on another button meanwhile. Then the greeting ends at once, and the player gets
// without a show what it would still have brought.
#pragma once
#include <functional>

#include "engine/scene/Component.h"
#include "menus/greeting/HomeTurn.h"

class HomeStage;

class HomeGreeting : public Component {
  FIELDS(HomeGreeting)
  // Begins a greeting. One that is running ends.
  void Begin();
  void Stop() { showPopupCR.Stop(); }
  bool IsRunning() const { return showPopupCR.Running(); }
  // The day has changed since the last greeting began, so the next one is the first of a day.
  bool IsNewDay() const { return isNewDay; }
  // A greeting still runs, perhaps since the player has closed the laptop, and the day has changed since it began.
  bool IsOfLastDay() const { return IsRunning() && isNewDay && hasPassBegun; }

  // Gives the player at once, without a show, what the steps would have brought.
  void GiveWithoutShow();
  // Stops the greeting, and gives the rest of it without a show.
  void Skip();
  // The player taps on "Play": leads into the next level. Steps that have shown nothing yet come after that level.
  void PlayOn();
  // The player taps on another button of the home: skips the greeting and calls `onTap`. Steps that have shown nothing yet
  // come when the player is back.
  void MakeWayFor(const std::function<void()>& onTap);

  void Awake() override;
  void Update() override;

 private:
  struct Pass;
  Routine CRShowPopups();
  Routine CRRun(eHomeStep step, Pass* pass);
  Routine CRShowScreen(eHomeStep step);
  Routine CRFlyAll(Pass* pass);
  Routine CRShowGifts(eHomeStep step);
  Routine CRShowOffer();
  Routine CRPlayOn();
  bool SkipUnlessChestOpens();
  void OnNewDay() { isNewDay = true; }
  void OnStartPlayLevel();

  Ref<HomeStage> stage;
  RoutineHandle showPopupCR;  // the present greeting, or the last one
  eGreeting greeting = eGreeting::FirstOfDay;  // which kind the present one is, or the next one
  bool isNewDay = false;
  bool hasPassBegun = false;  // The present greeting has begun with its steps.
  bool hasGivenPrize = false;  // in this greeting
};
