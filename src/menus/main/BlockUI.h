// BlockUI.h: covers that lie over everything for a moment and take all touches: while rewards fly, while a server is asked,
// and while a level is loaded.
#pragma once
#include "framework/ui/BaseUIMenu.h"

class BaseButton;
class CanvasGroup;
class Image;
class Label;

// BlockUI: invisible, while rewards fly. Only the button that plays on (ButtonQuickPlayUI) lies above it.
class BlockUI : public BaseUIMenu {
  FIELDS(BlockUI)
  static constexpr const char* identifier = "BlockUI";
  static BlockUI* Show();
  static void Hide();
  void Init(const MenuParams& initParams) override;
};

// BlockWaitAPIMenu: has two uses. Opened without parameters it shows that a server is asked, until Hide. With parameters it
// holds a bubble in front of everything else, until the player taps anywhere. The parameters are the bubble, the seconds
// between the tap and the end, an action that runs at the tap, and one that runs at the end: see RowBubble.cpp.
class BlockWaitAPIMenu : public BaseUIMenu {
  FIELDS(BlockWaitAPIMenu)
  static constexpr const char* identifier = "BlockWaitAPIMenu";
  static inline Ref<BlockWaitAPIMenu> I;
  Ref<BaseButton> button;
  Ref<Object> Container, waiting;

  // Does nothing if it is open already.
  static BlockWaitAPIMenu* Push(const MenuParams& initParams = {});
  static void Show(const MenuParams& initParams = {}) { Push(initParams); }
  static void Hide();
  // As if the player had tapped.
  void DelayPop();

  void Init(const MenuParams& initParams) override;
  void Awake() override;
  void HandleSafeChoice() override;  // The back key does the same as a tap.

 private:
  Routine CRDelayPop();
  float delayTime = 0;
  Action<> callbackBeforeDelay, callbackAfterDelay;
};

// SimpleLoadingMenu: the rolling ball of ServerWait. If the wait is long, a button appears with which the player leaves it.
class SimpleLoadingMenu : public BaseUIMenu {
  FIELDS(SimpleLoadingMenu)
  static constexpr const char* identifier = "SimpleLoading";
  Ref<Object> ButtonLeave;
  void Update() override;
  void HandleSafeChoice() override;
};

// InGameLoading: a postcard from the level's world. It covers the screen on the way from the home into the level, and fades
// by itself. The level begins when it has started to fade.
class InGameLoading : public BaseUIMenu {
  FIELDS(InGameLoading)
  static constexpr const char* identifier = "InGameLoading";
  Ref<CanvasGroup> img;
  Ref<Image> scenery, world;
  Ref<Label> levelText;
  void Init(const MenuParams& initParams) override;
  void Update() override;
  void Pop() override;
  void OnDisable() override;

 private:
  Routine CRLeave(), CRFade();
};

// RunLoadingText: "Loading..." with dots that come one by one.
class RunLoadingText : public BaseUIComp {
  FIELDS(RunLoadingText)
  Ref<Label> loadingText;
  float waitStepLoadText = 0.5f;  // seconds until the next dot
  void OnEnable() override { run = StartRoutine(CRRun()); }
  void OnDisable() override { run.Stop(); }

 private:
  Routine CRRun();
  RoutineHandle run;
};
