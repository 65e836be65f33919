#include "gameplay/interface/TutorialManager.h"

#include "config/BoosterConfig.h"
#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/data/Layouts.h"
#include "engine/data/Preferences.h"
#include "gameplay/balls/BallStyle.h"
#include "gameplay/balls/BaseGun.h"
#include "gameplay/balls/HammerBoosterController.h"
#include "gameplay/balls/PowerBalls.h"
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

static const Object* Panel(const TutorialPathConfig& config) { return Layouts::Load("Tutorial/" + config.prefabName); }

// Levels that somebody tries in the editor, challenges and matches have other numbers.
static bool DoesLevelTeach() {
  return !LevelReplay::Now() && Session()->levelMode == LevelMode::Normal && !Session()->IsPlayFromEditor &&
         PuzzleState::PlayingMode == PuzzleState::ePlayingMode::Normal;
}

// The chains have rolled in, and nothing else is to be looked at.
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

// The bomb first comes by itself, loaded; a level later it is about how matches charge it.
void TutorialManager::GetLevelBooster() {
  for (BoosterType type : AllBoosters()) {
    int level = PuzzleData::I->GetBoosterUnlockLevel(type) + (type == BoosterType::ColorBomb);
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
  auto add = [&found](const TutorialPathConfig& config) {
    if (config.level == Session()->LevelIndex && !HasSeenTutorial(config.tutorialStep)) found.push_back(&config);
  };
  for (const TutorialPathConfig& config : listTutorialPathConfig) add(config);
  if (found.empty())
    for (const BoosterTutorialPathConfig& config : listPowerConfig) add(config);
  return found;
}

BoosterType TutorialManager::BoosterToTeach(int step) const {
  const BoosterType* type = dictBoosterLevel.Find(Session()->LevelIndex);
  return type && !HasSeenTutorial(boosterTutorialPrefab->StepOf(*type, step)) ? *type : BoosterType::None;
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
  for (const TutorialPathConfig* config : known)
    if (const Object* panel = Panel(*config); panel && !panel->Get<TutorialController>()->useSafeArea) panels.push_back(panel);
  return panels;
}

// ---- At its start

void TutorialManager::OnLevelLoaded() {
  delayBeforeTut = DelayBeforeTutorial;
  isLastBombStepShown = false;
  if (!DoesLevelTeach()) return;
  UpdatePowerTutorialLevelByData();
  if (!NewThings().empty() || BoosterToTeach(1) != BoosterType::None) StartRoutine(CRLevel());
  if (const Object* hint = GetCanShowUniqueTutorial()) StartRoutine(CRUniqueTutorial(hint));
}

// This object outlives the level.
void TutorialManager::OnClearLevel() {
  StopAllRoutines();
  DespawnAllUniqueTutorials();
}

// Nobody shoots before it has been said what is new. Play begins all the same, as boosters can't be tried without it.
Routine TutorialManager::CRLevel() {
  {
    LevelStop shots(eStop::Shots);
    for (const TutorialPathConfig* config : NewThings()) co_await CRTutorial(config);
  }
  BoosterType booster = BoosterToTeach(1);
  if (booster != BoosterType::None) co_await CRBoosterTutorial(booster, 1);
}

// A power that was chosen for this level is explained on the chain.
static bool IsExplained(const TutorialPathConfig* config, const std::vector<BoosterTutorialPathConfig>& powers) {
  for (const BoosterTutorialPathConfig& power : powers)
    if (config == &power)
      return std::ranges::any_of(Session()->GetAllBalls(),
                                 [style = BoosterTypeExtension::ToBallStyle(power.boosterType)](const BallController* ball) {
        return ball->fixedBallInfo.style == style;
      });
  return false;
}

void TutorialManager::OnPowerExplained(BoosterType type) {
  auto config = std::ranges::find(listPowerConfig, type, &BoosterTutorialPathConfig::boosterType);
  if (config != listPowerConfig.end()) SetSeenTutorial(config->tutorialStep);
}

Routine TutorialManager::CRTutorial(const TutorialPathConfig* config) {
  auto isExplained = [config, this] { return IsExplained(config, listPowerConfig); };
  co_await Until([=] { return isExplained() || IsQuiet(); });
  if (isExplained()) co_return;
  co_await Seconds(delayBeforeTut);
  co_await Until(&IsQuiet);
  const Object* panel = Panel(*config);
  if (!panel) co_return;
  co_await NewItemPopup::CRShow(panel, config);
  if (config->tutorialStep == eTutorialStep::TapUseBomb) {
    Session()->CurrentGun()->SpawnBombBooster();
    LevelInput::OnDone(RecordEventType::Bomb, {});
  }
  delayBeforeTut = 0;  // the next one follows at once
}

Routine TutorialManager::CRBoosterTutorial(BoosterType type, int step) {
  LevelStop shots(eStop::Shots);
  co_await Until([] { return IsQuiet() && Session()->IsPlaying(); });
  co_await Seconds(delayBeforeTut);
  co_await Until([] { return IsQuiet() && Session()->IsPlaying(); });
  co_await EndOfFrame();  // as in NewItemPopup
  Ref<BoosterTutorial> lesson = GamePoolManager::OtherPool()->Spawn(boosterTutorialPrefab, object);
  lesson->SetData(type, step);
  shots = {};  // the booster needs them
  co_await Until([lesson] { return !lesson || !lesson->ActiveInTree(); });
  if (step == 1 && lesson && lesson->isCutOff && BoosterToTeach(1) == type) co_await CRBoosterTutorial(type, 1);
}

// ---- While it runs

void TutorialManager::OnPropCreated(ExtraPropType type) {
  auto config = std::ranges::find(listPowerUpConfig, type, &PowerUpTutorialConfig::powerType);
  if (!DoesLevelTeach() || config == listPowerUpConfig.end() || config->level > Session()->LevelIndex) return;
  if (!TutorialData::I->GetDataPowerUp(type)) StartRoutine(CRPropTutorial(&*config));
}

Routine TutorialManager::CRPropTutorial(const PowerUpTutorialConfig* config) {
  LevelStop touches(eStop::Tutorial);  // nobody taps the card away by shooting
  co_await Seconds(DelayBeforeTutorial);
  co_await Until(&IsQuiet);
  const Object* panel = Panel(*config);
  if (!panel || TutorialData::I->GetDataPowerUp(config->powerType)) co_return;
  TutorialData::I->SetDataPowerUp(config->powerType, true);
  co_await NewItemPopup::CRShow(panel, config);
}

void TutorialManager::SetUsed(BoosterType type) { SetSeenTutorial(boosterTutorialPrefab->StepOf(type, 1)); }
void TutorialManager::OnProcessBooster(BoosterType type, bool isBot) {
  if (type == BoosterType::TNT && !isBot) SetUsed(type);
}

// A full bomb loads itself as soon as there may be shots. The first time the player does it.
void TutorialManager::OnBombBoosterFull(float part) {
  if (part < 1 || isLastBombStepShown || !DoesLevelTeach() || BoosterToTeach(3) != BoosterType::ColorBomb) return;
  isLastBombStepShown = true;
  StartRoutine(CRBoosterTutorial(BoosterType::ColorBomb, 3));
}

// ---- Hints

const Object* TutorialManager::GetCanShowUniqueTutorial() const {
  for (const std::string& name : listUniqueTutorialConfig) {
    const Object* hint = Layouts::Load("Tutorial/" + name);
    auto* tutorial = hint ? hint->Get<UniqueTutorial>() : nullptr;
    if (tutorial && tutorial->CanShow()) return hint;
  }
  return nullptr;
}

Routine TutorialManager::CRUniqueTutorial(const Object* hint) {
  co_await Until(&IsQuiet);
  listUniqueTutorial.push_back(GamePoolManager::OtherPool()->Spawn(hint, object));
}

void TutorialManager::DespawnAllUniqueTutorials() {
  for (const Ref<Object>& hint : std::exchange(listUniqueTutorial, {}))
    if (hint && GamePoolManager::IsInstanceValid()) GamePoolManager::OtherPool()->Despawn(hint);
}
