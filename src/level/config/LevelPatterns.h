// LevelPatterns.h: patterns are short lists of balls that several levels share. A path's record names them by their numbers, and
// each lies in a file of its own.
#pragma once
#include <functional>
#include <optional>

#include "level/config/LevelConfig.h"

namespace LevelPatterns {
using Reader = std::function<std::optional<PatternConfig>(int id)>;  // Returns nothing if there is no such pattern.

std::optional<PatternConfig> ReadBuiltIn(int id);
// A folder with downloaded levels may have patterns of its own, in its folder LevelPatterns. They come before the built-in ones.
std::optional<PatternConfig> ReadBeside(const std::string& levelFile, int id);

// Copies the balls of patterns into those entries of the level that have none of their own. Returns which pattern is missing or
// empty, in words, or nothing.
std::string FillIn(LevelConfig& level, const Reader& read);
}  // namespace LevelPatterns
