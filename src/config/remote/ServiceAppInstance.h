// ServiceAppInstance.h: sees to it that the hosted services are ready before anybody uses them. Remote configuration,
// analytics and sign-in all wait here.
#pragma once
#include "engine/core/Routine.h"

class ServiceAppInstance {
 public:
  static bool HasInstance() { return sInstance; }
  // At once when the services are ready. After a failed check, the next call tries again for all who wait.
  static void ChecAndTryInit(Action<> callback);

 private:
  static Task<> Check();
  static inline bool sInstance = false;
  static inline bool sIsInitializing = false;
  static inline std::vector<Action<>> EventOnInitSuccess;
};
