// RollixCurve.h: one curve of a path, drawn as a line. Its nodes are 3n + 1: a point, its outgoing handle, the next point's
// incoming handle, the next point, and so on.
#pragma once
#include "engine/render/LineRenderer.h"
#include "engine/tweens/Spline.h"
#include "level/config/LevelConfig.h"

class PathController;

class RollixCurve : public Component {
  FIELDS(RollixCurve)
  Ref<LineRenderer> line;
  Ref<PathController> pathController;
  Spline bgMath;
  float curveLength = 0;
  std::vector<NodeInfo> points;
  Res<Sprite> defaultTexture;  // of the line, where a level has none of its own

  void Awake() override { defaultTexture = line->sprite; }
  void SetupPath(const std::vector<NodeInfo>& nodes);
  // The record of a spline point.
  const NodeInfo& GetNodeInfo(int pointIndex) const { return points[std::min(size_t(pointIndex) * 3, points.size() - 1)]; }
};
