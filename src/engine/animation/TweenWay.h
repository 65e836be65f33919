// TweenWay.h: a way through points, measured so that equal parts of the time cover equal distances.
#pragma once
#include <vector>

#include "engine/animation/Tween.h"

struct TweenWay {
  std::vector<Vec3> points;
  int stepsPerSection = 10;  // for measuring
  ePathType type = ePathType::CatmullRom;

  // Call it when the points are complete. The other functions need it, but for `points`.
  void Measure();
  float Length() const { return distances.back(); }
  // At a part of the length. It may be a little more than 1 or less than 0: then it is an end of the way.
  Vec3 At(float part) const;

 private:
  Vec3 PointBeyondEnds(int index) const;
  Vec3 InSection(int section, float part) const;
  std::vector<float> distances;  // from the start to the end of each step
};
