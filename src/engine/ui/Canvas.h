// Canvas.h: the surface on which interface objects are drawn: in the order of the tree, each over the one before. A
// CanvasGroup fades what lies below it in the tree, and masks cut it.
//
// A canvas covers what its camera sees. Its place and size are read from the camera each time, so that zooms and shakes
// never show in the interface, while a widget's position can still be compared with one in the level. A canvas inside
// another one can be switched off with all that it shows, and can have a layer and order of its own.
#pragma once
#include "engine/lists/Masks.h"
#include "engine/render/Renderer.h"
#include "engine/ui/CanvasGroup.h"

class Camera;
class CanvasScaler;

class Canvas : public Renderer, public RootPlacement {
  FIELDS(Canvas)
  Ref<Camera> camera;            // none: the one that draws on the screen. Only the outermost canvas uses it.
  bool overrideSorting = false;  // Inside another canvas, it is drawn by its own order, not by its place in the tree.
  bool receivesTouches = true;
  Canvas() { sortingLayer = eSortingLayer::UI; }

  // The outermost canvas around this one; itself if there is none. The other three are measures of it.
  Canvas* Root() const;
  float ScaleFactor() const;  // pixels for one unit
  Vec2 PixelSize() const;
  Camera* GetCamera() const;  // none if nothing draws on the screen

  bool IsRoot() const;
  // It is drawn by its own layer and order.
  bool SortsItself() const { return overrideSorting || IsRoot(); }

  void Draw() override;
  bool DrawnByWorld() const override { return true; }  // Draw does nothing where the canvas around this one draws it.
  Vec2 RootSize() const override;
  Affine RootWorld(float& z) const override;

  void Awake() override;
  void OnEnable() override;
  void OnDisable() override;

  // The canvas that an object is on, or none.
  static Canvas* Of(const Object* object);
  // All that are drawn by their own order, the topmost one first. The list is valid until the next call.
  static const std::vector<Canvas*>& TopFirst();
  // Tells the objects on each canvas that they have moved, if its camera was moved, zoomed or resized.
  static void FollowCameras();

 private:
  // What the camera had when this canvas last followed it.
  struct Seen {
    Vec2 worldSize, pixels;
    float scaleFactor = 0;
    bool operator==(const Seen&) const = default;
  };
  void FollowCamera();

  Ref<Object> followedCamera;
  Seen seen;
};

ENUM(eCanvasScale, ConstantPixelSize, ScaleWithScreen)

// CanvasScaler: says how many units a canvas has. By itself its width is always 1080 units, whatever the screen.
class CanvasScaler : public Component {
  FIELDS(CanvasScaler)
  eCanvasScale mode = eCanvasScale::ScaleWithScreen;
  Vec2 referenceSize = {1080, 1920};
  float match = 0;        // 0: the width fits the reference, 1: the height does, or something between
  float scaleFactor = 1;  // with ConstantPixelSize: pixels for one unit

  // Pixels for one unit, on a canvas that is so large.
  float Factor(Vec2 pixels) const;
};
