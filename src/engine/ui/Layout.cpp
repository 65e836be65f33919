#include "engine/ui/Layout.h"

#include "engine/screen/Fingerprint.h"

ENUM_NAMES(eFit)
ENUM_NAMES(eAlign)
FIELDS_OF(LayoutElement, ignoreLayout, minWidth, minHeight, preferredWidth, preferredHeight, flexibleWidth, flexibleHeight,
          priority)
FIELDS_OF(SizeFitter, horizontal, vertical)
FIELDS_OF(LayoutGroup, padding, childAlignment)
FIELDS_OF(LineLayout, spacing, controlWidth, controlHeight, expandWidth, expandHeight, reverse)
FIELDS_OF(HorizontalLayout)
FIELDS_OF(VerticalLayout)

namespace {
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

// ---- SizeFitter

eFit SizeFitter::FitOf(eAxis axis) const {
  auto* group = object->Parent() ? object->Parent()->Get<LayoutGroup>() : nullptr;
  const bool isSizedByGroup = group && group->Running() && group->Controls(axis) && LayoutGroup::IsMember(object);
  if (isSizedByGroup) return eFit::Unconstrained;
  return axis == eAxis::Horizontal ? horizontal : vertical;
}

float SizeFitter::WantedSize(eAxis axis, eFit fit) const {
  const LayoutSizes sizes = LayoutSizes::Of(object, axis);
  return fit == eFit::MinSize ? sizes.min : sizes.preferred;
}

void SizeFitter::Arrange(eAxis axis) {
  const eFit fit = FitOf(axis);
  if (fit == eFit::Unconstrained) return;
  const float size = WantedSize(axis, fit);
  if (!Differs(size, AlongAxis(object->Size(), axis))) return;
  if (axis == eAxis::Horizontal) object->SetWidth(size);
  else object->SetHeight(size);
}

uint64_t SizeFitter::Signature(eAxis axis) const {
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

int LayoutGroup::MemberCount() const {
  int count = 0;
  EachMember(object, [&](Object*) { count++; });
  return count;
}

// A number for the plain fields of a component, whatever they are.
static uint64_t NumberOfFields(const Component* component) {
  uint64_t number = 1;
  for (const FieldInfo& field : component->Type().fields) {
    const void* value = field.In(static_cast<const void*>(component));
    if (field.type->canCopyBytes) number = Fingerprint::Add(number, value, field.type->size);
  }
  return number;
}

uint64_t LayoutGroup::Signature(eAxis axis) const {
  uint64_t signature = Add(NumberOfFields(this), object->Size());
  const bool setsSizes = Controls(axis);
  EachMember(object, [&](Object* child) {
    signature = Add(signature, child->GetHandle());
    signature = Add(signature, AlongAxis(child->Size(), axis));
    signature = Add(signature, AlongAxis(child->Layout().pivot, axis));
    if (setsSizes) signature = Add(signature, LayoutSizes::Of(child, axis));
  });
  return signature;
}

float LayoutGroup::StartOf(eAxis axis, float contentSize) const {
  const float room = AlongAxis(object->Size(), axis) - Padding(axis) - contentSize;
  return PaddingBefore(axis) + room * Alignment(axis);
}

void LayoutGroup::Put(Object* child, eAxis axis, float distance, float size) {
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
  if (Differs(size, AlongAxis(now, axis))) {
    Vec2 wantedSize = now;
    AlongAxis(wantedSize, axis) = size;
    child->SetSizeDelta(wantedSize);
  }

  const Vec2 pivot = child->Layout().pivot;
  Vec2 wanted = place;
  if (axis == eAxis::Horizontal) wanted.x = distance + size * pivot.x;
  else wanted.y = -(distance + size * (1 - pivot.y));
  if (Differs(wanted.x, place.x) || Differs(wanted.y, place.y)) child->SetAnchoredPosition(wanted);
}

// ---- LineLayout

LayoutSizes LineLayout::SizesOf(const Object* child, eAxis axis) const {
  LayoutSizes sizes;
  if (Controls(axis)) sizes = LayoutSizes::Of(child, axis);
  else sizes.min = sizes.preferred = AlongAxis(child->Size(), axis);
  const bool expands = axis == eAxis::Horizontal ? expandWidth : expandHeight;
  if (expands) sizes.flexible = std::max(sizes.flexible, 1.0f);
  return sizes;
}

LayoutSizes LineLayout::Total(eAxis axis) const {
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

void LineLayout::Arrange(eAxis axis) {
  std::vector<Object*> members = Members();
  if (reverse) std::reverse(members.begin(), members.end());
  if (axis == MainAxis()) ArrangeAlong(axis, members);
  else ArrangeAcross(axis, members);
}

void LineLayout::ArrangeAcross(eAxis axis, const std::vector<Object*>& members) {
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

void LineLayout::ArrangeAlong(eAxis axis, const std::vector<Object*>& members) {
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
