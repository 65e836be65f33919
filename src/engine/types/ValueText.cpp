/*
 * Turns values that are known only by a ValueType into short texts and back. FromText and ToText
 * choose a reader or writer by kind, and lists and optional values come back to them for what they
 * hold, so an item is handled like a single value. Records, maps and lists of items without a
 * short text go to Json instead. The readers of numbers, colors and lists parse into a local or
 * new value and store it once the whole text fits.
 */
#include "engine/types/ValueText.h"

#include <charconv>
#include <cstring>

#include "engine/core/Text.h"
#include "engine/data/Json.h"
#include "engine/data/LinkText.h"
#include "engine/types/AnyInteger.h"

namespace {
// Gives a view into the caller's text, not a copy. In " 5 " the first and last characters found
// are both at 1, so the length is 1 - 1 + 1 = 1.
std::string_view WithoutBlanks(std::string_view text) {
  const size_t first = text.find_first_not_of(" \t\r\n");
  if (first == std::string_view::npos) return {};
  return text.substr(first, text.find_last_not_of(" \t\r\n") - first + 1);
}

// Lists of such items are written as short texts, all others as JSON.
bool HasShortText(const ValueType& item) {
  // FromText and ToText both ask this, so a list is read in the form in which it is written. A
  // list inside a list isn't short: both levels would be split at the same mark.
  switch (item.kind) {
    case eKind::Record:
    case eKind::List:
    case eKind::Array:
    case eKind::Map:
    case eKind::Optional:
    case eKind::Shared:
    case eKind::Ref:
    case eKind::Other: return false;
    default: return true;
  }
}

// Tells ReadList whether a comma can separate items: "10,20" is two items for a list of whole
// numbers, but one for a list of Vec2.
bool MayHoldCommas(const ValueType& type) {
  switch (type.kind) {
    case eKind::Text:
    case eKind::Vec2:
    case eKind::Vec3:
    case eKind::Vec4:
    case eKind::Int2:
    case eKind::Rect:
    case eKind::Color: return true;
    default: return false;
  }
}

// ---- From text. All of these give false, and leave the value as it is, when the text doesn't fit.

template <class T>
bool ReadNumber(std::string_view text, T& value) {
  text = WithoutBlanks(text);
  // std::from_chars accepts neither a leading plus nor blanks.
  if (text.starts_with('+')) text.remove_prefix(1);
  T number{};
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  // Stopping early is a failure too, so "5x" doesn't fit. A number too large for T gives an error
  // instead of wrapping around.
  if (error != std::errc() || end != text.data() + text.size()) return false;
  // std::from_chars also reads "inf" and "nan", which are refused here.
  if constexpr (std::is_floating_point_v<T>)
    if (!std::isfinite(number)) return false;
  value = number;
  return true;
}

// ReadNumber works on the integer type that WithInteger hands it, and so checks its range: 300
// doesn't fit one unsigned byte, nor does -1.
bool ReadInteger(std::string_view text, const ValueType& type, void* value) {
  return WithInteger(type, value, [&](auto& number) { return ReadNumber(text, number); });
}

bool ReadFloat(std::string_view text, const ValueType& type, void* value) {
  // The pointer has no type, so the size decides how many bytes are written.
  if (type.size == sizeof(float)) return ReadNumber(text, *static_cast<float*>(value));
  return ReadNumber(text, *static_cast<double*>(value));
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
  const EnumInfo::Member* member = type.names ? type.names().Find(WithoutBlanks(text), true) : nullptr;
  // A number is accepted even if no member has it, as long as it fits the integer.
  if (!member) return ReadInteger(text, type, value);
  WithInteger(type, value, [&](auto& number) { number = std::remove_reference_t<decltype(number)>(member->value); });
  return true;
}

// Numbers with commas between them. Gives how many there were; 0 when there are more than `most`, or when something is no
// number.
template <class T>
int ReadNumbers(std::string_view text, T* numbers, int most) {
  // With `most` = 2, "1,2" returns 2 at its last number, but "1,2,3" still has a comma after the
  // second, so the loop runs out. `numbers` may be partly filled by then, so callers pass a local
  // buffer.
  for (int count = 1; count <= most; count++) {
    const size_t comma = text.find(',');
    if (!ReadNumber(text.substr(0, comma), numbers[count - 1])) return 0;
    if (comma == std::string_view::npos) return count;
    text.remove_prefix(comma + 1);
  }
  return 0;
}

// A value that consists of `size` numbers, of which the last ones may be missing: there must be at least `least`. A single
// number stands for all of them, so "2" is the scale 2,2,2.
template <class T>
bool ReadVector(std::string_view text, void* value, int size, int least) {
  T numbers[4];
  int count = ReadNumbers(text, numbers, size);
  if (count == 1) {
    std::fill(numbers + 1, numbers + size, numbers[0]);
    count = size;
  }
  if (count < least) return false;
  // Copies just the numbers that were given: "1,2" for a Vec3 sets the first two and leaves the
  // third as it was. The type must keep its numbers in a row from its first byte.
  std::memcpy(value, numbers, sizeof(T) * size_t(count));
  return true;
}

// #RRGGBB, #RRGGBBAA, or three or four numbers from 0 to 1.
bool ReadColor(std::string_view text, void* value) {
  Color color;
  text = WithoutBlanks(text);
  if (text.starts_with('#')) {
    text.remove_prefix(1);
    uint32_t code = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), code, 16);
    if (error != std::errc() || end != text.data() + text.size()) return false;
    // "#FF880080" has eight digits: code >> 8 is FF8800, and the alpha is 0x80, so 128 / 255 or
    // about 0.5.
    if (text.size() == 6) color = Color::Hex(code);
    else if (text.size() == 8) color = Color::Hex(code >> 8, float(code & 255) / 255);
    else return false;
  } else if (ReadNumbers(text, &color.r, 4) < 3) {
    // Unlike in ReadVector, a single number isn't enough. With three, the alpha stays that of a
    // new Color.
    return false;
  }
  *static_cast<Color*>(value) = color;
  return true;
}

