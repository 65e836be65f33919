// LevelBuilder.cpp: takes the things of a level from their pools, and puts them at their places.
#include "level/session/LevelBuilder.h"

#include "engine/core/Log.h"
#include "engine/data/Resources.h"
#include "engine/render/SpriteRenderer.h"
#include "framework/screen/WideScene.h"
#include "level/balls/LevelColors.h"
#include "level/bosses/BaseBoss.h"
#include "level/chain/PathController.h"
#include "level/config/LevelLooks.h"
#include "level/config/RollixGlobalConfig.h"
#include "level/guns/BaseGun.h"
#include "level/guns/GunColors.h"
#include "level/map/Adornments.h"
#include "level/map/MapItem.h"
#include "level/session/CoreGame.h"
#include "level/session/RollixController.h"
#include "player/collection/GunConfig.h"

// Turns the loaded level record into objects in the scene, all but the background spawned from the
// pool returned here. Build makes the paths first, then gun holders, decorations, background, guns
// and map items. On the way it fills lists of the session, such as curveControllers and
// gunHolders. The guns read their places from gunHolders, so the holders must come before them.
// Bosses are left to LoadBoss, which LevelOpening calls on its own.
static Pool* Others() { return GamePoolManager::OtherPool(); }

void LevelBuilder::Build() {
  GunColors::I->BeginLevel();
  {
    // The guard lives only in this block, so it ends with the last path, and the steps below run
    // without it.
    const TrueWhile areChainsBuilt = LevelColors::I->BeginBuild();
    for (size_t i = 0; i < session.levelConfig->pathInfos.size(); i++) AddPath(int(i));
  }
  PlaceHolders();
  InitDeco();
  ShowBackground();
  PlaceGuns();
  PlaceMapItems();
}

PathController* LevelBuilder::AddPath(int pathIndex) {
  const bool isBot = session.levelMode == LevelMode::Pvp && pathIndex == RollixGlobalConfig::botDataIndex;
  auto* path = Others()->Spawn(RollixGlobalConfig::I->rollixObject.path)->Get<PathController>();
  path->object->SetParent(nullptr);
  path->SetData(session.levelConfig, pathIndex, isBot);
  // The path joins the list only after SetData, so code that runs in there finds just the earlier
  // paths. Build adds them in the order of pathInfos, and TokenFeed measures the first one in the
  // list.
  session.curveControllers.push_back(path);
  return path;
}

// ---- The map

// Sceneries without tunnels or bridges of their own get those of the desert.
static const DecoInfo* DecoOf(AdornmentStyle style) {
  const RollixObject& objects = RollixGlobalConfig::I->rollixObject;
  const DecoInfo* deco = objects.GetDeco(style);
  if (deco && deco->prefab) return deco;
  // The start of the name decides. Any other style without a prefab gives null, and InitDeco
  // leaves it out.
  const std::string name = NameOf(style);
  if (name.starts_with("TreeHole")) return objects.GetDeco(AdornmentStyle::TreeHole_Desert);
  if (name.starts_with("Bridge")) return objects.GetDeco(AdornmentStyle::Bridge_Desert);
  return nullptr;
}

void LevelBuilder::InitDeco() {
  session.listCollectAdorments.clear();
  const std::vector<AdornmentInfo>& infos = session.levelConfig->adornmentInfos;
  for (size_t i = 0; i < infos.size(); i++) {
    const DecoInfo* deco = DecoOf(infos[i].style);
    // DecoOf returns the desert's entry without looking at its prefab, so that is tested here.
    if (!deco || !deco->prefab) continue;
    auto* adornment = Others()->Spawn(deco->prefab)->Get<BaseAdornment>();
    // The index counts skipped entries too, so it still fits adornmentInfos: if entry 1 has no
    // prefab, entry 2 keeps the index 2.
    adornment->infoIndex = int(i);
    adornment->Setup(infos[i]);
  }
}

void LevelBuilder::PlaceMapItems() {
  if (session.hasShowBackgroundGalaxy) return;  // Things of the ground must not float among the stars.
  for (size_t i = 0; i < session.levelConfig->mapItems.size(); i++) AddMapItem(int(i));
}

