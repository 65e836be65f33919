// EditedLevel.h: the level that a designer edits, as the level editor hands it over. See player/levels/TestPlay.h.
#pragma once
#include <memory>
#include <optional>

#include "level/config/LevelConfig.h"

namespace EditedLevel {
// Where the designer's files are.
struct Source {
  int (*levelIndex)() = nullptr;  // from 0
  std::string (*pathOf)(int levelIndex) = nullptr;
  std::optional<PatternConfig> (*readPattern)(int id) = nullptr;
};
inline constinit Source source;

// If this is set, the next level isn't played. Only what stands in it is shown, so that its map can be edited. It may lack
// what play needs.
inline std::shared_ptr<LevelConfig> map;
}  // namespace EditedLevel
