// Encoding.h: other forms of bytes: Base64, scrambling, hashes, addresses.
#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace Encoding {
std::string ToBase64(std::string_view bytes);
std::optional<std::string> FromBase64(std::string_view text);  // none when it is not Base64
// XORs with the key, again and again; the same again brings the bytes back. The key must not be empty.
void Scramble(std::string& bytes, std::string_view key);
std::string ToHex(std::string_view bytes);
// Hashes as 32 and 64 hexadecimal digits.
std::string Md5(std::string_view bytes);
std::string Sha256(std::string_view bytes);
// A small hash that never changes, for names of files.
uint32_t Hash32(std::string_view text);
// Tells whether bytes are still what they were.
uint64_t Sum(std::string_view bytes);
// For a part of an address: everything but letters, digits and -_.~ is escaped.
std::string ForUrl(std::string_view text);
}  // namespace Encoding
