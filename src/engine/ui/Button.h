// Button.h: widgets that a finger presses: buttons, toggles and sliders.
#pragma once
#include "engine/scene/MethodCall.h"
#include "engine/ui/Pointer.h"

class Graphic;
class Sprite;

// Pressable: shrinks a little under the finger, and shows whether it is pressed or switched off. Base of buttons and toggles.
class Pressable : public Component,
                  public IPointerDown,
                  public IPointerUp,
                  public IPointerClick,
                  public IPointerEnter,
                  public IPointerExit {
  FIELDS(Pressable)
  bool interactable = true;
  // One tap switches on what the next one switches off. A slow hand that touches it twice means one tap: see Pointer::Counts.
  bool isSwitch = false;
  Ref<Graphic> target;         // shows the state; none: the graphic of this object
  float pressedScale = 0.95f;  // how large it is under the finger; 1: it doesn't shrink
  Color pressedColor = {0.86f, 0.86f, 0.86f, 1};
  Color disabledColor = {1, 1, 1, 1};
  Res<Sprite> pressedSprite, disabledSprite;  // in place of these colors, if the target is an Image

  // True if it is switched on, and so are all groups around it.
  bool IsInteractable() const;
  void SetInteractable(bool on);
  bool Pressed() const { return isPressed; }

  void OnPointerDown(PointerEvent& event) override;
  void OnPointerUp(PointerEvent& event) override;
  void OnPointerClick(PointerEvent& event) override;
  bool IsSwitch() const override { return isSwitch; }
  bool ReactsToClicks() const override { return IsInteractable(); }
  void OnPointerEnter(PointerEvent& event) override;
  void OnPointerExit(PointerEvent& event) override;
  void OnEnable() override { ShowState(); }
  void OnDisable() override;

 protected:
  virtual void Clicked() = 0;
  void ShowState();

 private:
  void Shrink();
  void GrowBack();

  bool isPressed = false;
  bool isFingerInside = false;
  bool isShrunk = false;
};

class Button : public Pressable {
  FIELDS(Button)
  MethodCall click;  // in layouts: click="OnTap"
  Event<> onClick;

  // Does what a finger does. Nothing happens while the button is not interactable.
  void Click();

 protected:
  void Clicked() override;
};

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
  // Without `tell` nobody hears of the change: use that to show a state that others know already.
  void Set(bool on, bool tell = true);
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
  // Called by a toggle of this group: switches off the others.
  void SwitchedOn(Toggle* toggle);
  // The toggle that is on, or none.
  Toggle* Active() const;
};

// Slider: a value that a finger moves along a bar.
class Slider : public Component, public IPointerDown, public IPotentialDrag, public IDrag {
  FIELDS(Slider)
  float value = 0;
  float min = 0, max = 1;
  bool wholeNumbers = false;
  bool interactable = true;
  Ref<Object> fill;    // grows with the value: by its fill amount if it is a filled Image, else by its right anchor
  Ref<Object> handle;  // moves with the value
  Event<float> onChanged;

  float Value() const { return value; }
  // Keeps the value between `min` and `max`. Without `tell` nobody hears of the change.
  void SetValue(float to, bool tell = true);
  // Where the value lies, from 0 at `min` to 1 at `max`.
  float Part() const { return max > min ? (value - min) / (max - min) : 0; }

  void OnPointerDown(PointerEvent& event) override { FollowFinger(event); }
  void OnPotentialDrag(PointerEvent& event) override { event.DragAtOnce(); }
  void OnDrag(PointerEvent& event) override { FollowFinger(event); }
  void OnEnable() override { Show(); }

 private:
  void FollowFinger(PointerEvent& event);
  void Show();
};
