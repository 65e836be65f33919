// TutorialManager.h: decides what a level teaches the player, shows each lesson once, and remembers that. There are four
// kinds of lessons:
//
//   new things   cards at the level's start (NewItemPopup.h), for instance about a new kind of ball or a new power
//   tokens       a card when the first token of its kind appears on a ball
//   boosters     a hand points at the button of a new booster (BoosterLessons.h)
//   hints        a hand that the player can ignore (LevelHints.h)
//
// Only levels of the map teach. Lessons stop a part of the level with a LevelStop, which always ends with the lesson or with
// the level.
#pragma once
#include "config/BoosterType.h"
#include "framework/core/Singleton.h"
#include "level/config/LevelConfig.h"
#include "level/session/LevelStop.h"
#include "levelscreens/lessons/BoosterLessons.h"
#include "levelscreens/lessons/LevelHints.h"
#include "levelscreens/lessons/QuietMoment.h"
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

  std::vector<const Object*> PanelsUpTo(int level) const;  // the cards of all levels up to this one, in their order

  QuietMoment quiet;  // Lessons wait for it.

  void OnEnable() override;
  void OnDisable() override { hints.DespawnAllUniqueTutorials(); }

 private:
  // A card about something new.
  struct Card {
    const TutorialPathConfig* config = nullptr;
    BoosterType power = BoosterType::None;  // if it is about a power
  };
  void UpdatePowerTutorialLevelByData();
  std::vector<Card> NewCards() const;  // of this level, that the player hasn't seen yet

  void OnLevelLoaded();
  void OnClearLevel();
  void OnPropCreated(ExtraPropType type);
  void OnStreakStartLevelShow() { quiet.SkipDelay(); }
  void OnPowerExplained(BoosterType type);
  void OnBombBoosterFull(float part);
  void OnBombShot() { SetSeenTutorial(GameTracking::eTutorialStep::TapUseBomb); }
  void OnHammerHit() { boosters.SetUsed(BoosterType::Hammer); }
  void OnProcessBooster(BoosterType type, bool isBot);

  Routine CRLevel();
  Routine CRTutorial(Card card);
  Routine CRPropTutorial(const PowerUpTutorialConfig* config);

  BoosterLessons boosters{*this};
  LevelHints hints;
};
