// LevelScores.h: what the player has reached in a level, and how many stars a score is worth.
#pragma once
#include "engine/types/Fields.h"

struct LevelSaveInfo {
  FIELDS(LevelSaveInfo)
  int _Level = -1;
  int _Star = 0;
  int _BestScore = 0;
  bool _IsStarChanged = false;
  int LastBestScore = 0;  // the best score before the last game

  LevelSaveInfo() = default;
  LevelSaveInfo(int level, int star, int bestScore) : _Level(level), _Star(star), _BestScore(bestScore) {}
  // A star count or score below the present one changes nothing.
  void SetStar(int star);
  void SetBestScore(int score);
};

// The scores for two and three stars, in a range of levels.
struct ScoreRuleInfo {
  FIELDS(ScoreRuleInfo)
  int fromLevel = 0, toLevel = 0;  // both included
  int scorePlusStar = 0;           // the least score for two stars
  int nextScorePlusStar = 0;       // the least score for three stars
};

class ScoreRuleSO : public Resource {
  FIELDS(ScoreRuleSO)
  std::vector<ScoreRuleInfo> scoreRuleInfo;
};
