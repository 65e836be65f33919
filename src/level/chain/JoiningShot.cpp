// JoiningShot.cpp: the way of a shot into its place, and the room that it needs there.
#include "level/chain/JoiningShot.h"

void JoiningShot::SetOut(Vec3 place, float angle) {
  SnapInStartPos = place;
  hitAngle = angle;
  snappingTime = insertDistance = 0;
}

float JoiningShot::GoOn(float part, float ballSize) {
  snappingTime = std::min(snappingTime + part, 1.0f);
  // A ball is smaller than one unit, so it has all its room a little before it arrives.
  const float room = std::min(snappingTime, ballSize);
  const float growth = room - insertDistance;
  insertDistance = room;
  return growth;
}

Vec3 JoiningShot::Follow(Vec3 before, Vec3 now, float ballSize) {
  const Vec3 way = now - before;
  const bool isThroughPortal = way.Length() > ballSize;
  SnapInStartPos = isThroughPortal ? now : SnapInStartPos + way;
  return Lerp(SnapInStartPos, now, snappingTime);
}
