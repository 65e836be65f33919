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
constexpr float BEACH_OFFSET = -1;

Pool* Others() { return GamePoolManager::OtherPool(); }

// Some sceneries have no tunnels or bridges of their own.
const DecoInfo* DecoOf(AdornmentStyle style) {
  const RollixObject& objects = RollixGlobalConfig::I->rollixObject;
  const DecoInfo* deco = objects.GetDeco(style);
  if (deco && deco->prefab) return deco;
  std::string name = NameOf(style);
  if (name.starts_with("TreeHole")) return objects.GetDeco(AdornmentStyle::TreeHole_Desert);
  if (name.starts_with("Bridge")) return objects.GetDeco(AdornmentStyle::Bridge_Desert);
  return nullptr;
}
}  // namespace

// With a record of its own it is a preview: everything is built, and nothing starts.
void RollixController::LoadLevel(int level, ::LevelMode mode, std::shared_ptr<LevelConfig> config) {
  levelMode = mode;
  if (!config) config = std::exchange(EditedLevel::map, nullptr);
  if (!config) LevelEvents::OnLevelPreLoad();
  if (isLevelLoaded()) ClearLevel();
  RollixGlobalConfig::I->CheckNormalBallData();
  StopAllRoutines();
  LevelStop::ForgetAll();
  auto kept = std::tuple(LevelIndex, levelMode, levelConfig, isRetry);
  static_cast<LevelState&>(*this) = {};
  std::tie(LevelIndex, levelMode, levelConfig, isRetry) = kept;
  LevelBoosters::I->Begin(level);
  BaseBoss::current = nullptr;
  CollectPosDict.Clear();
  OpponentCollectPosDict.Clear();

  isPreview = bool(config);
  IsLoadRemoteLevel = false;
  if (isPreview) {
    levelConfig = config;
    ResetLastLoadPath();
  } else if (IsPlayFromEditor) {
    LoadConfigFromFile(level);
    if (IsPvp()) levelMode = LevelMode::Pvp;
  } else {
    LoadConfig(level);
  }
  Build(level);
  if (!isPreview) Begin();
}

// What stands in the level, for play and for the editor.
void RollixController::Build(int level) {
  phase = eLevelPhase::Entering;
  GetValueFromRemoteConfig();
  ignoreHole = levelConfig->endless;
  LevelEvents::OnConfigLoaded();
  powerUpChance = DifficultyController::I ? DifficultyController::I->PowerUpChance() : 1;
  InitTarget();
  isWaitBoss = !levelConfig->bossInfos.empty();
  IsLevelBonus = levelConfig->towerMoveType == GunType::GoldMiner;
  isLimitShoot = levelConfig->stepLimit && levelConfig->stepCount != 0 && !IsLevelBonus && targetType != TargetType::Living &&
                 levelMode != LevelMode::Pvp && !isWaitBoss;
  RemainShoot = OpponentRemainShoot = levelConfig->stepCount;
  scoreFactor = levelConfig->scoreFactor;
  aceClearScoreFactor = levelConfig->aceClearScoreFactor;
  StarScore = levelConfig->starScore;
  extraProps = levelConfig->extraPropInfos;
  if (showAllPower) {
    extraProps.clear();
    for (int type = 0; type <= int(ExtraPropType::Thunder); type++) extraProps.push_back({ExtraPropType(type), 0});
  }

  mapStyle = IsLevelBonus ? MapStyle::GoldMiner1 : GameBackgroundConfig::I->GetMapStyleFromLevel(LevelIndex - 1);
  groundOffset = mapStyle == MapStyle::Beach1 ? BEACH_OFFSET : 0;
  theme = ThemeConfigList::I->Find(levelConfig->mapStyle);

  LevelColors::I->BeginBuild();
  for (size_t i = 0; i < levelConfig->pathInfos.size(); i++) AddNewPath(int(i));
  LevelColors::I->EndBuild();
  PlaceHolders();
  InitDeco();
  background->SetActive(true);
  if (auto ground = ThemeConfigList::I->Find(mapStyle)) background->sprite = ground->background;
  if (!levelConfig->customBg.empty())
    if (Res<Sprite> custom = Resources::Load<Sprite>("MapBgs/" + levelConfig->customBg)) background->sprite = custom;
  if (background->sprite) background->Get<WideScene>()->SetSide(background->sprite->name + "_Side");
  PlaceGuns();
  for (size_t i = 0; i < levelConfig->mapItems.size(); i++) AddMapItem(int(i));
}

void RollixController::Begin() {
  if (!TestPlay::On()) SetlevelIndex(LevelIndex);
  LevelEvents::OnRemainShootChanged();
  CheckStartSlideGun();
  StartRoutine(CRShowGun());
  StartRoutine(CRLoadLevel());
  if (!extraProps.empty() && !IsLevelBonus) StartRoutine(RandomProp());
  ScreenBorder->SetLocalScale(levelConfig->cameraScale);  // as far away as one sees
  ScreenBorder->SetActive(true);
  HandleLevelTryCount();
  LevelClock::I->Begin();
  LevelEvents::OnLevelLoaded();
}

void RollixController::ClearLevel() {
  PaidHelp::I->GiveBack();  // whoever has ended it
  phase = eLevelPhase::None;
  isRetry = false;
  StopAllRoutines();
  GamePoolManager::BallPool()->DespawnAll();
  GamePoolManager::FxPool()->DespawnAll();
  Others()->DespawnAll();
  Tweens::Kill(object);
  cameraRoom = 0;
  CoreGameSound::I->StopAll();
  ScreenBorder->SetActive(false);
  background->SetActive(false);  // nobody sees it behind the home, and each of its pixels would be drawn
  LevelEvents::OnClearLevel();
}

