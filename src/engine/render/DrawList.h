// DrawList.h: keeps all renderers of the world in the order in which they are drawn: see Renderer. Cameras draw from it.
#pragma once
#include "engine/render/Renderer.h"

class SpriteMask;

class DrawList {
 public:
  static DrawList& OfWorld();

  void Add(Renderer* renderer);
  // Does nothing if the renderer isn't in the list.
  void Remove(Renderer* renderer);
  void AddMask(SpriteMask* mask);
  void RemoveMask(SpriteMask* mask);

  // Puts the list in order, and each sorting group takes its members. Once a frame, before its first camera draws.
  void Sort();
  // Draws what lies in this part of the world. `layers` has a bit for each physicsLayer of objects.
  void Draw(const Rect& view, uint32_t layers);
  void DrawMembers(const SortingGroup& group);

 private:
  struct Item {
    uint64_t key;        // made of layer, order and depth
    uint32_t arrival;    // Renderers with the same key are drawn as they came.
    Renderer* renderer;  // none if it was removed since the last Sort
    bool operator<(const Item& other) const { return key != other.key ? key < other.key : arrival < other.arrival; }
  };

  void FillGroup(SortingGroup& group);
  void TakeMembers(SortingGroup& group, Object* object);
  void DrawMasks();
  void DrawOne(Renderer& renderer, Color shown);
  void DrawFaded(const std::vector<Renderer*>& members, float alpha);

  std::vector<Item> items;
  std::vector<SortingGroup*> groups;
  std::vector<SpriteMask*> masks;
  uint32_t nextArrival = 0;
  int64_t sortCount = 0;
  bool hasGaps = false;  // Something was removed since the last Sort.
  bool isAnyRendererMasked = false;
};
