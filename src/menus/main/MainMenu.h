// MainMenu.h: the main menu: five areas side by side (shop, collection, home, team and ranking). The player swipes from one
// to the next, or taps on the tabs below them.
//
//   MainMenu::ChooseAreaMenu(eAreaMenu::Collection);
//   CoinFlyPopup::Show({.TargetCoinBar = MainMenu::I->topPanel->CoinBarMain});
//
// Each area is a layout (PrefabAreaDict in MainMenu.xml) with a class of its own: see AreaMenuBase.h. All areas are made
// while the loading screen still covers the menu.
#pragma once
#include "framework/menus/BaseUIMenu.h"
#include "menus/main/MainAreas.h"
#include "services/analytics/ScreenTime.h"

class AreaMenuBase;
class BottomPanelMain;
class ScrollView;
class SimpleScrollSnap;
class TopPanelMain;

class MainMenu : public BaseUIMenu {
  FIELDS(MainMenu)
  static constexpr const char* identifier = "MainMenu";
  // `MainMenu::I` is the main menu, also while it is closed. It is empty until the game has loaded.
  struct Instance {
    MainMenu* Get() const;
    explicit operator bool() const { return Get(); }
    operator MainMenu*() const { return Get(); }
    MainMenu* operator->() const;
  };
  static constexpr Instance I{};

  static inline constinit Event<eAreaMenu, eAreaMenu> OnChangeAreaMenu;  // the area before, and the new one
  static inline constinit Event<> OnMainMenuHide;

  Map<eAreaMenu, Ref<Object>> PrefabAreaDict;
  Ref<ScrollView> ScrollArea;
  Ref<SimpleScrollSnap> ScrollSnap;
  Ref<TopPanelMain> topPanel;
  Ref<BottomPanelMain> bottomPanel;
  Ref<Object> hammerBar;  // Hammers fly there, and tutorials point at it.
  Ref<Object> curtain;    // Covers the menu, and opens when the player comes from a level.

  // Opens the main menu when the player leaves a level.
  static void Return(bool isScroll, bool hasStarAnim);

  eAreaMenu CurrentArea() const { return curAreaPos; }
  // Is the main menu open, with the home area in front? (A popup may lie above it.)
  static bool IsHomeInFront();
  bool IsUncovered() const { return !curtain->ActiveSelf(); }
  static void ChooseAreaMenu(eAreaMenu area);
  // `forceUpdate`: jumps there without scrolling, and refreshes the area completely. `isAutoScroll`: the pages are on their
  // way already.
  void ChooseAreaMenu(eAreaMenu area, bool forceUpdate, bool isAutoScroll);
  // Null until the area has been made.
  AreaMenuBase* Area(eAreaMenu area) const { return areas.At(area); }

  // Makes all areas.
  Task<> Preload();
  bool InitArea(eAreaMenu area) { return areas.Make(area); }
  void LockAllArea() { areas.Lock(); }
  void UnlockAllArea() { areas.Unlock(); }
  void UpdateSubmenuVisibility(int index) { areas.ShowOnly(eAreaMenu(index)); }
  void UpdateAvatarItem();
  // For analytics: the shop has opened as a popup above the menu, or has closed.
  void TrackingOnShopShow(bool isShopShow);

  void Init(const MenuParams& initParams) override;
  void Pop() override;
  void HandleSafeChoice() override;
  void Awake() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  void ScrollTo(eAreaMenu area);
  void JumpTo(eAreaMenu area);
  void SetCurrent(eAreaMenu area);

  // Called by the pages as they move.
  void OnMoved(float curLerpValue, float dragIndex);
  void OnGlideStarted(int index);
  void OnSettled(int index, bool);
  Routine CRShowAgain(eAreaMenu area);
  Routine CRFetchOtherAreas();

  MainAreas areas;
  eAreaMenu curAreaPos = eAreaMenu::Main;
  bool preloadFinished = false;
  RoutineHandle showMenuCoroutine;
  ScreenTime screenTime;
};
