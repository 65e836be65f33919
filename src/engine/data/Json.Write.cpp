// Records to JSON. Json.h tells which form each type gets.
#include "engine/data/Json.h"

#include <charconv>

#include "engine/data/JsonParts.h"
#include "engine/types/AnyInteger.h"

namespace {
// ---- Single values

template <class T>
void AppendNumber(std::string& out, T number) {
  if constexpr (std::is_floating_point_v<T>)
    if (!std::isfinite(number)) number = 0;  // JSON has no word for the others
  char digits[32];
  const char* end = std::to_chars(digits, digits + sizeof digits, number).ptr;
  out.append(digits, size_t(end - digits));
}

void AppendText(std::string& out, std::string_view text) {
  constexpr char HEX[] = "0123456789abcdef";
  out += '"';
  size_t copied = 0;
  for (size_t i = 0; i < text.size(); i++) {
    const unsigned char c = text[i];
    const bool needsEscape = c < 0x20 || c == '"' || c == '\\';
    if (!needsEscape) continue;
    out.append(text, copied, i - copied);
    copied = i + 1;
    switch (c) {
      case '"': out += "\\\""; break;
      case '\\': out += "\\\\"; break;
      case '\n': out += "\\n"; break;
      case '\r': out += "\\r"; break;
      case '\t': out += "\\t"; break;
      default: out += {'\\', 'u', '0', '0', HEX[c >> 4], HEX[c & 15]};
    }
  }
  out.append(text, copied);
  out += '"';
}

// True for 0, an empty text, an empty list and their like: what an Optional field has when it needn't be written.
bool IsEmptyValue(const ValueType& type, const void* value) {
  if (type.kind == eKind::Text) return static_cast<const std::string*>(value)->empty();
  if (type.count) return type.count(value) == 0;
  if (type.kind == eKind::Resource) return type.getResource(value) == nullptr;
  if (!type.canCopyBytes) return false;
  const char* bytes = static_cast<const char*>(value);
  return std::all_of(bytes, bytes + type.size, [](char byte) { return byte == 0; });
}

bool CanBeWritten(const FieldInfo& field) {
  return !field.tableOnly && field.type->kind != eKind::Ref && field.type->kind != eKind::Other;
}

bool IsWritten(const FieldInfo& field, const void* value) {
  if (!CanBeWritten(field)) return false;
  if (field.type->kind == eKind::Optional) return field.type->count(value) > 0;
  return !field.optional || !IsEmptyValue(*field.type, value);
}

// ---- Whole records

// The types of the records in which the present one stands, from the inside out.
struct EnclosingRecords {
  const TypeInfo* type;
  const EnclosingRecords* next;
  bool Has(const TypeInfo& other) const { return type == &other || (next && next->Has(other)); }
};

class JsonWriter {
 public:
  std::string out;

  explicit JsonWriter(const Json::Form& form) : form(form) {}

  void Value(const ValueType& type, const void* value, const EnclosingRecords* enclosing) {
    void* changeable = const_cast<void*>(value);  // ValueType has one way to items, for readers and writers
    switch (type.kind) {
      case eKind::Bool: out += *static_cast<const bool*>(value) ? "true" : "false"; break;
      case eKind::Enum: Member(type, IntegerOf(type, value)); break;
      case eKind::Int: AppendNumber(out, IntegerOf(type, value)); break;
      case eKind::Unsigned: AppendNumber(out, uint64_t(IntegerOf(type, value))); break;
      case eKind::Float:
        if (type.size == sizeof(float)) AppendNumber(out, *static_cast<const float*>(value));
        else AppendNumber(out, *static_cast<const double*>(value));
        break;
      case eKind::Text: AppendText(out, *static_cast<const std::string*>(value)); break;
      case eKind::Vec2:
      case eKind::Vec3:
      case eKind::Vec4:
      case eKind::Int2:
      case eKind::Rect:
      case eKind::Color: SmallValue(type.kind, value); break;
      case eKind::Record: Record(type.record(), value, enclosing); break;
      case eKind::Shared:
      case eKind::Optional:
        if (type.count(value) > 0) Value(*type.item, type.at(changeable, 0), enclosing);
        else Nothing(type, enclosing);
        break;
      case eKind::List:
      case eKind::Array: List(type, changeable); break;
      case eKind::Map: Map(type, changeable); break;
      case eKind::Resource: {
        const Resource* resource = type.getResource(value);
        AppendText(out, resource ? std::string_view(resource->name) : std::string_view());
        break;
      }
      case eKind::Ref:
      case eKind::Other: out += "null"; break;
    }
  }

 private:
  // ---- What isn't there

