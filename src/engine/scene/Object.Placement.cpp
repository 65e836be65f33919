// Object.Placement.cpp: where an object is, how it is turned and how large it is: relative to its parent, in the world, and
// in menus by its rectangle.
#include <stdexcept>

#include "engine/core/Log.h"
#include "engine/scene/LifeCycle.h"
#include "engine/scene/ObjectTree.h"

// ---- In the world

// Sets the placement relative to the parent so that the object is seen in the world as these tell. Object::UpdateWorld does
// the reverse.
static void PlaceInWorld(Object* object, const Affine& placement, float z) {
  const Object* parent = object->Parent();
  const Affine local = parent ? parent->World().Inverse() * placement : placement;
  const Vec2 across = {local.a, local.b};
  const float extraScale = object->ExtraScale();
  const float width = across.Length() / extraScale;
  const float height = width > 0 ? local.Determinant() / (width * extraScale * extraScale) : 0;
  Vec3 scale = object->LocalScale();
  Vec3 angles = object->LocalAngles();

  // An object that is turned about x or y is squeezed, and by more than 90 degrees also mirrored.
  const float squeezeX = std::cos(angles.y * DEG_TO_RAD);
  const float squeezeY = std::cos(angles.x * DEG_TO_RAD);
  // A mirrored picture could also be one that is turned by 180 degrees and mirrored the other way. It stays mirrored in x,
  // so that its angle stays what it was.
  const bool isMirrored = scale.x * squeezeX < 0;
  const float side = isMirrored ? -1.0f : 1.0f;
  angles.z = AngleOf(across * side);

  // The scale is the size that the object would have without being squeezed. If it is seen from the edge, nothing is left
  // from which its scale could be told, and the scale stays as it is.
  constexpr float SEEN_FROM_EDGE = 1e-3f;
  if (std::abs(squeezeX) > SEEN_FROM_EDGE) scale.x = side * width / squeezeX;
  if (std::abs(squeezeY) > SEEN_FROM_EDGE) scale.y = side * height / squeezeY;

  object->SetLocalAngles(angles);
  object->SetLocalScale(scale);
  object->SetLocalPosition({local.x, local.y, z - (parent ? parent->Position().z : 0)});
}

void Object::SetParent(Object* newParent, eKeep keep) {
  if (newParent == parent) return;
  if (newParent && newParent->IsChildOf(this)) {
    Log::Error("\"" + Path() + "\" can't move into its own part \"" + newParent->Path() + "\"");
    return;
  }
  const Affine worldBefore = World();
  const float worldZBefore = worldZ;

  ObjectTree::Leave(this);
  ObjectTree::Join(this, newParent);
  MarkTreeMoved();

  if (keep == eKeep::WorldPlace) PlaceInWorld(this, worldBefore, worldZBefore);
  LifeCycle::Refresh(this);
}

void Object::MarkTreeMoved() const {
  moved = true;
  if (collider) movedColliders.push_back(collider);
  for (const Object* child : children) child->MarkMoved();
  for (Handle follower : followers)
    if (auto* object = static_cast<Object*>(RefTable::Find(follower))) object->MarkMoved();
}

void Object::UpdateWorld() const {
  if (layout && layout->root) {
    world = layout->root->RootWorld(worldZ);
    moved = false;
    return;
  }
  const Vec3 position = LocalPosition();
  Affine local{localScale.x * extraScale, 0, 0, localScale.y * extraScale, position.x, position.y};
  if (localAngles.y != 0) local.a *= std::cos(localAngles.y * DEG_TO_RAD);
  if (localAngles.x != 0) local.d *= std::cos(localAngles.x * DEG_TO_RAD);
  if (localAngles.z != 0) {
    const Vec2 turn = Direction(localAngles.z);
    local = {local.a * turn.x, local.a * turn.y, -local.d * turn.y, local.d * turn.x, position.x, position.y};
  }
  if (parent) {
    world = parent->World() * local;
    worldZ = parent->worldZ + position.z;
  } else {
    world = local;
    worldZ = position.z;
  }
  moved = false;
}

void Object::SetPosition(Vec3 position) {
  if (!parent) {
    SetLocalPosition(position);
    return;
  }
  Vec2 local = parent->ToLocal(position);
  SetLocalPosition({local.x, local.y, position.z - parent->worldZ});
}

float Object::Angle() const {
  float angle = 0;
  const Object* at = this;
  for (; at && !(at->layout && at->layout->root); at = at->parent) angle += at->localAngles.z;
  if (at) angle += AngleOf({at->World().a, at->World().b});
  return DeltaAngle(0, angle);
}

