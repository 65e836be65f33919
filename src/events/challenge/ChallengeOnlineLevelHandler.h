// ChallengeOnlineLevelHandler.h: fetches the levels of the daily challenge, each once for every version of the event, and keeps them.
#pragma once
#include "framework/core/Singleton.h"

class ChallengeOnlineLevelHandler : public ManualSingletonMono<ChallengeOnlineLevelHandler> {
  FIELDS(ChallengeOnlineLevelHandler)
  // Tells when all are here, or that one can't be had.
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
