/*
 * Turns values that are described by type tables into JSON text and back. Writing is one recursive
 * descent: Writer::Value chooses by kind, and records, lists and maps call it again for their
 * parts, with a null pointer standing for a value full of zeros. Reading takes two passes:
 * CheckText walks the whole text and throws before anything is stored, then a Reader goes over it
 * again with a new Cursor and stores what fits. That order matters, since the second pass ignores
 * the results of many Take calls and reads texts without looking for the end.
 */
#include "engine/data/Json.h"

#include <charconv>

#include "engine/core/Text.h"

namespace {
// ---- Writing

// Record types that are being written, from the inside out.
struct Outer {
  const TypeInfo* type;
  // Each link lives on the stack of a Writer::Record call, so the chain may only be used while
  // that call runs.
  const Outer* next;
  bool Has(const TypeInfo& other) const { return type == &other || (next && next->Has(other)); }
};

template <class T>
void AppendNumber(std::string& out, T number) {
  // Enough for the longest results: 20 characters for a 64-bit integer, 24 for a double in its
  // shortest form. That is why the error of to_chars is not looked at.
  char digits[32];
  auto end = std::to_chars(digits, digits + sizeof digits, number).ptr;
  out.append(digits, end);
}

// JSON has no way to write infinity or NaN, so both become 0.
void AppendFloat(std::string& out, float number) { AppendNumber(out, std::isfinite(number) ? number : 0.0f); }

// Copies whole runs of plain characters and stops only where an escape is needed. Bytes from 0x80
// on are passed through, so UTF-8 stays as it is.
void AppendText(std::string& out, std::string_view text) {
  static constexpr char HEX[] = "0123456789abcdef";
  out += '"';
  size_t done = 0;
  for (size_t i = 0; i < text.size(); i++) {
    // Unsigned, because a signed char would make the bytes of UTF-8 negative, and they would pass
    // for control characters below 0x20.
    unsigned char c = text[i];
    if (c >= 0x20 && c != '"' && c != '\\') continue;
    out.append(text, done, i - done);
    done = i + 1;
    switch (c) {
      case '"': out += "\\\""; break;
      case '\\': out += "\\\\"; break;
      case '\n': out += "\\n"; break;
      case '\r': out += "\\r"; break;
      case '\t': out += "\\t"; break;
      default: out += {'\\', 'u', '0', '0', HEX[c >> 4], HEX[c & 15]};
    }
  }
  // The run behind the last escape, or the whole text if there was none.
  out.append(text, done);
  out += '"';
}

// Widens by size and sign: the byte 0xFF gives -1 when signed and 255 when unsigned. Unsigned
// values of 8 bytes come back as the same bits in an int64_t, so the caller has to cast them to
// uint64_t again.
int64_t ReadInteger(const ValueType& type, const void* value) {
  bool isSigned = type.kind != eKind::Unsigned;
  switch (type.size) {
    case 1: return isSigned ? int64_t(*static_cast<const int8_t*>(value)) : *static_cast<const uint8_t*>(value);
    case 2: return isSigned ? int64_t(*static_cast<const int16_t*>(value)) : *static_cast<const uint16_t*>(value);
    case 4: return isSigned ? int64_t(*static_cast<const int32_t*>(value)) : *static_cast<const uint32_t*>(value);
    default: return *static_cast<const int64_t*>(value);
  }
}

// The floats and integers that small values consist of.
struct Parts {
  const char* names[4];
  int count;
};
// The names stand in the order of memory, as writer and reader use the index of a name as the
// index of the number. A count of 0 means that the kind has no such parts, which Reader::Value
// uses as a test.
Parts PartsOf(eKind kind) {
  switch (kind) {
    case eKind::Vec2:
    case eKind::Int2: return {{"x", "y"}, 2};
    case eKind::Vec3: return {{"x", "y", "z"}, 3};
    case eKind::Vec4: return {{"x", "y", "z", "w"}, 4};
    case eKind::Rect: return {{"x", "y", "width", "height"}, 4};
    case eKind::Color: return {{"r", "g", "b", "a"}, 4};
    default: return {{}, 0};
  }
}

// Decides whether a field gets a member at all. Only optional fields are left out for being empty
// or zero; the others are written even without a record, when `value` is null.
bool Written(const FieldInfo& field, const void* value) {
  const ValueType& type = *field.type;
  if (field.tableOnly || type.kind == eKind::Ref || type.kind == eKind::Other) return false;
  // Comes before the test of field.optional, so an empty one is left out whether or not the field
  // is marked.
  if (type.kind == eKind::Optional) return value && type.count(value) > 0;
  if (!field.optional) return true;
  if (!value) return false;
  if (type.kind == eKind::Text) return !static_cast<const std::string*>(value)->empty();
  if (type.count) return type.count(value) > 0;
  if (type.kind == eKind::Resource) return type.getResource(value) != nullptr;
  // Zero means that all bytes are zero: a Vec2 of 0, 0 is left out, but -0.0f is written, as its
  // sign bit is set.
  for (uint32_t i = 0; type.canCopyBytes && i < type.size; i++)
    if (static_cast<const char*>(value)[i]) return true;
  // Without comparable bytes there is no telling whether the value is zero, so it is written.
  return !type.canCopyBytes;
}

struct Writer {
  Json::Form form;
  std::string out;
  int depth = 0;

