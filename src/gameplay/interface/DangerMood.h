// DangerMood.h: changes an Animator from its calm state to an alarmed one while a chain is near its hole. An end gate
// minds only the chains that lead to it, a gun of a match only its own.
#pragma once
#include "engine/animation/Animator.h"

class BaseGun;
class EndGate;
class PathController;

class DangerMood : public Component {
  FIELDS(DangerMood)
  std::string calm = "Idle", alarmed = "Worried";

  void Awake() override;
  void Update() override;

 private:
  bool Threatened() const;
  Ref<Animator> animator;
  Ref<EndGate> gate;
  Ref<BaseGun> gun;
};
