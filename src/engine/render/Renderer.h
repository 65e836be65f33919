// Renderer.h: base of everything that is seen in the world: sprites, lines, texts, particles, whole canvases.
//
// The world is drawn in order of sorting layer, then sortingOrder, then depth (a larger z lies farther back). What is equal
// in all three comes in the order in which it was switched on. A renderer on an interface object is drawn by its canvas
// instead, in the order of the tree.
#pragma once
#include "engine/scene/Component.h"

class Material;

ENUM(eSortingLayer, Background, Gun, Default, UI, Over)

// How the masks of the world (SpriteMask) cut a renderer.
ENUM(eMaskInteraction, None, VisibleInsideMask, VisibleOutsideMask)

class Renderer : public Component {
  FIELDS(Renderer)
  eSortingLayer sortingLayer = eSortingLayer::Default;
  int sortingOrder = 0;
  eMaskInteraction maskInteraction = eMaskInteraction::None;
  Color color;
  Res<Material> material;

  // Draws with Batch, at the object's place.
  virtual void Draw() = 0;
  // Draws it once in another color. Its own stays, and an error in Draw is only logged.
  void DrawIn(Color shown);
  // Cameras ask it first, and don't draw what lies outside of what they see.
  virtual bool SeenIn(const Rect& view) const { return true; }
  // Whether DrawList draws it, or else a canvas. Asked when it is switched on.
  virtual bool DrawnByWorld() const { return !object->HasRect(); }

  void OnEnable() override;
  void OnDisable() override;
  // Does nothing if there is no such layer.
  void SetSortingLayerName(std::string_view name);

 private:
  friend class DrawList;
  // Only DrawList writes these two.
  uint32_t placeInList = 0;  // counted from 1; 0: it isn't there
  int64_t takenInSort = -1;  // the latest sort of the list in which a sorting group has taken it
};

// SortingGroup: all renderers of this object and those below it are drawn together, at this one's layer, order and depth.
// Their own layers and orders count only among themselves. With an alpha below 1 in its `color`, the group fades as one
// picture.
class SortingGroup : public Renderer {
  FIELDS(SortingGroup)
  void Draw() override;

 private:
  friend class DrawList;
  std::vector<Renderer*> members;  // from the rearmost to the foremost
};
