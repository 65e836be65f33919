// ZipCompressor.h: downloaded archives, opened whole. The rules of what an archive may hold are those of Zip.
#pragma once
#include "engine/core/Map.h"
#include "engine/data/Compression.h"

namespace ZipCompressor {
// Do they open? What is in them is not read.
bool IsZipFileValid(const std::string& srcPathFile);
bool IsZipBufferValid(const std::string& srcBytes);

// These throw when the archive is damaged; then nothing is written.
void DecompressFileToFolder(const std::string& srcPathFile, const std::string& desPath);
// All files by their path in the archive: "data/offers.csv".
Map<std::string, std::string> DecompressBuffer(const std::string& srcBytes, const std::string& password = "");
}  // namespace ZipCompressor
