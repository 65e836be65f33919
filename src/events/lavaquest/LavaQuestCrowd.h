// LavaQuestCrowd.h: the computed players of a run of the lava quest: how they gather, jump and fall.
#pragma once
#include "liveops/boards/BotPlayerData.h"

// EventLavaQuestUser: one of the hundred. `Score` is the last rock that was reached, from 1; 0 is the shore.
struct EventLavaQuestUser : BotPlayerData {
  FIELDS(EventLavaQuestUser)
  int fellAt = 0;  // The rock that was missed; 0: none.

  // Did this one still stand when the player was on the rock `stage`?
  bool StandsAt(int stage) const { return fellAt == 0 || fellAt > stage; }
  // Moves on, but is never behind the player, and at most two rocks ahead.
  void LevelUpChallenge(int steps, int rockOfPlayer);
};

// A part of the quest's record, which lists these fields.
struct LavaQuestCrowd {
  static constexpr int ROCKS = 7;
  std::vector<EventLavaQuestUser> listUser;

  // New ones gather on the shore. `levelBot` is the percentage of each level of opponents.
  void Gather(int count, const std::vector<float>& levelBot, int64_t now);
  // The player has reached this rock. The others move on too, and about this percentage of those who still stood stays safe.
  // Whoever is on the last rock already is safe anyway.
  void Follow(int rock, int percent, int64_t now);

  int CountStanding(int rock) const;                // When the player was there.
  std::vector<EventLavaQuestUser> Winners() const;  // On the last rock.

 private:
  std::vector<EventLavaQuestUser*> Jumpers();
};
