/*
 * Registers types and uses what is known of them to work on records through untyped pointers.
 * RegisterType joins the names parsed from the text of a FIELDS_OF list with the types and
 * addresses the lister collected, puts the base's fields in front, and enters the result in a list
 * of all types and a table of names. FindValue, CopyFields and VisitRefs then reach into a record
 * through the stored offsets. A base must be registered before the types that derive from it,
 * since its fields are copied at that moment.
 */
#include "engine/core/Fields.h"

#include <cstring>

#include "engine/core/Log.h"
#include "engine/core/Text.h"

// ---- The list of all types
//
// FIELDS_OF adds each type while the program starts. The lists are made when the first one comes, whichever that is.

namespace {
std::vector<const TypeInfo*>& AllTypes() {
  static std::vector<const TypeInfo*> types;
  return types;
}

// Null for a short name that several types have.
std::unordered_map<std::string_view, const TypeInfo*>& TypesByName() {
  // The keys are views into TypeInfo::name, so a registered type must never be freed or renamed.
  static std::unordered_map<std::string_view, const TypeInfo*> types;
  return types;
}

// A nested type, such as Shop::Row, is also found as Row, unless another type is called so.
void AddName(const TypeInfo& type) {
  std::string_view shortName = type.name;
  const size_t scope = shortName.rfind("::");
  if (scope != std::string_view::npos) shortName.remove_prefix(scope + 2);
  // A second type with the same short name turns the entry to null, and it stays so. After
  // Shop::Row and Bank::Row, "Row" finds neither, but both full names still work.
  const auto [known, isNew] = TypesByName().emplace(shortName, &type);
  if (!isNew) known->second = nullptr;
  if (shortName != type.name) TypesByName()[type.name] = &type;
}

// The name in one entry of a FIELDS_OF list: `coin` in `coin`, `Optional(coin)`, `Base::coin` and `Named(coin, "gold")`.
std::string NameInEntry(std::string_view entry) {
  const size_t mark = entry.rfind('(');
  if (mark != std::string_view::npos) entry.remove_prefix(mark + 1);
  // Cut before the search for colons, so that a colon in a quoted name does no harm.
  entry = entry.substr(0, entry.find_first_of(",)"));
  const size_t scope = entry.rfind(':');
  if (scope != std::string_view::npos) entry.remove_prefix(scope + 1);
  return std::string(Text::Trim(entry));
}

std::vector<std::string> NamesInList(std::string_view list) {
  std::vector<std::string> names;
  int openMarks = 0;
  size_t start = 0;
  for (size_t i = 0; i <= list.size(); i++) {
    // The end counts as one more comma, which closes the last entry.
    const char c = i < list.size() ? list[i] : ',';
    if (c == '(') openMarks++;
    if (c == ')') openMarks--;
    // A comma inside a mark belongs to its entry: `a, Named(b, "c")` gives two entries, not three.
    if (c != ',' || openMarks > 0) continue;
    const std::string name = NameInEntry(list.substr(start, i - start));
    if (!name.empty()) names.push_back(name);
    start = i + 1;
  }
  return names;
}

bool MayHoldRefs(const ValueType& type) {
  switch (type.kind) {
    case eKind::Ref: return true;
    case eKind::Map: return MayHoldRefs(*type.key) || MayHoldRefs(*type.item);
    // A record may hold a list of itself, so its fields can't be looked through here. VisitRefs does that later.
    case eKind::Record: return true;
    // Clones share the record with the original, so its references stay as they are.
    case eKind::Shared: return false;
    default: return type.item && MayHoldRefs(*type.item);
  }
}
}  // namespace

