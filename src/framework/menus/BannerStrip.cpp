/*
 * Makes the menus' area lower by the height of a banner, then fits the strip for ads into the
 * space that this leaves.
 */
#include "framework/menus/BannerStrip.h"

#include "framework/menus/CanvasManager.h"

void BannerStrip::SetHeight(Object* area, bool isAtTop, int height) {
  Object* menus = CanvasManager::UIRectTrans();
  const float side = menus->OffsetMin().x;
  const float bottom = isAtTop ? 0 : float(height), top = isAtTop ? -float(height) : 0;
  area->SetOffsets({side, bottom}, {side, top});

  // The strip fills what the menus leave free.
  Object* strip = CanvasManager::AdsRectTrans();
  const float heightOfMenus = menus->Size().y;
  const Vec2 min = strip->OffsetMin(), max = strip->OffsetMax();
  // With a screen of 1920 units and a banner of 120 at the bottom, the menus are 1800 high. The
  // strip's upper edge comes down by 1800, which leaves 120.
  strip->SetOffsets({min.x, isAtTop ? heightOfMenus : 0}, {max.x, isAtTop ? 0 : -heightOfMenus});
}

void BannerStrip::SetHeightByRatio(bool isAtTop, float ratioByWidth) {
  const float width = CanvasManager::AdsRectTrans()->Size().x;
  // Rounded up, so that the strip isn't lower than the banner: 123.4 becomes 124.
  SetHeight(CanvasManager::UIRectTrans(), isAtTop, int(std::ceil(width * ratioByWidth)));
}
