// RollixController.Load.cpp: a record becomes a running level.
#include "level/session/RollixController.h"

#include "config/remote/GameRemoteConfig.h"
#include "engine/data/Resources.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/tweens/Tween.h"
#include "level/boosters/LevelBoosters.h"
#include "level/bosses/BaseBoss.h"
#include "level/config/EditedLevel.h"
#include "level/config/GameBackgroundConfig.h"
#include "level/config/LevelLooks.h"
#include "level/config/RollixGlobalConfig.h"
#include "level/difficulty/DifficultyController.h"
#include "level/effects/CoreGameSound.h"
#include "level/ending/LevelClock.h"
#include "level/guns/SlideGunController.h"
#include "level/session/CoreGame.h"
#include "level/session/LevelEvents.h"
#include "player/GameData.h"
#include "player/levels/LevelTries.h"
#include "player/levels/PaidHelp.h"
#include "player/levels/PuzzleState.h"
#include "player/levels/TestPlay.h"
#include "player/times/GunTrial.h"
#include "startup/GameManager.h"

// ---- The record

std::shared_ptr<LevelConfig> RollixController::GetLevelConfig(int level) {
  // The mode must be set before LoadConfig, because both readers of records choose by levelMode.
  // The call also replaces the session's own record, so it is more than a question.
  levelMode = LevelMode::Normal;
  LoadConfig(level);
  return levelConfig;
}

// A downloaded record wins. The built-in one is read only if there is none, and IsLoadRemoteLevel
// remembers which of the two it was.
void RollixController::LoadConfig(int level) {
  IsLoadRemoteLevel = ReadConfigFromSavePath(level);
  if (!IsLoadRemoteLevel) levelConfig = records.ReadBuiltIn(level, levelMode);
}

// On failure levelConfig is left null, so a caller that gets false must fill it from elsewhere, as
// LoadConfig does.
bool RollixController::ReadConfigFromSavePath(int level) {
  levelConfig = records.ReadDownloaded(level, levelMode);
  return bool(levelConfig);
}

void RollixController::LoadConfigFromFile(int) {
  const int index = EditedLevel::source.levelIndex();
  // The editor counts from 0 and LevelIndex from 1: index 4 becomes level 5.
  LevelIndex = index + 1;
  levelConfig = nullptr;
  levelConfig = records.ReadEdited(EditedLevel::source.pathOf(index));
}

void RollixController::ReadRecord(int level) {
  if (!IsPlayFromEditor) return LoadConfig(level);
  LoadConfigFromFile(level);
  if (IsPvp()) levelMode = LevelMode::Pvp;
}

// ---- A level is loaded, and cleared

void RollixController::LoadLevel(int level, ::LevelMode mode, std::shared_ptr<LevelConfig> config) {
  levelMode = mode;
  // The exchange empties the editor's slot as it takes the map, so a map is shown once and the
  // next call without a record loads a level for play.
  if (!config) config = std::exchange(EditedLevel::map, nullptr);  // The level editor may want its map to be shown next.
  const bool isOnlyShown = bool(config);
  if (!isOnlyShown) LevelEvents::OnLevelPreLoad();
  // The old level is cleared while its state still exists. ForgetLastLevel wipes that state, so it
  // has to come later.
  if (isLevelLoaded()) ClearLevel();
  RollixGlobalConfig::I->CheckNormalBallData();
  // ClearLevel has done this only if a level was loaded. Here it also holds for a load without
  // one.
  StopAllRoutines();
  LevelStop::ForgetAll();
  ForgetLastLevel();
  LevelBoosters::I->Begin(level);
  BaseBoss::current = nullptr;
  CollectPosDict.Clear();
  OpponentCollectPosDict.Clear();

  isPreview = isOnlyShown;
  // This flag belongs to the session itself and not to LevelState, so ForgetLastLevel doesn't
  // reset it. Previews and edited files never reach LoadConfig, and without this line they would
  // keep the last level's answer.
  IsLoadRemoteLevel = false;
  if (isPreview) {
    levelConfig = config;
    ResetLastLoadPath();  // The designer may save this map to a file that was read before.
  } else {
    ReadRecord(level);
  }
  Build();
  if (!isPreview) Begin();
}

// Resets the inherited state as a whole, so a new field of LevelState needs no line here. The part
// in LevelChoice is copied out first and put back afterwards, since it already describes the level
// to come.
void RollixController::ForgetLastLevel() {
  const LevelChoice nextLevel = *this;
  static_cast<LevelState&>(*this) = {};
  static_cast<LevelChoice&>(*this) = nextLevel;
  // These two are parts of the session and lie outside LevelState, so the assignment above doesn't
  // reach them.
  opening.Reset();
  ending.show.Reset();
}

void RollixController::ClearLevel() {
  PaidHelp::I->GiveBack();  // The player gets back what was paid for and not used.
  // Assigned directly, because Advance keeps the later of two phases and could not go back.
  phase = eLevelPhase::None;
  isRetry = false;
  // Routines stop before the pools are emptied, so that none of them goes on with a ball that has
  // been despawned.
  StopAllRoutines();
  GamePoolManager::BallPool()->DespawnAll();
  GamePoolManager::FxPool()->DespawnAll();
  GamePoolManager::OtherPool()->DespawnAll();
  Tweens::Kill(object);
  screen.SetRoom(0);
  CoreGameSound::I->StopAll();
  ScreenBorder->SetActive(false);
  background->SetActive(false);  // The home covers it, but each of its pixels would still be drawn.
  // Raised last: listeners find the phase reset and the pools already emptied.
  LevelEvents::OnClearLevel();
}

