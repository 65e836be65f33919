// Animator.h: plays the states of a set of clips. A state may lead to the next one, wait for a trigger, and take its speed from a
// parameter: see ClipState. Whenever the animator is switched on, it enters its first state.
#pragma once
#include "engine/animation/MotionPlayer.h"

struct ClipState;

class Animator : public MotionPlayer {
  FIELDS(Animator)

  void OnEnable() override;

  // Enters a state at a part of its clip, from 0 to 1. If the layer is in this state already, it goes on, unless `force` starts
  // it anew.
  Playing Play(std::string_view state, bool force = false, int layer = 0, float from = 0);
  // Leads from the present pose into the state. `fade` is how long that takes, in parts of the state's clip.
  Playing CrossFade(std::string_view state, float fade, int layer = 0, float from = 0);
  // Enters the state that waits for this trigger.
  void SetTrigger(std::string_view trigger);
  void SetFloat(std::string_view parameter, float value);

  bool HasState(std::string_view state) const;
  bool IsIn(std::string_view state, int layer = 0) const {
    return size_t(layer) < stateNames.size() && stateNames[size_t(layer)] == state;
  }
  // These three give an empty text or 0 if the layer has no state.
  std::string CurrentState(int layer = 0) const;
  float CurrentLength(int layer = 0) const;   // in seconds
  float NormalizedTime(int layer = 0) const;  // in lengths of the clip: goes on beyond 1 while it loops

  // States can also be known by a number that is made of their names.
  static int StateHash(std::string_view state);
  std::string StateOf(int hash) const;  // empty if there is none

 protected:
  void OnClipEnd(int layer) override;

 private:
  const ClipState* FindState(std::string_view state) const;
  Playing Enter(const ClipState& state, int layer, float from = 0, float fade = 0);
  float PaceOf(const ClipState& state) const;

  std::vector<std::string> stateNames;  // of each layer
  Map<std::string, float> parameters;
};
