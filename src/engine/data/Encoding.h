// Encoding.h: bytes in other forms: Base64, hexadecimal digits, hashes, parts of web addresses.
#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace Encoding {
std::string ToBase64(std::string_view bytes);
// Empty when the text is not Base64.
std::optional<std::string> FromBase64(std::string_view text);
std::string ToHex(std::string_view bytes);
// For one part of a web address: escapes all but letters, digits and -_.~
std::string ForUrl(std::string_view text);

// Makes bytes unreadable at first sight; a second call with the same key brings them back. This protects no secrets. The key
// must not be empty.
void Scramble(std::string& bytes, std::string_view key);

// Hashes as hexadecimal digits: 32 of them for Md5, 64 for Sha256.
std::string Md5(std::string_view bytes);
std::string Sha256(std::string_view bytes);
// Small hashes that are quick to work out. Saved files and names of files rely on them, so they never change.
uint32_t Hash32(std::string_view text);
uint64_t Sum(std::string_view bytes);
}  // namespace Encoding
