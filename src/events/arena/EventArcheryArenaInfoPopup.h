// EventArcheryArenaInfoPopup.h: the archery arena at home. One page explains it, the other one is the board on which the player
// climbs. When the arena is over, the player claims the prize here.
#pragma once
#include "menus/rankings/BoardPopup.h"

class Button;

class EventArcheryArenaInfoPopup : public BoardPopup {
  FIELDS(EventArcheryArenaInfoPopup)
  static constexpr const char* identifier = "Popup/EventArcheryArenaInfoPopup";
  Ref<Button> play, btnShowTutorial;

  void OnShowTutorial() { Turn(); }
  // Plays the next level, or claims the prize of an arena that is over.
  void OnPlay();

  // For the home: it offers to save a row of wins that has ended, shows the result, or an arena that the player hasn't seen
  // yet.
  static Routine CRShowAtHome();
  static int PriorityAtHome();

 private:
  BoardEvent& Board() const override;
  void UpdateUI() override;
};
