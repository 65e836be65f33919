// RollixController.Load.cpp: a record becomes a running level: paths, guns, decorations and bosses are placed, and play begins.
#include "gameplay/session/RollixController.h"

#include "collection/records/GunConfig.h"
#include "config/BoosterConfig.h"
#include "config/BoosterType.h"
#include "config/GameConfig.h"
#include "config/remote/GameRemoteConfig.h"
#include "engine/animation/Tween.h"
#include "engine/core/Log.h"
#include "engine/data/Resources.h"
#include "engine/render/Camera.h"
#include "engine/render/SpriteRenderer.h"
#include "framework/ui/WideScene.h"
#include "gameplay/balls/BaseBoss.h"
#include "gameplay/balls/BaseGun.h"
#include "gameplay/balls/CoreGameSound.h"
#include "gameplay/balls/SlideGunController.h"
#include "gameplay/chain/Adornments.h"
#include "gameplay/chain/PathController.h"
#include "gameplay/session/CoreGame.h"
#include "gameplay/session/DifficultyController.h"
#include "gameplay/session/EditedLevel.h"
#include "gameplay/session/GameBackgroundConfig.h"
#include "gameplay/session/GameplayConfigs.h"
#include "gameplay/session/LevelBoosters.h"
#include "gameplay/session/LevelClock.h"
#include "gameplay/session/LevelColors.h"
#include "gameplay/session/LevelEvents.h"
#include "gameplay/session/RollixGlobalConfig.h"
#include "player/GameData.h"
#include "player/GunTrial.h"
#include "player/LevelUnlockData.h"
#include "player/PaidHelp.h"
#include "player/PuzzleState.h"
#include "player/TestPlay.h"
#include "startup/GameManager.h"

namespace {
// ClearLevel empties this pool as a whole, so what is spawned from it needn't be cleaned up one by
// one.
Pool* Others() { return GamePoolManager::OtherPool(); }

// Sceneries without tunnels or bridges of their own get those of the desert.
const DecoInfo* DecoOf(AdornmentStyle style) {
  // A style's own entry wins if it has a prefab. Null means there is nothing to place, and
  // InitDeco then leaves the decoration out.
  const RollixObject& objects = RollixGlobalConfig::I->rollixObject;
  const DecoInfo* deco = objects.GetDeco(style);
  if (deco && deco->prefab) return deco;
  const std::string name = NameOf(style);
  if (name.starts_with("TreeHole")) return objects.GetDeco(AdornmentStyle::TreeHole_Desert);
  if (name.starts_with("Bridge")) return objects.GetDeco(AdornmentStyle::Bridge_Desert);
  return nullptr;
}
}  // namespace

// A record passed in, or one left by the level editor, is only built and shown; without one, the
// record is looked up, built and started by Begin. The last level is cleared and its state
// forgotten before the new values are set, as the reset would otherwise wipe them.
void RollixController::LoadLevel(int level, ::LevelMode mode, std::shared_ptr<LevelConfig> config) {
  levelMode = mode;
  if (!config) {
    config = EditedLevel::map;  // The level editor wants this one to be shown next.
    // Taken only once, so the next load plays a level again.
    EditedLevel::map = nullptr;
  }
  const bool isOnlyShown = bool(config);
  if (!isOnlyShown) LevelEvents::OnLevelPreLoad();
  if (isLevelLoaded()) ClearLevel();
  RollixGlobalConfig::I->CheckNormalBallData();
  // Also needed when no level was loaded, as ClearLevel is skipped then and routines may still be
  // running.
  StopAllRoutines();
  LevelStop::ForgetAll();
  ForgetLastLevel();
  LevelBoosters::I->Begin(level);
  BaseBoss::current = nullptr;
  CollectPosDict.Clear();
  OpponentCollectPosDict.Clear();

  isPreview = isOnlyShown;
  IsLoadRemoteLevel = false;
  if (isPreview) {
    levelConfig = config;
    // The shown record came from no file. If the old path stayed, the next load of that file would
    // take this record for its content and not read it.
    ResetLastLoadPath();
  } else if (IsPlayFromEditor) {
    LoadConfigFromFile(level);
    // When playing from the editor the mode follows from the record, so it can be set only after
    // the file is read.
    if (IsPvp()) levelMode = LevelMode::Pvp;
  } else {
    LoadConfig(level);
  }
  Build();
  if (!isPreview) Begin();
}

// Some values were set for the next level before it is loaded.
void RollixController::ForgetLastLevel() {
  // std::tuple copies the four values, so they outlive the reset; std::tie alone would hold
  // references to fields that are about to be wiped.
  const auto kept = std::tuple(LevelIndex, levelMode, levelConfig, isRetry);
  // Resets only the LevelState part of the controller. A field added there starts fresh with each
  // level, while one added elsewhere has to be reset by hand.
  static_cast<LevelState&>(*this) = {};
  std::tie(LevelIndex, levelMode, levelConfig, isRetry) = kept;
  closingShow.Reset();
}

