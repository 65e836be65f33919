// DecorationData.h: how far the player's place is decorated, and the hammers that build it.
#pragma once
#include "framework/core/ISaveData.h"
#include "framework/core/Singleton.h"

class DecorationData : public SingletonMono<DecorationData>, public ISaveData {
  FIELDS(DecorationData)
  struct SaveData {
    FIELDS(SaveData)
    int hammer = 0;
  } saveData;

  static inline constinit Event<> EventHammerChanged;
  int HammerAmount() const { return saveData.hammer; }
  void SetHammerAmount(int amount);
  int LastHammerAmount = 0;  // what the home showed last

  std::string GetData() override;
  void SetData(const std::string& data) override;
  void OnAllDataLoaded() override { LastHammerAmount = saveData.hammer; }
  void RegisterSaveData() override;
};
