// BallInRow.cpp: tells the row and the palette which ball was clicked.
#include "tools/ballrows/BallInRow.h"

#include "engine/input/Input.h"
#include "level/balls/BallStyle.h"
#include "tools/ballrows/BallPalette.h"
#include "tools/ballrows/BallRow.h"
#include "tools/ballrows/EPathBall.h"
#include "tools/editor/LevelEditorUI.h"

FIELDS_OF(BallInRow)

BallRow& BallInRow::Row() const { return *GetInParents<BallRow>(); }

BallInRow* BallInRow::UnderMouse() {
  // The pointer may hit a part of the ball, so the search goes on through the parents. nullptr if
  // it hits nothing, or something outside of a ball.
  Object* under = Pointer::Hit(Input::PointerPosition());
  return under ? under->GetInParents<BallInRow>() : nullptr;
}

void BallInRow::TakeAway() {
  Row().Focus();
  Row().TakeAway(position);
}

void BallInRow::OnPointerDown(PointerEvent& event) {
  constexpr int RIGHT_BUTTON = -1;
  Row().Focus();
  // Each press focuses the row, but only the right button picks. Painting waits for
  // OnPointerClick.
  if (event.id != RIGHT_BUTTON) return;
  // Taken from the list and not from the picture, so the cover and extraParams are picked too.
  const FixedBallInfo picked = Row().BallAt(position);
  Editor().palette->SelectBall(picked);
  Editor().Tell("Clicks paint copies of this " + NameOf(picked.style) + " ball now");
}

void BallInRow::OnPointerClick(PointerEvent& event) {
  if (!event.Primary()) return;
  Get<EPathBall>()->Pulse();
  Row().Click(position);
}