// ---- The level is built, for play and for the editor

void RollixController::Build() {
  phase = eLevelPhase::Entering;
  GetValueFromRemoteConfig();
  LevelEvents::OnConfigLoaded();
  score.InitTarget();
  // Has to run before the map style is chosen below, which depends on IsLevelBonus.
  TakeRules();
  BeginTokens();

  // A bonus level has a fixed style. Others are looked up by an index from 0, so level 1 asks for
  // 0. The theme below follows the record's own mapStyle instead, and the two may differ.
  mapStyle = IsLevelBonus ? MapStyle::GoldMiner1 : GameBackgroundConfig::I->GetMapStyleFromLevel(LevelIndex - 1);
  theme = ThemeConfigList::I->Find(levelConfig->mapStyle);
  constexpr float BEACH_OFFSET = -1;
  // Written for each level, also with 0, or the offset of a beach would stay for the next map.
  screen.groundOffset = mapStyle == MapStyle::Beach1 ? BEACH_OFFSET : 0;
  builder.Build();
}

void RollixController::TakeRules() {
  ignoreHole = levelConfig->endless;
  isWaitBoss = !levelConfig->bossInfos.empty();
  IsLevelBonus = levelConfig->towerMoveType == GunType::GoldMiner;
  // A match never limits shots, even if its record does. The counters below are filled from
  // stepCount all the same, with the same number for both sides.
  isLimitShoot = levelConfig->LimitsShots() && levelMode != LevelMode::Pvp;
  RemainShoot = OpponentRemainShoot = levelConfig->stepCount;
  scoreFactor = levelConfig->scoreFactor;
  aceClearScoreFactor = levelConfig->aceClearScoreFactor;
  StarScore = levelConfig->starScore;
}

void RollixController::BeginTokens() {
  // A copy, so that the changes below leave the record's own list alone.
  std::vector<ExtraPropInfo> kinds = levelConfig->extraPropInfos;
  if (showAllPower) {
    kinds.clear();
    // Takes each value from 0 up to and including Thunder. A kind declared after Thunder would be
    // left out.
    for (int type = 0; type <= int(ExtraPropType::Thunder); type++) kinds.push_back({ExtraPropType(type), 0});
  }
  tokens.Begin(std::move(kinds), DifficultyController::I ? DifficultyController::I->PowerUpChance() : 1);
}

// Without a remote config, power by combo is off and scaleSpeed keeps the value it had.
void RollixController::GetValueFromRemoteConfig() {
  const GameRemoteConfig* remote = GameRemoteConfig::I;
  IsEnabledPowerByCombo = remote && remote->EnablePowerByCombo();
  if (remote) scaleSpeed = remote->BallSpeed();
}

Res<Sprite> RollixController::GetMapItemSprite(const std::string& spriteName) {
  return Resources::Load<Sprite>("MapBgItems/" + spriteName);
}

// A gun on trial goes before the chosen one. Without GameData the answer is gun 1.
int RollixController::GetGunIndex() const {
  if (GunTrial::I->IsOn()) return GunTrial::I->Gun();
  return GameData::I ? GameData::I->GunIndex() : 1;
}

// ---- Play begins

void RollixController::Begin() {
  // A test play leaves the player's saved level number as it was.
  if (!TestPlay::On()) SetlevelIndex(LevelIndex);
  LevelEvents::OnRemainShootChanged();
  CheckStartSlideGun();
  opening.Begin();
  // Relies on BeginTokens, which Build has called. A bonus level gets no feed, even if its record
  // lists tokens.
  if (!tokens.IsEmpty() && !IsLevelBonus) StartRoutine(tokens.CRFeed());
  ScreenBorder->SetLocalScale(levelConfig->cameraScale);  // It lies around all that the camera shows.
  ScreenBorder->SetActive(true);
  HandleLevelTryCount();
  LevelClock::I->Begin();
  // Comes last, when the clock and the count of tries have begun. AutoPlayController stops its
  // routines on this event, so auto play that was started earlier doesn't outlive it.
  LevelEvents::OnLevelLoaded();
}

void RollixController::CheckStartSlideGun() {
  if (auto* slide = Get<SlideGunController>()) slide->StartGun();
}

// Daily challenges and matches count their plays themselves.
void RollixController::HandleLevelTryCount() {
  const int index = LevelIndex - 1;
  const bool isNormal = levelMode == LevelMode::Normal && PuzzleState::PlayingMode == PuzzleState::ePlayingMode::Normal &&
                        !TestPlay::On();
  // Set on both paths, so a challenge or test play doesn't inherit true from the level before.
  PuzzleState::IsNewest = isNormal && GameData::I && GameData::I->IsMaxLevelPlayed(index);
  if (!isNormal) return LevelTries::BeginUncounted();
  LevelTries::Begin(index);
  GameManager::IsFirstTryCurLevel = LevelTries::Number(index) == 1;
}
