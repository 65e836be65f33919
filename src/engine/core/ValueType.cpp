// Values as short texts, both ways: `5`, `true`, `Purple`, `10,20`, `#FF8800`.
#include "engine/core/ValueType.h"

#include <charconv>

#include "engine/core/NewValue.h"
#include "engine/core/Text.h"
#include "engine/data/Json.h"
#include "engine/data/Layouts.h"
#include "engine/data/Resources.h"
#include "engine/scene/Component.h"

namespace {
// Gives a view into the given text and copies nothing, so the text must outlive the result. A text
// of blanks alone has no first character to start from and gives an empty view.
std::string_view WithoutBlanks(std::string_view text) {
  const size_t first = text.find_first_not_of(" \t\r\n");
  if (first == std::string_view::npos) return {};
  return text.substr(first, text.find_last_not_of(" \t\r\n") - first + 1);
}

// Lists of these types are written as short texts, all others as JSON.
bool HasShortText(const ValueType& type) { return type.kind < eKind::Record || type.kind == eKind::Resource; }

// This is a range of kinds, so it rests on the order of eKind: a kind that moves into or out of
// Vec2 to Color changes which mark ReadList picks.
bool MayHoldCommas(const ValueType& type) {
  return type.kind == eKind::Text || (type.kind >= eKind::Vec2 && type.kind <= eKind::Color);
}

// ---- From text. All of these give false, and leave the value as it is, when the text doesn't fit.

template <class T>
bool ReadNumber(std::string_view text, void* value) {
  text = WithoutBlanks(text);
  // std::from_chars takes neither blanks nor a plus sign in front, so both go first.
  if (text.starts_with('+')) text.remove_prefix(1);
  T number{};
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  // The number must reach the end of the text: "12a" stops at the "a" and is refused. So is a
  // number that T can't hold, such as "300" for uint8_t.
  if (error != std::errc() || end != text.data() + text.size()) return false;
  // std::from_chars also reads "inf" and "nan", which must not get into a value.
  if constexpr (std::is_floating_point_v<T>)
    if (!std::isfinite(number)) return false;
  *static_cast<T*>(value) = number;
  return true;
}

// The size picks the type that is parsed, and with it the range: "200" fits into one unsigned
// byte, but not into a signed one. Enums come here from ReadMember and count as signed.
bool ReadInteger(std::string_view text, const ValueType& type, void* value) {
  const bool isSigned = type.kind != eKind::Unsigned;
  switch (type.size) {
    case 1: return isSigned ? ReadNumber<int8_t>(text, value) : ReadNumber<uint8_t>(text, value);
    case 2: return isSigned ? ReadNumber<int16_t>(text, value) : ReadNumber<uint16_t>(text, value);
    case 4: return isSigned ? ReadNumber<int32_t>(text, value) : ReadNumber<uint32_t>(text, value);
    default: return isSigned ? ReadNumber<int64_t>(text, value) : ReadNumber<uint64_t>(text, value);
  }
}

bool ReadBool(std::string_view text, void* value) {
  text = WithoutBlanks(text);
  const bool isTrue = text == "1" || Text::Same(text, "true");
  const bool isFalse = text == "0" || Text::Same(text, "false");
  if (!isTrue && !isFalse) return false;
  *static_cast<bool*>(value) = isTrue;
  return true;
}

// Takes the name of a member, in any case, or its number.
bool ReadMember(std::string_view text, const ValueType& type, void* value) {
  // Names go first; only a text that is no name is tried as a number.
  const EnumInfo::Member* member = type.names ? type.names().Find(WithoutBlanks(text), true) : nullptr;
  if (!member) return ReadInteger(text, type, value);
  std::memcpy(value, &member->value, type.size);  // the first bytes hold the number, since all our machines are little-endian
  return true;
}

// Numbers with commas between them. Gives how many there were; 0 when there are more than `most`, or when something is no number.
template <class T>
int ReadNumbers(std::string_view text, T* numbers, int most) {
  // With `most` = 2, "1,2,3" still has a comma after the second number, so the loop runs out and
  // gives 0. In "1,2," the piece behind the last comma is empty, which is no number. Numbers read
  // before a failure stay in the array, so callers pass one of their own and not the value itself.
  for (int count = 1; count <= most; count++) {
    const size_t comma = text.find(',');
    if (!ReadNumber<T>(text.substr(0, comma), &numbers[count - 1])) return 0;
    if (comma == std::string_view::npos) return count;
    text.remove_prefix(comma + 1);
  }
  return 0;
}

// A value that consists of `size` numbers, of which the last ones may be missing: there must be at least `least`. A single number
// stands for all of them, so "2" is the scale 2,2,2.
template <class T>
bool ReadVector(std::string_view text, void* value, int size, int least) {
  T numbers[4];
  int count = ReadNumbers(text, numbers, size);
  // This comes before the check against `least`, so a single number is enough even where four are
  // needed.
  if (count == 1) {
    std::fill(numbers + 1, numbers + size, numbers[0]);
    count = size;
  }
  if (count < least) return false;
  // Only the numbers that were given are copied: "1,2" for a Vec3 sets x and y, and z keeps its
  // old value.
  std::memcpy(value, numbers, sizeof(T) * size_t(count));
  return true;
}

// #RRGGBB, #RRGGBBAA, or three or four numbers from 0 to 1.
bool ReadColor(std::string_view text, void* value) {
  // The numbers are read into this color first, so a failure halfway leaves the value alone. If
  // only three are given, alpha stays as Color's constructor set it.
  Color color;
  text = WithoutBlanks(text);
  if (text.starts_with('#')) {
    text.remove_prefix(1);
    uint32_t code = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), code, 16);
    if (error != std::errc() || end != text.data() + text.size()) return false;
    // The number of digits decides where the parts lie. "#FF880080" has eight: the upper 24 bits
    // are FF8800, and the last byte, 80, is 128 / 255, an alpha of about 0.5.
    if (text.size() == 6) color = Color::Hex(code);
    else if (text.size() == 8) color = Color::Hex(code >> 8, float(code & 255) / 255);
    else return false;
  } else if (ReadNumbers(text, &color.r, 4) < 3) {
    return false;
  }
  *static_cast<Color*>(value) = color;
  return true;
}

