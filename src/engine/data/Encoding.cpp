#include "engine/data/Encoding.h"

#include <openssl/evp.h>

#include <cstring>
#include <stdexcept>

namespace {
constexpr char BASE64[] = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
constexpr char HEX[] = "0123456789abcdef";

std::string Digest(const EVP_MD* kind, std::string_view bytes) {
  unsigned char digest[EVP_MAX_MD_SIZE];
  unsigned size = 0;
  if (!EVP_Digest(bytes.data(), bytes.size(), digest, &size, kind, nullptr)) throw std::runtime_error("libcrypto gives no hash");
  return Encoding::ToHex({reinterpret_cast<const char*>(digest), size});
}
}  // namespace

std::string Encoding::ToBase64(std::string_view bytes) {
  std::string text;
  text.reserve((bytes.size() + 2) / 3 * 4);
  for (size_t i = 0; i < bytes.size(); i += 3) {
    uint32_t group = 0;
    size_t count = std::min<size_t>(3, bytes.size() - i);
    for (size_t j = 0; j < 3; j++) group = group << 8 | (j < count ? uint8_t(bytes[i + j]) : 0);
    for (size_t j = 0; j < 4; j++) text += j <= count ? BASE64[(group >> (18 - 6 * j)) & 63] : '=';
  }
  return text;
}

std::optional<std::string> Encoding::FromBase64(std::string_view text) {
  if (text.size() % 4 != 0) return std::nullopt;
  std::string bytes;
  bytes.reserve(text.size() / 4 * 3);
  for (size_t i = 0; i < text.size(); i += 4) {
    uint32_t group = 0;
    int digits = 0;
    for (size_t j = 0; j < 4; j++) {
      char c = text[i + j];
      const char* found = c == '\0' ? nullptr : std::strchr(BASE64, c);
      if (c == '=' && i + 4 == text.size() && j >= 2) {
        group <<= 6;
        continue;
      }
      if (!found || digits != int(j)) return std::nullopt;
      group = group << 6 | uint32_t(found - BASE64);
      digits++;
    }
    for (int j = 0; j + 1 < digits; j++) bytes += char(group >> (16 - 8 * j));
  }
  return bytes;
}

void Encoding::Scramble(std::string& bytes, std::string_view key) {
  if (bytes.empty()) return;
  if (key.empty()) throw std::out_of_range("nothing can be scrambled with an empty key");
  for (size_t i = 0, k = 0; i < bytes.size(); i++) {
    bytes[i] = char(bytes[i] ^ key[k]);
    if (++k == key.size()) k = 0;
  }
}

std::string Encoding::ToHex(std::string_view bytes) {
  std::string text;
  for (char c : bytes) text += {HEX[uint8_t(c) >> 4], HEX[uint8_t(c) & 15]};
  return text;
}

std::string Encoding::Md5(std::string_view bytes) { return Digest(EVP_md5(), bytes); }
std::string Encoding::Sha256(std::string_view bytes) { return Digest(EVP_sha256(), bytes); }

uint64_t Encoding::Sum(std::string_view bytes) {
  uint64_t sum = 14695981039346656037u;
  for (unsigned char c : bytes) sum = (sum ^ c) * 1099511628211u;
  return sum;
}

uint32_t Encoding::Hash32(std::string_view text) {
  uint32_t hash = 2166136261u;
  for (char c : text) hash = (hash ^ uint8_t(c)) * 16777619u;
  return hash;
}

std::string Encoding::ForUrl(std::string_view text) {
  std::string escaped;
  for (char c : text) {
    bool plain = (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') || (c && std::strchr("-_.~", c));
    if (plain) escaped += c;
    else escaped += {'%', char(std::toupper(HEX[uint8_t(c) >> 4])), char(std::toupper(HEX[uint8_t(c) & 15]))};
  }
  return escaped;
}
