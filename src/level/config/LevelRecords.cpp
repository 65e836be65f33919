// LevelRecords.cpp: finds the file of a level, and reads it if it can be played.
#include "level/config/LevelRecords.h"

#include "engine/core/Log.h"
#include "engine/data/Json.h"
#include "engine/data/Resources.h"
#include "engine/files/Files.h"
#include "level/config/LevelConfigList.h"
#include "level/config/LevelPatterns.h"
#include "level/session/RollixController.h"
#include "player/levels/PuzzleState.h"

namespace {
// Finds a level's file by number and mode, parses it and hands out the record only if it can be
// played. A downloaded or challenge file is tried separately from the built-in one, and gives null
// when it fails; the built-in reader falls back to the first level instead, and throws if that
// fails too. Downloaded and edited levels share a memory of one record, while facts for menus have
// their own, kept by file name.
struct ReadLevel {
  std::shared_ptr<LevelConfig> record;  // null if it can't be played
  std::string problem;                  // why not
};

// `readPattern` puts the balls of patterns into the record. Without it, they are read when the level is played.
ReadLevel ParseLevel(const std::string& text, const LevelPatterns::Reader& readPattern = {}) {
  // 4 << 20 is 4,194,304 bytes; the size is checked before any parsing, so a huge file costs no
  // more than its text.
  constexpr size_t MOST_BYTES = 4 << 20;
  if (text.size() > MOST_BYTES) return {.problem = "the file is too large"};
  auto record = std::make_shared<LevelConfig>();
  try {
    if (!Json::Read(text, *record)) return {.problem = "the file is missing or empty"};
  } catch (const JsonError& error) {
    return {.problem = error.what()};
  }
  std::string problem;
  // Patterns go in first, so that the record is judged with their balls in place; if one is
  // missing, Problem isn't asked at all.
  if (readPattern) problem = LevelPatterns::FillIn(*record, readPattern);
  if (problem.empty()) problem = record->Problem();
  if (!problem.empty()) return {.problem = problem};
  return {.record = record};
}
}  // namespace

// The facts must go too: their keys have no folder, so "12" stands for the downloaded and the
// built-in file alike, and old facts would hide a change between them.
void LevelRecords::Forget() {
  lastLoadPath.clear();
  lastRecord = nullptr;
  knownFacts.Clear();
}

// ---- Downloaded levels

// Empty if the built-in level is wanted.
std::string LevelRecords::DownloadedFile(int level, LevelMode mode) const {
  const std::string folder = Files::DataFolder();
  // Level 0 of the matches is the file "PvpLevels/1/1.txt"; the list of levels isn't asked here.
  if (mode == LevelMode::Pvp && session.IsUseAlternatePvp) return folder + "PvpLevels/1/" + std::to_string(level + 1) + ".txt";
  if (mode == LevelMode::Normal && session.IsUseAlternateLevel)
    return folder + "Levels/" + LevelConfigList::I->GetLevelPath(level) + ".txt";
  // Boss levels end up here in any case, as do the other modes while their pack isn't in use.
  return "";
}

static std::shared_ptr<LevelConfig> ReadDownloadedFile(const std::string& file) {
  if (file.empty() || !Files::Exists(file)) return nullptr;
  const ReadLevel read = ParseLevel(Files::Read(file).value_or(""),
                                    [&file](int id) { return LevelPatterns::ReadBeside(file, id); });
  if (!read.record) Log::Warning(file + " can't be played, the built-in level takes its place: " + read.problem);
  return read.record;
}

std::shared_ptr<LevelConfig> LevelRecords::ReadDownloaded(int level, LevelMode mode) {
  const bool isChallenge = mode == LevelMode::Normal && PuzzleState::PlayingMode == PuzzleState::ePlayingMode::Challenge;
  const std::string file = isChallenge ? PuzzleState::ChallengeFile : DownloadedFile(level, mode);
  // Callers get the same object again, so a change that one makes to it is seen by the next. A
  // failure isn't remembered: with a null record the file is tried anew at each call.
  if (lastRecord && file == lastLoadPath) return lastRecord;
  lastRecord = ReadDownloadedFile(file);
  lastLoadPath = file;
  return lastRecord;
}

// ---- Built-in levels

bool LevelRecords::IsLevelExist(const std::string& folderPath, int level) {
  return Resources::Exists(folderPath + "/" + LevelConfigList::I->GetLevelPath(level), ".txt");
}

static std::string BuiltInName(int level, LevelMode mode) {
  if (mode == LevelMode::Pvp) return "Levels/Pvp/" + std::to_string(level + 1);
  const std::string file = LevelConfigList::I->GetLevelPath(level);
  if (mode == LevelMode::Boss) return "Levels/" + file;
  const std::string& chosenFolder = RollixController::NormalLevelPath;
  // The chosen folder may hold only some of the levels; the others come from "Levels/Normal".
  const bool isInChosenFolder = !chosenFolder.empty() && LevelRecords::IsLevelExist(chosenFolder, level);
  return (isInChosenFolder ? chosenFolder : "Levels/Normal") + "/" + file;
}

std::shared_ptr<LevelConfig> LevelRecords::ReadBuiltIn(int level, LevelMode mode) const {
  const std::string name = BuiltInName(level, mode);
  // No reader is passed, so entries that only name a pattern still have no balls in the record
  // returned here.
  const ReadLevel read = ParseLevel(Resources::Read(name, ".txt"));
  if (read.record) return read.record;
  Log::Error(name + " can't be played, the first level takes its place: " + read.problem);
  const ReadLevel first = ParseLevel(Resources::Read("Levels/Normal/1", ".txt"));
  if (!first.record) throw std::runtime_error("there is no level to play: " + first.problem);
  return first.record;
}

// ---- The level editor

std::shared_ptr<LevelConfig> LevelRecords::ReadEdited(const std::string& file) {
  if (lastRecord && file == lastLoadPath) return lastRecord;
  const ReadLevel read = ParseLevel(Files::Read(file).value_or(""));
  // Throwing before the two members are set leaves the last good record and its path together.
  if (!read.record) throw std::runtime_error(file + " can't be played: " + read.problem);
  lastRecord = read.record;
  lastLoadPath = file;
  return lastRecord;
}

// ---- Facts about other levels

// Menus ask for long rows of levels, so each file is read only once. A level that can't be read counts as a normal one.
LevelRecords::Facts LevelRecords::FactsOf(int level) {
  // Levels that repeat the same file share one entry.
  const std::string name = LevelConfigList::I->GetLevelPath(level);
  if (const Facts* known = knownFacts.Find(name)) return *known;
  Facts facts;
  Guarded("a level's difficulty", [&] {
    // This goes around ReadDownloaded, so that a menu's questions don't push out the record
    // remembered in lastRecord.
    std::shared_ptr<LevelConfig> record = ReadDownloadedFile(DownloadedFile(level, LevelMode::Normal));
    if (!record) record = ReadBuiltIn(level, LevelMode::Normal);
    facts = {.difficulty = record->difficulty, .starScore = record->starScore.back()};
  });
  // Default facts are stored after a failure as well, so a broken level isn't read again until
  // Forget.
  knownFacts.Set(name, facts);
  return facts;
}
