// Values as short texts, both ways.
#include "engine/core/Fields.h"

#include <charconv>

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/data/Json.h"
#include "engine/data/Layouts.h"
#include "engine/data/Resources.h"
#include "engine/scene/Component.h"

namespace {
std::string_view Trim(std::string_view text) {
  size_t first = text.find_first_not_of(" \t\r\n");
  if (first == std::string_view::npos) return {};
  return text.substr(first, text.find_last_not_of(" \t\r\n") - first + 1);
}

// The whole text must be one number that fits T, or the value keeps what it had: 300 is out of
// range for a uint8_t, and "12px" stops before the end.
template <class T>
bool ReadNumber(std::string_view text, void* value) {
  text = Trim(text);
  if (text.starts_with('+')) text.remove_prefix(1);
  T number{};
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  if (error != std::errc() || end != text.data() + text.size()) return false;
  // from_chars also reads "inf" and "nan", which are refused here.
  if constexpr (std::is_floating_point_v<T>)
    if (!std::isfinite(number)) return false;
  *static_cast<T*>(value) = number;
  return true;
}

// The size picks the type to read, so that the range check and the number of bytes written match
// the field. Every kind but Unsigned is read as signed, enums among them.
bool ReadInteger(std::string_view text, const ValueType& type, void* value) {
  bool isSigned = type.kind != eKind::Unsigned;
  switch (type.size) {
    case 1: return isSigned ? ReadNumber<int8_t>(text, value) : ReadNumber<uint8_t>(text, value);
    case 2: return isSigned ? ReadNumber<int16_t>(text, value) : ReadNumber<uint16_t>(text, value);
    case 4: return isSigned ? ReadNumber<int32_t>(text, value) : ReadNumber<uint32_t>(text, value);
    default: return isSigned ? ReadNumber<int64_t>(text, value) : ReadNumber<uint64_t>(text, value);
  }
}

bool ReadBool(std::string_view text, void* value) {
  text = Trim(text);
  auto is = [&](std::string_view word) {
    // Setting bit 32 makes a capital ASCII letter small, so "TRUE" matches. The sizes must be
    // equal first, because std::equal reads as much of the word as the text is long.
    return text.size() == word.size() &&
           std::equal(text.begin(), text.end(), word.begin(), [](char a, char b) { return (a | 32) == b; });
  };
  bool yes = text == "1" || is("true");
  if (!yes && text != "0" && !is("false")) return false;
  *static_cast<bool*>(value) = yes;
  return true;
}

bool ReadEnum(std::string_view text, const ValueType& type, void* value) {
  const EnumInfo::Member* member = type.names ? type.names().Find(Trim(text), true) : nullptr;
  if (!member) return ReadInteger(text, type, value);
  std::memcpy(value, &member->value, type.size);  // little-endian, as all our machines
  return true;
}

// Numbers with commas between; how many there were, or 0 when the text is not that.
template <class T>
int ReadNumbers(std::string_view text, T* numbers, int most) {
  int count = 0;
  // An empty piece fails like any other that is no number, so "1,,2" and "1," give 0. Numbers
  // before the bad piece are written by then, so callers read into a local first.
  while (count < most) {
    size_t comma = text.find(',');
    if (!ReadNumber<T>(text.substr(0, comma), &numbers[count])) return 0;
    count++;
    if (comma == std::string_view::npos) return count;
    text.remove_prefix(comma + 1);
  }
  // A comma came after the last number allowed: "1,2,3" with room for two ends here.
  return 0;
}

// One number stands for all.
template <class T>
bool ReadVector(std::string_view text, void* value, int size, int least) {
  T numbers[4];
  int count = ReadNumbers(text, numbers, size);
  if (count == 1) {
    // "2" for a Vec3 becomes 2,2,2.
    for (int i = 1; i < size; i++) numbers[i] = numbers[0];
    count = size;
  }
  if (count < least) return false;
  // Only the numbers given are written. A Vec3 needs just two, so "5,6" sets the first two and
  // leaves the third as it was.
  std::memcpy(value, numbers, sizeof(T) * count);
  return true;
}

bool ReadColor(std::string_view text, void* value) {
  // Filled apart from the value, so a text that fails halfway changes nothing. With three numbers,
  // color.a stays what a new Color has.
  Color color;
  text = Trim(text);
  if (text.starts_with('#')) {
    uint32_t code = 0;
    text.remove_prefix(1);
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), code, 16);
    if (error != std::errc() || end != text.data() + text.size()) return false;
    // The count of digits decides, so leading zeros matter. With eight, the last two are the
    // alpha: "#FF000080" gives FF0000 and 128 / 255, about 0.5.
    if (text.size() == 6) color = Color::Hex(code);
    else if (text.size() == 8) color = Color::Hex(code >> 8, float(code & 255) / 255);
    else return false;
  } else if (ReadNumbers(text, &color.r, 4) < 3) {
    return false;
  }
  *static_cast<Color*>(value) = color;
  return true;
}

