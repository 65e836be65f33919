// APromoManager.h: short films and pictures inside the game that advertise the maker's other games.
#pragma once
#include "framework/core/Singleton.h"

class APromoManager : public SingletonMono<APromoManager> {
  FIELDS(APromoManager)
  // A new list, as JSON.
  void OnReceivePromoData(const std::string& json) {}
};
