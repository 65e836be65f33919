// TutorialManager.cpp: finds out what a level has to teach, and when.
#include "gameplay/interface/TutorialManager.h"

#include "config/BoosterConfig.h"
#include "engine/core/Clock.h"
#include "engine/core/Log.h"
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

void TutorialManager::Awake() {
  I = this;
  GetLevelBooster();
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

void TutorialManager::GetLevelBooster() {
  for (BoosterType type : AllBoosters()) {
    int level = PuzzleData::I->GetBoosterUnlockLevel(type);
    // The level that unlocks the bomb gives the player one, with a card (CRTutorial). The next level teaches how matches
    // charge it.
    if (type == BoosterType::ColorBomb) level++;
    if (dictBoosterLevel.Contains(level))
      Log::Warning("level " + std::to_string(level) + " can't teach the " + NameOf(type) + " as well");
    else dictBoosterLevel.Set(level, type);
  }
}

void TutorialManager::UpdatePowerTutorialLevelByData() {
  for (BoosterTutorialPathConfig& config : listPowerConfig) config.level = PuzzleData::I->GetBoosterUnlockLevel(config.boosterType);
}

std::vector<const TutorialPathConfig*> TutorialManager::NewThings() const {
  std::vector<const TutorialPathConfig*> found;
  auto addIfNew = [&found](const TutorialPathConfig& config) {
    if (config.level == Session()->LevelIndex && !HasSeenTutorial(config.tutorialStep)) found.push_back(&config);
  };
  for (const TutorialPathConfig& config : listTutorialPathConfig) addIfNew(config);
  if (!found.empty()) return found;
  for (const BoosterTutorialPathConfig& config : listPowerConfig) addIfNew(config);
  return found;
}

BoosterType TutorialManager::BoosterToTeach(int step) const {
  const BoosterType* type = dictBoosterLevel.Find(Session()->LevelIndex);
  if (!type) return BoosterType::None;
  const bool isKnown = HasSeenTutorial(boosterTutorialPrefab->StepOf(*type, step));
  return isKnown ? BoosterType::None : *type;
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
  if (!NewThings().empty() || BoosterToTeach(1) != BoosterType::None) StartRoutine(CRLevel());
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
    for (const TutorialPathConfig* config : NewThings()) co_await CRTutorial(config);
  }
  const BoosterType booster = BoosterToTeach(1);
  if (booster != BoosterType::None) co_await CRBoosterTutorial(booster, 1);
}

// If the player has taken a new power into the level, StreakStartLevel explains it at its ball. Then it needs no card.
static bool IsExplainedAtBall(const TutorialPathConfig* config, const std::vector<BoosterTutorialPathConfig>& powers) {
  for (const BoosterTutorialPathConfig& power : powers) {
    if (config != &power) continue;
    const BallStyle style = BoosterTypeExtension::ToBallStyle(power.boosterType);
    return std::ranges::any_of(Session()->GetAllBalls(),
                               [style](const BallController* ball) { return ball->fixedBallInfo.style == style; });
  }
  return false;
}

void TutorialManager::OnPowerExplained(BoosterType type) {
  const auto config = std::ranges::find(listPowerConfig, type, &BoosterTutorialPathConfig::boosterType);
  if (config != listPowerConfig.end()) SetSeenTutorial(config->tutorialStep);
}

Routine TutorialManager::CRTutorial(const TutorialPathConfig* config) {
  auto isExplained = [config, this] { return IsExplainedAtBall(config, listPowerConfig); };
  co_await Until([=] { return isExplained() || IsQuiet(); });
  if (isExplained()) co_return;
  co_await Seconds(delayBeforeTut);
  co_await Until(&IsQuiet);
  const Object* panel = PanelOf(*config);
  if (!panel) co_return;
  co_await NewItemPopup::CRShow(panel, config);
  if (config->tutorialStep == eTutorialStep::TapUseBomb) {
    Session()->CurrentGun()->SpawnBombBooster();
    LevelInput::OnDone(RecordEventType::Bomb, {});
  }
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
