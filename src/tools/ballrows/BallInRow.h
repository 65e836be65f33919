// BallInRow.h: a ball of a row in the level editor. It passes clicks on to the row.
#pragma once
#include "engine/input/Pointer.h"

class BallRow;

class BallInRow : public Component, public IPointerDown, public IPointerClick {
  FIELDS(BallInRow)
  int position = 0;  // In the row, from 0.

  static BallInRow* UnderMouse();
  void TakeAway();  // Removes the ball's cover. If it has none, removes the ball from the list.
  void OnPointerDown(PointerEvent& event) override;
  void OnPointerClick(PointerEvent& event) override;

 private:
  BallRow& Row() const;
};
