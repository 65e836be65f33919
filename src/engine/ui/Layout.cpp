#include "engine/ui/Layout.h"

#include "engine/core/Engine.h"
#include "engine/render/Fingerprint.h"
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
float AlongAxis(Vec2 size, int axis) { return axis == 0 ? size.x : size.y; }

template <class T>
uint64_t Add(uint64_t signature, const T& value) {
  return Fingerprint::Add(signature, &value, sizeof value);
}

// Rounding must neither move rectangles that are set again and again, nor mark anything as moved for nothing.
bool Differs(float a, float b) { return std::abs(a - b) > 0.001f; }

template <class F>
void EachMember(const Object* object, F&& visit) {
  for (Object* child : object->Children())
    if (LayoutGroup::IsMember(child)) visit(child);
}
}  // namespace

// ---- What objects ask for

namespace {
// Nothing that objects ask for changes while one axis is arranged, so each object is asked once: its answer is kept until the
// next axis.
struct KnownSizes {
  uint32_t round = 0;
  LayoutSizes sizes;
};
std::vector<KnownSizes> knownSizes[2];  // for each axis, by the slots of objects
uint32_t roundNow = 0;  // 0: nothing is being arranged
uint32_t lastRound = 0;

// Collects what the components of an object say: the answer of the highest priority, and the largest one of equal priorities.
struct BestAnswer {
  float value = -1;
  int priority = INT32_MIN;

  void Take(float answer, int answerPriority) {
    if (answer < 0 || answerPriority < priority) return;
    value = answerPriority > priority ? answer : std::max(value, answer);
    priority = answerPriority;
  }
};

// Logs the error that is being handled: once for each widget, not in every frame.
void ReportOnce(const Component* component) {
  static std::vector<Handle> reported;
  if (std::ranges::find(reported, component->GetHandle()) != reported.end()) return;
  reported.push_back(component->GetHandle());
  ReportError(("the measuring of \"" + component->object->Path() + "\"").c_str());
}

LayoutSizes AskComponents(const Object* object, int axis) {
  BestAnswer min, preferred, flexible;
  for (Component* component : object->Components()) {
    auto* widget = component->Enabled() ? ComponentAs<ILayoutSize>(component) : nullptr;
    if (!widget) continue;
    try {
      const int priority = widget->LayoutPriority();
      min.Take(widget->MinSize(axis), priority);
      preferred.Take(widget->PreferredSize(axis), priority);
      flexible.Take(widget->FlexibleSize(axis), priority);
    } catch (...) {
      ReportOnce(component);
    }
  }
  LayoutSizes sizes;
  sizes.min = std::max(0.0f, min.value);
  sizes.preferred = std::max(sizes.min, preferred.value);
  sizes.flexible = std::max(0.0f, flexible.value);
  return sizes;
}
}  // namespace

LayoutSizes LayoutSizes::Of(const Object* object, int axis) {
  const bool isArranging = roundNow != 0;
  if (!isArranging) return AskComponents(object, axis);
  const size_t slot = object->GetHandle().slot;
  std::vector<KnownSizes>& known = knownSizes[axis];
  if (known.size() <= slot) known.resize(RefTable::Slots().size());
  if (known[slot].round != roundNow) {
    const LayoutSizes sizes = AskComponents(object, axis);  // This asks the objects below, too, so `known` may grow.
    known[slot] = {roundNow, sizes};
  }
  return known[slot].sizes;
}

// ---- Passes

namespace {
constexpr int MOST_PASSES = 6;  // in a frame. What has not settled by then goes on in the next one.
std::vector<LayoutController*> controllers;  // all that run; none where one was switched off since the last pass
}  // namespace

void LayoutController::OnEnable() {
  arrangedSignature[0] = arrangedSignature[1] = 0;
  controllers.push_back(this);
}

void LayoutController::OnDisable() {
  std::replace(controllers.begin(), controllers.end(), this, static_cast<LayoutController*>(nullptr));
}

// One round through all controllers. A widget may call LayoutNow while it is measured or arranged, so passes may nest.
struct LayoutPass {
  enum class eWhich : uint8_t { Changed, All };
  static inline int running = 0;

