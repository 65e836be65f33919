// DangerMood.h: a gun or the gate at a hole looks worried while a chain is near its hole. A gate looks only at the chains
// that lead to it. In a match, a gun looks only at the chains of its side.
#pragma once
#include "engine/animation/Animator.h"

class BaseGun;
class EndGate;
class PathController;

class DangerMood : public Component {
  FIELDS(DangerMood)
  std::string calm = "Idle", alarmed = "Worried";  // states of the Animator on this object. In all others it is left alone.

  void Awake() override;
  void Update() override;

 private:
  bool IsWorried() const;
  bool CaresFor(const PathController& path) const;
  Ref<Animator> animator;
  Ref<EndGate> gate;  // on this object, if it is a gate
  Ref<BaseGun> gun;  // on this object, if it is a gun
};
