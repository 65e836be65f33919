#include "engine/ui/Layout.h"

#include <bit>

#include "engine/core/Engine.h"

NAMES_OF(eFit, Unconstrained, MinSize, PreferredSize)
NAMES_OF(eAlign, UpperLeft, UpperCenter, UpperRight, MiddleLeft, MiddleCenter, MiddleRight, LowerLeft, LowerCenter, LowerRight)
NAMES_OF(eGridConstraint, Flexible, FixedColumnCount, FixedRowCount)
FIELDS_OF(LayoutController)
FIELDS_OF(LayoutElement, ignoreLayout, minWidth, minHeight, preferredWidth, preferredHeight, flexibleWidth, flexibleHeight, priority)
FIELDS_OF(SizeFitter, horizontal, vertical)
FIELDS_OF(LayoutGroup, padding, childAlignment)
FIELDS_OF(LineLayout, spacing, controlWidth, controlHeight, expandWidth, expandHeight, reverse)
FIELDS_OF(HorizontalLayout)
FIELDS_OF(VerticalLayout)
FIELDS_OF(GridLayout, cellSize, spacing, constraint, constraintCount, columnsFirst)

namespace {
// All running ones, parents before children.
std::vector<LayoutController*> controllers;
std::vector<std::pair<int, LayoutController*>> order;  // kept to save allocations

int Depth(const Object* object) {
  int depth = 0;
  for (; object; object = object->Parent()) depth++;
  return depth;
}

float Axis(Vec2 v, int axis) { return axis == 0 ? v.x : v.y; }

uint64_t Mix(uint64_t hash, uint64_t value) { return (hash ^ value) * 0x9e3779b97f4a7c15u + (hash >> 29); }
uint64_t Mix(uint64_t hash, float value) { return Mix(hash, uint64_t(std::bit_cast<uint32_t>(value + 0.0f))); }

// Sizes of rectangles that are set again and again must not drift, nor mark anything as moved for nothing.
bool Differs(float a, float b) { return std::abs(a - b) > 0.001f; }

enum eAsk { MIN, PREFERRED, FLEXIBLE };
float Ask(const Object* object, int axis, eAsk what) {
  float best = -1;
  int priority = INT32_MIN;
  for (Component* component : object->Components()) {
    if (!component->Enabled()) continue;
    auto* size = dynamic_cast<ILayoutSize*>(component);
    if (!size) continue;
    float value = what == MIN ? size->MinSize(axis) : what == PREFERRED ? size->PreferredSize(axis) : size->FlexibleSize(axis);
    if (value < 0) continue;
    int rank = size->LayoutPriority();
    if (rank > priority) best = value;
    else if (rank == priority) best = std::max(best, value);
    priority = std::max(priority, rank);
  }
  return best;
}
}  // namespace

float LayoutSizes::Min(const Object* object, int axis) { return std::max(0.0f, Ask(object, axis, MIN)); }
float LayoutSizes::Preferred(const Object* object, int axis) { return std::max(Min(object, axis), Ask(object, axis, PREFERRED)); }
float LayoutSizes::Flexible(const Object* object, int axis) { return std::max(0.0f, Ask(object, axis, FLEXIBLE)); }

// ---- Passes

void LayoutController::OnEnable() {
  done[0] = done[1] = 0;
  controllers.push_back(this);
}
void LayoutController::OnDisable() { std::erase(controllers, this); }

void LayoutPass(Object* top, bool always) {
  order.clear();
  for (LayoutController* controller : controllers)
    if (!controller->object->Ending() && (!top || controller->object->IsChildOf(top)))
      order.emplace_back(Depth(controller->object), controller);
  std::stable_sort(order.begin(), order.end(), [](const auto& a, const auto& b) { return a.first < b.first; });
  for (int axis : {0, 1})
    for (auto& [depth, controller] : order) {
      uint64_t signature = controller->Signature(axis) | 1;
      if (!always && signature == controller->done[axis]) continue;
      Guarded("a layout", [&] { controller->Arrange(axis); });
      controller->done[axis] = controller->Signature(axis) | 1;
    }
}

void LayoutNow(Object* top) { LayoutPass(top, true); }

static void LayoutFrame() { LayoutPass(nullptr, false); }
static Engine::Step layoutFrame(ePhase::Layout, &LayoutFrame);

// ---- SizeFitter

