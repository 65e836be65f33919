// TutorialManager.cpp: finds out what a level has to teach, and when.
#include "gameplay/interface/TutorialManager.h"

#include "config/BoosterConfig.h"
#include "engine/core/Clock.h"
#include "engine/data/Layouts.h"
#include "engine/data/Preferences.h"
#include "gameplay/balls/BallStyle.h"
#include "gameplay/balls/BaseGun.h"
#include "gameplay/balls/Bombs.h"
#include "gameplay/balls/HammerBoosterController.h"
#include "gameplay/balls/StreakStartLevel.h"
#include "gameplay/chain/BallController.h"
#include "gameplay/interface/BoosterTutorial.h"
#include "gameplay/interface/NewItemPopup.h"
#include "gameplay/interface/TutorialController.h"
#include "gameplay/session/CoreGame.h"
#include "gameplay/session/GameplayConfigs.h"
#include "gameplay/session/LevelBoosters.h"
#include "gameplay/session/LevelEvents.h"
#include "gameplay/session/LevelInput.h"
#include "gameplay/session/RollixController.h"
#include "player/PuzzleData.h"
#include "player/PuzzleState.h"
#include "player/TutorialData.h"

FIELDS_OF(TutorialPathConfig, level, prefabName, tutorialStep)
FIELDS_OF(BoosterTutorialPathConfig, boosterType)
FIELDS_OF(PowerUpTutorialConfig, powerType)
FIELDS_OF(UniqueTutorial)
FIELDS_OF(TutorialManager, listTutorialPathConfig, listPowerConfig, listUniqueTutorialConfig, listPowerUpConfig,
          DelayBeforeTutorial, boosterTutorialPrefab)

using GameTracking::eTutorialStep;

static std::string SeenKey(eTutorialStep step) { return "seen_tutorial_" + std::to_string(int(step)); }

bool TutorialManager::HasSeenTutorial(eTutorialStep step) {
  return step != eTutorialStep::None && Preferences::GetInt(SeenKey(step)) == 1;
}

void TutorialManager::SetSeenTutorial(eTutorialStep step) { Preferences::SetInt(SeenKey(step), 1); }

static const Object* PanelOf(const TutorialPathConfig& config) { return Layouts::Load("Tutorial/" + config.prefabName); }

// Only levels of the map. The level numbers of matches, challenges and the editor mean something else.
static bool DoesLevelTeach() {
  const bool isOnMap = Session()->levelMode == LevelMode::Normal && PuzzleState::PlayingMode == PuzzleState::ePlayingMode::Normal;
  return isOnMap && !LevelReplay::Now() && !Session()->IsPlayFromEditor;
}

// The chains have rolled in, and nothing else needs the player's attention.
static bool IsQuiet() {
  return Session()->IsStartPushDone() && !StreakStartLevel::IsStreakShowing && !Session()->IsStopped() && !Session()->IsEnd();
}

void TutorialManager::OnEnable() {
  Listen(LevelEvents::OnLevelLoaded, &TutorialManager::OnLevelLoaded);
  Listen(LevelEvents::OnClearLevel, &TutorialManager::OnClearLevel);
  Listen(LevelEvents::OnPropCreated, &TutorialManager::OnPropCreated);
  Listen(LevelEvents::OnBombActivationCounterChanged, &TutorialManager::OnBombBoosterFull);
  Listen(LevelEvents::OnProcessBooster, &TutorialManager::OnProcessBooster);
  Listen(HammerBoosterController::OnHit, &TutorialManager::OnHammerHit);
  Listen(OnBombBurst, &TutorialManager::OnBombShot);
  Listen(StreakStartLevel::OnShow, &TutorialManager::OnStreakStartLevelShow);
  Listen(StreakStartLevel::OnExplained, &TutorialManager::OnPowerExplained);
}

void TutorialManager::OnDisable() { DespawnAllUniqueTutorials(); }

// ---- What a level teaches

void TutorialManager::UpdatePowerTutorialLevelByData() {
  for (BoosterTutorialPathConfig& config : listPowerConfig) config.level = PuzzleData::I->GetBoosterUnlockLevel(config.boosterType);
}

