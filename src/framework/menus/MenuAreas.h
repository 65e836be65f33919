// MenuAreas.h: how the game's canvas is divided: into an area for menus, with a part for each layer, and one for the banner.
#pragma once
#include "engine/core/Ref.h"
#include "framework/menus/BaseUIMenu.h"

class Canvas;

class MenuAreas {
 public:
  // Makes the areas below the object on which the canvas stands. Until then all of them are empty.
  void MakeOn(Object* canvasObject);
  Canvas* OwnCanvas() const { return canvas; }
  Object* ForMenus() const { return menus; }
  Object* ForLayer(eUILayer layer) const { return menus->Child(int(layer)); }
  Object* ForBanner() const { return banner; }

 private:
  Ref<Canvas> canvas;
  Ref<Object> menus, banner;
};