  // Arranges the controllers below an object, or all (none). False if there was nothing to do.
  static bool Run(const Object* top, eWhich which) {
    const bool isOutermost = running == 0;
    if (isOutermost) SortByDepth();  // An inner pass must not move the controllers of the one around it.
    running++;
    const size_t count = controllers.size();
    bool hasArranged = false;
    for (int axis : {0, 1}) {
      roundNow = ++lastRound;
      for (size_t i = count; i-- > 0;)
        if (IsDue(i, top) && controllers[i]->FitsContent()) hasArranged |= Arrange(i, axis, which);
      for (size_t i = 0; i < count; i++)
        if (IsDue(i, top) && !controllers[i]->FitsContent()) hasArranged |= Arrange(i, axis, which);
    }
    roundNow = 0;
    running--;
    return hasArranged;
  }

 private:
  // Parents come before children.
  static void SortByDepth() {
    std::erase(controllers, nullptr);
    for (LayoutController* controller : controllers) {
      controller->depth = 0;
      for (const Object* at = controller->object; at; at = at->Parent()) controller->depth++;
    }
    auto isHigher = [](const LayoutController* a, const LayoutController* b) { return a->depth < b->depth; };
    const bool isSorted = std::is_sorted(controllers.begin(), controllers.end(), isHigher);
    if (!isSorted) std::stable_sort(controllers.begin(), controllers.end(), isHigher);
  }

  static bool IsDue(size_t i, const Object* top) {
    const LayoutController* controller = controllers[i];
    return controller && !controller->object->Ending() && (!top || controller->object->IsChildOf(top));
  }

  static uint64_t SignatureOf(const LayoutController& controller, int axis) { return controller.Signature(axis) | 1; }  // never 0

  static bool Arrange(size_t i, int axis, eWhich which) {
    LayoutController* controller = controllers[i];
    const bool hasChanged = SignatureOf(*controller, axis) != controller->arrangedSignature[axis];
    if (!hasChanged && which == eWhich::Changed) return false;
    Guarded("a layout", [&] { controller->Arrange(axis); });
    const bool isStillThere = controllers[i];  // It may have switched itself off.
    if (!isStillThere) return false;
    controller->arrangedSignature[axis] = SignatureOf(*controller, axis);
    return true;
  }
};

void LayoutNow(Object* top) {
  bool mayChangeMore = LayoutPass::Run(top, LayoutPass::eWhich::All);
  for (int pass = 1; pass < MOST_PASSES && mayChangeMore; pass++) mayChangeMore = LayoutPass::Run(top, LayoutPass::eWhich::Changed);
}

static void LayoutFrame() {
  for (int pass = 0; pass < MOST_PASSES; pass++) {
    if (!LayoutPass::Run(nullptr, LayoutPass::eWhich::Changed)) return;
    LifeCycle::RunRectChanges();  // Components that hear of their new size may change more.
  }
}
static Engine::Step layoutFrame(ePhase::Layout, &LayoutFrame);

// ---- SizeFitter

eFit SizeFitter::FitOf(int axis) const {
  auto* group = object->Parent() ? object->Parent()->Get<LayoutGroup>() : nullptr;
  const bool isSizedByGroup = group && group->Running() && group->Controls(axis) && LayoutGroup::IsMember(object);
  if (isSizedByGroup) return eFit::Unconstrained;
  return axis == 0 ? horizontal : vertical;
}

float SizeFitter::WantedSize(int axis, eFit fit) const {
  const LayoutSizes sizes = LayoutSizes::Of(object, axis);
  return fit == eFit::MinSize ? sizes.min : sizes.preferred;
}

void SizeFitter::Arrange(int axis) {
  const eFit fit = FitOf(axis);
  if (fit == eFit::Unconstrained) return;
  const float size = WantedSize(axis, fit);
  if (!Differs(size, AlongAxis(object->Size(), axis))) return;
  if (axis == 0) object->SetWidth(size);
  else object->SetHeight(size);
}

uint64_t SizeFitter::Signature(int axis) const {
  const eFit fit = FitOf(axis);
  if (fit == eFit::Unconstrained) return 0;
  return Add(Add(uint64_t(fit), WantedSize(axis, fit)), AlongAxis(object->Size(), axis));
}

// ---- LayoutGroup

bool LayoutGroup::IsMember(const Object* child) {
  if (!child->ActiveSelf() || child->Ending() || !child->HasRect()) return false;
  auto* element = child->Get<LayoutElement>();
  const bool isIgnored = element && element->Enabled() && element->ignoreLayout;
  return !isIgnored;
}