  void Line() {
    // Two spaces for each open bracket; at depth 2 a line begins with four. The compact form gets
    // no line breaks at all.
    if (form.indented) out.append("\n").append(size_t(depth) * 2, ' ');
  }
  // Writes `count` items between the marks.
  template <class F>
  void Series(char open, char close, size_t count, F&& item) {
    out += open;
    depth++;
    for (size_t i = 0; i < count; i++) {
      if (i) out += ',';
      Line();
      item(i);
    }
    // Goes down before the last line break, so the closing mark lines up with the line that opened
    // it. Without items there is no break, which gives [] or {}.
    depth--;
    if (count) Line();
    out += close;
  }
  void Name(std::string_view name) {  // of a field: nothing in it needs an escape
    out += '"';
    out += name;
    out += form.indented ? "\": " : "\":";
  }

  // Without a record, all members are zero.
  void Record(const TypeInfo& type, const void* record, const Outer* outer) {
    // Puts this record in front of the chain, so that empty shared pointers further in can see
    // which types they are inside of.
    Outer self{&type, outer};
    out += '{';
    depth++;
    // Series can't be used here: how many fields are written is only known after asking Written
    // for each, and a comma must not follow one that was left out.
    bool first = true;
    for (const FieldInfo& field : type.fields) {
      const void* value = record ? field.In(record) : nullptr;
      if (!Written(field, value)) continue;
      if (!first) out += ',';
      first = false;
      Line();
      Name(field.json);
      Value(*field.type, value, &self);
    }
    depth--;
    if (!first) Line();
    out += '}';
  }

  void List(const ValueType& type, void* list) {
    size_t count = list ? type.count(list) : 0;
    // Items start a new chain. That can't go on forever for missing values, because a list without
    // an address has no items.
    if (count == 0 && form.nulls) out += "null";
    else Series('[', ']', count, [&](size_t i) { Value(*type.item, type.at(list, i), nullptr); });
  }

  void Map(const ValueType& type, void* map) {
    size_t count = map ? type.count(map) : 0;
    // Names in JSON must be texts, so in this form each key goes through ToText, whatever its
    // type.
    if (form.objects) {
      Series('{', '}', count, [&](size_t i) {
        AppendText(out, ToText(*type.key, type.keyAt(map, i)));
        out += form.indented ? ": " : ":";
        Value(*type.item, type.at(map, i), nullptr);
      });
      return;
    }
    // Goes through the map twice, first for the keys and then for the values. The reader pairs
    // them by position, so both rounds must use the same index for the same entry.
    Series('{', '}', 2, [&](size_t part) {
      Name(part == 0 ? "_keys" : "_values");
      Series('[', ']', count, [&](size_t i) {
        if (part == 0) Value(*type.key, type.keyAt(map, i), nullptr);
        else Value(*type.item, type.at(map, i), nullptr);
      });
    });
  }

