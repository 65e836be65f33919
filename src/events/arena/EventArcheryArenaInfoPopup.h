// EventArcheryArenaInfoPopup.h: the arena: how it works, then the board on which the player climbs, at the end his prize.
#pragma once
#include "menus/widgets/BoardPopup.h"

class Button;

class EventArcheryArenaInfoPopup : public BoardPopup {
  FIELDS(EventArcheryArenaInfoPopup)
  static constexpr const char* identifier = "Popup/EventArcheryArenaInfoPopup";
  Ref<Button> play, btnShowTutorial;

  void OnShowTutorial() { Turn(); }
  // Plays the next level; claims the prize of an arena that is over.
  void OnPlay();

  // For the home: a row of wins to rescue, the result, or an arena that he has not seen yet.
  static Routine CRShowAtHome();
  static int PriorityAtHome();

 private:
  BoardEvent& Board() const override;
  void UpdateUI() override;
};
