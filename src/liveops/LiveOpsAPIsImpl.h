// LiveOpsAPIsImpl.h: decides on this device to which groups a player belongs.
#pragma once
#include "framework/core/Singleton.h"

class LiveOpsAPIsImpl : public Singleton<LiveOpsAPIsImpl> {
 public:
  void Init() {}
};
