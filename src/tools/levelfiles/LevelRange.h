// LevelRange.h: a range of levels, as designers type it:
//
//   "5,7"   levels 5 to 7
//   "12"    levels 12 to 300
//   ""      levels 1 to 300
#pragma once
#include <optional>
#include <string>

struct LevelRange {
  int first = 1, last = 300;  // Numbers of levels, both included.

  static std::optional<LevelRange> Parse(const std::string& typed);  // Nothing if the text is no range.
  std::string InWords() const;                                       // "levels 5 to 7", or "all levels up to 300"
  bool operator==(const LevelRange&) const = default;
};
