// JSON to records. Each value goes straight into its field.
#include "engine/data/Json.h"

#include "engine/data/JsonCursor.h"
#include "engine/data/JsonNumber.h"
#include "engine/data/JsonParts.h"

namespace {
// Reads a text that is known to be correct JSON.
class JsonReader {
 public:
  // `problems`, if given, gets a line for all that is passed over.
  JsonReader(std::string_view text, Json::eFields fields, std::vector<std::string>* problems = nullptr)
      : text(text), cursor(text), fields(fields), problems(problems) {}

  void Value(const ValueType& type, void* value) {
    const char first = cursor.Peek();
    const size_t place = cursor.Place();
    const bool isPointer = type.kind == eKind::Shared || type.kind == eKind::Optional;
    const bool isNull = first == 'n';
    if (isNull) {
      cursor.Skip();
      if (isPointer) type.resize(value, 0);
      return;
    }
    if (isPointer) {
      if (type.count(value) == 0) type.resize(value, 1);
      return Value(*type.item, type.at(value, 0));
    }
    if (first == '"') return TextValue(type, value, place, cursor.TakeText(space));
    if (!OtherValue(type, value, first)) Report(place, "this value does not fit " + MemberName());
  }

  void Record(const TypeInfo& type, void* record) {
    const bool isNull = cursor.Peek() == 'n';
    if (isNull) return cursor.Skip();
    size_t expected = 0;
    cursor.ForEachMember([&](const JsonMember& found) {
      const FieldInfo* field = FindField(type, found.name, expected);
      if (!field) Report(found.place, type.name + " has no field \"" + std::string(found.name) + "\". Is it in FIELDS_OF?");
      if (!field || !IsRead(*field)) return cursor.Skip();
      const std::string_view outerMember = member;
      member = field->json;
      Value(*field->type, field->In(record));
      member = outerMember;
    });
  }

 private:
  void Report(size_t place, const std::string& what) {
    if (problems) problems->push_back(JsonCursor::LineAndColumn(text, place) + ": " + what);
  }
  std::string MemberName() const { return member.empty() ? "here" : std::string(member); }

  bool IsRead(const FieldInfo& field) const {
    const bool isSaved = !field.tableOnly && field.type->kind != eKind::Ref;
    return isSaved || fields == Json::eFields::All;
  }

  // Members mostly come in the order of the fields. So the search begins at the one behind the last that was found,
  // `expected`.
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
  void TextValue(const ValueType& type, void* value, size_t place, std::string_view read) {
    if (type.kind == eKind::Text) {
      static_cast<std::string*>(value)->assign(read);
      return;
    }
    const std::string copy(read);  // FromText may read other JSON, and needs `space` for that
    if (!FromText(copy, type, value)) Report(place, "\"" + copy + "\" does not fit " + MemberName());
  }

  // Takes an object, a list, a number, true or false. Gives false when the field holds something else.
  bool OtherValue(const ValueType& type, void* value, char first) {
    const bool isObject = first == '{', isList = first == '[';
    switch (type.kind) {
      case eKind::Bool:
      case eKind::Int:
      case eKind::Unsigned:
      case eKind::Float:
      case eKind::Enum: return StoreJsonNumber(cursor.TakeRaw(), type, value);
      case eKind::Record:
        if (!isObject) break;
        Record(type.record(), value);
        return true;
      case eKind::Map:
        if (!isObject) break;
        Map(type, value);
        return true;
      case eKind::List:
      case eKind::Array:
        if (!isList) break;
        List(type, value);
        return true;
      default:
        if (!isObject || PartsOf(type.kind).count == 0) break;
        SmallValue(type, value);
        return true;
    }
    cursor.Skip();
    return false;
  }

  void SmallValue(const ValueType& type, void* value) {
    static_assert(sizeof(int) == sizeof(float));
    const ValueType& partType = type.kind == eKind::Int2 ? TypeOf<int>() : TypeOf<float>();
    const JsonParts parts = PartsOf(type.kind);
    cursor.ForEachMember([&](const JsonMember& found) {
      int part = 0;
      while (part < parts.count && parts.names[part] != found.name) part++;
      if (part == parts.count) cursor.Skip();
      else Value(partType, static_cast<char*>(value) + size_t(part) * sizeof(float));
    });
  }

