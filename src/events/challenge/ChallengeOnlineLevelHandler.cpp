#include "events/challenge/ChallengeOnlineLevelHandler.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/Worker.h"
#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/data/Preferences.h"
#include "gameplay/session/LevelConfig.h"
#include "online/transport/UWRManager.h"

FIELDS_OF(ChallengeOnlineLevelHandler)

static constexpr const char* VERSION = "challengeVersion";  // of the event that the files belong to

void ChallengeOnlineLevelHandler::Awake() {
  ManualSingletonMono::Awake();
  saveFolder = Files::DataFolder() + "Challenge/";
  Files::MakeFolder(saveFolder);
}

std::string ChallengeOnlineLevelHandler::GetLocalSavePath(int version, int levelId) const {
  return Text::Format("{0}{1}_Level {2}.json", saveFolder, version, levelId);
}

void ChallengeOnlineLevelHandler::CheckChallenge(const std::string& urlFolder, int version, const std::vector<int>& levelIds,
                                                 const Action<>& onCompleted, const Action<>& onFailed) {
  if (version != Preferences::GetInt(VERSION, 0)) Files::Empty(saveFolder);
  Preferences::SetInt(VERSION, version);
  Check(urlFolder, version, levelIds, onCompleted, onFailed);
}

// An error page is no level.
Task<bool> ChallengeOnlineLevelHandler::SaveLevelData(std::string filePath, std::string content) {
  LevelConfig level;
  std::string problem;
  try {
    problem = Json::Read(content, level) ? level.Problem() : "empty";
  } catch (const JsonError& error) {
    problem = error.what();
  }
  if (!problem.empty()) Log::Warning(filePath + " can't be played: " + problem);
  bool written = false;
  if (problem.empty()) written = co_await OnWorker(&Files::Write, filePath, content, std::string());
  co_return written;
}

Task<> ChallengeOnlineLevelHandler::Check(std::string urlFolder, int version, std::vector<int> levelIds, Action<> onCompleted,
                                          Action<> onFailed) {
  std::vector<Task<bool>> missing;  // all at the same time
  for (int id : levelIds) {
    std::string path = GetLocalSavePath(version, id);
    if (!Files::Exists(path)) missing.push_back(Fetch(Text::Format("{0}/Level%20{1}.json", urlFolder, id), path));
  }
  bool isComplete = true;
  for (Task<bool>& level : missing) {
    bool isHere = co_await level;
    isComplete &= isHere;
  }
  (isComplete ? onCompleted : onFailed)();
}

Task<bool> ChallengeOnlineLevelHandler::Fetch(std::string url, std::string filePath) {
  UWRReply reply = co_await UWRManager::I->Send("GET", url);
  bool saved = false;
  if (reply) saved = co_await SaveLevelData(filePath, reply.text);
  co_return saved;
}
