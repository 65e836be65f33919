/*
 * Keeps an unsteady hand's further touches from counting as new ones for half a second after a
 * click. Remember stores the widget, the pixel and the end of that time, and Counts and MayClick
 * measure later touches against them. A running component given to CountAll lifts the limits.
 */
#include "engine/input/SecondTap.h"

#include "engine/core/Clock.h"
#include "engine/input/Pointer.h"

static bool IsSwitch(const Object* widget) {
  return std::ranges::any_of(widget->Components(), [](Component* component) {
    auto* clickable = ComponentAs<IPointerClick>(component);
    return clickable && clickable->IsSwitch();
  });
}

void SecondTap::Remember(Object* widget, Vec2 pixel, float reach) {
  constexpr double SECONDS_OF_SLOW_HAND = 0.5;
  clicked = widget;
  place = pixel;
  placeReach = reach;
  until = Clock::RealTime() + SECONDS_OF_SLOW_HAND;
}

void SecondTap::AddPause(float seconds) { until += seconds; }

bool SecondTap::MayClick(const Object* widget) const {
  const bool isSecond = widget && clicked.Get() == widget && Clock::RealTime() < until && !IsHandFast();
  // Only a switch refuses the second click, so a plain button can be clicked again at once.
  return !isSecond || !IsSwitch(widget);
}

bool SecondTap::Counts(const Object* widget, Vec2 pixel) const {
  if (Clock::RealTime() >= until || IsHandFast()) return true;
  const bool isSameWidget = widget && widget == clicked.Get();
  if (isSameWidget) return MayClick(widget);
  return (pixel - place).Length() > placeReach;
}

void SecondTap::CountAll(const Component* tool) {
  // Refs whose component is gone are dropped here, so the list doesn't keep them.
  std::erase_if(toolsForFastHands, [](const Ref<Component>& each) { return !each; });
  toolsForFastHands.push_back(const_cast<Component*>(tool));
}

bool SecondTap::IsHandFast() const {
  return std::ranges::any_of(toolsForFastHands, [](const Ref<Component>& tool) { return tool && tool->Running(); });
}
