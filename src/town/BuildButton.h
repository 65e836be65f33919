// BuildButton.h: what the home screen shows of the town.
#pragma once
#include "framework/ui/BaseUIComp.h"
#include "menus/home/IconNotifyItem.h"

class BaseButton;
class Label;

// The button on the home screen that leads to the town.
class BuildButton : public BaseUIComp {
  FIELDS(BuildButton)
  Ref<Label> textTown, textAmount;
  Ref<Object> buildIcon;  // New hammers fly to it.
  Ref<BaseButton> baseButton;
  void UpdateText();
  void Awake() override;
};

// Hides its object while the player is in the town, which covers it, so that it needn't be drawn.
class DecorationTrigger : public BaseUIComp {
  FIELDS(DecorationTrigger)
  bool isDisableObject = false;
  Ref<Component> disableComponent;
  bool isRevert = false;  // The other way round: it is only there while the player is in the town.
  void Awake() override;

 private:
  void OnModeChanged(bool isNormal);
};

// The glow behind the town's button. It is there while DecorationManager::GetCanUpdateNumberOfCurrentTheme isn't 0. The number
// on the button is BuildButton's.
class DecorationNotifyItem : public IconNotifyItem {
  FIELDS(DecorationNotifyItem)
  Ref<Label> canDecorationAmountText;
  void Callback_UpdateUIIconNotify(bool isActive) override;
};
