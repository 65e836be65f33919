// LevelFiles.h: where every tool finds, reads and writes the files of levels and patterns. They lie in the folder that the
// designer has chosen, or else among the files of the game itself.
//
// A level's file is named by its number: 7.txt. Some levels of the game have no file of their own, and play that of another level
// again, as the game's list says (LevelConfigList). Saving such a level gives it its own file. In a folder that the designer has
// chosen, a file with the level's number always comes before the list.
//
// Colleagues, scripts and a second editor write these files, too. So a tool opens a level before it changes it, and asks the
// designer before it replaces what others have written:
//
//   DesignFile::Content<LevelConfig> file = LevelFiles::Open(index);
//   if (file.record) level = *file.record;
//   …
//   std::string path = LevelFiles::OwnPath(index);
//   question->AskToReplace(path, Do(this, [=, this] { ShowFailure(LevelFiles::Save(level, path)); }));
//
// `levelIndex` counts from 0, the numbers that designers see and type from 1.
#pragma once
#include <functional>
#include <optional>

#include "level/config/LevelPatterns.h"
#include "tools/levelfiles/DesignFile.h"
#include "tools/levelfiles/LevelRange.h"

namespace LevelFiles {
// ---- Where files lie
std::string Folder();
// The folder that a designer has typed. "~" stands for the designer's home folder, and a "/" at the end changes nothing.
std::string TypedFolder(std::string text);
std::string PathOf(int levelIndex);   // The file that the level plays. It may belong to another level.
std::string OwnPath(int levelIndex);  // The file with the level's own number, whether or not it exists.
std::string PatternFolder();
std::string PatternPath(int id);
bool OwnsFile(int levelIndex);  // Does the level play the file with its own number?
// Tells the designer whose file a level plays that doesn't own one.
std::string DescribeSharedFile(int levelIndex);

// ---- The level or pattern that a tool is changing
// Fields that this version doesn't know are a problem, too, since a save would lose them.
//
// Only one level is open at a time: Open forgets the level and all patterns that were opened before.
DesignFile::Content<LevelConfig> Open(int levelIndex);
DesignFile::Content<PatternConfig> OpenPattern(int id);
// Does the file hold something else than the tools last read or wrote there?
bool IsFromOthers(const std::string& path);
// Why the designer should be asked before this file is written: others have changed it, or a save would lose a part of it. Empty
// if there is no reason to ask.
std::string ReasonToAsk(const std::string& path);
// Both return what went wrong, in words, or nothing. If others have changed the file, their version becomes a step that the
// designer can go back to. If a part of the old file couldn't be read, the old file stays beside the new one, as 7.damaged.
//
// Levels are written in one line: by that the script that writes the game's own levels knows that a designer has made this one.
[[nodiscard]] std::string Save(const LevelConfig& level, const std::string& path);
[[nodiscard]] std::string Save(const PatternConfig& pattern, const std::string& path);

// ---- Reading alone
// Nothing if the file is missing or damaged; the log tells why.
std::optional<LevelConfig> Read(int levelIndex);
// The game's own pattern with this number, if the designer's folder has none.
std::optional<PatternConfig> ReadPattern(int id);
std::optional<PatternConfig> ReadGamePattern(int id);
using PatternReader = LevelPatterns::Reader;

std::string FillPatterns(LevelConfig& level, const PatternReader& read = &ReadPattern);  // See LevelPatterns::FillIn.
// Why players couldn't play a level, in words; empty if they can. This finds more than LevelConfig::Problem, for which the game
// refuses a level: it also looks at the balls of patterns, and at guns that a phone doesn't show.
std::string Problem(int levelIndex);
std::string Problem(LevelConfig level, const PatternReader& read = &ReadPattern);
LevelConfig New();  // A small level that can be played, for the designer to begin with.
std::vector<int> Numbers();  // Of the levels that have a file in the designer's folder, in order.
std::vector<int> PatternIds();  // Patterns that have a file in the designer's folder, in order.
std::vector<int> LeftPatternIds();  // Patterns with unsaved changes or steps to go back to. New ones have no file yet.
std::vector<PatternConfig> Patterns();  // All that a path can use: those of the designer's folder, and the game's.

// ---- Work on many levels at once
// Load, Replace and Copy throw when a file fails. RunBatch catches that: the work ends there, and the result tells why.
struct BatchResult {
  std::string message;  // What to tell the designer.
  bool isWhole = true;  // False if the work ended early.
};
BatchResult RunBatch(const std::function<std::string()>& work);
LevelConfig Load(const std::string& path);
// Returns false, and leaves the file alone, if the level is the same as in the file. Otherwise the old level becomes a step that
// the designer can go back to.
bool Replace(const std::string& path, const LevelConfig& level);
void Copy(const std::string& from, const std::string& to);
std::vector<int> OwnIndexesIn(LevelRange range);  // Indexes of the levels in this range that have a file of their own.
// Loads each of these levels, lets `change` change it, and replaces it. Returns how many levels are different now.
int ChangeEach(LevelRange range, const std::function<void(int levelIndex, LevelConfig& level)>& change);
std::string CountInWords(int levels);  // "1 level", "5 levels"
constexpr const char* WAY_BACK = "\nUntil the program ends, Undo takes it back, level by level.";

// The folder of the whole project: pictures and tables that the tools make are written there.
std::string ProjectFolder();
}  // namespace LevelFiles
