/*
 * Reads whole files, and replaces them by way of a dot-named neighbour in the same folder.
 */
#include "Files.h"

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
  // Closing flushes the buffer, so a failed write is noticed before the rename.
  out.close();
  if (out) fs::rename(unfinished, file, error);
  return out && !error;
}

}  // namespace home
