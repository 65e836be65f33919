// ServerStatusChecker.h: knows whether the game's servers are open. While they are closed, or nobody answers, it asks again
// by itself.
#pragma once
#include "framework/core/Singleton.h"

// Unknown: the servers gave no answer.
ENUM(eServerStatusType, Active, Maintenance, Unknown)

class ServerStatusChecker : public ManualSingletonMono<ServerStatusChecker> {
  FIELDS(ServerStatusChecker)
  static inline constinit Event<eServerStatusType, eServerStatusType> OnStatusChanged;  // before, now

  static eServerStatusType ServerStatus() { return serverStatus; }
  static bool IsServerActive() { return serverStatus == eServerStatusType::Active; }
  static bool IsServerMaintain() { return serverStatus == eServerStatusType::Maintenance; }
  static bool IsChecking() { return isChecking; }  // The status was asked for, and there is no answer yet.
  // Is there a newer version of the game? The server may also answer with other numbers.
  static constexpr int NO_UPDATE = 1, NEWER_VERSION = 2;
  static int update() { return newestUpdate; }

  // A server has failed: asks whether they are open. Until there is an answer, nothing else is asked of them. Does nothing if
  // this was asked a moment ago: where only one call fails, as behind a school's proxy, the screens would flicker otherwise.
  static void OnCheckStatus();
  // The same after a call that got no answer. Often only that answer was lost, and the game asks at once what has become of the
  // call. So the servers count as open meanwhile.
  static void OnNoAnswer();
  // Asks whether there is a newer version of the game. Meanwhile the servers count as open.
  static void OnCheckUpdate();

  // Asks now. Returns when the answer is known.
  Task<> GetServerStatus();

  void OnApplicationPause(bool paused) override;

 private:
  enum class eMeanwhile { Open, Unknown };
  static void CheckOnceInAWhile(eMeanwhile meanwhile);
  void CheckServerStatus(eMeanwhile meanwhile);
  static void SetStatus(eServerStatusType status);
  Task<> Check();
  Routine CRServerStatusCheck();

  static inline eServerStatusType serverStatus = eServerStatusType::Active;
  static inline bool isChecking = false;
  static inline int newestUpdate = 0;
  RoutineHandle crCheckServerStatus;  // asks until the servers are open
  double nextCheck = 0;               // OnCheckStatus asks again from then on, in seconds since the game's start.
  bool hasReturned = false;           // The player has come back from another app since the last question.
};
