// LevelPaths.cpp: computes the curves of a path from its record.
#include "level/config/LevelPaths.h"

#include "level/config/LevelConfig.h"

// Turns each group of nodes into a curve in world units, and adds up their lengths on demand.
std::vector<Spline> LevelPaths::CurvesOf(const PathInfo& path) {
  std::vector<Spline> curves;
  for (const NodeGroup& group : path.nodeGroups) {
    std::vector<Vec2> nodes;
    for (const NodeInfo& node : group.nodeInfos) nodes.push_back(node.GetPosition());
    // Groups of 4, 7 or 10 nodes pass; those of 1, 5 or 6 give no curve, so places in the result
    // can differ from those in nodeGroups.
    if (nodes.size() % 3 == 1 && nodes.size() > 3) curves.emplace_back().SetNodes(nodes);
  }
  return curves;
}

float LevelPaths::LengthOf(const PathInfo& path) {
  float length = 0;
  for (const Spline& curve : CurvesOf(path)) length += curve.Length();
  return length;
}
