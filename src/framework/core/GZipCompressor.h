// GZipCompressor.h: downloaded gzip data, trusted only when it is complete, and gzip files.
#pragma once
#include "engine/data/Compression.h"

namespace GZipCompressor {
// The unpacked length that the data states; below 0 when it is no gzip, or of 2 GiB and more.
int GetOrgBuffSize(std::string_view packed);
bool VerifyContentBuffer(std::string_view packed);

inline std::string CompressBuffer(std::string_view bytes) { return Gzip::Pack(bytes); }
// Throws when the data is damaged, or has not the length that it states.
std::string DecompressBuffer(std::string_view packed);

// Write the packed or unpacked file beside the old one, with or without ".gz", and give its path. They throw when there is
// no such file or it can't be used; hidden and packed ones are not packed: "".
std::string CompressFile(const std::string& path);
std::string DecompressFile(const std::string& path);
}  // namespace GZipCompressor
