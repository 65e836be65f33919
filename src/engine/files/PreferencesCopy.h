// PreferencesCopy.h: takes a part of the player's preferences to another device, as one text.
#pragma once
#include <string>
#include <vector>

namespace Preferences {
// The preferences with these keys. A name that ends with "*" stands for all keys that begin so.
std::string Copy(const std::vector<std::string>& names);
// Deletes the preferences with these names, and sets those of the copy.
void Replace(const std::vector<std::string>& names, const std::string& copy);
}  // namespace Preferences
