#include "rankings/LevelScores.h"

#include <algorithm>
#include <cmath>
#include <set>

#include "World.h"
#include "edited/Files.h"

namespace home {

LevelScores::LevelScores(World& world) : Part(world) {
  world.calls.Add("GET", "/api/user/levelScores", this, &LevelScores::GetScores);
}

json LevelScores::GetScores(Transaction&, Call& call) {
  world.cloudCopies.CheckHash(call);
  const int level = call.AskedNumber("level", 0, Team::HIGHEST_LEVEL);
  json scores = ScoresOfPeople(call.player, level);
  for (const json& each : ScoresOfNeighbours(level)) scores.push_back(each);
  return {{"data", {{"level", level}, {"bestScores", scores}}}};
}

// ---- People

// The score that brings all stars in a level. 0 for levels behind the last one, which are older levels once more.
int LevelScores::ScoreForAllStars(int level) const {
  const json& order = world.content.ReadJson(world.options.assets + "/Configs/LevelConfigList.json");
  for (const json& entry : order.value("levelSortingData", json::array())) {
    if (entry.value("levelIndex", 0) != level) continue;
    const std::string file = std::to_string(entry.value("levelConfigIndex", 0)) + ".txt";
    const json config = json::parse(ReadFile(world.options.assets + "/Levels/Normal/" + file), nullptr, false, true);
    const json scores = config.is_object() ? config.value("starScore", json::array()) : json::array();
    if (!scores.empty()) return scores.back();
  }
  return 0;
}

// The last edition of the game's levels in which this one was replaced by another; 0 if it never was. Scores in copies from
// an older edition belong to the old level.
int LevelScores::EditionOf(int level) const {
  const json& replaced = world.content.ReadJson(world.options.assets + "/Configs/ReplacedLevels.json");
  int edition = 0, last = 0;
  for (const json& each : replaced.value("editions", json::array())) {
    edition++;
    for (const json& number : each.value("replaced", json::array()))
      if (number == level) last = edition;
  }
  return last;
}

// The copies of people's accounts tell their scores. Teammates come first, then the best.
json LevelScores::ScoresOfPeople(const std::string& player, int level) {
  constexpr int MOST = 20;
  const int allStars = ScoreForAllStars(level);
  json scores = json::array();
  for (const json& row :
       database.Rows("SELECT player.id, username, avatarId, frameId, "
                     "MIN(CAST(json_extract(data, '$.bestScores[' || ?1 || ']') AS INTEGER), 999999999) AS score FROM backup "
                     "JOIN account ON account.id = backup.account JOIN player ON player.id = account.player "
                     "WHERE player.id <> ?2 AND username <> '' AND levelMax >= ?3 AND json_valid(data) AND score > 0 "
                     "AND COALESCE(json_extract(data, '$.levelEdition'), 0) >= ?5 "
                     "ORDER BY team <> '' AND team = (SELECT team FROM player WHERE id = ?2) DESC, score DESC LIMIT ?4",
                     std::max(level, 1) - 1, player, level, MOST, EditionOf(level))) {
    const int score = row["score"];
    const int percent = allStars > 0 ? std::max(1, int(std::lround(100.0 * score / allStars))) : 100;
    scores.push_back({{"userid", row["id"]},
                      {"username", row["username"]},
                      {"avatarId", row["avatarId"]},
                      {"frameId", row["frameId"]},
                      {"bestScoreRate", percent},
                      {"bestScore", score}});  // games from before 31 December 2026 read only the rate
  }
  return scores;
}

// ---- Neighbours

// Eight who have come so far. For the same level these are always the same.
json LevelScores::ScoresOfNeighbours(int level) {
  constexpr int SHOWN = 8, LEFT_AT_TOP = 20, LOWEST_PERCENT = 40, HIGHEST_PERCENT = 160;
  int first = 0;  // the first neighbour who has come so far; in very high levels, the best ones count as such
  while (first < Neighbours::COUNT - LEFT_AT_TOP && Neighbours::FirstLevel(first) < level) first++;

  json scores = json::array();
  std::set<int> chosen;
  for (int place = 0; place < SHOWN; place++) {
    const uint32_t mix = Mix(level, place);
    int number = first + int(mix % uint32_t(Neighbours::COUNT - first));
    while (chosen.contains(number)) number = number + 1 < Neighbours::COUNT ? number + 1 : first;
    chosen.insert(number);
    const Player neighbour = world.neighbours.Get(number);
    const int percent = LOWEST_PERCENT + int(mix >> 12) % (HIGHEST_PERCENT - LOWEST_PERCENT + 1);
    scores.push_back({{"userid", neighbour.id},
                      {"username", neighbour.name},
                      {"avatarId", neighbour.avatar},
                      {"frameId", neighbour.frame},
                      {"bestScoreRate", percent},
                      {"bestScore", 0}});  // games work it out from the rate
  }
  return scores;
}

}  // namespace home
