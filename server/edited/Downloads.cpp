/*
 * Turns the address of a download into a body and a content type. An address is tested first, then
 * compared with the two that are made on request, then with the tables, and only what is left is
 * looked for on disk. There, a folder can stand in for a ZIP file of the same name, which is
 * packed in memory for each request. Nothing is kept between calls here.
 */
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
    // Only the last part of the path is tested for the dot, not the folders above it.
    const bool isHidden = entry.path().filename().string()[0] == '.';
    if (entry.is_regular_file() && !isHidden) files.push_back(entry.path());
  }
  // The iterator promises no order, so sorting gives the same list each time.
  std::ranges::sort(files);
  return files;
}

static std::map<std::string, std::string> ReadFolder(const fs::path& folder) {
  std::map<std::string, std::string> files;
  // Names are relative to the folder, so "levels/a/1.json" in "levels" becomes "a/1.json" in the
  // archive.
  for (const fs::path& file : FilesIn(folder)) files[file.lexically_relative(folder)] = ReadFile(file);
  return files;
}

// Makes a ZIP archive of these files, given by their names in it.
static std::string Pack(const std::map<std::string, std::string>& files) {
  zip_error_t error{};
  zip_source_t* bytes = zip_source_buffer_create(nullptr, 0, 0, &error);
  // Closing the archive gives up its hold on this source. The extra reference keeps the packed
  // bytes readable afterwards, until zip_source_free below.
  zip_source_keep(bytes);
  // The buffer is still empty and so no valid archive: ZIP_TRUNCATE starts a new one instead of
  // reading it.
  zip_t* archive = zip_open_from_source(bytes, ZIP_TRUNCATE, &error);
  if (!archive) throw std::runtime_error("can't make an archive");
  // The archive gets pointers to the texts, not copies, and reads them only in zip_close. So
  // `text` must refer to the map's own string; a copy made in the loop would be gone by then.
  for (const auto& [name, text] : files)
    zip_file_add(archive, name.c_str(), zip_source_buffer(archive, text.data(), text.size(), 0), ZIP_FL_ENC_UTF_8);
  // The real packing happens in zip_close, so the bytes can be opened for reading only after it
  // has succeeded.
  const bool isPacked = zip_close(archive) == 0 && zip_source_open(bytes) == 0;
  std::string packed;
  if (isPacked) {
    zip_source_seek(bytes, 0, SEEK_END);
    // The position at the end is the size. A failed tell gives -1, which would become a huge size
    // without the max.
    packed.resize(size_t(std::max<zip_int64_t>(0, zip_source_tell(bytes))));
    zip_source_seek(bytes, 0, SEEK_SET);
    zip_source_read(bytes, packed.data(), packed.size());
    zip_source_close(bytes);
  }
  zip_source_free(bytes);
  if (!isPacked) throw std::runtime_error("can't make an archive");
  return packed;
}

// ---- Single files

static const char* TypeOf(const std::string& path) {
  if (path.ends_with(".png")) return "image/png";
  if (path.ends_with(".json")) return "application/json";
  return path.ends_with(".csv") ? "text/csv" : "application/octet-stream";
}

// Of the content folder, games get only what designers make for them. Its other parts, such as the gift codes, stay here.
bool Downloads::Find(const std::string& path, Reply& reply) const {
  // Comes before any lookup, since FindFile appends the path to folder names as it is.
  if (!IsSafePath(path)) return false;
  // Judged by the ending of the address alone, and set even if nothing is found. ZIP files get the
  // general type.
  reply.type = TypeOf(path);
  if (path == "/liveops.zip") {
    reply.body = Pack(world.offerFiles.Read());
    return true;
  }
  if (path == RemoteSettings::ADDRESS) {
    reply.body = world.remoteSettings.Text();
    return true;
  }
  if (path.starts_with("/tables/")) {
    // Without its first slash, "/tables/pinatas.csv" becomes the name "tables/pinatas.csv", the
    // form that Content::Table uses too. A missing table ends the search here: the disk isn't
    // tried.
    const std::string* table = world.goodFiles.Find(path.substr(1));
    if (table) reply.body = *table;
    return table != nullptr;
  }
  return FindFile(path, reply);
}

bool Downloads::FindFile(const std::string& path, Reply& reply) const {
  constexpr uintmax_t LARGEST = 64 << 20;  // bytes
  // The order decides: what lies in the content folder's "files" hides the same address in
  // `built`, even if it is a folder to be packed there and a finished ZIP file here.
  for (const std::string& folder : {world.options.content + "/files", world.options.built}) {
    std::error_code error;
    const fs::path file = folder + path;
    // With `error` given, a missing file is no exception. If the size can't be read, file_size
    // gives the largest number there is, which fails the comparison.
    if (fs::is_regular_file(file, error) && fs::file_size(file, error) <= LARGEST) {
      reply.body = ReadFile(file);
      return true;
    }
    // "/levels.zip" leads to the folder "/levels". It is tried only after a file of the full name,
    // so a finished archive goes before the folder beside it.
    const fs::path unpacked = fs::path(file).replace_extension();
    if (path.ends_with(".zip") && fs::is_directory(unpacked, error)) {
      reply.body = Pack(ReadFolder(unpacked));
      return true;
    }
  }
  return false;
}

}  // namespace home
