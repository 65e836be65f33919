#include "engine/types/TypeInfo.h"

#include <cstring>
#include <unordered_map>

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/types/ValueText.h"

// ---- The list of all types
//
// Each type is added while the program starts. The lists are made when the first one comes, whichever that is.

namespace {
std::vector<const TypeInfo*>& AllTypes() {
  static std::vector<const TypeInfo*> types;
  return types;
}

// Null for a short name that several types have.
std::unordered_map<std::string_view, const TypeInfo*>& TypesByName() {
  static std::unordered_map<std::string_view, const TypeInfo*> types;
  return types;
}
}  // namespace

// A nested type, such as Shop::Row, is also found as Row, unless another type is called so.
void TypeInfo::Register(const TypeInfo& type) {
  AllTypes().push_back(&type);
  std::string_view shortName = type.name;
  const size_t scope = shortName.rfind("::");
  if (scope != std::string_view::npos) shortName.remove_prefix(scope + 2);
  const auto [known, isNew] = TypesByName().emplace(shortName, &type);
  if (!isNew) known->second = nullptr;
  if (shortName != type.name) TypesByName()[type.name] = &type;
}

const TypeInfo* TypeInfo::Find(std::string_view name) {
  const auto found = TypesByName().find(name);
  if (found == TypesByName().end()) return nullptr;
  if (!found->second) Log::Error("several types are called \"" + std::string(name) + "\": none of them is found by it");
  return found->second;
}

const std::vector<const TypeInfo*>& TypeInfo::All() { return AllTypes(); }

// ---- One type

const FieldInfo* TypeInfo::FindField(std::string_view wanted, bool ignoreCase) const {
  for (const FieldInfo& field : fields)
    if (Text::Same(field.name, wanted, ignoreCase) || Text::Same(field.json, wanted, ignoreCase)) return &field;
  return nullptr;
}

const MethodInfo* TypeInfo::FindMethod(std::string_view wanted) const {
  for (const TypeInfo* type = this; type; type = type->base)
    for (const MethodInfo& method : type->methods)
      if (method.name == wanted) return &method;
  return nullptr;
}

bool TypeInfo::Is(const TypeInfo& other) const {
  for (const TypeInfo* type = this; type; type = type->base)
    if (type == &other) return true;
  return false;
}

// ---- Values in records

static ValuePlace PlaceOfField(const TypeInfo& type, void* record, std::string_view name) {
  const FieldInfo* field = type.FindField(name);
  return field ? ValuePlace{field->type, field->In(record)} : ValuePlace();
}

// One step deeper: a field of a record by its name, or an item of a list, array or map by its index.
static ValuePlace PlaceInside(const ValuePlace& outer, std::string_view name) {
  const ValueType& type = *outer.type;
  switch (type.kind) {
    case eKind::Record: return PlaceOfField(type.record(), outer.value, name);
    case eKind::Shared:
    case eKind::Optional:
      if (type.count(outer.value) == 0) type.resize(outer.value, 1);
      return PlaceInside({type.item, type.at(outer.value, 0)}, name);
    case eKind::List:
    case eKind::Array:
    case eKind::Map: {
      size_t index = 0;
      const bool isIndex = FromText(name, index);
      if (!isIndex || index >= type.count(outer.value)) return {};
      return {type.item, type.at(outer.value, index)};
    }
    default: return {};
  }
}

ValuePlace FindValue(const TypeInfo& type, void* record, std::string_view path) {
  size_t dot = path.find('.');
  ValuePlace place = PlaceOfField(type, record, path.substr(0, dot));
  while (place && dot != std::string_view::npos) {
    path.remove_prefix(dot + 1);
    dot = path.find('.');
    place = PlaceInside(place, path.substr(0, dot));
  }
  return place;
}

void CopyFields(const TypeInfo& type, void* to, const void* from) {
  for (const FieldInfo& field : type.fields) {
    if (field.type->canCopyBytes) std::memcpy(field.In(to), field.In(from), field.type->size);
    else if (field.type->copy) field.type->copy(field.In(to), field.In(from));
  }
}

// ---- References in values

bool MayHoldRefs(const ValueType& type) {
  switch (type.kind) {
    case eKind::Ref: return true;
    // A record may hold a list of itself, so its fields can't be looked through here. VisitRefs does that later.
    case eKind::Record: return true;
    // Clones share the record with the original, so its references stay as they are.
    case eKind::Shared: return false;
    default: return type.item && MayHoldRefs(*type.item);
  }
}

void VisitRefs(const ValueType& type, void* value, void (*visit)(Handle& ref)) {
  if (!MayHoldRefs(type)) return;
  switch (type.kind) {
    case eKind::Ref: visit(*static_cast<Handle*>(value)); break;
    case eKind::Record: {
      const TypeInfo& record = type.record();
      for (uint32_t index : record.refFields) VisitRefs(*record.fields[index].type, record.fields[index].In(value), visit);
      break;
    }
    default: {  // lists and their like
      const size_t count = type.count(value);
      for (size_t i = 0; i < count; i++) VisitRefs(*type.item, type.at(value, i), visit);
    }
  }
}
