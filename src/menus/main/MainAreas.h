// MainAreas.h: makes the areas of the main menu, and decides which of them are drawn. These are the one in front or, while the pages
// move, the two in view. Their neighbours are ready, and those farther off are hidden.
#pragma once
#include "engine/core/Map.h"
#include "menus/main/eAreaMenu.h"

class AreaMenuBase;
class ScrollView;
class SimpleScrollSnap;

class MainAreas {
 public:
  static constexpr eAreaMenu ALL[] = {eAreaMenu::Subscription_Shop, eAreaMenu::Collection, eAreaMenu::Main, eAreaMenu::Team,
                                      eAreaMenu::Ranking};
  struct Pages {
    Map<eAreaMenu, Ref<Object>> layouts;
    Ref<Object> parent;
    Ref<SimpleScrollSnap> order;
  };
  void SetPages(const Pages& where) { pages = where; }

  // Makes the area. False if it exists already.
  bool Make(eAreaMenu area);
  // Null until the area has been made.
  AreaMenuBase* At(eAreaMenu area) const;

  // These make the areas that are missing.
  AreaMenuBase* Show(eAreaMenu area);
  // Hides all others.
  void ShowOnly(eAreaMenu area);
  // The pages lie between two areas: 1.5 is the middle between the second and the third one.
  void ShowAround(float place);

  // While areas are locked they take no touches.
  void Lock();
  void Unlock();

 private:
  Pages pages;
  Map<eAreaMenu, Ref<AreaMenuBase>> areaMenuDict;  // the areas that have been made
};
