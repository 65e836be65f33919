// ZipCompressor.h: opens downloaded archives as a whole. The class Zip has the rules for what an archive may contain.
#pragma once
#include "engine/core/Map.h"
#include "engine/files/Compression.h"

namespace ZipCompressor {
// Can the archive be opened? The files in it aren't read.
bool IsZipFileValid(const std::string& srcPathFile);
bool IsZipBufferValid(const std::string& srcBytes);

// These throw if the archive is damaged. Then nothing is written.
void DecompressFileToFolder(const std::string& srcPathFile, const std::string& desPath);
// All files, by their path in the archive, for example "data/offers.csv".
Map<std::string, std::string> DecompressBuffer(const std::string& srcBytes, const std::string& password = "");
}  // namespace ZipCompressor
