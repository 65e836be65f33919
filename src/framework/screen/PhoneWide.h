// PhoneWide.h: hides what stands at the sides of a scene, where a phone doesn't show it. Figures that walk in and out wait
// there. In a window wider than a phone they must not be seen waiting, so everything beyond the width of a phone fades.
//
//   <Object with="ClipPlayer,PhoneWide" PhoneWide.sortingLayer="Background" clip="Slide"> … </Object>
#pragma once
#include "engine/render/Renderer.h"

class PhoneWide : public SortingGroup {
  FIELDS(PhoneWide)
  void Draw() override;
};
