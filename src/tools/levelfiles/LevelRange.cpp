// LevelRange.cpp: turns a range of levels from text into numbers, and into words.
#include "tools/levelfiles/LevelRange.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"

// Blank text and a missing second number fall back on the default range; text that breaks a rule
// is logged and gives nothing.
std::optional<LevelRange> LevelRange::Parse(const std::string& typed) {
  const LevelRange all;
  if (Text::Trim(typed).empty()) return all;
  constexpr int HIGHEST_NUMBER = 10000;
  const std::vector<std::string> parts = Text::Split(typed, ',');
  const std::optional<int64_t> first = Text::ToInt(Text::Trim(parts[0]));
  const std::optional<int64_t> last = parts.size() > 1 ? Text::ToInt(Text::Trim(parts[1])) : all.last;
  // A lone "400" is refused, since its end stays at 300, but "400,500" passes. The limits also
  // keep the later casts to int from overflowing.
  const bool isRange = parts.size() <= 2 && first && last && *first > 0 && *last >= *first && *last <= HIGHEST_NUMBER;
  if (isRange) return LevelRange{int(*first), int(*last)};
  Log::Warning("\"" + typed + "\" is no range of levels");
  return std::nullopt;
}

std::string LevelRange::InWords() const {
  const bool isAll = *this == LevelRange();
  return isAll ? "all levels up to " + std::to_string(last) : Text::Format("levels {0} to {1}", first, last);
}