void SizeFitter::Arrange(int axis) {
  eFit fit = axis == 0 ? horizontal : vertical;
  if (fit == eFit::Unconstrained) return;
  float size = fit == eFit::MinSize ? LayoutSizes::Min(object, axis) : LayoutSizes::Preferred(object, axis);
  if (!Differs(size, Axis(object->Size(), axis))) return;
  if (axis == 0) object->SetWidth(size);
  else object->SetHeight(size);
}

uint64_t SizeFitter::Signature(int axis) const {
  eFit fit = axis == 0 ? horizontal : vertical;
  if (fit == eFit::Unconstrained) return 0;
  uint64_t hash = Mix(uint64_t(fit), Axis(object->Size(), axis));
  return Mix(hash, fit == eFit::MinSize ? LayoutSizes::Min(object, axis) : LayoutSizes::Preferred(object, axis));
}

// ---- LayoutGroup

std::vector<Object*> LayoutGroup::Members() const {
  std::vector<Object*> members;
  for (Object* child : object->Children()) {
    if (!child->ActiveSelf() || child->Ending() || !child->HasRect()) continue;
    auto* element = child->Get<LayoutElement>();
    if (!element || !element->Enabled() || !element->ignoreLayout) members.push_back(child);
  }
  return members;
}

uint64_t LayoutGroup::Signature(int axis) const {
  uint64_t hash = Mix(uint64_t(childAlignment), Axis(object->Size(), axis));
  // A grid's rows follow from its width.
  hash = Mix(hash, object->Size().x);
  for (float side : {padding.x, padding.y, padding.z, padding.w}) hash = Mix(hash, side);
  // Its own settings, whatever they are.
  const TypeInfo& type = Type();
  for (const FieldInfo& field : type.fields) {
    if (!field.type->plain || field.type->kind == eKind::Ref) continue;
    const auto* bytes = static_cast<const uint8_t*>(field.In(static_cast<const void*>(static_cast<const Component*>(this))));
    for (uint32_t i = 0; i < field.type->size; i++) hash = Mix(hash, uint64_t(bytes[i]));
  }
  for (Object* child : Members()) {
    hash = Mix(hash, uint64_t(child->GetHandle().slot));
    hash = Mix(hash, Axis(child->Size(), axis));
    hash = Mix(hash, LayoutSizes::Preferred(child, axis));
    hash = Mix(hash, LayoutSizes::Flexible(child, axis));
  }
  return hash;
}

float LayoutGroup::StartOf(int axis, float contentSize) const {
  float room = Axis(object->Size(), axis) - Padding(axis) - contentSize;
  return PaddingBefore(axis) + room * Alignment(axis);
}

void LayoutGroup::Put(Object* child, int axis, float distance, float size) {
  const LayoutRect& rect = child->Layout();
  // Children of groups keep to the upper left corner.
  Vec2 corner = {0, 1};
  if (rect.anchorMin != corner || rect.anchorMax != corner) {
    Vec2 before = child->Size();
    child->SetAnchors(corner, corner);
    child->SetSizeDelta(before);
  }
  Vec2 now = child->Size(), place = child->AnchoredPosition();
  if (size < 0) size = Axis(now, axis);
  else if (Differs(size, Axis(now, axis))) child->SetSizeDelta(axis == 0 ? Vec2(size, now.y) : Vec2(now.x, size));
  float scale = Axis(child->LocalScale(), axis);
  Vec2 wanted = place;
  if (axis == 0) wanted.x = distance + size * rect.pivot.x * scale;
  else wanted.y = -(distance + size * (1 - rect.pivot.y) * scale);
  if (Differs(wanted.x, place.x) || Differs(wanted.y, place.y)) child->SetAnchoredPosition(wanted);
}

// ---- LineLayout

LineLayout::Sizes LineLayout::SizesOf(const Object* child, int axis) const {
  bool control = axis == 0 ? controlWidth : controlHeight, expand = axis == 0 ? expandWidth : expandHeight;
  Sizes sizes{};
  if (control) {
    sizes = {LayoutSizes::Min(child, axis), LayoutSizes::Preferred(child, axis), LayoutSizes::Flexible(child, axis)};
  } else {
    sizes.min = sizes.preferred = Axis(child->Size(), axis);
  }
  if (expand) sizes.flexible = std::max(sizes.flexible, 1.0f);
  return sizes;
}

