// Toggle.h: widgets that are on or off.
#pragma once
#include "engine/ui/Button.h"

class ToggleGroup;

// Toggle: is on or off, and changes with each tap.
class Toggle : public Pressable {
  FIELDS(Toggle)
  bool isOn = false;
  Ref<Object> onObject, offObject;  // are seen in the one or the other state
  Ref<Object> knob;                 // slides to the right when it is switched on, and to the left when it is switched off
  float knobWay = 38;               // how far from the middle, in units
  Ref<ToggleGroup> group;
  MethodCall changed;
  Event<bool> onChanged;

  Toggle() { isSwitch = true; }
  void Set(bool on);
  // Shows a state that others know already: nobody hears of the change.
  void SetQuietly(bool on);
  void OnEnable() override;
  void OnLoaded() override { Show(eKnob::Jumps); }

 protected:
  void Clicked() override;

 private:
  enum class eKnob : uint8_t { Jumps, Slides };
  void Show(eKnob way);
};

// ToggleGroup: of all toggles that name it as their group, only one is on.
class ToggleGroup : public Component {
  FIELDS(ToggleGroup)
  bool allowNone = false;  // A tap on the one that is on switches it off.
  // All toggles of this group, also those that aren't active.
  std::vector<Toggle*> Members() const;
  // The toggle that is on, or none.
  Toggle* Active() const;
};
