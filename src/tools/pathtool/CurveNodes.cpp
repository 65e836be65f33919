// CurveNodes.cpp: inserts, removes and finds nodes, always a point with two handles at once.
#include "tools/pathtool/CurveNodes.h"

static constexpr int NODES_FOR_POINT = 3;  // A point and two handles.

bool CurveNodes::IsCurve(const Nodes& nodes) { return PointCount(nodes) >= 2 && nodes.size() % NODES_FOR_POINT == 1; }

int CurveNodes::PointCount(const Nodes& nodes) { return (int(nodes.size()) + NODES_FOR_POINT - 1) / NODES_FOR_POINT; }

NodeInfo* CurveNodes::Find(Nodes& nodes, int point, int offset) {
  const int index = point * NODES_FOR_POINT + offset;
  return index >= 0 && index < int(nodes.size()) ? &nodes[size_t(index)] : nullptr;
}

CurveNodes::Nodes CurveNodes::Straight(Vec2 from, Vec2 to) {
  Nodes nodes(NODES_FOR_POINT + 1);
  for (size_t i = 0; i < nodes.size(); i++) nodes[i].SetPosition(from + (to - from) * (float(i) / NODES_FOR_POINT));
  return nodes;
}

void CurveNodes::InsertPoint(Nodes& nodes, int section, Vec2 place, Vec2 tangent) {
  constexpr float REACH = 0.2f;  // Units of the world between the point and each handle.
  NodeInfo firstHandle, point, secondHandle;
  firstHandle.SetPosition(Vec3(place - tangent * REACH));
  point.SetPosition(Vec3(place));
  secondHandle.SetPosition(Vec3(place + tangent * REACH));
  point.layer = Find(nodes, section)->layer;  // Both halves of the section stay on the same layer.
  const int behindHandle = NODES_FOR_POINT * section + 2;
  nodes.insert(nodes.begin() + behindHandle, {firstHandle, point, secondHandle});
}

// Usually a point lies between its handles. The first and the last point have one handle each, and take that of their neighbor
// along.
void CurveNodes::RemovePoint(Nodes& nodes, int point) {
  const int last = PointCount(nodes) - 1;
  int firstNode = NODES_FOR_POINT * point - 1;
  if (point == 0) firstNode = 0;
  else if (point == last) firstNode = NODES_FOR_POINT * point - 2;
  nodes.erase(nodes.begin() + firstNode, nodes.begin() + firstNode + NODES_FOR_POINT);
}

void CurveNodes::KeepEnds(Nodes& nodes) { nodes.erase(nodes.begin() + 2, nodes.end() - 2); }

void CurveNodes::Reverse(Nodes& nodes) {
  const Nodes before = nodes;
  for (size_t i = 0; i < nodes.size(); i++) nodes[i].SetPosition(before[nodes.size() - 1 - i].GetPosition());
  // A point's layer holds for the section behind it, so it belongs to the other end of that section now.
  const int sections = PointCount(nodes) - 1;
  for (int i = 0; i < sections; i++)
    nodes[size_t(NODES_FOR_POINT * i)].layer = before[size_t(NODES_FOR_POINT * (sections - 1 - i))].layer;
}
