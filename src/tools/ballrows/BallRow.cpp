// BallRow.cpp: shows a list of balls, and changes it by clicks and keys.
#include "tools/ballrows/BallRow.h"

#include "engine/core/Text.h"
#include "engine/input/Input.h"
#include "engine/lists/ScrollView.h"
#include "engine/ui/Label.h"
#include "level/balls/BallStyle.h"
#include "tools/ballrows/BallInRow.h"
#include "tools/ballrows/BallPalette.h"
#include "tools/ballrows/EPathBall.h"
#include "tools/editor/LevelEditorUI.h"

FIELDS_OF(BallRow, ball, Optional(title), Optional(frame), name)
METHODS_OF(BallRow, OnAdd, OnClear, OnCopy, OnPaste)
FIELDS_OF(EStartBallViewer)

int BallRow::Count() {
  // The list is looked up for each call and not kept: what At returns refers to the level's own
  // list, which may be gone by the next call.
  const std::unique_ptr<BallList> balls = Balls();
  return balls ? balls->Count() : 0;
}

FixedBallInfo BallRow::BallAt(int position) {
  const std::unique_ptr<BallList> balls = Balls();
  return balls ? balls->Get(position) : FixedBallInfo();
}

void BallRow::Show() {
  const int count = Count();
  int position = 0;
  for (Object* shown : ShowCopies(ball->object, size_t(count))) {
    shown->Get<BallInRow>()->position = position;
    // Positions count from 0, but the designer reads numbers from 1.
    shown->Get<EPathBall>()->Show(BallAt(position), position + 1);
    position++;
  }
  if (title) title->SetText(count > 0 ? name + "  " + std::to_string(count) : name);
  if (frame) frame->SetColor(focused.Get() == this ? LevelEditorUI::FOCUSED : LevelEditorUI::WELL);
}

void BallRow::Focus() {
  BallRow* before = focused;
  // Must change before either row is shown, because Show compares it with `this` to color the
  // frame. The old row loses its light first, then this one gets it.
  focused = this;
  if (before == this) return;
  if (before) before->Show();
  Show();
}

// A hidden row isn't forgotten: it has the focus again once it is visible, unless another row took
// it or ClearSelected was called.
BallRow* BallRow::Focused() { return focused && focused->ActiveInTree() ? focused.Get() : nullptr; }

// ---- Changes

void BallRow::KeepUndoStep() { Editor().BackupData(); }

void BallRow::Insert(int position) {
  KeepUndoStep();
  // With no ball selected in the palette this inserts an orange one. Only OnAdd can lead to that,
  // as Click asks for a ball first.
  if (auto balls = Balls()) balls->Insert(position, Editor().palette->SelectedBall());
}

void BallRow::OnAdd() {
  Focus();
  // Count() is one past the last position, so the ball joins the end of the row, which is the
  // front of the stored list.
  Insert(Count());
  AfterAdd();
}

void BallRow::Click(int position) {
  const bool removes = Input::KeyHeld(eKey::LeftAlt) || Input::KeyHeld(eKey::RightAlt);
  const bool insertsBefore = Input::KeyHeld(eKey::LeftShift);
  const bool insertsBehind = Input::KeyHeld(eKey::LeftControl) || Input::KeyHeld(eKey::RightControl) ||
                             Input::KeyHeld(eKey::RightShift);
  // Alt is checked first, so it wins over Shift and Ctrl.
  if (removes) return TakeAway(position);
  if (insertsBefore || insertsBehind) {
    if (!Editor().palette->SelectedBall()) return Editor().Tell("Choose a ball on the left first");
    // If keys for both are held, behind wins. At position 2, before puts the new ball at 2 and
    // moves the clicked one to 3; behind puts it at 3.
    return Insert(insertsBehind ? position + 1 : position);
  }
  // Outside of draw mode, or with nothing chosen, a plain click changes nothing.
  if (Editor().isDrawMode && Editor().palette->HasBrush()) Paint(position);
}

void BallRow::Paint(int position) {
  // Starts from the ball as it is, since a brush may change only a part of it, such as its cover.
  FixedBallInfo painted = BallAt(position);
  Editor().palette->Paint(painted);
  KeepUndoStep();
  if (auto balls = Balls()) balls->Set(position, painted);
}

void BallRow::TakeAway(int position) {
  KeepUndoStep();
  const auto balls = Balls();
  if (!balls) return;
  FixedBallInfo uncovered = balls->Get(position);
  const bool hasCover = uncovered.obstacle != ExtraObstacleType::None;
  uncovered.obstacle = ExtraObstacleType::None;
  // A covered ball takes two calls to remove: the first writes it back without its cover, the
  // second erases it. Balls behind it then move up by one position.
  if (hasCover) balls->Set(position, uncovered);
  else balls->Remove(position);
}

void BallRow::OnClear() {
  Focus();
  KeepUndoStep();
  if (auto balls = Balls()) balls->Clear();
}

void BallRow::OnCopy() {
  if (auto balls = Balls()) balls->Copy();
  Editor().Tell(Text::Format("Copied {0} balls", Count()));
}

void BallRow::OnPaste() {
  Focus();
  const auto balls = Balls();
  if (!balls) return;
  // Checked before the undo step is kept, so a refused paste adds no step that changes nothing.
  if (!balls->CanPaste()) return Editor().Warn("The clipboard holds no balls");
  KeepUndoStep();
  balls->Paste();
}

// ---- The gun's first balls

void EStartBallViewer::AfterAdd() { StartRoutine(CRScrollToEnd()); }

Routine EStartBallViewer::CRScrollToEnd() {
  // Waits until the frame ends, so that the row can grow by the new ball before it scrolls. 1 is
  // the far end.
  co_await EndOfFrame();
  GetInChildren<ScrollView>()->SetNormalizedPosition(1, eAxis::Horizontal);
}
