// LevelFiles.h: where every tool finds, reads and writes levels: in the designer's folder, or else those of the game itself.
//
// A level's file is named by its number. Some levels play the file of another one again, as the game's list says; a save gives such
// a level its own. In a folder of the designer's own a level is its own as soon as a file with its number lies there.
//
// Others write these files, too: colleagues, scripts, a second editor. So a tool opens a level before it changes it, and asks the designer
// before it replaces what others have written:
//
//   std::string problem;
//   std::optional<LevelConfig> level = LevelFiles::Open(index, problem);
//   …
//   std::string file = LevelFiles::OwnPath(index);
//   question->AskToReplace(file, Do(this, [=] { LevelFiles::Save(*level, file); }));
#pragma once
#include <functional>
#include <optional>

#include "gameplay/session/LevelConfig.h"

namespace LevelFiles {
std::string Folder();
std::string PathOf(int levelIndex);  // what the level plays; levels from 0
std::string OwnPath(int levelIndex);  // named by its number, whether or not it exists
std::string PatternFolder();
std::string PatternPath(int id);
bool OwnsFile(int levelIndex);
std::string WhoseFile(int levelIndex);  // of one that doesn't

// The game's list of levels, as it is now: scripts and other editors add levels while this one is open.
void ReadList();

// ---- One that is changed. What is wrong is told in words, and empty when all went well.
// None when it is missing or damaged: only the latter is a problem. So is what the editor can't read in one that it opens, as the fields
// of a newer game: a save would lose it.
std::optional<LevelConfig> Open(int levelIndex, std::string& problem);
std::optional<PatternConfig> OpenPattern(int id, std::string& problem);
// The file holds something else than was last opened or saved here.
bool IsFromOthers(const std::string& path);
// Why somebody should be asked before it is written: it is from others, or it holds what a save would lose.
std::string Doubt(const std::string& path);
// What others have written there is a step back; what can't be read stays beside it, as 7.damaged. Levels are written in one line,
// by which the script that writes the game's own knows that a designer has made it.
std::string Save(const LevelConfig& level, const std::string& path);
std::string Save(const PatternConfig& pattern, const std::string& path);

// ---- Others
// None when it is missing or damaged; the log tells why.
std::optional<LevelConfig> Read(int levelIndex);
std::optional<PatternConfig> ReadPattern(int id);  // that of the game, where the folder has none
std::string Problem(int levelIndex);  // why its file can't be played
std::string Problem(const LevelConfig& level);  // also because of the patterns that it takes
LevelConfig New();  // a small one that can be played, to begin with
std::vector<int> PatternIds();  // of those that have a file, in order
std::vector<int> LeftPatternIds();  // of those with changes to go back to; new ones have no file yet
std::vector<PatternConfig> Patterns();  // all that a path can take: those of the folder, and the game's beside them

// ---- Work on many levels at once. The first file that fails ends it: all but `Work` throw what there is to tell.
struct Done {
  std::string told;
  bool isWhole = true;
};
Done Work(const std::function<std::string()>& work);
LevelConfig Load(const std::string& path);
// False when that changes nothing: then the file stays as it is. What it held before is a step back in it.
bool Replace(const std::string& path, const LevelConfig& level);
void Copy(const std::string& from, const std::string& to);
std::string Counted(int levels);  // "1 level", "5 levels"
constexpr const char* WAY_BACK = "\nUntil the program ends, Undo takes it back, level by level.";

// First and last level number of what was typed: "5,7"; "12" for all from there on, "" for all. None when it is neither.
std::optional<Int2> Range(const std::string& typed);
std::string Named(Int2 range);  // "levels 5 to 7", or "all levels up to 300"
// The indexes of those levels in a range that have a file of their own.
std::vector<int> In(Int2 range);
// For pictures and tables that the tools make.
std::string ProjectFolder();
}  // namespace LevelFiles
