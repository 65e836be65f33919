#include "edited/Files.h"

#include <sys/stat.h>

#include <fstream>

#include "Part.h"

namespace home {

namespace fs = std::filesystem;

std::string ReadFile(const fs::path& file) {
  std::ifstream in(file, std::ios::binary);
  return {std::istreambuf_iterator<char>(in), {}};
}

size_t StateOfFile(const fs::path& file) {
  struct stat found{};
  if (::stat(file.c_str(), &found) != 0) return 0;
  // `st_ctim` says when the file came here. A copied file may bring an old date of its last change along, but never this one.
  return size_t(Mix(found.st_ctim.tv_sec, found.st_ctim.tv_nsec)) + size_t(found.st_size) + 1;
}

size_t StateOfFolder(const fs::path& folder) {
  size_t state = 0;
  std::error_code noFolder;
  for (const auto& entry : fs::directory_iterator(folder, noFolder)) state += StateOfFile(entry.path());
  return state;
}

bool WriteFile(const fs::path& file, const std::string& text) {
  std::error_code error;
  fs::create_directories(file.parent_path(), error);
  fs::path unfinished = file.parent_path() / ("." + file.filename().string());
  std::ofstream out(unfinished, std::ios::binary);
  out << text;
  out.close();
  if (out) fs::rename(unfinished, file, error);
  return out && !error;
}

bool IsSafePath(const std::string& path) {
  const std::string forbidden("\\\0", 2);  // a backslash, and the letter that ends texts of the system
  if (path.empty() || path[0] != '/' || path.find_first_of(forbidden) != path.npos) return false;
  for (size_t slash = 0; slash != path.npos; slash = path.find('/', slash + 1)) {
    const bool isNameEmpty = slash + 1 >= path.size() || path[slash + 1] == '/';
    const bool isHidden = !isNameEmpty && path[slash + 1] == '.';  // also "." and ".."
    if (isNameEmpty || isHidden) return false;
  }
  return true;
}

}  // namespace home