// The items are views into the text. A blank text has no items at all, while "a," has two, of
// which the second is empty.
std::vector<std::string_view> SplitItems(std::string_view text, char mark) {
  std::vector<std::string_view> items;
  if (WithoutBlanks(text).empty()) return items;
  size_t start = 0;
  for (size_t end = text.find(mark); end != std::string_view::npos; end = text.find(mark, start)) {
    items.push_back(text.substr(start, end - start));
    start = end + 1;
  }
  items.push_back(text.substr(start));
  return items;
}

bool ReadList(std::string_view text, const ValueType& type, void* value, char mark) {
  const bool hasMark = text.find(mark) != std::string_view::npos;
  // People may write simple lists with commas: "10,20" as a list of whole numbers has two items.
  // For a list of Vec2 it stays one item, since the comma belongs to the vector.
  if (mark == ';' && !hasMark && !MayHoldCommas(*type.item)) mark = ',';
  const std::vector<std::string_view> items = SplitItems(text, mark);
  const bool isFixed = type.kind == eKind::Array;
  // Too many items are refused, but fewer are fine: the remaining places then come from the new
  // array made below, not from the old one.
  if (isFixed && items.size() > type.count(value)) return false;

  // The items go into a new list first: if one of them doesn't fit, the old list stays whole.
  bool fits = true;
  WithNewValue(type, [&](void* made) {
    if (!isFixed) type.resize(made, items.size());
    // The mark isn't passed on, so the items are read with the default one of FromText. The loop
    // ends at the first item that doesn't fit.
    for (size_t i = 0; i < items.size() && fits; i++) fits = FromText(items[i], *type.item, type.at(made, i));
    if (fits) type.copy(value, made);
  });
  return fits;
}

// An empty text empties an optional or shared value.
bool ReadOptional(std::string_view text, const ValueType& type, void* value, char listMark) {
  if (WithoutBlanks(text).empty()) {
    type.resize(value, 0);
    return true;
  }
  // There must be an item to read into. One that was made only for this is removed again if the
  // text doesn't fit, so that an empty value stays empty.
  const bool wasEmpty = type.count(value) == 0;
  if (wasEmpty) type.resize(value, 1);
  const bool fits = FromText(text, *type.item, type.at(value, 0), listMark);
  if (!fits && wasEmpty) type.resize(value, 0);
  return fits;
}

