#include "engine/files/Compression.h"

#include <zip.h>
#include <zlib.h>

#include <algorithm>
#include <cstring>

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/files/Files.h"

// ---- Gzip, by zlib

// For zlib: the largest window, and the head and checksum of gzip around the data.
static constexpr int WINDOW_BITS = 15 + 16;

std::string Gzip::Pack(std::string_view bytes) {
  constexpr int USUAL_MEMORY_LEVEL = 8;
  z_stream stream{};
  deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, WINDOW_BITS, USUAL_MEMORY_LEVEL, Z_DEFAULT_STRATEGY);
  std::string packed(deflateBound(&stream, uLong(bytes.size())), '\0');
  stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(bytes.data()));
  stream.avail_in = uInt(bytes.size());
  stream.next_out = reinterpret_cast<Bytef*>(packed.data());
  stream.avail_out = uInt(packed.size());
  deflate(&stream, Z_FINISH);
  packed.resize(stream.total_out);
  deflateEnd(&stream);
  return packed;
}

std::optional<std::string> Gzip::Unpack(std::string_view packed, size_t largest) {
  z_stream stream{};
  if (inflateInit2(&stream, WINDOW_BITS) != Z_OK) return std::nullopt;
  stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(packed.data()));
  stream.avail_in = uInt(packed.size());
  std::string bytes;
  int result = Z_OK;
  char buffer[65536];
  while (result == Z_OK && bytes.size() <= largest) {
    stream.next_out = reinterpret_cast<Bytef*>(buffer);
    stream.avail_out = sizeof buffer;
    result = inflate(&stream, Z_NO_FLUSH);
    bytes.append(buffer, sizeof buffer - stream.avail_out);
  }
  inflateEnd(&stream);
  const bool isTooLarge = bytes.size() > largest;
  if (result == Z_STREAM_END && !isTooLarge) return bytes;
  Log::Error(isTooLarge ? "gzip data is larger than it may be" : "gzip data is damaged");
  return std::nullopt;
}

uint32_t Gzip::StatedSize(std::string_view packed) {
  constexpr size_t HEAD_AND_END = 18;  // bytes around the packed data. The last four are the size, lowest byte first.
  if (packed.size() < HEAD_AND_END) return 0;
  const auto* end = reinterpret_cast<const uint8_t*>(packed.data() + packed.size() - 4);
  return uint32_t(end[0]) | uint32_t(end[1]) << 8 | uint32_t(end[2]) << 16 | uint32_t(end[3]) << 24;
}

// ---- Zip archives, by libzip

std::unique_ptr<Zip> Zip::OpenFile(const std::string& path, const std::string& password) {
  std::optional<std::string> bytes = Files::Read(path);
  return bytes ? Open(std::move(*bytes), password, path) : nullptr;
}

std::unique_ptr<Zip> Zip::Open(std::string bytes, const std::string& password, const std::string& origin) {
  std::unique_ptr<Zip> zip(new Zip());
  zip->bytes = std::move(bytes);
  zip->origin = origin;
  zip_error_t error;
  zip_error_init(&error);
  zip_source_t* source = zip_source_buffer_create(zip->bytes.data(), zip->bytes.size(), 0, &error);
  zip_t* archive = source ? zip_open_from_source(source, ZIP_RDONLY, &error) : nullptr;
  if (!archive) {
    Log::Error(origin + " can't be read: " + zip_error_strerror(&error));
    if (source) zip_source_free(source);
    zip_error_fini(&error);
    return nullptr;
  }
  zip_error_fini(&error);
  zip->archive = archive;
  if (!password.empty()) zip_set_default_password(archive, password.c_str());
  zip_int64_t count = zip_get_num_entries(archive, 0);
  if (size_t(count) > MOST_ENTRIES) {
    Log::Error(origin + " has too many entries");
    return nullptr;
  }
  for (zip_int64_t i = 0; i < count; i++) {
    const char* name = zip_get_name(archive, zip_uint64_t(i), 0);
    zip->names.emplace_back(name ? name : "");
  }
  return zip;
}

Zip::~Zip() {
  if (archive) zip_discard(archive);
}

bool Zip::Contains(const std::string& name) const { return zip_name_locate(archive, name.c_str(), 0) >= 0; }

std::optional<std::string> Zip::Read(const std::string& name) const {
  const zip_int64_t index = zip_name_locate(archive, name.c_str(), 0);
  if (index >= 0) return ReadEntry(size_t(index));
  Log::Error("\"" + name + "\" in " + origin + " can't be read: " + zip_strerror(archive));
  return std::nullopt;
}

std::optional<std::string> Zip::ReadEntry(size_t index) const {
  const auto fail = [&](const std::string& what) {
    Log::Error("\"" + names[index] + "\" in " + origin + " " + what);
    return std::nullopt;
  };
  zip_stat_t info;
  if (zip_stat_index(archive, index, 0, &info) != 0) return fail("is damaged");
  if (info.size > LARGEST_ENTRY) return fail("is larger than it may be");
  zip_file_t* file = zip_fopen_index(archive, index, 0);
  if (!file) return fail(std::string("can't be read: ") + zip_strerror(archive));
  std::string content(info.size, '\0');
  const zip_int64_t got = zip_fread(file, content.data(), content.size());
  // libzip tests the checksum only when it is asked for more than there is.
  char more;
  const bool isWhole = got == zip_int64_t(content.size()) && zip_fread(file, &more, 1) == 0;
  const bool isClosed = zip_fclose(file) == 0;
  if (!isWhole || !isClosed) return fail("is damaged");
  return content;
}

// A link that is unpacked could lead later files anywhere.
static bool IsLink(zip_t* zip, size_t entry) {
  constexpr uint32_t KIND_OF_FILE = 0170000, LINK = 0120000;  // as Unix keeps them, in the upper half of the attributes
  zip_uint8_t system = 0;
  zip_uint32_t attributes = 0;
  zip_file_get_external_attributes(zip, entry, 0, &system, &attributes);
  return system == ZIP_OPSYS_UNIX && ((attributes >> 16) & KIND_OF_FILE) == LINK;
}

static bool StaysInFolder(const std::string& name) {
  if (name.empty() || name[0] == '/' || name.find('\\') != name.npos) return false;
  const std::vector<std::string> parts = Text::Split(name, '/');
  return std::find(parts.begin(), parts.end(), "..") == parts.end();
}

bool Zip::Extract(const std::string& folder, size_t largestSum) const {
  size_t sum = 0;
  std::vector<size_t> files;
  std::vector<std::string> paths;
  for (size_t i = 0; i < names.size(); i++) {
    if (IsLink(archive, i) || !StaysInFolder(names[i])) {
      Log::Error(origin + " is refused: \"" + names[i] + "\" would leave its folder");
      return false;
    }
    const bool isFolder = names[i].back() == '/';
    if (isFolder) continue;
    zip_stat_t info;
    const bool isSizeKnown = zip_stat_index(archive, i, 0, &info) == 0;
    if (isSizeKnown) sum += std::min<size_t>(info.size, LARGEST_ENTRY);  // ReadEntry refuses larger ones
    files.push_back(i);
    paths.push_back(folder + "/" + names[i]);
  }
  if (sum > largestSum) {
    Log::Error(origin + " is refused: it is larger than it may be");
    return false;
  }
  return Files::WriteMany(paths, [&](size_t i) -> std::optional<std::string> {
    const std::string folderOfFile = paths[i].substr(0, paths[i].rfind('/'));
    if (!Files::MakeFolder(folderOfFile)) return std::nullopt;
    return ReadEntry(files[i]);
  });
}
