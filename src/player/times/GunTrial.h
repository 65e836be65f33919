// GunTrial.h: the player can try a gun by watching a video, and keeps it until three levels have been won with it. The trial
// is part of the saved game. Only one gun can be tried at a time.
#pragma once
#include <optional>

#include "framework/core/ISaveData.h"
#include "framework/core/Singleton.h"

class GunTrial : public SingletonMono<GunTrial>, public ISaveData {
  FIELDS(GunTrial)
  struct SaveData {
    FIELDS(SaveData)
    int gun = 0;     // its index. 0: no trial is running
    int levels = 0;  // levels won with it
  } saveData;
  // While a recorded game is played, it lends its gun: saveData holds that one, and this the player's own trial, which is saved.
  std::optional<SaveData> own;

  bool IsOn() const { return saveData.gun > 0; }
  int Gun() const { return saveData.gun; }
  void Begin(int gun);
  void End();       // before its time, because the player has chosen another gun
  void CountWin();  // ends the trial with the last win

  std::string GetData() override;
  void SetData(const std::string& data) override;
  void RegisterSaveData() override;

 private:
  static constexpr int LEVELS_TO_WIN = 3;
};
