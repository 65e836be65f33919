/*
 * Turns pointer events into a pressed look and a click. The handlers keep flags for the press, for
 * the finger being inside and for the shrunken scale. ShowState derives sprite and tint from the
 * first two, while Shrink and GrowBack run the scale tween. A click passes IsInteractable before
 * it reaches the virtual Clicked, where Button runs its layout method first and its event second.
 */
#include "engine/ui/Button.h"

#include "engine/pictures/Sprite.h"
#include "engine/tweens/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"

FIELDS_OF(Pressable, interactable, isSwitch, Optional(target), pressedScale, pressedColor, disabledColor, Optional(pressedSprite),
          Optional(disabledSprite))
FIELDS_OF(Button, click)

// ---- Pressable

bool Pressable::IsInteractable() const { return interactable && Running() && CanvasGroup::EffectOn(object).interactable; }

void Pressable::SetInteractable(bool on) {
  if (interactable == on) return;
  interactable = on;
  // The press ends here, because OnPointerUp will find isPressed false and return without growing
  // the widget back.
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
  // Both tweens carry this widget as their target, so the opposite one is stopped first and they
  // never pull at the scale together.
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
  // With pressedScale 0.95 this limit is 0.97: a tap that only got to 0.99 jumps to 0.97, while a
  // full press goes on from 0.95.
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
  // isPressed stays set, so a finger that slides back in shrinks the widget again.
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
