// ClipPlayer.h: plays clips by their names, one at a time.
#pragma once
#include "engine/animation/MotionPlayer.h"

class ClipPlayer : public MotionPlayer {
  FIELDS(ClipPlayer)
  std::string clip;          // what Play() plays; empty: the first one of the set
  bool playAtStart = false;  // plays that whenever it is switched on

  void OnEnable() override;

  // A clip that runs already goes on, unless `force` starts it anew. Nothing is played while the player is switched off.
  Playing Play();
  Playing Play(std::string_view name, bool force = false);
  // Leads from the present pose into the clip.
  Playing CrossFade(std::string_view name, float seconds = 0.1f);
  // Leaves the pose as it is.
  void Stop();
  bool IsPlaying() const;
  bool IsPlaying(std::string_view name) const;
  // How far the clip has come, in seconds, with all passes of a loop.
  float Time() const;
  void SetTime(float seconds);
};
