// InGameTutorial.h: hints in front of all menus. It is open all the time and shows itself only when it has something to say.
#pragma once
#include "config/BoosterType.h"
#include "framework/ui/BaseUIMenu.h"
#include "framework/ui/IOverlay.h"

class BoosterPrePlayItem;
class Button;
class CanvasGroup;
class Label;

// PowerTutorial: teaches the player to choose a new power before a level: only its button can be tapped.
class PowerTutorial : public BaseUIComp {
  FIELDS(PowerTutorial)
  Ref<Object> mask, arrow;
  Ref<CanvasGroup> group;
  Ref<Label> textContent;
  Ref<Button> button;  // passes the tap on

  void ShotTutorial(Button* target, BoosterType type);
  void OnTap();
  void Update() override;

 private:
  void Follow();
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
