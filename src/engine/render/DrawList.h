// DrawList.h: keeps all renderers of the world in the order in which they are drawn: see Renderer. Cameras draw from it.
#pragma once
#include "engine/render/Renderer.h"

class SpriteMask;

struct DrawList {
  static void Add(Renderer* renderer);
  // Does nothing if the renderer isn't in the list.
  static void Remove(Renderer* renderer);
  static void AddMask(SpriteMask* mask);
  static void RemoveMask(SpriteMask* mask);

  // Puts the list in order, and each sorting group takes its members. Once a frame, before its first camera draws.
  static void Sort();
  // Draws what lies in this part of the world. `layers` has a bit for each physicsLayer of objects.
  static void Draw(const Rect& view, uint32_t layers);
  static void DrawMembers(SortingGroup& group);

 private:
  static void TakeMembers(SortingGroup& group, Object* object);
};
