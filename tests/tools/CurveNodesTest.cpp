// Points come and go with their handles, at the ends of a curve, too.
#include <gtest/gtest.h>

#include "tools/pathtool/CurveNodes.h"

namespace {
// The x of each node in tenths, rounded, so that the lists can be compared exactly.
std::vector<int> PlacesOf(const CurveNodes::Nodes& nodes) {
  std::vector<int> places;
  for (const NodeInfo& node : nodes) places.push_back(int(std::lround(node.GetPosition().x * 10)));
  return places;
}
}  // namespace

TEST(CurveNodes, APointComesAndGoesWithItsHandles) {
  CurveNodes::Nodes nodes = CurveNodes::Straight({0, 0}, {3, 0});
  nodes[0].layer = 7;
  CurveNodes::InsertPoint(nodes, 0, {1.5f, 0}, {1, 0});
  EXPECT_EQ(PlacesOf(nodes), (std::vector{0, 10, 13, 15, 17, 20, 30}));
  // The new point splits a section, and its second half keeps the layer of the first.
  EXPECT_EQ(CurveNodes::Find(nodes, 1)->layer, 7);
  // The ends of the curve have a handle on the inner side only.
  EXPECT_EQ(CurveNodes::Find(nodes, 0, -1), nullptr);
  EXPECT_EQ(CurveNodes::Find(nodes, 2, 1), nullptr);

  // Each removal takes three nodes: a point in the middle goes with both its handles, an end with
  // the two handles of its section. So seven nodes become four, which is still a curve.
  const std::pair<int, std::vector<int>> rests[] = {{0, {15, 17, 20, 30}}, {1, {0, 10, 20, 30}}, {2, {0, 10, 13, 15}}};
  for (const auto& [point, rest] : rests) {
    CurveNodes::Nodes fewer = nodes;
    CurveNodes::RemovePoint(fewer, point);
    EXPECT_EQ(PlacesOf(fewer), rest) << point;
    EXPECT_TRUE(CurveNodes::IsCurve(fewer));
  }
  // A layer belongs to the point where its section begins. Node 3 is the middle point, so 9 marks
  // the section from 15 to 30, which comes first after the reversal.
  nodes[3].layer = 9;
  CurveNodes::Reverse(nodes);
  EXPECT_EQ(PlacesOf(nodes), (std::vector{30, 20, 17, 15, 13, 10, 0}));
  EXPECT_EQ(nodes[0].layer, 9) << "the section that was the last one";
  EXPECT_EQ(nodes[3].layer, 7);
}
