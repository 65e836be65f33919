#include "engine/animation/ClipProperty.h"

#include "engine/render/Sprite.h"

ENUM_NAMES(eClipProperty)

namespace {
// ---- Numbers in fields of any type

int NumbersIn(const ValueType& type) {
  switch (type.kind) {
    case eKind::Bool:
    case eKind::Int:
    case eKind::Unsigned:
    case eKind::Float:
    case eKind::Enum: return 1;
    case eKind::Vec2: return 2;
    case eKind::Vec3: return 3;
    case eKind::Vec4:
    case eKind::Color:
    case eKind::Rect: return 4;
    default: return 0;
  }
}

// Calls `use` with the field as a reference to its own type. Only for fields with a single number.
template <class F>
void UseNumber(const ValueType& type, void* field, F&& use) {
  if (type.kind == eKind::Bool) return use(*static_cast<bool*>(field));
  if (type.kind == eKind::Float && type.size == 4) return use(*static_cast<float*>(field));
  if (type.kind == eKind::Float) return use(*static_cast<double*>(field));
  // Whole numbers and enumerations
  if (type.size == 1) return use(*static_cast<int8_t*>(field));
  if (type.size == 2) return use(*static_cast<int16_t*>(field));
  if (type.size == 4) return use(*static_cast<int32_t*>(field));
  use(*static_cast<int64_t*>(field));
}

template <class T>
void Store(T& number, float value) {
  if constexpr (std::is_same_v<T, bool>) number = value > 0.5f;
  else if constexpr (std::is_integral_v<T>) number = T(std::llround(value));
  else number = T(value);
}

// ---- Finding fields

struct FoundField {
  Component* component = nullptr;
  const FieldInfo* field = nullptr;
};

// The first component that has a field with this name and kind.
FoundField FindByName(const Object* object, std::string_view name, eKind kind) {
  for (Component* component : object->Components()) {
    const FieldInfo* field = component->Type().FindField(name);
    if (field && field->type->kind == kind) return {component, field};
  }
  return {};
}

// By a path as Component.field.
FoundField FindByPath(const Object* object, std::string_view path) {
  const size_t dot = path.find('.');
  const TypeInfo* type = TypeInfo::Find(path.substr(0, dot));
  if (!type) return {};
  for (Component* component : object->Components())
    if (component->Type().Is(*type)) return {component, component->Type().FindField(path.substr(dot + 1))};
  return {};
}

// Interface objects are placed by their anchored position, and others by their local one.
Vec2 PlaceOf(const Object* object) { return object->HasRect() ? object->AnchoredPosition() : Vec2(object->LocalPosition()); }

void SetPlace(Object* object, Vec2 place) {
  if (object->HasRect()) object->SetAnchoredPosition(place);
  else object->SetLocalPosition({place, object->LocalPosition().z});
}
}  // namespace

ClipProperty::ClipProperty(Object* object, std::string_view name) {
  const bool isPath = name.find('.') != std::string_view::npos;
  kind = isPath ? eClipProperty::Field : Parse<eClipProperty>(name).value_or(eClipProperty::Field);
  if (IsOfObject()) FindOnObject(object);
  else FindField(object, name);
}

bool ClipProperty::Exists(std::string_view name) {
  const size_t dot = name.find('.');
  const bool isPath = dot != std::string_view::npos;
  if (!isPath) return Parse<eClipProperty>(name).has_value() && name != "Field";
  const TypeInfo* component = TypeInfo::Find(name.substr(0, dot));
  const FieldInfo* field = component ? component->FindField(name.substr(dot + 1)) : nullptr;
  return field && NumbersIn(*field->type) > 0;
}

void ClipProperty::FindOnObject(Object* object) {
  const bool isSize = kind == eClipProperty::size || kind == eClipProperty::width || kind == eClipProperty::height;
  if (isSize && !object->HasRect()) return;
  const bool hasTwoNumbers = kind == eClipProperty::pos || kind == eClipProperty::scale || kind == eClipProperty::size;
  count = hasTwoNumbers ? 2 : 1;
  owner = object->GetHandle();
}

