// LevelScores.h: other players' best scores in a level, which games show before the level begins.
#pragma once
#include "Part.h"

namespace home {

class LevelScores : public Part {
 public:
  explicit LevelScores(World& world);

 private:
  json GetScores(Transaction&, Call&);
  json ScoresOfPeople(const std::string& player, int level);
  json ScoresOfNeighbours(int level);

  int ScoreForAllStars(int level) const;
  int EditionOf(int level) const;
};

}  // namespace home
