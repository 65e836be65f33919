// ChallengeOnlineLevelHandler.h: fetches the levels of the daily challenge, each once for every version of the event, and keeps them.
#pragma once
#include "framework/core/Singleton.h"

class ChallengeOnlineLevelHandler : public ManualSingletonMono<ChallengeOnlineLevelHandler> {
  FIELDS(ChallengeOnlineLevelHandler)
  bool IsChecking = false;

  // Tells the newest caller when all are here, or that one can't be had.
  void CheckChallenge(const std::string& urlFolder, int version, const std::vector<int>& levelIds, Action<> onCompleted,
                      Action<> onFailed);
  std::string GetLocalSavePath(int version, int levelId) const;

  void Awake() override;

 private:
  Routine CRCheckLevels(std::string urlFolder, int version, std::vector<int> levelIds);
  static bool SaveLevelData(const std::string& filePath, const std::string& content);

  std::string saveFolder;
  Action<> whenCompleted, whenFailed;
};
