// TurningBall.cpp: turns a part of the ball, and its shadow with it.
#include "level/balls/TurningBall.h"

#include "level/session/CoreGame.h"

// Turns one part of the ball a little each frame by level time, starting from angle 0 whenever the
// ball gets new data.
FIELDS_OF(TurningBall, bullet, rotateTransform, Optional(shadowTransform), rotateSpeed)

void TurningBall::SetData(BallController* holder, PathController* path, FixedBallInfo& data) {
  BaseBall::SetData(holder, path, data);
  SetTurn(0);
}

void TurningBall::SetTurn(float angle) {
  rotateTransform->SetLocalAngle(angle);
  if (shadowTransform) shadowTransform->SetLocalAngle(angle);
}

void TurningBall::Update() {
  // At speed 100, a frame of 0.02 seconds takes off 2 degrees.
  const float angle = rotateTransform->LocalAngle() - rotateSpeed * CoreGameTime::deltaTime();
  SetTurn(std::fmod(angle, 360.0f));
}
