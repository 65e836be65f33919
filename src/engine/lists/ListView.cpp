/*
 * Shows a long list with few row objects: rows are made as they come into view and are used again
 * after they have left it. Measure asks the source for count and sizes and writes `starts`, from
 * which the positions are worked out. ShowRows compares the scroll position with the range it
 * handled last, recycles the rows outside and has the source make the missing ones. `shown` is
 * kept in the order of the indexes. After a change of the data, `count` and `starts` are out of
 * date until one of the reloads or MeasureAgain runs.
 */
#include "engine/lists/ListView.h"

#include <cassert>

#include "engine/lists/ScrollView.h"

FIELDS_OF(ListRow)
FIELDS_OF(ListView, horizontal, spacing, paddingBefore, paddingAfter, lookAhead, stretch)

static constexpr float JUST_BEFORE = 0.01f;  // A row that only begins at the end of the view isn't seen.

// The content hangs on the side where the list begins, and is as wide as the view.
void ListView::Awake() {
  ScrollView* view = Scroll();
  if (!view || !view->content) throw std::runtime_error("a list needs a scroll view with content");
  view->horizontal = horizontal;
  view->vertical = !horizontal;
  Object* content = view->content;
  const Vec2 size = content->Size();
  if (horizontal) {
    content->SetAnchors({0, 0}, {0, 1});
    content->SetPivot({0, 0.5f});
    content->SetSizeDelta({size.x, 0});
  } else {
    content->SetAnchors({0, 1}, {1, 1});
    content->SetPivot({0.5f, 1});
    content->SetSizeDelta({0, size.y});
  }
  content->SetAnchoredPosition({0, 0});
}

ScrollView* ListView::Scroll() const {
  if (!scroll) scroll = Get<ScrollView>();
  return scroll;
}

// ---- Measures

float ListView::ViewSize() const { return AlongList(Scroll()->Viewport()->Size()); }

// Scrolling on moves the content up in a vertical list, but to the left in a horizontal one, hence
// the minus.
float ListView::ScrollPosition() const {
  const Vec2 place = Scroll()->content->AnchoredPosition();
  return horizontal ? -place.x : place.y;
}

void ListView::SetScrollPosition(float position) {
  const Vec2 place = Scroll()->ContentPosition();
  Scroll()->SetContentPosition(horizontal ? Vec2(-position, place.y) : Vec2(place.x, position));
  ShowRows();
}

// Content that is shorter than the view can't be scrolled, which gives 0 instead of a negative
// size.
float ListView::ScrollSize() const { return std::max(0.0f, AlongList(Scroll()->content->Size()) - ViewSize()); }

float ListView::PositionOf(int index) const { return index >= 0 && index < count ? starts[size_t(index)] : 0; }

// `starts` has one entry more than there are rows, the end of the last one, so this also works for
// the last row. Spacing follows each row but the last.
float ListView::SizeOf(int index) const {
  if (index < 0 || index >= count) return 0;
  const bool isLast = index + 1 == count;
  return starts[size_t(index) + 1] - starts[size_t(index)] - (isLast ? 0 : spacing);
}

int ListView::IndexAt(float position) const {
  if (count == 0) return -1;
  // The final entry is left out, as it is an end and not a row. With starts 0, 60 and 130,
  // position 60 gives row 1 and 59 gives row 0. A gap belongs to the row before it, and positions
  // outside the list give the first or last row.
  const auto next = std::upper_bound(starts.begin(), starts.end() - 1, position);
  return Clamp(int(next - starts.begin()) - 1, 0, count - 1);
}

int ListView::FirstVisible() const { return IndexAt(std::max(0.0f, ScrollPosition())); }
int ListView::LastVisible() const { return IndexAt(ScrollPosition() + ViewSize() - JUST_BEFORE); }

float ListView::GrowthToFillView() {
  if (stretch <= 0) return 1;
  float rows = 0;
  for (int i = 0; i < count; i++) rows += Source()->RowSize(this, i);
  if (rows <= 0) return 1;
  const float room = ViewSize() - paddingBefore - paddingAfter - spacing * float(count - 1);
  // Rows of 300 in a room of 400 would have to grow by a third; with a stretch of 0.2 they stop at
  // 1.2. Rows that already fill the view keep their size.
  return Clamp(room / rows, 1.0f, 1 + stretch);
}