  void List(const ValueType& type, void* list) {
    const bool isFixed = type.kind == eKind::Array;
    if (!isFixed) type.resize(list, 0);
    size_t count = 0;
    cursor.ForEachItem([&] {
      if (!isFixed) type.resize(list, count + 1);
      if (count < type.count(list)) Value(*type.item, type.at(list, count));
      else cursor.Skip();
      count++;
    });
  }

  // ---- Maps: {"_keys":[…],"_values":[…]}, or as people write them: {"key":value}

  void Map(const ValueType& type, void* map) {
    type.reset(map);
    const JsonCursor start = cursor;
    std::optional<JsonCursor> keys, values;
    cursor.ForEachMember([&](const JsonMember& found) {
      const bool isList = cursor.Peek() == '[';
      if (isList && found.name == "_keys") keys = cursor;
      if (isList && found.name == "_values") values = cursor;
      cursor.Skip();
    });
    const JsonCursor end = cursor;
    if (keys) {
      MapFromLists(type, map, *keys, values);
    } else if (!values) {
      cursor = start;
      MapFromObject(type, map);
    }
    cursor = end;
  }

  void MapFromLists(const ValueType& type, void* map, const JsonCursor& keyList, const std::optional<JsonCursor>& valueList) {
    std::vector<size_t> places;  // of each key in the map
    const NewValue key = type.key->makeNew();
    cursor = keyList;
    cursor.ForEachItem([&] {
      type.key->reset(key.get());
      Value(*type.key, key.get());
      places.push_back(AddKey(type, map, key.get()));
    });

    size_t next = 0;
    const auto beginNextValue = [&] {
      void* value = type.at(map, places[next]);
      type.item->reset(value);  // of two equal keys, the later one counts
      next++;
      return value;
    };
    if (valueList) {
      cursor = *valueList;
      cursor.ForEachItem([&] {
        if (next < places.size()) Value(*type.item, beginNextValue());
        else cursor.Skip();
      });
    }
    while (next < places.size()) beginNextValue();  // Keys without a value get a default one.
  }

  // Gives the key's place in the map, where it may have been already.
  static size_t AddKey(const ValueType& type, void* map, const void* key) {
    const size_t countBefore = type.count(map);
    const void* value = type.insert(map, key);
    const bool isNew = type.count(map) > countBefore;
    if (isNew) return countBefore;
    size_t place = 0;
    while (type.at(map, place) != value) place++;
    return place;
  }

  void MapFromObject(const ValueType& type, void* map) {
    const NewValue key = type.key->makeNew();
    cursor.ForEachMember([&](const JsonMember& found) {
      type.key->reset(key.get());
      TextValue(*type.key, key.get(), found.place, found.name);
      Value(*type.item, type.insert(map, key.get()));
    });
  }

  std::string_view text;
  JsonCursor cursor;
  Json::eFields fields;
  std::vector<std::string>* problems;
  std::string space;        // for texts with escapes
  std::string_view member;  // the one that is being read, to name it in problems
};

// ---- Checks before anything is read, so that broken files change nothing

// Gives false when there is no text. `first` holds the characters with which it may begin; an empty one allows all.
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

bool Json::Read(std::string_view text, const ValueType& type, void* value, eFields fields) {
  if (!CheckFor(type, text)) return false;
  JsonReader(text, fields).Value(type, value);
  return true;
}

bool Json::Read(std::string_view text, const TypeInfo& type, void* record, eFields fields) {
  if (!CheckObject(text)) return false;
  JsonReader(text, fields).Record(type, record);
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
  JsonReader(text, eFields::All, &problems).Record(type, record.get());
  return problems;
}

bool Json::ReadItems(std::string_view text, const ValueType& list, void* value, std::string_view member) {
  JsonCursor cursor(text);
  const bool isPlainList = cursor.Peek() != '{';
  if (isPlainList) return Read(text, list, value);
  JsonCursor(text).Skip();  // throws if the text is broken
  std::string_view items;
  cursor.ForEachMember([&](const JsonMember& found) {
    const std::string_view raw = cursor.TakeRaw();
    if (found.name == member && items.empty()) items = raw;
  });
  const bool hasItems = !items.empty() && items != "null";
  if (!hasItems) list.resize(value, 0);
  return hasItems ? Read(items, list, value) : true;
}
