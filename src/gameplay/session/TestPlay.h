// TestPlay.h: a designer tries the level that he edits: it comes from his own files, and nothing that it brings is booked.
#pragma once
#include <memory>
#include <optional>

#include "gameplay/session/LevelConfig.h"

namespace TestPlay {
bool On();  // kept in the preferences
void Set(bool on);
void Return();  // to the editor

// Where his files are; told by the editor.
struct Source {
  int (*levelIndex)() = nullptr;  // from 0
  std::string (*pathOf)(int levelIndex) = nullptr;
  std::optional<PatternConfig> (*readPattern)(int id) = nullptr;
};
inline constinit Source source;

// The next level is not played: only what stands in it is shown, so that its map can be edited. It may lack what play needs.
inline std::shared_ptr<LevelConfig> map;
}  // namespace TestPlay
