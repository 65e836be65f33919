// Files.h: reads and writes whole files, and looks at paths that come from outside.
#pragma once
#include <filesystem>
#include <string>

namespace home {

std::string ReadFile(const std::filesystem::path& file);  // empty if it can't be read

// Makes the file's folder, too, if there is none. Until the new file is whole, the old one stays in its place. False: it
// can't be written.
[[nodiscard]] bool WriteFile(const std::filesystem::path& file, const std::string& text);

// Whether a path such as "/tables/pinatas.csv" stays within the folder that it is put behind, and leads to no hidden file.
bool IsSafePath(const std::string& path);

}  // namespace home
