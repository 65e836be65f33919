// AreaMenuMain_ScrollLevelController.cpp: places levels, balls, worlds and clouds in the cells of the map, and shows how the
// player moves on.
#include "menus/main/AreaMenuMain_ScrollLevelController.h"

#include "engine/animation/Tween.h"
#include "engine/core/Text.h"
#include "engine/data/Layouts.h"
#include "engine/data/Resources.h"
#include "engine/input/Input.h"
#include "engine/render/Atlas.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/ScrollView.h"
#include "framework/ui/WideScene.h"
#include "gameplay/balls/CoreGameSound.h"
#include "gameplay/session/GameBackgroundConfig.h"
#include "gameplay/session/RollixController.h"
#include "gameplay/session/WorldLight.h"
#include "liveops/BaseDynamicEvent.h"
#include "menus/main/LevelItem.h"
#include "menus/main/MainMenu.h"
#include "online/accounts/AvatarLevelItem.h"
#include "player/GameData.h"
#include "player/LevelUnlockData.h"
#include "startup/GameManager.h"

FIELDS_OF(AreaMenuMain_LevelView, levelList, ball, ballSprites)
FIELDS_OF(AreaMenuMain_LineView, world, clouds, veil, life)
FIELDS_OF(AreaMenuMain_ScrollLevelController, ScrollLine, ScrollLevel, PrefabLineView, PrefabLevelView, cellOffsetValue,
          avatarLevelItem)

// ---- The way, as make_map.py draws it: a sine curve

namespace {
constexpr float SWING = 235;  // how far the way goes to a side
constexpr float TURN = 980;   // the height after which its curve repeats: two cells
constexpr float STEP = AreaMenuMain_LevelView::Size / AreaMenuMain_LevelView::LEVELS;  // from one level up to the next
constexpr int CELLS_OF_PICTURE = 4;  // The picture of a world is as high as four cells, then it repeats.

// How far the way lies from the middle, at this height above the first level's cell.
float WayAt(float height) { return SWING * std::sin(2 * PI * height / TURN); }
Vec2 LevelAt(int levelIndex) {
  float height = (float(levelIndex) + 0.5f) * STEP;
  return {WayAt(height), height};
}
}  // namespace

// ---- Levels

void AreaMenuMain_LevelView::Refresh() {
  UpdateUI(startLevelIndex, GetInParents<AreaMenuMain_ScrollLevelController>()->avatarLevelItem->Level());
}

