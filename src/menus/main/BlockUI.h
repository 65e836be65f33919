// BlockUI.h: what lies over everything for a moment and takes its touches: while rewards fly, while a server is asked, while
// something loads.
#pragma once
#include "framework/ui/BaseUIMenu.h"

class BaseButton;
class CanvasGroup;
class Image;
class Label;

// While rewards fly. The button that plays on stays above it.
class BlockUI : public BaseUIMenu {
  FIELDS(BlockUI)
  static constexpr const char* identifier = "BlockUI";
  static BlockUI* Show();
  static void Hide();
  void Init(const MenuParams& initParams) override;
};

// While a server is asked: until Hide. With parameters it holds a bubble in front of all else, until the player taps anywhere:
// the bubble, seconds between the tap and the end, and what to do before and after them.
class BlockWaitAPIMenu : public BaseUIMenu {
  FIELDS(BlockWaitAPIMenu)
  static constexpr const char* identifier = "BlockWaitAPIMenu";
  static inline Ref<BlockWaitAPIMenu> I;
  Ref<BaseButton> button;
  Ref<Object> Container, waiting;

  static BlockWaitAPIMenu* Push(const MenuParams& initParams = {});
  static void Show(const MenuParams& initParams = {}) { Push(initParams); }
  static void Hide();
  void DelayPop();

  void Init(const MenuParams& initParams) override;
  void Awake() override;
  void HandleSafeChoice() override;  // as a touch beside the bubble

 private:
  Routine CRDelayPop();
  float delayTime = 0;
  Action<> callbackBeforeDelay, callbackAfterDelay;
};

class SimpleLoadingMenu : public BaseUIMenu {
  FIELDS(SimpleLoadingMenu)
  static constexpr const char* identifier = "SimpleLoading";
  Ref<Object> ButtonLeave;
  void Update() override;
  void HandleSafeChoice() override;  // who has waited long enough goes on
};

// Covers the way from home into a level with a postcard from there, and leaves by itself. The level's start waits for it.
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

// "Loading..." with dots that come one by one.
class RunLoadingText : public BaseUIComp {
  FIELDS(RunLoadingText)
  Ref<Label> loadingText;
  float waitStepLoadText = 0.5f;
  void OnEnable() override { run = StartRoutine(CRRun()); }
  void OnDisable() override { run.Stop(); }

 private:
  Routine CRRun();
  RoutineHandle run;
};
