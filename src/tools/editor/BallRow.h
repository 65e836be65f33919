// BallRow.h: the balls of one list in the level: a path's colours, its chain, a pattern or what the gun begins with.
//
// Files list the tail first, so the row shows the last one first, and a new ball comes to the end of the row at the start of the
// list. A click paints; with Alt it takes away (a cover first), with Shift it puts a ball before, with Ctrl or the right Shift
// behind; the right button picks a ball to paint with. Delete takes away, too, for desktops that move windows with Alt and a click.
#pragma once
#include "engine/ui/Pointer.h"
#include "tools/editor/RecordView.h"

class BallRow;
class Graphic;
class Image;
class Label;
struct FixedBallInfo;

class EPathBall : public Component, public IPointerDown, public IPointerClick {
  FIELDS(EPathBall)
  Ref<Image> underlay, icon, left, right, cover;
  Ref<Label> number;
  int position = 0;  // in the row

  static EPathBall* UnderMouse();
  void Show(const FixedBallInfo& ball, int at);
  void TakeAway();  // its cover, or else the ball
  void OnPointerDown(PointerEvent& event) override;
  void OnPointerClick(PointerEvent& event) override;

 private:
  BallRow* Row() const { return GetInParents<BallRow>(); }
};

class BallRow : public RecordView, public IPointerDown {
  FIELDS(BallRow)
  Ref<EPathBall> ball;
  Ref<Label> title;
  Ref<Graphic> frame;  // lights up while Space adds to this row
  std::string name;  // before the number of balls

  int Count() const;
  FixedBallInfo BallAt(int position) const;
  void OnAdd();
  void OnClear();
  void OnCopy();
  void OnPaste();
  void Click(int position);
  void TakeAway(int position);
  void Focus();
  void OnPointerDown(PointerEvent&) override { Focus(); }

  // The one that Space adds to.
  static BallRow* Focused();
  static void ClearSelected() { focused = nullptr; }

 protected:
  void Show() override;
  virtual void BeforeChange();  // a way back is kept
  virtual void AfterAdd() {}

 private:
  void Insert(int position);
  void Remove(int position);
  static inline Ref<BallRow> focused;
};

// The gun's first balls stand in one line, which scrolls.
class EStartBallViewer : public BallRow {
  FIELDS(EStartBallViewer)

 protected:
  void AfterAdd() override;

 private:
  Routine CRScrollToEnd();
};
