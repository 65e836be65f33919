// GZipCompressor.h: downloaded gzip data, trusted only when it is complete, and gzip files.
#pragma once
#include "engine/data/Compression.h"

namespace GZipCompressor {
// The unpacked length that the data states; -1 when it is no gzip.
int64_t GetOrgBuffSize(std::string_view packed);
// None when the data is damaged, or longer than it states.
std::optional<std::string> DecompressBuffer(std::string_view packed);
bool VerifyContentBuffer(std::string_view packed);

// Write the packed or unpacked file beside the old one, with or without ".gz", and give its path; "" when there was nothing
// to do: the file is missing, hidden, or packed (or not packed) already.
std::string CompressFile(const std::string& path);
std::string DecompressFile(const std::string& path);
}  // namespace GZipCompressor
