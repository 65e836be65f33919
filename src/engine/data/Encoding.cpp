/*
 * Turns bytes into Base64, hexadecimal digits or escaped parts of web addresses, and works out
 * hashes. The functions share no state. Md5 and Sha256 both go through Digest, which lets
 * libcrypto do the work and hands the raw result to ToHex. Bad Base64 gives an empty result, while
 * Digest and Scramble throw when they can't do their work.
 */
#include "engine/data/Encoding.h"

#include <openssl/evp.h>

#include <stdexcept>

namespace {
constexpr char BASE64_DIGITS[] = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
constexpr char HEX_DIGITS[] = "0123456789abcdef";

std::string Digest(const EVP_MD* kind, std::string_view bytes) {
  unsigned char digest[EVP_MAX_MD_SIZE];
  unsigned size = 0;
  if (!EVP_Digest(bytes.data(), bytes.size(), digest, &size, kind, nullptr)) throw std::runtime_error("libcrypto gives no hash");
  return Encoding::ToHex({reinterpret_cast<const char*>(digest), size});
}
}  // namespace

// Three bytes are 24 bits, and become four digits of 6 bits. If the last group has fewer bytes, '=' stands for the missing
// digits.
std::string Encoding::ToBase64(std::string_view bytes) {
  std::string text;
  text.reserve((bytes.size() + 2) / 3 * 4);
  for (size_t i = 0; i < bytes.size(); i += 3) {
    const size_t count = std::min<size_t>(3, bytes.size() - i);
    uint32_t group = 0;
    for (size_t j = 0; j < 3; j++) group = group << 8 | (j < count ? uint8_t(bytes[i + j]) : 0);
    // `count` bytes need `count` + 1 digits. The single byte "A" is 0x41, the group 0x410000, and
    // the text "QQ==".
    for (size_t j = 0; j < 4; j++) text += j <= count ? BASE64_DIGITS[(group >> (18 - 6 * j)) & 63] : '=';
  }
  return text;
}

std::optional<std::string> Encoding::FromBase64(std::string_view text) {
  if (text.size() % 4 != 0) return std::nullopt;
  std::string bytes;
  bytes.reserve(text.size() / 4 * 3);
  for (size_t i = 0; i < text.size(); i += 4) {
    const bool isLastGroup = i + 4 == text.size();
    uint32_t group = 0;
    size_t digits = 0;
    for (size_t j = 0; j < 4; j++) {
      const char c = text[i + j];
      if (c == '=' && isLastGroup && j >= 2) {
        // Zeros take the place of the missing digit, so that the bytes stand at the same bits as
        // in a full group.
        group <<= 6;
        continue;
      }
      const size_t digit = std::string_view(BASE64_DIGITS).find(c);
      // `digits` falls behind `j` after the first '=', so "QQ=Q" is refused.
      const bool isBehindEnd = digits != j;  // a digit behind '='
      if (digit == std::string_view::npos || isBehindEnd) return std::nullopt;
      group = group << 6 | uint32_t(digit);
      digits++;
    }
    // One byte fewer than digits: "QQ==" has two and gives back "A".
    for (size_t j = 0; j + 1 < digits; j++) bytes += char(group >> (16 - 8 * j));
  }
  return bytes;
}

void Encoding::Scramble(std::string& bytes, std::string_view key) {
  if (bytes.empty()) return;
  if (key.empty()) throw std::out_of_range("nothing can be scrambled with an empty key");
  size_t next = 0;
  for (char& byte : bytes) {
    byte = char(byte ^ key[next]);
    next++;
    if (next == key.size()) next = 0;
  }
}

std::string Encoding::ToHex(std::string_view bytes) {
  std::string text;
  // Without the cast, bytes from 128 on could be negative and point outside the digits.
  for (char c : bytes) text += {HEX_DIGITS[uint8_t(c) >> 4], HEX_DIGITS[uint8_t(c) & 15]};
  return text;
}

std::string Encoding::Md5(std::string_view bytes) { return Digest(EVP_md5(), bytes); }
std::string Encoding::Sha256(std::string_view bytes) { return Digest(EVP_sha256(), bytes); }

// These two are the hash FNV-1a, with 64 and 32 bits.
uint64_t Encoding::Sum(std::string_view bytes) {
  // The product is meant to overflow: unsigned numbers wrap around. The cast keeps the result the
  // same whether char is signed or not.
  uint64_t hash = 14695981039346656037u;
  for (char c : bytes) hash = (hash ^ uint8_t(c)) * 1099511628211u;
  return hash;
}

uint32_t Encoding::Hash32(std::string_view text) {
  uint32_t hash = 2166136261u;
  for (char c : text) hash = (hash ^ uint8_t(c)) * 16777619u;
  return hash;
}

std::string Encoding::ForUrl(std::string_view text) {
  const auto isAllowed = [](char c) {
    const bool isLetter = (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z');
    const bool isDigit = c >= '0' && c <= '9';
    return isLetter || isDigit || c == '-' || c == '_' || c == '.' || c == '~';
  };
  constexpr char UPPER_HEX_DIGITS[] = "0123456789ABCDEF";
  std::string escaped;
  // Goes byte by byte, so "é", two bytes in UTF-8, becomes "%C3%A9".
  for (char c : text) {
    if (isAllowed(c)) escaped += c;
    else escaped += {'%', UPPER_HEX_DIGITS[uint8_t(c) >> 4], UPPER_HEX_DIGITS[uint8_t(c) & 15]};
  }
  return escaped;
}
