// EMapPicture.cpp: draws what lies on the map of a level, one kind of things after the other.
#include "tools/editor/EMapPicture.h"

#include "engine/pictures/Atlas.h"
#include "engine/render/LineRenderer.h"
#include "engine/ui/Graphic.h"
#include "level/balls/BallStyle.h"
#include "level/config/LevelFacts.h"
#include "level/config/LevelPaths.h"
#include "level/config/RollixGlobalConfig.h"
#include "tools/ballrows/EPathBall.h"
#include "tools/editor/LevelEditorUI.h"

// Show redraws the map from the level being edited. It works out the scale first, because the
// later steps multiply the level's world units by it. Things, curves, balls, guns and bosses are
// copies of template objects, matched to their data by index.
FIELDS_OF(EMapPicture, ground, thing, curve, ball, gun, boss)

void EMapPicture::Show() {
  const LevelConfig& level = Editor().levelConfig;
  // Canvas units for one world unit. A height of 800 and a y of 10 give 40.
  unit = object->Size().y / (2 * LevelFacts::SeenOnPhone(level).y);
  ShowGround(level);
  ShowThings(level);
  // The empty list still reaches ShowTracks and ShowBalls, which then ask for zero copies. Without
  // this call the paths drawn before would stay.
  if (Editor().ShowsPaths()) ShowPaths(level.pathInfos);
  else ShowPaths({});
  ShowGuns(level);
  ShowBosses(level);
}

void EMapPicture::ShowGround(const LevelConfig& level) {
  Res<Sprite> picture = Atlas::Find("MapBgs/" + level.customBg);
  ground->SetSprite(picture);
  if (picture) ground->object->SetSizeDelta(picture->size / picture->pixelsPerUnit * unit);
}

void EMapPicture::ShowThings(const LevelConfig& level) {
  std::vector<Object*> things = ShowCopies(thing->object, level.mapItems.size());
  for (size_t i = 0; i < things.size(); i++) {
    const MapItemConfig& item = level.mapItems[i];
    Res<Sprite> look = Atlas::Find("MapBgItems/" + item.spriteName);
    things[i]->Get<Image>()->SetSprite(look);
    // Size and pivot come from the picture, so without one there is nothing to place. The copy
    // still counts, which keeps the indices in step with mapItems.
    if (!look) continue;
    things[i]->SetPivot(look->pivot);
    things[i]->SetSizeDelta(look->size / look->pixelsPerUnit * unit);
    things[i]->SetAnchoredPosition(Vec2(item.p) * unit);
    things[i]->SetLocalScale(item.s);
    things[i]->SetLocalAngles(item.a);
  }
}

void EMapPicture::ShowPaths(const std::vector<PathInfo>& paths) {
  std::vector<std::vector<Vec2>> tracks;
  Balls balls;
  for (const PathInfo& path : paths) {
    std::vector<Vec2> way;  // The points of all curves of this path, one after the other. Portals lead from curve to curve.
    for (const Spline& line : LevelPaths::CurvesOf(path)) {
      std::vector<Vec2>& track = tracks.emplace_back();
      // The extra STEP in the limit gives a last point at or past the end, so the track isn't cut
      // short. A length of 1 with a STEP of 0.4 would give 0, 0.4, 0.8 and 1.2.
      for (float at = 0; at < line.Length() + STEP; at += STEP) track.push_back(line.PositionAt(at) * unit);
      way.insert(way.end(), track.begin(), track.end());
    }
    AddChain(path, way, balls);
  }
  ShowTracks(std::move(tracks));
  ShowBalls(balls);
}

// Adds the balls of a path as they stand after the opening push, when the player can shoot for the first time.
void EMapPicture::AddChain(const PathInfo& path, const std::vector<Vec2>& way, Balls& balls) {
  // The part of the path that the chain covers if the level doesn't say how many balls come out.
  constexpr float USUAL_PUSH = 0.3f;
  // A reference, not a copy: the pointers stored below are still used after this method returns.
  const std::vector<FixedBallInfo>& sent = path.fixedBalls.empty() ? path.fixedBallInfos : path.fixedBalls;
  // Points lie STEP apart, so their number times STEP is about the path's length. A length of 50
  // with a BALL of 0.5 would give about 30 balls.
  size_t shown = path.startCount > 0 ? size_t(path.startCount) : size_t(USUAL_PUSH * float(way.size()) * STEP / BALL);
  for (size_t i = 0; i < std::min(shown, sent.size()); i++) {
    // The last ball in the list stands farthest along. With 5 shown out of 10, entry 9 stands 5
    // balls from the start and entry 5 stands 1 ball from it. Places beyond the path's end are
    // left out.
    size_t place = size_t(float(shown - i) * BALL / STEP);
    if (place < way.size()) balls.push_back({way[place], &sent[sent.size() - 1 - i]});
  }
}

void EMapPicture::ShowTracks(std::vector<std::vector<Vec2>> tracks) {
  constexpr float WIDTH = 0.44f;  // Units of the world, as in the next functions.
  std::vector<Object*> lines = ShowCopies(curve->object, tracks.size());
  for (size_t i = 0; i < lines.size(); i++) {
    auto* line = lines[i]->Get<LineRenderer>();
    line->points = std::move(tracks[i]);
    line->startWidth = line->endWidth = WIDTH * unit;
  }
}

void EMapPicture::ShowBalls(const Balls& balls) {
  std::vector<Object*> chain = ShowCopies(ball->object, balls.size());
  for (size_t i = 0; i < chain.size(); i++) {
    chain[i]->SetAnchoredPosition(balls[i].place);
    // Scaling, unlike a new size, also shrinks or enlarges the pictures inside the ball.
    chain[i]->SetLocalScale(BALL * unit / chain[i]->Size().y);
    chain[i]->Get<EPathBall>()->Show(*balls[i].ball, int(i) + 1);
  }
}

void EMapPicture::ShowGuns(const LevelConfig& level) {
  constexpr float SIDE = 1.3f;
  std::vector<Object*> guns = ShowCopies(gun, level.towerInfos.size());
  for (size_t i = 0; i < guns.size(); i++) {
    guns[i]->SetAnchoredPosition(Vec2(level.towerInfos[i].GetPosition()) * unit);
    guns[i]->SetSize(Vec2(SIDE, SIDE) * unit);
  }
}

void EMapPicture::ShowBosses(const LevelConfig& level) {
  constexpr float SIDE = 1.6f;
  std::vector<Object*> bosses = ShowCopies(boss->object, level.bossInfos.size());
  for (size_t i = 0; i < bosses.size(); i++) {
    bosses[i]->SetAnchoredPosition(Vec2(level.bossInfos[i].GetPosition()) * unit);
    bosses[i]->SetSize(Vec2(SIDE, SIDE) * unit);
    // Type and style must both match. The loop runs on after a match, so the last of several wins.
    for (const TargetIconConfig& icon : RollixGlobalConfig::I->targetIconConfigs)
      if (icon.targetType == TargetType::Boss && icon.ballStyle == BallStyle(level.bossInfos[i].style))
        bosses[i]->Get<Image>()->SetSprite(icon.icon);
  }
}