// Places what stands in the level, for play and for the editor.
void RollixController::Build() {
  // Stays Entering until CRStart sets Play; in a preview, Begin isn't called and the phase isn't
  // moved on from here.
  phase = eLevelPhase::Entering;
  GetValueFromRemoteConfig();
  ignoreHole = levelConfig->endless;
  LevelEvents::OnConfigLoaded();
  InitTarget();
  // Holds back CRStart until the bosses are ready. LoadBoss lifts it if a boss has no prefab.
  isWaitBoss = !levelConfig->bossInfos.empty();
  IsLevelBonus = levelConfig->towerMoveType == GunType::GoldMiner;
  const bool endsByClock = IsLevelBonus || targetType == TargetType::Living || levelMode == LevelMode::Pvp || isWaitBoss;
  // A count of 0 means no limit, and so does a level that ends in another way: with 40 steps and a
  // boss, RemainShoot still starts at 40, but isLimitShoot is false. The end show converts balls
  // only where this is true.
  isLimitShoot = levelConfig->stepLimit && levelConfig->stepCount != 0 && !endsByClock;
  RemainShoot = OpponentRemainShoot = levelConfig->stepCount;
  scoreFactor = levelConfig->scoreFactor;
  aceClearScoreFactor = levelConfig->aceClearScoreFactor;
  StarScore = levelConfig->starScore;
  BeginTokens();

  // LevelIndex counts from 1, the lookup from 0.
  mapStyle = IsLevelBonus ? MapStyle::GoldMiner1 : GameBackgroundConfig::I->GetMapStyleFromLevel(LevelIndex - 1);
  theme = ThemeConfigList::I->Find(levelConfig->mapStyle);

  // The colours are told when the building of paths begins and ends, so paths have to be added
  // between these two calls.
  LevelColors::I->BeginBuild();
  for (size_t i = 0; i < levelConfig->pathInfos.size(); i++) AddNewPath(int(i));
  LevelColors::I->EndBuild();
  // Has to come before PlaceGuns, which sets the guns on these holders by index.
  PlaceHolders();
  InitDeco();
  ShowBackground();
  PlaceGuns();
  for (size_t i = 0; i < levelConfig->mapItems.size(); i++) AddMapItem(int(i));
}

void RollixController::BeginTokens() {
  std::vector<ExtraPropInfo> kinds = levelConfig->extraPropInfos;
  // Replaces the level's own kinds with each type from 0 to Thunder. The copy above keeps the
  // record itself unchanged.
  if (showAllPower) {
    kinds.clear();
    for (int type = 0; type <= int(ExtraPropType::Thunder); type++) kinds.push_back({ExtraPropType(type), 0});
  }
  // Without a DifficultyController the chance is 1.
  tokens.Begin(std::move(kinds), DifficultyController::I ? DifficultyController::I->PowerUpChance() : 1);
}

void RollixController::ShowBackground() {
  constexpr float BEACH_OFFSET = -1;
  screen.groundOffset = mapStyle == MapStyle::Beach1 ? BEACH_OFFSET : 0;
  background->SetActive(true);
  // The ground of the map style comes first, and a custom picture replaces it only if it can be
  // loaded, so a wrong name in the record still leaves a background.
  if (auto ground = ThemeConfigList::I->Find(mapStyle)) background->sprite = ground->background;
  if (!levelConfig->customBg.empty())
    if (Res<Sprite> custom = Resources::Load<Sprite>("MapBgs/" + levelConfig->customBg)) background->sprite = custom;
  // Comes last, as the side picture is named after the sprite that was finally chosen: "Sea" asks
  // for "Sea_Side".
  if (background->sprite) background->Get<WideScene>()->SetSide(background->sprite->name + "_Side");
}

// Sets the opening going and returns at once. The level isn't playable yet: CRLoadLevel starts
// CRStart, and that one sets the phase to Play.
void RollixController::Begin() {
  if (!TestPlay::On()) SetlevelIndex(LevelIndex);
  LevelEvents::OnRemainShootChanged();
  CheckStartSlideGun();
  StartRoutine(CRShowGun());
  StartRoutine(CRLoadLevel());
  if (!tokens.IsEmpty() && !IsLevelBonus) StartRoutine(tokens.CRFeed());
  ScreenBorder->SetLocalScale(levelConfig->cameraScale);  // It lies around all that the camera shows.
  ScreenBorder->SetActive(true);
  HandleLevelTryCount();
  LevelClock::I->Begin();
  // Raised last, so listeners find the guns, the clock and the try count already set up.
  LevelEvents::OnLevelLoaded();
}