void LevelBuilder::AddMapItem(int index) {
  Others()->Spawn(RollixGlobalConfig::I->rollixObject.mapItem)->Get<MapItem>()->SetData(index);
}

void LevelBuilder::ShowBackground() {
  SpriteRenderer* background = session.background;
  background->SetActive(true);
  // The later choice wins: the ground of the theme replaces the sprite, and the level's own
  // picture replaces that if it can be loaded.
  if (auto ground = ThemeConfigList::I->Find(session.mapStyle)) background->sprite = ground->background;
  const std::string& ownPicture = session.levelConfig->customBg;
  const Res<Sprite> own = ownPicture.empty() ? nullptr : Resources::Load<Sprite>("MapBgs/" + ownPicture);
  if (own) background->sprite = own;
  // The side picture follows the sprite that was chosen in the end: one named Lake asks for
  // Lake_Side.
  if (background->sprite) background->Get<WideScene>()->SetSide(background->sprite->name + "_Side");
}

// ---- Guns

void LevelBuilder::PlaceHolders() {
  session.gunHolders.clear();
  // This is a copy, so a tower added for a match stays out of the level's record.
  std::vector<TowerInfo> towers = session.levelConfig->towerInfos;
  if (session.IsPvp() && towers.size() <= 1) towers.emplace_back();  // A designer's unfinished match gets one, too.
  for (const TowerInfo& tower : towers) {
    Object* holder = Others()->Spawn(RollixGlobalConfig::I->rollixObject.gunHolder, tower.GetPosition());
    holder->SetActive(true);
    session.gunHolders.push_back(holder);
  }
}

static BaseGun* SpawnGunOf(const GunInfor* info) {
  // As info itself now points to the default gun, rotateOnWin below comes from the same entry as
  // the template.
  if (!info || !info->gunTemplate) info = &GunConfig::I->DefaultGun();
  auto* gun = Others()->Spawn(info->gunTemplate)->Get<BaseGun>();
  gun->rotateOnWin = info->rotateOnWin;
  return gun;
}

BaseGun* LevelBuilder::SpawnGun(int gunIndex) { return SpawnGunOf(GunConfig::I->GetGunInfor(gunIndex)); }

void LevelBuilder::PlaceGuns() {
  const Ref<Object>& miner = RollixGlobalConfig::I->rollixObject.gunGoldMining;
  const bool isMinersLevel = session.IsLevelBonus && miner;
  session.BaseGun = isMinersLevel ? Others()->Spawn(miner)->Get<BaseGun>() : SpawnGun(session.GetGunIndex());
  const float startAngle = session.levelConfig->gunStartAngle;
  if (session.IsPvp()) {
    session.OpponentGun = SpawnGunOf(GunConfig::I->GetRandomUseGunInfor());
    // With a start angle of 90 the player's gun gets 0 and this one -180; with 30 they get -60 and
    // -120.
    PlaceGun(session.OpponentGun, 1, -startAngle - 90);  // The two guns face each other.
    session.OpponentGun->SetIsBot();
  }
  PlaceGun(session.BaseGun, 0, startAngle - 90);
}

// The holder must be in gunHolders already: 0 is the player's, 1 the opponent's. The gun stands at
// its place before Init runs, and gets its angle afterwards, so nothing that Init does can replace
// that angle.
void LevelBuilder::PlaceGun(BaseGun* gun, size_t holder, float angle) {
  const Ref<Object>& place = session.gunHolders[holder];
  gun->object->SetPosition(place->Position());
  gun->Init();
  gun->object->SetAngle(angle);
  gun->holder = place;
}

// ---- Bosses

void LevelBuilder::LoadBoss() {
  for (const BossInfos& info : session.levelConfig->bossInfos) {
    const Ref<Object>* boss = RollixGlobalConfig::I->bossDict.Find(info.style);
    if (!boss || !*boss) {
      Log::Warning("There is no boss " + NameOf(info.style));
      // LevelOpening::CRStart waits while this is true. A boss that can't be placed must not leave
      // it set, or play might never begin.
      session.isWaitBoss = false;
      continue;
    }
    Object* placed = Others()->Spawn(*boss, info.GetPosition());
    placed->SetLocalScale((*boss)->LocalScale());
    placed->Get<BaseBoss>()->SetData(info);
  }
}
