/*
 * Creates area menus on demand, keeps them in areaMenuDict and shows or hides them. The value of
 * eAreaMenu doubles as the page index: Make places a menu by it, and ShowAround compares it with
 * the scroll position. Show and ShowAround call Make first, so At can't miss there.
 */
#include "menus/main/MainAreas.h"

#include "framework/ui/SimpleScrollSnap.h"
#include "menus/main/AreaMenuBase.h"

AreaMenuBase* MainAreas::At(eAreaMenu area) const { return areaMenuDict.Get(area); }

bool MainAreas::Make(eAreaMenu area) {
  if (At(area)) return false;
  AreaMenuBase* menu = Instantiate(pages.layouts.Get(area).Get(), pages.parent)->Get<AreaMenuBase>();
  areaMenuDict.Set(area, menu);
  pages.order->SetContentIndex(menu->object, int(area));
  return true;
}

AreaMenuBase* MainAreas::Show(eAreaMenu area) {
  Make(area);
  AreaMenuBase* menu = At(area);
  menu->OnShowUI();
  return menu;
}

void MainAreas::ShowOnly(eAreaMenu area) {
  Show(area);
  for (auto& [each, menu] : areaMenuDict)
    if (each != area) menu->OnHideUI();
}

void MainAreas::ShowAround(float place) {
  const int left = int(std::floor(place)), right = int(std::ceil(place));
  for (eAreaMenu area : ALL) {
    const int index = int(area);
    // At 1.5, left is 1 and right is 2: areas 0 and 3 are made with their canvas hidden, and area
    // 4 gets OnHideUI if it exists.
    const bool isFarOff = index < left - 1 || index > right + 1;
    if (isFarOff) {
      if (AreaMenuBase* menu = At(area)) menu->OnHideUI();
      continue;
    }
    Make(area);
    AreaMenuBase* menu = At(area);
    const bool isInView = index == left || index == right;
    // A neighbour that isn't showing yet goes through OnShowUI before its canvas is hidden below.
    if (isInView || !menu->IsShowing()) {
      menu->OnShowUI();
      menu->ForceShowGlow();
    }
    if (!isInView) menu->ForceHideCanvas();
  }
}

void MainAreas::Lock() {
  for (auto& [area, menu] : areaMenuDict) menu->LockArea();
}
void MainAreas::Unlock() {
  for (auto& [area, menu] : areaMenuDict) menu->UnlockArea();
}
