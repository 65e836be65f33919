// ReplacedLevels.h: updates of the game replace some levels by others. The best scores in these levels are forgotten, since
// the new level may never give as many points. Their stars stay.
//
// Each line of assets/Configs/ReplacedLevels.json is an edition of the levels, counted from 1. It lists the numbers of the
// levels that were replaced in it. Every record of best scores says by which edition it was written. So the game also
// recognises old scores that come from the player's other device, which still has an older version.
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
  // Sets the scores to 0 whose levels were replaced after `edition`, by which they
  // were written. `scores` begins with level 1.
  void ForgetScores(std::vector<int>& scores, int edition) const;
};
