// ServerStatusChecker.h: are the game's servers open? While they are not, it asks again every few minutes; sooner where nobody has
// answered.
#pragma once
#include "framework/core/Singleton.h"

ENUM(eServerStatusType, Active, Maintenance, Unknown)

class ServerStatusChecker : public ManualSingletonMono<ServerStatusChecker> {
  FIELDS(ServerStatusChecker)
  static inline constinit Event<eServerStatusType, eServerStatusType> OnStatusChanged;  // before, now
  static inline int update = 0;           // 2: there is a newer version of the game
  static inline bool IsChecking = false;  // a question is under way

  static eServerStatusType ServerStatus() { return serverStatus; }
  static bool IsServerActive() { return serverStatus == eServerStatusType::Active; }
  static bool IsServerMaintain() { return serverStatus == eServerStatusType::Maintenance; }

  // A server has failed: nothing is asked of them until the answer is here.
  static void OnCheckStatus();
  // All seems well: the game goes on meanwhile.
  static void OnCheckUpdate();

  void CheckServerStatus(bool isStayActive);
  Task<> GetServerStatus();
  void OnApplicationPause(bool paused) override;

 private:
  static void SetStatus(eServerStatusType status);
  Task<> Check();
  Routine CRServerStatusCheck();

  static inline eServerStatusType serverStatus = eServerStatusType::Active;
  RoutineHandle crCheckServerStatus;
  bool hasReturned = false;  // the player, from another app
};
