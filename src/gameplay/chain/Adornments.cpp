// Adornments.cpp: how the things beside the paths are placed, and which pictures they get.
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
// The level may name a picture of its own. If it doesn't, its scenery has one for this style, or the first scenery has one.
Res<Sprite> PictureOf(const std::string& customPath, AdornmentStyle style, AdornmentStyle fallback) {
  // A picture that is named but can't be loaded is no error: the search goes on with the scenery.
  if (!customPath.empty())
    if (Res<Sprite> custom = Resources::Load<Sprite>(customPath)) return custom;
  const RollixController* session = RollixController::I;
  // A gold miner level has its own scenery, whatever its number.
  const bool isMine = session->levelConfig->towerMoveType == GunType::GoldMiner;
  const MapStyle map = isMine ? MapStyle::GoldMiner1 : GameBackgroundConfig::I->GetMapStyleFromLevel(session->LevelIndex - 1);
  const ThemeConfigList& list = *ThemeConfigList::I;
  if (auto theme = list.Find(map))
    if (const Res<Sprite>* own = theme->adornmentSprites.Find(style)) return *own;
  // The first scenery is asked for the general style. A Bridge_Snow that its own scenery lacks
  // thus becomes the plain Bridge of the first one.
  return list.themes.empty() ? nullptr : list.themes[0]->adornmentSprites.Get(fallback);
}

// An empty name must stay empty: the folder alone would count as a custom path in PictureOf.
std::string CustomPath(const char* folder, const std::string& name) { return name.empty() ? "" : folder + name; }
}  // namespace

AdornmentInfo& BaseAdornment::adornmentInfo() const {
  // at() throws for an infoIndex that was not set, since -1 turns into a huge size_t. The
  // reference doesn't outlive a change in the list's size, so fetch it anew rather than keep it.
  return RollixController::I->levelConfig->adornmentInfos.at(size_t(infoIndex));
}

void BaseAdornment::Setup(const AdornmentInfo& info, const DecoInfo*) {
  object->SetPosition(info.GetPosition());
  object->SetAngle(float(info.r));
}

void AdornmentOverPath::OnEnable() {
  Listen(LevelEvents::OnShowBlackLayer, &AdornmentOverPath::Lift);
  Listen(LevelEvents::OnHideBlackLayer, &AdornmentOverPath::Lower);
  // One that was lifted in its last use starts below again.
  Lower();
}
void AdornmentOverPath::Lift() { render->SetSortingLayerName("Over"); }
void AdornmentOverPath::Lower() { render->SetSortingLayerName("Default"); }

bool AdornmentOverPath::Covers(Vec2 place, int layer) {
  const Collider* above = Physics::OverlapPoint(place, LayerMask(LAYER_NO_VISIBLE));
  const auto* cover = above ? above->Get<AdornmentOverPath>() : nullptr;
  // Only a higher order hides: a cover with order 5 hides what rolls in layer 4, but not in layer
  // 5.
  return cover && cover->render->sortingOrder > layer;
}

// Takes the size from the picture, so the sprite must be set before this is called. Width and
// height each lose one ballHalfSize in all, which is half of that at each edge.
void AdornmentOverPath::FitCover() {
  auto* covered = Get<BoxCollider>();
  covered->size = render->LocalBounds().Size() - Vec2(1, 1) * Session()->ballHalfSize;  // The edge of the picture is only shadow.
  covered->Refresh();
}

void AdornmentBrigde::Setup(const AdornmentInfo& info, const DecoInfo* config) {
  const RollixController* session = RollixController::I;
  const LevelConfig& level = *session->levelConfig;
  render->sprite = PictureOf(CustomPath("Path/Bridge_", level.customBridge), info.style, AdornmentStyle::Bridge);
  render->sortingOrder = info.layer;
  BaseAdornment::Setup(info, config);

  float scale = 1;
  if (!level.customLine.empty()) {  // The bridge is as wide as the path's line needs it.
    constexpr float WIDTH_OF_PICTURE = 0.6f, EDGE = 0.05f, USUAL_WIDTH = 0.7f;
    const float width = RollixGlobalConfig::I->dictCustomLines.Get(level.customLine);
    scale = (width > 0 ? width + EDGE : USUAL_WIDTH) / WIDTH_OF_PICTURE;
  }
  // Written even when it is 1, so that a reused bridge loses the scale of its last level.
  object->SetLocalScale(scale);
  FitCover();
  if (!session->hasShowBackgroundGalaxy) return;
  const bool isWide = info.style == AdornmentStyle::Bridge_Desert || info.style == AdornmentStyle::Bridge_Snow ||
                      info.style == AdornmentStyle::Bridge_Lava;
  const Res<Sprite>& bridge = isWide ? gallery1 : gallery2;
  // The collider has been fitted by now and keeps the size of the picture chosen first.
  if (bridge) render->sprite = bridge;
}

void AdornmentTreeHole::Setup(const AdornmentInfo& info, const DecoInfo* config) {
  const RollixController* session = RollixController::I;
  render->sprite = PictureOf(CustomPath("Path/Tunnel_", session->levelConfig->customTreeHole), info.style,
                             AdornmentStyle::TreeHole);
  render->sortingOrder = info.layer;
  BaseAdornment::Setup(info, config);
  // Comes before FitCover, so here the collider takes the size of the gallery picture.
  if (session->hasShowBackgroundGalaxy && gallery1) render->sprite = gallery1;
  FitCover();
}

