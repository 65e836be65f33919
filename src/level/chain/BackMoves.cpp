// BackMoves.cpp: which balls of a chain are on their way back, and how fast.
#include "level/chain/BackMoves.h"

#include "level/balls/BallController.h"
#include "level/session/CoreGame.h"

// Keeps the list of balls that go back and the tween that sets their common speed. The mark on a
// ball mirrors its place in the list, so adding it twice has no effect, and ending a move clears
// both. A push back only supplies a growing speed and corrects the targets; a snap back shifts the
// targets itself, first back, then forward, and ends on its own.
void BackMove::Add(BallController* ball) {
  bool& takesPart = MarkOn(*ball);
  if (!takesPart) balls.push_back(ball);
  takesPart = true;
}

void BackMove::ForgetBalls() {
  // A ball may be gone by now, so each reference is tested before its mark is cleared.
  for (const Ref<BallController>& ball : balls)
    if (ball) MarkOn(*ball) = false;
  balls.clear();
}

// ---- PushBackMove

void PushBackMove::Accelerate(const Component& path, const Curve& curve) {
  // Two tweens at once would both write `speed`.
  acceleration.Kill();
  speed = startSpeed;
  acceleration = Tweens::Value(&path, startSpeed, endSpeed, accelerationSeconds, [this](float value) { speed = value; });
  if (curve.Empty()) acceleration.SetEase(eEase::InQuad);
  else acceleration.SetEase(curve);
}

// The upper bound keeps a ball from getting a target ahead of itself: at distance 5 with target
// 4.8, a shift of 0.5 gives 5, not 5.3.
void PushBackMove::ShiftMeetingPlace(float distance) {
  constexpr int NEXT_TO_DRIVEN_GROUP = 1;  // Group 0 is the one that is driven forward.
  for (const Ref<BallController>& ball : balls)
    if (ball && ball->groupId == NEXT_TO_DRIVEN_GROUP)
      ball->targetDistance = Clamp(ball->targetDistance + distance, 0.0f, ball->distance);
}

void PushBackMove::End() {
  acceleration.Kill();
  ForgetBalls();
}

// ---- SnapBackMove

void SnapBackMove::Begin(const Component& path) {
  acceleration.Kill();
  phase = ePhase::GoingBack;
  secondsGoingBack = 0;
  // During the delay the tween hasn't begun, so the balls must stand until then.
  speed = 0;
  acceleration =
      Tweens::Value(&path, startSpeed, 0.0f, backSeconds, [this](float value) { speed = value; }).SetEase(backEase).SetDelay(delay);
}

void SnapBackMove::ReturnWhenDue(const Component& path) {
  if (phase != ePhase::GoingBack) return;
  secondsGoingBack += CoreGameTime::deltaTime();
  // With the default times the return begins after 0.1667 + 0.25, about 0.42 seconds.
  if (secondsGoingBack < backSeconds + delay) return;
  phase = ePhase::Returning;
  acceleration.Kill();
  constexpr float FORWARD = -1;  // A speed below 0 leads the balls forward.
  acceleration = Tweens::Value(&path, 0.0f, FORWARD, returnSeconds, [this](float value) { speed = value; })
                     .SetEase(returnEase)
                     .OnComplete(Do(&path, [this] { End(); }));
}

// The tweened speed is a factor for that of the chain: 2 units a second * 3.5 * 0.02 seconds moves
// the targets back by 0.14. When the factor is below 0, the same subtraction moves them forward.
void SnapBackMove::ShiftBalls(float chainSpeed) {
  const float step = chainSpeed * speed * CoreGameTime::deltaTime();
  for (const Ref<BallController>& ball : balls) {
    if (!ball || ball->targetDistance <= 0) continue;  // A ball that waits at the start stays there.
    ball->targetDistance = std::max(0.0f, ball->targetDistance - step);
  }
}

void SnapBackMove::End() {
  acceleration.Kill();
  phase = ePhase::Resting;
  ForgetBalls();
}
