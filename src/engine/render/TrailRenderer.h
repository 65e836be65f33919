// TrailRenderer.h: draws a line where its object has been during the last moments.
#pragma once
#include <deque>

#include "engine/render/Renderer.h"

class Sprite;

class TrailRenderer : public Renderer {
  FIELDS(TrailRenderer)
  float time = 0.5f;        // seconds until a point of the trail is forgotten
  float startWidth = 0.3f;  // at the object
  float endWidth = 0;
  std::vector<Color> colors = {Color(1, 1, 1, 1), Color(1, 1, 1, 0)};  // from the object to the end
  Res<Sprite> sprite;                                                  // none: plain color
  float minDistance = 0.05f;                                           // between two points
  bool emitting = true;                                                // false: it adds no more points, and ends soon

  void OnEnable() override;
  void LateUpdate() override;
  void Draw() override;
  // Forgets the trail. Call it after the object has jumped, else the jump is drawn.
  void Clear() { trail.clear(); }

 private:
  struct Point {
    Vec2 position;
    double time;  // when the object was there
  };
  std::deque<Point> trail;  // newest first
};
