/*
 * Reads the names and values of an enumeration out of its declaration text, and looks them up in
 * either direction by going through the members in order. When two share a value, NameOf gives the
 * one declared first.
 */
#include "engine/types/Enum.h"

#include <charconv>

#include "engine/core/Text.h"

const EnumInfo::Member* EnumInfo::Find(std::string_view wanted, bool ignoreCase) const {
  for (const Member& member : members)
    if (Text::Same(member.name, wanted, ignoreCase)) return &member;
  return nullptr;
}

std::string EnumInfo::NameOf(int64_t value) const {
  for (const Member& member : members)
    if (member.value == value) return member.name;
  return std::to_string(value);
}

EnumInfo ReadEnum(const char* name, const char* list) {
  constexpr std::string_view EQUALS = " = ";
  EnumInfo info{name, {}};
  int64_t value = 0;  // as in C++, a member without a number is one more than the member before it
  for (std::string_view rest = list; !rest.empty();) {
    std::string_view member = rest.substr(0, rest.find(','));
    // Skips the comma too, except behind the last member, where none follows.
    rest.remove_prefix(std::min(member.size() + 1, rest.size()));
    member.remove_prefix(std::min(member.find_first_not_of(' '), member.size()));
    const size_t equals = member.find(EQUALS);
    // "None = -1, Menu, Popup = 5" gives -1, 0 and 5: Menu has no number and takes the counted
    // value.
    if (equals != std::string_view::npos)
      std::from_chars(member.data() + equals + EQUALS.size(), member.data() + member.size(), value);
    info.members.push_back({std::string(member.substr(0, member.find(' '))), value});
    value++;
  }
  return info;
}
