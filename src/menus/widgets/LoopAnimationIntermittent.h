// LoopAnimationIntermittent.h: plays a clip, then another one in which it rests, and begins again.
#pragma once
#include "framework/ui/BaseUIComp.h"

class ClipPlayer;

class LoopAnimationIntermittent : public BaseUIComp {
  FIELDS(LoopAnimationIntermittent)
  Ref<ClipPlayer> anim;
  std::string animationShowName, animationIdleName;
  float delayRunIdle = 0;          // seconds between the first clip and the rest
  float delayContinueRunShow = 1;  // seconds of the rest

  // Begins again, but doesn't play the first clip this time.
  void WaitRunAnimationIdle();
  void OnEnable() override;
  void OnDisable() override { StopAllRoutines(); }

 private:
  Routine CRLoop();
  // From the first clip, which plays already, to the end of the rest.
  Routine CRRest();
  Routine CRRestAndLoop();
  bool hasWaitRunAnimationIdle = false;  // The first clip has ended, and the next one hasn't begun.
};