// Routines stop before the pools take their objects back, so none of them goes on working with an
// object that was returned.
void RollixController::ClearLevel() {
  PaidHelp::I->GiveBack();  // The player gets back what was paid for and not used.
  phase = eLevelPhase::None;
  isRetry = false;
  StopAllRoutines();
  GamePoolManager::BallPool()->DespawnAll();
  GamePoolManager::FxPool()->DespawnAll();
  Others()->DespawnAll();
  // Ends the tweens bound to the controller's object, such as the camera zoom of CRLoadLevel and
  // the delayed hits of the end show.
  Tweens::Kill(object);
  screen.SetRoom(0);
  CoreGameSound::I->StopAll();
  ScreenBorder->SetActive(false);
  background->SetActive(false);  // The home covers it, but each of its pixels would still be drawn.
  LevelEvents::OnClearLevel();
}

// Without a remote config, powers by combo are off and scaleSpeed keeps its value.
void RollixController::GetValueFromRemoteConfig() {
  const GameRemoteConfig* remote = GameRemoteConfig::I;
  IsEnabledPowerByCombo = remote && remote->EnablePowerByCombo();
  if (remote) scaleSpeed = remote->BallSpeed();
}

// ---- What stands in the level

PathController* RollixController::AddNewPath(int pathIndex) {
  // Only a match has a path for the bot; in other modes the same index is an ordinary path.
  const bool isBot = levelMode == LevelMode::Pvp && pathIndex == RollixGlobalConfig::botDataIndex;
  auto* path = Others()->Spawn(RollixGlobalConfig::I->rollixObject.path)->Get<PathController>();
  path->object->SetParent(nullptr);
  path->SetData(levelConfig, pathIndex, isBot);
  // Added in the order of the record's paths, since Build calls this once per path.
  curveControllers.push_back(path);
  return path;
}

void RollixController::PlaceHolders() {
  gunHolders.clear();
  // A copy, because the record may be used again for a later load and must not grow by the tower
  // added below.
  std::vector<TowerInfo> towers = levelConfig->towerInfos;
  // A match needs a second holder for the opponent's gun; a record with a single tower gets one
  // with default values.
  if (levelConfig->towerMoveType == GunType::Pvp && towers.size() <= 1) towers.emplace_back();
  for (const TowerInfo& tower : towers) {
    Object* holder = Others()->Spawn(RollixGlobalConfig::I->rollixObject.gunHolder, tower.GetPosition());
    holder->SetActive(true);
    gunHolders.push_back(holder);
  }
}

void RollixController::InitDeco() {
  listCollectAdorments.clear();
  for (size_t i = 0; i < levelConfig->adornmentInfos.size(); i++) {
    const AdornmentInfo& info = levelConfig->adornmentInfos[i];
    const DecoInfo* deco = DecoOf(info.style);
    if (!deco || !deco->prefab) continue;
    auto* adornment = Others()->Spawn(deco->prefab)->Get<BaseAdornment>();
    // The index in the record, not a count of what was placed: if entry 1 has no prefab, the
    // decorations of entries 0 and 2 still carry 0 and 2.
    adornment->infoIndex = int(i);
    adornment->Setup(info, deco);
  }
}

Res<Sprite> RollixController::GetMapItemSprite(const std::string& spriteName) {
  return Resources::Load<Sprite>("MapBgItems/" + spriteName);
}

void RollixController::AddMapItem(int index) {
  if (hasShowBackgroundGalaxy) return;  // Things of the ground must not float among the stars.
  Others()->Spawn(RollixGlobalConfig::I->rollixObject.mapItem)->Get<MapItem>()->SetData(index);
}

// A gun on trial goes before the player's own choice. Without GameData it is gun 1.
int RollixController::GetGunIndex() const {
  if (GunTrial::I->IsOn()) return GunTrial::I->Gun();
  return GameData::I ? GameData::I->GunIndex() : 1;
}

static BaseGun* SpawnGun(const GunInfor* infor) {
  // An unknown gun, or one without a template, becomes the default gun, so there is always an
  // entry to spawn from.
  if (!infor || !infor->gunTemplate) infor = &GunConfig::I->DefaultGun();
  auto* gun = Others()->Spawn(infor->gunTemplate)->Get<BaseGun>();
  // Read by ShootFromEye, which turns the gun towards its targets only if this is set.
  gun->rotateOnWin = infor->rotateOnWin;
  return gun;
}

