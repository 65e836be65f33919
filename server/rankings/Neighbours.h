// Neighbours.h: the 500 computed players, who make rankings and teams lively.
//
// What one of them has reached is worked out from the player's number and the time, so nothing of it is stored. They get on
// as people do. The higher the number, the better the player was from the start.
#pragma once
#include "Part.h"
#include "rankings/Player.h"

namespace home {

class Neighbours : public Part {
 public:
  static constexpr int COUNT = 500;

  using Part::Part;

  std::vector<Player> All(int64_t time);  // the highest number first, with what each had reached at that time
  Player Get(int number);  // only what doesn't change with time
  static bool IsOne(const std::string& player) { return player.starts_with(ID); }
  static int NumberOf(const std::string& neighbour);  // by the id

  static int FirstLevel(int number);  // the level that a player had at the server's first start
  int LevelAt(const Player& neighbour, int64_t time) const;
  static int Won(const Player& neighbour, int64_t from, int64_t to);  // so many levels, which also count for the team
  static int LeagueOf(int level);
  // One of five may come into teams that people found. The others are in ready teams from the start, or in none.
  static bool IsForFoundedTeams(const Player& neighbour);

 private:
  static constexpr const char* ID = "neighbour-";  // with the number behind it

  const std::string& NameOf(int number);
  std::vector<std::string> ChooseNames();

  std::vector<std::string> names;  // by number
  int namesEdition = 0;  // of PlayerNames, when these names were chosen
};

}  // namespace home
