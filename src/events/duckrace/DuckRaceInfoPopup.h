// DuckRaceInfoPopup.h: invites to a duck race, and shows what the winner gets.
#pragma once
#include "menus/eventbase/EventPopup.h"

class Button;
class Label;
class TimeBoardItem;

class DuckRaceInfoPopup : public EventPopup {
  FIELDS(DuckRaceInfoPopup)
  static constexpr const char* identifier = "Popup/EventTopRacerInfoPopup";
  Ref<TimeBoardItem> timeBoard;
  Ref<Label> text, txtStage;
  Ref<Button> play;
  Ref<Object> prize;  // Shows what the winner gets.

  eDynamicEventType eventType() const override;
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;
  // Starts a new race. If one is running, the popup only closes.
  void OnPlay();
  static void ShowNext();              // After a race: invites to the next one, if the event has time for it.
  static void ShowStage(Label& text);  // Also on the popup of the race.
  static int PriorityAtHome();
  static Routine CRShowAtHome();

 private:
  void OnEventChanged(bool) override { UpdateUI(); }
  void UpdateUI();
};
