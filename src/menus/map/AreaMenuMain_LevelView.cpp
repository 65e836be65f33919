// AreaMenuMain_LevelView.cpp: places three levels and the balls between them on the way.
#include "menus/map/AreaMenuMain_LevelView.h"

#include "engine/pictures/Sprite.h"
#include "engine/ui/Graphic.h"
#include "menus/map/AreaMenuMain_ScrollLevelController.h"
#include "menus/map/AvatarLevelItem.h"
#include "menus/map/LevelItem.h"

FIELDS_OF(AreaMenuMain_LevelView, levelList, ball, ballSprites)

// ---- The way, as assets/Art/make_map.py draws it: a sine curve

namespace {
constexpr float SWING = 235;  // how far the way goes to a side
constexpr float TURN = 980;   // the height after which its curve repeats: two cells
constexpr float STEP = AreaMenuMain_LevelView::Size / AreaMenuMain_LevelView::LEVELS;  // from one level up to the next

// How far the way lies from the middle, at this height above the first level's cell.
float WayAt(float height) { return SWING * std::sin(2 * PI * height / TURN); }
Vec2 LevelAt(int levelIndex) {
  float height = (float(levelIndex) + 0.5f) * STEP;
  return {WayAt(height), height};
}
}  // namespace

// ---- The cell

void AreaMenuMain_LevelView::Refresh() {
  UpdateUI(startLevelIndex, GetInParents<AreaMenuMain_ScrollLevelController>()->avatarLevelItem->Level());
}

void AreaMenuMain_LevelView::UpdateUI(int start, int next) {
  startLevelIndex = start;
  Place();
  for (size_t i = 0; i < levelList.size(); i++) levelList[i]->Show(start + int(i), next);
  for (const BallOnWay& each : balls) each.ball->SetActive(start + each.item < next);
}

// The way bends to the other side from cell to cell, so a cell that is used again may need other places.
void AreaMenuMain_LevelView::Place() {
  const int side = startLevelIndex / LEVELS % 2;
  if (side == placedSide) return;
  placedSide = side;
  for (const BallOnWay& each : balls) Destroy(each.ball->object);
  balls.clear();
  float bottom = -Size / 2;
  for (int i = 0; i < LEVELS; i++) {
    const Vec2 place = LevelAt(side * LEVELS + i);
    levelList[size_t(i)]->object->SetAnchoredPosition({place.x, place.y - float(side) * Size + bottom});
    PlaceBallsBehind(i, side);
  }
}

// Fills the way between this level and the next one with balls, as many as there is room for.
void AreaMenuMain_LevelView::PlaceBallsBehind(int item, int side) {
  constexpr float LEVEL_RADIUS = 72, BALL_SIZE = 50;
  constexpr float HEIGHT_OF_STARS = 16;  // Balls lie lower by this, since stars hang from the level above them.
  const float bottom = -Size / 2;
  const int level = side * LEVELS + item;
  const Vec2 from = LevelAt(level);
  const float length = (LevelAt(level + 1) - from).Length();
  const float room = length - 2 * LEVEL_RADIUS;
  const int count = std::max(int(room / BALL_SIZE), 0);
  for (int k = 0; k < count; k++) {
    // The part of the way to the next level at which this ball lies. All balls together lie around its middle.
    const float part = 0.5f + (float(k) - float(count - 1) / 2) * BALL_SIZE / length - HEIGHT_OF_STARS / length;
    const float height = from.y + part * STEP;
    Image* made = Instantiate(ball, ball->object->Parent());
    made->object->SetAnchoredPosition({WayAt(height), height - float(side) * Size + bottom});
    made->object->SetAsFirst();
    made->SetSprite(ballSprites[balls.size() % ballSprites.size()]);
    balls.push_back({made, item});
  }
}

LevelItem* AreaMenuMain_LevelView::GetItem(int levelIndex) const {
  for (const Ref<LevelItem>& item : levelList)
    if (item->LevelIndex() == levelIndex) return item;
  return nullptr;
}

std::vector<Object*> AreaMenuMain_LevelView::BallsBehind(int levelIndex) const {
  std::vector<Object*> found;
  for (const BallOnWay& each : balls)
    if (startLevelIndex + each.item == levelIndex) found.push_back(each.ball->object);
  return found;
}
