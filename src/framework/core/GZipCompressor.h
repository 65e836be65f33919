// GZipCompressor.h: packs and unpacks gzip data and files. Downloaded data is only accepted if it is complete.
#pragma once
#include "engine/files/Compression.h"

namespace GZipCompressor {
// The unpacked length that the data states. Below 0 if it isn't gzip data, or if the length is 2 GiB or more.
int GetOrgBuffSize(std::string_view packed);
bool VerifyContentBuffer(std::string_view packed);

inline std::string CompressBuffer(std::string_view bytes) { return Gzip::Pack(bytes); }
// Throws if the data is damaged, or hasn't the length that it states.
std::string DecompressBuffer(std::string_view packed);

// Write a new file beside the old one, with or without ".gz" at its end, and return its path. They throw if there is no such
// file, or if it can't be used. Hidden files and packed ones aren't packed: then the result is "".
std::string CompressFile(const std::string& path);
std::string DecompressFile(const std::string& path);
}  // namespace GZipCompressor
