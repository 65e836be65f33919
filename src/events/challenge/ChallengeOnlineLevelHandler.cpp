// ChallengeOnlineLevelHandler.cpp: fetches challenge levels into a folder of the device.
#include "events/challenge/ChallengeOnlineLevelHandler.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/data/Json.h"
#include "engine/files/Files.h"
#include "engine/files/Preferences.h"
#include "engine/routines/Worker.h"
#include "level/config/LevelConfig.h"
#include "services/server/UWRManager.h"

// Downloads the levels that aren't in the folder yet, and reports the result through one of two
// actions. CheckChallenge empties the folder when the version has changed, then Check starts a
// Fetch for each missing file and waits for all of them. Fetch hands the answer to SaveLevelData,
// which writes it only if it is a playable level, so a file that exists counts as good and isn't
// read again here. Awake sets the folder from which the paths are built, so it has to run first.
FIELDS_OF(ChallengeOnlineLevelHandler)

static constexpr const char* FOLDER = "Challenge/";
// The preference that names the version of the event whose levels are in the folder.
static constexpr const char* VERSION = "challengeVersion";

void ChallengeOnlineLevelHandler::Awake() {
  ManualSingletonMono::Awake();
  saveFolder = Files::DataFolder() + FOLDER;
  Files::MakeFolder(saveFolder);
}

std::string ChallengeOnlineLevelHandler::GetLocalSavePath(int version, int levelId) const {
  return Text::Format("{0}{1}_Level {2}.json", saveFolder, version, levelId);
}

void ChallengeOnlineLevelHandler::CheckChallenge(const std::string& urlFolder, int version, const std::vector<int>& levelIds,
                                                 const Action<>& onCompleted, const Action<>& onFailed) {
  // The old levels go before the new version is noted. If the program stops in between, the next
  // call deletes again, and never takes old files for new ones.
  if (version != Preferences::GetInt(VERSION, 0)) Files::DeleteOwn(FOLDER);
  Preferences::SetInt(VERSION, version);
  Check(urlFolder, version, levelIds, onCompleted, onFailed);
}

// Saves only what can be played, as the server may answer with an error page. False if nothing was saved.
Task<bool> ChallengeOnlineLevelHandler::SaveLevelData(std::string filePath, std::string content) {
  LevelConfig level;
  std::string problem;
  try {
    // A failure shows up as false, as a text from Problem or as an exception. All three end in
    // `problem`, which stays empty only for a good level.
    problem = Json::Read(content, level) ? level.Problem() : "empty";
  } catch (const JsonError& error) {
    problem = error.what();
  }
  if (!problem.empty()) Log::Warning(filePath + " can't be played: " + problem);
  bool isWritten = false;
  if (problem.empty()) isWritten = co_await OnWorker(&Files::Write, filePath, content, std::string());
  co_return isWritten;
}

// The parameters are copies because the coroutine goes on after its caller has returned, when
// references could point to nothing.
Task<> ChallengeOnlineLevelHandler::Check(std::string urlFolder, int version, std::vector<int> levelIds, Action<> onCompleted,
                                          Action<> onFailed) {
  std::vector<Task<bool>> downloads;  // They run at the same time.
  for (int id : levelIds) {
    std::string path = GetLocalSavePath(version, id);
    // In the address the space is written as %20, in the file name it is plain: level 12 of
    // version 3 comes from "Level%2012.json" and is saved as "3_Level 12.json".
    if (!Files::Exists(path)) downloads.push_back(Fetch(Text::Format("{0}/Level%20{1}.json", urlFolder, id), path));
  }
  bool isComplete = true;
  for (Task<bool>& download : downloads) {
    // Each download is awaited before the results are combined. With the co_await behind the &&,
    // the first failure would skip the others, and onFailed would run while they are still
    // loading. If nothing was missing, the loop is empty and onCompleted follows.
    const bool isHere = co_await download;
    isComplete = isComplete && isHere;
  }
  if (isComplete) onCompleted();
  else onFailed();
}

Task<bool> ChallengeOnlineLevelHandler::Fetch(std::string url, std::string filePath) {
  UWRReply reply = co_await UWRManager::I->Send("GET", url);
  bool isSaved = false;
  if (reply) isSaved = co_await SaveLevelData(filePath, reply.text);
  co_return isSaved;
}
