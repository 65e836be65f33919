// LevelScores.cpp: the record of one level, in which stars and score only rise.
#include "player/levels/LevelScores.h"

#include "engine/routines/Routine.h"

FIELDS_OF(LevelSaveInfo, _Level, _Star, _BestScore, _IsStarChanged, LastBestScore)
FIELDS_OF(ScoreRuleInfo, fromLevel, toLevel, scorePlusStar, nextScorePlusStar)
FIELDS_OF(ScoreRuleSO, scoreRuleInfo)

void LevelSaveInfo::SetStar(int star) {
  if (star <= _Star) return;
  _Star = star;
  _IsStarChanged = true;
}

void LevelSaveInfo::SetBestScore(int score) {
  LastBestScore = _BestScore;
  _BestScore = std::max(_BestScore, score);
}