float LineLayout::Total(int axis, int which) const {
  float total = 0;
  std::vector<Object*> members = Members();
  for (Object* child : members) {
    Sizes sizes = SizesOf(child, axis);
    float value = which == 0 ? sizes.min : which == 1 ? sizes.preferred : sizes.flexible;
    total = axis == MainAxis() ? total + value : std::max(total, value);
  }
  if (which == 2) return total;
  if (axis == MainAxis() && members.size() > 1) total += spacing * float(members.size() - 1);
  return total + Padding(axis);
}

void LineLayout::Arrange(int axis) {
  std::vector<Object*> members = Members();
  if (reverse) std::reverse(members.begin(), members.end());
  bool control = axis == 0 ? controlWidth : controlHeight;
  float room = Axis(object->Size(), axis) - Padding(axis);

  if (axis != MainAxis()) {
    for (Object* child : members) {
      Sizes sizes = SizesOf(child, axis);
      float size = Clamp(room, sizes.min, sizes.flexible > 0 ? std::max(room, sizes.min) : sizes.preferred);
      if (control) Put(child, axis, StartOf(axis, size), size);
      else Put(child, axis, StartOf(axis, Axis(child->Size(), axis)), -1);
    }
    return;
  }

  float min = 0, preferred = 0, flexible = 0, gaps = members.size() > 1 ? spacing * float(members.size() - 1) : 0;
  for (Object* child : members) {
    Sizes sizes = SizesOf(child, axis);
    min += sizes.min;
    preferred += sizes.preferred;
    flexible += sizes.flexible;
  }
  float left = room - gaps - preferred;
  // Too little room: everybody gives in alike, down to the least size.
  float grant = preferred > min ? Clamp01((room - gaps - min) / (preferred - min)) : 1;
  float share = left > 0 && flexible > 0 ? left / flexible : 0;
  float at = share > 0 ? PaddingBefore(axis) : StartOf(axis, std::min(preferred, std::max(room - gaps, min)) + gaps);
  for (Object* child : members) {
    Sizes sizes = SizesOf(child, axis);
    float size = Lerp(sizes.min, sizes.preferred, grant) + share * sizes.flexible;
    if (control) {
      Put(child, axis, at, size);
    } else {
      // The child keeps its size, and stands in its share of the room as the group is aligned.
      float own = Axis(child->Size(), axis);
      Put(child, axis, at + (size - own) * Alignment(axis), -1);
    }
    at += size + spacing;
  }
}

// ---- GridLayout

Int2 GridLayout::Cells(int count, float width) const {
  int columns = std::max(constraintCount, 1);
  if (constraint == eGridConstraint::FixedRowCount) {
    columns = (count + columns - 1) / columns;
  } else if (constraint == eGridConstraint::Flexible) {
    float step = cellSize.x + spacing.x;
    columns = step > 0 ? int((width - Padding(0) + spacing.x + 0.001f) / step) : count;
  }
  columns = std::max(1, std::min(columns, std::max(count, 1)));
  return {columns, (count + columns - 1) / columns};
}

float GridLayout::MinSize(int axis) const {
  if (constraint == eGridConstraint::Flexible && axis == 0) return Padding(0) + cellSize.x;
  return PreferredSize(axis);
}

float GridLayout::PreferredSize(int axis) const {
  int count = int(Members().size());
  Int2 cells = Cells(count, object->Size().x);
  if (constraint == eGridConstraint::Flexible && axis == 0) cells.x = std::max(1, int(std::ceil(std::sqrt(float(count)))));
  float number = float(axis == 0 ? cells.x : cells.y), gap = Axis(spacing, axis);
  return Padding(axis) + number * (Axis(cellSize, axis) + gap) - (number > 0 ? gap : 0);
}

void GridLayout::Arrange(int axis) {
  std::vector<Object*> members = Members();
  Int2 cells = Cells(int(members.size()), object->Size().x);
  float step = Axis(cellSize + spacing, axis);
  float start = StartOf(axis, float(axis == 0 ? cells.x : cells.y) * step - Axis(spacing, axis));
  for (int i = 0; i < int(members.size()); i++) {
    int column = columnsFirst ? i / cells.y : i % cells.x, row = columnsFirst ? i % cells.y : i / cells.x;
    Put(members[size_t(i)], axis, start + float(axis == 0 ? column : row) * step, Axis(cellSize, axis));
  }
}
