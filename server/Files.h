// Files.h: whole files of the home server.
#pragma once
#include <filesystem>
#include <string>

namespace home {

std::string ReadFile(const std::filesystem::path& file);  // empty when it can't be read
// With its folder. The old one stays until the new one is whole.
bool WriteFile(const std::filesystem::path& file, const std::string& text);

}  // namespace home
