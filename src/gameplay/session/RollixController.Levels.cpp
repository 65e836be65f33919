// RollixController.Levels.cpp: finds the record of a level. It is built in, or in a downloaded file that takes its place, or in
// the level editor's file.
//
// `lastLoadPath` names the file that `levelConfig` came from, and is empty if it came from elsewhere. So a file that is loaded
// again needn't be read again. No game changes the record: designers save what they see.
#include "gameplay/session/RollixController.h"

#include "engine/core/Log.h"
#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/data/Resources.h"
#include "gameplay/session/EditedLevel.h"
#include "gameplay/session/LevelConfigList.h"
#include "player/PuzzleState.h"

// Reads a record into `level`. Returns the reason why it can't be played, and leaves `level` as it was then. Otherwise the reason
// is empty.
static std::string ReadLevel(const std::string& text, std::shared_ptr<LevelConfig>& level) {
  constexpr size_t MOST_BYTES = 4 << 20;
  if (text.size() > MOST_BYTES) return "the file is too large";
  auto read = std::make_shared<LevelConfig>();
  try {
    if (!Json::Read(text, *read)) return "the file is missing or empty";
  } catch (const JsonError& error) {
    return error.what();
  }
  std::string problem = read->Problem();
  if (problem.empty()) level = read;
  return problem;
}

// ---- Reading

// The file that takes the place of a built-in one; it may be missing. Empty if the built-in one is wanted.
static std::string SavedFile(int level, LevelMode mode, bool isChallenge) {
  if (isChallenge) return PuzzleState::ChallengeFile;
  bool isPvp = mode == LevelMode::Pvp;
  bool isDownloaded = isPvp ? Session()->IsUseAlternatePvp : Session()->IsUseAlternateLevel;
  if (!isDownloaded || mode == LevelMode::Boss) return "";
  if (isPvp) return Files::DataFolder() + "PvpLevels/1/" + std::to_string(level + 1) + ".txt";
  return Files::DataFolder() + "Levels/" + LevelConfigList::I->GetLevelPath(level) + ".txt";
}

// Null if the file can't be played.
static std::shared_ptr<LevelConfig> ReadSaved(const std::string& file) {
  std::shared_ptr<LevelConfig> read;
  if (file.empty() || !Files::Exists(file)) return read;
  std::string problem = ReadLevel(Files::Read(file).value_or(""), read);
  if (!problem.empty()) Log::Warning(file + " can't be played, the built-in level takes its place: " + problem);
  return read;
}

static std::shared_ptr<LevelConfig> ReadBuiltIn(int level, LevelMode mode) {
  std::string& folder = RollixController::NormalLevelPath;
  if (folder.empty()) folder = "Level/Normal";
  const std::string file = LevelConfigList::I->GetLevelPath(level);
  std::string name;
  if (mode == LevelMode::Pvp) name = "Levels/Pvp/" + std::to_string(level + 1);
  else if (mode == LevelMode::Boss) name = "Levels/" + file;
  else name = (Session()->IsLevelExist(folder, level) ? folder : "Levels/Normal") + "/" + file;

  std::shared_ptr<LevelConfig> read;
  std::string problem = ReadLevel(Resources::Read(name, ".txt"), read);
  if (problem.empty()) return read;
  Log::Error(name + " can't be played, the first level takes its place: " + problem);
  problem = ReadLevel(Resources::Read("Levels/Normal/1", ".txt"), read);
  if (!problem.empty()) throw std::runtime_error("there is no level to play: " + problem);
  return read;
}

bool RollixController::IsLevelExist(const std::string& folderPath, int level) const {
  return Resources::Exists(folderPath + "/" + LevelConfigList::I->GetLevelPath(level), ".txt");
}

// ---- The session's own level

void RollixController::ResetLastLoadPath() { lastLoadPath.clear(); }

std::shared_ptr<LevelConfig> RollixController::GetLevelConfig(int level) {
  levelMode = LevelMode::Normal;
  LoadConfig(level);
  return levelConfig;
}

void RollixController::LoadConfig(int level) {
  IsLoadRemoteLevel = ReadConfigFromSavePath(level);
  if (IsLoadRemoteLevel) return;
  ResetLastLoadPath();
  levelConfig = nullptr;
  levelConfig = ReadBuiltIn(level, levelMode);
}

bool RollixController::ReadConfigFromSavePath(int level) {
  bool isChallenge = levelMode == LevelMode::Normal && PuzzleState::PlayingMode == PuzzleState::ePlayingMode::Challenge;
  std::string file = SavedFile(level, levelMode, isChallenge);
  if (file.empty()) return false;
  if (lastLoadPath == file && levelConfig) return true;
  levelConfig = ReadSaved(file);
  lastLoadPath = levelConfig ? file : "";
  return bool(levelConfig);
}

void RollixController::LoadConfigFromFile(int) {
  int index = EditedLevel::source.levelIndex();
  LevelIndex = index + 1;
  std::string path = EditedLevel::source.pathOf(index);
  if (lastLoadPath == path && levelConfig) return;
  ResetLastLoadPath();
  levelConfig = nullptr;
  std::string problem = ReadLevel(Files::Read(path).value_or(""), levelConfig);
  if (!problem.empty()) throw std::runtime_error(path + " can't be played: " + problem);
  lastLoadPath = path;
}

// ---- Facts about other levels

namespace {
struct LevelFacts {
  int difficulty = 0, starScore = 0;
};
Map<std::string, LevelFacts> knownLevels;  // by file

// Menus ask for long rows of levels, so each file is read only once. A level that can't be read counts as a normal one.
LevelFacts FactsOf(int level) {
  std::string file = LevelConfigList::I->GetLevelPath(level);
  if (const LevelFacts* known = knownLevels.Find(file)) return *known;
  LevelFacts facts;
  Guarded("a level's difficulty", [&] {
    std::shared_ptr<LevelConfig> record = ReadSaved(SavedFile(level, LevelMode::Normal, false));
    if (!record) record = ReadBuiltIn(level, LevelMode::Normal);
    facts = {record->difficulty, record->starScore.back()};
  });
  knownLevels.Set(file, facts);
  return facts;
}
}  // namespace

int RollixController::DifficultyOf(int level) { return FactsOf(level).difficulty; }
int StarScoreOf(int level) { return FactsOf(level).starScore; }
