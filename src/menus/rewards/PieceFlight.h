// PieceFlight.h: coins, stars and other pieces fly together to one place: they swing out to a side, then dive into their target.
#pragma once
#include "engine/tweens/Tween.h"

class Pool;

// FlyConfig: how the pieces move.
struct FlyConfig {
  FIELDS(FlyConfig)
  Vec2 randomX = {70, 100}, randomY = {-20, -30};  // how far they swing out: a random number between both
  eEase moveToTargetEase = eEase::InQuart;
  float moveToTargetTime = 0.75f;  // seconds
  float moveDownSpeed = 400;       // units a second
  eEase moveDownEase = eEase::Linear;
  float targetScale = 1.333f;
};

struct PieceFlight {
  Ref<Pool> pool;
  Ref<Object> piece;  // a template
  FlyConfig config;
  int count = 0;
  std::vector<Vec3> starts;  // With one place the pieces scatter around it, otherwise each has its own.
  Vec3 end;                  // in the world, as `starts` are
  bool isHalfCurve = false;  // All swing to the right, instead of to both sides.
  Action<int> onLanded;      // gets the index of the piece

  void Start() const;

 private:
  Object* Place(int index) const;
  Tween SwingOut(Object* flying, int index, float delay) const;
  void Dive(Object* flying, int index, Tween swing) const;
};