// Powers wait for a level that brings nothing else.
std::vector<TutorialManager::Card> TutorialManager::NewCards() const {
  auto isNew = [](const TutorialPathConfig& config) {
    return config.level == Session()->LevelIndex && !HasSeenTutorial(config.tutorialStep);
  };
  std::vector<Card> cards;
  for (const TutorialPathConfig& config : listTutorialPathConfig)
    if (isNew(config)) cards.push_back({&config});
  if (!cards.empty()) return cards;
  for (const BoosterTutorialPathConfig& config : listPowerConfig)
    if (isNew(config)) cards.push_back({&config, config.boosterType});
  return cards;
}

// The number of the level that teaches a booster. The level that unlocks the bomb gives the player one, with a card
// (CRTutorial). The next level teaches how matches charge it.
static int LessonLevelOf(BoosterType type) {
  const int unlockLevel = PuzzleData::I->GetBoosterUnlockLevel(type);
  return type == BoosterType::ColorBomb ? unlockLevel + 1 : unlockLevel;
}

BoosterType TutorialManager::BoosterToTeach(int step) const {
  for (BoosterType type : AllBoosters()) {
    const bool isKnown = HasSeenTutorial(boosterTutorialPrefab->StepOf(type, step));
    if (LessonLevelOf(type) == Session()->LevelIndex && !isKnown) return type;
  }
  return BoosterType::None;
}

std::vector<const Object*> TutorialManager::PanelsUpTo(int level) const {
  std::vector<const TutorialPathConfig*> known;
  auto add = [&](const auto& list) {
    for (const TutorialPathConfig& config : list)
      if (config.level <= level) known.push_back(&config);
  };
  add(listTutorialPathConfig);
  add(listPowerConfig);
  add(listPowerUpConfig);
  std::ranges::stable_sort(known, {}, &TutorialPathConfig::level);
  std::vector<const Object*> panels;
  for (const TutorialPathConfig* config : known) {
    const Object* panel = PanelOf(*config);
    const bool isCard = panel && !panel->Get<TutorialController>()->useSafeArea;
    if (isCard) panels.push_back(panel);
  }
  return panels;
}

// ---- At the level's start

void TutorialManager::OnLevelLoaded() {
  delayBeforeTut = DelayBeforeTutorial;
  isLastBombStepShown = false;
  if (!DoesLevelTeach()) return;
  UpdatePowerTutorialLevelByData();
  if (!NewCards().empty() || BoosterToTeach(1) != BoosterType::None) StartRoutine(CRLevel());
  if (const Object* hint = GetCanShowUniqueTutorial()) StartRoutine(CRUniqueTutorial(hint));
}

// This object stays when a level goes, so its lessons have to be ended here.
void TutorialManager::OnClearLevel() {
  StopAllRoutines();
  DespawnAllUniqueTutorials();
}

Routine TutorialManager::CRLevel() {
  {
    // The player can't shoot before the level has said what is new. Play begins all the same, since boosters can't be used
    // before.
    const LevelStop shots(eStop::Shots);
    for (const Card& card : NewCards()) co_await CRTutorial(card);
  }
  const BoosterType booster = BoosterToTeach(1);
  if (booster != BoosterType::None) co_await CRBoosterTutorial(booster, 1);
}

// If the player has taken a new power into the level, StreakStartLevel explains it at its ball. Then it needs no card.
static bool IsExplainedAtBall(BoosterType power) {
  if (power == BoosterType::None) return false;
  const BallStyle style = BoosterTypeExtension::ToBallStyle(power);
  return std::ranges::any_of(Session()->GetAllBalls(),
                             [style](const BallController* ball) { return ball->fixedBallInfo.style == style; });
}

void TutorialManager::OnPowerExplained(BoosterType type) {
  const auto config = std::ranges::find(listPowerConfig, type, &BoosterTutorialPathConfig::boosterType);
  if (config != listPowerConfig.end()) SetSeenTutorial(config->tutorialStep);
}

