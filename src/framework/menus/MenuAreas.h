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

  // ---- Menus leave a strip free for a banner, at the top or bottom of the screen
  // `area`: all menus, or one layer of them. It becomes so much lower than the screen. The height is in units of the canvas.
  void SetBannerHeight(Object* area, bool isAtTop, int height) const;
  // For all menus. `ratioByWidth`: the height of the banner, divided by its width, which is that of the screen.
  void SetBannerHeightByRatio(bool isAtTop, float ratioByWidth) const;

 private:
  Ref<Canvas> canvas;
  Ref<Object> menus, banner;
};
