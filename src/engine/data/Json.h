// Json.h: records to JSON and back, straight from their field tables.
//
//   std::string text = Json::Write(GameData::I->Data);
//   Json::Read(text, GameData::I->Data);          // throws JsonError when the text is broken
//
// Members are named as the fields, in declaration order, base first. Enumerations are integers, a missing text is "", a
// missing list [], maps are {"_keys":[…],"_values":[…]}. An optional value that is none has no member; a shared record
// that is none is written with all members zero. References to objects are never written; files of the game may name
// templates there ("Prefabs/Level/Head").
//
// Servers and people get other forms: Json::Write(payload, {.nulls = true, .names = true}).
//
// Reading ignores unknown members and values that don't fit, and leaves what is missing as it was. So does null, but it
// makes optional values and shared records none. For files written by hand it also takes short texts as in FromText
// ("Purple", "#FF8800") and maps as plain objects.
//
// For JSON of unknown shape use nlohmann::ordered_json, in .cpp files alone.
#pragma once
#include "engine/core/Fields.h"

// The message tells line and column.
struct JsonError : std::runtime_error {
  using runtime_error::runtime_error;
};

namespace Json {
struct Form {
  bool nulls = false;     // an empty list and a shared record that is none are null
  bool names = false;     // enumerations by name
  bool objects = false;   // maps as plain objects
  bool indented = false;  // one line for each value
};
std::string Write(const ValueType& type, const void* value, const Form& form = {});
// False, with the value untouched, when the text is empty. Broken text throws before anything is changed.
// `all` also reads the fields marked TableOnly: for files that belong to the game.
bool Read(std::string_view text, const ValueType& type, void* value, bool all = false);
bool Read(std::string_view text, const TypeInfo& type, void* record, bool all = false);

// Of a record, list, map or single value.
template <class T>
std::string Write(const T& value, const Form& form = {}) {
  return Write(TypeOf<T>(), &value, form);
}
template <class T>
bool Read(std::string_view text, T& value) {
  return Read(text, TypeOf<T>(), &value);
}
// A new one, with the defaults of what the text lacks.
template <class T>
T ReadNew(std::string_view text) {
  T value;
  Read(text, value);
  return value;
}

// What Read would pass over in silence: unknown members and values that don't fit, each with its line.
std::vector<std::string> Check(std::string_view text, const TypeInfo& type);

// A list as the only member of an object: {"Items":[…]}.
template <class L>
std::string WriteItems(const L& list, std::string_view member = "Items") {
  return "{\"" + std::string(member) + "\":" + Write(list) + "}";
}
// Takes a bare list too. A text without the member gives an empty list.
bool ReadItems(std::string_view text, const ValueType& list, void* value, std::string_view member);
template <class L>
bool ReadItems(std::string_view text, L& list, std::string_view member = "Items") {
  return ReadItems(text, TypeOf<L>(), &list, member);
}
}  // namespace Json