void Object::SetAngle(float degrees) { SetLocalAngle(degrees - (parent ? parent->Angle() : 0)); }

Vec2 Object::Scale() const {
  Vec2 scale = {1, 1};
  const Object* at = this;
  for (; at && !(at->layout && at->layout->root); at = at->parent) scale = scale * Vec2(at->localScale) * at->extraScale;
  if (!at) return scale;
  const Affine& canvas = at->World();
  return scale * Vec2(Vec2(canvas.a, canvas.b).Length(), Vec2(canvas.c, canvas.d).Length());
}

// ---- Interface rectangle

void Object::MakeRect() {
  if (layout) return;
  layout = std::make_unique<LayoutRect>();
  const bool wasPlaced = Vec2(localPosition) != Vec2();
  if (wasPlaced) TakeLayoutPosition();  // otherwise the object stands at its anchors
  MarkMoved();
}

LayoutRect* Object::NeedLayout() const {
  if (!layout) throw std::runtime_error("\"" + Path() + "\" has no interface rectangle");
  return layout.get();
}

// The point from which the rectangle's `position` is counted, in the parent's space. If the anchors choose a part of the
// parent, it lies in that part as the pivot does in the object's own rectangle.
Vec2 Object::AnchorPoint() const {
  if (!parent || !parent->layout) return {};
  const Vec2 anchor = layout->anchorMin + (layout->anchorMax - layout->anchorMin) * layout->pivot;
  return (anchor - parent->layout->pivot) * parent->Size();
}

// Between the rectangle's position and that of the object, for LocalPosition and SetLocalPosition.
Vec3 Object::LayoutPosition() const { return {AnchorPoint() + layout->position, localPosition.z}; }
void Object::TakeLayoutPosition() { layout->position = Vec2(localPosition) - AnchorPoint(); }

void Object::SetAnchors(Vec2 min, Vec2 max) {
  NeedLayout();
  layout->anchorMin = min;
  layout->anchorMax = max;
  MarkMoved();
}

void Object::SetPivot(Vec2 pivot) {
  NeedLayout()->pivot = pivot;
  MarkMoved();
}

void Object::SetAnchoredPosition(Vec2 position) {
  NeedLayout()->position = position;
  MarkMoved();
}

void Object::SetSizeDelta(Vec2 size) {
  NeedLayout()->sizeDelta = size;
  MarkMoved();
}

Vec2 Object::Size() const {
  const LayoutRect& rect = *NeedLayout();
  if (rect.root) return rect.root->RootSize();
  const bool growsWithParent = rect.anchorMin != rect.anchorMax && parent && parent->layout;
  if (!growsWithParent) return rect.sizeDelta;
  return parent->Size() * (rect.anchorMax - rect.anchorMin) + rect.sizeDelta;
}

void Object::SetSize(Vec2 size) { SetSizeDelta(SizeDelta() + size - Size()); }

Vec2 Object::OffsetMin() const {
  const LayoutRect& rect = *NeedLayout();
  return rect.position - rect.sizeDelta * rect.pivot;
}

Vec2 Object::OffsetMax() const {
  const LayoutRect& rect = *NeedLayout();
  return rect.position + rect.sizeDelta * (Vec2(1, 1) - rect.pivot);
}

void Object::SetOffsets(Vec2 min, Vec2 max) {
  LayoutRect& rect = *NeedLayout();
  rect.sizeDelta = max - min;
  rect.position = min + rect.sizeDelta * rect.pivot;
  MarkMoved();
}

Rect Object::LocalRect() const {
  Vec2 size = Size();
  Vec2 corner = -(layout->pivot * size);
  return {corner.x, corner.y, size.x, size.y};
}

Rect Object::WorldBounds() const {
  Rect rect = LocalRect();
  const Affine& place = World();
  const Vec2 corners[] = {place.Apply(rect.Min()), place.Apply({rect.Right(), rect.y}), place.Apply(rect.Max()),
                          place.Apply({rect.x, rect.Top()})};
  Vec2 low = corners[0], high = corners[0];
  for (Vec2 corner : corners) {
    low = {std::min(low.x, corner.x), std::min(low.y, corner.y)};
    high = {std::max(high.x, corner.x), std::max(high.y, corner.y)};
  }
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

void Object::SetRoot(const RootPlacement* root, Object* source) {
  NeedLayout()->root = root;
  if (source) {
    std::erase_if(source->followers, [this](Handle each) { return each == GetHandle() || !RefTable::Find(each); });
    source->followers.push_back(GetHandle());
  }
  MarkMoved();
}
