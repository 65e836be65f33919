/*
 * Packs and unpacks gzip data in memory, and does the same for files by reading the whole file
 * first. Both ways of unpacking check the header and then go through Unpack, which compares the
 * result with the stated length. So data that isn't gzip throws invalid_argument, and data that
 * fails to unpack throws runtime_error. A new file is written after its contents are complete.
 */
#include "framework/core/GZipCompressor.h"

#include "engine/core/Text.h"
#include "engine/files/Files.h"

static std::optional<std::string> Unpack(std::string_view packed) {
  int size = GZipCompressor::GetOrgBuffSize(packed);
  if (size < 0) return std::nullopt;
  // The stated length comes from the data itself, so the limit caps it. Data that states more than
  // LARGEST then fails the comparison below.
  std::optional<std::string> bytes = Gzip::Unpack(packed, std::min(size_t(size), Gzip::LARGEST));
  return bytes && bytes->size() == size_t(size) ? bytes : std::nullopt;
}

int GZipCompressor::GetOrgBuffSize(std::string_view packed) {
  constexpr size_t SHORTEST = 18;  // header and trailer
  // The cast makes lengths from 2 GiB on negative: 3,000,000,000 becomes -1,294,967,296, which
  // callers treat like a wrong header.
  return packed.size() >= SHORTEST && packed.starts_with("\x1F\x8B\x08") ? int(Gzip::StatedSize(packed)) : -1;
}

bool GZipCompressor::VerifyContentBuffer(std::string_view packed) { return Unpack(packed).has_value(); }

std::string GZipCompressor::DecompressBuffer(std::string_view packed) {
  if (GetOrgBuffSize(packed) < 0) throw std::invalid_argument("[DecompressBuffer] buffer data size is incorrect");
  std::optional<std::string> bytes = Unpack(packed);
  if (!bytes) throw std::runtime_error("buffer data is not enought");
  return std::move(*bytes);
}

// ---- Files

static std::string ReadFile(const std::string& path, const std::string& caller) {
  if (path.empty()) throw std::invalid_argument(caller + " Invalid input file path name");
  if (!Files::Exists(path)) throw std::invalid_argument(caller + " File not existing " + path);
  std::optional<std::string> bytes = Files::Read(path);
  if (!bytes) throw std::runtime_error(caller + " can't read " + path);
  return std::move(*bytes);
}

static std::string WriteFile(const std::string& path, const std::string& bytes) {
  if (!Files::Write(path, bytes)) throw std::runtime_error("can't write " + path);
  return path;
}

std::string GZipCompressor::CompressFile(const std::string& path) {
  // Read before the name is looked at, so a missing file throws even if its name would give "".
  std::string bytes = ReadFile(path, "[CompressFile]");
  // Without a slash, rfind gives npos, and npos + 1 is 0: the first character.
  const bool isHidden = path[path.rfind('/') + 1] == '.';
  const bool isPacked = Text::EndsWith(path, ".gz", true);
  if (isHidden || isPacked) return "";
  return WriteFile(path + ".gz", Gzip::Pack(bytes));
}

std::string GZipCompressor::DecompressFile(const std::string& path) {
  std::string packed = ReadFile(path, "[DecompressFile]");
  if (!Text::EndsWith(path, ".gz", true)) throw std::invalid_argument("[DecompressFile] Extension not support");
  if (GetOrgBuffSize(packed) < 0) throw std::invalid_argument("[DecompressFile] File data size is incorrect");
  std::optional<std::string> bytes = Unpack(packed);
  if (!bytes) throw std::runtime_error("file data is not enought");
  // Cuts off the three characters of ".gz": "a.json.gz" becomes "a.json".
  return WriteFile(path.substr(0, path.size() - 3), *bytes);
}
