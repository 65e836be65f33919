// ButtonToggle.h: a button that shows whether a setting is on. It changes nothing by itself: a tap tells its owner, who
// then calls SetState.
#pragma once
#include "framework/ui/BaseUIComp.h"

class Button;
class Image;
class Label;
class Sprite;

class ButtonToggle : public BaseUIComp {
  FIELDS(ButtonToggle)
  Event<> OnClick;
  // How the state is shown: the first of these that is set; else by the picture.
  bool IsUseTextState = false;     // "ON" and "OFF"
  bool IsUseOffIcon = false;       // an icon that is seen when off
  bool IsUseTextAndColor = false;  // the same as IsUseTextState
  bool IsColorIcon = false;        // not at all
  bool IsUseGroup = false;         // one of two objects
  Ref<Label> textState;
  Ref<Object> OffIcon, groupOn, groupOff;
  Ref<Image> img;                 // its own when none
  Res<Sprite> spriteOn, spriteOff;

  void SetState(bool isOn);
  void Click() { OnClick(); }
  Image* ButtonBg() const;

  void Awake() override;
};