  // A null `value` is allowed for every kind and gives what a zero value would: 0, false, an empty
  // text, or a record with zeros in its fields.
  void Value(const ValueType& type, const void* value, const Outer* outer) {
    void* changeable = const_cast<void*>(value);  // the table has one form of access for readers and writers
    switch (type.kind) {
      case eKind::Bool: out += value && *static_cast<const bool*>(value) ? "true" : "false"; break;
      case eKind::Enum:
        if (form.names && type.names) {
          AppendText(out, type.names().NameOf(value ? ReadInteger(type, value) : 0));
          break;
        }
        // Without names, an enumeration is written as its number.
        [[fallthrough]];
      case eKind::Int: AppendNumber(out, value ? ReadInteger(type, value) : 0); break;
      // The cast brings back large values: the bits of -1 are written as 18446744073709551615.
      case eKind::Unsigned: AppendNumber(out, value ? uint64_t(ReadInteger(type, value)) : 0); break;
      // A float is written as a float, not widened first: 0.1f gives 0.1, while the same number as
      // a double would give 0.10000000149011612.
      case eKind::Float:
        if (!value) out += '0';
        else if (type.size == 4) AppendFloat(out, *static_cast<const float*>(value));
        else if (double number = *static_cast<const double*>(value); std::isfinite(number)) AppendNumber(out, number);
        else out += '0';
        break;
      case eKind::Text: AppendText(out, value ? *static_cast<const std::string*>(value) : std::string_view()); break;
      case eKind::Vec2:
      case eKind::Vec3:
      case eKind::Vec4:
      case eKind::Int2:
      case eKind::Rect:
      case eKind::Color: {
        Parts parts = PartsOf(type.kind);
        Series('{', '}', size_t(parts.count), [&](size_t i) {
          Name(parts.names[i]);
          if (!value) out += '0';
          else if (type.kind == eKind::Int2) AppendNumber(out, static_cast<const int*>(value)[i]);
          else AppendFloat(out, static_cast<const float*>(value)[i]);
        });
        break;
      }
      case eKind::Record: Record(type.record(), value, outer); break;
      // An empty pointer is written as its item with no value, and that goes on into the item's
      // own fields. If a record Node has an empty pointer to Node, the chain already holds Node
      // and null is written; without that test the zeros would nest without end.
      case eKind::Shared:
        if (value && type.count(value)) Value(*type.item, type.at(changeable, 0), outer);
        else if (form.nulls) out += "null";
        else if (type.item->record && outer && outer->Has(type.item->record())) out += "null";  // it would never end
        else Value(*type.item, nullptr, outer);
        break;
      // As a field, an empty one has already been left out by Written, so this null appears for
      // items of lists, values of maps and the outermost value.
      case eKind::Optional:
        if (value && type.count(value)) Value(*type.item, type.at(changeable, 0), outer);
        else out += "null";
        break;
      case eKind::List:
      case eKind::Array: List(type, changeable); break;
      case eKind::Map: Map(type, changeable); break;
      // Only the name is written, or an empty text when there is no resource.
      case eKind::Resource: {
        Resource* resource = value ? type.getResource(value) : nullptr;
        AppendText(out, resource ? std::string_view(resource->name) : std::string_view());
        break;
      }
      case eKind::Ref:
      case eKind::Other: out += "null"; break;
    }
  }
};

// ---- Reading

constexpr int DEEPEST = 200;

// Counts from 1. In "ab\ncd" the place 4 is behind one line break and that line starts at 3, so
// the result is 2:2.
std::string PlaceIn(std::string_view text, size_t at) {
  size_t line = 1, start = 0;
  for (size_t i = 0; i < at && i < text.size(); i++) {
    if (text[i] != '\n') continue;
    line++;
    start = i + 1;
  }
  return std::to_string(line) + ":" + std::to_string(at - start + 1);
}

// Walks over JSON text. Skip checks the grammar; everything after one full Skip may rely on it.
class Cursor {
 public:
  explicit Cursor(std::string_view text) : text(text) {
    if (text.starts_with("\xEF\xBB\xBF")) at = 3;
  }

