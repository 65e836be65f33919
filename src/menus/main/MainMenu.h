// MainMenu.h: the home screen: five areas side by side, which are swiped or reached by the tabs below them.
//
//   MainMenu::ChooseAreaMenu(eAreaMenu::Collection);
//   CoinFlyPopup::Show({.TargetCoinBar = MainMenu::I->topPanel->CoinBarMain});
//
// Each area is a layout (PrefabAreaDict in MainMenu.xml) with its own class; see AreaMenuBase.h. All of them are made while the
// loading screen still covers the menu.
#pragma once
#include "engine/core/Map.h"
#include "framework/ui/BaseUIMenu.h"
#include "menus/main/eAreaMenu.h"
#include "services/analytics/ScreenTime.h"

class AreaMenuBase;
class BottomPanelMain;
class ScrollView;
class SimpleScrollSnap;
class TopPanelMain;

class MainMenu : public BaseUIMenu {
  FIELDS(MainMenu)
  static constexpr const char* identifier = "MainMenu";
  // The open one, else a closed one; none before the game has loaded.
  struct Instance {
    MainMenu* Get() const;
    explicit operator bool() const { return Get(); }
    operator MainMenu*() const { return Get(); }
    MainMenu* operator->() const;
  };
  static constexpr Instance I{};

  static inline constinit Event<eAreaMenu, eAreaMenu> OnChangeAreaMenu;  // the one before, and the new one
  static inline constinit Event<> OnMainMenuHide;

  Map<eAreaMenu, Ref<Object>> PrefabAreaDict;
  Ref<ScrollView> ScrollArea;
  Ref<SimpleScrollSnap> ScrollSnap;
  Ref<TopPanelMain> topPanel;
  Ref<BottomPanelMain> bottomPanel;
  Ref<Object> hammerBar;  // where hammers fly, and tutorials point
  Ref<Object> curtain;    // until it has opened

  // From the level being played.
  static void Return(bool isScroll, bool hasStarAnim);

  eAreaMenu CurrentArea() const { return curAreaPos; }
  static bool IsHomeInFront();  // the main menu is open, at the home area
  bool IsUncovered() const { return !curtain->ActiveSelf(); }
  static void ChooseAreaMenu(eAreaMenu area);
  // `forceUpdate`: at once, with everything anew. `isAutoScroll`: the pages are on their way already.
  void ChooseAreaMenu(eAreaMenu area, bool forceUpdate, bool isAutoScroll);
  // Makes the area, if it is missing.
  bool InitArea(eAreaMenu area);
  AreaMenuBase* Area(eAreaMenu area) const;  // none before

  Task<> Preload();
  void LockAllArea();
  void UnlockAllArea();
  void UpdateSubmenuVisibility(int index);
  void TrackingOnShopShow(bool isShopShow);  // as a popup
  void UpdateAvatarItem();

  void Init(const MenuParams& initParams) override;
  void Pop() override;
  void HandleSafeChoice() override;
  void Awake() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  void OnBeginDrag();
  void OnMoved(float curLerpValue, float dragIndex);
  void OnGlideStarted(int index);
  void OnSettled(int index, bool);
  void Show(eAreaMenu area);
  Routine CRShowAgain(eAreaMenu area);
  Routine CRFetchOtherAreas();

  Map<eAreaMenu, Ref<AreaMenuBase>> areaMenuDict;
  eAreaMenu curAreaPos = eAreaMenu::Main;
  bool preloadFinished = false;
  RoutineHandle showMenuCoroutine;
  ScreenTime screenTime;
};
