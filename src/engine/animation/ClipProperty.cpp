#include "engine/animation/ClipProperty.h"

#include "engine/render/Sprite.h"

ENUM_NAMES(eClipProperty)

namespace {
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

template <class T>
void Transfer(bool write, void* place, float* value) {
  if (!write) *value = float(*static_cast<T*>(place));
  else if constexpr (std::is_integral_v<T>) *static_cast<T*>(place) = T(std::llround(*value));
  else *static_cast<T*>(place) = T(*value);
}

// One number or several, as the type stores them.
void Transfer(bool write, const ValueType& type, void* place, float* values) {
  switch (type.kind) {
    case eKind::Bool:
      if (write) *static_cast<bool*>(place) = *values > 0.5f;
      else *values = *static_cast<bool*>(place);
      return;
    case eKind::Int:
    case eKind::Unsigned:
    case eKind::Enum:
      if (type.size == 1) Transfer<int8_t>(write, place, values);
      else if (type.size == 2) Transfer<int16_t>(write, place, values);
      else if (type.size == 4) Transfer<int32_t>(write, place, values);
      else Transfer<int64_t>(write, place, values);
      return;
    case eKind::Float:
      if (type.size == 4) Transfer<float>(write, place, values);
      else Transfer<double>(write, place, values);
      return;
    default:
      if (write) std::memcpy(place, values, type.size);
      else std::memcpy(values, place, type.size);
  }
}

struct Found {
  Component* component = nullptr;
  const FieldInfo* field = nullptr;
};
// The first component that has a field of this name and kind.
Found FindField(const Object* object, std::string_view name, eKind kind) {
  for (Component* component : object->Components())
    if (const FieldInfo* field = component->Type().FindField(name); field && field->type->kind == kind) return {component, field};
  return {};
}
Found FindField(const Object* object, std::string_view path) {
  size_t dot = path.find('.');
  const TypeInfo* type = TypeInfo::Find(path.substr(0, dot));
  if (!type || dot == std::string_view::npos) return {};
  for (Component* component : object->Components())
    if (component->Type().Is(*type)) return {component, component->Type().FindField(path.substr(dot + 1))};
  return {};
}
}  // namespace

ClipProperty::ClipProperty(Object* object, std::string_view name) {
  if (name.find('.') != std::string_view::npos) {
    kind = eClipProperty::Field;
    Found found = FindField(object, name);
    if (!found.field || NumbersIn(*found.field->type) == 0) return;
    owner = found.component->GetHandle();
    type = found.field->type;
    offset = found.field->offset;
    count = uint8_t(NumbersIn(*type));
    return;
  }
  kind = Parse<eClipProperty>(name).value_or(eClipProperty::Field);
  Found found;
  switch (kind) {
    case eClipProperty::Field: return;
    case eClipProperty::pos:
    case eClipProperty::scale: count = 2; break;
    case eClipProperty::size: count = 2; [[fallthrough]];
    case eClipProperty::width:
    case eClipProperty::height:
      if (!object->HasRect()) return;
      count = std::max(count, uint8_t(1));
      break;
    case eClipProperty::color: found = FindField(object, "color", eKind::Color); break;
    case eClipProperty::alpha:
      found = FindField(object, "alpha", eKind::Float);
      if (!found.field) found = FindField(object, "color", eKind::Color);
      break;
    case eClipProperty::sprite: found = FindField(object, "sprite", eKind::Resource); break;
    default: count = 1;
  }
  if (kind < eClipProperty::color) {
    owner = object->GetHandle();
    return;
  }
  if (!found.field) return;
  owner = found.component->GetHandle();
  offset = found.field->offset;
  type = found.field->type;
  count = uint8_t(NumbersIn(*type));
  if (kind == eClipProperty::alpha && type->kind == eKind::Color) {
    offset += offsetof(Color, a);
    type = &TypeOf<float>();
    count = 1;
  }
}

bool ClipProperty::Exists(std::string_view name) {
  size_t dot = name.find('.');
  if (dot == std::string_view::npos) return Parse<eClipProperty>(name).has_value() && name != "Field";
  const TypeInfo* component = TypeInfo::Find(name.substr(0, dot));
  const FieldInfo* field = component ? component->FindField(name.substr(dot + 1)) : nullptr;
  return field && NumbersIn(*field->type) > 0;
}

