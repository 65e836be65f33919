// Json.h: records to JSON and back. The names of the members come from their FIELDS_OF, so no code is needed for each type.
//
//   std::string text = Json::Write(GameData::I->Data);
//   Json::Read(text, GameData::I->Data);
//
// What is written, for a saved game:
//
//   numbers, texts       as usual; enumerations are written as numbers
//   records              {"coin":5,"name":"Ann"}, with the fields of the base class first
//   lists                [1,2]
//   maps                 {"_keys":["Hammer"],"_values":[3]}
//   std::optional        no member while it is empty
//   std::shared_ptr      an empty one is written as a record full of zeros
//   Ref                  nothing
//
// Servers, and people who read a file, get another form: Json::Write(payload, {.nulls = true, .names = true}).
//
// What is read may come from another version of the game: members that aren't known, and values that don't fit their field,
// are passed over. Fields that aren't in the text keep their value, as do those that are null; but null empties a
// std::optional and a std::shared_ptr. Files that people write may also hold short texts as in FromText ("Purple",
// "#FF8800"), and maps as plain objects ({"Hammer":3}).
//
// For JSON whose members aren't known in advance, use nlohmann::ordered_json, in .cpp files alone.
#pragma once
#include "engine/types/Fields.h"

// Thrown when a text isn't JSON. The message begins with line and column: "12:5: a comma or } is missing".
struct JsonError : std::runtime_error {
  using runtime_error::runtime_error;
};

namespace Json {
struct Form {
  bool nulls = false;     // empty lists and shared pointers are written as null
  bool names = false;     // enumerations are written by name
  bool objects = false;   // maps are written as plain objects
  bool indented = false;  // each value has a line of its own
};

// A record, list, map or single value.
std::string Write(const ValueType& type, const void* value, const Form& form = {});
template <class T>
std::string Write(const T& value, const Form& form = {}) {
  return Write(TypeOf<T>(), &value, form);
}

// Files that come with the game may also set the fields that are marked TableOnly, and those of the type Ref.
enum class eFields : uint8_t { Saved, All };

// Gives false when the text is empty. Throws JsonError when it is broken. In both cases the value is untouched.
bool Read(std::string_view text, const ValueType& type, void* value, eFields fields = eFields::Saved);
bool Read(std::string_view text, const TypeInfo& type, void* record, eFields fields = eFields::Saved);
template <class T>
bool Read(std::string_view text, T& value) {
  return Read(text, TypeOf<T>(), &value);
}
// Reads into a new value.
template <class T>
T ReadNew(std::string_view text) {
  T value;
  Read(text, value);
  return value;
}

// Names all that Read would pass over, for people who write the file: each line begins with line and column, as in JsonError.
std::vector<std::string> Check(std::string_view text, const TypeInfo& type);

// Some files hold a list as the only member of an object: {"Items":[…]}.
template <class L>
std::string WriteItems(const L& list, std::string_view member = "Items") {
  return "{\"" + std::string(member) + "\":" + Write(list) + "}";
}
// Also reads a plain list. Without the member, or if that is null, the list becomes empty.
bool ReadItems(std::string_view text, const ValueType& list, void* value, std::string_view member);
template <class L>
bool ReadItems(std::string_view text, L& list, std::string_view member = "Items") {
  return ReadItems(text, TypeOf<L>(), &list, member);
}
}  // namespace Json