void ListView::Measure() {
  // Must be set before GrowthToFillView, which goes by `count`. Without a source the list is
  // empty.
  count = Source() ? std::max(0, Source()->RowCount(this)) : 0;
  starts.resize(size_t(count) + 1);
  const float growth = GrowthToFillView();
  float position = paddingBefore;
  for (int i = 0; i < count; i++) {
    const bool isLast = i + 1 == count;
    starts[size_t(i)] = position;
    // With 10 before, rows of 50 and 60 and a spacing of 5, `starts` becomes 10, 65, 125.
    position += Source()->RowSize(this, i) * growth + (isLast ? 0 : spacing);
  }
  starts[size_t(count)] = position;
  Object* content = Scroll()->content;
  if (horizontal) content->SetWidth(position + paddingAfter);
  else content->SetHeight(position + paddingAfter);
}

// ---- Changes of the data

void ListView::Reload(float place) {
  // A running jump would go on scrolling to a target that was worked out from the old sizes.
  jump.Kill();
  HideAll();
  Measure();
  Scroll()->StopMovement();
  // `place` is a part of the way: 0 is the beginning, 1 the end.
  SetScrollPosition(place * ScrollSize());
}

void ListView::ReloadInPlace() {
  const float position = ScrollPosition();
  HideAll();
  Measure();
  // The list may have become shorter, so the old position is limited to the new end.
  SetScrollPosition(std::min(position, ScrollSize()));
}

void ListView::MeasureAgain() {
  Measure();
  // The rows keep their content and only move. `shown` is emptied first, because Place puts each
  // of them in again.
  const std::vector<Ref<ListRow>> rows = std::move(shown);
  shown.clear();
  for (const Ref<ListRow>& row : rows)
    if (row) Place(row);
  // Forgets the range, else ShowRows could take it for unchanged and leave out rows that now fit
  // into the view.
  shownFrom = shownTo = NOT_SHOWN;
  ShowRows();
}

void ListView::RefreshVisible() {
  const std::vector<Ref<ListRow>> rows = shown;  // A row may change the list.
  for (const Ref<ListRow>& row : rows)
    if (row) Guarded("refreshing a row", [&] { row->Refresh(); });
}

// ---- Rows

ListRow* ListView::RowAt(int index) const {
  for (const Ref<ListRow>& row : shown)
    if (row && row->index == index) return row;
  return nullptr;
}

ListRow* ListView::TakeUnusedRow(const Object* rowTemplate) {
  std::erase_if(unused, [](const Ref<ListRow>& row) { return !row; });
  // Searches from the end, so the row given back last is taken first. A row fits only if it was
  // made from the same template.
  for (size_t i = unused.size(); i-- > 0;) {
    ListRow* row = unused[i];
    if (row->rowTemplate != rowTemplate->GetHandle()) continue;
    unused.erase(unused.begin() + ptrdiff_t(i));
    return row;
  }
  return nullptr;
}

ListRow* ListView::TakeRow(Object* rowTemplate) {
  if (!rowTemplate) throw MissingReference("ListRow");
  ListRow* row = TakeUnusedRow(rowTemplate);
  if (!row) {
    row = Instantiate(rowTemplate, Scroll()->content)->Get<ListRow>();
    if (!row) throw std::runtime_error("\"" + rowTemplate->name + "\" has no component that derives from ListRow");
    row->rowTemplate = rowTemplate->GetHandle();
  }
  row->SetActive(true);
  return row;
}

void ListView::Prepare(Object* rowTemplate, int rows) {
  std::vector<ListRow*> made;  // All are taken before the first one is given back, else it would be taken again.
  for (int i = 0; i < rows; i++) made.push_back(TakeRow(rowTemplate));
  for (ListRow* row : made) {
    row->SetActive(false);
    unused.push_back(row);
  }
}

// Puts a row where its index belongs: in the list, in the tree and in `shown`.
void ListView::Place(ListRow* row) {
  Object* rowObject = row->object;
  const float start = PositionOf(row->index), end = start + SizeOf(row->index);
  if (horizontal) {
    rowObject->SetAnchors({0, 0}, {0, 1});
    rowObject->SetOffsets({start, 0}, {end, 0});
  } else {
    rowObject->SetAnchors({0, 1}, {1, 1});
    // Down is negative here: a row from 65 to 125 has its upper edge at -65 and its lower one at
    // -125.
    rowObject->SetOffsets({0, -end}, {0, -start});
  }
  const auto next = std::ranges::find_if(shown, [row](const Ref<ListRow>& other) { return other && other->index > row->index; });
  // Moved to the end first, so that taking the row out of its old place can't shift the index of
  // `next` that is read below.
  rowObject->SetAsLast();
  if (next != shown.end()) rowObject->SetSiblingIndex((*next)->object->SiblingIndex());
  shown.insert(next, row);
}

