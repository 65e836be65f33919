// Camera.h: what is seen of the world, and where it is drawn: on the screen or into a texture.
//
// Cameras know three kinds of places: points of the world, pixels of what they draw to, and the viewport, whose sides both
// run from 0 to 1. Pixels and viewport begin at the lower left corner.
#pragma once
#include "engine/pictures/Texture.h"
#include "engine/scene/Component.h"

class Camera : public Component {
  FIELDS(Camera)
  float orthographicSize = 5;    // half the height that it sees, in units of the world
  float depth = 0;               // Cameras draw in this order, the lowest one first.
  uint32_t layers = 0xffffffff;  // has a bit for each physicsLayer of objects that it draws
  bool clears = true;            // It fills the picture with the color first; else it draws over what is there.
  Color backgroundColor = {0, 0, 0, 1};
  Res<Texture> targetTexture;  // none: it draws on the screen

  // The first camera that draws on the screen.
  static Camera* Main();
  // Draws everything now, through all cameras. With a window each frame does so by itself; tests and tools call it before
  // they take a picture.
  static void DrawAll();
  // The camera that draws right now, or none.
  static Camera* Drawing();

  Vec2 PixelSize() const;
  float Aspect() const;    // width / height
  Vec2 WorldSize() const;  // of the part that it sees
  Rect WorldRect() const;  // the upright rectangle around that part, which may be turned
  Vec2 ScreenToWorld(Vec2 pixel) const { return ViewportToWorld(pixel / PixelSize()); }
  Vec2 WorldToScreen(Vec2 point) const { return WorldToViewport(point) * PixelSize(); }
  Vec2 ViewportToWorld(Vec2 place) const;
  Vec2 WorldToViewport(Vec2 point) const;

  void OnEnable() override;
  void OnDisable() override;

 private:
  Affine View() const;  // from the world to -1..1 of the picture
  void DrawWorld(const Res<Texture>& target);
};
