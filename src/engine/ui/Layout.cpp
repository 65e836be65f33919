#include "engine/ui/Layout.h"

#include "engine/core/Engine.h"
#include "engine/scene/LifeCycle.h"

ENUM_NAMES(eFit)
ENUM_NAMES(eAlign)
ENUM_NAMES(eGridConstraint)
ENUM_NAMES(eCorner)
FIELDS_OF(LayoutController)
FIELDS_OF(LayoutElement, ignoreLayout, minWidth, minHeight, preferredWidth, preferredHeight, flexibleWidth, flexibleHeight,
          priority)
FIELDS_OF(SizeFitter, horizontal, vertical)
FIELDS_OF(LayoutGroup, padding, childAlignment)
FIELDS_OF(LineLayout, spacing, controlWidth, controlHeight, expandWidth, expandHeight, reverse)
FIELDS_OF(HorizontalLayout)
FIELDS_OF(VerticalLayout)
FIELDS_OF(GridLayout, cellSize, spacing, startCorner, columnsFirst, constraint, constraintCount)

namespace {
constexpr int MOST_PASSES = 6;  // of a frame; what has not settled by then goes on in the next one

// All running ones; those that leave make holes.
std::vector<LayoutController*> controllers;

float Axis(Vec2 v, int axis) { return axis == 0 ? v.x : v.y; }

uint64_t Mix(uint64_t hash, uint64_t value) { return (hash ^ value) * 0x9e3779b97f4a7c15u + (hash >> 29); }
uint64_t Mix(uint64_t hash, const void* bytes, size_t size) {
  for (size_t at = 0; at < size; at += 8) {
    uint64_t value = 0;
    std::memcpy(&value, static_cast<const char*>(bytes) + at, std::min(size - at, size_t(8)));
    hash = Mix(hash, value);
  }
  return hash;
}
template <class T>
uint64_t MixValue(uint64_t hash, const T& value) {
  return Mix(hash, &value, sizeof value);
}

// Sizes of rectangles that are set again and again must not drift, nor mark anything as moved for nothing.
bool Differs(float a, float b) { return std::abs(a - b) > 0.001f; }

template <class F>
void EachMember(const Object* object, F&& visit) {
  for (Object* child : object->Children())
    if (LayoutGroup::IsMember(child)) visit(child);
}
}  // namespace

// ---- What objects ask for

namespace {
// While a pass runs nothing that objects ask for changes, so each is asked once.
struct Known {
  uint32_t pass = 0;
  LayoutSizes sizes;
};
std::vector<Known> known[2];  // by axis and the object's slot
uint32_t runningPass = 0, lastPass = 0;

// The answer of the highest priority; the largest of equal ones.
struct Best {
  float value = -1;
  int priority = INT32_MIN;
  void Take(float answer, int from) {
    if (answer < 0 || from < priority) return;
    value = from > priority ? answer : std::max(value, answer);
    priority = from;
  }
};

// Of a widget that can't be measured: once, not in every frame.
void ReportUnmeasured(const Component* component) {
  static std::vector<Handle> reported;
  if (std::ranges::find(reported, component->GetHandle()) != reported.end()) return;
  reported.push_back(component->GetHandle());
  ReportError(("the measuring of \"" + component->object->Path() + "\"").c_str());
}
}  // namespace

LayoutSizes LayoutSizes::Of(const Object* object, int axis) {
  size_t slot = object->GetHandle().slot;
  if (runningPass) {
    if (known[axis].size() <= slot) known[axis].resize(RefTable::Slots().size());
    if (known[axis][slot].pass == runningPass) return known[axis][slot].sizes;
  }
  Best min, preferred, flexible;
  for (Component* component : object->Components()) {
    auto* size = component->Enabled() ? ComponentAs<ILayoutSize>(component) : nullptr;
    if (!size) continue;
    try {
      int priority = size->LayoutPriority();
      min.Take(size->MinSize(axis), priority);
      preferred.Take(size->PreferredSize(axis), priority);
      flexible.Take(size->FlexibleSize(axis), priority);
    } catch (...) {
      ReportUnmeasured(component);
    }
  }
  LayoutSizes sizes;
  sizes.min = std::max(0.0f, min.value);
  sizes.preferred = std::max(sizes.min, preferred.value);
  sizes.flexible = std::max(0.0f, flexible.value);
  if (runningPass) known[axis][slot] = {runningPass, sizes};
  return sizes;
}

// ---- Passes

void LayoutController::OnEnable() {
  done[0] = done[1] = 0;
  controllers.push_back(this);
}
void LayoutController::OnDisable() {
  std::replace(controllers.begin(), controllers.end(), this, static_cast<LayoutController*>(nullptr));
}

struct LayoutPass {
  static inline int nested = 0;

