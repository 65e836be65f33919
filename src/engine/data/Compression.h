// Compression.h: gzip and zip. Damaged data gives none and a log line; nothing grows beyond its bound. Any thread may use
// them, each with its own Zip.
#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Gzip {
constexpr size_t LARGEST = size_t(256) << 20;
std::string Pack(std::string_view bytes);
std::optional<std::string> Unpack(std::string_view packed, size_t largest = LARGEST);
// What the end of the data says of the unpacked size (modulo 4 GiB); 0 when it is too short to be gzip.
uint32_t StatedSize(std::string_view packed);
}  // namespace Gzip

// A zip archive, read from memory. The password is that of the zip format itself.
class Zip {
 public:
  static constexpr size_t MOST_ENTRIES = 20000;
  static constexpr size_t LARGEST_ENTRY = size_t(64) << 20;

  // None and a log line when it can't be read. `origin` tells the log where the bytes came from.
  static std::unique_ptr<Zip> Open(std::string bytes, const std::string& password = "",
                                   const std::string& origin = "a zip archive");
  static std::unique_ptr<Zip> OpenFile(const std::string& path, const std::string& password = "");
  ~Zip();

  const std::vector<std::string>& Names() const { return names; }
  bool Contains(const std::string& name) const;
  std::optional<std::string> Read(const std::string& name) const;  // by exact path
  // Writes all files below a folder. None is written when one of them is damaged or a link, or would leave the folder.
  bool Extract(const std::string& folder, size_t largestSum = size_t(512) << 20) const;

 private:
  Zip() = default;
  std::string bytes, origin;
  void* archive = nullptr;
  std::vector<std::string> names;
};