void RollixController::GetValueFromRemoteConfig() {
  const GameRemoteConfig* remote = GameRemoteConfig::I;
  IsEnabledPowerByCombo = remote && remote->EnablePowerByCombo();
  if (remote) scaleSpeed = remote->BallSpeed();
}

// ---- What stands in the level

PathController* RollixController::AddNewPath(int pathIndex) {
  bool isBot = levelMode == LevelMode::Pvp && pathIndex == RollixGlobalConfig::botDataIndex;
  auto* path = Others()->Spawn(RollixGlobalConfig::I->rollixObject.path)->Get<PathController>();
  path->object->SetParent(nullptr);
  path->SetData(levelConfig, pathIndex, isBot);
  curveControllers.push_back(path);
  return path;
}

void RollixController::PlaceHolders() {
  gunHolders.clear();
  std::vector<TowerInfo> towers = levelConfig->towerInfos;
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
    adornment->infoIndex = int(i);
    adornment->Setup(info, deco);
  }
}

Res<Sprite> RollixController::GetMapItemSprite(const std::string& spriteName) {
  return Resources::Load<Sprite>("MapBgItems/" + spriteName);
}

void RollixController::AddMapItem(int index) {
  if (hasShowBackgroundGalaxy) return;  // nothing of the ground floats among the stars
  Others()->Spawn(RollixGlobalConfig::I->rollixObject.mapItem)->Get<MapItem>()->SetData(index);
}

int RollixController::GetGunIndex() const {
  if (GunTrial::I->IsOn()) return GunTrial::I->Gun();
  return GameData::I ? GameData::I->GunIndex() : 1;
}

static BaseGun* SpawnGun(const GunInfor* infor) {
  if (!infor || !infor->gunTemplate) infor = &GunConfig::I->DefaultGun();
  auto* gun = Others()->Spawn(infor->gunTemplate)->Get<BaseGun>();
  gun->rotateOnWin = infor->rotateOnWin;
  return gun;
}

void RollixController::PlaceGuns() {
  const Ref<Object>& miner = RollixGlobalConfig::I->rollixObject.gunGoldMining;
  BaseGun = IsLevelBonus && miner ? Others()->Spawn(miner)->Get<::BaseGun>() : SpawnGun(GunConfig::I->GetGunInfor(GetGunIndex()));
  if (levelConfig->towerMoveType == GunType::Pvp) {
    OpponentGun = SpawnGun(GunConfig::I->GetRandomUseGunInfor());
    OpponentGun->object->SetPosition(gunHolders[1]->Position());
    OpponentGun->Init();
    OpponentGun->holder = gunHolders[1];
    OpponentGun->SetIsBot();
    OpponentGun->object->SetAngle(-levelConfig->gunStartAngle - 90);  // the two face each other
  }
  BaseGun->object->SetPosition(gunHolders[0]->Position());
  BaseGun->Init();
  BaseGun->object->SetAngle(levelConfig->gunStartAngle - 90);
  BaseGun->holder = gunHolders[0];
}

void RollixController::CheckStartSlideGun() {
  if (auto* slide = Get<SlideGunController>()) slide->StartGun();
}

// Daily challenges and matches count their plays themselves.
void RollixController::HandleLevelTryCount() {
  int index = LevelIndex - 1;
  bool isNormal = levelMode == LevelMode::Normal && PuzzleState::PlayingMode == PuzzleState::ePlayingMode::Normal &&
                  !TestPlay::On();
  PuzzleState::IsNewest = isNormal && GameData::I && GameData::I->IsMaxLevelPlayed(index);
  if (!isNormal) return;
  if (GameData::I) GameData::I->SetLevelTryCount(GameData::I->LevelTryCount() + 1);
  GameManager::IsFirstTryCurLevel = LevelUnlockData::I->BookPlay(index) == 0;
}

// ---- The opening

Routine RollixController::CRShowGun() {
  if (!std::exchange(isPlayedGunAnimStart, true)) {
    BaseGun->PlayStartAnimation();
    if (OpponentGun) OpponentGun->PlayStartAnimation();
  }
  co_await NextFrame();
}

Routine RollixController::CRLoadLevel() {
  SetCameraRoom(startCamAnimSizeBegin - FittedSize());
  Tweens::Field<&RollixController::CameraRoom, &RollixController::SetCameraRoom>(this, 0, startCamZoomDuration)
      .SetEase(startCamZoomEase)
      .SetTarget(object);
  co_await Seconds(0.5f);
  LoadBoss();
  StartRoutine(CRStart());
}

void RollixController::LoadBoss() {
  for (const BossInfos& info : levelConfig->bossInfos) {
    const Ref<Object>* boss = RollixGlobalConfig::I->bossDict.Find(info.style);
    if (!boss || !*boss) {
      Log::Warning("There is no boss " + NameOf(info.style));
      isWaitBoss = false;
      continue;
    }
    Object* placed = Others()->Spawn(*boss, info.GetPosition());
    placed->SetLocalScale((*boss)->LocalScale());
    placed->Get<BaseBoss>()->SetData(info);
  }
}

Routine RollixController::CRStart() {
  co_await Until([this] { return !IsEnergyBoosterSpawning; });
  co_await Until([this] { return !isWaitBoss; });
  co_await Until([this] { return !IsCurvePushing(); });
  co_await Until([this] { return !isTutorialRunning() && !isGunRotating && !IsStopped(); });
  if (IsEnd()) co_return;
  phase = eLevelPhase::Play;
  LevelEvents::OnReady();
}
