#include "framework/core/GZipCompressor.h"

#include "engine/core/Text.h"
#include "engine/data/Files.h"

int64_t GZipCompressor::GetOrgBuffSize(std::string_view packed) {
  constexpr size_t SHORTEST = 18;  // header and trailer
  return packed.size() >= SHORTEST && packed.starts_with("\x1F\x8B\x08") ? Gzip::StatedSize(packed) : -1;
}

std::optional<std::string> GZipCompressor::DecompressBuffer(std::string_view packed) {
  int64_t size = GetOrgBuffSize(packed);
  if (size < 0 || size > int64_t(Gzip::LARGEST)) return std::nullopt;
  std::optional<std::string> bytes = Gzip::Unpack(packed, size_t(size));
  return bytes && bytes->size() == size_t(size) ? bytes : std::nullopt;
}

bool GZipCompressor::VerifyContentBuffer(std::string_view packed) { return DecompressBuffer(packed).has_value(); }

std::string GZipCompressor::CompressFile(const std::string& path) {
  std::string name = path.substr(path.rfind('/') + 1);
  if (!Files::Exists(path) || name.starts_with('.') || Text::EndsWith(name, ".gz", true)) return "";
  std::optional<std::string> bytes = Files::Read(path);
  return bytes && Files::Write(path + ".gz", Gzip::Pack(*bytes)) ? path + ".gz" : "";
}

std::string GZipCompressor::DecompressFile(const std::string& path) {
  if (!Files::Exists(path) || !Text::EndsWith(path, ".gz", true)) return "";
  std::optional<std::string> packed = Files::Read(path);
  std::optional<std::string> bytes = packed ? DecompressBuffer(*packed) : std::nullopt;
  std::string plain = path.substr(0, path.size() - 3);
  return bytes && Files::Write(plain, *bytes) ? plain : "";
}
