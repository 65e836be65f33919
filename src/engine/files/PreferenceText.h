// PreferenceText.h: the preferences as a text, for their file and for another device.
//
// There is a line for each preference: its type (i, f or t), key and value, with tabs between. In the file, a last line
// counts the others and holds a checksum, so that a damaged file is noticed.
#pragma once
#include <map>
#include <optional>
#include <string>

struct Preference {
  static constexpr char INT = 'i', FLOAT = 'f', TEXT = 't';
  char type;
  std::string value;
  bool operator==(const Preference&) const = default;
};
using PreferenceMap = std::map<std::string, Preference>;  // by key

namespace PreferenceText {
std::string LineOf(const std::string& key, const Preference& preference);
// Adds the preferences of these lines. Gives false if one of them is no such line.
bool AddLines(const std::string& lines, PreferenceMap& preferences);

std::string WriteFile(const PreferenceMap& preferences);
// None if the file is damaged.
std::optional<PreferenceMap> ReadFile(const std::string& text);
}  // namespace PreferenceText
