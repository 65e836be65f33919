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

// ---- Activity and tree. Changes of these decide which components run, so each one ends with LifeCycle::Refresh.

void Object::SetActive(bool active) {
  if (activeSelf == active) return;
  activeSelf = active;
  LifeCycle::Refresh(this);
}

// Sets the placement relative to the parent so that the object is seen in the world as these tell. Object::UpdateWorld does the
// reverse.
static void PlaceInWorld(Object* object, const Affine& placement, float z) {
  const Object* parent = object->Parent();
  const Affine local = parent ? parent->World().Inverse() * placement : placement;
  const Vec2 across = {local.a, local.b};
  const float extraScale = object->ExtraScale();
  const float width = across.Length() / extraScale;
  const float height = width > 0 ? local.Determinant() / (width * extraScale * extraScale) : 0;

  // A mirrored picture could also be one that is turned by 180 degrees and mirrored the other way. It stays mirrored in x, so
  // that its angle stays what it was.
  Vec3 scale = object->LocalScale();
  Vec3 angles = object->LocalAngles();
  const float side = scale.x < 0 ? -1.0f : 1.0f;
  angles.z = AngleOf(across * side);

  // An object that is turned about x or y is squeezed. Its scale is the size that it would have without that. If it is seen
  // from the edge, nothing is left from which its scale could be told, and the scale stays as it is.
  constexpr float SEEN_FROM_EDGE = 1e-3f;
  const float squeezeX = std::cos(angles.y * DEG_TO_RAD);
  const float squeezeY = std::cos(angles.x * DEG_TO_RAD);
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

  LifeCycle::Detach(this);
  parent = newParent;
  Scene* newScene = parent ? parent->scene : Scene::Current();
  LifeCycle::SetTree(this, newScene, parent && parent->isTemplate);
  if (ending || (parent && parent->ending)) LifeCycle::MarkEnding(this);
  std::vector<Object*>& siblings = parent ? parent->children : newScene->roots;
  siblings.push_back(this);
  MarkTreeMoved();

  if (keep == eKeep::WorldPlace) PlaceInWorld(this, worldBefore, worldZBefore);
  LifeCycle::Refresh(this);
}

int Object::SiblingIndex() const {
  const auto& siblings = parent ? parent->children : scene->roots;
  auto found = std::find(siblings.begin(), siblings.end(), this);
  return found == siblings.end() ? 0 : int(found - siblings.begin());
}

void Object::SetSiblingIndex(int index) {
  if (!parent && !scene) return;  // the top of a template
  std::vector<Object*>& siblings = parent ? parent->children : scene->roots;
  const int from = SiblingIndex();
  const int to = Clamp(index, 0, int(siblings.size()) - 1);
  // Those between the two places move by one.
  const auto begin = siblings.begin();
  if (from < to) std::rotate(begin + from, begin + from + 1, begin + to + 1);
  else std::rotate(begin + to, begin + from, begin + from + 1);
}

bool Object::IsChildOf(const Object* other) const {
  for (const Object* at = this; at; at = at->parent)
    if (at == other) return true;
  return false;
}

static Object* FindChild(const Object* parent, std::string_view name) {
  for (Object* child : parent->Children())
    if (child->name == name && !child->Ending()) return child;
  return nullptr;
}

Object* Object::Find(std::string_view path) const {
  const size_t slash = path.find('/');
  const std::string_view first = path.substr(0, slash);
  Object* found = first == ".." ? parent : FindChild(this, first);
  const bool isLast = slash == std::string_view::npos;
  return found && !isLast ? found->Find(path.substr(slash + 1)) : found;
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
  // Only the new one wakes here: others of this object may be in the middle of their own Awake.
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
  const bool wasPlaced = Vec2(localPosition) != Vec2();
  if (wasPlaced) TakeLayoutPosition();  // otherwise the object stands at its anchors
  MarkMoved();
}

LayoutRect* Object::NeedLayout() const {
  if (!layout) throw std::runtime_error("\"" + Path() + "\" has no interface rectangle");
  return layout.get();
}

// The point from which the rectangle's `position` is counted, in the parent's space. If the anchors choose a part of the parent,
// it lies in that part as the pivot does in the object's own rectangle.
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
  if (source) source->followers.push_back(GetHandle());
  MarkMoved();
}