void ClipProperty::Get(float* values) const {
  Tracked* target = RefTable::Find(owner);
  if (kind >= eClipProperty::color) {
    if (count) Transfer(false, *type, reinterpret_cast<char*>(static_cast<Component*>(target)) + offset, values);
    return;
  }
  auto* object = static_cast<Object*>(target);
  Vec2 at = object->HasRect() ? object->AnchoredPosition() : Vec2(object->LocalPosition());
  switch (kind) {
    case eClipProperty::pos: values[0] = at.x, values[1] = at.y; break;
    case eClipProperty::x: *values = at.x; break;
    case eClipProperty::y: *values = at.y; break;
    case eClipProperty::z: *values = object->LocalPosition().z; break;
    case eClipProperty::angle: *values = object->LocalAngle(); break;
    case eClipProperty::angleX: *values = object->LocalAngles().x; break;
    case eClipProperty::angleY: *values = object->LocalAngles().y; break;
    case eClipProperty::scale: values[0] = object->LocalScale().x, values[1] = object->LocalScale().y; break;
    case eClipProperty::scaleX: *values = object->LocalScale().x; break;
    case eClipProperty::scaleY: *values = object->LocalScale().y; break;
    case eClipProperty::size: values[0] = object->Size().x, values[1] = object->Size().y; break;
    case eClipProperty::width: *values = object->Size().x; break;
    case eClipProperty::height: *values = object->Size().y; break;
    case eClipProperty::active: *values = object->ActiveSelf(); break;
    default: break;
  }
}

void ClipProperty::Set(const float* values) const {
  Tracked* target = RefTable::Find(owner);
  if (kind >= eClipProperty::color) {
    if (count) Transfer(true, *type, reinterpret_cast<char*>(static_cast<Component*>(target)) + offset, const_cast<float*>(values));
    return;
  }
  auto* object = static_cast<Object*>(target);
  float value = *values;
  auto place = [&](Vec2 at) {
    if (object->HasRect()) object->SetAnchoredPosition(at);
    else object->SetLocalPosition({at, object->LocalPosition().z});
  };
  Vec2 at = object->HasRect() ? object->AnchoredPosition() : Vec2(object->LocalPosition());
  Vec3 angles = object->LocalAngles(), scale = object->LocalScale();
  switch (kind) {
    case eClipProperty::pos: place({values[0], values[1]}); break;
    case eClipProperty::x: place({value, at.y}); break;
    case eClipProperty::y: place({at.x, value}); break;
    case eClipProperty::z: object->SetLocalPosition({Vec2(object->LocalPosition()), value}); break;
    case eClipProperty::angle: object->SetLocalAngle(value); break;
    case eClipProperty::angleX: object->SetLocalAngles({value, angles.y, angles.z}); break;
    case eClipProperty::angleY: object->SetLocalAngles({angles.x, value, angles.z}); break;
    case eClipProperty::scale: object->SetLocalScale({values[0], values[1], scale.z}); break;
    case eClipProperty::scaleX: object->SetLocalScale({value, scale.y, scale.z}); break;
    case eClipProperty::scaleY: object->SetLocalScale({scale.x, value, scale.z}); break;
    case eClipProperty::size: object->SetSize({values[0], values[1]}); break;
    case eClipProperty::width: object->SetWidth(value); break;
    case eClipProperty::height: object->SetHeight(value); break;
    case eClipProperty::active: object->SetActive(value > 0.5f); break;
    default: break;
  }
}

void ClipProperty::SetSprite(const Res<Sprite>& sprite) const {
  auto* component = static_cast<Component*>(RefTable::Find(owner));
  type->setResource(reinterpret_cast<char*>(component) + offset, sprite.Shared());
}

Res<Sprite> ClipProperty::GetSprite() const {
  auto* component = static_cast<Component*>(RefTable::Find(owner));
  return *reinterpret_cast<Res<Sprite>*>(reinterpret_cast<char*>(component) + offset);
}
