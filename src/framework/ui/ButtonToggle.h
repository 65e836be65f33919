// ButtonToggle.h: a button that shows whether a setting is on. It changes nothing by itself: it raises OnClick, and its
// owner then calls SetState.
#pragma once
#include "framework/ui/BaseUIComp.h"

class Button;
class Image;
class Label;
class Sprite;

class ButtonToggle : public BaseUIComp {
  FIELDS(ButtonToggle)
  Event<> OnClick;
  // How the state is shown. The first of these that is set counts. If none is set, the picture changes.
  bool IsUseTextState = false;     // `textState` says "ON" or "OFF".
  bool IsUseOffIcon = false;       // `OffIcon` is shown while the setting is off.
  bool IsUseTextAndColor = false;  // the same as IsUseTextState
  bool IsColorIcon = false;        // The state isn't shown.
  bool IsUseGroup = false;         // `groupOn` or `groupOff` is shown.
  Ref<Label> textState;
  Ref<Object> OffIcon, groupOn, groupOff;
  Ref<Image> img;  // If the layout names none, the button's own image is taken.
  Res<Sprite> spriteOn, spriteOff;

  void SetState(bool isOn);
  void Click() { OnClick(); }
  Image* ButtonBg() const;

  void Awake() override;
};
