// AuthenManager.h: signs the player in, as a guest or with an account.
#pragma once
#include "framework/core/Singleton.h"

class AuthenManager : public ManualSingletonMono<AuthenManager> {
  FIELDS(AuthenManager)
  void RegisterSaveData() {}
};
