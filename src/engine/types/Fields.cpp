/*
 * Fills the field list of a type: inherited fields first, then its own, each with its name and its
 * offset from the start of the record.
 */
#include "engine/types/Fields.h"

#include "engine/core/Text.h"

// `coin` in `coin`, `Optional(coin)`, `Base::coin` and `Named(coin, "gold")`.
std::string FieldLister::NameIn(std::string_view entry) {
  const size_t mark = entry.rfind('(');
  if (mark != std::string_view::npos) entry.remove_prefix(mark + 1);
  entry = entry.substr(0, entry.find_first_of(",)"));
  const size_t scope = entry.rfind(':');
  if (scope != std::string_view::npos) entry.remove_prefix(scope + 1);
  return std::string(Text::Trim(entry));
}

void FieldLister::Append(FieldInfo field, const void* address) {
  field.offset = uint32_t(static_cast<const char*>(address) - static_cast<const char*>(record));
  // Taken before the field is added, so the size is the index it will get.
  if (MayHoldRefs(*field.type)) type.refFields.push_back(uint32_t(type.fields.size()));
  type.fields.push_back(std::move(field));
}

void InheritFields(TypeInfo& type, const TypeInfo& base, ptrdiff_t offset) {
  type.base = &base;
  type.fields = base.fields;
  type.refFields = base.refFields;
  // `refFields` holds indices, which stay right because the base's fields come first. Only the
  // offsets shift.
  for (FieldInfo& field : type.fields) field.offset += uint32_t(offset);
}
