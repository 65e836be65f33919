#include "rankings/Neighbours.h"

#include <algorithm>
#include <cassert>
#include <cmath>
#include <string_view>

#include "World.h"
#include "engine/core/Text.h"
#include "teams/Team.h"

namespace home {

int Neighbours::NumberOf(const std::string& neighbour) {
  assert(IsOne(neighbour));  // a person would be taken for the first neighbour
  return std::atoi(neighbour.c_str() + std::string_view(ID).size());
}

// ---- Names

// The names that they may have. The game has the same list, for the rivals in its events.
static std::vector<std::string> ReadNames(const json& file) {
  std::vector<std::string> names;
  for (const json& list : file.value("Items", json::array()))
    for (const json& name : list.at("NameList")) names.push_back(name.get<std::string>());
  return names;
}

// From the best player down, each gets another name of the list. When all have been used, they come again in small letters,
// and after that with a number behind them. Nobody is called like somebody who plays: such a one gets the next name that is
// free, also with a number.
std::vector<std::string> Neighbours::ChooseNames() {
  constexpr size_t STEP = 73;  // through the list, so that neighbours in the ranking don't have neighbouring names
  const std::vector<std::string> all = ReadNames(world.content.ReadJson(world.options.assets + "/Configs/EventBotNameConfig.json"));
  std::vector<std::string> chosen(COUNT);
  if (all.empty()) return chosen;
  std::vector<bool> isTaken;
  for (const std::string& name : all) isTaken.push_back(world.playerNames.IsTaken(name));

  for (int number = 0; number < COUNT; number++) {
    const size_t rank = size_t(COUNT - 1 - number), first = rank * STEP % all.size();
    size_t skipped = 0;
    while (skipped < all.size() && isTaken[(first + skipped) % all.size()]) skipped++;
    const std::string& name = all[(first + skipped) % all.size()];

    const bool isThirdTime = rank >= 2 * all.size(), isSecondTime = rank >= all.size();
    if (isThirdTime || skipped > 0) chosen[size_t(number)] = name + std::to_string(10 + Mix(number, 7) % 90);
    else chosen[size_t(number)] = isSecondTime ? Text::Lower(name) : name;
  }
  return chosen;
}

const std::string& Neighbours::NameOf(int number) {
  const int edition = world.playerNames.Edition();
  if (names.empty() || edition != namesEdition) {
    names = ChooseNames();
    namesEdition = edition;
  }
  return names.at(size_t(number));
}

// ---- What they reach

// Newcomers are spread evenly below the level at which teams open. The others get closer to each other towards that level,
// so there are few at the top.
int Neighbours::FirstLevel(int number) {
  constexpr int NEWCOMERS = 50;
  if (number < NEWCOMERS) return 1 + number * (TEAMS_OPEN - 1) / NEWCOMERS;
  return TEAMS_OPEN + int(400 * std::pow(double(number - NEWCOMERS) / (COUNT - NEWCOMERS), 2));
}

int Neighbours::LeagueOf(int level) { return std::min(Team::HIGHEST_LEAGUE, level / 100); }

bool Neighbours::IsForFoundedTeams(const Player& neighbour) {
  const int number = NumberOf(neighbour.id);
  return number % 5 == 0 && FirstLevel(number) >= TEAMS_OPEN;
}

// In each week a player wins one to five levels a day, at a pace of 1. What is left of a level at a week's end is lost.
int Neighbours::Won(const Player& neighbour, int64_t from, int64_t to) {
  const int number = NumberOf(neighbour.id);
  const int64_t firstMonday = MondayOf(from);
  auto wonBy = [&](int64_t time) {  // since that Monday
    int levels = 0;
    for (int64_t monday = firstMonday; monday < time; monday += WEEK) {
      const double levelsPerDay = neighbour.pace * (1 + Mix(number, monday) % 5);
      levels += int(double(std::min(WEEK, time - monday)) * levelsPerDay / DAY);
    }
    return levels;
  };
  return from < to ? wonBy(to) - wonBy(from) : 0;
}

int Neighbours::LevelAt(const Player& neighbour, int64_t time) const {
  const int number = NumberOf(neighbour.id);
  // Until `paced`, the server gave each player a pace that had nothing to do with the team.
  const double days = std::floor(double(std::min(time, world.paced) - world.born) / DAY);
  const double quickness = double(37 * number % 100) / 100;
  const int wonBefore = int(std::floor(10 * std::pow(quickness, 3) * days));
  return std::clamp(FirstLevel(number) + wonBefore + Won(neighbour, world.paced, time), 1, Team::HIGHEST_LEVEL);
}

// ---- Players

Player Neighbours::Get(int number) {
  static const char* COUNTRIES[] = {"us", "de", "gb", "fr", "jp", "br", "kr", "it", "es", "tr", "vn", "id", "pl", "mx"};
  constexpr int AVATARS = 15;
  Player player;
  player.id = ID + std::to_string(number);
  player.name = NameOf(number);
  player.avatar = int(Mix(number, AVATARS) % AVATARS);
  player.country = number % 3 == 0 ? world.options.country : COUNTRIES[size_t(number) % std::size(COUNTRIES)];
  player.computed = true;
  return player;
}

std::vector<Player> Neighbours::All(int64_t time) {
  std::vector<Player> players;
  for (int number = COUNT - 1; number >= 0; number--) players.push_back(Get(number));
  world.teamMates.PutIntoTeams(players, time);
  for (Player& each : players) {
    const int number = NumberOf(each.id);
    each.level = LevelAt(each, time);
    each.stars = int(each.level * (2 + double(number % 10) / 10));
    each.league = LeagueOf(each.level);
    const int64_t helpsSince = std::max(MondayOf(time), each.joined);
    each.help = int(Mix(number, WeekOf(time)) % 25 * uint64_t(time - helpsSince) / WEEK);
  }
  return players;
}

}  // namespace home
