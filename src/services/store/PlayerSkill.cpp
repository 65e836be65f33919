// PlayerSkill.cpp: turns stars, moves and time into a judgement.
#include "services/store/PlayerSkill.h"

#include <numeric>

#include "player/levels/LevelUnlockData.h"
#include "services/analytics/LevelTrackingInfo.h"

ENUM_NAMES(eSkillUserState)

void PlayerSkill::OnLoaded() {
  Star.resize(JUDGED_LEVELS, -1);
  MoveLeft.resize(JUDGED_LEVELS, -1);
  PlayTime.resize(JUDGED_LEVELS, -1);
}

void PlayerSkill::NoteLevel(const LevelTrackingInfo& level) {
  const bool isJudged = level.stage >= 1 && size_t(level.stage) <= JUDGED_LEVELS;
  if (!isJudged) return;
  const size_t index = size_t(level.stage) - 1;
  Star[index] = std::max(Star[index], level.star);
  MoveLeft[index] = std::max(MoveLeft[index], level.move_left);
  float& shortestTime = PlayTime[index];
  const bool isFirstResult = shortestTime < 0;
  shortestTime = isFirstResult ? level.play_time : std::min(shortestTime, level.play_time);
  if (size_t(level.stage) == JUDGED_LEVELS) Judge();
}

static constexpr int STRONG = 1, FAIR = 2, WEAK = 3;

// For results of which more are better. Both limits must be exceeded.
static int ScoreOf(double value, double fairAbove, double strongAbove) {
  if (value > strongAbove) return STRONG;
  return value > fairAbove ? FAIR : WEAK;
}

static int ScoreOfTime(double seconds) {
  constexpr double STRONG_WITHIN = 15, FAIR_WITHIN = 30;
  if (seconds <= STRONG_WITHIN) return STRONG;
  return seconds <= FAIR_WITHIN ? FAIR : WEAK;
}

// `score` is the sum of three scores, so it lies between 3 and 9.
static eSkillUserState SkillOf(int score) {
  if (score <= 4) return eSkillUserState::High;
  return score <= 6 ? eSkillUserState::Mid : eSkillUserState::Low;
}

template <class T>
static double Average(const std::vector<T>& list) {
  return std::accumulate(list.begin(), list.end(), 0.0) / double(list.size());
}

void PlayerSkill::Judge() {
  if (IsEvaluate) return;
  constexpr int USUAL_MOVES_LEFT = 15;
  constexpr float USUAL_SECONDS = 30;
  // Levels that were won before this record existed have no results, and levels without a limit of shots have no moves left.
  for (size_t i = 0; i < JUDGED_LEVELS; i++) {
    if (Star[i] < 0) Star[i] = LevelUnlockData::I->GetStar(int(i));
    if (MoveLeft[i] < 0) MoveLeft[i] = USUAL_MOVES_LEFT;
    if (PlayTime[i] < 0) PlayTime[i] = USUAL_SECONDS;
  }
  const int scoreOfMoves = ScoreOf(Average(MoveLeft), 15, 25);
  const int scoreOfStars = ScoreOf(Average(Star), 1.5, 2.5);
  TotalEvalScore = scoreOfMoves + scoreOfStars + ScoreOfTime(Average(PlayTime));
  SkillState = SkillOf(TotalEvalScore);
  IsEvaluate = true;
}

void PlayerSkill::JudgeIfTooLate(int wonLevels) {
  const bool isTooLate = size_t(wonLevels) > JUDGED_LEVELS;
  if (IsEvaluate || !isTooLate) return;
  IsEvaluate = true;
  if (SkillState == eSkillUserState::None) SkillState = eSkillUserState::Low;
}