  // Passes over white space but leaves the character itself in place, so it can be called
  // repeatedly. The end of the text gives '\0'.
  char Next() {
    while (at < text.size() && (text[at] == ' ' || text[at] == '\n' || text[at] == '\r' || text[at] == '\t')) at++;
    return at < text.size() ? text[at] : '\0';
  }
  // Even when it gives false, the white space before the character has been passed.
  bool Take(char c) {
    if (Next() != c) return false;
    at++;
    return true;
  }
  [[noreturn]] void Fail(const char* what) const { throw JsonError(PlaceIn(text, at) + ": " + what); }

  void Skip(int depth = 0) {
    switch (char c = Next()) {
      case '{':
      case '[': {
        // Limits the recursion, and with it that of the Reader, which only sees texts that got
        // through here. The outermost bracket has depth 0, so 201 levels are accepted and the next
        // one fails.
        if (depth > DEEPEST) Fail("too deep");
        char end = c == '{' ? '}' : ']';
        at++;
        if (Take(end)) return;
        do {
          if (c == '{') {
            if (Next() != '"') Fail("a member's name is missing");
            SkipText();
            if (!Take(':')) Fail("a colon is missing");
          }
          // Behind a comma a value must follow, so [1,] fails here: the bracket is tried as a
          // number and has no digits.
          Skip(depth + 1);
        } while (Take(','));
        if (!Take(end)) Fail(c == '{' ? "a comma or } is missing" : "a comma or ] is missing");
        return;
      }
      case '"': SkipText(); return;
      case 't': SkipWord("true"); return;
      case 'f': SkipWord("false"); return;
      case 'n': SkipWord("null"); return;
      // Everything else is tried as a number, the end of the text too, which gives "a value is
      // missing".
      default: SkipNumber();
    }
  }
  // The value as it stands in the text.
  std::string_view Raw() {
    // Passes the white space first, so that `start` is at the value itself.
    Next();
    size_t start = at;
    Skip();
    return text.substr(start, at - start);
  }

  // A text; `space` is only used when it has escapes.
  std::string_view Text(std::string& space) {
    Next();
    // Steps over the opening quote. The loops below have no test for the end, as Skip has already
    // found the closing quote.
    size_t start = ++at;
    while (text[at] != '"' && text[at] != '\\') at++;
    // Without escapes the result is a view into the JSON text and nothing is copied. Otherwise it
    // is a view into `space` and lasts only until that is used again.
    if (text[at] == '"') return text.substr(start, at++ - start);
    space.assign(text, start, at - start);
    while (text[at] != '"') {
      if (text[at] != '\\') {
        space += text[at++];
        continue;
      }
      char c = text[at + 1];
      at += 2;
      switch (c) {
        case 'b': space += '\b'; break;
        case 'f': space += '\f'; break;
        case 'n': space += '\n'; break;
        case 'r': space += '\r'; break;
        case 't': space += '\t'; break;
        case 'u': AppendLetter(space); break;
        // A quote, a backslash and a slash stand for themselves.
        default: space += c;
      }
    }
    at++;
    return space;
  }

  size_t Place() const { return at; }
  // A zero byte within the text looks like the end to Next, so the position has to be compared as
  // well.
  bool AtEnd() { return Next() == '\0' && at >= text.size(); }

