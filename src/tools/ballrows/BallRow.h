// BallRow.h: shows one list of balls in the level editor, and lets the designer change it. The list may be a chain, the colors of
// a path, a pattern, or the first balls of the gun.
//
//   click                         paints the ball with what is chosen in the palette
//   Shift + click                 inserts a ball before it
//   Ctrl or right Shift + click   inserts a ball behind it
//   Alt + click, or Delete        removes the ball's cover, or else the ball (some desktops move windows with Alt and a click)
//   right click                   picks the ball, so that further clicks paint copies of it
//   Space                         adds a ball to the end of the row that was pressed last
#pragma once
#include "engine/input/Pointer.h"
#include "tools/ballrows/BallList.h"
#include "tools/editor/RecordView.h"

class EPathBall;
class Graphic;
class Label;

class BallRow : public RecordView, public IPointerDown {
  FIELDS(BallRow)
  Ref<EPathBall> ball;  // The template of the balls.
  Ref<Label> title;
  Ref<Graphic> frame;  // Lights up while this row is the one that Space adds to.
  std::string name;    // The title, which is followed by the number of balls.

  int Count();
  FixedBallInfo BallAt(int position);
  void OnAdd();
  void OnClear();
  void OnCopy();
  void OnPaste();
  void Click(int position);
  void TakeAway(int position);
  void Focus();  // From now on Space adds to this row.
  void OnPointerDown(PointerEvent&) override { Focus(); }

  // The row that Space adds to. None while it is hidden.
  static BallRow* Focused();
  static void ClearSelected() { focused = nullptr; }

 protected:
  void Show() override;
  virtual void KeepUndoStep();  // before each change
  virtual void AfterAdd() {}

 private:
  // The list that this row shows. nullptr if the level has no such list any more.
  std::unique_ptr<BallList> Balls() { return BallList::At(Value()); }
  void Insert(int position);  // The new ball stands at this position of the row.
  void Paint(int position);
  static inline Ref<BallRow> focused;
};

// EStartBallViewer: the gun's first balls. They stand in one line, which scrolls to a new ball.
class EStartBallViewer : public BallRow {
  FIELDS(EStartBallViewer)

 protected:
  void AfterAdd() override;

 private:
  Routine CRScrollToEnd();
};
