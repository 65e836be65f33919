// PathLayers.cpp: which parts of a path each booster lifts over the dark layer.
#include "level/map/PathLayers.h"

#include "engine/render/LineRenderer.h"
#include "level/boosters/TNTBombBall.h"
#include "level/chain/ChainCreatures.h"
#include "level/chain/PathController.h"
#include "level/effects/LayerObjectController.h"
#include "level/map/Gates.h"
#include "level/map/RollixCurve.h"
#include "level/session/LevelEvents.h"
#include "level/session/RollixController.h"

FIELDS_OF(PathLayers)

namespace {
constexpr std::string_view OVER_DARKNESS = "Over", USUAL_LAYER = "Default";

template <class Gate>
void SetLayerOfGate(const Ref<Gate>& gate, std::string_view layer) {
  if (auto* layers = gate ? gate->template Get<LayerObjectController>() : nullptr) layers->SetLayer(layer);
}

void SetGateLayer(const PathController& path, std::string_view layer) {
  SetLayerOfGate(path.startGate, layer);
  SetLayerOfGate(path.endGate, layer);
}
}  // namespace

void PathLayers::OnEnable() {
  path = Get<PathController>();
  Listen(LevelEvents::OnActiveBooster, &PathLayers::OnActiveBooster);
  Listen(LevelEvents::OnCancelBooster, &PathLayers::OnCancelBooster);
  Listen(LevelEvents::OnHideBlackLayer, &PathLayers::OnHideBlackLayer);
  Listen(LevelEvents::OnUpdateLayer, &PathLayers::UpdateLayer);
}

// Draws the path over the dark layer, or under it again.
void PathLayers::UpdateLayer(bool isOver, bool isBot) {
  const std::string_view layer = isOver ? OVER_DARKNESS : USUAL_LAYER;
  for (const Ref<BallController>& ball : path->ballList) ball->SetLayerName(layer);
  UpdateGateLayer(layer, isBot);
  for (const Ref<RollixCurve>& curve : path->curves) curve->line->SetSortingLayerName(layer);
  if (path->dragonHead) path->dragonHead->group->SetSortingLayerName(layer);
}

// In a match this changes the gates of all paths on one side, since paths may share a gate.
void PathLayers::UpdateGateLayer(std::string_view layer, bool isBot) {
  if (Session()->levelMode != LevelMode::Pvp) return SetGateLayer(*path, layer);
  for (const Ref<PathController>& each : Session()->curveControllers)
    if (each->isBotPath == isBot) SetGateLayer(*each, layer);
}

void PathLayers::OnActiveBooster(BoosterType booster, bool isBot) {
  if (isBot != path->isBotPath) return;
  if (booster == BoosterType::Hammer) UpdateLayer(true, isBot);
  if (booster != BoosterType::TNT) return;
  TNTBombBall::CreateDrillLine(path);
  // The fuse burns from the hole on. So the hole stands out, and the start does not.
  UpdateGateLayer(OVER_DARKNESS, isBot);
  SetLayerOfGate(path->startGate, USUAL_LAYER);
  if (path->dragonHead) path->dragonHead->group->SetSortingLayerName(USUAL_LAYER);
}

void PathLayers::OnCancelBooster(BoosterType booster) {
  if (booster == BoosterType::TNT) TNTBombBall::RemovePlayersFirst(path);
  UpdateLayer(false, path->isBotPath);
}

void PathLayers::OnHideBlackLayer(bool isBot) {
  if (!isBot) UpdateLayer(false, path->isBotPath);
}
