// TutorialManager.h: decides what a level teaches, shows it once, and remembers it.
//
//   new things     cards at the level's start: listTutorialPathConfig, or those of powers that come with the level
//   boosters       a hand at their button, on the level that brings them (the bomb: one later); see BoosterTutorial
//   tokens         a card when the first one of its kind comes onto a chain, from their level on
//   hints          hands that hold up nobody: UniqueTutorial
//
// Only normal levels teach. Nothing here can hold a level for good: whoever stops a part of it is a routine or an object that
// ends with the level.
#pragma once
#include "config/BoosterType.h"
#include "gameplay/session/LevelConfig.h"
#include "gameplay/session/LevelStop.h"
#include "services/analytics/GameTracking.h"

class BoosterTutorial;

struct TutorialPathConfig {
  FIELDS(TutorialPathConfig)
  int level = 0;                    // its number
  std::string prefabName;           // of the panel, in the folder Tutorial
  GameTracking::eTutorialStep tutorialStep = GameTracking::eTutorialStep::None;  // without one it is shown every time
};

struct BoosterTutorialPathConfig : TutorialPathConfig {
  FIELDS(BoosterTutorialPathConfig)
  BoosterType boosterType = BoosterType::None;
};

struct PowerUpTutorialConfig : TutorialPathConfig {
  FIELDS(PowerUpTutorialConfig)
  ExtraPropType powerType = ExtraPropType::None;
};

// A hint that may come on any level.
class UniqueTutorial : public Component {
  FIELDS(UniqueTutorial)
  virtual bool CanShow() const { return true; }  // also asked of the template
};

class TutorialManager : public Component {
  FIELDS(TutorialManager)
  static inline Ref<TutorialManager> I;
  std::vector<TutorialPathConfig> listTutorialPathConfig;
  std::vector<BoosterTutorialPathConfig> listPowerConfig;    // levels as in the player's record of boosters
  std::vector<std::string> listUniqueTutorialConfig;         // panels; the first one that may show does
  std::vector<PowerUpTutorialConfig> listPowerUpConfig;
  float DelayBeforeTutorial = 0.5f;                          // none when powers have just flown in
  Ref<BoosterTutorial> boosterTutorialPrefab;

  static bool HasSeenTutorial(GameTracking::eTutorialStep step);
  static void SetSeenTutorial(GameTracking::eTutorialStep step);
  // A hammer must hit something first, and dynamite be lit: until then their level teaches them again.
  static bool IsLearntByUse(BoosterType type) { return type == BoosterType::Hammer || type == BoosterType::TNT; }

  // The panels of all that has been announced up to this level, in its order.
  std::vector<const Object*> PanelsUpTo(int level) const;

  void Awake() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  void GetLevelBooster();
  void UpdatePowerTutorialLevelByData();
  std::vector<const TutorialPathConfig*> NewThings() const;
  // None when this level's booster is known already, from this step of its lesson on.
  BoosterType BoosterToTeach(int step) const;
  const Object* GetCanShowUniqueTutorial() const;

  void OnLevelLoaded();
  void OnClearLevel();
  void OnPropCreated(ExtraPropType type);
  void OnStreakStartLevelShow() { delayBeforeTut = 0; }
  void OnPowerExplained(BoosterType type);
  void OnBombBoosterFull(float part);
  void OnBombShot() { SetSeenTutorial(GameTracking::eTutorialStep::TapUseBomb); }
  void OnHammerHit() { SetUsed(BoosterType::Hammer); }
  void OnProcessBooster(BoosterType type, bool isBot);
  void SetUsed(BoosterType type);
  void DespawnAllUniqueTutorials();

  Routine CRLevel();
  Routine CRTutorial(const TutorialPathConfig* config);
  Routine CRPropTutorial(const PowerUpTutorialConfig* config);
  Routine CRBoosterTutorial(BoosterType type, int step);
  Routine CRUniqueTutorial(const Object* hint);

  Map<int, BoosterType> dictBoosterLevel;  // by the level that teaches it
  std::vector<Ref<Object>> listUniqueTutorial;
  float delayBeforeTut = 0;
  bool isLastBombStepShown = false;
};
