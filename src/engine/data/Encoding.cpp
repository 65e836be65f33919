#include "engine/data/Encoding.h"

#include <array>
#include <bit>
#include <cmath>
#include <cstring>
#include <stdexcept>

namespace {
constexpr char BASE64[] = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
constexpr char HEX[] = "0123456789abcdef";

// Message, a one bit, zeros, and its length in bits: what both hashes work on, in blocks of 64 bytes.
std::string Padded(std::string_view bytes, bool bigEndian) {
  std::string message(bytes);
  message += char(0x80);
  while (message.size() % 64 != 56) message += '\0';
  uint64_t bits = uint64_t(bytes.size()) * 8;
  for (int i = 0; i < 8; i++) message += char(bits >> (bigEndian ? 56 - 8 * i : 8 * i));
  return message;
}

uint32_t Word(const char* at, bool bigEndian) {
  const auto* b = reinterpret_cast<const uint8_t*>(at);
  return bigEndian ? uint32_t(b[0]) << 24 | uint32_t(b[1]) << 16 | uint32_t(b[2]) << 8 | b[3]
                   : uint32_t(b[3]) << 24 | uint32_t(b[2]) << 16 | uint32_t(b[1]) << 8 | b[0];
}

std::string Digits(const uint32_t* words, int count, bool bigEndian) {
  std::string bytes;
  for (int i = 0; i < count; i++)
    for (int j = 0; j < 4; j++) bytes += char(words[i] >> (bigEndian ? 24 - 8 * j : 8 * j));
  return Encoding::ToHex(bytes);
}

// The first 32 bits of the fractions of the cube (square) roots of the first primes.
template <int N, class Root>
std::array<uint32_t, N> PrimeRoots(Root root) {
  std::array<uint32_t, N> words{};
  int found = 0;
  for (int n = 2; found < N; n++) {
    bool prime = true;
    for (int d = 2; d * d <= n; d++) prime &= n % d != 0;
    if (!prime) continue;
    long double value = root((long double)n);
    words[size_t(found++)] = uint32_t((value - std::floor(value)) * 4294967296.0L);
  }
  return words;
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

std::string Encoding::Md5(std::string_view bytes) {
  static const std::array<uint32_t, 64> SINES = [] {
    std::array<uint32_t, 64> words{};
    for (size_t i = 0; i < 64; i++) words[i] = uint32_t(std::floor(std::abs(std::sin((long double)(i + 1))) * 4294967296.0L));
    return words;
  }();
  constexpr int TURNS[4][4] = {{7, 12, 17, 22}, {5, 9, 14, 20}, {4, 11, 16, 23}, {6, 10, 15, 21}};
  uint32_t state[4] = {0x67452301, 0xefcdab89, 0x98badcfe, 0x10325476};
  std::string message = Padded(bytes, false);
  for (size_t block = 0; block < message.size(); block += 64) {
    uint32_t a = state[0], b = state[1], c = state[2], d = state[3];
    for (int i = 0; i < 64; i++) {
      uint32_t mix;
      int word;
      switch (i / 16) {
        case 0:
          mix = (b & c) | (~b & d);
          word = i;
          break;
        case 1:
          mix = (d & b) | (~d & c);
          word = (5 * i + 1) % 16;
          break;
        case 2:
          mix = b ^ c ^ d;
          word = (3 * i + 5) % 16;
          break;
        default: mix = c ^ (b | ~d); word = (7 * i) % 16;
      }
      mix += a + SINES[size_t(i)] + Word(&message[block + size_t(word) * 4], false);
      a = d;
      d = c;
      c = b;
      b += std::rotl(mix, TURNS[i / 16][i % 4]);
    }
    state[0] += a;
    state[1] += b;
    state[2] += c;
    state[3] += d;
  }
  return Digits(state, 4, false);
}

std::string Encoding::Sha256(std::string_view bytes) {
  static const auto CUBES = PrimeRoots<64>([](long double n) { return std::cbrt(n); });
  auto state = PrimeRoots<8>([](long double n) { return std::sqrt(n); });
  std::string message = Padded(bytes, true);
  for (size_t block = 0; block < message.size(); block += 64) {
    uint32_t w[64];
    for (size_t i = 0; i < 16; i++) w[i] = Word(&message[block + i * 4], true);
    for (size_t i = 16; i < 64; i++) {
      uint32_t low = std::rotr(w[i - 15], 7) ^ std::rotr(w[i - 15], 18) ^ (w[i - 15] >> 3);
      uint32_t high = std::rotr(w[i - 2], 17) ^ std::rotr(w[i - 2], 19) ^ (w[i - 2] >> 10);
      w[i] = w[i - 16] + low + w[i - 7] + high;
    }
    auto s = state;
    for (size_t i = 0; i < 64; i++) {
      uint32_t choice = (s[4] & s[5]) ^ (~s[4] & s[6]);
      uint32_t first = s[7] + (std::rotr(s[4], 6) ^ std::rotr(s[4], 11) ^ std::rotr(s[4], 25)) + choice + CUBES[i] + w[i];
      uint32_t most = (s[0] & s[1]) ^ (s[0] & s[2]) ^ (s[1] & s[2]);
      uint32_t second = (std::rotr(s[0], 2) ^ std::rotr(s[0], 13) ^ std::rotr(s[0], 22)) + most;
      s = {first + second, s[0], s[1], s[2], s[3] + first, s[4], s[5], s[6]};
    }
    for (size_t i = 0; i < 8; i++) state[i] += s[i];
  }
  return Digits(state.data(), 8, true);
}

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
