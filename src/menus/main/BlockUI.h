// BlockUI.h: covers that lie over everything for a moment and take all touches.
#pragma once
#include "framework/menus/BaseUIMenu.h"

class BaseButton;

// BlockUI: invisible, while rewards fly. Only the button that plays on (ButtonQuickPlayUI) lies above it.
class BlockUI : public BaseUIMenu {
  FIELDS(BlockUI)
  static constexpr const char* identifier = "BlockUI";
  static BlockUI* Show();
  static void Hide();
  void Init(const MenuParams& initParams) override;
};

// BlockWaitAPIMenu: has two uses. Show tells the player that a server is asked, until Hide. Hold keeps a bubble in front of
// everything else until the player taps anywhere.
class BlockWaitAPIMenu : public BaseUIMenu {
  FIELDS(BlockWaitAPIMenu)
  static constexpr const char* identifier = "BlockWaitAPIMenu";
  static inline Ref<BlockWaitAPIMenu> I;
  Ref<BaseButton> button;
  Ref<Object> Container, waiting;

  // These do nothing if it is open already.
  static BlockWaitAPIMenu* Push(const MenuParams& initParams = {});
  static void Show() { Push(); }
  struct Bubble {
    Ref<Object> bubble;
    Action<> onTap = {}, onEnd = {};
    float secondsFromTapToEnd = 0;
  };
  static void Hold(const Bubble& held);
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
