// TutorialData.h: which lessons the player has seen.
#pragma once
#include "config/LevelKinds.h"
#include "framework/core/ISaveData.h"
#include "framework/core/Singleton.h"

enum class BoosterType : int;
NAMES(BoosterType)

struct TutorialDataSave {
  FIELDS(TutorialDataSave)
  Map<BoosterType, bool> powerUnlock;
  // Kept apart from powerUnlock because its keys are of another enum: a booster and a prop with
  // the same number must not share a mark.
  Map<ExtraPropType, bool> powerUpTutorial;
  bool isGunSwapTutorialShown = false;
};

class TutorialData : public SingletonMono<TutorialData>, public ISaveData {
  FIELDS(TutorialData)
  TutorialDataSave saveData;

  bool GetData(BoosterType type) const { return saveData.powerUnlock.Get(type); }
  void SetData(BoosterType type, bool value);
  bool GetDataPowerUp(ExtraPropType propType) const { return saveData.powerUpTutorial.Get(propType); }
  void SetDataPowerUp(ExtraPropType propType, bool value);
  bool GetIsGunSwapTutorialShown() const { return saveData.isGunSwapTutorialShown; }
  void SetIsGunSwapTutorialShown(bool value);

  // These two carry the whole record as text for ISaveData. The overloads above with a BoosterType
  // read or set the mark of a single lesson.
  std::string GetData() override;
  void SetData(const std::string& data) override;
  void RegisterSaveData() override;
};
