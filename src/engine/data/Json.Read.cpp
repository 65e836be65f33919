// JSON to records. Each value goes straight into its field.
#include "engine/data/Json.h"

#include <charconv>

#include "engine/core/AnyInteger.h"
#include "engine/data/JsonCursor.h"
#include "engine/data/JsonParts.h"

namespace {
// ---- Numbers. All of these give false, and leave the value as it is, when the number doesn't fit.

template <class T>
bool StoreInteger(T& value, std::string_view digits) {
  T number{};
  const auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), number);
  const bool isWhole = error == std::errc() && end == digits.data() + digits.size();
  if (!isWhole) {
    // Other programs may write 5 as 5.0.
    double real = 0;
    if (std::from_chars(digits.data(), digits.data() + digits.size(), real).ec != std::errc()) return false;
    const bool fits = real > double(std::numeric_limits<T>::min()) - 1 && real < double(std::numeric_limits<T>::max()) + 1;
    if (!fits) return false;
    number = T(real);
  }
  value = number;
  return true;
}

template <class T>
bool StoreFloat(T& value, std::string_view digits) {
  T number = 0;
  if (std::from_chars(digits.data(), digits.data() + digits.size(), number).ec != std::errc()) return false;
  value = number;
  return true;
}

bool StoreNumber(const ValueType& type, void* value, std::string_view digits) {
  switch (type.kind) {
    case eKind::Bool: *static_cast<bool*>(value) = digits != "0"; return true;
    case eKind::Float:
      if (type.size == sizeof(float)) return StoreFloat(*static_cast<float*>(value), digits);
      return StoreFloat(*static_cast<double*>(value), digits);
    case eKind::Int:
    case eKind::Unsigned:
    case eKind::Enum: return WithInteger(type, value, [&](auto& number) { return StoreInteger(number, digits); });
    default: return false;
  }
}

// ---- Records

// Reads a text that is known to be correct JSON.
class JsonReader {
 public:
  // `all` also reads fields that are marked TableOnly, and links to templates. `problems`, if given, gets a line for all that
  // is passed over.
  JsonReader(std::string_view text, bool all, std::vector<std::string>* problems = nullptr)
      : text(text), cursor(text), all(all), problems(problems) {}

  void Value(const ValueType& type, void* value) {
    const char first = cursor.Peek();
    const size_t place = cursor.Place();
    const bool isPointer = type.kind == eKind::Shared || type.kind == eKind::Optional;
    if (first == 'n') {  // null
      cursor.Skip();
      if (isPointer) type.resize(value, 0);
      return;
    }
    if (isPointer) {
      if (type.count(value) == 0) type.resize(value, 1);
      return Value(*type.item, type.at(value, 0));
    }
    if (first == '"') return TextValue(type, value);
    if (first == '{' && type.kind == eKind::Record) return Record(type.record(), value);
    if (first == '{' && type.kind == eKind::Map) return Map(type, value);
    if (first == '{' && PartsOf(type.kind).count > 0) return SmallValue(type, value);
    if (first == '[' && (type.kind == eKind::List || type.kind == eKind::Array)) return List(type, value);

    // A number or boolean, or an object or list where the field has none.
    std::string_view raw = cursor.TakeRaw();
    if (first == 't') raw = "1";
    if (first == 'f') raw = "0";
    const bool isSingle = first != '{' && first != '[';
    if (!isSingle || !StoreNumber(type, value, raw)) Report(place, "this value does not fit " + MemberName());
  }

  void Record(const TypeInfo& type, void* record) {
    if (!cursor.Take('{')) return cursor.Skip();  // null
    if (cursor.Take('}')) return;
    size_t expected = 0;
    do {
      cursor.Peek();
      const size_t place = cursor.Place();
      const std::string_view name = cursor.TakeText(space);
      cursor.Take(':');
      const FieldInfo* field = FindField(type, name, expected);
      if (!field) Report(place, type.name + " has no field \"" + std::string(name) + "\". Is it in FIELDS_OF?");
      const bool isRead = field && (all || (field->type->kind != eKind::Ref && !field->tableOnly));
      if (isRead) {
        const std::string_view outerMember = member;
        member = field->json;
        Value(*field->type, field->In(record));
        member = outerMember;
      } else {
        cursor.Skip();
      }
    } while (cursor.Take(','));
    cursor.Take('}');
  }

