// TutorialManager.cpp: finds out what a level has to teach, and when.
#include "levelscreens/lessons/TutorialManager.h"

#include "config/BoosterConfig.h"
#include "engine/files/Preferences.h"
#include "engine/layouts/Layouts.h"
#include "framework/core/PlayerPreference.h"
#include "level/balls/BallController.h"
#include "level/balls/BallStyle.h"
#include "level/boosters/HammerBoosterController.h"
#include "level/boosters/LevelBoosters.h"
#include "level/powers/Bombs.h"
#include "level/powers/StreakStartLevel.h"
#include "level/session/CoreGame.h"
#include "level/session/LevelEvents.h"
#include "level/session/LevelInput.h"
#include "level/session/RollixController.h"
#include "levelscreens/lessons/BoosterTutorial.h"
#include "levelscreens/lessons/NewItemPopup.h"
#include "levelscreens/lessons/TutorialController.h"
#include "player/levels/PuzzleData.h"
#include "player/levels/PuzzleState.h"
#include "player/levels/TestPlay.h"
#include "player/levels/TutorialData.h"

FIELDS_OF(TutorialPathConfig, level, prefabName, tutorialStep)
FIELDS_OF(BoosterTutorialPathConfig, boosterType)
FIELDS_OF(PowerUpTutorialConfig, powerType)
FIELDS_OF(TutorialManager, listTutorialPathConfig, listPowerConfig, listUniqueTutorialConfig, listPowerUpConfig,
          DelayBeforeTutorial, boosterTutorialPrefab)

using GameTracking::eTutorialStep;

static const PlayerPreference SEEN("seen_tutorial_*");
static std::string SeenKey(eTutorialStep step) { return SEEN + std::to_string(int(step)); }

bool TutorialManager::HasSeenTutorial(eTutorialStep step) {
  return step != eTutorialStep::None && Preferences::GetInt(SeenKey(step)) == 1;
}

// In a test play the designer uses bombs and boosters that the same person hasn't met as a player.
void TutorialManager::SetSeenTutorial(eTutorialStep step) {
  if (!TestPlay::On()) Preferences::SetInt(SeenKey(step), 1);
}

static const Object* PanelOf(const TutorialPathConfig& config) { return Layouts::Load("Tutorial/" + config.prefabName); }

// Only levels of the map. The level numbers of matches, challenges and the editor mean something else.
static bool DoesLevelTeach() {
  const bool isOnMap = Session()->levelMode == LevelMode::Normal && PuzzleState::PlayingMode == PuzzleState::ePlayingMode::Normal;
  return isOnMap && !LevelReplay::Now() && !Session()->IsPlayFromEditor;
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
  quiet.BeginLevel(DelayBeforeTutorial);
  boosters.BeginLevel();
  UpdatePowerTutorialLevelByData();
  if (!DoesLevelTeach()) return;
  if (!NewCards().empty() || boosters.IsDue()) StartRoutine(CRLevel());
  hints.Begin(*this, listUniqueTutorialConfig);
}

// This object stays when a level goes, so its lessons have to be ended here.
void TutorialManager::OnClearLevel() {
  StopAllRoutines();
  hints.DespawnAllUniqueTutorials();
}

Routine TutorialManager::CRLevel() {
  {
    // The player can't shoot before the level has said what is new. Play begins all the same, since boosters can't be used
    // before.
    const LevelStop shots(eStop::Shots);
    for (const Card& card : NewCards()) co_await CRTutorial(card);
  }
  co_await boosters.CRTeach();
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
  co_await Until([power = card.power] { return IsExplainedAtBall(power) || QuietMoment::IsQuiet(); });
  if (IsExplainedAtBall(card.power)) co_return;
  co_await quiet.CRWait();
  const Object* panel = PanelOf(*card.config);
  if (!panel) co_return;
  co_await NewItemPopup::CRShow(panel, card.config);
  if (card.config->tutorialStep == eTutorialStep::TapUseBomb) LevelBoosters::I->bomb.GiveBomb();
  quiet.SkipDelay();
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
  co_await Until(&QuietMoment::IsQuiet);
  const Object* panel = PanelOf(*config);
  if (!panel || TutorialData::I->GetDataPowerUp(config->powerType)) co_return;
  TutorialData::I->SetDataPowerUp(config->powerType, true);
  co_await NewItemPopup::CRShow(panel, config);
}

void TutorialManager::OnProcessBooster(BoosterType type, bool isBot) {
  if (type == BoosterType::TNT && !isBot) boosters.SetUsed(type);
}

// Matches charge the bomb.
void TutorialManager::OnBombBoosterFull(float part) {
  const bool isFull = part >= 1;
  if (isFull && DoesLevelTeach()) boosters.OnBombFull();
}
