/*
 * Turns a name into a way to read and write numbers or a sprite. The constructor tries the fixed
 * names of objects first, then paths with a dot, then color, alpha and sprite, and keeps a handle
 * to the owner with the one way that fits. Get, Set and the sprite functions look the owner up
 * through that handle at each call, so it may go away between two calls. CountOf and Exists work
 * from the name and the type info alone, without an object.
 */
#include "engine/animation/ClipProperty.h"

#include <cassert>

#include "engine/animation/ObjectProperties.h"
#include "engine/pictures/Sprite.h"

namespace {
struct NamedProperty {
  std::string_view name;
  const TweenProperty* property;
  // On an object without a rectangle the constructor then finds nothing.
  bool needsRectangle = false;
};
constexpr NamedProperty OF_OBJECTS[] = {
    {"pos", &ObjectProperties::PLACE},           {"x", &ObjectProperties::PLACE_X},       {"y", &ObjectProperties::PLACE_Y},
    {"z", &ObjectProperties::LOCAL_Z},           {"angle", &ObjectProperties::ANGLE},     {"angleX", &ObjectProperties::ANGLE_X},
    {"angleY", &ObjectProperties::ANGLE_Y},      {"scale", &ObjectProperties::SCALE_XY},  {"scaleX", &ObjectProperties::SCALE_X},
    {"scaleY", &ObjectProperties::SCALE_Y},      {"size", &ObjectProperties::SIZE, true}, {"width", &ObjectProperties::WIDTH, true},
    {"height", &ObjectProperties::HEIGHT, true}, {"active", &ObjectProperties::ACTIVE},
};

const NamedProperty* FindOfObjects(std::string_view name) {
  const auto found = std::ranges::find(OF_OBJECTS, name, &NamedProperty::name);
  return found == std::end(OF_OBJECTS) ? nullptr : found;
}

// ---- Fields of components

bool IsPath(std::string_view name) { return name.find('.') != std::string_view::npos; }

struct FoundField {
  const Component* component = nullptr;
  const FieldInfo* field = nullptr;
  explicit operator bool() const { return field != nullptr; }
};

// The first component that has a field with this name and kind.
FoundField FindByName(const Object* object, std::string_view name, eKind kind) {
  for (const Component* component : object->Components()) {
    const FieldInfo* field = component->Type().FindField(name);
    // A field with the right name but another kind is passed over, and the next component gets its
    // turn.
    if (field && field->type->kind == kind) return {component, field};
  }
  return {};
}

// By a path as Component.field. None if the field has no numbers.
FoundField FindByPath(const Object* object, std::string_view path) {
  // Splits at the first dot: in "Panel.fade" it is at 5, so the type is Panel and the field fade.
  const size_t dot = path.find('.');
  const TypeInfo* type = TypeInfo::Find(path.substr(0, dot));
  if (!type) return {};
  for (const Component* component : object->Components()) {
    if (!component->Type().Is(*type)) continue;
    const FieldInfo* field = component->Type().FindField(path.substr(dot + 1));
    const bool hasNumbers = field && NumberField::CountIn(*field->type) > 0;
    // The first component of this type decides. If its field is missing or has no numbers, later
    // ones are not tried.
    return hasNumbers ? FoundField{component, field} : FoundField();
  }
  return {};
}
}  // namespace

ClipProperty::ClipProperty(Object* object, std::string_view name) {
  if (const NamedProperty* found = FindOfObjects(name)) {
    // The name counts as taken even if the rectangle is missing: no component is searched for a
    // field called "width" instead.
    const bool hasIt = object->HasRect() || !found->needsRectangle;
    if (hasIt) UseObject(object, *found->property);
  } else if (IsPath(name)) {
    if (const FoundField found = FindByPath(object, name)) UseField(found.component, NumberField(*found.field));
  } else if (name == "color") {
    if (const FoundField found = FindByName(object, name, eKind::Color)) UseField(found.component, NumberField(*found.field));
  } else if (name == "alpha") {
    // What has no alpha of its own has that of its color.
    const FoundField alpha = FindByName(object, name, eKind::Float);
    // Searched only if there is no alpha, so at most one of the next two lines takes effect.
    const FoundField color = alpha ? FoundField() : FindByName(object, "color", eKind::Color);
    if (alpha) UseField(alpha.component, NumberField(*alpha.field));
    if (color) UseField(color.component, NumberField::AlphaOf(*color.field));
  } else if (name == "sprite") {
    if (const FoundField found = FindByName(object, name, eKind::Resource)) {
      // The count stays 0, which keeps sprites apart from everything that has numbers.
      owner = found.component->GetHandle();
      sprite = found.field;
    }
  }
}

void ClipProperty::UseObject(Object* object, const TweenProperty& property) {
  owner = object->GetHandle();
  ofObject = &property;
  count = property.count;
}

void ClipProperty::UseField(const Component* component, const NumberField& found) {
  owner = component->GetHandle();
  field = found;
  count = found.Count();
}

// CountOf gives 0 for a sprite, so its name is asked for separately.
bool ClipProperty::Exists(std::string_view name) { return name == "sprite" || CountOf(name) > 0; }

int ClipProperty::CountOf(std::string_view name) {
  // A rectangle isn't asked for here: "size" has its count although some objects will turn it
  // down.
  if (const NamedProperty* found = FindOfObjects(name)) return found->property->count;
  if (name == "color") return 4;
  if (name == "alpha") return 1;
  if (!IsPath(name)) return 0;
  const size_t dot = name.find('.');
  const TypeInfo* component = TypeInfo::Find(name.substr(0, dot));
  const FieldInfo* found = component ? component->FindField(name.substr(dot + 1)) : nullptr;
  return found ? NumberField::CountIn(*found->type) : 0;
}

// ---- Values

void ClipProperty::Get(float* numbers) const {
  assert(*this && !sprite);
  Tracked* target = RefTable::Find(owner);
  // Without `ofObject` the owner was set by UseField and is a component, which the cast relies on.
  if (!ofObject) return field.Get(static_cast<const Component*>(target), numbers);
  // Properties of objects work with doubles and fields with floats, so the numbers go through this
  // buffer. A property can't have more than four of them.
  double exact[4];
  ofObject->get(target, exact);
  for (int i = 0; i < count; i++) numbers[i] = float(exact[i]);
}

void ClipProperty::Set(const float* numbers) const {
  assert(*this && !sprite);
  Tracked* target = RefTable::Find(owner);
  if (!ofObject) return field.Set(static_cast<Component*>(target), numbers);
  double exact[4];
  for (int i = 0; i < count; i++) exact[i] = double(numbers[i]);
  ofObject->set(target, exact);
}

void ClipProperty::SetSprite(const Res<Sprite>& newSprite) const {
  assert(*this && sprite);
  // The field is written through its type info, at the place that In gives for this component.
  sprite->type->setResource(sprite->In(static_cast<Component*>(RefTable::Find(owner))), newSprite.Shared());
}

Res<Sprite> ClipProperty::GetSprite() const {
  assert(*this && sprite);
  return *static_cast<const Res<Sprite>*>(sprite->In(static_cast<const Component*>(RefTable::Find(owner))));
}
