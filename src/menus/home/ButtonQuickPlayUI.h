// ButtonQuickPlayUI.h: a transparent copy of the home's large button, which lies above everything while things fly over the home.
// With it a hurried player ends the show and plays on. What was still to fly is the player's all the same.
#pragma once
#include "framework/menus/BaseUIMenu.h"
#include "framework/menus/IOverlay.h"

class BaseButton;

class ButtonQuickPlayUI : public BaseUIMenu, public IOverlay {
  FIELDS(ButtonQuickPlayUI)
  static constexpr const char* identifier = "ButtonQuickPlayUI";
  Ref<BaseButton> btn;

  static bool IsShow();
  static void Show();
  static void Hide();

  void Awake() override;
  void Init(const MenuParams& initParams) override;
  void Update() override;

 private:
  void OnClick();
};