// Turns the exception of the JSON reader into false, so that callers of FromText have a single
// kind of failure to handle.
bool ReadJson(std::string_view text, const ValueType& type, void* value) {
  try {
    return Json::Read(text, type, value, true);
  } catch (const JsonError&) {
    return false;
  }
}

// An empty name sets no resource and counts as success. A name that can't be loaded returns before
// the value is touched. Blanks are not removed here: they are part of the name.
bool ReadResource(std::string_view name, const ValueType& type, void* value) {
  std::shared_ptr<Resource> resource;
  if (!name.empty()) {
    resource = Resources::Load(type.target, name);
    if (!resource) return false;
  }
  type.setResource(value, resource);
  return true;
}

// The name of a layout: the value then refers to its template, or to the template's component of the right type.
bool ReadTemplate(std::string_view name, const ValueType& type, void* value) {
  Tracked* target = nullptr;
  if (!name.empty()) {
    Object* original = Layouts::Load(name);
    if (!original) return false;
    if (type.target == "Object") {
      target = original;
    } else if (const TypeInfo* wanted = TypeInfo::Find(type.target)) {
      // The search goes on after a match, so of several fitting components the last one is taken.
      for (Component* component : original->Components())
        if (component->Type().Is(*wanted)) target = component;
    }
    // Reached with no target if the template lacks such a component, and also if the type's name
    // is unknown.
    if (!target) return false;
  }
  *static_cast<Handle*>(value) = target ? target->GetHandle() : Handle();
  return true;
}

// ---- To text

template <class T>
std::string NumberText(T number) {
  // The number goes on as the type it has: a float that became a double here would lose the mark
  // by which Text writes 0.1f as 0.1.
  if constexpr (std::is_floating_point_v<T>) return Text::Number(number);
  else return std::to_string(number);
}

// Reads `count` numbers that lie one behind the other in memory, which is how ToText can pass a
// vector or a Rect. There must be at least one.
template <class T>
std::string NumbersText(const T* numbers, int count) {
  std::string text = NumberText(numbers[0]);
  for (int i = 1; i < count; i++) text += "," + NumberText(numbers[i]);
  return text;
}

// #RRGGBB, and for colors that aren't opaque #RRGGBBAA.
std::string ColorText(const Color& color) {
  constexpr char HEX[] = "0123456789ABCDEF";
  // Clamping comes first, so that the byte stays below 256 and both of its halves find a digit in
  // HEX. 0.5 becomes 127.5, is rounded to 128 and written as 80.
  const auto byteOf = [](float part) { return uint32_t(std::lround(Clamp01(part) * 255)); };
  std::vector<uint32_t> bytes = {byteOf(color.r), byteOf(color.g), byteOf(color.b)};
  // Judged after rounding: an alpha of 0.999 gives 255 too, and is left out.
  const bool isOpaque = byteOf(color.a) == 255;
  if (!isOpaque) bytes.push_back(byteOf(color.a));
  std::string text = "#";
  for (uint32_t byte : bytes) text += {HEX[byte >> 4], HEX[byte & 15]};
  return text;
}

std::string MemberText(const ValueType& type, const void* value) {
  int64_t number = 0;
  FromText(Json::Write(type, value), number);  // JSON writes the number, whatever its size
  return type.names ? type.names().NameOf(number) : NumberText(number);
}

// An empty list becomes an empty text, which SplitItems turns back into no items. The const_cast
// is there because `at` takes a pointer that isn't const; the list is only read.
std::string ListText(const ValueType& type, const void* list, char listMark) {
  std::string text;
  const size_t count = type.count(list);
  for (size_t i = 0; i < count; i++) {
    if (i > 0) text += listMark;
    text += ToText(*type.item, type.at(const_cast<void*>(list), i));
  }
  return text;
}

// For log lines: where the target is.
std::string TargetText(Handle handle) {
  // A dynamic_cast of null gives null, so a handle for which nothing is found passes both tests
  // and ends at "none". ReadTemplate can't read these paths back, as it expects the name of a
  // layout.
  Tracked* target = RefTable::Find(handle);
  if (auto* object = dynamic_cast<Object*>(target)) return object->Path();
  if (auto* component = dynamic_cast<Component*>(target)) return component->object->Path();
  return "none";
}
}  // namespace

