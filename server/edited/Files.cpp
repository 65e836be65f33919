#include "edited/Files.h"

#include <fstream>

namespace home {

namespace fs = std::filesystem;

std::string ReadFile(const fs::path& file) {
  std::ifstream in(file, std::ios::binary);
  return {std::istreambuf_iterator<char>(in), {}};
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
