// Renderer.h: base of everything that is seen in the world: sprites, lines, texts, particles, whole canvases.
//
// Drawn in order of sorting layer, then sortingOrder, then depth (a larger z lies farther back), then as they were
// switched on. A renderer on an interface object is drawn by its canvas instead, in the order of the tree.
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

  // Sends it to the batch, placed by the object.
  virtual void Draw() = 0;
  // Asked first: nothing is drawn that lies outside of what a camera sees.
  virtual bool SeenIn(const Rect& view) const { return true; }

  // Asked when it is switched on. Canvases say yes.
  virtual bool DrawnByWorld() const { return !object->HasRect(); }

  void OnEnable() override;
  void OnDisable() override;
  void SetSortingLayerName(std::string_view name);

 private:
  friend struct DrawList;
  uint32_t place = 0;    // in the list of renderers, from 1
  int64_t grouped = -1;  // the frame in which a sorting group has taken it
};

// SortingGroup: all renderers of this object and below are drawn together, at this one's layer, order and depth. Their
// own layers and orders count only among themselves. By the alpha of its color they fade as one picture.
class SortingGroup : public Renderer {
  FIELDS(SortingGroup)
  void Draw() override;

 private:
  friend struct DrawList;
  std::vector<Renderer*> members;
};
