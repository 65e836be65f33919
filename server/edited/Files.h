// Files.h: reads and writes whole files, and looks at paths that come from outside.
#pragma once
#include <filesystem>
#include <string>

namespace home {

std::string ReadFile(const std::filesystem::path& file);  // empty if it can't be read

// A number that differs whenever anything in the file is different: also when an older one is put back with its old date. 0 if
// there is no such file.
size_t StateOfFile(const std::filesystem::path& file);
size_t StateOfFolder(const std::filesystem::path& folder);  // of all files in it

// Makes the file's folder, too, if there is none. Until the new file is whole, the old one stays in its place. False: it
// can't be written.
[[nodiscard]] bool WriteFile(const std::filesystem::path& file, const std::string& text);

// Whether a path such as "/tables/pinatas.csv" stays within the folder that it is put behind, and leads to no hidden file.
bool IsSafePath(const std::string& path);

}  // namespace home
