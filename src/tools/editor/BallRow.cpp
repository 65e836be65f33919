// BallRow.cpp: shows a list of balls, and changes it by clicks and keys.
#include "tools/editor/BallRow.h"

#include "engine/animation/Tween.h"
#include "engine/core/Text.h"
#include "engine/input/Input.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "gameplay/balls/BallStyle.h"
#include "gameplay/session/LevelConfig.h"
#include "tools/editor/BallPalette.h"
#include "tools/editor/LevelEditorUI.h"
#include "tools/editor/ListClipboard.h"

// Shows one list of the level as a row of balls and edits it by clicks, keys and the clipboard.
// The row runs against the list: position 0 is the list's last element, so each access has to
// convert. An item passes its events up to its row, which calls BeforeChange ahead of the edit, so
// that the backup holds the old state. The edits themselves don't call Show. One focus is shared
// by all rows.
FIELDS_OF(EPathBall, underlay, icon, left, right, cover, Optional(number))
FIELDS_OF(BallRow, ball, Optional(title), Optional(frame), name)
METHODS_OF(BallRow, OnAdd, OnClear, OnCopy, OnPaste)
FIELDS_OF(EStartBallViewer)

static const BallPalette& Palette() { return *LevelEditorUI::I->palette; }

// ---- One ball

void EPathBall::Show(const FixedBallInfo& ball, int at) {
  position = at;
  if (number) number->SetText(std::to_string(at + 1));
  bool isCrystal = ball.style == BallStyle::Crystall, changes = ball.style == BallStyle::Discolour;
  icon->SetActive(!isCrystal);
  underlay->SetActive(changes);
  left->SetActive(isCrystal);
  right->SetActive(isCrystal);
  if (isCrystal) {
    // Without two stored colors, both halves take the picture of color 0 tinted black, so the
    // crystal's shape still shows.
    bool isWhole = ball.extraParams.size() > 1;
    for (bool isRight : {false, true}) {
      const Ref<Image>& half = isRight ? right : left;
      half->SetSprite(BallPalette::HalfOf(isRight, isWhole ? ball.extraParams[isRight] : 0));
      half->SetColor(isWhole ? Color() : Color(0, 0, 0));
    }
  } else {
    // A Discolour ball is drawn as the color in its clearStyle, and the underlay tells it from a
    // plain ball of that color. If clearStyle is no color, the picture of its own style is used.
    BallStyle shown = changes && IsColor(ball.clearStyle) ? ball.clearStyle : ball.style;
    if (Res<Sprite> picture = Palette().IconOf(shown, ball.clearStyle)) icon->SetSprite(picture);
  }
  cover->SetActive(ball.obstacle != ExtraObstacleType::None);
  if (ball.obstacle != ExtraObstacleType::None) cover->SetSprite(Palette().IconOf(ball.obstacle));
}

EPathBall* EPathBall::UnderMouse() {
  // Gives nullptr if the pointer is over nothing, or over something that isn't part of a ball.
  Object* under = Pointer::Hit(Input::PointerPosition());
  return under ? under->GetInParents<EPathBall>() : nullptr;
}

void EPathBall::TakeAway() {
  Row()->Focus();
  Row()->TakeAway(position);
}

void EPathBall::OnPointerDown(PointerEvent& event) {
  // A press focuses the row whatever its id; only the one id below goes on to pick the ball.
  Row()->Focus();
  if (event.id != -1) return;
  LevelEditorUI::I->palette->SelectBall(Row()->BallAt(position));
  LevelEditorUI::I->Tell("Clicks paint copies of this " + NameOf(Row()->BallAt(position).style) + " ball now");
}

void EPathBall::OnPointerClick(PointerEvent& event) {
  if (!event.Primary()) return;
  Tweens::Kill(icon->object);
  icon->object->SetLocalScale(1);
  Tweens::Scale(icon->object, 1.05f, 0.1f).SetLoops(2, eLoopType::Yoyo);
  Row()->Click(position);
}

// ---- The list. It may hold one of three types: colors of a path, balls of a chain, or balls of the gun.

// Calls `use` with the list that this row shows, in its own type. Does nothing if the level has no such list any more.
template <class F>
static void WithList(const BallRow* row, F&& use) {
  // At most one branch runs, but `use` is compiled for all three types. That is why callers put
  // fields that only one type has behind `if constexpr`.
  if (auto* colors = row->As<std::vector<BallInfo>>()) use(*colors);
  else if (auto* balls = row->As<std::vector<FixedBallInfo>>()) use(*balls);
  else if (auto* shots = row->As<std::vector<TowerBallInfo>>()) use(*shots);
}

// Only balls of a chain have a cover, and a color of their own beside their style.
template <class L>
constexpr bool IS_CHAIN = std::is_same_v<L, std::vector<FixedBallInfo>>;

int BallRow::Count() const {
  int count = 0;
  WithList(this, [&](auto& list) { count = int(list.size()); });
  return count;
}

FixedBallInfo BallRow::BallAt(int position) const {
  FixedBallInfo found;
  WithList(this, [&]<class L>(L& list) {
    // In a list of 5, position 0 is index 4 and position 4 is index 0. Position 5 gives -1, and
    // the caller gets a default ball.
    int index = int(list.size()) - 1 - position;
    if (index < 0 || index >= int(list.size())) return;
    if constexpr (IS_CHAIN<L>) found = list[size_t(index)];
    else found.style = found.clearStyle = list[size_t(index)].style;
  });
  return found;
}