// The text of such an item can have commas of its own, so ReadList must not split there. Relies on
// Vec2 to Color standing side by side in eKind.
bool HoldsCommas(const ValueType& type) {
  return type.kind == eKind::Text || (type.kind >= eKind::Vec2 && type.kind <= eKind::Color);
}
// FromText and ToText both choose by this between a marked list and JSON, so what one writes the
// other can read. Relies on the order of eKind.
bool IsShort(const ValueType& type) { return type.kind < eKind::Record || type.kind == eKind::Resource; }

bool ReadList(std::string_view text, const ValueType& type, void* value, char mark) {
  // "1,2,3" is thus three ints although the mark is a semicolon, while "1,2" for a list of Vec2
  // stays one item.
  if (mark == ';' && text.find(';') == std::string_view::npos && !HoldsCommas(*type.item)) mark = ',';
  std::vector<std::string_view> items;
  // Blank text gives no items. A mark at the end opens one more, empty item: "4;" gives "4" and
  // "", and the second fails for a list of ints.
  for (size_t start = 0; !Trim(text).empty();) {
    size_t end = text.find(mark, start);
    items.push_back(text.substr(start, end == std::string_view::npos ? end : end - start));
    if (end == std::string_view::npos) break;
    start = end + 1;
  }
  struct Work {
    const ValueType& type;
    const std::vector<std::string_view>& items;
    void* value;
    bool ok;
  } work{type, items, value, true};
  // An array can't grow, so surplus items fail. With fewer, the rest get what a new array holds,
  // not what the old one had.
  if (type.kind == eKind::Array && items.size() > type.count(value)) return false;
  // The items go into a new value, which is copied only when all of them could be read. One bad
  // item leaves the old list as it was.
  type.withNew([](void* made, void* context) {
    Work& work = *static_cast<Work*>(context);
    if (work.type.resize) work.type.resize(made, work.items.size());
    for (size_t i = 0; i < work.items.size() && work.ok; i++)
      work.ok = FromText(work.items[i], *work.type.item, work.type.at(made, i));
    if (work.ok) work.type.copy(work.value, made);
  }, &work);
  return work.ok;
}

template <class T>
std::string Number(T number) {
  if constexpr (std::is_floating_point_v<T>) return Text::Number(number);
  char digits[32];
  return {digits, std::to_chars(digits, digits + sizeof digits, number).ptr};
}

template <class T>
std::string Joined(const T* numbers, int count) {
  std::string text;
  for (int i = 0; i < count; i++) text += (i ? "," : "") + Number(numbers[i]);
  return text;
}

std::string ColorText(const Color& color) {
  std::string text = "#";
  // Parts outside 0 to 1 are cut off, the others rounded to whole steps: 0.5 gives 127.5, then
  // 128, written as 80.
  auto byte = [](float part) { return uint32_t(std::lround(Clamp01(part) * 255)); };
  for (uint32_t part : {byte(color.r), byte(color.g), byte(color.b), byte(color.a)}) {
    // Seven characters are the # and six digits, so this part is the alpha. It is left out when
    // full, as ReadColor takes six digits, too.
    if (text.size() == 7 && part == 255) break;
    text += "0123456789ABCDEF"[part >> 4];
    text += "0123456789ABCDEF"[part & 15];
  }
  return text;
}
}  // namespace

