// ClosingBalls.h: the first part of the closing show. The gun turns some of the balls that are left into powers, which then
// burst the others. Meanwhile the player gets the points of ClosingScore::PointsOfSkill, such as those for time that was not needed.
#pragma once
#include <vector>

#include "engine/routines/Routine.h"

class BallController;
class ClosingShow;
class RollixController;
enum class BallStyle : int;

class ClosingBalls {
 public:
  ClosingBalls(RollixController& session, ClosingShow& show) : session(session), show(show) {}
  ClosingBalls(const ClosingBalls&) = delete;  // Its routines need this very object.
  Routine CRBurstBalls();

 private:
  void CountShotsDown();
  void PayForSkill();
  std::vector<Ref<BallController>> BallsToConvert() const;
  void ShootPowerAt(BallController* ball, BallStyle power, int eye);
  void ConvertToPower(BallController* ball, BallStyle power);
  bool BurstPowers();

  RollixController& session;
  ClosingShow& show;
};
