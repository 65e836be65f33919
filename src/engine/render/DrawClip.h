// DrawClip.h: the part of a target in which things are seen, and how they fade towards its edges.
#pragma once
#include "engine/screen/Tiles.h"

// How much of a picture is left near an edge at which it fades: `start + slope * pixel`, between 0 and 1. By itself all of
// it.
struct Ramp {
  float start = 1, slope = 0;
  bool operator==(const Ramp&) const = default;
};

// Over how many pixels things fade towards the edges of an area. Less than a pixel is a sharp edge.
struct ClipFade {
  float below = 0, above = 0;
  float beside = 0;  // at the left and at the right
};

struct DrawClip {
  Tiles::Area area;
  Ramp below, above;  // by the pixel's height
  Ramp left, right;   // by the pixel's distance from the target's left side

  bool Fades() const { return below != Ramp() || above != Ramp() || left != Ramp() || right != Ramp(); }
  // What is seen of this clip if it is cut once more.
  DrawClip CutAt(const Tiles::Area& other, const ClipFade& fade) const;
  bool operator==(const DrawClip&) const = default;
};
