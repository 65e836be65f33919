/*
 * Turns one push into a sequence of three turns: out, back beyond rest, and to rest. The caller
 * keeps the sequence and the time limit between pushes, so both must be passed in again for the
 * same object.
 */
#include "framework/spare/Swing.h"

#include "engine/core/Clock.h"
#include "framework/sound/SoundController.h"

namespace SharedHelper {

void StartSwinging(float& seqPlayLimitTime, Object* spinWood, Sequence& lastSpinSeq, const Swing& swing, float deltaSpeed,
                   bool isRightFist) {
  if (Clock::Time() < double(seqPlayLimitTime)) return;
  SoundController::RunVibration(eHaptic::LightImpact);
  // The old swing must end first, or two sequences would turn the object at once.
  lastSpinSeq.Kill();

  // How strong the push is; 1 is a normal one.
  const float push = swing.autoRotateSpeed == 0 ? 0 : std::abs(deltaSpeed / (swing.autoRotateSpeed / 60));
  // A stronger push doesn't turn it farther, only faster: with the default values, a deltaSpeed of
  // 2 makes push 2, so it turns 30 degrees in 0.25 seconds.
  const float out = swing.swingAngle * std::min(push, 1.0f) * (isRightFist ? 1 : -1);
  const float back = -out * swing.swingReturnRatio;
  constexpr float SHORTEST_SECONDS = 0.1f, PART_UNTIL_NEXT_PUSH = 1.08f;
  const float duration = std::max(push == 0 ? swing.swingDuration : swing.swingDuration / push, SHORTEST_SECONDS);
  auto turn = [&](float to, float seconds) { return Tweens::Rotate(spinWood, to, seconds).SetEase(eEase::InOutQuad); };
  lastSpinSeq = Tweens::Sequence();
  lastSpinSeq.Append(turn(out, duration));
  // Out to 30 and back to -15 is 45 degrees, which takes 0.9 seconds at 0.02 each.
  lastSpinSeq.Append(turn(back, std::abs(out - back) * swing.swingReturnTimePerAngle));
  lastSpinSeq.Append(turn(0, std::abs(back) * swing.swingReturnTimePerAngle));
  seqPlayLimitTime = float(Clock::Time()) + duration * PART_UNTIL_NEXT_PUSH;
}

}  // namespace SharedHelper
