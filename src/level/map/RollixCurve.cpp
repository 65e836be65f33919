// RollixCurve.cpp: turns the nodes of a level's record into a curve, and draws it as a line.
#include "level/map/RollixCurve.h"

FIELDS_OF(RollixCurve, line)

void RollixCurve::SetupPath(const std::vector<NodeInfo>& nodes) {
  constexpr float SMOOTH = 0.06f;  // units between the points of the drawn line
  points = nodes;
  std::vector<Vec2> places;
  for (const NodeInfo& node : nodes) places.push_back(node.GetPosition());
  bgMath.SetNodes(places);
  curveLength = bgMath.Length();

  line->worldSpace = true;
  line->points.clear();
  int count = std::max(2, int(curveLength / SMOOTH));
  for (int i = 0; i <= count; i++) line->points.push_back(bgMath.PositionAt(curveLength * float(i) / float(count)));
}
