// Adornments.cpp: how the things beside the paths are placed, and which pictures they get.
#include "level/map/Adornments.h"

#include "engine/data/Resources.h"
#include "engine/physics/Physics.h"
#include "engine/render/SpriteRenderer.h"
#include "level/config/GameBackgroundConfig.h"
#include "level/config/LevelLooks.h"
#include "level/config/RollixGlobalConfig.h"
#include "level/session/CoreGame.h"
#include "level/session/LevelEvents.h"
#include "level/session/RollixController.h"

// Puts things at the place and angle in the level's record, and chooses their picture and sorting
// order. What lies over a path also fits its collider to the picture, and Covers asks that
// collider whether something at a point is hidden. The picture must therefore be final before
// FitCover is called. While the black layer is shown, these covers move to a higher sorting layer.
FIELDS_OF(BaseAdornment)
FIELDS_OF(AdornmentOverPath, render)
FIELDS_OF(AdornmentBrigde, Optional(gallery1), Optional(gallery2))
FIELDS_OF(AdornmentTreeHole, Optional(gallery1))
FIELDS_OF(AdornmentSpriteOnly)

namespace {
// The level may name a picture of its own. If it doesn't, its scenery has one for this style, or the first scenery has one.
Res<Sprite> PictureOf(const std::string& customPath, AdornmentStyle style, AdornmentStyle fallback) {
  // A name whose picture can't be loaded isn't an error; the search goes on with the scenery.
  if (!customPath.empty())
    if (Res<Sprite> custom = Resources::Load<Sprite>(customPath)) return custom;
  const RollixController* session = RollixController::I;
  const bool isMine = session->levelConfig->towerMoveType == GunType::GoldMiner;
  const MapStyle map = isMine ? MapStyle::GoldMiner1 : GameBackgroundConfig::I->GetMapStyleFromLevel(session->LevelIndex - 1);
  const ThemeConfigList& list = *ThemeConfigList::I;
  if (auto theme = list.Find(map))
    if (const Res<Sprite>* own = theme->adornmentSprites.Find(style)) return *own;
  // The last resort asks for the fallback style, not the one wanted, so a special bridge may end
  // up with the plain bridge's picture.
  return list.themes.empty() ? nullptr : list.themes[0]->adornmentSprites.Get(fallback);
}

// An empty name has to stay empty. With the folder in front, it would look like a custom picture
// to PictureOf.
std::string CustomPath(const char* folder, const std::string& name) { return name.empty() ? "" : folder + name; }
}  // namespace

void BaseAdornment::Setup(const AdornmentInfo& info) {
  object->SetPosition(info.GetPosition());
  object->SetAngle(float(info.r));
}

void AdornmentOverPath::OnEnable() {
  Listen(LevelEvents::OnShowBlackLayer, &AdornmentOverPath::Lift);
  Listen(LevelEvents::OnHideBlackLayer, &AdornmentOverPath::Lower);
  // A thing that was disabled while lifted would otherwise come back in the upper layer.
  Lower();
}
void AdornmentOverPath::Lift() { render->SetSortingLayerName("Over"); }
void AdornmentOverPath::Lower() { render->SetSortingLayerName("Default"); }

bool AdornmentOverPath::Covers(Vec2 place, int layer) {
  const Collider* above = Physics::OverlapPoint(place, LayerMask(LAYER_NO_VISIBLE));
  const auto* cover = above ? above->Get<AdornmentOverPath>() : nullptr;
  // Only a strictly higher order hides: a cover at 5 hides what rolls at 4, but not what rolls at
  // 5.
  return cover && cover->render->sortingOrder > layer;
}

void AdornmentOverPath::FitCover() {
  auto* covered = Get<BoxCollider>();
  const Vec2 shadow = Vec2(1, 1) * Session()->ballHalfSize;  // at the edge of the picture
  // With a ball's half size of 0.25, a picture of 2 by 1 gets a collider of 1.75 by 0.75, which is
  // 0.125 less on each side.
  covered->size = render->LocalBounds().Size() - shadow;
  covered->Refresh();
}

void AdornmentBrigde::Setup(const AdornmentInfo& info) {
  const LevelConfig& level = *Session()->levelConfig;
  BaseAdornment::Setup(info);
  render->sprite = PictureOf(CustomPath("Path/Bridge_", level.customBridge), info.style, AdornmentStyle::Bridge);
  render->sortingOrder = info.layer;
  const bool isWide = info.style == AdornmentStyle::Bridge_Desert || info.style == AdornmentStyle::Bridge_Snow ||
                      info.style == AdornmentStyle::Bridge_Lava;
  const Res<Sprite>& galaxy = isWide ? gallery1 : gallery2;
  // Among the stars this replaces even a custom picture, but only if the prefab has one, as both
  // are optional.
  if (Session()->hasShowBackgroundGalaxy && galaxy) render->sprite = galaxy;

  float scale = 1;
  if (!level.customLine.empty()) {  // The bridge is as wide as the path's line needs it.
    constexpr float WIDTH_OF_PICTURE = 0.6f, EDGE = 0.05f, USUAL_WIDTH = 0.7f;
    const float width = RollixGlobalConfig::I->dictCustomLines.Get(level.customLine);
    scale = (width > 0 ? width + EDGE : USUAL_WIDTH) / WIDTH_OF_PICTURE;
  }
  object->SetLocalScale(scale);
  FitCover();
}

void AdornmentTreeHole::Setup(const AdornmentInfo& info) {
  const RollixController* session = RollixController::I;
  render->sprite = PictureOf(CustomPath("Path/Tunnel_", session->levelConfig->customTreeHole), info.style,
                             AdornmentStyle::TreeHole);
  render->sortingOrder = info.layer;
  BaseAdornment::Setup(info);
  if (session->hasShowBackgroundGalaxy && gallery1) render->sprite = gallery1;
  FitCover();
}

void AdornmentSpriteOnly::Setup(const AdornmentInfo& info) {
  BaseAdornment::Setup(info);
  auto theme = RollixController::I->theme;
  auto* picture = Get<SpriteRenderer>();
  // Takes the session's theme alone, with no custom picture or fallback style. Without a theme the
  // thing has no picture.
  picture->sprite = theme ? theme->adornmentSprites.Get(info.style) : nullptr;
  picture->sortingOrder = info.layer;
}
