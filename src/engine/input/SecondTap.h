// SecondTap.h: tells which touches a slow hand didn't mean: see Pointer::Counts.
#pragma once
#include "engine/scene/Component.h"

class SecondTap {
 public:
  // `reach` is how many pixels from the click a touch still belongs to it.
  void Remember(Object* clicked, Vec2 pixel, float reach);
  // Nobody has heard of touches for so long, so the hand gets as much time more.
  void AddPause(float seconds);
  // False if the last click has switched this widget on or off, and another one would take that back.
  bool MayClick(const Object* widget) const;
  // False if a touch at this pixel is a part of the last click. `widget` is what it would click, or none.
  bool Counts(const Object* widget, Vec2 pixel) const;
  // As long as this component runs, everything counts.
  void CountAll(const Component* tool);

 private:
  bool IsHandFast() const;

  Ref<Object> clicked;
  Vec2 place;
  float placeReach = 0;
  double until = 0;  // by Clock::RealTime
  std::vector<Ref<Component>> toolsForFastHands;
};
