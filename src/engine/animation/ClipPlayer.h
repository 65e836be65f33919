// ClipPlayer.h: plays named clips, one at a time.
#pragma once
#include "engine/animation/MotionPlayer.h"

class ClipPlayer : public MotionPlayer {
  FIELDS(ClipPlayer)
  std::string clip;         // the one that Play() plays; the first one when empty
  bool playAtStart = false;  // whenever it is switched on

  void OnEnable() override;

  // A clip that is already running goes on, unless forced. The player must be switched on.
  Playing Play();
  Playing Play(std::string_view name, bool force = false);
  Playing CrossFade(std::string_view name, float seconds = 0.1f);
  // Leaves the pose as it is.
  void Stop();
  bool IsPlaying() const;
  bool IsPlaying(std::string_view name) const;
  // Of the running clip, in seconds.
  float Time() const;
  void SetTime(float seconds);
};