// The items are views, so `text` must outlive them. Blanks alone give no items, but empty pieces
// count: "10;20;" gives three, and the empty last one fits no number.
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
  // Another mark than ';' is kept as the caller gave it.
  if (mark == ';' && !hasMark && !MayHoldCommas(*type.item)) mark = ',';
  const std::vector<std::string_view> items = SplitItems(text, mark);
  const bool isFixed = type.kind == eKind::Array;
  // Fewer items are accepted, and the rest become those of a new array: "1;2" makes 1, 2, 0 of
  // three whole numbers, whatever they were before.
  if (isFixed && items.size() > type.count(value)) return false;

  // The items go into a new list first: if one of them doesn't fit, the old list stays whole.
  const NewValue made = type.makeNew();
  // Arrays have their full size already, and their `resize` is null.
  if (!isFixed) type.resize(made.get(), items.size());
  for (size_t i = 0; i < items.size(); i++)
    if (!FromText(items[i], *type.item, type.at(made.get(), i))) return false;
  type.copy(value, made.get());
  return true;
}

// An empty text empties an optional or shared value.
bool ReadOptional(std::string_view text, const ValueType& type, void* value, char listMark) {
  // Tested before the item's type sees the text, so blanks empty an optional string instead of
  // being stored in it.
  if (WithoutBlanks(text).empty()) {
    type.resize(value, 0);
    return true;
  }
  // A missing value must exist before it can be read into, and is removed again if the text
  // doesn't fit. An existing one is changed in place, which all owners of a shared record see.
  const bool wasEmpty = type.count(value) == 0;
  if (wasEmpty) type.resize(value, 1);
  const bool fits = FromText(text, *type.item, type.at(value, 0), listMark);
  if (!fits && wasEmpty) type.resize(value, 0);
  return fits;
}

bool ReadJson(std::string_view text, const ValueType& type, void* value) {
  try {
    // A JsonError becomes the plain false of the other readers; other exceptions pass through.
    return Json::Read(text, type, value, Json::eFields::All);
  } catch (const JsonError&) {
    return false;
  }
}

// ---- To text

template <class T>
std::string NumberText(T number) {
  if constexpr (std::is_floating_point_v<T>) return Text::Number(number);
  else return std::to_string(number);
}

template <class T>
std::string NumbersText(const T* numbers, int count) {
  std::string text = NumberText(numbers[0]);
  for (int i = 1; i < count; i++) text += "," + NumberText(numbers[i]);
  return text;
}

// #RRGGBB, and for colors that aren't opaque #RRGGBBAA.
std::string ColorText(const Color& color) {
  constexpr char HEX[] = "0123456789ABCDEF";
  // 0.5 * 255 = 127.5 is rounded to 128 and written as 80. The clamp keeps both indexes into HEX
  // from 0 to 15.
  const auto byteOf = [](float part) { return uint32_t(std::lround(Clamp01(part) * 255)); };
  std::vector<uint32_t> bytes = {byteOf(color.r), byteOf(color.g), byteOf(color.b)};
  // Compares the rounded byte: an alpha of 0.999 gives 254.7, so 255, and is left out.
  const bool isOpaque = byteOf(color.a) == 255;
  if (!isOpaque) bytes.push_back(byteOf(color.a));
  std::string text = "#";
  for (uint32_t byte : bytes) text += {HEX[byte >> 4], HEX[byte & 15]};
  return text;
}

// The cast only satisfies WithInteger: the lambda takes the number by value, so nothing is
// changed.
std::string IntegerText(const ValueType& type, const void* value) {
  return WithInteger(type, const_cast<void*>(value), [](auto number) { return std::to_string(number); });
}

std::string MemberText(const ValueType& type, const void* value) {
  // Without names the number is written, which ReadMember takes back.
  return type.names ? type.names().NameOf(IntegerOf(type, value)) : IntegerText(type, value);
}

std::string ListText(const ValueType& type, const void* list, char listMark) {
  std::string text;
  const size_t count = type.count(list);
  for (size_t i = 0; i < count; i++) {
    if (i > 0) text += listMark;
    // The mark isn't passed on, because HasShortText keeps lists of lists away from here.
    text += ToText(*type.item, type.at(const_cast<void*>(list), i));
  }
  return text;
}
}  // namespace

bool FromText(std::string_view text, const ValueType& type, void* value, char listMark) {
  // Without a default case, compilers can warn when a new eKind is not handled here.
  switch (type.kind) {
    case eKind::Bool: return ReadBool(text, value);
    case eKind::Int:
    case eKind::Unsigned: return ReadInteger(text, type, value);
    case eKind::Float: return ReadFloat(text, type, value);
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
    case eKind::Int:
    case eKind::Unsigned: return IntegerText(type, value);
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
      // ReadOptional turns this empty text back into a missing value.
      if (type.count(value) == 0) return "";
      return ToText(*type.item, type.at(const_cast<void*>(value), 0), listMark);
    case eKind::List:
    case eKind::Array: return HasShortText(*type.item) ? ListText(type, value, listMark) : Json::Write(type, value);
    case eKind::Resource: return ResourceText(type, value);
    case eKind::Ref: return TargetText(*static_cast<const Handle*>(value));
    case eKind::Record:
    case eKind::Map: return Json::Write(type, value);
    case eKind::Other: return "?";
  }
  return "";
}
