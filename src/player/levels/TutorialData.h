// TutorialData.h: which lessons the player has seen: for powers, for things that appear in
// levels, and for moving the gun to its other place.
#pragma once
#include "config/LevelKinds.h"
#include "framework/core/ISaveData.h"
#include "framework/core/Singleton.h"

enum class BoosterType : int;
NAMES(BoosterType)

struct TutorialDataSave {
  FIELDS(TutorialDataSave)
  Map<BoosterType, bool> powerUnlock;
  Map<ExtraPropType, bool> powerUpTutorial;
  bool isGunSwapTutorialShown = false;
};

class TutorialData : public SingletonMono<TutorialData>, public ISaveData {
  FIELDS(TutorialData)
  TutorialDataSave saveData;

  // The lesson of a power.
  bool GetData(BoosterType type) const { return saveData.powerUnlock.Get(type); }
  void SetData(BoosterType type, bool value);
  // The lesson of a thing that the player meets in a level.
  bool GetDataPowerUp(ExtraPropType propType) const { return saveData.powerUpTutorial.Get(propType); }
  void SetDataPowerUp(ExtraPropType propType, bool value);
  bool GetIsGunSwapTutorialShown() const { return saveData.isGunSwapTutorialShown; }
  void SetIsGunSwapTutorialShown(bool value);

  std::string GetData() override;
  void SetData(const std::string& data) override;
  void RegisterSaveData() override;
};
