// ClosingShow.h: what happens between the last match of a won level and its result. The gun turns some of the balls that are left
// into powers, which burst the others. Then it shoots at the head and the bug of each chain, and they become coins. All of it
// adds to the score. A tap ends the show, and brings some coins instead of what hasn't burst by then.
//
// RollixController::CRWin plays the parts of the show one after the other.
#pragma once
#include "engine/core/Event.h"
#include "engine/core/Routine.h"

class BallController;
class Object;
class PathController;
class RollixController;
enum class BallStyle : int;
enum class BoosterType : int;

class ClosingShow {
 public:
  explicit ClosingShow(RollixController& session) : session(session) {}
  ClosingShow(const ClosingShow&) = delete;  // Its routines need this very object.
  void Reset() { isSkipped = false; }  // for another level

  // ---- The parts of the show
  Routine CRBurstBalls();
  Routine CRBurstCreatures();
  Routine CRWait(float seconds);  // ends at once if the show is skipped

  void Skip();
  bool IsSkipped() const { return isSkipped; }

  // The points that the show would bring now, if it were seen to its end.
  int ScoreOfShow() const;
  // How many of so many balls become powers.
  static int GetConvertAmount(int balls);

 private:
  // ---- Balls
  std::vector<BoosterType> Powers() const;
  std::vector<Ref<BallController>> BallsToConvert() const;
  void CountShotsDown();
  void PayForSkill();
  void ShootPowerAt(BallController* ball, BallStyle power, int eye);
  void ConvertToPower(BallController* ball, BallStyle power);
  bool BurstPowers();
  // ---- Creatures
  Routine CRSweep(Ref<PathController> path);
  bool HasBug(const PathController* path) const;
  int GetFirstEyeIndexOfConvertHeadAndTail(const PathController* path) const;
  void ShootAtCreature(Object* creature, int eye, float delay, const std::string& sound);
  void BurstIntoCoins(Object* creature);
  // Lets a light fly from one of the gun's eyes to the target. `arrived` is called in any case, unless the level is cleared
  // before.
  void ShootFromEye(int eye, Object* target, float delay, float seconds, Action<> arrived);

  RollixController& session;  // owns the show
  bool isSkipped = false;
};
