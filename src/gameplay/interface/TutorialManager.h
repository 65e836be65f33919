// TutorialManager.h: decides what a level teaches the player, shows each lesson once, and remembers that. There are four
// kinds of lessons:
//
//   new things   cards at the level's start (NewItemPopup), for instance about a new kind of ball or a new power
//   boosters     a hand points at the button of a new booster (BoosterTutorial)
//   tokens       a card when the first token of its kind appears on a ball
//   hints        a hand that the player can ignore (UniqueTutorial)
//
// Only levels of the map teach. Lessons stop a part of the level with a LevelStop, which always ends with the lesson or with
// the level.
#pragma once
#include "config/BoosterType.h"
#include "framework/core/Singleton.h"
#include "gameplay/session/LevelConfig.h"
#include "gameplay/session/LevelStop.h"
#include "services/analytics/GameTracking.h"

class BoosterTutorial;

struct TutorialPathConfig {
  FIELDS(TutorialPathConfig)
  int level = 0;  // the number of the level that teaches it
  std::string prefabName;  // the panel, in the folder assets/Tutorial
  // Without one, the lesson is shown every time.
  GameTracking::eTutorialStep tutorialStep = GameTracking::eTutorialStep::None;
};

// A power that the player can take into a level.
struct BoosterTutorialPathConfig : TutorialPathConfig {
  FIELDS(BoosterTutorialPathConfig)
  BoosterType boosterType = BoosterType::None;
};

// A token.
struct PowerUpTutorialConfig : TutorialPathConfig {
  FIELDS(PowerUpTutorialConfig)
  ExtraPropType powerType = ExtraPropType::None;
};

// UniqueTutorial: base of the hints.
class UniqueTutorial : public Component {
  FIELDS(UniqueTutorial)
  virtual bool CanShow() const { return true; }  // on this level. The template is asked, before there is a hint.
};

class TutorialManager : public ManualSingletonMono<TutorialManager> {
  FIELDS(TutorialManager)
  std::vector<TutorialPathConfig> listTutorialPathConfig;
  std::vector<BoosterTutorialPathConfig> listPowerConfig;  // `level` is overwritten with the level that unlocks the power.
  std::vector<std::string> listUniqueTutorialConfig;  // the panels of hints. A level shows the first one that fits.
  std::vector<PowerUpTutorialConfig> listPowerUpConfig;
  float DelayBeforeTutorial = 0.5f;  // seconds of quiet before a lesson
  Ref<BoosterTutorial> boosterTutorialPrefab;

  static bool HasSeenTutorial(GameTracking::eTutorialStep step);
  static void SetSeenTutorial(GameTracking::eTutorialStep step);
  // These boosters are only learnt when the hammer has hit something, or the dynamite was lit. Until then their level
  // teaches them again.
  static bool IsLearntByUse(BoosterType type) { return type == BoosterType::Hammer || type == BoosterType::TNT; }

  std::vector<const Object*> PanelsUpTo(int level) const;  // the cards of all levels up to this one, in their order

  void OnEnable() override;
  void OnDisable() override;

 private:
  // A card about something new.
  struct Card {
    const TutorialPathConfig* config = nullptr;
    BoosterType power = BoosterType::None;  // if it is about a power
  };
  void UpdatePowerTutorialLevelByData();
  std::vector<Card> NewCards() const;  // of this level, that the player hasn't seen yet
  // The booster that this level teaches; None if the player knows this step of its lesson already.
  BoosterType BoosterToTeach(int step) const;
  const Object* GetCanShowUniqueTutorial() const;  // the template of a hint for this level; null if there is none

  void OnLevelLoaded();
  void OnClearLevel();
  void OnPropCreated(ExtraPropType type);
  void OnStreakStartLevelShow() { delayBeforeTut = 0; }
  void OnPowerExplained(BoosterType type);
  void OnBombBoosterFull(float part);
  void OnBombShot() { SetSeenTutorial(GameTracking::eTutorialStep::TapUseBomb); }
  void OnHammerHit() { SetUsed(BoosterType::Hammer); }
  void OnProcessBooster(BoosterType type, bool isBot);
  void SetUsed(BoosterType type);  // The player has learnt this booster by using it.
  void DespawnAllUniqueTutorials();

  Routine CRLevel();
  Routine CRTutorial(Card card);
  Routine CRPropTutorial(const PowerUpTutorialConfig* config);
  Routine CRBoosterTutorial(BoosterType type, int step);
  Routine CRUniqueTutorial(const Object* hint);

  std::vector<Ref<Object>> listUniqueTutorial;  // hints that are shown now
  float delayBeforeTut = 0;  // seconds before the next lesson: 0 if the level has already been quiet for a while
  bool isLastBombStepShown = false;
};
