// Canvas.h: the surface on which interface objects are drawn: in the order of the tree, each over the one before.
//
// Its place and size come from its camera whenever they are read, so that zooms and shakes never show in the interface,
// and a widget's position can be compared with one in the level. A canvas inside another can be switched off with all that
// it shows, can have a layer and order of its own, and a touch receiver of its own.
#pragma once
#include "engine/render/Renderer.h"

class Camera;
class CanvasScaler;

class Canvas : public Renderer, public RootPlacement {
  FIELDS(Canvas)
  Ref<Camera> camera;            // none: the one that draws on the screen
  bool overrideSorting = false;  // a nested canvas is drawn by its own layer and order instead of its place in the tree
  bool receivesTouches = true;
  Canvas() { sortingLayer = eSortingLayer::UI; }

  // Of the outermost canvas.
  float ScaleFactor() const;  // pixels for one unit
  Vec2 PixelSize() const;
  Canvas* Root() const;
  bool IsRoot() const;
  bool SortsItself() const { return overrideSorting || IsRoot(); }
  Camera* GetCamera() const;

  void Draw() override;
  bool DrawnByWorld() const override { return true; }  // overrideSorting may change at any time
  Vec2 RootSize() const override;
  Affine RootWorld(float& z) const override;

  void Awake() override;
  void OnEnable() override;
  void OnDisable() override;

  // The canvas that an object is on; none when it is on none.
  static Canvas* Of(const Object* object);
  // Those that sort themselves, the one drawn last first.
  static const std::vector<Canvas*>& TopFirst();
  // Notices cameras that have been zoomed or resized.
  static void Follow();

 private:
  Ref<Object> followed;
  Vec2 seenSize, seenPixels;
  float seenFactor = 0;
};

ENUM(eCanvasScale, ConstantPixelSize, ScaleWithScreen)

// CanvasScaler: how many units a canvas has. By default the width is always 1080 units.
class CanvasScaler : public Component {
  FIELDS(CanvasScaler)
  eCanvasScale mode = eCanvasScale::ScaleWithScreen;
  Vec2 referenceSize = {1080, 1920};
  float match = 0;        // 0: the width fits the reference, 1: the height does, or something between
  float scaleFactor = 1;  // for constant pixel size

  float Factor(Vec2 pixels) const;
};

// CanvasGroup: fades and switches everything on this object and below.
class CanvasGroup : public Component {
  FIELDS(CanvasGroup)
  float alpha = 1;
  bool interactable = true;     // buttons and the like react
  bool blocksTouches = true;    // touches end here rather than fall through
  bool ignoreParentGroups = false;

  // Do all groups above allow it?
  static bool IsInteractable(const Object* object);
};

// RectMask: cuts what is below it at its own rectangle; touches too.
class RectMask : public Component {
  FIELDS(RectMask)
  Vec4 padding;  // left, bottom, right, top: how far inside
  float fadeBeside = 0;  // over so many units things fade towards the left and the right edge
  Rect WorldRect() const;
};

// Mask: what is below is seen only where the graphic of this object has pixels; touches end at its rectangle.
class Mask : public Component {
  FIELDS(Mask)
  bool showGraphic = true;
  bool outside = false;  // a hole: seen and touched only around it
};

// SafeArea: the part of the screen that no camera hole or rounded corner covers.
struct SafeArea {
  // Distances from the edges in pixels: left, bottom, right, top. A desktop has none; set them to see how it looks.
  static inline Vec4 insets;
};
