/*
 * Connects a button to the owner of a setting: Awake routes clicks to OnClick, and SetState shows
 * the state that the owner passes back.
 */
#include "framework/ui/ButtonToggle.h"

#include "engine/pictures/Sprite.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"

FIELDS_OF(ButtonToggle, IsUseTextState, IsUseOffIcon, IsUseTextAndColor, IsColorIcon, IsUseGroup, Optional(textState),
          Optional(OffIcon), Optional(groupOn), Optional(groupOff), Optional(img), spriteOn, spriteOff)

void ButtonToggle::Awake() {
  if (!img) img = Get<Image>();
  auto* button = object->GetOrAdd<Button>();
  button->isSwitch = true;
  button->onClick.Add(this, &ButtonToggle::Click);
}

Image* ButtonToggle::ButtonBg() const { return Get<Image>(); }

void ButtonToggle::SetState(bool isOn) {
  if (IsUseTextState) return textState->SetText(isOn ? "ON" : "OFF");
  if (IsUseOffIcon) return OffIcon->SetActive(!isOn);
  if (IsUseTextAndColor) return textState->SetText(isOn ? "ON" : "OFF");
  // Returns before the fallback below, so the picture stays as the layout has it.
  if (IsColorIcon) return;
  // The fallback needs no flag; a null sprite is passed on as it is.
  if (!IsUseGroup) return img->SetSprite(isOn ? spriteOn : spriteOff);
  groupOn->SetActive(isOn);
  groupOff->SetActive(!isOn);
}