 private:
  void Report(size_t place, const std::string& what) {
    if (problems) problems->push_back(JsonCursor::LineAndColumn(text, place) + ": " + what);
  }
  std::string MemberName() const { return member.empty() ? "here" : std::string(member); }

  // Members mostly come in the order of the fields. So the search begins at the one behind the last that was found, `expected`.
  static const FieldInfo* FindField(const TypeInfo& type, std::string_view name, size_t& expected) {
    const size_t count = type.fields.size();
    for (size_t step = 0; step < count; step++) {
      const size_t i = (expected + step) % count;
      if (type.fields[i].json != name) continue;
      expected = i + 1;
      return &type.fields[i];
    }
    return nullptr;
  }

  // Fields other than texts may be written as short texts, too: "Purple", "#FF8800".
  void TextValue(const ValueType& type, void* value) {
    const size_t place = cursor.Place();
    const std::string_view read = cursor.TakeText(space);
    if (type.kind == eKind::Text) {
      static_cast<std::string*>(value)->assign(read);
      return;
    }
    const std::string copy(read);  // FromText may read other JSON, and needs `space` for that
    if (!FromText(copy, type, value)) Report(place, "\"" + copy + "\" does not fit " + MemberName());
  }

  void SmallValue(const ValueType& type, void* value) {
    static_assert(sizeof(int) == sizeof(float));
    const ValueType& partType = type.kind == eKind::Int2 ? TypeOf<int>() : TypeOf<float>();
    const JsonParts parts = PartsOf(type.kind);
    cursor.Take('{');
    if (cursor.Take('}')) return;
    do {
      const std::string_view name = cursor.TakeText(space);
      cursor.Take(':');
      int part = 0;
      while (part < parts.count && parts.names[part] != name) part++;
      if (part == parts.count) cursor.Skip();
      else Value(partType, static_cast<char*>(value) + size_t(part) * sizeof(float));
    } while (cursor.Take(','));
    cursor.Take('}');
  }

  void List(const ValueType& type, void* list) {
    const bool isFixed = type.kind == eKind::Array;
    if (!isFixed) type.resize(list, 0);
    cursor.Take('[');
    if (cursor.Take(']')) return;
    size_t count = 0;
    do {
      if (!isFixed) type.resize(list, count + 1);
      if (count < type.count(list)) Value(*type.item, type.at(list, count));
      else cursor.Skip();
      count++;
    } while (cursor.Take(','));
    cursor.Take(']');
  }

  // ---- Maps: {"_keys":[…],"_values":[…]}, or as people write them: {"key":value}

  void Map(const ValueType& type, void* map) {
    type.reset(map);
    const JsonCursor start = cursor;
    std::optional<JsonCursor> keys, values;
    FindMapLists(keys, values);
    const JsonCursor end = cursor;
    if (keys) {
      MapFromLists(type, map, *keys, values);
    } else if (!values) {
      cursor = start;
      MapFromObject(type, map);
    }
    cursor = end;
  }

  // Moves behind the map, and notes where its two lists begin, if it has them.
  void FindMapLists(std::optional<JsonCursor>& keys, std::optional<JsonCursor>& values) {
    cursor.Take('{');
    if (cursor.Take('}')) return;
    do {
      const std::string_view name = cursor.TakeText(space);
      cursor.Take(':');
      const bool isList = cursor.Peek() == '[';
      if (isList && name == "_keys") keys = cursor;
      if (isList && name == "_values") values = cursor;
      cursor.Skip();
    } while (cursor.Take(','));
    cursor.Take('}');
  }