 private:
  void SkipText() {
    for (at++; at < text.size(); at++) {
      unsigned char c = text[at];
      if (c == '"') {
        at++;
        return;
      }
      if (c < 0x20) Fail("a text is not closed");
      if (c != '\\') continue;
      at++;
      // strchr also finds the zero that ends its list, so a zero byte behind the backslash needs a
      // test of its own.
      if (at >= text.size() || !std::strchr("\"\\/bfnrtu", text[at]) || !text[at]) Fail("an unknown escape");
      if (text[at] != 'u') continue;
      for (int i = 0; i < 4; i++)
        if (++at >= text.size() || !std::isxdigit(static_cast<unsigned char>(text[at]))) Fail("an unknown escape");
    }
    Fail("a text is not closed");
  }
  void SkipWord(std::string_view word) {
    // Near the end substr gives less than the word, which then differs. Letters behind it, as in
    // "truex", fail later, where a comma, a bracket or the end is expected.
    if (text.substr(at, word.size()) != word) Fail("a value is missing");
    at += word.size();
  }
  void SkipNumber() {
    size_t start = at;
    auto digits = [&] {
      size_t first = at;
      while (at < text.size() && text[at] >= '0' && text[at] <= '9') at++;
      return at > first;
    };
    // Steps over the character if it is there. ++at is at least 1, so it counts as true.
    auto sign = [&](char c) { return at < text.size() && text[at] == c && ++at; };
    sign('-');
    if (!digits()) {
      // Goes back, so that the message for "-x" points to the minus.
      at = start;
      Fail("a value is missing");
    }
    if (sign('.') && !digits()) Fail("a number is broken");
    if (sign('e') || sign('E')) {
      sign('+') || sign('-');
      if (!digits()) Fail("a number is broken");
    }
  }
  uint32_t FourDigits() {
    uint32_t code = 0;
    std::from_chars(text.data() + at, text.data() + at + 4, code, 16);
    at += 4;
    return code;
  }
  void AppendLetter(std::string& out) {
    uint32_t code = FourDigits();
    if (code >= 0xD800 && code < 0xDC00 && text.substr(at, 2) == "\\u") {
      // Remembered in case the second code is not the lower half of a pair. It is then read again,
      // as a character of its own.
      size_t before = at;
      at += 2;
      uint32_t low = FourDigits();
      if (low >= 0xDC00 && low < 0xE000) code = 0x10000 + ((code - 0xD800) << 10) + (low - 0xDC00);
      else at = before;
    }
    if (code >= 0xD800 && code < 0xE000) code = 0xFFFD;  // half a pair
    Text::Append(out, code);
  }

  std::string_view text;
  size_t at = 0;
};

template <class T>
bool StoreInteger(void* value, std::string_view digits) {
  T number{};
  auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), number);
  // All digits must be used. For "5.0" the integer ends at the point, so the number is read again
  // as a double below.
  if (error == std::errc() && end == digits.data() + digits.size()) {
    *static_cast<T*>(value) = number;
    return true;
  }
  // Other programs write 5 as 5.0.
  double real = 0;
  std::from_chars(digits.data(), digits.data() + digits.size(), real);
  // Compares with one beyond each limit, since the fraction is cut off: for uint8_t, 255.9 becomes
  // 255 and 300 is refused. What is refused leaves the value untouched.
  if (!(real > double(std::numeric_limits<T>::min()) - 1 && real < double(std::numeric_limits<T>::max()) + 1)) return false;
  *static_cast<T*>(value) = T(real);
  return true;
}

