/*
 * Checks a curve of cubic pieces that is asked by the distance along it. Nodes go in as end, two
 * handles, end, with the ends shared, so 7 nodes make 2 sections. The expected values come from
 * plain geometry, as the first section is nearly a quarter circle and the second a straight line.
 */
#include <gtest/gtest.h>

#include "engine/tweens/Spline.h"

// A quarter circle of radius 10, then straight up.
static const std::vector<Vec2> NODES = {{0, 0}, {5.5228f, 0}, {10, 4.4772f}, {10, 10}, {10, 12}, {10, 18}, {10, 20}};

TEST(Spline, AnswersByDistance) {
  Spline spline;
  spline.SetNodes(NODES);
  // A quarter of 2 * PI * 10, about 15.71.
  float quarter = PI * 5;
  EXPECT_NEAR(spline.Length(), quarter + 10, 0.01f);
  EXPECT_NEAR(spline.DistanceOf(1), quarter, 0.01f);
  EXPECT_EQ(spline.Nodes(), NODES);

  struct Case {
    float distance;
    Vec2 position;
    float angle;
    int section;
  };
  // Distances outside the curve stop at its ends: -5 gives the start and quarter + 50 the end.
  // Halfway round the arc, whose centre is (0, 10), x is 10 * sin 45 = 7.071 and y is 10 - 7.071.
  const Case cases[] = {
      {-5, {0, 0}, 0, 0}, {quarter / 2, {7.071f, 2.929f}, 45, 0}, {quarter + 3, {10, 13}, 90, 1}, {quarter + 50, {10, 20}, 90, 1}};
  for (const Case& test : cases) {
    EXPECT_LT((spline.PositionAt(test.distance) - test.position).Length(), 0.01f) << test.distance;
    EXPECT_NEAR(spline.AngleAt(test.distance), test.angle, 0.5f) << test.distance;
    EXPECT_EQ(spline.SectionAt(test.distance), test.section) << test.distance;
  }
  // Equal distances are equal ways: a chain keeps its gaps.
  for (float d = 0; d < 25; d += 0.25f)
    EXPECT_NEAR((spline.PositionAt(d + 0.25f) - spline.PositionAt(d)).Length(), 0.25f, 0.001f) << d;

  SplineHit hit = spline.Closest({12, 15});
  EXPECT_NEAR(hit.distance, quarter + 5, 0.01f);
  EXPECT_NEAR(hit.away, 2, 0.01f);
}

TEST(Spline, GrowsWithoutChangingItsShape) {
  Spline spline;
  spline.SetNodes(NODES);
  float length = spline.Length();
  Vec2 before = spline.PositionAt(5);
  // The new point gets index 1 and splits the first section, so there are three sections until
  // DeletePoint takes it out again.
  EXPECT_EQ(spline.InsertPoint({7, 3}), 1);
  EXPECT_NEAR(spline.Length(), length, 0.005f);
  EXPECT_LT((spline.PositionAt(5) - before).Length(), 0.005f);
  spline.DeletePoint(1);
  EXPECT_EQ(spline.SectionCount(), 2);

  // Odd leftovers: nothing, one point, points on one spot.
  spline.SetNodes({});
  EXPECT_EQ(spline.PositionAt(3), Vec2());
  spline.SetNodes(std::vector<Vec2>{{1, 2}});
  EXPECT_EQ(spline.PositionAt(3), Vec2(1, 2));
  // A section with both ends and handles on one spot has length 0, and a position on it must still
  // be a number.
  spline.SetNodes(std::vector<Vec2>(4, Vec2(1, 2)));
  EXPECT_EQ(spline.PositionAt(3), Vec2(1, 2));
  EXPECT_EQ(spline.Closest({1, 3}).away, 1);
}
