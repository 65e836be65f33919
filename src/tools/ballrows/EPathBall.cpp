// EPathBall.cpp: finds the pictures of a ball in the palette.
#include "tools/ballrows/EPathBall.h"

#include "engine/tweens/Tween.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "level/balls/BallStyle.h"
#include "level/config/LevelConfig.h"
#include "tools/ballrows/BallPalette.h"
#include "tools/editor/LevelEditorUI.h"

FIELDS_OF(EPathBall, underlay, icon, left, right, cover, Optional(number))

// A crystal whose record names no colors is shown black.
static void ShowHalf(const Ref<Image>& picture, const FixedBallInfo& crystal, eCrystalHalf half) {
  // Both numbers must be there, as the half itself is the index: Left reads the first, Right the
  // second.
  const bool hasColors = crystal.extraParams.size() > 1;
  // Without colors the picture of color 0 still gives the half its shape.
  picture->SetSprite(BallPalette::HalfOf(half, hasColors ? crystal.extraParams[size_t(half)] : 0));
  picture->SetColor(hasColors ? Color() : Color(0, 0, 0));
}

void EPathBall::Show(const FixedBallInfo& ball, int shownNumber) {
  const BallPalette& palette = *Editor().palette;
  const bool isCrystal = ball.style == BallStyle::Crystall;
  const bool changesColor = ball.style == BallStyle::Discolour;
  const bool hasCover = ball.obstacle != ExtraObstacleType::None;
  if (number) number->SetText(std::to_string(shownNumber));
  // Each part is switched on or off in every call, because the same object may have shown a
  // different ball before.
  icon->SetActive(!isCrystal);
  left->SetActive(isCrystal);
  right->SetActive(isCrystal);
  underlay->SetActive(changesColor);
  cover->SetActive(hasCover);
  if (isCrystal) {
    ShowHalf(left, ball, eCrystalHalf::Left);
    ShowHalf(right, ball, eCrystalHalf::Right);
  } else {
    // A ball that changes its color is drawn as the color in clearStyle, with the underlay marking
    // it. If clearStyle is no color, it is looked up by its own style.
    const BallStyle shown = changesColor && IsColor(ball.clearStyle) ? ball.clearStyle : ball.style;
    // If the palette has no picture, the icon keeps the one it had.
    if (Res<Sprite> picture = palette.IconOf(shown, ball.clearStyle)) icon->SetSprite(picture);
  }
  if (hasCover) cover->SetSprite(palette.IconOf(ball.obstacle));
}

void EPathBall::Pulse() {
  // Stops a pulse that still runs and starts again from 1, so quick clicks don't add up.
  Tweens::Kill(icon->object);
  icon->object->SetLocalScale(1);
  Tweens::Scale(icon->object, 1.05f, 0.1f).SetLoops(2, eLoopType::Yoyo);
}
