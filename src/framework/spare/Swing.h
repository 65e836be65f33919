// Swing.h: lets a sign that hangs on its middle swing when it is pushed.
#pragma once
#include "engine/tweens/Tween.h"

namespace SharedHelper {
// Swing: how an object that hangs on its middle swings after a push. It turns out, then back beyond its place of rest, and
// then to rest.
struct Swing {
  float swingDuration = 0.5f;             // seconds of the first turn after a normal push
  float autoRotateSpeed = 60;             // the speed of a normal push
  float swingAngle = 30;                  // the widest angle, in degrees
  float swingReturnTimePerAngle = 0.02f;  // seconds for each degree of the way back
  float swingReturnRatio = 0.5f;          // how far it turns beyond its place of rest, as a part of the first turn
};
// Pushes the object. Does nothing before `seqPlayLimitTime`, which each push sets to the time at which its first turn is
// over.
void StartSwinging(float& seqPlayLimitTime, Object* spinWood, Sequence& lastSpinSeq, const Swing& swing, float deltaSpeed,
                   bool isRightFist);
}  // namespace SharedHelper
