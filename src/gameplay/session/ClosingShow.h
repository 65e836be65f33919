// ClosingShow.h: what happens between the last match of a won level and its result. The gun turns some of the balls that are
// left into powers, which burst the others. Then it shoots at the head and the bug of each chain, and they become coins. All
// of it adds to the score. A tap ends the show, and brings some coins instead of what hasn't burst by then.
//
// ClosingScore.h tells how many points that is.
#pragma once
#include "engine/core/Event.h"
#include "engine/core/Routine.h"

class BallController;
class Object;
class PathController;
class RollixController;
enum class BallStyle : int;

class ClosingShow {
 public:
  explicit ClosingShow(RollixController& session) : session(session) {}
  ClosingShow(const ClosingShow&) = delete;  // Its routines need this very object.
  void Reset() { isSkipped = false; }  // for another level

  Routine CRPlay();  // the whole show. If it is skipped already, the player only gets the coins for that.
  Routine CRWait(float seconds);  // ends at once if the show is skipped
  void Skip();
  bool IsSkipped() const { return isSkipped; }

 private:
  // ---- Balls
  Routine CRBurstBalls();
  std::vector<Ref<BallController>> BallsToConvert() const;
  void CountShotsDown();
  void PayForSkill();
  void ShootPowerAt(BallController* ball, BallStyle power, int eye);
  void ConvertToPower(BallController* ball, BallStyle power);
  bool BurstPowers();
  // ---- Creatures
  Routine CRBurstCreatures();
  Routine CRSweep(Ref<PathController> path);
  bool HasBug(const PathController* path) const;
  int GetFirstEyeIndexOfConvertHeadAndTail(const PathController* path) const;
  void ShootAtCreature(Object* creature, int eye, float delay, const std::string& sound);
  void BurstIntoCoins(Object* creature);
  // Lets a light fly from one of the gun's eyes to the target. The eyes take turns, so `eye` may be any number from 0 on.
  // `arrived` is called in any case, unless the level is cleared before.
  void ShootFromEye(int eye, Object* target, float delay, float seconds, Action<> arrived);

  RollixController& session;  // owns the show
  bool isSkipped = false;
};