  // Parents before children.
  static void Sort() {
    std::erase(controllers, nullptr);
    bool sorted = true;
    for (size_t i = 0; i < controllers.size(); i++) {
      int& depth = controllers[i]->depth = 0;
      for (const Object* at = controllers[i]->object; at; at = at->Parent()) depth++;
      sorted &= i == 0 || controllers[i - 1]->depth <= depth;
    }
    if (sorted) return;
    std::stable_sort(controllers.begin(), controllers.end(),
                     [](const LayoutController* a, const LayoutController* b) { return a->depth < b->depth; });
  }

  // Gives whether anything was arranged.
  static bool Run(const Object* top, bool always) {
    if (nested++ == 0) Sort();
    size_t count = controllers.size();
    bool any = false;
    auto step = [&](size_t i, int axis, bool fitters) {
      LayoutController* controller = controllers[i];
      if (!controller || controller->FitsContent() != fitters || controller->object->Ending()) return;
      if (top && !controller->object->IsChildOf(top)) return;
      uint64_t signature = controller->Signature(axis) | 1;
      if (!always && signature == controller->done[axis]) return;
      Guarded("a layout", [&] { controller->Arrange(axis); });
      if (!controllers[i]) return;  // switched itself off
      any = true;
      controller->done[axis] = controller->Signature(axis) | 1;
    };
    for (int axis : {0, 1}) {
      runningPass = ++lastPass;
      for (size_t i = count; i-- > 0;) step(i, axis, true);
      for (size_t i = 0; i < count; i++) step(i, axis, false);
    }
    runningPass = 0;
    nested--;
    return any;
  }
};

void LayoutNow(Object* top) {
  bool more = LayoutPass::Run(top, true);
  for (int i = 1; i < MOST_PASSES && more; i++) more = LayoutPass::Run(top, false);
}

static void LayoutFrame() {
  // Whoever hears that its size has changed may change more.
  for (int i = 0; i < MOST_PASSES && LayoutPass::Run(nullptr, false); i++) LifeCycle::RunRectChanges();
}
static Engine::Step layoutFrame(ePhase::Layout, &LayoutFrame);

// ---- SizeFitter

eFit SizeFitter::FitOf(int axis) const {
  auto* around = object->Parent() ? object->Parent()->Get<LayoutGroup>() : nullptr;
  if (around && around->Running() && around->Controls(axis) && LayoutGroup::IsMember(object)) return eFit::Unconstrained;
  return axis == 0 ? horizontal : vertical;
}

void SizeFitter::Arrange(int axis) {
  eFit fit = FitOf(axis);
  if (fit == eFit::Unconstrained) return;
  LayoutSizes sizes = LayoutSizes::Of(object, axis);
  float size = fit == eFit::MinSize ? sizes.min : sizes.preferred;
  if (!Differs(size, Axis(object->Size(), axis))) return;
  if (axis == 0) object->SetWidth(size);
  else object->SetHeight(size);
}

uint64_t SizeFitter::Signature(int axis) const {
  eFit fit = FitOf(axis);
  if (fit == eFit::Unconstrained) return 0;
  LayoutSizes sizes = LayoutSizes::Of(object, axis);
  return MixValue(MixValue(uint64_t(fit), fit == eFit::MinSize ? sizes.min : sizes.preferred), Axis(object->Size(), axis));
}

// ---- LayoutGroup

bool LayoutGroup::IsMember(const Object* child) {
  if (!child->ActiveSelf() || child->Ending() || !child->HasRect()) return false;
  auto* element = child->Get<LayoutElement>();
  return !element || !element->Enabled() || !element->ignoreLayout;
}

std::vector<Object*> LayoutGroup::Members() const {
  std::vector<Object*> members;
  EachMember(object, [&](Object* child) { members.push_back(child); });
  return members;
}

uint64_t LayoutGroup::Signature(int axis) const {
  uint64_t hash = MixValue(1, object->Size());
  // Its own settings, whatever they are.
  for (const FieldInfo& field : Type().fields)
    if (field.type->canCopyBytes)
      hash = Mix(hash, field.In(static_cast<const void*>(static_cast<const Component*>(this))), field.type->size);
  bool controls = Controls(axis);
  EachMember(object, [&](Object* child) {
    hash = MixValue(hash, child->GetHandle());
    hash = MixValue(hash, Axis(child->Size(), axis));
    if (controls) hash = MixValue(hash, LayoutSizes::Of(child, axis));
  });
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
  Vec2 wanted = place;
  if (axis == 0) wanted.x = distance + size * rect.pivot.x;
  else wanted.y = -(distance + size * (1 - rect.pivot.y));
  if (Differs(wanted.x, place.x) || Differs(wanted.y, place.y)) child->SetAnchoredPosition(wanted);
}

// ---- LineLayout

LayoutSizes LineLayout::SizesOf(const Object* child, int axis) const {
  LayoutSizes sizes;
  if (Controls(axis)) sizes = LayoutSizes::Of(child, axis);
  else sizes.min = sizes.preferred = Axis(child->Size(), axis);
  if (axis == 0 ? expandWidth : expandHeight) sizes.flexible = std::max(sizes.flexible, 1.0f);
  return sizes;
}

