#include "engine/ui/Button.h"

#include "engine/animation/Tween.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Canvas.h"

FIELDS_OF(Pressable, interactable, Optional(target), pressedScale, pressedColor, disabledColor, Optional(pressedSprite),
          Optional(disabledSprite))
FIELDS_OF(Button, click)
FIELDS_OF(Toggle, isOn, Optional(onObject), Optional(offObject), Optional(group), changed)
FIELDS_OF(ToggleGroup, allowNone)
FIELDS_OF(Slider, value, min, max, wholeNumbers, interactable, Optional(fill), Optional(handle))

// ---- Pressable

bool Pressable::IsInteractable() const { return interactable && Running() && CanvasGroup::IsInteractable(object); }

void Pressable::SetInteractable(bool on) {
  if (interactable == on) return;
  interactable = on;
  if (!on && pressed) {
    pressed = false;
    ScaleTo(false);
  }
  ShowState();
}

void Pressable::ShowState() {
  Graphic* graphic = target ? target.Get() : Get<Graphic>();
  if (!graphic) return;
  bool down = pressed && inside;
  graphic->stateTint = !interactable ? disabledColor : down ? pressedColor : Color();
  auto* image = dynamic_cast<Image*>(graphic);
  const Res<Sprite>& wanted = !interactable ? disabledSprite : down ? pressedSprite : restSprite;
  if (!image) return;
  if (!swapped) restSprite = image->sprite;
  swapped = (!interactable || down) && wanted;
  image->sprite = swapped ? wanted : restSprite;
}

void Pressable::ScaleTo(bool down) {
  if (pressedScale == 1 || scaled == down) return;
  scaled = down;
  if (down && !Tweens::Running(this)) restScale = object->LocalScale();
  Tweens::Kill(this);
  Tweens::Scale(object, restScale * (down ? pressedScale : 1), down ? 0.06f : 0.16f)
      .SetEase(down ? eEase::OutQuad : eEase::OutBack)
      .SetRealTime()
      .SetTarget(this);
}

void Pressable::OnPointerDown(PointerEvent& event) {
  if (!event.Primary() || !IsInteractable()) return;
  pressed = inside = true;
  ScaleTo(true);
  ShowState();
}

void Pressable::OnPointerUp(PointerEvent&) {
  if (!pressed) return;
  pressed = false;
  ScaleTo(false);
  ShowState();
}

void Pressable::OnPointerEnter(PointerEvent&) {
  inside = true;
  if (pressed) ScaleTo(true);
  ShowState();
}

void Pressable::OnPointerExit(PointerEvent&) {
  inside = false;
  ScaleTo(false);
  ShowState();
}

void Pressable::OnPointerClick(PointerEvent& event) {
  if (event.Primary() && IsInteractable()) Clicked();
}

void Pressable::OnDisable() {
  if (scaled || Tweens::Running(this)) {
    Tweens::Kill(this);
    object->SetLocalScale(restScale);
  }
  pressed = inside = scaled = false;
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
  Show();
}

void Toggle::Clicked() {
  if (isOn && group && !group->allowNone) return;
  Set(!isOn);
}

void Toggle::Set(bool on, bool tell) {
  if (isOn == on) return;
  isOn = on;
  Show();
  if (on && group) group->SwitchedOn(this);
  if (!tell) return;
  Ref<Toggle> self = this;
  changed.Run(object);
  if (self) onChanged(on);
}

void Toggle::Show() {
  if (onObject) onObject->SetActive(isOn);
  if (offObject) offObject->SetActive(!isOn);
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
