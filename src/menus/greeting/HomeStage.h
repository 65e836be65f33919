// HomeStage.h: the home while it greets the player. Here the steps of the greeting (HomeStep.h) show what they have: each waits
// until the stage is free, then opens a popup or lets things fly. Features reach these functions through Home.h.
#pragma once
#include "engine/scene/Component.h"
#include "framework/menus/MenuParams.h"

class AreaMenuMain_AnimPanelHandler;
class AreaMenuMain_ScrollLevelController;
class BaseUIMenu;
class CanvasGroup;
enum class eGreeting : int;

class HomeStage : public Component {
  FIELDS(HomeStage)
  Ref<CanvasGroup> touchGroup;  // the map and the large buttons. The features' buttons aren't part of it: they always react.
  Ref<AreaMenuMain_AnimPanelHandler> sidePanels;
  Ref<AreaMenuMain_ScrollLevelController> levelMap;

  // ---- For steps: Home.h explains them
  Routine CRWaitUntilFree();
  Routine CRWaitToShowPopup(std::string popupName, MenuParams initParams = {});
  Routine CRWaitToShowCounted(std::string popupName, MenuParams initParams = {});
  Routine CRWaitToFly();
  void SetShown(BaseUIMenu* menu);
  void SetTouchable(bool touchable);

  // ---- What happens on it
  // Must the next step wait? True while a popup is open, the player holds a finger down, another area is in front, and the
  // like.
  bool InWaitShowNextPopup() const;
  // The menu that was opened last in this greeting; null if none was.
  BaseUIMenu* ShownMenu() const { return currentShowPopupMenu; }
  // How many menus were opened in this greeting.
  int ShownCount() const { return shownCount; }
  // Three screens in a row are enough. Whatever can wait comes after the next level.
  bool HasShownEnough() const { return shownCount >= 3; }

  // ---- For the greeting, in this order
  // The home takes no more touches.
  void Reserve(eGreeting greeting);
  // From now on one popup may follow another. Between them the side panels stay away, and the background stays dark.
  void BeginPopups();
  void EndPopups();
  // The home is as it was before the greeting. This may come at any time.
  void ResetOnShowPopupValue();

  // ---- For the home
  // Another area is in front, or the pages move.
  void SetPause(bool pause) { isPause = pause; }
  // The dim background only stays dark between popups while the player sees the home.
  void SetInView(bool inView);

 private:
  void HoldBackground(bool hold);
  Ref<BaseUIMenu> currentShowPopupMenu;
  int shownCount = 0;
  bool isPause = false;
  bool waitsForCurtain = true;
  bool holdsBackground = false;
};
