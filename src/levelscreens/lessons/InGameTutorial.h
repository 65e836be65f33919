// InGameTutorial.h: a layer for lessons in front of all menus. It is always open, and shows nothing unless a lesson is due.
#pragma once
#include "config/BoosterType.h"
#include "framework/menus/BaseUIMenu.h"
#include "framework/menus/IOverlay.h"

class BoosterPrePlayItem;
class Button;
class CanvasGroup;
class Label;

// PowerTutorial: teaches the player to choose a new power before a level. The screen is dark except for the power's button,
// and only that can be tapped.
class PowerTutorial : public BaseUIComp {
  FIELDS(PowerTutorial)
  Ref<Object> mask, arrow;  // the hole in the dark; it points there
  Ref<CanvasGroup> group;
  Ref<Label> textContent;
  Ref<Button> button;  // lies over the power's button

  void ShotTutorial(Button* target, BoosterType type);  // shows the lesson. `target` is the power's button.
  void OnTap();  // passes the tap on to the power's button
  void Update() override;

 private:
  void Follow();  // The popup with the power's button moves as it opens.
  Ref<Button> targetButton;
};

class InGameTutorial : public BaseUIMenu, public IOverlay {
  FIELDS(InGameTutorial)
  static constexpr const char* identifier = "InGameTutorial";
  Ref<PowerTutorial> powerTutorial;

  void OnEnable() override;

 private:
  void OnNewPower(BoosterPrePlayItem* item);
};
