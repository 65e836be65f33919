/*
 * Keeps an on-off state, shows it by two objects and a sliding knob, and switches off the others
 * in a group when one goes on. Set tells listeners and SetQuietly doesn't; both return at once if
 * the state is already right.
 */
#include "engine/ui/Toggle.h"

#include "engine/scene/Scene.h"
#include "engine/tweens/Tween.h"

FIELDS_OF(Toggle, isOn, Optional(onObject), Optional(offObject), Optional(knob), knobWay, Optional(group), changed)
FIELDS_OF(ToggleGroup, allowNone)

void Toggle::OnEnable() {
  Pressable::OnEnable();
  Show(eKnob::Jumps);
}

void Toggle::Clicked() {
  // Tapping the toggle that is on would leave its group with none.
  const bool mustStayOn = isOn && group && !group->allowNone;
  if (!mustStayOn) Set(!isOn);
}

void Toggle::Set(bool on) {
  if (isOn == on) return;
  // Changed before the others are switched off and anyone is told, so listeners already find the
  // new state here.
  isOn = on;
  Show(eKnob::Slides);
  Ref<Toggle> self = this;  // Those who hear of the change may destroy the toggle.
  if (on && group)
    for (Toggle* other : group->Members())
      if (other != this) other->Set(false);
  if (self) changed.Run(object);
  if (self) onChanged(on);
}

void Toggle::SetQuietly(bool on) {
  if (isOn == on) return;
  isOn = on;
  Show(eKnob::Slides);
  if (on && group)
    for (Toggle* other : group->Members())
      if (other != this) other->SetQuietly(false);
}

void Toggle::Show(eKnob way) {
  constexpr float SECONDS_OF_SLIDE = 0.15f;
  if (onObject) onObject->SetActive(isOn);
  if (offObject) offObject->SetActive(!isOn);
  if (!knob) return;
  const Vec2 place = {isOn ? knobWay : -knobWay, knob->AnchoredPosition().y};
  // A slide still under way would otherwise pull the knob away from its new place.
  Tweens::Kill(knob.Get());
  const bool slides = way == eKnob::Slides && Running();
  if (slides) Tweens::MoveAnchored(knob, place, SECONDS_OF_SLIDE).SetEase(eEase::OutQuad).SetRealTime();
  else knob->SetAnchoredPosition(place);
}

std::vector<Toggle*> ToggleGroup::Members() const {
  // Searches anew on each call, so no list has to be kept up to date.
  std::vector<Toggle*> members = FindAll<Toggle>(true);
  std::erase_if(members, [this](const Toggle* toggle) { return toggle->group.Get() != this; });
  return members;
}

Toggle* ToggleGroup::Active() const {
  for (Toggle* each : Members())
    if (each->isOn) return each;
  return nullptr;
}
