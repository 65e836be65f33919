// DrawList.h: keeps all renderers in the order in which they are drawn. Used by cameras.
#pragma once
#include "engine/render/Renderer.h"

class SpriteMask;

struct DrawList {
  static void Add(Renderer* renderer);
  static void Remove(Renderer* renderer);
  static void AddMask(SpriteMask* mask);
  static void RemoveMask(SpriteMask* mask);
  // Once before the cameras of a frame draw.
  static void Sort();
  static void Draw(const Rect& view, uint32_t layers);
  static void DrawMembers(SortingGroup& group);

 private:
  static void TakeMembers(SortingGroup& group, Object* object);
};