void BallRow::Show() {
  int count = Count(), position = 0;
  for (Object* shown : ShowCopies(ball->object, size_t(count))) {
    shown->Get<EPathBall>()->Show(BallAt(position), position);
    position++;
  }
  if (title) title->SetText(count > 0 ? name + "  " + std::to_string(count) : name);
  if (frame) frame->SetColor(focused.Get() == this ? LevelEditorUI::FOCUSED : LevelEditorUI::WELL);
}

// ---- Changes

void BallRow::BeforeChange() { LevelEditorUI::I->BackupData(); }

void BallRow::Insert(int position) {
  const EBallConfig* chosen = Palette().SelectedBall();
  WithList(this, [&]<class L>(L& list) {
    typename L::value_type made{};
    // With no ball chosen the new one is orange, and in a path's list of colors its count is then
    // 0 instead of 1.
    made.style = chosen ? chosen->type : BallStyle::Orange;
    if constexpr (IS_CHAIN<L>) made.clearStyle = chosen ? chosen->clearType : BallStyle::Orange;
    if constexpr (std::is_same_v<L, std::vector<BallInfo>>) made.count = chosen ? 1 : 0;
    // Counted from the end, so the new ball takes exactly this position in the row. In a list of
    // 5, position 0 appends to the list and position 5 puts the ball before its first element.
    // Larger positions are cut to the size.
    list.insert(list.end() - std::min(position, int(list.size())), std::move(made));
  });
}

void BallRow::Remove(int position) {
  WithList(this, [&](auto& list) {
    if (position < int(list.size())) list.erase(list.end() - 1 - position);
  });
}

void BallRow::OnAdd() {
  Focus();
  BeforeChange();
  // Count() is the position behind the last ball shown, which is the front of the list.
  Insert(Count());
  AfterAdd();
}

void BallRow::Click(int position) {
  // Alt goes before the other keys. The two Shift keys differ: left inserts before the ball, right
  // behind it, as Control does. If keys for both are held, behind wins.
  const bool removes = Input::KeyHeld(eKey::LeftAlt) || Input::KeyHeld(eKey::RightAlt);
  const bool insertsBefore = Input::KeyHeld(eKey::LeftShift);
  const bool insertsBehind = Input::KeyHeld(eKey::LeftControl) || Input::KeyHeld(eKey::RightControl) ||
                             Input::KeyHeld(eKey::RightShift);
  if (removes) return TakeAway(position);
  if (insertsBefore || insertsBehind) {
    // Insert would take an orange ball without a choice; by click, a ball has to be chosen.
    if (!Palette().SelectedBall()) return LevelEditorUI::I->Tell("Choose a ball on the left first");
    BeforeChange();
    return Insert(insertsBehind ? position + 1 : position);
  }
  // Paint ignores whether the palette has painted anything, so an empty choice has to be stopped
  // here.
  if (LevelEditorUI::I->isDrawMode && Palette().Selected() != ePaint::Nothing) Paint(position);
}

void BallRow::Paint(int position) {
  FixedBallInfo painted = BallAt(position);
  Palette().Paint(painted);
  BeforeChange();
  WithList(this, [&]<class L>(L& list) {
    // Needs a position inside the list, as items that are shown have; unlike BallAt, this has no
    // check of its own.
    auto& target = list[list.size() - 1 - size_t(position)];
    if constexpr (IS_CHAIN<L>) target = painted;
    else target.style = painted.style;
  });
}

void BallRow::TakeAway(int position) {
  BeforeChange();
  // A covered ball loses only its cover at first, and goes with the next call. A ball without a
  // cover goes at once.
  if (BallAt(position).obstacle == ExtraObstacleType::None) return Remove(position);
  WithList(this, [&]<class L>(L& list) {
    if constexpr (IS_CHAIN<L>) list[list.size() - 1 - size_t(position)].obstacle = ExtraObstacleType::None;
  });
}

void BallRow::OnClear() {
  Focus();
  BeforeChange();
  WithList(this, [](auto& list) { list.clear(); });
}

void BallRow::OnCopy() {
  WithList(this, [](auto& list) { ListClipboard::Copy(list); });
  LevelEditorUI::I->Tell(Text::Format("Copied {0} balls", Count()));
}

void BallRow::OnPaste() {
  Focus();
  WithList(this, [this]<class L>(L& list) {
    // Reads the clipboard as the type of this row's list. If that fails, the list stays as it is,
    // and no backup is made, because BeforeChange comes after the check.
    auto pasted = ListClipboard::Read<typename L::value_type>();
    if (!pasted) return LevelEditorUI::I->Tell("The clipboard holds no balls", true);
    BeforeChange();
    list = std::move(*pasted);
  });
}

void BallRow::Focus() {
  BallRow* before = focused;
  // Set before the calls of Show below, which compare it with their own row to choose the frame's
  // color. The old row must already find itself without the focus.
  focused = this;
  if (before == this) return;
  if (before) before->Show();
  Show();
}

// A hidden row doesn't count as focused, but it isn't forgotten: once it is visible again, it has
// the focus back.
BallRow* BallRow::Focused() { return focused && focused->ActiveInTree() ? focused.Get() : nullptr; }

// ---- The gun's first balls

void EStartBallViewer::AfterAdd() { StartRoutine(CRScrollToEnd()); }

Routine EStartBallViewer::CRScrollToEnd() {
  // OnAdd puts the new ball at the end of the row. Waiting for the end of the frame gives the row
  // time to grow before it scrolls there.
  co_await EndOfFrame();
  GetInChildren<ScrollView>()->SetNormalizedPosition(1, eAxis::Horizontal);
}
