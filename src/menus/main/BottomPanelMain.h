// BottomPanelMain.h: the tabs below the main menu, one for each area. A marker slides along them as the player swipes.
#pragma once
#include "engine/core/Map.h"
#include "engine/input/Pointer.h"
#include "framework/ui/BaseUIComp.h"
#include "menus/main/eAreaMenu.h"
#include "menus/widgets/TabButtonItem.h"

class ScrollView;
class SimpleScrollSnap;

class BottomPanelMain : public BaseUIComp {
  FIELDS(BottomPanelMain)
  static constexpr const char *ANIM_DEFAULT = "TabButtonMain_Default", *ANIM_SELECT = "TabButtonMain_Selected",
                              *ANIM_DEFAULT_TO_SELECT = TabButtonItem::CHOSEN, *ANIM_SELECT_TO_DEFAULT = TabButtonItem::LEFT;
  Ref<Object> TransSlip;  // the marker
  Map<eAreaMenu, Ref<TabButtonItem>> ButtonTabs;
  Ref<TabButtonItem> ButtonSubscription, ButtonShop;  // The first area has two tabs, of which one is shown.

  TabButtonItem* GetButton(eAreaMenu area) const;
  // ForceUpdateButtonTabs shows the new state at once, UpdateButtonTabs by a clip.
  void ForceUpdateButtonTabs(eAreaMenu area);
  void UpdateButtonTabs(int newIndex);
  // `curLerpValue`: 0 at the first area, 1 at the last one.
  void SetSlipPosition(float curLerpValue, float dragIndex);
  void OnUpdateUISubscription();

  void Start() override;
  void OnRectChange() override { SetSlipPosition(slipPart, 0); }

 private:
  static void OnButtonTabClicked(eAreaMenu area);
  float slipPart = 0.5f;  // where the marker is, from 0 to 1
  int currentIndex = int(eAreaMenu::Main);
};

// BottomPanelMain_SwipeDetect: a swipe along the tabs moves the pages, as one on the pages does.
class BottomPanelMain_SwipeDetect : public Component, public IPotentialDrag, public IBeginDrag, public IDrag, public IEndDrag {
  FIELDS(BottomPanelMain_SwipeDetect)
  void SetScroll(ScrollView* pages, SimpleScrollSnap* snap);

  void OnPotentialDrag(PointerEvent& event) override;
  void OnBeginDrag(PointerEvent& event) override;
  void OnDrag(PointerEvent& event) override;
  void OnEndDrag(PointerEvent& event) override;

 private:
  Ref<ScrollView> scroll;
  Ref<SimpleScrollSnap> scrollSnap;
};
