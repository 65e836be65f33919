// Team.h: a team, either a ready one from content/teams.json, or one that a player has founded.
#pragma once
#include <algorithm>
#include <cstdint>
#include <nlohmann/json.hpp>
#include <string>

#include "framework/util/ProgressLimits.h"

namespace home {

constexpr int TEAMS_OPEN = 20;  // from this level on, a player may be in a team

struct Team {
  enum eType : int { Public = 1, Private = 2 };
  enum eRole : int { Head = 1, Member = 2 };  // of a player in it; others call the head their captain
  static constexpr int LAST_ICON = 27, HIGHEST_LEVEL = ProgressLimits::LAST_LEVEL, HIGHEST_LEAGUE = 4;

  std::string id, name, description;
  std::string mood;  // how the computed members talk
  int icon = 0, type = Public;
  int requiredLevel = 0, requiredLeague = 0;  // of players who want to join
  int64_t created = 0;
  bool founded = false;  // by a player
  int ready = 0;         // how many computed players a ready team has from the start
  int stars = 0;         // of all members together; 0 until somebody has added them up
  nlohmann::json translated = nlohmann::json::object();  // the description of a ready team in other languages

  int Chest() const { return std::min(5, 1 + stars / 2500); }  // the level of the chest in its crest
};

}  // namespace home