void RollixController::PlaceGuns() {
  const Ref<Object>& miner = RollixGlobalConfig::I->rollixObject.gunGoldMining;
  // The type needs the leading `::`, because inside the class the field BaseGun hides it. The
  // miner's gun is used only in a bonus level that has a prefab for it; otherwise the player's gun
  // is placed.
  BaseGun = IsLevelBonus && miner ? Others()->Spawn(miner)->Get<::BaseGun>() : SpawnGun(GunConfig::I->GetGunInfor(GetGunIndex()));
  if (levelConfig->towerMoveType == GunType::Pvp) {
    OpponentGun = SpawnGun(GunConfig::I->GetRandomUseGunInfor());
    OpponentGun->object->SetPosition(gunHolders[1]->Position());
    OpponentGun->Init();
    OpponentGun->holder = gunHolders[1];
    OpponentGun->SetIsBot();
    // With a start angle of 90 this gun stands at -180 and the player's at 0.
    OpponentGun->object->SetAngle(-levelConfig->gunStartAngle - 90);  // The two guns face each other.
  }
  // Both guns get their position before Init and their angle after it, so an angle changed by Init
  // would not last.
  BaseGun->object->SetPosition(gunHolders[0]->Position());
  BaseGun->Init();
  BaseGun->object->SetAngle(levelConfig->gunStartAngle - 90);
  BaseGun->holder = gunHolders[0];
}

// Levels are played without this component too; then nothing happens here.
void RollixController::CheckStartSlideGun() {
  if (auto* slide = Get<SlideGunController>()) slide->StartGun();
}

// Daily challenges and matches count their plays themselves.
void RollixController::HandleLevelTryCount() {
  const int index = LevelIndex - 1;
  const bool isNormal = levelMode == LevelMode::Normal && PuzzleState::PlayingMode == PuzzleState::ePlayingMode::Normal &&
                        !TestPlay::On();
  // Set before the early return, so that a challenge, a match or a test play clears the value of
  // the level before.
  PuzzleState::IsNewest = isNormal && GameData::I && GameData::I->IsMaxLevelPlayed(index);
  if (!isNormal) return;
  if (GameData::I) GameData::I->SetLevelTryCount(GameData::I->LevelTryCount() + 1);
  GameManager::IsFirstTryCurLevel = LevelUnlockData::I->BookPlay(index) == 0;
}

// ---- The opening

// May be called several times, but the guns come in only once.
Routine RollixController::CRShowGun() {
  if (!isPlayedGunAnimStart) {
    isPlayedGunAnimStart = true;
    BaseGun->PlayStartAnimation();
    if (OpponentGun) OpponentGun->PlayStartAnimation();
  }
  co_await NextFrame();
}

Routine RollixController::CRLoadLevel() {
  constexpr float SECONDS_TO_BOSS = 0.5f;
  // CameraRoom is what the view has beyond its fitted size. If the opening began at 12 and the
  // fitted size were 10, the room would shrink from 2 to 0.
  SetCameraRoom(startCamAnimSizeBegin - FittedSize());
  Tweens::Field<&RollixController::CameraRoom, &RollixController::SetCameraRoom>(this, 0, startCamZoomDuration)
      .SetEase(startCamZoomEase)
      .SetTarget(object);
  // Bosses appear half a second after the start, whether or not the zoom is over.
  co_await Seconds(SECONDS_TO_BOSS);
  LoadBoss();
  // Started only after LoadBoss, which may still change isWaitBoss.
  StartRoutine(CRStart());
}

void RollixController::LoadBoss() {
  for (const BossInfos& info : levelConfig->bossInfos) {
    // Covers both a style that isn't listed and one whose entry is empty.
    const Ref<Object>* boss = RollixGlobalConfig::I->bossDict.Find(info.style);
    if (!boss || !*boss) {
      Log::Warning("There is no boss " + NameOf(info.style));
      // A boss that can't be placed would never report that it is ready, and CRStart would wait
      // for it forever.
      isWaitBoss = false;
      continue;
    }
    Object* placed = Others()->Spawn(*boss, info.GetPosition());
    placed->SetLocalScale((*boss)->LocalScale());
    placed->Get<BaseBoss>()->SetData(info);
  }
}

// Play begins when all that belongs to the opening is over, one after the other.
Routine RollixController::CRStart() {
  // Each condition is waited for in turn and not looked at again afterwards, so one that must hold
  // at the very moment play begins belongs in the last wait.
  co_await Until([this] { return !IsEnergyBoosterSpawning; });
  co_await Until([this] { return !isWaitBoss; });
  co_await Until([this] { return !IsCurvePushing(); });
  co_await Until([this] { return !isTutorialRunning() && !isGunRotating && !IsStopped(); });
  // The level may have ended during the opening; it must not be set back to Play then.
  if (IsEnd()) co_return;
  // Set before the event, so listeners of OnReady already see the level in play.
  phase = eLevelPhase::Play;
  LevelEvents::OnReady();
}