bool FromText(std::string_view text, const ValueType& type, void* value, char listMark) {
  switch (type.kind) {
    case eKind::Bool: return ReadBool(text, value);
    case eKind::Int:
    case eKind::Unsigned: return ReadInteger(text, type, value);
    case eKind::Float: return type.size == 4 ? ReadNumber<float>(text, value) : ReadNumber<double>(text, value);
    case eKind::Text: static_cast<std::string*>(value)->assign(text); return true;
    case eKind::Enum: return ReadEnum(text, type, value);
    case eKind::Vec2: return ReadVector<float>(text, value, 2, 2);
    case eKind::Vec3: return ReadVector<float>(text, value, 3, 2);
    case eKind::Vec4: return ReadVector<float>(text, value, 4, 4);
    case eKind::Int2: return ReadVector<int>(text, value, 2, 2);
    case eKind::Rect: return ReadVector<float>(text, value, 4, 4);
    case eKind::Color: return ReadColor(text, value);
    case eKind::Optional:
    case eKind::Shared: {
      if (Trim(text).empty()) {
        type.resize(value, 0);
        return true;
      }
      // The item needs a place to be read into. If that had to be made and the text doesn't fit,
      // it is taken away again, so that a failure doesn't turn none into an empty value.
      bool wasNone = type.count(value) == 0;
      if (wasNone) type.resize(value, 1);
      if (FromText(text, *type.item, type.at(value, 0), listMark)) return true;
      if (wasNone) type.resize(value, 0);
      return false;
    }
    case eKind::List:
    case eKind::Array:
      if (IsShort(*type.item)) return ReadList(text, type, value, listMark);
      [[fallthrough]];
    case eKind::Record:
    case eKind::Map: try { return Json::Read(text, type, value, true);
      } catch (const JsonError&) {
        return false;
      }
    case eKind::Resource: {
      std::shared_ptr<Resource> resource;
      // An empty name sets no resource. One that can't be loaded leaves the old one in place.
      if (!text.empty() && !(resource = Resources::Load(type.target, text))) return false;
      type.setResource(value, resource);
      return true;
    }
    case eKind::Ref: {
      // Only templates have names.
      Object* original = text.empty() ? nullptr : Layouts::Load(text);
      if (!text.empty() && !original) return false;
      Tracked* target = original;
      // A Ref to an Object takes the template itself. Otherwise its components are searched for
      // the wanted type or one derived from it. The last that fits is taken, and without one the
      // text fails.
      if (original && type.target != "Object") {
        const TypeInfo* wanted = TypeInfo::Find(type.target);
        target = nullptr;
        for (Component* component : original->Components())
          if (wanted && component->Type().Is(*wanted)) target = component;
        if (!target) return false;
      }
      *static_cast<Handle*>(value) = target ? target->GetHandle() : Handle();
      return true;
    }
    case eKind::Other: return false;
  }
  return false;
}

std::string ToText(const ValueType& type, const void* value, char listMark) {
  switch (type.kind) {
    case eKind::Bool: return *static_cast<const bool*>(value) ? "true" : "false";
    case eKind::Float:
      return type.size == 4 ? Number(*static_cast<const float*>(value)) : Number(*static_cast<const double*>(value));
    case eKind::Text: return *static_cast<const std::string*>(value);
    case eKind::Enum: {
      int64_t number = 0;
      // The way through JSON text widens the number of an enum of any size to 64 bits.
      FromText(Json::Write(type, value), TypeOf<int64_t>(), &number);
      return type.names ? type.names().NameOf(number) : Number(number);
    }
    case eKind::Vec2: return Joined(static_cast<const float*>(value), 2);
    case eKind::Vec3: return Joined(static_cast<const float*>(value), 3);
    case eKind::Vec4:
    case eKind::Rect: return Joined(static_cast<const float*>(value), 4);
    case eKind::Int2: return Joined(static_cast<const int*>(value), 2);
    case eKind::Color: return ColorText(*static_cast<const Color*>(value));
    case eKind::Optional:
    // The const is cast away only to call `at`; nothing is written. None gives an empty text,
    // which FromText reads as none again.
    case eKind::Shared: return type.count(value) ? ToText(*type.item, type.at(const_cast<void*>(value), 0), listMark) : "";
    case eKind::List:
    case eKind::Array: {
      if (!IsShort(*type.item)) return Json::Write(type, value);
      std::string text;
      for (size_t i = 0, count = type.count(value); i < count; i++) {
        if (i) text += listMark;
        text += ToText(*type.item, type.at(const_cast<void*>(value), i));
      }
      return text;
    }
    case eKind::Resource: {
      Resource* resource = type.getResource(value);
      return resource ? resource->name : "";
    }
    case eKind::Ref: {
      // Both casts give null for a null target, so a handle for which nothing is found ends at
      // "none".
      Tracked* target = RefTable::Find(*static_cast<const Handle*>(value));
      if (auto* object = dynamic_cast<Object*>(target)) return object->Path();
      if (auto* component = dynamic_cast<Component*>(target)) return component->object->Path();
      return "none";
    }
    case eKind::Int:
    case eKind::Unsigned:
    case eKind::Record:
    case eKind::Map: return Json::Write(type, value);
    case eKind::Other: return "?";
  }
  return "";
}

void ParseArgument(std::string_view text, const ValueType& type, void* value) {
  if (!FromText(text, type, value)) Log::Error("\"" + std::string(text) + "\" is not what the method takes");
}
