// CurveNodes.h: changes the shape of a curve in the form in which levels store it.
//
// A curve is a list of nodes. Each third node, beginning with the first one, is a point through which the curve runs. The two nodes
// between neighboring points are handles, which shape the curve there: the first one belongs to the point before it, the second
// one to the point behind it. So a curve with four points has ten nodes.
#pragma once
#include "level/config/LevelConfig.h"

namespace CurveNodes {
using Nodes = std::vector<NodeInfo>;

bool IsCurve(const Nodes& nodes);  // Can this list be a curve? It has at least two points.
int PointCount(const Nodes& nodes);
// The node of a point (offset 0), of its first handle (-1), of its second one (1), or of a neighboring point (-3, 3). nullptr if
// there is none: the first point has no first handle, and the last point no second one.
NodeInfo* Find(Nodes& nodes, int point, int offset = 0);

Nodes Straight(Vec2 from, Vec2 to);  // A new curve with two points.
// Inserts a point between the points `section` and `section + 1`. Its handles lie before and behind it on the tangent.
void InsertPoint(Nodes& nodes, int section, Vec2 place, Vec2 tangent);
void RemovePoint(Nodes& nodes, int point);  // The curve must have more than two points.
void KeepEnds(Nodes& nodes);  // Only the first and the last point stay, each with its handle.
// The curve runs the other way, and each section stays on its layer.
void Reverse(Nodes& nodes);
}  // namespace CurveNodes
