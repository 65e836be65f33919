#include "engine/core/Fields.h"

#include <charconv>
#include <cstring>

#include "engine/core/Log.h"

namespace {
bool SameLetter(char a, char b, bool ignoreCase) {
  if (a == b) return true;
  if (!ignoreCase) return false;
  auto lower = [](char c) { return c >= 'A' && c <= 'Z' ? char(c + 32) : c; };
  return lower(a) == lower(b);
}

bool SameName(std::string_view a, std::string_view b, bool ignoreCase) {
  if (a.size() != b.size()) return false;
  for (size_t i = 0; i < a.size(); i++)
    if (!SameLetter(a[i], b[i], ignoreCase)) return false;
  return true;
}

// "a, Optional(b), Named(c, \"d\")" to a, b, c.
std::vector<std::string> SplitNames(const char* list) {
  std::vector<std::string> names;
  std::string current;
  int depth = 0;
  bool done = false;  // inside a mark, only the first argument is the name
  auto finish = [&] {
    size_t start = current.rfind(':');
    if (start != std::string::npos) current.erase(0, start + 1);
    if (!current.empty()) names.push_back(current);
    current.clear();
    done = false;
  };
  for (const char* c = list; *c; c++) {
    if (*c == '(') {
      depth++;
      current.clear();
    } else if (*c == ')') {
      depth--;
      done = true;
    } else if (*c == ',') {
      if (depth == 0) finish();
      else done = true;
    } else if (*c != ' ' && !done) {
      current += *c;
    }
  }
  finish();
  return names;
}

bool HoldsRefs(const ValueType& type) {
  if (type.kind == eKind::Ref) return true;
  if (type.kind == eKind::Map) return HoldsRefs(*type.key) || HoldsRefs(*type.item);
  // A record may hold a list of itself, so records count as holding some; VisitRefs finds out.
  if (type.kind == eKind::Record) return true;
  // Shared records stay shared between clones.
  if (type.kind == eKind::Shared) return false;
  return type.item && HoldsRefs(*type.item);
}

std::vector<const TypeInfo*>& Types() {
  static std::vector<const TypeInfo*> types;
  return types;
}

std::unordered_map<std::string_view, const TypeInfo*>& TypesByName() {
  static std::unordered_map<std::string_view, const TypeInfo*> types;
  return types;
}
}  // namespace

const EnumInfo::Member* EnumInfo::Find(std::string_view name, bool ignoreCase) const {
  for (const Member& member : members)
    if (SameName(member.name, name, ignoreCase)) return &member;
  return nullptr;
}

std::string EnumInfo::NameOf(int64_t value) const {
  for (const Member& member : members)
    if (member.value == value) return member.name;
  return std::to_string(value);
}

EnumInfo ReadEnum(const char* name, const char* list) {
  EnumInfo info{name, {}};
  int64_t value = 0;
  for (std::string_view rest = list; !rest.empty();) {
    std::string_view member = rest.substr(0, rest.find(','));
    rest.remove_prefix(std::min(member.size() + 1, rest.size()));
    member.remove_prefix(std::min(member.find_first_not_of(' '), member.size()));
    size_t equals = member.find(" = ");
    if (equals != std::string_view::npos) std::from_chars(member.data() + equals + 3, member.data() + member.size(), value);
    info.members.push_back({std::string(member.substr(0, member.find(' '))), value++});
  }
  return info;
}

std::string_view TypeNameOf(std::string_view pretty) {
  size_t start = pretty.find("T = ");
  if (start == std::string_view::npos) return pretty;
  std::string_view name = pretty.substr(start + 4);
  name = name.substr(0, name.find_first_of(";]"));
  size_t scope = name.rfind("::");
  return scope == std::string_view::npos ? name : name.substr(scope + 2);
}

const FieldInfo* TypeInfo::FindField(std::string_view name, bool ignoreCase) const {
  for (const FieldInfo& field : fields)
    if (SameName(field.name, name, ignoreCase) || SameName(field.json, name, ignoreCase)) return &field;
  return nullptr;
}

const MethodInfo* TypeInfo::FindMethod(std::string_view name) const {
  for (const TypeInfo* type = this; type; type = type->base)
    for (const MethodInfo& method : type->methods)
      if (method.name == name) return &method;
  return nullptr;
}

