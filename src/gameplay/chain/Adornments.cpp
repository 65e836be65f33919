#include "gameplay/chain/Adornments.h"

#include "engine/animation/Skeleton.h"
#include "engine/data/Resources.h"
#include "engine/physics/Physics.h"
#include "engine/render/SpriteRenderer.h"
#include "gameplay/balls/BallStyle.h"
#include "gameplay/session/CoreGame.h"
#include "gameplay/session/GameBackgroundConfig.h"
#include "gameplay/session/GameplayConfigs.h"
#include "gameplay/session/LevelEvents.h"
#include "gameplay/session/RollixController.h"
#include "gameplay/session/RollixGlobalConfig.h"

FIELDS_OF(BaseMoveable)
FIELDS_OF(BaseAdornment)
FIELDS_OF(AdornmentOverPath, render)
FIELDS_OF(AdornmentBrigde, Optional(gallery1), Optional(gallery2))
FIELDS_OF(AdornmentTreeHole, Optional(gallery1))
FIELDS_OF(AdornmentSnowMan, skeleton, Optional(hitFx))
FIELDS_OF(AdornmentSpriteOnly)
FIELDS_OF(MapItem)

namespace {
// The level's own picture, else that of its scenery, else one of the first scenery.
Res<Sprite> PictureOf(const std::string& customPath, AdornmentStyle style, AdornmentStyle fallback) {
  if (!customPath.empty())
    if (Res<Sprite> custom = Resources::Load<Sprite>(customPath)) return custom;
  const RollixController* session = RollixController::I;
  bool miner = session->levelConfig->towerMoveType == GunType::GoldMiner;
  MapStyle map = miner ? MapStyle::GoldMiner1 : GameBackgroundConfig::I->GetMapStyleFromLevel(session->LevelIndex - 1);
  const ThemeConfigList& list = *ThemeConfigList::I;
  if (auto theme = list.Find(map))
    if (const Res<Sprite>* own = theme->adornmentSprites.Find(style)) return *own;
  return list.themes.empty() ? nullptr : list.themes[0]->adornmentSprites.Get(fallback);
}

std::string Custom(const char* folder, const std::string& name) { return name.empty() ? "" : folder + name; }
}  // namespace

AdornmentInfo& BaseAdornment::adornmentInfo() const {
  return RollixController::I->levelConfig->adornmentInfos.at(size_t(infoIndex));
}

void BaseAdornment::Setup(const AdornmentInfo& info, const DecoInfo*) {
  object->SetPosition(info.GetPosition());
  object->SetAngle(float(info.r));
}

void AdornmentOverPath::OnEnable() {
  Listen(LevelEvents::OnShowBlackLayer, &AdornmentOverPath::Lift);
  Listen(LevelEvents::OnHideBlackLayer, &AdornmentOverPath::Lower);
  Lower();
}
void AdornmentOverPath::Lift() { render->SetSortingLayerName("Over"); }
void AdornmentOverPath::Lower() { render->SetSortingLayerName("Default"); }

bool AdornmentOverPath::Covers(Vec2 place, int layer) {
  const Collider* above = Physics::OverlapPoint(place, LayerMask(LAYER_NO_VISIBLE));
  const auto* cover = above ? above->Get<AdornmentOverPath>() : nullptr;
  return cover && cover->render->sortingOrder > layer;
}

void AdornmentOverPath::FitCover() {
  auto* covered = Get<BoxCollider>();
  covered->size = render->LocalBounds().Size() - Vec2(1, 1) * Session()->ballHalfSize;  // its edge is shadow
  covered->Refresh();
}

void AdornmentBrigde::Setup(const AdornmentInfo& info, const DecoInfo* config) {
  const RollixController* session = RollixController::I;
  const LevelConfig& level = *session->levelConfig;
  render->sprite = PictureOf(Custom("Path/Bridge_", level.customBridge), info.style, AdornmentStyle::Bridge);
  render->sortingOrder = info.layer;
  BaseAdornment::Setup(info, config);

  float scale = 1;  // follows the width of the path
  if (!level.customLine.empty()) {
    float width = RollixGlobalConfig::I->dictCustomLines.Get(level.customLine);
    scale = width > 0 ? (width + 0.05f) / 0.6f : 0.7f / 0.6f;
  }
  object->SetLocalScale(scale);
  FitCover();
  if (!session->hasShowBackgroundGalaxy) return;
  bool wide = info.style == AdornmentStyle::Bridge_Desert || info.style == AdornmentStyle::Bridge_Snow ||
              info.style == AdornmentStyle::Bridge_Lava;
  if (const Res<Sprite>& bridge = wide ? gallery1 : gallery2) render->sprite = bridge;
}