void AdornmentTreeHole::Move() {
  adornmentInfo().SetPosition(object->Position());
  // The record holds whole degrees, and the cast drops the fraction: 89.9 becomes 89.
  adornmentInfo().r = int(object->Angle());
}

void AdornmentSpriteOnly::Setup(const AdornmentInfo& info, const DecoInfo* config) {
  BaseAdornment::Setup(info, config);
  auto theme = RollixController::I->theme;
  auto* picture = Get<SpriteRenderer>();
  // Without a theme the picture is emptied, so that none is left from an earlier use.
  picture->sprite = theme ? theme->adornmentSprites.Get(info.style) : nullptr;
  picture->sortingOrder = info.layer;
}

// ---- Snowman

void AdornmentSnowMan::Awake() { skeleton->onEnd.Add(this, &AdornmentSnowMan::OnAnimationEnd); }
void AdornmentSnowMan::OnEnable() { Listen(LevelEvents::OnSubCollect, &AdornmentSnowMan::OnSubCollect); }
// Lets go of the hold on the level's verdict when the snowman leaves, even if its last clip didn't
// end.
void AdornmentSnowMan::OnDisable() { finishing = {}; }

void AdornmentSnowMan::Setup(const AdornmentInfo& info, const DecoInfo* config) {
  isLive = true;
  BaseAdornment::Setup(info, config);
  // A reused snowman still has the numbers of its last life, so size and snow start over, and clip
  // "1" fits animIndex.
  animIndex = 1;
  snowCollected = 0;
  skeleton->Play("1");
  RollixController* session = RollixController::I;
  session->listCollectAdorments.push_back(this);
  // The first snowman of the level sets the place for collecting; later ones leave it alone.
  if (session->listCollectAdorments.size() == 1) session->CollectPosition = object->Position();
}

void AdornmentSnowMan::OnSubCollect(AdornmentSnowMan* snowMan) {
  // The event reaches all the snowmen that listen, and each picks out its own.
  if (snowMan != this || !isLive) return;
  if (hitFx) GamePoolManager::SpawnFx(hitFx, object->Position());
  // The snow is not counted here: snowCollected must have grown before the event. 0 to 2 give clip
  // 1, 3 gives clip 2, and 12 gives clip 5, just when CheckFull becomes true.
  int index = GetAnimIndexOnSnowCollected();
  if (index == animIndex) return;
  animIndex = index;
  if (CheckFull()) finishing = SpecialAction::Begin();
  skeleton->Play(std::to_string(index));
}

void AdornmentSnowMan::OnAnimationEnd() {
  constexpr int FULL = 5;  // the clip of the full snowman
  // The ends of the smaller clips come here too and are passed over. isLive makes it count once,
  // even if the clip ends again.
  if (animIndex < FULL || !isLive) return;
  isLive = false;
  RollixController::I->Collect(BallStyle::SceneSnow, BallStyle::SceneSnow, object->Position(), false);
  LevelEvents::OnCollect();
  // Comes last: leaving releases the hold in OnDisable, and by then the snowman has to be counted.
  GamePoolManager::OtherPool()->Despawn(object);
}

// ---- Map items

void MapItem::Awake() { renderer = Get<SpriteRenderer>(); }

::MapItemConfig& MapItem::MapItemConfig() const { return RollixController::I->levelConfig->mapItems.at(size_t(configIndex)); }

void MapItem::SetData(int index) {
  // Goes first, as the record is looked up through this index, here and in SetOrderInLayer and
  // Fit.
  configIndex = index;
  const ::MapItemConfig& config = MapItemConfig();
  renderer->sprite = RollixController::I->GetMapItemSprite(config.spriteName);
  object->SetPosition(config.p);
  object->SetLocalScale(config.s);
  object->SetLocalAngles(config.a);
  SetOrderInLayer(config.l);
  Fit();
}

// Some items only fill the ground that tall phones see above and below. On other phones they would stick out from behind the bars
// there, so they are hidden. A designer who edits the map sees all of them.
void MapItem::Fit() {
  constexpr float ALWAYS_SEEN = 3.7f, BAR_HEIGHT = 1.3f;
  const RollixController* session = RollixController::I;
  // A fitted size of 5.6 shows items up to 4.3 from the middle; one of 4.5 would give 3.2, so 3.7
  // holds. Only the item's own position is compared, not its edges.
  const float farthestSeen = std::max(ALWAYS_SEEN, session->FittedSize() - BAR_HEIGHT);
  renderer->SetEnabled(session->isPreview || std::abs(MapItemConfig().p.y) <= farthestSeen);
}

// The order is not written here, because SetOrderInLayer keeps it in the record itself.
void MapItem::Move() {
  ::MapItemConfig& config = MapItemConfig();
  config.p = object->Position();
  config.s = object->LocalScale();
  config.a = object->LocalAngles();
}

int MapItem::GetOrderInLayer() const { return MapItemConfig().l; }

void MapItem::SetOrderInLayer(int layer) {
  constexpr int HIGHEST_OF_GROUND = -13;  // Items in this order and below belong to the ground, and guns stand on them.
  const bool isGround = layer <= HIGHEST_OF_GROUND;
  MapItemConfig().l = layer;
  // Layer -13 is drawn in Background with order 1, layer -12 in Default with order -12. The record
  // keeps the number that was given, so GetOrderInLayer still tells -13.
  renderer->sortingLayer = isGround ? eSortingLayer::Background : eSortingLayer::Default;
  renderer->sortingOrder = isGround ? 1 : layer;
}
