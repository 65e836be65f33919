// Button.h: widgets that are pressed: button, toggle and slider.
#pragma once
#include "engine/scene/MethodCall.h"
#include "engine/ui/Pointer.h"

class Graphic;
class Sprite;

// Pressable: gives way under the finger. Base of buttons and toggles.
class Pressable : public Component,
                  public IPointerDown,
                  public IPointerUp,
                  public IPointerClick,
                  public IPointerEnter,
                  public IPointerExit {
  FIELDS(Pressable)
  bool interactable = true;
  bool isSwitch = false;        // one tap switches on what the next one switches off: a slow hand's second touch isn't heard
  Ref<Graphic> target;          // shows the state; the graphic of this object when none
  float pressedScale = 0.95f;   // gives way under the finger; 1 does not
  Color pressedColor = {0.86f, 0.86f, 0.86f, 1};
  Color disabledColor = {1, 1, 1, 1};
  Res<Sprite> pressedSprite, disabledSprite;  // of an Image

  // Switched on, and by all groups above.
  bool IsInteractable() const;
  void SetInteractable(bool on);
  bool Pressed() const { return pressed; }

  void OnPointerDown(PointerEvent& event) override;
  void OnPointerUp(PointerEvent& event) override;
  void OnPointerClick(PointerEvent& event) override;
  void OnPointerEnter(PointerEvent& event) override;
  void OnPointerExit(PointerEvent& event) override;
  void OnEnable() override { ShowState(); }
  void OnDisable() override;

 protected:
  virtual void Clicked() = 0;
  void ShowState();

 private:
  void Give(bool down);
  bool pressed = false, inside = false, given = false;
};

class Button : public Pressable {
  FIELDS(Button)
  MethodCall click;  // in layouts: click="OnTap"
  Event<> onClick;

  // What a finger does; ignored while it is not interactable.
  void Click();

 protected:
  void Clicked() override;
};

class ToggleGroup;

class Toggle : public Pressable {
  FIELDS(Toggle)
  bool isOn = false;
  Ref<Object> onObject, offObject;  // shown in the one or the other state
  Ref<Object> knob;                 // slides so far to the right when on, and to the left when off
  float knobWay = 38;
  Ref<ToggleGroup> group;
  MethodCall changed;
  Event<bool> onChanged;

  Toggle() { isSwitch = true; }
  void Set(bool on, bool tell = true);
  void OnEnable() override;
  void OnLoaded() override { Show(false); }

 protected:
  void Clicked() override;

 private:
  void Show(bool slide);
};

// ToggleGroup: only one of its toggles is on.
class ToggleGroup : public Component {
  FIELDS(ToggleGroup)
  bool allowNone = false;
  void SwitchedOn(Toggle* toggle);
  Toggle* Active() const;
};

class Slider : public Component, public IPointerDown, public IPotentialDrag, public IDrag {
  FIELDS(Slider)
  float value = 0;
  float min = 0, max = 1;
  bool wholeNumbers = false;
  bool interactable = true;
  Ref<Object> fill;    // grows with the value, by its right anchor or its fill amount
  Ref<Object> handle;  // moves with it
  Event<float> onChanged;

  float Value() const { return value; }
  void SetValue(float to, bool tell = true);
  float Part() const { return max > min ? (value - min) / (max - min) : 0; }

  void OnPointerDown(PointerEvent& event) override { Follow(event); }
  void OnPotentialDrag(PointerEvent& event) override { event.useThreshold = false; }
  void OnDrag(PointerEvent& event) override { Follow(event); }
  void OnEnable() override { Show(); }

 private:
  void Follow(PointerEvent& event);
  void Show();
};
