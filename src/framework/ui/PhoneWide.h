// PhoneWide.h: who comes and goes at the sides of a scene waits there, out of a phone's sight. In wider windows he isn't seen there
// either: what of him is beyond a phone's width fades.
//
//   <Object with="ClipPlayer,PhoneWide" PhoneWide.sortingLayer="Background" clip="Slide"> … </Object>
#pragma once
#include "engine/render/Renderer.h"

class PhoneWide : public SortingGroup {
  FIELDS(PhoneWide)
  void Draw() override;
};