bool StoreNumber(const ValueType& type, void* value, std::string_view digits) {
  bool isSigned = type.kind != eKind::Unsigned;
  switch (type.kind) {
    // Reader::Value hands over true and false as "1" and "0", so they arrive here as digits, and
    // number fields accept them too.
    case eKind::Bool: *static_cast<bool*>(value) = digits != "0"; return true;
    case eKind::Float: {
      double number = 0;
      if (type.size == 8)
        return std::from_chars(digits.data(), digits.data() + digits.size(), number).ec == std::errc() &&
               (*static_cast<double*>(value) = number, true);
      // Read as a float at once, since going through a double could round twice.
      float small = 0;
      if (std::from_chars(digits.data(), digits.data() + digits.size(), small).ec != std::errc()) return false;
      *static_cast<float*>(value) = small;
      return true;
    }
    case eKind::Int:
    case eKind::Unsigned:
    case eKind::Enum:
      switch (type.size) {
        case 1: return isSigned ? StoreInteger<int8_t>(value, digits) : StoreInteger<uint8_t>(value, digits);
        case 2: return isSigned ? StoreInteger<int16_t>(value, digits) : StoreInteger<uint16_t>(value, digits);
        case 4: return isSigned ? StoreInteger<int32_t>(value, digits) : StoreInteger<uint32_t>(value, digits);
        default: return isSigned ? StoreInteger<int64_t>(value, digits) : StoreInteger<uint64_t>(value, digits);
      }
    default: return false;
  }
}

struct Reader {
  Cursor cursor;
  std::string_view text;
  bool all = false;
  std::vector<std::string>* problems = nullptr;
  // Shared by all texts that are read, so a view from cursor.Text must be used before the next
  // text is read.
  std::string space;
  std::string_view member;  // the one that is being read, to name it in problems

  void Report(size_t place, const std::string& what) {
    if (problems) problems->push_back(PlaceIn(text, place) + ": " + what);
  }

  std::string Here() const { return member.empty() ? "here" : std::string(member); }

  void Value(const ValueType& type, void* value) {
    char c = cursor.Next();
    size_t place = cursor.Place();
    // After the check only null can begin with n. It is passed over, and kinds other than these
    // two keep their value.
    if (c == 'n') {
      cursor.Skip();
      if (type.kind == eKind::Shared || type.kind == eKind::Optional) type.resize(value, 0);
      return;
    }
    // An item is made only if there is none. One that exists is read into, so its fields that are
    // not in the text stay as they are. The cursor has not moved past the value, so the inner call
    // sees it from its start.
    if (type.kind == eKind::Shared || type.kind == eKind::Optional) {
      if (type.count(value) == 0) type.resize(value, 1);
      Value(*type.item, type.at(value, 0));
      return;
    }
    if (c == '"') {
      std::string_view read = cursor.Text(space);
      if (type.kind == eKind::Text) static_cast<std::string*>(value)->assign(read);
      else if (!FromText(std::string(read), type, value)) Report(place, "\"" + std::string(read) + "\" does not fit " + Here());
      return;
    }
    if (c == '{' && type.kind == eKind::Record) return Record(type.record(), value);
    if (c == '{' && type.kind == eKind::Map) return Map(type, value);
    if (c == '{' && PartsOf(type.kind).count) return SmallValue(type, value);
    if (c == '[' && (type.kind == eKind::List || type.kind == eKind::Array)) return List(type, value);

    // Takes the whole value before asking whether it fits. Reading can then go on behind it, even
    // for an object where a number belongs.
    std::string_view raw = cursor.Raw();
    if (c == 't' || c == 'f') raw = c == 't' ? "1" : "0";
    if (c == '{' || c == '[' || !StoreNumber(type, value, raw)) Report(place, "this value does not fit " + Here());
  }

