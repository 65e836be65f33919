#include "events/challenge/ChallengeOnlineLevelHandler.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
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
                                                 Action<> onCompleted, Action<> onFailed) {
  whenCompleted = std::move(onCompleted);
  whenFailed = std::move(onFailed);
  if (IsChecking) return;
  if (version != Preferences::GetInt(VERSION, 0)) Files::Empty(saveFolder);
  StartRoutine(CRCheckLevels(urlFolder, version, levelIds));
}

// An error page is no level.
bool ChallengeOnlineLevelHandler::SaveLevelData(const std::string& filePath, const std::string& content) {
  LevelConfig level;
  std::string problem;
  try {
    problem = Json::Read(content, level) ? level.Problem() : "empty";
  } catch (const JsonError& error) {
    problem = error.what();
  }
  if (!problem.empty()) Log::Warning(filePath + " can't be played: " + problem);
  return problem.empty() && Files::Write(filePath, content);
}

Routine ChallengeOnlineLevelHandler::CRCheckLevels(std::string urlFolder, int version, std::vector<int> levelIds) {
  IsChecking = true;
  int pending = 0;
  bool isComplete = true;
  for (int id : levelIds) {
    std::string path = GetLocalSavePath(version, id);
    if (Files::Exists(path)) continue;
    pending++;
    Action<const std::string&> save = Do(this, [&, path](const std::string& text) {
      isComplete &= SaveLevelData(path, text);
      pending--;
    });
    Action<> giveUp = Do(this, [&] {
      isComplete = false;
      pending--;
    });
    UWRManager::I->GetData(Text::Format("{0}/Level%20{1}.json", urlFolder, id), save, giveUp);
  }
  co_await Until([&pending] { return pending < 1; });
  Preferences::SetInt(VERSION, version);
  IsChecking = false;
  (isComplete ? whenCompleted : whenFailed)();
}
