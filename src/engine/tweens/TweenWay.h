// TweenWay.h: a way through points, measured so that equal parts of the time cover equal distances.
#pragma once
#include <vector>

#include "engine/tweens/Tween.h"

class TweenWay {
 public:
  TweenWay() = default;
  // At least two points. To measure the way, each section between them is divided into so many steps.
  TweenWay(std::vector<Vec3> points, int stepsPerSection, ePathType type);

  float Length() const { return distances.back(); }
  // At a part of the length. It may be a little more than 1 or less than 0: then it is an end of the way.
  Vec3 At(float part) const;
  Vec3 FromStartToEnd() const { return points.back() - points.front(); }

 private:
  Vec3 PointBeyondEnds(int index) const;
  Vec3 InSection(int section, float part) const;

  std::vector<Vec3> points;
  int stepsPerSection = 1;
  ePathType type = ePathType::CatmullRom;
  std::vector<float> distances;  // from the start to the end of each step
};
