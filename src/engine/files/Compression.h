// Compression.h: gzip data and zip archives. They may come from outside, so all of it has an upper bound, and damaged data
// gives an empty result and a line in the log. Any thread may use these, each with its own Zip.
#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Gzip {
constexpr size_t LARGEST = size_t(256) << 20;  // bytes: 256 MiB
std::string Pack(std::string_view bytes);
// Empty when the data is damaged, or when it unpacks to more than `largest` bytes.
[[nodiscard]] std::optional<std::string> Unpack(std::string_view packed, size_t largest = LARGEST);
// The unpacked size as the data itself states it, without unpacking it. 0 when the data is too short to be gzip. Sizes of 4
// GiB and more are stated wrongly.
uint32_t StatedSize(std::string_view packed);
}  // namespace Gzip

// A zip archive, which is read from memory.
//
//   if (std::unique_ptr<Zip> pack = Zip::OpenFile(path)) pack->Extract(folder);
class Zip {
 public:
  static constexpr size_t MOST_ENTRIES = 20000;
  static constexpr size_t LARGEST_ENTRY = size_t(64) << 20;  // bytes: 64 MiB
  static constexpr size_t LARGEST_SUM = size_t(512) << 20;

  // Null when it can't be read. `origin` tells in the log where the bytes came from.
  static std::unique_ptr<Zip> Open(std::string bytes, const std::string& password = "",
                                   const std::string& origin = "a zip archive");
  static std::unique_ptr<Zip> OpenFile(const std::string& path, const std::string& password = "");
  ~Zip();

  // The paths of all entries. Those of folders end with "/".
  const std::vector<std::string>& Names() const { return names; }
  bool Contains(const std::string& name) const;
  std::optional<std::string> Read(const std::string& name) const;
  // Writes all files below a folder, or none: it refuses archives that hold a damaged file, a link, or a path that would lead
  // out of the folder.
  [[nodiscard]] bool Extract(const std::string& folder, size_t largestSum = LARGEST_SUM) const;

 private:
  Zip() = default;
  std::optional<std::string> ReadEntry(size_t index) const;

  std::string bytes, origin;
  struct zip* archive = nullptr;  // of libzip, which reads from `bytes`
  std::vector<std::string> names;
};