  void Record(const TypeInfo& type, void* record) {
    size_t expected = 0;  // members mostly come in the order of the fields
    // CheckText also lets null through for an object; the record then stays unchanged.
    if (!cursor.Take('{')) return cursor.Skip();
    if (cursor.Take('}')) return;
    do {
      cursor.Next();
      size_t place = cursor.Place();
      std::string_view name = cursor.Text(space);
      cursor.Take(':');
      const FieldInfo* field = Field(type, name, expected);
      // Without `all`, a Ref or a tableOnly field is skipped without a report, as it is known but
      // not to be set.
      if (field && (all || (field->type->kind != eKind::Ref && !field->tableOnly))) {
        // Takes field->json, not `name`, which may lie in `space` and be overwritten by the value.
        // The name above is put back afterwards, because records nest.
        std::string_view above = std::exchange(member, field->json);
        Value(*field->type, field->In(record));
        member = above;
      } else {
        if (!field) Report(place, type.name + " has no field \"" + std::string(name) + "\". Is it in FIELDS_OF?");
        cursor.Skip();
      }
    } while (cursor.Take(','));
    cursor.Take('}');
  }
  static const FieldInfo* Field(const TypeInfo& type, std::string_view name, size_t& expected) {
    size_t count = type.fields.size();
    for (size_t step = 0; step < count; step++) {
      // Starts at the expected field and goes around once: with 4 fields and 3 expected, step 2
      // gives 3 + 2 - 4 = 1. Members in the order of the fields are thus found at the first
      // comparison.
      size_t i = expected + step < count ? expected + step : expected + step - count;
      if (type.fields[i].json != name) continue;
      expected = i + 1 < count ? i + 1 : 0;
      return &type.fields[i];
    }
    return nullptr;
  }

  void SmallValue(const ValueType& type, void* value) {
    static const ValueType& number = TypeOf<float>();
    static const ValueType& integer = TypeOf<int>();
    Parts parts = PartsOf(type.kind);
    cursor.Take('{');
    if (cursor.Take('}')) return;
    do {
      std::string_view name = cursor.Text(space);
      cursor.Take(':');
      int i = 0;
      while (i < parts.count && parts.names[i] != name) i++;
      // Unknown parts are skipped, and parts that are not in the text keep their value. Each part
      // has 4 bytes, so "y" is stored at offset 4.
      if (i == parts.count) cursor.Skip();
      else Value(type.kind == eKind::Int2 ? integer : number, static_cast<char*>(value) + i * 4);
    } while (cursor.Take(','));
    cursor.Take('}');
  }

  void List(const ValueType& type, void* list) {
    bool fixed = type.kind == eKind::Array;
    size_t count = 0;
    // A list is replaced by what is in the text. An array is not emptied, so elements beyond the
    // end of the text's list keep their value.
    if (!fixed) type.resize(list, 0);
    cursor.Take('[');
    if (cursor.Take(']')) return;
    do {
      // Grows by one before each item. The address of the item is asked for after that, as growing
      // may move the items.
      if (!fixed) type.resize(list, count + 1);
      // Surplus items are skipped: an array of 3 takes the first three of five.
      if (fixed && count >= type.count(list)) cursor.Skip();
      else Value(*type.item, type.at(list, count));
      count++;
    } while (cursor.Take(','));
    cursor.Take(']');
  }

  // Either two lists, or by hand: {"key":value}.
  void Map(const ValueType& type, void* map) {
    type.reset(map);
    // A copy of the cursor marks a place in the text. The first round only looks for the two
    // lists; the entries are read afterwards from these marks.
    Cursor start = cursor, keys = cursor, values = cursor;
    bool hasKeys = false, hasValues = false;
    cursor.Take('{');
    if (cursor.Take('}')) return;
    do {
      std::string_view name = cursor.Text(space);
      cursor.Take(':');
      bool list = cursor.Next() == '[';
      if (list && name == "_keys") hasKeys = true, keys = cursor;
      if (list && name == "_values") hasValues = true, values = cursor;
      cursor.Skip();
    } while (cursor.Take(','));
    cursor.Take('}');
    // Values without keys can't be assigned, so the map stays empty.
    if (hasValues && !hasKeys) return;

    Cursor after = cursor;
    cursor = hasKeys ? keys : start;
    cursor.Take(hasKeys ? '[' : '{');
    // An empty object has returned above, so the form by hand has at least one entry.
    bool any = hasKeys ? cursor.Next() != ']' : true;
    hasValues = hasValues && values.Take('[') && values.Next() != ']';
    while (any) {
      struct Entry {
        Reader* reader;
        const ValueType& type;
        void* map;
        void* value;
      } entry{this, type, map, nullptr};
      // The function captures nothing, so all it needs comes in through Entry. The key is read by
      // Value as well: a member's name is a text, which FromText turns into the type of the key.
      type.key->withNew([](void* key, void* context) {
        Entry& entry = *static_cast<Entry*>(context);
        entry.reader->Value(*entry.type.key, key);
        entry.value = entry.type.insert(entry.map, key);
      }, &entry);
      if (!hasKeys) {
        cursor.Take(':');
        Value(*type.item, entry.value);
      } else if (type.item->reset) {
        type.item->reset(entry.value);  // the later one of two equal keys counts
        // With fewer values than keys, the remaining entries keep the value from the reset. With
        // more, the surplus is never looked at.
        if (hasValues) {
          // Value reads from `cursor`, so the two places are exchanged for the length of one
          // value. The comma taken before the swap back is therefore the one in the list of
          // values.
          std::swap(cursor, values);
          Value(*type.item, entry.value);
          hasValues = cursor.Take(',');
          std::swap(cursor, values);
        }
      }
      any = cursor.Take(',');
    }
    // The loop may have ended inside one of the lists, so the cursor goes back to behind the whole
    // map.
    cursor = after;
  }
};

