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

bool Pressable::IsInteractable() const { return interactable && Running() && CanvasGroup::EffectOn(object).interactable; }

void Pressable::SetInteractable(bool on) {
  if (interactable == on) return;
  interactable = on;
  if (!on && isPressed) {
    isPressed = false;
    GrowBack();
  }
  ShowState();
}

void Pressable::ShowState() {
  Graphic* graphic = target ? target.Get() : Get<Graphic>();
  if (!graphic) return;
  const bool isDown = isPressed && isFingerInside;
  const bool looksUsual = interactable && !isDown;
  const Res<Sprite> sprite = looksUsual ? nullptr : (interactable ? pressedSprite : disabledSprite);
  auto* image = ComponentAs<Image>(graphic);
  if (image) image->stateSprite = sprite;
  const bool needsTint = !looksUsual && !sprite;
  graphic->stateTint = Color();
  if (needsTint) graphic->stateTint = interactable ? pressedColor : disabledColor;
}

void Pressable::Shrink() {
  constexpr float SECONDS = 0.06f;
  if (isShrunk) return;
  isShrunk = true;
  Tweens::Kill(this);
  Tweens::Field<&Object::ExtraScale, &Object::SetExtraScale>(object, pressedScale, SECONDS)
      .SetEase(eEase::OutQuad)
      .SetRealTime()
      .SetTarget(this);
}

void Pressable::GrowBack() {
  constexpr float SECONDS = 0.2f, OVERSHOOT = 3;
  constexpr float LEAST_SHRINKING =
      0.6f;  // A quick tap would be over before anybody sees it: then it begins at this part of the way.
  if (!isShrunk) return;
  isShrunk = false;
  Tweens::Kill(this);
  object->SetExtraScale(std::min(object->ExtraScale(), Lerp(1, pressedScale, LEAST_SHRINKING)));
  Tweens::Field<&Object::ExtraScale, &Object::SetExtraScale>(object, 1, SECONDS)
      .SetEase(eEase::OutBack, OVERSHOOT)
      .SetRealTime()
      .SetTarget(this);
}

void Pressable::OnPointerDown(PointerEvent& event) {
  if (!event.Primary() || !IsInteractable()) return;
  isPressed = isFingerInside = true;
  Shrink();
  ShowState();
}

void Pressable::OnPointerUp(PointerEvent&) {
  if (!isPressed) return;
  isPressed = false;
  GrowBack();
  ShowState();
}

void Pressable::OnPointerEnter(PointerEvent&) {
  isFingerInside = true;
  if (isPressed) Shrink();
  ShowState();
}

void Pressable::OnPointerExit(PointerEvent&) {
  isFingerInside = false;
  GrowBack();
  ShowState();
}

void Pressable::OnPointerClick(PointerEvent& event) {
  if (event.Primary() && IsInteractable()) Clicked();
}

// It may be back in the next moment, as a row of a list that shows something else, so nothing of the press may stay.
void Pressable::OnDisable() {
  Pointer::LetGo(object);
  Tweens::Kill(this);
  object->SetExtraScale(1);
  isPressed = isFingerInside = isShrunk = false;
  ShowState();
}

// ---- Button

void Button::Click() {
  if (IsInteractable()) Clicked();
}

void Button::Clicked() {
  Ref<Button> self = this;  // The method may destroy the button.
  click.Run(object);
  if (self) onClick();
}

// ---- Toggle

void Toggle::OnEnable() {
  Pressable::OnEnable();
  Show(eKnob::Jumps);
}

void Toggle::Clicked() {
  const bool mustStayOn = isOn && group && !group->allowNone;
  if (!mustStayOn) Set(!isOn);
}

void Toggle::Set(bool on, bool tell) {
  if (isOn == on) return;
  isOn = on;
  Show(eKnob::Slides);
  if (on && group) group->SwitchedOn(this);
  if (!tell) return;
  Ref<Toggle> self = this;  // The method may destroy the toggle.
  changed.Run(object);
  if (self) onChanged(on);
}

void Toggle::Show(eKnob way) {
  constexpr float SECONDS_OF_SLIDE = 0.15f;
  if (onObject) onObject->SetActive(isOn);
  if (offObject) offObject->SetActive(!isOn);
  if (!knob) return;
  const Vec2 place = {isOn ? knobWay : -knobWay, knob->AnchoredPosition().y};
  Tweens::Kill(knob.Get());
  const bool slides = way == eKnob::Slides && Running();
  if (slides) Tweens::MoveAnchored(knob, place, SECONDS_OF_SLIDE).SetEase(eEase::OutQuad).SetRealTime();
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

void Slider::FollowFinger(PointerEvent& event) {
  if (!interactable || !event.Primary() || !CanvasGroup::EffectOn(object).interactable) return;
  const Rect rect = object->LocalRect();
  const float part = (event.In(object).x - rect.x) / rect.width;
  SetValue(Lerp(min, max, Clamp01(part)));
}

void Slider::Show() {
  const float part = Part();
  if (fill) {
    auto* image = fill->Get<Image>();
    const bool isFilledImage = image && image->type == eImageType::Filled;
    if (isFilledImage) image->fillAmount = part;
    else fill->SetAnchors(fill->Layout().anchorMin, {part, fill->Layout().anchorMax.y});
  }
  if (handle) handle->SetAnchors({part, handle->Layout().anchorMin.y}, {part, handle->Layout().anchorMax.y});
}
