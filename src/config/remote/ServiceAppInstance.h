// ServiceAppInstance.h: remote settings, statistics and sign-in depend on hosted services. This class checks once whether the
// device has them, and then lets all three begin:
//
//   ServiceAppInstance::ChecAndTryInit({this, &RemoteConfigService::Init});
#pragma once
#include "engine/routines/Routine.h"

class ServiceAppInstance {
 public:
  static bool HasInstance() { return sInstance; }
  // Calls back as soon as the services are ready, which may be at once. If the check fails, nobody is called back until
  // another call of this function checks again.
  static void ChecAndTryInit(Action<> callback);

 private:
  static Task<> Check();
  static inline bool sInstance = false;
  static inline bool sIsInitializing = false;
  static inline std::vector<Action<>> EventOnInitSuccess;
};
