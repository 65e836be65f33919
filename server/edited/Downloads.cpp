#include "edited/Downloads.h"

#include <zip.h>

#include <algorithm>
#include <filesystem>
#include <stdexcept>

#include "World.h"
#include "edited/Files.h"

namespace home {

namespace fs = std::filesystem;

// ---- Folders in one piece

static std::vector<fs::path> FilesIn(const fs::path& folder) {
  std::vector<fs::path> files;
  for (const auto& entry : fs::recursive_directory_iterator(folder, fs::directory_options::follow_directory_symlink)) {
    const bool isHidden = entry.path().filename().string()[0] == '.';
    if (entry.is_regular_file() && !isHidden) files.push_back(entry.path());
  }
  std::ranges::sort(files);
  return files;
}

// Makes a ZIP archive of a folder as it is now.
static std::string Pack(const fs::path& folder) {
  zip_error_t error{};
  zip_source_t* bytes = zip_source_buffer_create(nullptr, 0, 0, &error);
  zip_source_keep(bytes);
  zip_t* archive = zip_open_from_source(bytes, ZIP_TRUNCATE, &error);
  if (!archive) throw std::runtime_error("can't make an archive");
  for (const fs::path& file : FilesIn(folder))
    zip_file_add(archive, fs::relative(file, folder).c_str(), zip_source_file(archive, file.c_str(), 0, 0), ZIP_FL_ENC_UTF_8);
  const bool isPacked = zip_close(archive) == 0 && zip_source_open(bytes) == 0;
  std::string packed;
  if (isPacked) {
    zip_source_seek(bytes, 0, SEEK_END);
    packed.resize(size_t(std::max<zip_int64_t>(0, zip_source_tell(bytes))));
    zip_source_seek(bytes, 0, SEEK_SET);
    zip_source_read(bytes, packed.data(), packed.size());
    zip_source_close(bytes);
  }
  zip_source_free(bytes);
  if (!isPacked) throw std::runtime_error("can't pack " + folder.string());
  return packed;
}

// ---- Single files

static const char* TypeOf(const std::string& path) {
  if (path.ends_with(".png")) return "image/png";
  if (path.ends_with(".json")) return "application/json";
  return path.ends_with(".csv") ? "text/csv" : "application/octet-stream";
}

// Where a file may lie. Of the content folder's other parts, such as the gift codes, games get nothing.
std::vector<std::string> Downloads::FoldersFor(const std::string& path) const {
  const std::string& content = world.options.content;
  const bool isOfDesigners = path.starts_with("/tables/") || path == "/liveops.zip";
  if (isOfDesigners) return {content};
  return {content + "/files", world.options.built};
}

bool Downloads::Find(const std::string& path, Reply& reply) const {
  constexpr uintmax_t LARGEST = 64 << 20;  // bytes
  if (!IsSafePath(path)) return false;
  for (const std::string& folder : FoldersFor(path)) {
    std::error_code error;
    const fs::path file = folder + path;
    if (fs::is_regular_file(file, error) && fs::file_size(file, error) <= LARGEST) {
      reply.body = ReadFile(file);
      reply.type = TypeOf(path);
      return true;
    }
    const fs::path unpacked = fs::path(file).replace_extension();
    if (path.ends_with(".zip") && fs::is_directory(unpacked, error)) {
      reply.body = Pack(unpacked);
      reply.type = TypeOf(path);
      return true;
    }
  }
  return false;
}

}  // namespace home
