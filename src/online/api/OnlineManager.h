// OnlineManager.h: the game server: profile, scores, cloud backup, gifts and teams.
#pragma once
#include "framework/core/Singleton.h"
#include "online/records/ServerRecords.h"

class OnlineManager : public SingletonMono<OnlineManager> {
  FIELDS(OnlineManager)
  OnlineProfileGame ProfileGame;

  void RegisterSaveData() {}
  void ResetCountry() {}  // it is sent again
  void PostScore(int amountStar, Action<> onSuccess = {}, Action<> onFail = {}) {}
  void PostProfileBackup(Action<> callback = {}) {}
};
