// LevelFiles.h: where every tool finds, reads and writes levels: in the designer's folder, or else those of the game itself.
//
// A level's file is named by its number. Some levels play the file of another one again, as the game's list says; whatever writes
// must ask OwnsFile, or it would change that other level. In a folder of the designer's own a level is its own as soon as a file
// with its number lies there.
#pragma once
#include <optional>

#include "gameplay/session/LevelConfig.h"

namespace LevelFiles {
std::string Folder();
std::string PathOf(int levelIndex);  // what the level plays; levels from 0
std::string OwnPath(int levelIndex);  // named by its number, whether or not it exists
std::string PatternFolder();
std::string PatternPath(int id);
bool OwnsFile(int levelIndex);
// From now on the level plays a file of its own, also in the game when its own levels are edited.
void GiveFile(int levelIndex);
std::string WhoseFile(int levelIndex);  // for the question before

// None when it is missing or damaged; the log tells why.
std::optional<LevelConfig> Read(int levelIndex);
std::optional<PatternConfig> ReadPattern(int id);
// In one line, by which the script that writes the game's own levels knows that a designer has made it.
bool Save(const LevelConfig& level, int levelIndex);
bool Save(const PatternConfig& pattern, const std::string& path);
std::string WhyNotSaved(const std::string& path);  // after one that failed
LevelConfig New();  // a small one that can be played, to begin with
std::vector<int> PatternIds();  // of those that have a file, in order
std::vector<int> LeftPatternIds();  // of those with changes to go back to; new ones have no file yet
std::vector<PatternConfig> Patterns();  // all that a path can take: those of the folder, and the game's beside them
// For work on many levels at once: what the file held before is a step back in it.
bool Replace(const std::string& path, const LevelConfig& level);
constexpr const char* WAY_BACK = "\nUndo takes it back, level by level.";

// First and last level number of what was typed: "5,7"; "12" for all from there on, "" for all. None when it is neither.
std::optional<Int2> Range(const std::string& typed);
// The indexes of those levels in a range that have a file of their own.
std::vector<int> In(Int2 range);
// For pictures and tables that the tools make.
std::string ProjectFolder();
}  // namespace LevelFiles
