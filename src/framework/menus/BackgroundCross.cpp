// BackgroundCross.cpp: finds out that the background has moved, and keeps the screen equally dark until it has come in again.
#include "framework/menus/BackgroundCross.h"

#include "engine/ui/Graphic.h"

// Compares on which side of the background each popup lies with the frame before. Returns the index of the place that the
// background has left.
int BackgroundCross::OldPlace(const Object* background) {
  std::swap(sides, sidesBefore);
  sides.clear();
  // Indices: of the lowest popup that has come below the background, and of the highest one that has come above it.
  int darkened = NOT_MOVED, lit = NOT_MOVED;
  const std::vector<Object*>& popups = background->Parent()->Children();
  for (int i = 0; i < int(popups.size()); i++) {
    Object* popup = popups[size_t(i)];
    const bool isPopup = popup != background && !(shade && popup == shade->object);
    if (!isPopup || !popup->ActiveSelf()) continue;
    const bool isBelow = i < background->SiblingIndex();
    sides.push_back({popup, isBelow});
    const auto earlier = std::ranges::find(sidesBefore, Ref(popup), &Side::popup);
    const bool hasChanged = earlier != sidesBefore.end() && earlier->isBelow != isBelow;
    if (!hasChanged) continue;
    if (!isBelow) lit = i;
    else if (darkened == NOT_MOVED) darkened = i;
  }
  if (darkened != NOT_MOVED) return darkened;
  return lit == NOT_MOVED ? NOT_MOVED : lit + 1;
}

bool BackgroundCross::Begin(const Image& background, float darkness) {
  const int oldPlace = OldPlace(background.object);
  if (oldPlace == NOT_MOVED || darkness <= 0) return false;
  if (!shade) {
    shade = Object::CreateRect("BGShade", background.object->Parent())->Add<Image>();
    shade->object->SetAnchors({0, 0}, {1, 1});
    shade->object->SetOffsets(background.object->OffsetMin(), background.object->OffsetMax());
    shade->SetActive(false);  // Nothing of it has been seen yet.
  }
  // An earlier crossing may not be over yet. Then its shade is a part of what is seen.
  const float ofShade = shade->object->ActiveSelf() ? shade->color.a : 0;
  together = 1 - (1 - darkness) * (1 - ofShade);
  shade->SetActive(true);
  shade->object->SetSiblingIndex(oldPlace);
  SetShade(background, together);
  return true;
}

void BackgroundCross::Follow(const Image& background, float darkness) {
  if (!shade || !shade->object->ActiveSelf()) return;
  // In the end the background is alone, and can't be darker than its own colour. Else the shade would never go.
  together = std::min(together, background.color.a);
  SetShade(background, darkness < together ? 1 - (1 - together) / (1 - darkness) : 0);
}

void BackgroundCross::FadeWith(const Image& background, float darkness) {
  if (shade && shade->object->ActiveSelf()) SetShade(background, std::min(shade->color.a, darkness));
}

void BackgroundCross::SetShade(const Image& background, float alpha) {
  constexpr float LEAST_SEEN = 0.5f / 255;  // Rounding may leave less than that for good, and a shade keeps touches away.
  shade->SetColor(background.color.WithAlpha(alpha));
  if (alpha < LEAST_SEEN) shade->SetActive(false);
}

void BackgroundCross::End() {
  sides.clear();
  if (shade) shade->SetActive(false);
}
