// Canvas.h: the surface on which interface objects are drawn: in the order of the tree, each over the one before. Groups and
// masks, which fade and cut what lies below them in the tree, are here, too.
//
// A canvas covers what its camera sees. Its place and size are read from the camera each time, so that zooms and shakes never
// show in the interface, while a widget's position can still be compared with one in the level. A canvas inside another one can
// be switched off with all that it shows, and can have a layer and order of its own.
#pragma once
#include "engine/render/Renderer.h"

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

// CanvasGroup: fades and switches everything on this object and below.
class CanvasGroup : public Component {
  FIELDS(CanvasGroup)
  float alpha = 1;
  bool interactable = true;         // Buttons and the like react.
  bool blocksTouches = true;        // Its widgets catch touches; else these go to what lies behind them.
  bool ignoreParentGroups = false;  // Groups further up have no effect here.

  // True if no group of the object or above it switches it off.
  static bool IsInteractable(const Object* object);
};

// RectMask: what lies below it in the tree is seen and touched only inside its own rectangle. FadingEdges adds soft edges.
class RectMask : public Component {
  FIELDS(RectMask)
  Vec4 padding;          // left, bottom, right, top: how far inside the rectangle it cuts
  float fadeBeside = 0;  // Over so many units things fade towards the left and the right edge.
  Rect WorldRect() const;
};

// Mask: what lies below it in the tree is seen only where the graphic of this object has pixels, and touched only inside its
// rectangle.
class Mask : public Component {
  FIELDS(Mask)
  bool showGraphic = true;  // The graphic itself is seen, too.
  bool outside = false;     // It is a hole: things are seen and touched only around it.
};

// SafeArea: the part of the screen that no camera hole or rounded corner covers.
struct SafeArea {
  // How far it lies from the screen's edges, in pixels: left, bottom, right, top. On a desktop that is 0; set it to see how a
  // phone looks.
  static inline Vec4 insets;
};
