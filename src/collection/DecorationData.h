// DecorationData.h: how far the player's place is decorated.
#pragma once
#include "framework/core/Singleton.h"

class DecorationData : public SingletonMono<DecorationData> {
  FIELDS(DecorationData)
  void RegisterSaveData() {}
};