std::vector<Object*> LayoutGroup::Members() const {
  std::vector<Object*> members;
  EachMember(object, [&](Object* child) { members.push_back(child); });
  return members;
}

uint64_t LayoutGroup::Signature(int axis) const {
  uint64_t signature = Add(1, object->Size());
  for (const FieldInfo& field : Type().fields) {  // the group's own settings, whatever they are
    const void* value = field.In(static_cast<const void*>(static_cast<const Component*>(this)));
    if (field.type->canCopyBytes) signature = Fingerprint::Add(signature, value, field.type->size);
  }
  const bool setsSizes = Controls(axis);
  EachMember(object, [&](Object* child) {
    signature = Add(signature, child->GetHandle());
    signature = Add(signature, AlongAxis(child->Size(), axis));
    if (setsSizes) signature = Add(signature, LayoutSizes::Of(child, axis));
  });
  return signature;
}

float LayoutGroup::StartOf(int axis, float contentSize) const {
  const float room = AlongAxis(object->Size(), axis) - Padding(axis) - contentSize;
  return PaddingBefore(axis) + room * Alignment(axis);
}

void LayoutGroup::Put(Object* child, int axis, float distance, float size) {
  constexpr Vec2 UPPER_LEFT = {0, 1};  // Children of groups hang there.
  const bool hangsThere = child->Layout().anchorMin == UPPER_LEFT && child->Layout().anchorMax == UPPER_LEFT;
  if (!hangsThere) {
    const Vec2 before = child->Size();
    child->SetAnchors(UPPER_LEFT, UPPER_LEFT);
    child->SetSizeDelta(before);
  }
  const Vec2 now = child->Size(), place = child->AnchoredPosition();
  const bool keepsSize = size < 0;
  if (keepsSize) size = AlongAxis(now, axis);
  if (Differs(size, AlongAxis(now, axis))) child->SetSizeDelta(axis == 0 ? Vec2(size, now.y) : Vec2(now.x, size));

  const Vec2 pivot = child->Layout().pivot;
  Vec2 wanted = place;
  if (axis == 0) wanted.x = distance + size * pivot.x;
  else wanted.y = -(distance + size * (1 - pivot.y));
  if (Differs(wanted.x, place.x) || Differs(wanted.y, place.y)) child->SetAnchoredPosition(wanted);
}

// ---- LineLayout

LayoutSizes LineLayout::SizesOf(const Object* child, int axis) const {
  LayoutSizes sizes;
  if (Controls(axis)) sizes = LayoutSizes::Of(child, axis);
  else sizes.min = sizes.preferred = AlongAxis(child->Size(), axis);
  const bool expands = axis == 0 ? expandWidth : expandHeight;
  if (expands) sizes.flexible = std::max(sizes.flexible, 1.0f);
  return sizes;
}

LayoutSizes LineLayout::Total(int axis) const {
  const bool isAlong = axis == MainAxis();
  auto take = [isAlong](float& total, float part) { total = isAlong ? total + part : std::max(total, part); };
  LayoutSizes total;
  int count = 0;
  EachMember(object, [&](Object* child) {
    const LayoutSizes sizes = SizesOf(child, axis);
    take(total.min, sizes.min);
    take(total.preferred, sizes.preferred);
    take(total.flexible, sizes.flexible);
    count++;
  });
  const float gaps = isAlong && count > 1 ? spacing * float(count - 1) : 0;
  total.min += Padding(axis) + gaps;
  total.preferred += Padding(axis) + gaps;
  return total;
}

void LineLayout::Arrange(int axis) {
  std::vector<Object*> members = Members();
  if (reverse) std::reverse(members.begin(), members.end());
  if (axis == MainAxis()) ArrangeAlong(axis, members);
  else ArrangeAcross(axis, members);
}

void LineLayout::ArrangeAcross(int axis, const std::vector<Object*>& members) {
  const float room = AlongAxis(object->Size(), axis) - Padding(axis);
  for (Object* child : members) {
    if (!Controls(axis)) {
      Put(child, axis, StartOf(axis, AlongAxis(child->Size(), axis)), KEEPS_SIZE);
      continue;
    }
    const LayoutSizes sizes = SizesOf(child, axis);
    const float largest = sizes.flexible > 0 ? std::max(room, sizes.min) : sizes.preferred;
    const float size = Clamp(room, sizes.min, largest);
    Put(child, axis, StartOf(axis, size), size);
  }
}

