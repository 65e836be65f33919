/*
 * Opens zip archives through the class Zip and unpacks them whole, either from a file into a
 * folder or from bytes into a map. An archive that can't be opened or read ends in a
 * std::runtime_error, while the two checks just return false.
 */
#include "framework/core/ZipCompressor.h"

#include <stdexcept>

static constexpr size_t LARGEST_SUM = size_t(128) << 20;  // bytes of all files together

bool ZipCompressor::IsZipFileValid(const std::string& srcPathFile) { return Zip::OpenFile(srcPathFile) != nullptr; }
bool ZipCompressor::IsZipBufferValid(const std::string& srcBytes) { return Zip::Open(srcBytes) != nullptr; }

void ZipCompressor::DecompressFileToFolder(const std::string& srcPathFile, const std::string& desPath) {
  std::unique_ptr<Zip> archive = Zip::OpenFile(srcPathFile);
  if (!archive || !archive->Extract(desPath)) throw std::runtime_error("\"" + srcPathFile + "\" can't be unpacked");
}

Map<std::string, std::string> ZipCompressor::DecompressBuffer(const std::string& srcBytes, const std::string& password) {
  std::unique_ptr<Zip> archive = Zip::Open(srcBytes, password);
  if (!archive) throw std::runtime_error("this is no zip archive");
  Map<std::string, std::string> files;
  size_t sum = 0;
  for (const std::string& name : archive->Names()) {
    // A name with a slash at its end stands for a folder, which has no bytes of its own.
    if (name.ends_with('/')) continue;
    std::optional<std::string> bytes = archive->Read(name);
    if (bytes) sum += bytes->size();
    // The sum is compared before the file is added, so the map holds at most 134,217,728 bytes.
    // Exactly that many still pass.
    if (!bytes || sum > LARGEST_SUM) throw std::runtime_error("\"" + name + "\" of an archive can't be read");
    files.Set(name, std::move(*bytes));
  }
  return files;
}
