#include "gameplay/session/RollixController.h"

#include "engine/core/Log.h"
#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/data/Resources.h"
#include "gameplay/session/EditedLevel.h"
#include "gameplay/session/LevelConfigList.h"
#include "player/PuzzleState.h"

// `lastLoadPath` names the file that `levelConfig` came from, and is empty whenever it came from elsewhere. So the record
// of a file that is loaded again is used again, and never a wrong one. No game changes it: designers save what they see.

// Why it is no level that can be played; empty when it is one.
static std::string ReadLevel(const std::string& text, std::shared_ptr<LevelConfig>& level) {
  constexpr size_t LARGEST = 4 << 20;
  if (text.size() > LARGEST) return "the file is too large";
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

// ---- Where a level lies now. These read it, and touch no session.

// The file that takes the place of a built-in one, if one was asked for; it may be missing.
static std::string SavedFile(int level, LevelMode mode, bool isChallenge) {
  if (isChallenge) return PuzzleState::ChallengeFile;
  bool isPvp = mode == LevelMode::Pvp;
  bool isDownloaded = isPvp ? Session()->IsUseAlternatePvp : Session()->IsUseAlternateLevel;
  if (!isDownloaded || mode == LevelMode::Boss) return "";
  if (isPvp) return Files::DataFolder() + "PvpLevels/1/" + std::to_string(level + 1) + ".txt";
  return Files::DataFolder() + "Levels/" + LevelConfigList::I->GetLevelPath(level) + ".txt";
}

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
  std::string file = LevelConfigList::I->GetLevelPath(level), name;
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

// ---- Into the session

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

// ---- What is known of others

namespace {
struct LevelFacts {
  int difficulty = 0, starScore = 0;
};
Map<std::string, LevelFacts> knownLevels;  // by file

// Asked for whole rows of levels: each file is read once. One that can't be read is normal.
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
