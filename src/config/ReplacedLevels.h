// ReplacedLevels.h: levels of the game that were replaced by others. Their best scores begin anew, since the new level may never give as
// many points; their stars stay.
//
// Each line of assets/Configs/ReplacedLevels.json is an edition of the levels, counted from 1, and lists the numbers that were replaced in
// it. Every record of best scores says by which edition it was written. So a record of an older game is told apart, also one that comes
// from the player's other device: what it says of levels that were replaced since is forgotten.
#pragma once
#include "framework/core/AssetConfig.h"

struct LevelEdition {
  FIELDS(LevelEdition)
  std::vector<int> replaced;  // numbers, from 1 on
};

class ReplacedLevels : public AssetConfig<ReplacedLevels> {
  FIELDS(ReplacedLevels)
  std::vector<LevelEdition> editions;

  int Newest() const { return int(editions.size()); }
  // `scores` begins with level 1, and was written by this edition.
  void ForgetScores(std::vector<int>& scores, int edition) const;
};
