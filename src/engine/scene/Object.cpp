#include "engine/scene/Object.h"

#include "engine/core/Log.h"
#include "engine/scene/LifeCycle.h"
#include "engine/scene/Scene.h"

Object* Object::Create(std::string name, Object* parent) {
  auto* object = new Object();
  object->name = std::move(name);
  if (parent) {
    object->isTemplate = parent->isTemplate;
    object->scene = parent->scene;
    object->parent = parent;
    parent->children.push_back(object);
  } else {
    object->scene = Scene::Current();
    object->scene->roots.push_back(object);
  }
  LifeCycle::Refresh(object);
  return object;
}

Object* Object::CreateRect(std::string name, Object* parent) {
  Object* object = Create(std::move(name), parent);
  object->MakeRect();
  return object;
}

Object* Object::CreateTemplate(std::string name) {
  auto* object = new Object();
  object->name = std::move(name);
  object->isTemplate = true;
  return object;
}

Object::~Object() = default;

// ---- Activity and tree

void Object::SetActive(bool active) {
  if (activeSelf == active) return;
  activeSelf = active;
  LifeCycle::Refresh(this);
}

void Object::SetParent(Object* to, bool keepWorld) {
  if (to == parent) return;
  if (to && to->IsChildOf(this)) {
    Log::Error("\"" + Path() + "\" can't move into its own part \"" + to->Path() + "\"");
    return;
  }
  Affine before = World();
  float beforeZ = worldZ;
  LifeCycle::Detach(this);
  parent = to;
  Scene* home = to ? to->scene : Scene::Current();
  LifeCycle::SetTree(this, home, to && to->isTemplate);
  if (ending || (to && to->ending)) LifeCycle::MarkEnding(this);
  (to ? to->children : home->roots).push_back(this);
  moved = false;
  MarkTreeMoved();

  if (keepWorld) {
    Affine local = to ? to->World().Inverse() * before : before;
    Vec2 across = {local.a, local.b};
    float squeezeX = std::cos(localAngles.y * DEG_TO_RAD), squeezeY = std::cos(localAngles.x * DEG_TO_RAD);
    float width = across.Length() / extraScale;
    float height = width > 0 ? local.Determinant() / (width * extraScale * extraScale) : 0;
    // A mirrored picture keeps its mirroring in x, so that its angle stays what it was.
    float side = localScale.x < 0 ? -1.0f : 1.0f;
    localAngles.z = AngleOf(across * side);
    if (std::abs(squeezeX) > 1e-3f) localScale.x = side * width / squeezeX;
    if (std::abs(squeezeY) > 1e-3f) localScale.y = side * height / squeezeY;
    SetLocalPosition({local.x, local.y, beforeZ - (to ? to->worldZ : 0)});
  }
  LifeCycle::Refresh(this);
}

int Object::SiblingIndex() const {
  const auto& siblings = parent ? parent->children : scene->roots;
  auto found = std::find(siblings.begin(), siblings.end(), this);
  return found == siblings.end() ? 0 : int(found - siblings.begin());
}

void Object::SetSiblingIndex(int index) {
  if (!parent && !scene) return;
  auto& siblings = parent ? parent->children : scene->roots;
  int last = int(siblings.size()) - 1;
  int from = SiblingIndex(), to = Clamp(index, 0, last);
  auto begin = siblings.begin();
  if (from < to) std::rotate(begin + from, begin + from + 1, begin + to + 1);
  else std::rotate(begin + to, begin + from, begin + from + 1);
}

bool Object::IsChildOf(const Object* other) const {
  for (const Object* at = this; at; at = at->parent)
    if (at == other) return true;
  return false;
}

Object* Object::Find(std::string_view path) const {
  size_t slash = path.find('/');
  std::string_view first = path.substr(0, slash);
  Object* found = nullptr;
  if (first == "..") {
    found = parent;
  } else {
    for (Object* child : children)
      if (child->name == first && !child->ending) {
        found = child;
        break;
      }
  }
  if (!found || slash == std::string_view::npos) return found;
  return found->Find(path.substr(slash + 1));
}

Object* Object::FindDeep(std::string_view wanted) const {
  for (Object* child : children) {
    if (child->name == wanted && !child->ending) return child;
    if (Object* found = child->FindDeep(wanted)) return found;
  }
  return nullptr;
}

std::string Object::Path() const { return parent ? parent->Path() + "/" + name : name; }

Component* Object::AddByType(const TypeInfo& type) {
  if (!type.createComponent) throw std::runtime_error(type.name + " can't be added: it is not a complete component");
  Component* component = type.createComponent();
  LifeCycle::Attach(component, this, type);
  // Only this one: others may be in the middle of their Awake.
  if (activeInTree) LifeCycle::Wake({component});
  return component;
}

// ---- Placement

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
  Vec3 at = LocalPosition();
  Affine local{localScale.x * extraScale, 0, 0, localScale.y * extraScale, at.x, at.y};
  if (localAngles.y != 0) local.a *= std::cos(localAngles.y * DEG_TO_RAD);
  if (localAngles.x != 0) local.d *= std::cos(localAngles.x * DEG_TO_RAD);
  if (localAngles.z != 0) {
    Vec2 turn = Direction(localAngles.z);
    local = {local.a * turn.x, local.a * turn.y, -local.d * turn.y, local.d * turn.x, at.x, at.y};
  }
  if (parent) {
    world = parent->World() * local;
    worldZ = parent->worldZ + at.z;
  } else {
    world = local;
    worldZ = at.z;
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
  for (const Object* at = this; at; at = at->parent) angle += at->localAngles.z;
  return DeltaAngle(0, angle);
}

void Object::SetAngle(float degrees) { SetLocalAngle(degrees - (parent ? parent->Angle() : 0)); }

Vec2 Object::Scale() const {
  Vec2 scale = {1, 1};
  for (const Object* at = this; at; at = at->parent) {
    if (at->layout && at->layout->root) {
      const Affine& root = at->World();
      return scale * Vec2(root.a, root.d);
    }
    scale = scale * Vec2(at->localScale) * at->extraScale;
  }
  return scale;
}

// ---- Interface rectangle

void Object::MakeRect() {
  if (layout) return;
  layout = std::make_unique<LayoutRect>();
  // One that has not been placed yet stands at its anchors, whatever the parent's pivot.
  if (Vec2(localPosition) != Vec2()) TakeLayoutPosition();
  MarkMoved();
}

LayoutRect* Object::NeedLayout() const {
  if (!layout) throw std::runtime_error("\"" + Path() + "\" has no interface rectangle");
  return layout.get();
}

// The middle of the anchors, as the pivot divides them, in the parent's space.
Vec2 Object::AnchorPoint() const {
  if (!parent || !parent->layout) return {};
  Vec2 size = parent->Size();
  Vec2 anchor = layout->anchorMin + (layout->anchorMax - layout->anchorMin) * layout->pivot;
  return (anchor - parent->layout->pivot) * size;
}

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
  if (rect.anchorMin == rect.anchorMax || !parent || !parent->layout) return rect.sizeDelta;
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
  Vec2 corners[] = {place.Apply(rect.Min()), place.Apply({rect.Right(), rect.y}), place.Apply(rect.Max()),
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
  if (source) source->followers.push_back(GetHandle());
  MarkMoved();
}
