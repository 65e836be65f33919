#include "engine/render/DrawClip.h"

#include <algorithm>

// Nothing is left at the edge, and all of it so many pixels further on: upwards or to the right, or the other way.
static Ramp RisingFrom(int edge, float pixels) { return {-float(edge) / pixels, 1 / pixels}; }
static Ramp FallingTo(int edge, float pixels) { return {float(edge) / pixels, -1 / pixels}; }

DrawClip DrawClip::CutAt(const Tiles::Area& other, const ClipFade& fade) const {
  DrawClip clip = *this;
  clip.area = area.Both(other);
  if (fade.below >= 1) clip.below = RisingFrom(clip.area.bottom, fade.below);
  if (fade.above >= 1) clip.above = FallingTo(clip.area.top, fade.above);
  // A side that isn't in sight stays as it is: nothing would fade there, but another clip costs a step.
  if (fade.beside >= 1 && clip.area.left > area.left) clip.left = RisingFrom(clip.area.left, fade.beside);
  if (fade.beside >= 1 && clip.area.right < area.right) clip.right = FallingTo(clip.area.right, fade.beside);

  // An empty area lies where it would begin, so that clips inside of it are empty, too.
  clip.area.right = std::max(clip.area.left, clip.area.right);
  clip.area.top = std::max(clip.area.bottom, clip.area.top);
  return clip;
}