bool TypeInfo::Is(const TypeInfo& other) const {
  for (const TypeInfo* type = this; type; type = type->base)
    if (type == &other) return true;
  return false;
}

const TypeInfo* TypeInfo::Find(std::string_view name) {
  auto found = TypesByName().find(name);
  if (found == TypesByName().end()) return nullptr;
  if (!found->second) Log::Error("several types are called \"" + std::string(name) + "\": none of them is found by it");
  return found->second;
}

const std::vector<const TypeInfo*>& TypeInfo::All() { return Types(); }

TypeInfo& RegisterType(const char* name, const char* fieldNames, const FieldLister& lister, const void* record,
                       const TypeInfo* base) {
  auto* type = new TypeInfo();  // lives as long as the program
  type->name = name;
  type->base = base;
  if (base) type->fields = base->fields;
  std::vector<std::string> names = SplitNames(fieldNames);
  if (names.size() != lister.entries.size()) {
    Log::Error(std::string("the field table of ") + name + " can't be read");
    std::abort();
  }
  for (size_t i = 0; i < lister.entries.size(); i++) {
    const FieldLister::Entry& entry = lister.entries[i];
    FieldInfo field;
    field.name = names[i];
    field.json = entry.json ? entry.json : field.name;
    field.type = entry.type;
    field.offset = uint32_t(static_cast<const char*>(entry.address) - static_cast<const char*>(record));
    field.optional = entry.optional;
    field.tableOnly = entry.tableOnly;
    type->fields.push_back(std::move(field));
  }
  for (uint32_t i = 0; i < type->fields.size(); i++)
    if (HoldsRefs(*type->fields[i].type)) type->refFields.push_back(i);
  Types().push_back(type);
  // A nested type is found by its short name too, unless that could mean several.
  std::string_view shortName = type->name;
  if (size_t scope = shortName.rfind("::"); scope != std::string_view::npos) shortName.remove_prefix(scope + 2);
  if (auto [known, isNew] = TypesByName().emplace(shortName, type); !isNew) known->second = nullptr;
  if (shortName != type->name) TypesByName()[type->name] = type;
  return *type;
}

ValuePlace FindValue(const TypeInfo& type, void* record, std::string_view path) {
  size_t dot = path.find('.');
  const FieldInfo* field = type.FindField(path.substr(0, dot));
  ValuePlace place{field ? field->type : nullptr, field ? field->In(record) : nullptr};
  while (place && dot != std::string_view::npos) {
    path.remove_prefix(dot + 1);
    if (place.type->kind == eKind::Shared || place.type->kind == eKind::Optional) {
      if (place.type->count(place.value) == 0) place.type->resize(place.value, 1);
      place = {place.type->item, place.type->at(place.value, 0)};
    }
    if (place.type->kind == eKind::Record) return FindValue(place.type->record(), place.value, path);
    if (place.type->kind != eKind::List && place.type->kind != eKind::Array && place.type->kind != eKind::Map) return {};
    dot = path.find('.');
    size_t index = 0;
    if (!FromText(path.substr(0, dot), index) || index >= place.type->count(place.value)) return {};
    place = {place.type->item, place.type->at(place.value, index)};
  }
  return place;
}

void CopyFields(const TypeInfo& type, void* to, const void* from) {
  for (const FieldInfo& field : type.fields) {
    if (field.type->canCopyBytes) std::memcpy(field.In(to), field.In(from), field.type->size);
    else if (field.type->copy) field.type->copy(field.In(to), field.In(from));
  }
}

void VisitRefs(const ValueType& type, void* value, void (*visit)(Handle& ref)) {
  switch (type.kind) {
    case eKind::Ref: visit(*static_cast<Handle*>(value)); break;
    case eKind::Record: {
      const TypeInfo& record = type.record();
      for (uint32_t index : record.refFields) VisitRefs(*record.fields[index].type, record.fields[index].In(value), visit);
      break;
    }
    case eKind::List:
    case eKind::Array:
    case eKind::Map:
    case eKind::Optional:
      if (!HoldsRefs(*type.item)) break;
      for (size_t i = 0, count = type.count(value); i < count; i++) VisitRefs(*type.item, type.at(value, i), visit);
      break;
    default: break;
  }
}