void LineLayout::ArrangeAlong(int axis, const std::vector<Object*>& members) {
  const LayoutSizes total = Total(axis);
  const float size = AlongAxis(object->Size(), axis);
  // With too little room all children give in alike, down to their least sizes. `granted` is the part that they keep of what
  // they would like to have beyond those.
  const float granted = total.preferred > total.min ? Clamp01((size - total.min) / (total.preferred - total.min)) : 1;
  // With too much room, those who want it share it.
  const bool isRoomShared = size > total.preferred && total.flexible > 0;
  const float roomPerShare = isRoomShared ? (size - total.preferred) / total.flexible : 0;
  const float contentSize = Clamp(size, total.min, total.preferred) - Padding(axis);

  float place = isRoomShared ? PaddingBefore(axis) : StartOf(axis, contentSize);
  for (Object* child : members) {
    const LayoutSizes sizes = SizesOf(child, axis);
    const float given = Lerp(sizes.min, sizes.preferred, granted) + roomPerShare * sizes.flexible;
    // A child that keeps its size stands in its share of the room as the group is aligned.
    if (Controls(axis)) Put(child, axis, place, given);
    else Put(child, axis, place + (given - sizes.preferred) * Alignment(axis), KEEPS_SIZE);
    place += given + spacing;
  }
}

// ---- GridLayout

// How many cells have room beside each other.
int GridLayout::CountThatFits(int axis) const {
  constexpr float ROUNDING = 0.001f;
  const float step = AlongAxis(cellSize + spacing, axis);
  if (step <= 0) return INT32_MAX;
  const float room = AlongAxis(object->Size(), axis) - Padding(axis) + AlongAxis(spacing, axis) + ROUNDING;
  return std::max(1, int(room / step));
}

Int2 GridLayout::Cells(int count) const {
  count = std::max(count, 1);
  const bool isFlexible = constraint == eGridConstraint::Flexible;
  const bool areColumnsGiven = isFlexible ? !columnsFirst : constraint == eGridConstraint::FixedColumnCount;
  int given = isFlexible ? CountThatFits(areColumnsGiven ? 0 : 1) : std::max(constraintCount, 1);
  given = std::min(given, count);
  const int others = (count + given - 1) / given;  // as many as it takes
  return areColumnsGiven ? Int2{given, others} : Int2{others, given};
}

float GridLayout::MinSize(int axis) const {
  const bool canBeNarrow = constraint == eGridConstraint::Flexible && axis == 0;
  return canBeNarrow ? Padding(0) + cellSize.x : PreferredSize(axis);
}

float GridLayout::PreferredSize(int axis) const {
  int count = 0;
  EachMember(object, [&](Object*) { count++; });
  if (count == 0) return Padding(axis);
  Int2 cells = Cells(count);
  const bool isWidthFree = constraint == eGridConstraint::Flexible && axis == 0;
  if (isWidthFree) cells.x = int(std::ceil(std::sqrt(float(count))));  // as many columns as rows
  const int cellsOnAxis = axis == 0 ? cells.x : cells.y;
  return Padding(axis) + float(cellsOnAxis) * AlongAxis(cellSize + spacing, axis) - AlongAxis(spacing, axis);
}

void GridLayout::Arrange(int axis) {
  const std::vector<Object*> members = Members();
  const Int2 cells = Cells(int(members.size()));
  const int cellsOnAxis = axis == 0 ? cells.x : cells.y;
  const float step = AlongAxis(cellSize + spacing, axis);
  const float start = StartOf(axis, float(cellsOnAxis) * step - AlongAxis(spacing, axis));

  // Children fill one line after the other: a column or a row.
  const int lineLength = columnsFirst ? cells.y : cells.x;
  const bool countsLines = (axis == 0) == columnsFirst;  // Along the other axis it counts the places in a line.
  const bool isFromFarEnd = axis == 0 ? int(startCorner) % 2 == 1 : int(startCorner) / 2 == 1;
  for (int i = 0; i < int(members.size()); i++) {
    int cell = countsLines ? i / lineLength : i % lineLength;
    if (isFromFarEnd) cell = cellsOnAxis - 1 - cell;
    Put(members[size_t(i)], axis, start + float(cell) * step, AlongAxis(cellSize, axis));
  }
}
