// LevelScores.h: what the player has reached in a level, and how many stars a score is worth.
#pragma once
#include "engine/core/Fields.h"

struct LevelSaveInfo {
  FIELDS(LevelSaveInfo)
  int _Level = -1;
  int _Star = 0;
  int _BestScore = 0;
  bool _IsStarChanged = false;
  int LastBestScore = 0;  // the best one before the last game

  LevelSaveInfo() = default;
  LevelSaveInfo(int level, int star, int bestScore) : _Level(level), _Star(star), _BestScore(bestScore) {}
  // Both only rise.
  void SetStar(int star);
  void SetBestScore(int score);
};

struct ScoreRuleInfo {
  FIELDS(ScoreRuleInfo)
  int fromLevel = 0, toLevel = 0;  // both included
  int scorePlusStar = 0;           // from here on two stars
  int nextScorePlusStar = 0;       // and from here on three
};

class ScoreRuleSO : public Resource {
  FIELDS(ScoreRuleSO)
  std::vector<ScoreRuleInfo> scoreRuleInfo;
};
