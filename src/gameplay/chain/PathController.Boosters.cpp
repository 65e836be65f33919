// PathController.Boosters.cpp: while the player aims a booster, a dark layer covers the level. What the booster can hit is
// drawn over that layer.
#include "gameplay/chain/PathController.h"

#include "engine/render/LineRenderer.h"
#include "gameplay/balls/TNTBombBall.h"
#include "gameplay/chain/ChainCreatures.h"
#include "gameplay/chain/Gates.h"
#include "gameplay/chain/LayerObjectController.h"
#include "gameplay/chain/RollixCurve.h"
#include "gameplay/session/RollixController.h"

namespace {
constexpr std::string_view OVER_DARKNESS = "Over", USUAL_LAYER = "Default";

template <class Gate>
void SetLayerOfGate(const Ref<Gate>& gate, std::string_view layer) {
  if (auto* layers = gate ? gate->template Get<LayerObjectController>() : nullptr) layers->SetLayer(layer);
}
}  // namespace

void PathController::UpdateLayer(bool isOver, bool isBot) {
  const std::string_view layer = isOver ? OVER_DARKNESS : USUAL_LAYER;
  for (const Ref<BallController>& ball : ballList) ball->SetLayerName(layer);
  UpdateGateLayer(layer, isBot);
  for (const Ref<RollixCurve>& curve : curves) curve->line->SetSortingLayerName(layer);
  if (dragonHead) dragonHead->group->SetSortingLayerName(layer);
}

// In a match this changes the gates of all paths on one side, since paths may share a gate.
void PathController::UpdateGateLayer(std::string_view layer, bool isBot) {
  if (session->levelMode != LevelMode::Pvp) return SetGateLayer(layer);
  for (const Ref<PathController>& path : session->curveControllers)
    if (path->isBotPath == isBot) path->SetGateLayer(layer);
}

void PathController::SetGateLayer(std::string_view layer) const {
  SetLayerOfGate(startGate, layer);
  SetLayerOfGate(endGate, layer);
}

void PathController::OnActiveBooster(BoosterType booster, bool isBot) {
  if (isBot != isBotPath) return;
  if (booster == BoosterType::Hammer) UpdateLayer(true, isBot);
  if (booster != BoosterType::TNT) return;
  TNTBombBall::CreateDrillLine(this);
  // The fuse burns from the hole on. So the hole stands out, and the start does not.
  UpdateGateLayer(OVER_DARKNESS, isBot);
  SetLayerOfGate(startGate, USUAL_LAYER);
  if (dragonHead) dragonHead->group->SetSortingLayerName(USUAL_LAYER);
}

void PathController::OnCancelBooster(BoosterType booster) {
  if (booster == BoosterType::TNT) TNTBombBall::RemovePlayersFirst(this);
  UpdateLayer(false, isBotPath);
}

void PathController::OnHideBlackLayer(bool isBot) {
  if (!isBot) UpdateLayer(false, isBotPath);
}