// `value` must point to a value of just this type, since the cases cast it without a check. The
// mark matters only for lists, and for optional or shared values that hold one.
bool FromText(std::string_view text, const ValueType& type, void* value, char listMark) {
  switch (type.kind) {
    case eKind::Bool: return ReadBool(text, value);
    case eKind::Int:
    case eKind::Unsigned: return ReadInteger(text, type, value);
    case eKind::Float: return type.size == sizeof(float) ? ReadNumber<float>(text, value) : ReadNumber<double>(text, value);
    // Taken as it is, with its blanks, so this can't fail.
    case eKind::Text: static_cast<std::string*>(value)->assign(text); return true;
    case eKind::Enum: return ReadMember(text, type, value);
    case eKind::Vec2: return ReadVector<float>(text, value, 2, 2);
    case eKind::Vec3: return ReadVector<float>(text, value, 3, 2);
    case eKind::Vec4: return ReadVector<float>(text, value, 4, 4);
    case eKind::Int2: return ReadVector<int>(text, value, 2, 2);
    case eKind::Rect: return ReadVector<float>(text, value, 4, 4);
    case eKind::Color: return ReadColor(text, value);
    case eKind::Optional:
    case eKind::Shared: return ReadOptional(text, type, value, listMark);
    case eKind::List:
    case eKind::Array: return HasShortText(*type.item) ? ReadList(text, type, value, listMark) : ReadJson(text, type, value);
    case eKind::Record:
    case eKind::Map: return ReadJson(text, type, value);
    case eKind::Resource: return ReadResource(text, type, value);
    case eKind::Ref: return ReadTemplate(text, type, value);
    case eKind::Other: return false;
  }
  return false;
}

std::string ToText(const ValueType& type, const void* value, char listMark) {
  switch (type.kind) {
    case eKind::Bool: return *static_cast<const bool*>(value) ? "true" : "false";
    case eKind::Float:
      if (type.size == sizeof(float)) return NumberText(*static_cast<const float*>(value));
      return NumberText(*static_cast<const double*>(value));
    case eKind::Text: return *static_cast<const std::string*>(value);
    case eKind::Enum: return MemberText(type, value);
    case eKind::Vec2: return NumbersText(static_cast<const float*>(value), 2);
    case eKind::Vec3: return NumbersText(static_cast<const float*>(value), 3);
    case eKind::Vec4:
    case eKind::Rect: return NumbersText(static_cast<const float*>(value), 4);
    case eKind::Int2: return NumbersText(static_cast<const int*>(value), 2);
    case eKind::Color: return ColorText(*static_cast<const Color*>(value));
    case eKind::Optional:
    case eKind::Shared:
      // The empty text stands for "no value", and ReadOptional reads it that way.
      if (type.count(value) == 0) return "";
      return ToText(*type.item, type.at(const_cast<void*>(value), 0), listMark);
    case eKind::List:
    case eKind::Array: return HasShortText(*type.item) ? ListText(type, value, listMark) : Json::Write(type, value);
    case eKind::Resource: {
      const Resource* resource = type.getResource(value);
      return resource ? resource->name : "";
    }
    case eKind::Ref: return TargetText(*static_cast<const Handle*>(value));
    // JSON writes whole numbers as plain digits, and handles their sizes, so no switch over the
    // size is needed here.
    case eKind::Int:
    case eKind::Unsigned:
    case eKind::Record:
    case eKind::Map: return Json::Write(type, value);
    case eKind::Other: return "?";
  }
  return "";
}

// Cuts the name of a type out of a function's signature as compilers spell it: "[with T =
// game::Coin; ...]" gives "Coin". The name ends at the first ";" or "]", and scopes before it are
// dropped. Without "T = " the whole text comes back. The result is a view into `pretty`.
std::string_view TypeNameOf(std::string_view pretty) {
  constexpr std::string_view BEFORE_NAME = "T = ";
  const size_t start = pretty.find(BEFORE_NAME);
  if (start == std::string_view::npos) return pretty;
  std::string_view name = pretty.substr(start + BEFORE_NAME.size());
  name = name.substr(0, name.find_first_of(";]"));
  const size_t scope = name.rfind("::");
  return scope == std::string_view::npos ? name : name.substr(scope + 2);
}
