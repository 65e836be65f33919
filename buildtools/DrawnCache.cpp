// DrawnCache.cpp: each file begins with the picture's size, and then has its pixels.
#include "DrawnCache.h"

#include "Files.h"

using Clock = fs::file_time_type::clock;

DrawnCache::DrawnCache(const fs::path& folder) : folder(folder) { fs::create_directories(folder); }

fs::path DrawnCache::FileOf(uint64_t key) const { return folder / Hex(key); }

// False if the file is missing or shorter than the size. The struct's bytes are read as they are,
// so another layout of PictureSize would make existing files unreadable.
static bool ReadSize(std::ifstream& file, PictureSize& size) {
  return bool(file.read(reinterpret_cast<char*>(&size), sizeof size));
}

std::optional<PictureSize> DrawnCache::Find(uint64_t key) const {
  std::ifstream file(FileOf(key), std::ios::binary);
  PictureSize size{};
  if (!ReadSize(file, size)) return {};
  fs::last_write_time(FileOf(key), Clock::now());  // by which DropOld knows that it is in use
  return size;
}

// WriteFile renames a finished file into place, so other threads and checkouts never find half a
// picture under this key.
void DrawnCache::Keep(uint64_t key, const DrawnPicture& drawn) const {
  const std::string_view size(reinterpret_cast<const char*>(&drawn.size), sizeof drawn.size);
  WriteFile(FileOf(key), {size, AsBytes(drawn.pixels.data)});
}

// The pixels cover width x height, what is left after cutting, not the full size.
Pixels DrawnCache::Read(uint64_t key) const {
  std::ifstream file(FileOf(key), std::ios::binary);
  PictureSize size{};
  if (!ReadSize(file, size)) throw std::runtime_error("can't read " + FileOf(key).string());
  Pixels pixels(size.width, size.height);
  file.read(reinterpret_cast<char*>(pixels.data.data()), std::streamsize(pixels.data.size()));
  return pixels;
}

void DrawnCache::DropOld() const {
  const auto longAgo = Clock::now() - std::chrono::hours(24 * 30);
  std::error_code gone;  // Another checkout may delete the same file.
  // The order of the conditions matters: last_write_time sets `gone` before it is tested. On
  // failure it returns the earliest possible time, which would pass as old without the second
  // test.
  for (const fs::directory_entry& entry : fs::directory_iterator(folder))
    if (entry.last_write_time(gone) < longAgo && !gone) fs::remove(entry.path(), gone);
}