TypeInfo& RegisterType(const char* name, const char* fieldNames, const FieldLister& lister, const void* record,
                       const TypeInfo* base) {
  auto* type = new TypeInfo();  // lives as long as the program
  type->name = name;
  type->base = base;
  // The offsets are taken over unchanged, which holds only while the base stands at the start of
  // the derived class.
  if (base) type->fields = base->fields;

  const std::vector<std::string> names = NamesInList(fieldNames);
  // Names and entries are matched by position alone. With different counts, names would land on
  // the wrong fields, so the program stops.
  if (names.size() != lister.entries.size()) {
    Log::Error(std::string("the field table of ") + name + " can't be read");
    std::abort();
  }
  for (size_t i = 0; i < names.size(); i++) {
    const FieldLister::Entry& entry = lister.entries[i];
    FieldInfo field;
    field.name = names[i];
    field.json = entry.json ? entry.json : names[i];
    field.type = entry.type;
    // The same for every object of the type: a field at address 1012 in a record at 1000 has
    // offset 12.
    field.offset = uint32_t(static_cast<const char*>(entry.address) - static_cast<const char*>(record));
    field.optional = entry.optional;
    field.tableOnly = entry.tableOnly;
    type->fields.push_back(std::move(field));
  }
  // Goes through the base's fields as well, since only `fields` was copied from the base, not its
  // refFields.
  for (uint32_t i = 0; i < type->fields.size(); i++)
    if (MayHoldRefs(*type->fields[i].type)) type->refFields.push_back(i);

  AllTypes().push_back(type);
  AddName(*type);
  return *type;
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
  // The base's fields come first, so when names are equal, the base's field is found.
  for (const FieldInfo& field : fields)
    if (Text::Same(field.name, wanted, ignoreCase) || Text::Same(field.json, wanted, ignoreCase)) return &field;
  return nullptr;
}

const MethodInfo* TypeInfo::FindMethod(std::string_view wanted) const {
  // Starts at the type itself, so its own method hides one of the same name in a base.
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

void ParseArgument(std::string_view text, const ValueType& type, void* value) {
  if (!FromText(text, type, value)) Log::Error("\"" + std::string(text) + "\" is not what the method takes");
}

// ---- Values in records

ValuePlace FindValue(const TypeInfo& type, void* record, std::string_view path) {
  // For "prizes.0.icon", the loop takes item 0 of the list prizes, and as that is a record, a new
  // call looks up icon in it.
  size_t dot = path.find('.');
  const FieldInfo* field = type.FindField(path.substr(0, dot));
  if (!field) return {};
  ValuePlace place{field->type, field->In(record)};
  // Each further part of the path goes one step deeper.
  while (dot != std::string_view::npos) {
    path.remove_prefix(dot + 1);
    const bool isPointer = place.type->kind == eKind::Shared || place.type->kind == eKind::Optional;
    if (isPointer) {
      // Made before the rest of the path is checked, so it stays even if the path then leads
      // nowhere. One at the very end of the path is returned as it is, not made.
      if (place.type->count(place.value) == 0) place.type->resize(place.value, 1);
      place = {place.type->item, place.type->at(place.value, 0)};
    }
    if (place.type->kind == eKind::Record) return FindValue(place.type->record(), place.value, path);

    const bool hasItems = place.type->kind == eKind::List || place.type->kind == eKind::Array || place.type->kind == eKind::Map;
    if (!hasItems) return {};
    dot = path.find('.');
    size_t index = 0;
    const bool isIndex = FromText(path.substr(0, dot), index);
    // A word or a negative number is no index. A map is entered by position, too, not by key.
    if (!isIndex || index >= place.type->count(place.value)) return {};
    place = {place.type->item, place.type->at(place.value, index)};
  }
  return place;
}

void CopyFields(const TypeInfo& type, void* to, const void* from) {
  for (const FieldInfo& field : type.fields) {
    // A field whose type has neither way to copy keeps its old value in the target.
    if (field.type->canCopyBytes) std::memcpy(field.In(to), field.In(from), field.type->size);
    else if (field.type->copy) field.type->copy(field.In(to), field.In(from));
  }
}

void VisitRefs(const ValueType& type, void* value, void (*visit)(Handle& ref)) {
  switch (type.kind) {
    case eKind::Ref: visit(*static_cast<Handle*>(value)); break;
    case eKind::Record: {
      const TypeInfo& record = type.record();
      // A record type may hold a list of itself, but its values end somewhere, and with them this
      // recursion.
      for (uint32_t index : record.refFields) VisitRefs(*record.fields[index].type, record.fields[index].In(value), visit);
      break;
    }
    case eKind::List:
    case eKind::Array:
    case eKind::Map:
    case eKind::Optional: {
      if (!MayHoldRefs(*type.item)) break;
      const size_t count = type.count(value);
      for (size_t i = 0; i < count; i++) VisitRefs(*type.item, type.at(value, i), visit);
      break;
    }
    default: break;
  }
}
