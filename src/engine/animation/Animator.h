// Animator.h: plays the states of a set of clips. A state may lead to a next one, wait for a trigger and take its speed
// from a parameter. Switched on, it enters its first state anew.
#pragma once
#include "engine/animation/MotionPlayer.h"

struct ClipState;

class Animator : public MotionPlayer {
  FIELDS(Animator)

  void OnEnable() override;

  // From a part (0 to 1) of the state. The state that a layer is in already is not restarted, unless forced.
  Playing Play(std::string_view state, bool force = false, int layer = 0, float from = 0);
  // The fade is a part of the state's length.
  Playing CrossFade(std::string_view state, float fade, int layer = 0, float from = 0);
  void SetTrigger(std::string_view trigger);
  void SetFloat(std::string_view parameter, float value);

  bool HasState(std::string_view state) const;
  bool IsIn(std::string_view state, int layer = 0) const {
    return size_t(layer) < current.size() && current[size_t(layer)] == state;
  }
  // Of a layer; empty or 0 when there is none. The time goes on past 1 while a clip loops.
  std::string CurrentState(int layer = 0) const;
  float CurrentLength(int layer = 0) const;
  float NormalizedTime(int layer = 0) const;

  // States can also be known by a number.
  static int StateHash(std::string_view state);
  std::string StateOf(int hash) const;

 protected:
  void OnClipEnd(int layer) override;

 private:
  Playing Enter(const ClipState& state, int layer, float from, float fade);
  std::vector<std::string> current;  // state by layer
  Map<std::string, float> parameters;
};