  // Both lists are read side by side. Keys without a value get a default one.
  void MapFromLists(const ValueType& type, void* map, const JsonCursor& keys, std::optional<JsonCursor> values) {
    cursor = keys;
    cursor.Take('[');
    bool isKeyNext = cursor.Peek() != ']';
    bool isValueNext = values && values->Take('[') && values->Peek() != ']';
    while (isKeyNext) {
      void* value = InsertKey(type, map);
      isKeyNext = cursor.Take(',');
      if (!type.item->reset) continue;
      type.item->reset(value);  // of two equal keys, the later one counts
      if (!isValueNext) continue;
      std::swap(cursor, *values);
      Value(*type.item, value);
      isValueNext = cursor.Take(',');
      std::swap(cursor, *values);
    }
  }

  void MapFromObject(const ValueType& type, void* map) {
    cursor.Take('{');
    if (cursor.Take('}')) return;
    do {
      void* value = InsertKey(type, map);
      cursor.Take(':');
      Value(*type.item, value);
    } while (cursor.Take(','));
  }

  // Reads a key, and gives the place of its value.
  void* InsertKey(const ValueType& type, void* map) {
    const NewValue key = type.key->makeNew();
    Value(*type.key, key.get());
    return type.insert(map, key.get());
  }

  std::string_view text;
  JsonCursor cursor;
  bool all;
  std::vector<std::string>* problems;
  std::string space;        // for texts with escapes
  std::string_view member;  // the one that is being read, to name it in problems
};

// Checks the whole text before anything is read, so that broken files change nothing. Gives false when there is no text. `first`
// holds the characters with which it may begin; an empty one allows all.
bool CheckText(std::string_view text, std::string_view first, const char* complaint) {
  JsonCursor cursor(text);
  if (cursor.AtEnd()) return false;
  if (!first.empty() && first.find(cursor.Peek()) == first.npos) cursor.Fail(complaint);
  cursor.Skip();
  if (!cursor.AtEnd()) cursor.Fail("the text should end here");
  return true;
}
bool CheckObject(std::string_view text) { return CheckText(text, "{n", "an object is expected"); }  // or null

bool CheckFor(const ValueType& type, std::string_view text) {
  switch (type.kind) {
    case eKind::Record:
    case eKind::Map:
    case eKind::Shared: return CheckObject(text);
    case eKind::List: return CheckText(text, "[", "a list is expected");
    default: return CheckText(text, "", "");
  }
}
}  // namespace

bool Json::Read(std::string_view text, const ValueType& type, void* value, bool all) {
  if (!CheckFor(type, text)) return false;
  JsonReader(text, all).Value(type, value);
  return true;
}

bool Json::Read(std::string_view text, const TypeInfo& type, void* record, bool all) {
  if (!CheckObject(text)) return false;
  JsonReader(text, all).Record(type, record);
  return true;
}

std::vector<std::string> Json::Check(std::string_view text, const TypeInfo& type) {
  try {
    if (!CheckObject(text)) return {"1:1: the file is empty"};
  } catch (const JsonError& error) {
    return {error.what()};
  }
  std::vector<std::string> problems;
  const std::shared_ptr<void> record = type.createShared();
  JsonReader(text, true, &problems).Record(type, record.get());
  return problems;
}

bool Json::ReadItems(std::string_view text, const ValueType& list, void* value, std::string_view member) {
  JsonCursor cursor(text);
  const bool isPlainList = cursor.Peek() != '{';
  if (isPlainList) return Read(text, list, value);
  JsonCursor(text).Skip();  // throws if the text is broken
  list.resize(value, 0);
  cursor.Take('{');
  if (cursor.Take('}')) return true;
  std::string space;
  do {
    const bool isWanted = cursor.TakeText(space) == member;
    cursor.Take(':');
    const std::string_view raw = cursor.TakeRaw();
    if (isWanted) return Read(raw, list, value);
  } while (cursor.Take(','));
  return true;
}
