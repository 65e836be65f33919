// PreferencesCopy.h: some preferences as one text, to be put in place elsewhere.
#pragma once
#include <string>
#include <vector>

namespace Preferences {
// A name that ends with "_" stands for all keys that begin so.
std::string Copy(const std::vector<std::string>& names);
void Replace(const std::vector<std::string>& names, const std::string& copy);
}  // namespace Preferences