Routine TutorialManager::CRTutorial(Card card) {
  co_await Until([power = card.power] { return IsExplainedAtBall(power) || IsQuiet(); });
  if (IsExplainedAtBall(card.power)) co_return;
  co_await Seconds(delayBeforeTut);
  co_await Until(&IsQuiet);
  const Object* panel = PanelOf(*card.config);
  if (!panel) co_return;
  co_await NewItemPopup::CRShow(panel, card.config);
  if (card.config->tutorialStep == eTutorialStep::TapUseBomb) LevelBoosters::I->bomb.GiveBomb();
  delayBeforeTut = 0;  // The next card follows at once.
}

Routine TutorialManager::CRBoosterTutorial(BoosterType type, int step) {
  LevelStop shots(eStop::Shots);
  auto canBegin = [] { return IsQuiet() && Session()->IsPlaying(); };
  co_await Until(canBegin);
  co_await Seconds(delayBeforeTut);
  co_await Until(canBegin);
  co_await EndOfFrame();  // for the same reason as in NewItemPopup::CRShow
  const Ref<BoosterTutorial> lesson = GamePoolManager::OtherPool()->Spawn(boosterTutorialPrefab, object);
  lesson->SetData(type, step);
  shots = {};  // Boosters can't be used while shots are stopped.
  co_await Until([lesson] { return !lesson || !lesson->ActiveInTree(); });
  const bool mustComeAgain = step == 1 && lesson && lesson->isCutOff && BoosterToTeach(1) == type;
  if (mustComeAgain) co_await CRBoosterTutorial(type, 1);
}

// ---- During the level

void TutorialManager::OnPropCreated(ExtraPropType type) {
  const auto config = std::ranges::find(listPowerUpConfig, type, &PowerUpTutorialConfig::powerType);
  if (!DoesLevelTeach() || config == listPowerUpConfig.end() || config->level > Session()->LevelIndex) return;
  if (!TutorialData::I->GetDataPowerUp(type)) StartRoutine(CRPropTutorial(&*config));
}

Routine TutorialManager::CRPropTutorial(const PowerUpTutorialConfig* config) {
  // The player may be shooting now. Touches are stopped, so that such a tap doesn't close the card.
  const LevelStop touches(eStop::Tutorial);
  co_await Seconds(DelayBeforeTutorial);
  co_await Until(&IsQuiet);
  const Object* panel = PanelOf(*config);
  if (!panel || TutorialData::I->GetDataPowerUp(config->powerType)) co_return;
  TutorialData::I->SetDataPowerUp(config->powerType, true);
  co_await NewItemPopup::CRShow(panel, config);
}

void TutorialManager::SetUsed(BoosterType type) { SetSeenTutorial(boosterTutorialPrefab->StepOf(type, 1)); }

void TutorialManager::OnProcessBooster(BoosterType type, bool isBot) {
  if (type == BoosterType::TNT && !isBot) SetUsed(type);
}

// Matches have charged the bomb. Usually it loads itself then. The first time a lesson lets the player tap on its button.
void TutorialManager::OnBombBoosterFull(float part) {
  constexpr int LAST_STEP = 3;
  const bool isFull = part >= 1;
  if (!isFull || isLastBombStepShown || !DoesLevelTeach() || BoosterToTeach(LAST_STEP) != BoosterType::ColorBomb) return;
  isLastBombStepShown = true;
  StartRoutine(CRBoosterTutorial(BoosterType::ColorBomb, LAST_STEP));
}

// ---- Hints

const Object* TutorialManager::GetCanShowUniqueTutorial() const {
  for (const std::string& name : listUniqueTutorialConfig) {
    const Object* hint = Layouts::Load("Tutorial/" + name);
    const auto* tutorial = hint ? hint->Get<UniqueTutorial>() : nullptr;
    if (tutorial && tutorial->CanShow()) return hint;
  }
  return nullptr;
}

Routine TutorialManager::CRUniqueTutorial(const Object* hint) {
  co_await Until(&IsQuiet);
  listUniqueTutorial.push_back(GamePoolManager::OtherPool()->Spawn(hint, object));
}

void TutorialManager::DespawnAllUniqueTutorials() {
  const std::vector<Ref<Object>> hints = std::move(listUniqueTutorial);
  listUniqueTutorial.clear();
  for (const Ref<Object>& hint : hints)
    if (hint && GamePoolManager::IsInstanceValid()) GamePoolManager::OtherPool()->Despawn(hint);
}
