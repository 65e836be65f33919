// Camera.h: what is seen of the world, and where it is drawn: on the screen or into a texture.
#pragma once
#include "engine/render/Texture.h"
#include "engine/scene/Component.h"

class Camera : public Component {
  FIELDS(Camera)
  float orthographicSize = 5;        // half the height that it sees, in units
  float depth = 0;                   // cameras draw in this order
  uint32_t layers = 0xffffffff;      // one bit for each physicsLayer of objects that it draws
  bool clears = true;                // fills with the colour first, or draws over what is there
  Color backgroundColor = {0, 0, 0, 1};
  Res<Texture> targetTexture;        // none: the screen

  // The first camera that draws on the screen.
  static Camera* Main();
  // Draws everything now, through all cameras. The frame does so by itself when there is a window; tests and tools call
  // it before they take a picture.
  static void DrawAll();
  // The one that draws right now.
  static Camera* Drawing();

  // Pixels count from the lower left corner; in the viewport both sides run from 0 to 1.
  Vec2 PixelSize() const;
  float Aspect() const;
  Vec2 WorldSize() const;
  Rect WorldRect() const;            // the upright rectangle that holds all it sees
  Vec2 ScreenToWorld(Vec2 pixel) const { return ViewportToWorld(pixel / PixelSize()); }
  Vec2 WorldToScreen(Vec2 point) const { return WorldToViewport(point) * PixelSize(); }
  Vec2 ViewportToWorld(Vec2 part) const;
  Vec2 WorldToViewport(Vec2 point) const;

  void OnEnable() override;
  void OnDisable() override;

 private:
  Affine View() const;
  void DrawWorld();
};
