#include "engine/ui/ListView.h"

#include "engine/ui/ScrollView.h"

FIELDS_OF(ListRow)
FIELDS_OF(ListView, horizontal, spacing, paddingBefore, paddingAfter, lookAhead, stretch)

void ListView::Awake() {
  ScrollView* scroll = Scroll();
  if (!scroll || !scroll->content) throw std::runtime_error("a list needs a scroll view with content");
  scroll->horizontal = horizontal;
  scroll->vertical = !horizontal;
  Object* content = scroll->content;
  Vec2 size = content->Size();
  // The content hangs on the side where the list begins, and is as wide as the view across.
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

float ListView::ViewSize() const {
  Vec2 size = Scroll()->Viewport()->Size();
  return horizontal ? size.x : size.y;
}

float ListView::ScrollPosition() const {
  Vec2 place = Scroll()->content->AnchoredPosition();
  return horizontal ? -place.x : place.y;
}

void ListView::SetScrollPosition(float position) {
  Vec2 place = Scroll()->ContentPosition();
  Scroll()->SetContentPosition(horizontal ? Vec2(-position, place.y) : Vec2(place.x, position));
  ShowRows();
}

float ListView::ScrollSize() const {
  Vec2 size = Scroll()->content->Size();
  return std::max(0.0f, (horizontal ? size.x : size.y) - ViewSize());
}

float ListView::PositionOf(int index) const { return index >= 0 && index < count ? starts[size_t(index)] : 0; }
float ListView::SizeOf(int index) const {
  if (index < 0 || index >= count) return 0;
  return starts[size_t(index) + 1] - starts[size_t(index)] - (index + 1 < count ? spacing : 0);
}

int ListView::IndexAt(float position) const {
  if (count == 0) return -1;
  auto after = std::upper_bound(starts.begin(), starts.end() - 1, position);
  return Clamp(int(after - starts.begin()) - 1, 0, count - 1);
}

int ListView::FirstVisible() const { return IndexAt(std::max(0.0f, ScrollPosition())); }
int ListView::LastVisible() const { return IndexAt(ScrollPosition() + ViewSize() - 0.01f); }

void ListView::Measure() {
  bool living = source && sourceOwner;
  count = living ? std::max(0, source->RowCount(this)) : 0;
  starts.resize(size_t(count) + 1);
  float at = paddingBefore, rows = 0, growth = 1;
  for (int i = 0; i < count && stretch > 0; i++) rows += source->RowSize(this, i);
  if (rows > 0) growth = Clamp((ViewSize() - paddingBefore - paddingAfter - spacing * float(count - 1)) / rows, 1.0f, 1 + stretch);
  for (int i = 0; i < count; i++) {
    starts[size_t(i)] = at;
    at += source->RowSize(this, i) * growth + (i + 1 < count ? spacing : 0);
  }
  starts[size_t(count)] = at;
  Object* content = Scroll()->content;
  if (horizontal) content->SetWidth(at + paddingAfter);
  else content->SetHeight(at + paddingAfter);
}

// ---- Rows

void ListView::Reload(float place) {
  jump.Kill();
  HideAll();
  Measure();
  Scroll()->StopMovement();
  SetScrollPosition(place * ScrollSize());
}

void ListView::ReloadInPlace() {
  float position = ScrollPosition();
  HideAll();
  Measure();
  SetScrollPosition(std::min(position, ScrollSize()));
}

void ListView::MeasureAgain() {
  Measure();
  for (const Ref<ListRow>& row : std::exchange(shown, {}))
    if (row) Put(row);
  shownFrom = shownTo = -1;
  ShowRows();
}

void ListView::RefreshVisible() {
  for (const Ref<ListRow>& row : std::vector<Ref<ListRow>>(shown))
    if (row) Guarded("refreshing a row", [&] { row->Refresh(); });
}

ListRow* ListView::RowAt(int index) const {
  for (const Ref<ListRow>& row : shown)
    if (row && row->index == index) return row;
  return nullptr;
}

ListRow* ListView::TakeRow(Object* from) {
  if (!from) throw MissingReference("ListRow");
  for (size_t i = spare.size(); i-- > 0;) {
    ListRow* row = spare[i];
    if (row && row->made != from->GetHandle()) continue;
    spare.erase(spare.begin() + long(i));
    if (!row) continue;
    row->SetActive(true);
    return row;
  }
  Object* made = Instantiate(from, Scroll()->content);
  auto* row = made->Get<ListRow>();
  if (!row) throw std::runtime_error("\"" + from->name + "\" has no component that derives from ListRow");
  row->made = from->GetHandle();
  row->SetActive(true);
  return row;
}

void ListView::Prepare(Object* from, int rows) {
  std::vector<ListRow*> made;
  for (int i = 0; i < rows; i++) made.push_back(TakeRow(from));
  for (ListRow* row : made) {
    row->SetActive(false);
    spare.push_back(row);
  }
}

void ListView::Put(ListRow* row) {
  Object* at = row->object;
  float start = PositionOf(row->index), size = SizeOf(row->index);
  if (horizontal) {
    at->SetAnchors({0, 0}, {0, 1});
    at->SetOffsets({start, 0}, {start + size, 0});
  } else {
    at->SetAnchors({0, 1}, {1, 1});
    at->SetOffsets({0, -start - size}, {0, -start});
  }
  auto next = std::find_if(shown.begin(), shown.end(),
                           [row](const Ref<ListRow>& other) { return other && other->index > row->index; });
  at->SetAsLast();
  if (next != shown.end()) at->SetSiblingIndex((*next)->object->SiblingIndex());
  shown.insert(next, row);
}

void ListView::Hide(ListRow* row) {
  onRowHidden(row);
  Guarded("a hidden row", [row] { row->OnRecycled(); });
  row->index = -1;
  row->SetActive(false);
  row->object->SetAsFirst();
  spare.push_back(row);
}

// From the last one on: they are taken again in their order.
void ListView::HideAll() {
  std::vector<Ref<ListRow>> hidden = std::exchange(shown, {});
  for (size_t i = hidden.size(); i-- > 0;)
    if (hidden[i]) Hide(hidden[i]);
  shownFrom = shownTo = -1;
}

void ListView::ShowRows() {
  float from = ScrollPosition() - lookAhead, to = from + ViewSize() + 2 * lookAhead;
  if (count == 0 || (from == shownFrom && to == shownTo)) return;
  shownFrom = from;
  shownTo = to;
  int first = IndexAt(std::max(0.0f, from)), last = IndexAt(to - 0.01f);
  auto outside = [&](const Ref<ListRow>& row) { return !row || row->index < first || row->index > last; };
  std::vector<Ref<ListRow>> leaving;
  std::copy_if(shown.begin(), shown.end(), std::back_inserter(leaving), outside);
  std::erase_if(shown, outside);
  for (const Ref<ListRow>& row : leaving)
    if (row) Hide(row);
  for (int i = first; i <= last; i++) {
    if (RowAt(i) || !source || !sourceOwner) continue;
    ListRow* row = source->MakeRow(this, i);
    if (!row) continue;
    row->index = i;
    Put(row);
    onRowShown(row);
  }
}

void ListView::LateUpdate() {
  if (jump.Running() && Scroll()->Dragging()) jump.Kill();
  ShowRows();
  float position = ScrollPosition();
  if (position == toldPosition) return;
  toldPosition = position;
  onScrolled(position);
}

// Rows may be of another size in a larger view, or more may stand side by side.
void ListView::OnRectChange() {
  if (stretch > 0) ReloadInPlace();
}

void ListView::JumpTo(int index, float viewPart, float rowPart, float seconds, eEase ease, Action<> done) {
  jump.Kill();
  Scroll()->StopMovement();
  float target = PositionOf(index) + SizeOf(index) * rowPart - ViewSize() * viewPart;
  target = Clamp(target, 0.0f, ScrollSize());
  if (seconds <= 0) {
    SetScrollPosition(target);
    done();
    return;
  }
  jump = Tweens::Value(this, ScrollPosition(), target, seconds, [this](float position) {
    Scroll()->StopMovement();
    SetScrollPosition(position);
  });
  jump.SetEase(ease).SetRealTime().OnKill(done);
}
