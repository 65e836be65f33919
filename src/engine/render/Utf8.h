// Utf8.h: steps through text letter by letter.
#pragma once
#include <string_view>

namespace Utf8 {
// The letter at this place, which moves on behind it. Broken bytes read as U+FFFD, one at a time.
inline char32_t Next(std::string_view text, size_t& at) {
  auto byte = [&](size_t i) { return i < text.size() ? static_cast<unsigned char>(text[i]) : 0u; };
  unsigned first = byte(at++);
  if (first < 0x80) return first;
  int more = first >= 0xf0 && first < 0xf8 ? 3 : first >= 0xe0 ? 2 : 1;
  if (first < 0xc2 || first >= 0xf5) return 0xfffd;
  char32_t letter = first & (0x3f >> more);
  for (int i = 0; i < more; i++) {
    if ((byte(at + size_t(i)) & 0xc0) != 0x80) return 0xfffd;
    letter = letter << 6 | (byte(at + size_t(i)) & 0x3f);
  }
  at += size_t(more);
  return letter;
}
}  // namespace Utf8