// False when there is nothing to read; throws when the text is broken.
bool CheckText(std::string_view text, bool object, bool list) {
  Cursor cursor(text);
  if (cursor.AtEnd()) return false;
  char first = cursor.Next();
  // null passes as an object, but not as a list below.
  if (object && first != '{' && first != 'n') cursor.Fail("an object is expected");
  if (list && first != '[') cursor.Fail("a list is expected");
  cursor.Skip();
  if (!cursor.AtEnd()) cursor.Fail("the text should end here");
  return true;
}
}  // namespace

std::string Json::Write(const ValueType& type, const void* value, const Form& form) {
  Writer writer{form, {}};
  writer.Value(type, value, nullptr);
  // Moved, as returning a member of a local would otherwise copy the text.
  return std::move(writer.out);
}

bool Json::Read(std::string_view text, const ValueType& type, void* value, bool all) {
  bool object = type.kind == eKind::Record || type.kind == eKind::Map || type.kind == eKind::Shared;
  if (!CheckText(text, object, type.kind == eKind::List)) return false;
  Reader{Cursor(text), text, all, nullptr, {}}.Value(type, value);
  return true;
}

bool Json::Read(std::string_view text, const TypeInfo& type, void* record, bool all) {
  if (!CheckText(text, true, false)) return false;
  Reader{Cursor(text), text, all, nullptr, {}}.Record(type, record);
  return true;
}

std::vector<std::string> Json::Check(std::string_view text, const TypeInfo& type) {
  std::vector<std::string> problems;
  try {
    if (!CheckText(text, true, false)) return {"1:1: the file is empty"};
  } catch (const JsonError& error) {
    // The grammar check stops at the first error, so a broken text gives a single line.
    return {error.what()};
  }
  // Reads into a record that is thrown away, with all fields allowed, so that Ref and tableOnly
  // fields are tested too.
  std::shared_ptr<void> record = type.createShared();
  Reader{Cursor(text), text, true, &problems, {}}.Record(type, record.get());
  return problems;
}

bool Json::ReadItems(std::string_view text, const ValueType& list, void* value, std::string_view member) {
  Cursor cursor(text);
  // Anything but an object goes to Read, the empty text included, which gives false and leaves the
  // list alone.
  if (cursor.Next() != '{') return Read(text, list, value);
  Cursor check(text);
  // Checks the object before the list is emptied, so a broken one throws while the list is still
  // untouched. Text and Take below rely on it.
  check.Skip();
  list.resize(value, 0);
  std::string space;
  cursor.Take('{');
  if (cursor.Take('}')) return true;
  do {
    std::string_view name = cursor.Text(space);
    bool wanted = name == member;
    cursor.Take(':');
    std::string_view raw = cursor.Raw();
    // The first member with that name decides; later ones are not looked at.
    if (wanted) return Read(raw, list, value);
  } while (cursor.Take(','));
  return true;
}
