// ServiceAppInstance.cpp: checks the hosted services, and calls back those who wait for them.
#include "config/remote/ServiceAppInstance.h"

#include "config/remote/HostedConfig.h"
#include "engine/core/Log.h"

void ServiceAppInstance::ChecAndTryInit(Action<> callback) {
  if (sInstance) {
    callback();
    return;
  }
  // The callback is queued before Check starts. If the check finished without waiting, a later
  // entry would miss its turn.
  EventOnInitSuccess.push_back(std::move(callback));
  if (!sIsInitializing) Check();
}

Task<> ServiceAppInstance::Check() {
  sIsInitializing = true;
  std::string status = co_await HostedConfig::CheckDependencies();
  sIsInitializing = false;
  // After a failure the queue stays filled, so a later check that succeeds also calls those who
  // waited through this one.
  if (status != "Available") {
    Log::Error("The hosted services can't be used: " + status);
    co_return;
  }
  sInstance = true;
  // The loop runs over a moved list, so a callback can't change it meanwhile.
  const std::vector<Action<>> callbacks = std::move(EventOnInitSuccess);
  EventOnInitSuccess.clear();
  for (const Action<>& callback : callbacks) callback();
}
