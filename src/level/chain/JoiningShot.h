// JoiningShot.h: how a shot that has hit a chain gets into its place there. The chain counts it as one of its balls at once,
// but the shot is seen to glide from where it has hit into the row, while the balls in front of it make room.
//
// A ball has such an object only while it is on this way.
#pragma once
#include "engine/core/Math.h"

class JoiningShot {
 public:
  bool IsReplace = false;  // The shot takes a free place, so the others needn't make room.
  bool IsHitBack = false;  // The shot has entered behind the ball that it has hit.

  // The shot begins at this place, turned by this angle.
  void SetOut(Vec3 place, float angle);
  // Another part of the way is done; 1 is the whole way. Returns how much more room the shot needs in the chain now.
  float GoOn(float part, float ballSize);
  bool HasArrived() const { return snappingTime >= 1; }
  float Room() const { return insertDistance; }  // that the shot has got in the chain until now

  // Meanwhile the chain has taken the shot's place from `before` to `now`. Returns where the shot is seen: between the place
  // where it has hit the chain, which travels with the chain, and its own place.
  Vec3 Follow(Vec3 before, Vec3 now, float ballSize);
  // It turns from the angle of its flight to this one, that of its place.
  float TurnTo(float angle) const { return hitAngle + DeltaAngle(hitAngle, angle) * Clamp01(snappingTime); }

 private:
  Vec3 SnapInStartPos;
  float hitAngle = 0;
  float snappingTime = 0;  // the part of the way that is done, from 0 to 1
  float insertDistance = 0;
};
