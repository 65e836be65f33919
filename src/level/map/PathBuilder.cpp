// PathBuilder.cpp: where the gates of a path stand, how they are turned, and what its line looks like.
#include "level/map/PathBuilder.h"

#include "engine/data/Resources.h"
#include "level/chain/PathController.h"
#include "level/config/RollixGlobalConfig.h"
#include "level/map/Gates.h"
#include "level/map/RollixCurve.h"
#include "level/session/CoreGame.h"
#include "level/session/RollixController.h"

namespace {
struct LineLooks {
  float width;
  Res<Sprite> texture;  // none: that of the curve's template
};

LineLooks ChooseLineLooks(const LevelConfig& level) {
  const RollixGlobalConfig& config = *RollixGlobalConfig::I;
  const bool isGalaxy = Session()->hasShowBackgroundGalaxy && !config.customeLineGalaxy.empty();
  const std::string& lineName = isGalaxy ? config.customeLineGalaxy : level.customLine;
  constexpr float USUAL_WIDTH = 0.46f, USUAL_CUSTOM_WIDTH = 0.6f;
  LineLooks looks{USUAL_WIDTH, {}};
  if (!lineName.empty()) {
    const float listedWidth = config.dictCustomLines.Get(lineName);
    looks.width = listedWidth > 0 ? listedWidth : USUAL_CUSTOM_WIDTH;
    looks.texture = Resources::Load<Sprite>("MapLines/" + lineName);
  }
  if (level.customLineSize > 0) looks.width = level.customLineSize;
  return looks;
}
// In degrees: the direction in which the chain leaves a curve.
float EndAngle(const RollixCurve& curve) { return curve.bgMath.AngleAt(curve.curveLength); }

// The direction from the curve's first bit back to its start: against the chain, which comes from there.
float StartAngle(const RollixCurve& curve) {
  constexpr float FIRST_BIT = 0.5f;
  return AngleOf(curve.bgMath.PositionAt(0) - curve.bgMath.PositionAt(FIRST_BIT));
}

// Several paths may begin or end at the same place. Then they share the gate of the first one, and the others hide theirs.
// Returns the gate that is shared, or null if this gate stays.
template <class T>
T* ShareGate(std::vector<Ref<T>>& gates, T* gate) {
  constexpr float SAME_PLACE = 0.2f;
  for (const Ref<T>& other : gates)
    if (other && (Vec2(other->object->Position()) - Vec2(gate->object->Position())).Length() <= SAME_PLACE) {
      gate->SetActive(false);
      return other;
    }
  gates.push_back(gate);
  return nullptr;
}

void AddStartGate(PathController& path) {
  Object* original = RollixGlobalConfig::I->rollixObject.startGate;
  const float angle = StartAngle(*path.curves.front()) + 180;
  path.startGate = GamePoolManager::OtherPool()->Spawn(original, path.CalcPositionByDistance(0), angle)->Get<StartGateController>();
  if (StartGateController* shared = ShareGate(Session()->startGateList, path.startGate.Get())) shared->SetGate2();
}

void AddPortal(int index, const RollixCurve& before, const RollixCurve& next) {
  Object* original = RollixGlobalConfig::I->rollixObject.hole;
  auto* portal = GamePoolManager::OtherPool()->Spawn(original)->Get<PortalHole>();
  portal->SetSprite(index);
  portal->SetEnterTransform(before.bgMath.PositionAt(before.curveLength), EndAngle(before));
  portal->SetExitTransform(next.bgMath.PositionAt(0), StartAngle(next));
}

void AddEndGate(PathController& path) {
  Object* original = RollixGlobalConfig::I->rollixObject.endGate;
  const float angle = EndAngle(*path.curves.back());
  path.endGate = GamePoolManager::OtherPool()->Spawn(original, path.CalcPositionByDistance(path.totalLength))->Get<EndGate>();
  path.endGate->SetAngle(angle);
  if (EndGate* shared = ShareGate(Session()->endGateList, path.endGate.Get())) {
    shared->SetHole2();
    shared->MeetAngle(angle);
    path.endGate = shared;
  }
  Session()->endGate = path.endGate;
}
}  // namespace

void PathBuilder::AddCurves(PathController& path, const std::vector<NodeGroup>& groups, const Object* original,
                            const LevelConfig& level) {
  const RollixGlobalConfig& config = *RollixGlobalConfig::I;
  const LineLooks looks = ChooseLineLooks(level);
  for (const NodeGroup& group : groups) {
    auto* curve = GamePoolManager::OtherPool()->Spawn(original, path.object)->Get<RollixCurve>();
    curve->SetupPath(group.nodeInfos);
    curve->pathController = &path;
    LineRenderer* line = curve->line;
    line->material = path.isBotPath ? config.botMaterial : config.normalMaterial;
    line->sprite = looks.texture ? looks.texture : curve->defaultTexture;
    line->startWidth = line->endWidth = looks.width;
    line->SetSortingLayerName("Default");
    path.AddCurve(curve);
  }
}

void PathBuilder::SetUpGate(PathController& path) {
  if (path.curves.empty()) return;
  AddStartGate(path);
  for (size_t i = 0; i + 1 < path.curves.size(); i++) AddPortal(int(i), *path.curves[i], *path.curves[i + 1]);
  AddEndGate(path);
  if (path.isBotPath) path.endGate->SetOpponent();
  else path.endGate->SetPlayer();
}
