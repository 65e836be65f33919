/*
 * Once a frame this decides whether the gate or gun beside the Animator is threatened, and plays
 * the other mood if that has changed. It leaves calm or alarmed just for its opposite, so a third
 * clip in progress is not cut short here.
 */
#include "gameplay/interface/DangerMood.h"

#include "gameplay/balls/BaseGun.h"
#include "gameplay/chain/Gates.h"
#include "gameplay/chain/PathController.h"
#include "gameplay/session/RollixController.h"

FIELDS_OF(DangerMood, calm, alarmed)

void DangerMood::Awake() {
  animator = Get<Animator>();
  gate = Get<EndGate>();
  gun = Get<BaseGun>();
}

bool DangerMood::Threatened() const {
  const RollixController* session = RollixController::I;
  bool isMatch = session->IsPvp();
  // A lost level or a finished match leaves a gun other than the winner alarmed even with no chain
  // near; gates calm down.
  if (session->IsLose() || (session->IsEnd() && isMatch))
    return !gate && gun.Get() != session->winner.Get();  // whatever the reason
  if (session->IsEnd()) return false;
  bool isOpponent = gun && gun.Get() == session->OpponentGun.Get();
  auto minds = [&](const PathController* path) {
    return gate ? path->endGate.Get() == gate.Get() : !isMatch || path->isBotPath == isOpponent;
  };
  for (const Ref<PathController>& path : session->curveControllers)
    if (path && path->Danger() >= 0 && minds(path.Get())) return true;
  return false;
}

void DangerMood::Update() {
  if (!RollixController::IsInstanceValid()) return;
  bool threatened = Threatened();
  if (animator->IsIn(threatened ? calm : alarmed)) animator->Play(threatened ? alarmed : calm);
}
