// TrailRenderer.h: draws where its object has been for the last moments.
#pragma once
#include <deque>

#include "engine/render/Mesh.h"
#include "engine/render/Renderer.h"

class TrailRenderer : public Renderer {
  FIELDS(TrailRenderer)
  float time = 0.5f;              // seconds until a point is forgotten
  float startWidth = 0.3f;        // at the object
  float endWidth = 0;
  std::vector<Color> colors = {Color(1, 1, 1, 1), Color(1, 1, 1, 0)};  // from the object to the end
  Res<Sprite> sprite;
  float minDistance = 0.05f;      // between points
  bool emitting = true;

  void OnEnable() override;
  void LateUpdate() override;
  void Draw() override;
  // Forgets everything: call it after a jump, and before an object is used again.
  void Clear() { trail.clear(); }

 private:
  struct Point {
    Vec2 position;
    double time;
  };
  std::deque<Point> trail;  // newest first
};
