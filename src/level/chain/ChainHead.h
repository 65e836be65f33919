// ChainHead.h: what the creature in front of a chain does. It runs ahead of the first ball, and shows how things stand. A
// shot can daze it. When it comes to the hole, the level is lost unless the player still saves it.
//
// How the creature is drawn, DragonHead knows (ChainCreatures.h). Some sets of balls have none.
#pragma once
#include "engine/routines/Routine.h"

class PathController;

class ChainHead {
 public:
  explicit ChainHead(PathController& path) : path(path) {}
  ChainHead(const ChainHead&) = delete;  // Its routines need this very object.

  void ForgetLevel();
  void BeginLevel();
  void BeginToMove();  // The chain comes out of the start, and the head gets ahead of it.
  // To be called in each frame, after the balls have moved. Returns true if the head is in the hole.
  bool UpdateHead();

  void PlayHead(std::string_view state);  // a state of the animator
  void CalmHead();                        // back to what the head does when nothing is going on, at the hole and elsewhere
  bool isDragonNear() const { return isAtMouth; }  // The head is at the hole.

  void SetStun();                                                // The head was hit.
  bool isStun() const { return daze == eDaze::Stunned; }         // The chain stands.
  bool isStunIgnore() const { return daze != eDaze::None; }      // Shots pass the head.

 private:
  void UpdateHeadImage();
  void SetAtMouth(bool isThere);
  Routine CRStun();
  Routine CRChangeDragonIdleAnim();

  // After a hit the head is stunned for a moment, and dazed for a little longer.
  enum class eDaze { None, Stunned, Dazed };

  PathController& path;
  float dragonHeadOffset = 0;  // from the first ball to the head
  bool isAtMouth = false;
  eDaze daze = eDaze::None;
  RoutineHandle crStun, crDragonIdle;
};