void AdornmentTreeHole::Setup(const AdornmentInfo& info, const DecoInfo* config) {
  const RollixController* session = RollixController::I;
  render->sprite = PictureOf(Custom("Path/Tunnel_", session->levelConfig->customTreeHole), info.style, AdornmentStyle::TreeHole);
  render->sortingOrder = info.layer;
  BaseAdornment::Setup(info, config);
  if (session->hasShowBackgroundGalaxy && gallery1) render->sprite = gallery1;
  FitCover();
}

void AdornmentTreeHole::Move() {
  adornmentInfo().SetPosition(object->Position());
  adornmentInfo().r = int(object->Angle());
}

void AdornmentSpriteOnly::Setup(const AdornmentInfo& info, const DecoInfo* config) {
  BaseAdornment::Setup(info, config);
  auto theme = RollixController::I->theme;
  auto* picture = Get<SpriteRenderer>();
  picture->sprite = theme ? theme->adornmentSprites.Get(info.style) : nullptr;
  picture->sortingOrder = info.layer;
}

// ---- Snowman

void AdornmentSnowMan::Awake() { skeleton->onEnd.Add(this, &AdornmentSnowMan::OnAnimationEnd); }
void AdornmentSnowMan::OnEnable() { Listen(LevelEvents::OnSubCollect, &AdornmentSnowMan::OnSubCollect); }
void AdornmentSnowMan::OnDisable() { finishing = {}; }

void AdornmentSnowMan::Setup(const AdornmentInfo& info, const DecoInfo* config) {
  isLive = true;
  BaseAdornment::Setup(info, config);
  animIndex = 1;
  snowCollected = 0;
  skeleton->Play("1");
  RollixController* session = RollixController::I;
  session->listCollectAdorments.push_back(this);
  if (session->listCollectAdorments.size() == 1) session->CollectPosition = object->Position();
}

void AdornmentSnowMan::OnSubCollect(AdornmentSnowMan* snowMan) {
  if (snowMan != this || !isLive) return;
  if (hitFx) GamePoolManager::SpawnFx(hitFx, object->Position());
  int index = GetAnimIndexOnSnowCollected();
  if (index == animIndex) return;
  animIndex = index;
  if (CheckFull()) finishing = SpecialAction::Begin();
  skeleton->Play(std::to_string(index));
}

void AdornmentSnowMan::OnAnimationEnd() {
  if (animIndex <= 4 || !isLive) return;
  isLive = false;
  RollixController::I->Collect(BallStyle::SceneSnow, BallStyle::SceneSnow, object->Position(), false);
  LevelEvents::OnCollect();
  GamePoolManager::OtherPool()->Despawn(object);
}

// ---- Map items

void MapItem::Awake() { renderer = Get<SpriteRenderer>(); }

::MapItemConfig& MapItem::MapItemConfig() const { return RollixController::I->levelConfig->mapItems.at(size_t(configIndex)); }

void MapItem::SetData(int index) {
  configIndex = index;
  const ::MapItemConfig& config = MapItemConfig();
  renderer->sprite = RollixController::I->GetMapItemSprite(config.spriteName);
  object->SetPosition(config.p);
  object->SetLocalScale(config.s);
  object->SetLocalAngles(config.a);
  SetOrderInLayer(config.l);
  Fit();
}

// What fills the ground of tall phones doesn't look out from behind the bars of others. Who edits the map sees all of it.
void MapItem::Fit() {
  constexpr float ALWAYS = 3.7f, BAR = 1.3f;
  const RollixController* session = RollixController::I;
  renderer->SetEnabled(session->isPreview || std::abs(MapItemConfig().p.y) <= std::max(ALWAYS, session->FittedSize() - BAR));
}

void MapItem::Move() {
  ::MapItemConfig& config = MapItemConfig();
  config.p = object->Position();
  config.s = object->LocalScale();
  config.a = object->LocalAngles();
}

int MapItem::GetOrderInLayer() const { return MapItemConfig().l; }

void MapItem::SetOrderInLayer(int layer) {
  constexpr int GROUND = -13;  // from here down it belongs to the ground, and guns stand on it
  MapItemConfig().l = layer;
  renderer->sortingLayer = layer <= GROUND ? eSortingLayer::Background : eSortingLayer::Default;
  renderer->sortingOrder = layer <= GROUND ? 1 : layer;
}
