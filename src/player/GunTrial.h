// GunTrial.h: the gun that the player tries for a video, until he has won three levels with it. It goes on after a start and on his
// other devices. Another one can be tried when it is over.
#pragma once
#include "framework/core/ISaveData.h"
#include "framework/core/Singleton.h"

class GunTrial : public SingletonMono<GunTrial>, public ISaveData {
  FIELDS(GunTrial)
  struct SaveData {
    FIELDS(SaveData)
    int gun = 0;  // none below 1
    int levels = 0;  // won with it
  } saveData;

  bool IsOn() const { return saveData.gun > 0; }
  int Gun() const { return saveData.gun; }
  void Begin(int gun);
  void End();  // he has taken a gun of his own
  void CountWin();

  std::string GetData() override;
  void SetData(const std::string& data) override;
  void RegisterSaveData() override;

 private:
  static constexpr int LEVELS = 3;
};