void ListView::Recycle(ListRow* row) {
  // The listeners and the row itself are told while `index` still says which row it was.
  onRowHidden(row);
  Guarded("a hidden row", [row] { row->OnRecycled(); });
  row->index = -1;
  row->SetActive(false);
  row->object->SetAsFirst();
  unused.push_back(row);
}

void ListView::HideAll() {
  // `shown` is already empty when the rows are told, so code that they call doesn't find half of
  // them there.
  const std::vector<Ref<ListRow>> rows = std::move(shown);
  shown.clear();
  for (size_t i = rows.size(); i-- > 0;)  // The last one first, so that they are taken again in their order.
    if (rows[i]) Recycle(rows[i]);
  shownFrom = shownTo = NOT_SHOWN;
}

void ListView::ShowRows() {
  // With position 200, a view of 400 and a lookAhead of 50, this is 150 to 650.
  const float from = ScrollPosition() - lookAhead, to = from + ViewSize() + 2 * lookAhead;
  const bool areAllThere = from == shownFrom && to == shownTo;
  if (count == 0 && !shown.empty()) HideAll();
  if (count == 0 || areAllThere) return;
  // Noted before rows are made or hidden, so that a call from their code with the same range
  // returns at once.
  shownFrom = from;
  shownTo = to;
  const int first = IndexAt(std::max(0.0f, from)), last = IndexAt(to - JUST_BEFORE);
  HideRowsOutside(first, last);
  for (int i = first; i <= last; i++)
    if (!RowAt(i) && Source()) ShowRow(i);
}

void ListView::HideRowsOutside(int first, int last) {
  std::vector<Ref<ListRow>> leaving;
  for (const Ref<ListRow>& row : shown)
    if (row && (row->index < first || row->index > last)) leaving.push_back(row);
  // Rows leave `shown` before any of them is recycled, together with those that have been
  // destroyed.
  std::erase_if(shown, [&](const Ref<ListRow>& row) { return !row || row->index < first || row->index > last; });
  for (const Ref<ListRow>& row : leaving)
    if (row) Recycle(row);
}

void ListView::ShowRow(int index) {
  ListRow* row = Source()->MakeRow(this, index);
  // The place stays empty, and the source is asked again when the range changes or is forgotten.
  if (!row) return;
  row->index = index;
  Place(row);
  onRowShown(row);
}

// ---- Scrolling

void ListView::LateUpdate() {
  const bool hasLostSource = count > 0 && !Source();
  // Without a source Measure counts 0 rows, so this hides all of them and doesn't repeat in the
  // next frame.
  if (hasLostSource) Reload();
  // The player's finger or pointer wins over a jump.
  if (jump.Running() && Scroll()->Dragging()) jump.Kill();
  ShowRows();
  const float position = ScrollPosition();
  if (position == toldPosition) return;
  toldPosition = position;
  onScrolled(position);
}

// In a larger view, rows that fill it are larger, too.
void ListView::OnRectChange() {
  if (stretch > 0) ReloadInPlace();
}

void ListView::JumpTo(const RowSpot& spot, float seconds, eEase ease, Action<> done) {
  assert(count == 0 || (spot.row >= 0 && spot.row < count));
  jump.Kill();
  Scroll()->StopMovement();
  // Brings a point of the row to a point of the view. For a row at 1000 of size 100, a view of 400
  // and both parts 0.5, it is 1000 + 50 - 200 = 850, which centers the row. The clamp keeps rows
  // near the ends from scrolling past them.
  const float wanted = PositionOf(spot.row) + SizeOf(spot.row) * spot.rowPart - ViewSize() * spot.viewPart;
  const float target = Clamp(wanted, 0.0f, ScrollSize());
  if (seconds <= 0) {
    SetScrollPosition(target);
    done();
    return;
  }
  jump = Tweens::Value(this, ScrollPosition(), target, seconds, [this](float position) {
    // Stopped at each step, so that movement of the scroll view itself doesn't work against the
    // jump.
    Scroll()->StopMovement();
    SetScrollPosition(position);
  });
  jump.SetEase(ease).SetRealTime().OnKill(done);
}
