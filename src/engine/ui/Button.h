// Button.h: widgets that a finger presses.
#pragma once
#include "engine/input/Pointer.h"
#include "engine/scene/MethodCall.h"

class Graphic;
class Sprite;

// Pressable: shrinks a little under the finger, and shows whether it is pressed or switched off. Base of buttons and
// toggles.
class Pressable : public Component,
                  public IPointerDown,
                  public IPointerUp,
                  public IPointerClick,
                  public IPointerEnter,
                  public IPointerExit {
  FIELDS(Pressable)
  bool interactable = true;
  // One tap switches on what the next one switches off. A slow hand that touches it twice means one tap: see
  // Pointer::Counts.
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