  // Writes what stands for a value that doesn't exist: 0, an empty text, and so on.
  void Nothing(const ValueType& type, const EnclosingRecords* enclosing) {
    switch (type.kind) {
      case eKind::Bool: out += "false"; break;
      case eKind::Enum: Member(type, 0); break;
      case eKind::Int:
      case eKind::Unsigned:
      case eKind::Float: out += '0'; break;
      case eKind::Text:
      case eKind::Resource: out += "\"\""; break;
      case eKind::Vec2:
      case eKind::Vec3:
      case eKind::Vec4:
      case eKind::Int2:
      case eKind::Rect:
      case eKind::Color: {
        constexpr float ZEROS[4] = {};  // They also stand for the whole numbers of an Int2.
        SmallValue(type.kind, ZEROS);
        break;
      }
      case eKind::Record: NoRecord(type.record(), enclosing); break;
      case eKind::Shared: {
        // If the record holds such a pointer itself, this would never end.
        const bool isEndless = type.item->record && enclosing && enclosing->Has(type.item->record());
        if (form.nulls || isEndless) out += "null";
        else Nothing(*type.item, enclosing);
        break;
      }
      case eKind::List:
      case eKind::Array: out += form.nulls ? "null" : "[]"; break;
      case eKind::Map: {
        const auto writeNone = [](size_t) {};
        if (form.objects) out += "{}";
        else Entries(0, writeNone, writeNone);
        break;
      }
      case eKind::Optional:
      case eKind::Ref:
      case eKind::Other: out += "null"; break;
    }
  }

  void NoRecord(const TypeInfo& type, const EnclosingRecords* enclosing) {
    const EnclosingRecords inside{&type, enclosing};
    const auto isWritten = [](const FieldInfo& field) {
      return CanBeWritten(field) && field.type->kind != eKind::Optional && !field.optional;
    };
    Members(type, isWritten, [&](const FieldInfo& field) { Nothing(*field.type, &inside); });
  }

  // ---- Lines and marks

  // Begins a new line if each value is to have its own.
  void Line() {
    if (form.indented) out.append("\n").append(size_t(depth) * 2, ' ');
  }
  void Colon() { out += form.indented ? ": " : ":"; }
  // The name of a field has no characters that need an escape.
  void Name(std::string_view name) {
    out += '"';
    out += name;
    out += '"';
    Colon();
  }
  // Writes `count` items between these two characters. `item` writes the one with the index that it gets.
  template <class F>
  void Series(char open, char close, size_t count, F&& item) {
    out += open;
    depth++;
    for (size_t i = 0; i < count; i++) {
      if (i > 0) out += ',';
      Line();
      item(i);
    }
    depth--;
    if (count > 0) Line();
    out += close;
  }

  void Member(const ValueType& type, int64_t number) {
    if (form.names && type.names) AppendText(out, type.names().NameOf(number));
    else AppendNumber(out, number);
  }

  void SmallValue(eKind kind, const void* value) {
    const JsonParts parts = PartsOf(kind);
    Series('{', '}', size_t(parts.count), [&](size_t i) {
      Name(parts.names[i]);
      if (kind == eKind::Int2) AppendNumber(out, static_cast<const int*>(value)[i]);
      else AppendNumber(out, static_cast<const float*>(value)[i]);
    });
  }

  void Record(const TypeInfo& type, const void* record, const EnclosingRecords* enclosing) {
    const EnclosingRecords inside{&type, enclosing};
    Members(type, [&](const FieldInfo& field) { return IsWritten(field, field.In(record)); },
            [&](const FieldInfo& field) { Value(*field.type, field.In(record), &inside); });
  }

  // Writes an object with the fields for which `isWritten` is true. `writeValue` writes their values.
  template <class IS_WRITTEN, class WRITE>
  void Members(const TypeInfo& type, IS_WRITTEN&& isWritten, WRITE&& writeValue) {
    out += '{';
    depth++;
    bool isFirst = true;
    for (const FieldInfo& field : type.fields) {
      if (!isWritten(field)) continue;
      if (!isFirst) out += ',';
      isFirst = false;
      Line();
      Name(field.json);
      writeValue(field);
    }
    depth--;
    if (!isFirst) Line();
    out += '}';
  }

  void List(const ValueType& type, void* list) {
    const size_t count = type.count(list);
    if (count == 0 && form.nulls) out += "null";
    else Series('[', ']', count, [&](size_t i) { Value(*type.item, type.at(list, i), nullptr); });
  }

  void Map(const ValueType& type, void* map) {
    const size_t count = type.count(map);
    const auto writeKey = [&](size_t i) { Value(*type.key, type.keyAt(map, i), nullptr); };
    const auto writeValue = [&](size_t i) { Value(*type.item, type.at(map, i), nullptr); };
    if (!form.objects) return Entries(count, writeKey, writeValue);
    Series('{', '}', count, [&](size_t i) {
      AppendText(out, ToText(*type.key, type.keyAt(map, i)));
      Colon();
      writeValue(i);
    });
  }

  // A map as its keys and its values.
  template <class KEY, class VALUE>
  void Entries(size_t count, KEY&& writeKey, VALUE&& writeValue) {
    Series('{', '}', 2, [&](size_t part) {
      const bool areKeys = part == 0;
      Name(areKeys ? "_keys" : "_values");
      if (areKeys) Series('[', ']', count, writeKey);
      else Series('[', ']', count, writeValue);
    });
  }

  const Json::Form form;
  int depth = 0;
};
}  // namespace

std::string Json::Write(const ValueType& type, const void* value, const Form& form) {
  JsonWriter writer(form);
  writer.Value(type, value, nullptr);
  return std::move(writer.out);
}
