#include "gameplay/interface/DangerMood.h"

#include "gameplay/chain/Gates.h"
#include "gameplay/chain/PathController.h"
#include "gameplay/session/RollixController.h"

FIELDS_OF(DangerMood, calm, alarmed)

void DangerMood::Awake() {
  animator = Get<Animator>();
  gate = Get<EndGate>();
}

bool DangerMood::Threatened() const {
  const RollixController* session = RollixController::I;
  if (session->IsLose) return !gate;  // a gun is sad, whatever the reason
  if (session->IsEnd) return false;
  for (const Ref<PathController>& path : session->curveControllers)
    if (path && path->IsWarning() && (!gate || path->endGate.Get() == gate.Get())) return true;
  return false;
}

void DangerMood::Update() {
  if (!RollixController::IsInstanceValid()) return;
  bool threatened = Threatened();
  if (animator->IsIn(threatened ? calm : alarmed)) animator->Play(threatened ? alarmed : calm);
}
