// Enum.h: enumerations whose members are known by name, for files, tables, the server and log lines.
//
//   ENUM(eLayer, Menu, Popup = 5)     // in a header: declares `enum class eLayer`
//   ENUM_NAMES(eLayer)                // in its .cpp file
//
//   NameOf(eLayer::Popup)             // "Popup"
//   Parse<eLayer>("Menu")             // eLayer::Menu; empty for a name that no member has
//   COUNT_OF<eLayer>                  // 2, the number of members
//
// A member's value, if given, is a plain number and no expression. Within a class, write NESTED_ENUM instead of ENUM.
//
// A header that only has fields of the type can do without the list of members:
//
//   enum class eLayer : int;
//   NAMES(eLayer)
#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

struct EnumInfo {
  struct Member {
    std::string name;
    int64_t value;
  };
  std::string name;
  std::vector<Member> members;  // in the order of their declaration

  // Null when no member has this name.
  const Member* Find(std::string_view name, bool ignoreCase = false) const;
  // The member's name, or the number as text when no member has it.
  std::string NameOf(int64_t value) const;
};

template <class E>
std::string NameOf(E value) {
  return NamesOf(E()).NameOf(int64_t(value));
}

template <class E>
std::optional<E> Parse(std::string_view name, bool ignoreCase = false) {
  const EnumInfo::Member* member = NamesOf(E()).Find(name, ignoreCase);
  return member ? std::optional<E>(E(member->value)) : std::nullopt;
}

template <class E>
constexpr int COUNT_OF = [] {
  int count = 1;
  for (const char* c = ListOf(E()); *c; c++)
    if (*c == ',') count++;
  return count;
}();

// ---- The macros
//
// ENUM keeps the list of members as a text, which ListOf gives. ENUM_NAMES reads names and values out of that text.

#define NAMES(Enum) const EnumInfo& NamesOf(Enum);
#define ENUM(Enum, ...)                                       \
  enum class Enum : int { __VA_ARGS__ };                      \
  constexpr const char* ListOf(Enum) { return #__VA_ARGS__; } \
  NAMES(Enum)
#define NESTED_ENUM(Enum, ...)                                       \
  enum class Enum : int { __VA_ARGS__ };                             \
  friend constexpr const char* ListOf(Enum) { return #__VA_ARGS__; } \
  friend NAMES(Enum)
#define ENUM_NAMES(Enum)                                          \
  const EnumInfo& NamesOf(Enum) {                                 \
    static const EnumInfo info = ReadEnum(#Enum, ListOf(Enum())); \
    return info;                                                  \
  }

// Reads a list of members as it stands in the code: "None = -1, Menu, Popup = 5".
EnumInfo ReadEnum(const char* name, const char* list);
