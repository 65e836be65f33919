// ChallengeOnlineLevelHandler.h: fetches the levels of the daily challenge, and keeps them on the device until the event has
// another version.
#pragma once
#include "framework/core/Singleton.h"

class ChallengeOnlineLevelHandler : public ManualSingletonMono<ChallengeOnlineLevelHandler> {
  FIELDS(ChallengeOnlineLevelHandler)
  // Fetches those of the levels that the device doesn't have. Then one of the two actions is called: `onFailed` if any level
  // is missing.
  void CheckChallenge(const std::string& urlFolder, int version, const std::vector<int>& levelIds, const Action<>& onCompleted,
                      const Action<>& onFailed);
  std::string GetLocalSavePath(int version, int levelId) const;

  void Awake() override;

 private:
  Task<> Check(std::string urlFolder, int version, std::vector<int> levelIds, Action<> onCompleted, Action<> onFailed);
  Task<bool> Fetch(std::string url, std::string filePath);
  static Task<bool> SaveLevelData(std::string filePath, std::string content);

  std::string saveFolder;
};
