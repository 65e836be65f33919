// BackgroundCross.h: hides that the dim background changes its place among the popups.
//
// When a second popup opens above the first one, the background moves from below the first to above it, and later back. That
// must not be seen. So a second dark picture, the "shade", stays in the old place for a moment, and fades while the background
// comes in at the new one. Together they are as dark as the background was before.
#pragma once
#include "engine/core/Ref.h"

class Image;
class Object;

class BackgroundCross {
 public:
  // Called once a frame, when all popups have their places. Returns true if the background has moved while it was seen: then
  // it must fade in anew. `darkness`: how dark it is, from 0 to 1.
  bool Begin(const Image& background, float darkness);
  // Makes the shade so dark that the screen below both stays as it was, while the background becomes `darkness`.
  void Follow(const Image& background, float darkness);
  // Both fade out, because no popup is left.
  void FadeWith(const Image& background, float darkness);
  void End();

 private:
  static constexpr int NOT_MOVED = -1;
  int OldPlace(const Object* background);
  void SetShade(const Image& background, float alpha);
  struct Side {
    Ref<Object> popup;
    bool isBelow;  // below the background
  };
  std::vector<Side> sides, sidesBefore;  // where the open popups lie now, and where they lay in the last frame
  Ref<Image> shade;
  float together = 0;  // how dark the background and the shade are together while one replaces the other
};
