#include "gameplay/session/RollixController.h"

#include "engine/core/Log.h"
#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/data/Resources.h"
#include "gameplay/session/EditedLevel.h"
#include "gameplay/session/LevelConfigList.h"
#include "startup/records/PuzzleState.h"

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

void RollixController::ResetLastLoadPath() { lastLoadPath.clear(); }

std::shared_ptr<LevelConfig> RollixController::GetLevelConfig(int level) {
  levelMode = LevelMode::Normal;
  LoadConfig(level);
  return levelConfig;
}

namespace {
struct LevelFacts {
  int difficulty = 0, starScore = 0;
};
Map<std::string, LevelFacts> knownLevels;  // by file
}  // namespace

// Asked for whole rows of levels: each file is read once. The loaded level stays as it is, and one that can't be read is normal.
int RollixController::DifficultyOf(int level) {
  std::string file = LevelConfigList::I->GetLevelPath(level);
  if (const LevelFacts* facts = knownLevels.Find(file)) return facts->difficulty;
  auto before = std::tuple(levelMode, levelConfig, lastLoadPath, IsLoadRemoteLevel, PuzzleState::PlayingMode);
  PuzzleState::PlayingMode = PuzzleState::ePlayingMode::Normal;
  LevelFacts facts;
  Guarded("a level's difficulty", [&] {
    auto config = GetLevelConfig(level);
    facts.difficulty = config->difficulty;
    if (!config->starScore.empty()) facts.starScore = config->starScore.back();
  });
  std::tie(levelMode, levelConfig, lastLoadPath, IsLoadRemoteLevel, PuzzleState::PlayingMode) = before;
  knownLevels.Set(file, facts);
  return facts.difficulty;
}

int StarScoreOf(int level) {
  RollixController::I->DifficultyOf(level);
  return knownLevels.Get(LevelConfigList::I->GetLevelPath(level)).starScore;
}

void RollixController::LoadConfig(int level) {
  IsLoadRemoteLevel = ReadConfigFromSavePath(level);
  if (IsLoadRemoteLevel) return;

  if (NormalLevelPath.empty()) NormalLevelPath = "Level/Normal";
  std::string file = LevelConfigList::I->GetLevelPath(level), name;
  if (levelMode == LevelMode::Pvp) name = "Levels/Pvp/" + std::to_string(level + 1);
  else if (levelMode == LevelMode::Boss) name = "Levels/" + file;
  else name = (IsLevelExist(NormalLevelPath, level) ? NormalLevelPath : "Levels/Normal") + "/" + file;

  lastLoadPath.clear();
  levelConfig = nullptr;
  std::string problem = ReadLevel(Resources::Read(name, ".txt"), levelConfig);
  if (problem.empty()) return;
  Log::Error(name + " can't be played, the first level takes its place: " + problem);
  problem = ReadLevel(Resources::Read("Levels/Normal/1", ".txt"), levelConfig);
  if (!problem.empty()) throw std::runtime_error("there is no level to play: " + problem);
}

bool RollixController::IsLevelExist(const std::string& folderPath, int level) const {
  return Resources::Exists(folderPath + "/" + LevelConfigList::I->GetLevelPath(level), ".txt");
}

bool RollixController::ReadConfigFromSavePath(int level) {
  bool isChallenge = levelMode == LevelMode::Normal && PuzzleState::PlayingMode == PuzzleState::ePlayingMode::Challenge;
  if (!isChallenge && (!IsUseAlternateLevel || levelMode == LevelMode::Boss)) return false;
  std::string path = Files::DataFolder();
  if (isChallenge) path = PuzzleState::ChallengeFile;
  else if (levelMode == LevelMode::Pvp) path += "PvpLevels/1/" + std::to_string(level + 1) + ".txt";
  else path += "Levels/" + LevelConfigList::I->GetLevelPath(level) + ".txt";
  if (lastLoadPath == path && levelConfig) return true;

  ResetLastLoadPath();
  levelConfig = nullptr;
  if (!Files::Exists(path)) return false;
  std::string problem = ReadLevel(Files::Read(path).value_or(""), levelConfig);
  if (!problem.empty()) {
    Log::Warning(path + " can't be played, the built-in level takes its place: " + problem);
    return false;
  }
  lastLoadPath = path;
  return true;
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