LayoutSizes LineLayout::Total(int axis) const {
  LayoutSizes total;
  bool along = axis == MainAxis();
  int count = 0;
  EachMember(object, [&](Object* child) {
    LayoutSizes sizes = SizesOf(child, axis);
    auto take = [along](float& sum, float part) { sum = along ? sum + part : std::max(sum, part); };
    take(total.min, sizes.min);
    take(total.preferred, sizes.preferred);
    take(total.flexible, sizes.flexible);
    count++;
  });
  float around = Padding(axis) + (along && count > 1 ? spacing * float(count - 1) : 0);
  total.min += around;
  total.preferred += around;
  return total;
}

void LineLayout::Arrange(int axis) {
  std::vector<Object*> members = Members();
  if (reverse) std::reverse(members.begin(), members.end());
  bool control = Controls(axis);

  if (axis != MainAxis()) {
    float room = Axis(object->Size(), axis) - Padding(axis);
    for (Object* child : members) {
      LayoutSizes sizes = SizesOf(child, axis);
      float size = Clamp(room, sizes.min, sizes.flexible > 0 ? std::max(room, sizes.min) : sizes.preferred);
      if (control) Put(child, axis, StartOf(axis, size), size);
      else Put(child, axis, StartOf(axis, Axis(child->Size(), axis)), -1);
    }
    return;
  }

  LayoutSizes total = Total(axis);
  float size = Axis(object->Size(), axis);
  // Too little room: everybody gives in alike, down to the least size. Too much: those who want it share it.
  float grant = total.preferred > total.min ? Clamp01((size - total.min) / (total.preferred - total.min)) : 1;
  float share = size > total.preferred && total.flexible > 0 ? (size - total.preferred) / total.flexible : 0;
  float at = share > 0 ? PaddingBefore(axis) : StartOf(axis, Clamp(size, total.min, total.preferred) - Padding(axis));
  for (Object* child : members) {
    LayoutSizes sizes = SizesOf(child, axis);
    float given = Lerp(sizes.min, sizes.preferred, grant) + share * sizes.flexible;
    // A child that keeps its size stands in its share of the room as the group is aligned.
    if (control) Put(child, axis, at, given);
    else Put(child, axis, at + (given - sizes.preferred) * Alignment(axis), -1);
    at += given + spacing;
  }
}

// ---- GridLayout

Int2 GridLayout::Cells(int count) const {
  count = std::max(count, 1);
  auto linesFor = [count](int length) { return (count + length - 1) / length; };
  auto fitting = [this](int axis) {
    float step = Axis(cellSize + spacing, axis);
    return step > 0 ? std::max(1, int((Axis(object->Size(), axis) - Padding(axis) + Axis(spacing, axis) + 0.001f) / step))
                    : INT32_MAX;
  };
  int fixed = std::max(constraintCount, 1);
  bool columnsGiven = constraint == eGridConstraint::Flexible ? !columnsFirst : constraint == eGridConstraint::FixedColumnCount;
  int given = constraint == eGridConstraint::Flexible ? fitting(columnsGiven ? 0 : 1) : fixed;
  given = std::min(given, count);
  return columnsGiven ? Int2{given, linesFor(given)} : Int2{linesFor(given), given};
}

float GridLayout::MinSize(int axis) const {
  if (constraint == eGridConstraint::Flexible && axis == 0) return Padding(0) + cellSize.x;
  return PreferredSize(axis);
}

float GridLayout::PreferredSize(int axis) const {
  int count = 0;
  EachMember(object, [&](Object*) { count++; });
  if (count == 0) return Padding(axis);
  Int2 cells = Cells(count);
  // A free grid asks to be about as wide as high.
  if (constraint == eGridConstraint::Flexible && axis == 0) cells.x = int(std::ceil(std::sqrt(float(count))));
  return Padding(axis) + float(axis == 0 ? cells.x : cells.y) * Axis(cellSize + spacing, axis) - Axis(spacing, axis);
}

void GridLayout::Arrange(int axis) {
  std::vector<Object*> members = Members();
  Int2 cells = Cells(int(members.size()));
  int count = axis == 0 ? cells.x : cells.y;
  float step = Axis(cellSize + spacing, axis), start = StartOf(axis, float(count) * step - Axis(spacing, axis));
  bool backwards = axis == 0 ? int(startCorner) % 2 : int(startCorner) / 2;
  for (int i = 0; i < int(members.size()); i++) {
    int place = (axis == 0) == columnsFirst ? i / (columnsFirst ? cells.y : cells.x) : i % (columnsFirst ? cells.y : cells.x);
    if (backwards) place = count - 1 - place;
    Put(members[size_t(i)], axis, start + float(place) * step, Axis(cellSize, axis));
  }
}
