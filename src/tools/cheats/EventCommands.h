// EventCommands.h: testers' commands for events: they go on, or end soon. CheatServerTimeController chooses the day on which an event
// runs.
#pragma once
#include "tools/cheats/CheatCommands.h"

class EventCommands : public CheatCommands {
  FIELDS(EventCommands)
  // ---- Quest, season pass, big catch
  void OnAddQuest(int amount);
  void OnButtonResetQuestClick();
  void Add10MissionPassScore();
  void OnClaimItemRush();
  // ---- Events that count won levels
  void OnWinForEvents();
  void OnTeamScore();
  void OnDuckRaceStep();
  void OnDuckRaceRandom();
  void OnUserLeagueEnd();
  void OnContestEnd();
  // ---- Days
  void OnUpdateDate();  // Events look again which day it is.

 private:
  Task<> AddTeamScore(int levels);
};