void ClipProperty::FindField(const Object* object, std::string_view name) {
  FoundField found;
  if (kind == eClipProperty::color) found = FindByName(object, "color", eKind::Color);
  if (kind == eClipProperty::sprite) found = FindByName(object, "sprite", eKind::Resource);
  if (kind == eClipProperty::alpha) found = FindByName(object, "alpha", eKind::Float);
  if (kind == eClipProperty::Field && name.find('.') != std::string_view::npos) {
    found = FindByPath(object, name);
    const bool canBeSet = found.field && NumbersIn(*found.field->type) > 0;
    if (!canBeSet) return;
  }
  if (found.field) return UseField(found.component, *found.field);
  if (kind != eClipProperty::alpha) return;

  // What has no alpha of its own has that of its color.
  found = FindByName(object, "color", eKind::Color);
  if (!found.field) return;
  UseField(found.component, *found.field);
  offset += offsetof(Color, a);
  type = &TypeOf<float>();
  count = 1;
}

void ClipProperty::UseField(Component* component, const FieldInfo& field) {
  owner = component->GetHandle();
  offset = field.offset;
  type = field.type;
  count = uint8_t(NumbersIn(*type));
}

void* ClipProperty::FieldOfOwner() const {
  auto* component = static_cast<Component*>(RefTable::Find(owner));
  return reinterpret_cast<char*>(component) + offset;
}

// ---- Numbers

void ClipProperty::Get(float* numbers) const {
  if (!IsOfObject()) {
    if (count == 1) UseNumber(*type, FieldOfOwner(), [numbers](const auto& number) { *numbers = float(number); });
    if (count > 1) std::memcpy(numbers, FieldOfOwner(), type->size);
    return;
  }
  const auto* object = static_cast<const Object*>(RefTable::Find(owner));
  auto getBoth = [numbers](Vec2 value) {
    numbers[0] = value.x;
    numbers[1] = value.y;
  };
  switch (kind) {
    case eClipProperty::pos: return getBoth(PlaceOf(object));
    case eClipProperty::scale: return getBoth(object->LocalScale());
    case eClipProperty::size: return getBoth(object->Size());
    case eClipProperty::x: *numbers = PlaceOf(object).x; return;
    case eClipProperty::y: *numbers = PlaceOf(object).y; return;
    case eClipProperty::z: *numbers = object->LocalPosition().z; return;
    case eClipProperty::angle: *numbers = object->LocalAngle(); return;
    case eClipProperty::angleX: *numbers = object->LocalAngles().x; return;
    case eClipProperty::angleY: *numbers = object->LocalAngles().y; return;
    case eClipProperty::scaleX: *numbers = object->LocalScale().x; return;
    case eClipProperty::scaleY: *numbers = object->LocalScale().y; return;
    case eClipProperty::width: *numbers = object->Size().x; return;
    case eClipProperty::height: *numbers = object->Size().y; return;
    case eClipProperty::active: *numbers = object->ActiveSelf(); return;
    default: return;
  }
}

void ClipProperty::Set(const float* numbers) const {
  if (!IsOfObject()) {
    if (count == 1) UseNumber(*type, FieldOfOwner(), [numbers](auto& number) { Store(number, *numbers); });
    if (count > 1) std::memcpy(FieldOfOwner(), numbers, type->size);
    return;
  }
  auto* object = static_cast<Object*>(RefTable::Find(owner));
  const float number = *numbers;
  const Vec3 angles = object->LocalAngles(), scale = object->LocalScale();
  switch (kind) {
    case eClipProperty::pos: return SetPlace(object, {numbers[0], numbers[1]});
    case eClipProperty::x: return SetPlace(object, {number, PlaceOf(object).y});
    case eClipProperty::y: return SetPlace(object, {PlaceOf(object).x, number});
    case eClipProperty::z: return object->SetLocalPosition({Vec2(object->LocalPosition()), number});
    case eClipProperty::angle: return object->SetLocalAngle(number);
    case eClipProperty::angleX: return object->SetLocalAngles({number, angles.y, angles.z});
    case eClipProperty::angleY: return object->SetLocalAngles({angles.x, number, angles.z});
    case eClipProperty::scale: return object->SetLocalScale({numbers[0], numbers[1], scale.z});
    case eClipProperty::scaleX: return object->SetLocalScale({number, scale.y, scale.z});
    case eClipProperty::scaleY: return object->SetLocalScale({scale.x, number, scale.z});
    case eClipProperty::size: return object->SetSize({numbers[0], numbers[1]});
    case eClipProperty::width: return object->SetWidth(number);
    case eClipProperty::height: return object->SetHeight(number);
    case eClipProperty::active: return object->SetActive(number > 0.5f);
    default: return;
  }
}

// ---- Sprites

void ClipProperty::SetSprite(const Res<Sprite>& sprite) const { type->setResource(FieldOfOwner(), sprite.Shared()); }
Res<Sprite> ClipProperty::GetSprite() const { return *static_cast<Res<Sprite>*>(FieldOfOwner()); }