void AreaMenuMain_LevelView::UpdateUI(int start, int next) {
  startLevelIndex = start;
  Place();
  for (size_t i = 0; i < levelList.size(); i++) {
    LevelItem* item = levelList[i];
    const int level = start + int(i);
    item->SetLevelIndex(level);
    item->d = RollixController::I->DifficultyOf(level);
    int stars = LevelUnlockData::I->GetStar(level);
    const bool isRewarded = LevelUnlockData::I->GetRewarded(level);
    // The player hasn't won this level yet. Stars for it can only come from a wrong record, so they are taken away.
    const bool hasWrongStars = level == GameData::I->MaxLevelPlayed() && stars > 0;
    if (hasWrongStars) {
      LevelUnlockData::I->ResetLevel(level, true);
      stars = 0;
    }
    if (level <= next) item->SetUnlockedState(level < next ? stars : 0, isRewarded);
    else item->SetLockState(isRewarded);
    item->ShowAvatarRegion(level == next);
  }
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

// ---- Worlds

static const std::string FIRST_WORLD = "Beach";

// The number of the lowest level in a cell, from 1. Below the first cell the scenery of the first level goes on.
static int LowestLevelNumber(int cellFromBottom) { return std::max(cellFromBottom, 0) * AreaMenuMain_LevelView::LEVELS + 1; }

// The name of the world in which a cell lies. Its levels may have styles such as "Beach1" and "Beach2": both are the world
// "Beach".
static std::string WorldOf(int cellFromBottom) {
  std::string name = NameOf(GameBackgroundConfig::I->GetMapStyleFromLevel(LowestLevelNumber(cellFromBottom)));
  while (!name.empty() && std::isdigit(static_cast<unsigned char>(name.back()))) name.pop_back();
  return name;
}

// A world may begin in the middle of a cell, while its picture begins with that cell. So this looks for its first level
// below, too.
static int FirstLevelOfWorld(int cellFromBottom) {
  const GameBackgroundConfig& worlds = *GameBackgroundConfig::I;
  int level = cellFromBottom * AreaMenuMain_LevelView::LEVELS + 1;
  while (level > 0 && worlds.GetMapStyleFromLevel(level - 1) == worlds.GetMapStyleFromLevel(level)) level--;
  return level;
}

void AreaMenuMain_LineView::Refresh() {
  UpdateUI(cell, GetInParents<AreaMenuMain_ScrollLevelController>()->avatarLevelItem->Level());
}

void AreaMenuMain_LineView::UpdateUI(int cellFromBottom, int next) {
  cell = cellFromBottom;
  const std::string name = WorldOf(cell);
  const bool hasPicture = bool(Atlas::Find("MapWays/" + name));
  const std::string picture = "MapWays/" + (hasPicture ? name : FIRST_WORLD);
  const int partOfPicture = (cell + CELLS_OF_PICTURE) % CELLS_OF_PICTURE;
  world->texture = Atlas::Find(picture)->texture;
  world->part = {0, float(partOfPicture) / CELLS_OF_PICTURE, 1, 1.0f / CELLS_OF_PICTURE};
  world->Get<WideScene>()->SetSide(picture + "_Side");
  world->color = WorldLight::I->At(name, LowestLevelNumber(cell));

  const bool isLastOfWorld = WorldOf(cell + 1) != name;
  clouds->SetActive(isLastOfWorld);
  firstAbove = isLastOfWorld ? FirstLevelOfWorld(cell + 1) : -1;
  ShowVeil(next < firstAbove);
  ShowLife(name);
}

// Each world has two files: one for cells in which the way bends to the right, and one for the others.
void AreaMenuMain_LineView::ShowLife(const std::string& worldName) {
  const std::string kind = worldName + (cell % 2 == 0 ? "0" : "1");
  for (Object* each : life->Children()) each->SetActive(each->name == kind);
  if (life->Find(kind)) return;
  const std::string file = "UI/MainMenu/Life/" + kind;
  if (Layouts::Exists(file)) Instantiate(Layouts::Load(file), life)->name = kind;
}

// Puts the clouds back where they lay before they parted, since the cell may be used again.
void AreaMenuMain_LineView::ShowVeil(bool shown) {
  veil->SetActive(shown);
  const std::vector<Object*>& veilClouds = veil->Children();
  for (size_t i = 0; i < veilClouds.size(); i++) {
    const bool isSeenFirst = i == cloudPlaces.size();
    if (isSeenFirst) cloudPlaces.push_back(veilClouds[i]->AnchoredPosition());
    Tweens::Kill(veilClouds[i]);
    veilClouds[i]->SetAnchoredPosition(cloudPlaces[i]);
  }
}

bool AreaMenuMain_LineView::PartVeil(int level) {
  constexpr float SHORTEST_WAY = 1500, WIDTH_OF_LARGEST_CLOUD = 800, SECONDS = 1.1f;
  if (level != firstAbove) return false;
  const float wayOut = std::max(SHORTEST_WAY, (object->Size().x + WIDTH_OF_LARGEST_CLOUD) / 2);
  for (Object* cloud : veil->Children()) {
    const float x = cloud->AnchoredPosition().x;
    Tweens::MoveAnchoredX(cloud, x + (x < 0 ? -wayOut : wayOut), SECONDS).SetEase(eEase::InSine);
  }
  return true;
}

// ---- The lists

// The scenery has one cell more, which lies below the first level.
int AreaMenuMain_ScrollLevelController::RowCount(ListView* list) { return list == ScrollLine ? TotalCell + 1 : TotalCell; }

void AreaMenuMain_ScrollLevelController::Start() {
  ScrollLine->Scroll()->SetEnabled(false);
  ScrollLevel->onScrolled.Add(ScrollLine.Get(), &ListView::SetScrollPosition);
  ScrollLevel->onRowShown.Add(this, &AreaMenuMain_ScrollLevelController::TellVisibility);
  ScrollLevel->onRowHidden.Add(this, &AreaMenuMain_ScrollLevelController::TellVisibility);
  ScrollLevel->paddingAfter = AreaMenuMain_LevelView::Size;
  avatarLevelItem->SetLevel(GameData::I->MaxLevelPlayed());
  ScrollLine->SetSource(this);
  ScrollLevel->SetSource(this);
  UpdateUI();
}

void AreaMenuMain_ScrollLevelController::OnEnable() {
  Listen(MainMenu::OnChangeAreaMenu, &AreaMenuMain_ScrollLevelController::OnChangeArea);
  Listen(BaseDynamicEvent::OnMarksChanged, &AreaMenuMain_ScrollLevelController::OnMarksChanged);
}
// If the next level was in view before the window changed its shape, it stays in view.
void AreaMenuMain_ScrollLevelController::OnRectChange() {
  if (ScrollLevel->RowCount() && GetMaxLevelPlayedItem()) JumpToNext();
}
// An event has laid something at a level, or taken it away.
void AreaMenuMain_ScrollLevelController::OnMarksChanged() {
  if (!IsShowingWay() && !HasWayToShow()) ScrollLevel->RefreshVisible();
}
void AreaMenuMain_ScrollLevelController::OnChangeArea(eAreaMenu, eAreaMenu now) {
  if (now != eAreaMenu::Main) ScrollRect()->StopMovement();
}

ListRow* AreaMenuMain_ScrollLevelController::MakeRow(ListView* list, int index) {
  const int cellFromBottom = TotalCell - 1 - index;
  if (list == ScrollLevel) {
    auto* levels = list->Take<AreaMenuMain_LevelView>(PrefabLevelView);
    levels->UpdateUI(cellFromBottom * AreaMenuMain_LevelView::LEVELS, avatarLevelItem->Level());
    return levels;
  }
  auto* line = list->Take<AreaMenuMain_LineView>(PrefabLineView);
  line->UpdateUI(cellFromBottom, avatarLevelItem->Level());
  return line;
}

// ---- Moving

int AreaMenuMain_ScrollLevelController::GetDataIndex(int levelIndex) {
  return std::max(TotalCell - 1 - levelIndex / AreaMenuMain_LevelView::LEVELS, 0);
}

void AreaMenuMain_ScrollLevelController::JumpToNext() {
  constexpr int LEVELS_AHEAD = 2;  // The player sees more of the levels to come than of those that are won.
  const int target = GameData::I->MaxLevelPlayed() + LEVELS_AHEAD;
  ScrollLevel->JumpTo(GetDataIndex(target), SCROLLER_OFFSET, GetCellOffsetValue(target));
}

void AreaMenuMain_ScrollLevelController::UpdateUI(Action<> onComplete) {
  const bool hasStarted = ScrollLevel->RowCount() > 0;
  if (!hasStarted) return;
  way.Kill();
  const bool willShowWay = HasWayToShow() && GameManager::I->showPopup;
  if (!willShowWay) avatarLevelItem->SetLevel(GameData::I->MaxLevelPlayed());
  JumpToNext();
  ScrollLine->SetScrollPosition(ScrollLevel->ScrollPosition());
  RefreshCells();
  if (onComplete) StartRoutine(CRCallLater(std::move(onComplete)));
}

void AreaMenuMain_ScrollLevelController::RefreshCells() {
  ScrollLevel->RefreshVisible();
  ScrollLine->RefreshVisible();
  TellVisibility();
}

// ---- The way on from a won level

bool AreaMenuMain_ScrollLevelController::HasWayToShow() const {
  return GameData::I->MaxLevelPlayed() == avatarLevelItem->Level() + 1;
}

bool AreaMenuMain_ScrollLevelController::LeavesRoom() const {
  constexpr float PART_OF_SHOW = 0.6f;
  return !way.Running() || way.Progress() > PART_OF_SHOW;
}

Routine AreaMenuMain_ScrollLevelController::CRShowWay() {
  constexpr float SECONDS_BEFORE = 0.05f, SECONDS_FOR_STAR = 0.13f, SECONDS_AFTER = 0.15f;
  const int next = GameData::I->MaxLevelPlayed();
  Ref<LevelItem> won = GetLevelItem(next - 1), opened = GetLevelItem(next);
  if (!won || !opened) {
    SkipWay();
    co_return;
  }
  const auto* cell = dynamic_cast<AreaMenuMain_LevelView*>(ScrollLevel->RowAt(GetDataIndex(next - 1)));
  const std::vector<Object*> balls = cell->BallsBehind(next - 1);
  AvatarLevelItem* player = avatarLevelItem;
  player->SetLevel(next);  // Cells that come into view from now on are drawn as after the show.
  player->object->SetParent(opened->object);
  won->ShowAvatarRegion(false);
  won->SetUnlockedState(0, true);

  way = Tweens::Sequence().SetTarget(this).AppendInterval(SECONDS_BEFORE);
  for (int i = 0; i < LevelUnlockData::I->GetStar(next - 1); i++)
    way.AppendCall(Do(won, [won, i] { won->GainStar(i); })).AppendInterval(SECONDS_FOR_STAR);
  way.AppendCall(Do(this, [this] { PartClouds(); }));
  AddHops(balls);
  way.Append(player->HopOnLevel()).AppendCall(Do(opened, [opened, player] {
    opened->Open();
    player->Stand(opened);
  }));
  way.AppendInterval(SECONDS_AFTER);
  co_await Until([this] { return !way.Running() || Input::PointerDown(); });
  SkipWay();
}

// Each ball appears as soon as the player's figure lands on it.
void AreaMenuMain_ScrollLevelController::AddHops(const std::vector<Object*>& balls) {
  constexpr float SECONDS_TO_APPEAR = 0.25f;
  for (Object* ball : balls)
    way.Append(avatarLevelItem->HopOnBall(Vec2(ball->Position()))).AppendCall(Do(ball, [ball] {
      ball->SetActive(true);
      Tweens::Kill(ball);
      ball->SetLocalScale(0);
      Tweens::Scale(ball, 1, SECONDS_TO_APPEAR).SetEase(eEase::OutBack);
      CoreGameSoundExt::PlayRising("hit1");
    }));
}

void AreaMenuMain_ScrollLevelController::PartClouds() {
  for (int i = ScrollLine->FirstVisible(); i <= ScrollLine->LastVisible(); i++) {
    auto* line = dynamic_cast<AreaMenuMain_LineView*>(ScrollLine->RowAt(i));
    const bool hasParted = line && line->PartVeil(avatarLevelItem->Level());
    if (hasParted) CoreGameSoundExt::PlaySound("Target_woosh");
  }
}

void AreaMenuMain_ScrollLevelController::SkipWay() {
  if (!way.Running() && !HasWayToShow()) return;
  way.Kill();
  avatarLevelItem->SetLevel(GameData::I->MaxLevelPlayed());
  RefreshCells();
}

Routine AreaMenuMain_ScrollLevelController::CRCallLater(Action<> onComplete) {
  co_await NextFrame();
  onComplete();
}

void AreaMenuMain_ScrollLevelController::Focus(int levelIndex) {
  constexpr float SECONDS = 0.3f;
  ScrollLevel->JumpTo(GetDataIndex(levelIndex), SCROLLER_OFFSET, GetCellOffsetValue(levelIndex), SECONDS, eEase::OutQuad);
}
void AreaMenuMain_ScrollLevelController::FocusMaxLevel() { Focus(GameData::I->MaxLevelPlayed()); }

LevelItem* AreaMenuMain_ScrollLevelController::GetLevelItem(int levelIndex) const {
  if (levelIndex < 0) return nullptr;
  auto* levels = dynamic_cast<AreaMenuMain_LevelView*>(ScrollLevel->RowAt(GetDataIndex(levelIndex)));
  return levels ? levels->GetItem(levelIndex) : nullptr;
}
LevelItem* AreaMenuMain_ScrollLevelController::GetMaxLevelPlayedItem() const { return GetLevelItem(GameData::I->MaxLevelPlayed()); }
LevelItem* AreaMenuMain_ScrollLevelController::GetMaxLevelFinishedItem() const {
  return GetLevelItem(GameData::I->MaxLevelPlayed() - 1);
}
