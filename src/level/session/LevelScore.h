// LevelScore.h: counts what bursts in a level: for the goal, for coins and for points. Others tell the session, which hands it
// on to this part:
//
//   Session()->Collect(ball->style, ball->clearStyle, place, isBot);  // A ball has burst.
//
// In a match `isBot` says who has done it: true for the computer.
#pragma once
#include "engine/core/Event.h"

class BallController;
class RollixController;
enum class BallStyle : int;
enum class BoosterType : int;
enum class ScoreTextType : int;

class LevelScore {
 public:
  explicit LevelScore(RollixController& session) : session(session) {}
  LevelScore(const LevelScore&) = delete;  // What flies comes back to this very object.

  // ---- The goal
  void InitTarget();  // as the level's record says
  std::vector<BallStyle> GetTargetCollectStyles() const;
  // How many things the player still has to collect. What came beyond one target counts for the others here.
  int GetTextTargetCollectLeft() const;

  // ---- Collecting
  // A ball of these styles has burst there. It counts for the goal, or flies to the counter as a coin.
  void Collect(BallStyle ballStyle, BallStyle clearStyle, Vec3 position, bool isBot);
  void CollectCoin(Vec3 position);  // A coin counts, wherever it came from.
  void CollectCoinAnimation(Vec3 startPos, Action<> onComplete);

  // ---- Points
  // A text praises the player for what has happened there: a combo, for instance, and how many matches it has.
  void AddScoreWithText(bool isBot, int score, Vec3 position, ScoreTextType scoreType, ScoreTextType subType, int subCount);
  void AddScoreOnMatch(bool isBot, int score, int strikeCount, Vec3 position);
  void AddBoosterScore(BoosterType booster);  // It has done its work.

  // What a match adds to the counter of bombs. `chainCount` of its balls were chained, and are still there.
  float GetBombActivationPointByCombo(int matchCount, int chainCount) const;
  // How far the lowest of these balls is from the counter.
  void GetCoinFarthestCollectDistance(const std::vector<BallController*>& balls);

 private:
  void CountForTarget(BallStyle style, bool isBot);
  void LetCoinFly(Vec3 position);

  RollixController& session;
};
