// PathBuilder.h: builds what stands still on a path of a level: its curves, which the player sees as lines, a gate at each
// of its two ends, and portals where one curve ends and the next one begins.
#pragma once
#include <vector>

class Object;
class PathController;
struct LevelConfig;
struct NodeGroup;

namespace PathBuilder {
// Adds a curve for each group of nodes. `curve`: the template.
void AddCurves(PathController& path, const std::vector<NodeGroup>& groups, const Object* curve, const LevelConfig& level);
// To be called when the path has its curves.
void SetUpGate(PathController& path);
}  // namespace PathBuilder
