/*
 * MakeOn builds the areas below the canvas, and the banner functions then share out the height
 * between menus and banner by moving the offsets of areas whose anchors span their parent.
 */
#include "framework/menus/MenuAreas.h"

#include "engine/ui/Canvas.h"
#include "framework/screen/UpdateCanvasSafeSize.h"

static Object* MakeWhole(const std::string& name, Object* parent) {
  Object* area = Object::CreateRect(name, parent);
  area->SetAnchors({0, 0}, {1, 1});
  area->SetOffsets({}, {});
  return area;
}

void MenuAreas::MakeOn(Object* canvasObject) {
  canvas = canvasObject->Get<Canvas>();
  menus = MakeWhole("UI", canvasObject);
  banner = MakeWhole("Ads", canvasObject);
  // Made in the order of the enumeration, because ForLayer uses a layer's number as the index of
  // the child.
  for (const EnumInfo::Member& layer : NamesOf(eUILayer()).members) MakeWhole(layer.name, menus);
  ForLayer(eUILayer::Popup)->Add<UpdateCanvasSafeSize>();
}

void MenuAreas::SetBannerHeight(Object* area, bool isAtTop, int height) const {
  const float side = menus->OffsetMin().x;
  const float bottom = isAtTop ? 0 : float(height), top = isAtTop ? -float(height) : 0;
  area->SetOffsets({side, bottom}, {side, top});

  // The banner's own area fills what the menus leave free.
  const float heightOfMenus = menus->Size().y;
  const Vec2 min = banner->OffsetMin(), max = banner->OffsetMax();
  // With menus 980 high on a canvas of 1080 and the banner at the top, the banner runs from 980 to
  // 1080.
  banner->SetOffsets({min.x, isAtTop ? heightOfMenus : 0}, {max.x, isAtTop ? 0 : -heightOfMenus});
}

void MenuAreas::SetBannerHeightByRatio(bool isAtTop, float ratioByWidth) const {
  const float width = banner->Size().x;
  SetBannerHeight(menus, isAtTop, int(std::ceil(width * ratioByWidth)));
}
