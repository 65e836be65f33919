// LevelSounds.h: sounds that tell how a level stands. A heart beats while a chain is near its hole, and what plays in loops
// is silent while something covers the level, and after its end.
#pragma once

class RollixController;

class LevelSounds {
 public:
  // To be called in each frame.
  void Update(const RollixController& session, float frameSeconds);

 private:
  void BeatHeart(float danger, float frameSeconds);
  void QuietLoops(const RollixController& session);

  bool isHeartBeating = false;
  float secondsSinceBeat = 0;

  // Each state is more silent than the one before it.
  enum class eLoops { Heard, Over, Covered };
  eLoops loops = eLoops::Heard;
};
