#include "engine/ui/Button.h"

#include "engine/animation/Tween.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"

FIELDS_OF(Pressable, interactable, isSwitch, Optional(target), pressedScale, pressedColor, disabledColor, Optional(pressedSprite),
          Optional(disabledSprite))
FIELDS_OF(Button, click)
FIELDS_OF(Toggle, isOn, Optional(onObject), Optional(offObject), Optional(knob), knobWay, Optional(group), changed)
FIELDS_OF(ToggleGroup, allowNone)
FIELDS_OF(Slider, value, min, max, wholeNumbers, interactable, Optional(fill), Optional(handle))

// ---- Pressable

bool Pressable::IsInteractable() const { return interactable && Running() && CanvasGroup::IsInteractable(object); }

void Pressable::SetInteractable(bool on) {
  if (interactable == on) return;
  interactable = on;
  if (!on && pressed) {
    pressed = false;
    Give(false);
  }
  ShowState();
}

void Pressable::ShowState() {
  Graphic* graphic = target ? target.Get() : Get<Graphic>();
  if (!graphic) return;
  bool down = pressed && inside;
  const Res<Sprite>& sprite = interactable ? pressedSprite : disabledSprite;
  bool other = !interactable || down;
  // Whoever has a picture of its own for this needs no tint.
  graphic->stateTint = !other || sprite ? Color() : interactable ? pressedColor : disabledColor;
  if (auto* image = ComponentAs<Image>(graphic)) image->stateSprite = other ? sprite : nullptr;
}

void Pressable::Give(bool down) {
  if (given == down) return;
  given = down;
  Tweens::Kill(this);
  // A tap may be over before it shows.
  if (!down) object->SetExtraScale(std::min(object->ExtraScale(), Lerp(1, pressedScale, 0.6f)));
  Tweens::Field<&Object::ExtraScale, &Object::SetExtraScale>(object, down ? pressedScale : 1, down ? 0.06f : 0.2f)
      .SetEase(down ? eEase::OutQuad : eEase::OutBack, 3)
      .SetRealTime()
      .SetTarget(this);
}

void Pressable::OnPointerDown(PointerEvent& event) {
  if (!event.Primary() || !IsInteractable()) return;
  pressed = inside = true;
  Give(true);
  ShowState();
}

void Pressable::OnPointerUp(PointerEvent&) {
  if (!pressed) return;
  pressed = false;
  Give(false);
  ShowState();
}

void Pressable::OnPointerEnter(PointerEvent&) {
  inside = true;
  if (pressed) Give(true);
  ShowState();
}

void Pressable::OnPointerExit(PointerEvent&) {
  inside = false;
  Give(false);
  ShowState();
}

void Pressable::OnPointerClick(PointerEvent& event) {
  if (event.Primary() && IsInteractable()) Clicked();
}

// It may be back in the next moment, as a row of a list that shows something else.
void Pressable::OnDisable() {
  Pointer::LetGo(object);
  Tweens::Kill(this);
  object->SetExtraScale(1);
  pressed = inside = given = false;
  ShowState();
}

// ---- Button

void Button::Click() {
  if (IsInteractable()) Clicked();
}

void Button::Clicked() {
  Ref<Button> self = this;  // a handler may destroy it
  click.Run(object);
  if (self) onClick();
}

// ---- Toggle

void Toggle::OnEnable() {
  Pressable::OnEnable();
  Show(false);
}

void Toggle::Clicked() {
  if (isOn && group && !group->allowNone) return;
  Set(!isOn);
}

void Toggle::Set(bool on, bool tell) {
  if (isOn == on) return;
  isOn = on;
  Show(true);
  if (on && group) group->SwitchedOn(this);
  if (!tell) return;
  Ref<Toggle> self = this;
  changed.Run(object);
  if (self) onChanged(on);
}

void Toggle::Show(bool slide) {
  if (onObject) onObject->SetActive(isOn);
  if (offObject) offObject->SetActive(!isOn);
  if (!knob) return;
  Vec2 place = {isOn ? knobWay : -knobWay, knob->AnchoredPosition().y};
  Tweens::Kill(knob.Get());
  if (slide && Running()) Tweens::MoveAnchored(knob, place, 0.15f).SetEase(eEase::OutQuad).SetRealTime();
  else knob->SetAnchoredPosition(place);
}

void ToggleGroup::SwitchedOn(Toggle* toggle) {
  for (Toggle* each : FindAll<Toggle>(true))
    if (each != toggle && each->group.Get() == this) each->Set(false);
}

Toggle* ToggleGroup::Active() const {
  for (Toggle* each : FindAll<Toggle>(true))
    if (each->group.Get() == this && each->isOn) return each;
  return nullptr;
}

// ---- Slider

void Slider::SetValue(float to, bool tell) {
  if (wholeNumbers) to = std::round(to);
  to = Clamp(to, min, max);
  if (to == value) return;
  value = to;
  Show();
  if (tell) onChanged(value);
}

void Slider::Follow(PointerEvent& event) {
  if (!interactable || !event.Primary() || !CanvasGroup::IsInteractable(object)) return;
  Rect rect = object->LocalRect();
  SetValue(Lerp(min, max, Clamp01((event.In(object).x - rect.x) / rect.width)));
}

void Slider::Show() {
  float part = Part();
  if (fill) {
    auto* image = fill->Get<Image>();
    if (image && image->type == eImageType::Filled) image->fillAmount = part;
    else fill->SetAnchors(fill->Layout().anchorMin, {part, fill->Layout().anchorMax.y});
  }
  if (handle) handle->SetAnchors({part, handle->Layout().anchorMin.y}, {part, handle->Layout().anchorMax.y});
}
