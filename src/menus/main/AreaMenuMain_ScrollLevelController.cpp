#include "menus/main/AreaMenuMain_ScrollLevelController.h"

#include "engine/animation/Tween.h"
#include "engine/core/Text.h"
#include "engine/data/Layouts.h"
#include "engine/data/Resources.h"
#include "engine/input/Input.h"
#include "engine/render/Sprite.h"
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

// ---- The way, as make_map.py draws it

namespace {
constexpr float SWING = 235, TURN = 980;           // how far to a side, and how high until it comes back
constexpr float STEP = AreaMenuMain_LevelView::Size / AreaMenuMain_LevelView::LEVELS;
constexpr float LEVEL_RADIUS = 72, BALL = 50;      // what a level takes of the way, and a ball
constexpr float STARS = 16;                        // balls lie lower by this, since stars hang from the level above
constexpr int CELLS = 4;                           // of a world's picture

// At this height above the first level's cell.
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
    int level = start + int(i);
    item->SetLevelIndex(level);
    item->d = RollixController::I->DifficultyOf(level);
    int stars = LevelUnlockData::I->GetStar(level);
    bool isRewarded = LevelUnlockData::I->GetRewarded(level);
    if (level == GameData::I->MaxLevelPlayed() && stars > 0) {  // never finished: whatever it has is from a copy or an error
      LevelUnlockData::I->ResetLevel(level, true);
      stars = 0;
    }
    if (level <= next) item->SetUnlockedState(level < next ? stars : 0, isRewarded);
    else item->SetLockState(isRewarded);
    item->ShowAvatarRegion(level == next);
  }
  for (const Between& each : balls) each.ball->SetActive(start + each.item < next);
}

// The way swings to the other side from cell to cell.
void AreaMenuMain_LevelView::Place() {
  int side = startLevelIndex / LEVELS % 2;
  if (std::exchange(placedFor, side) == side) return;
  for (const Between& each : balls) Destroy(each.ball->object);
  balls.clear();
  float bottom = -Size / 2;
  for (int i = 0; i < LEVELS; i++) {
    int level = side * LEVELS + i;
    Vec2 from = LevelAt(level);
    levelList[size_t(i)]->object->SetAnchoredPosition({from.x, from.y - float(side) * Size + bottom});
    float length = (LevelAt(level + 1) - from).Length(), room = length - 2 * LEVEL_RADIUS;
    int count = std::max(int(room / BALL), 0);
    for (int k = 0; k < count; k++) {
      float part = 0.5f + (float(k) - float(count - 1) / 2) * BALL / length - STARS / length, height = from.y + part * STEP;
      Image* made = Instantiate(ball, ball->object->Parent());
      made->object->SetAnchoredPosition({WayAt(height), height - float(side) * Size + bottom});
      made->object->SetAsFirst();
      made->SetSprite(ballSprites[balls.size() % ballSprites.size()]);
      balls.push_back({made, i});
    }
  }
}

LevelItem* AreaMenuMain_LevelView::GetItem(int levelIndex) const {
  for (const Ref<LevelItem>& item : levelList)
    if (item->LevelIndex() == levelIndex) return item;
  return nullptr;
}

std::vector<Object*> AreaMenuMain_LevelView::BallsBehind(int levelIndex) const {
  std::vector<Object*> found;
  for (const Between& each : balls)
    if (startLevelIndex + each.item == levelIndex) found.push_back(each.ball->object);
  return found;
}

// ---- Worlds

static const std::string FIRST_WORLD = "Beach";

// "Beach1" is a beach. Worlds without a picture look like the first one.
static Res<Texture> WorldOf(int cellFromBottom, std::string& name) {
  name = NameOf(GameBackgroundConfig::I->GetMapStyleFromLevel(std::max(cellFromBottom, 0) * AreaMenuMain_LevelView::LEVELS + 1));
  while (!name.empty() && std::isdigit(static_cast<unsigned char>(name.back()))) name.pop_back();
  Res<Sprite> picture = Atlas::Find("MapWays/" + name);
  if (!picture) picture = Atlas::Find("MapWays/" + FIRST_WORLD);
  return picture->texture;
}

// It may lie a little below its picture, which begins with a cell.
static int FirstOfWorld(int cellFromBottom) {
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
  std::string name, above;
  world->texture = WorldOf(cell, name);
  world->part = {0, float((cell + CELLS) % CELLS) / CELLS, 1, 1.0f / CELLS};
  world->Get<WideScene>()->SetSide("MapWays/" + (Atlas::Find("MapWays/" + name) ? name : FIRST_WORLD) + "_Side");
  world->color = WorldLight::I->At(name, std::max(cell, 0) * AreaMenuMain_LevelView::LEVELS + 1);
  WorldOf(cell + 1, above);
  clouds->SetActive(name != above);
  firstAbove = name != above ? FirstOfWorld(cell + 1) : -1;
  ShowVeil(next < firstAbove);
  ShowLife(name);
}

// Where the way bends to the right, others live than where it bends to the left.
void AreaMenuMain_LineView::ShowLife(const std::string& worldName) {
  std::string kind = worldName + (cell % 2 == 0 ? "0" : "1");
  for (Object* each : life->Children()) each->SetActive(each->name == kind);
  if (life->Find(kind)) return;
  if (std::string file = "UI/MainMenu/Life/" + kind; Layouts::Exists(file)) Instantiate(Layouts::Load(file), life)->name = kind;
}

void AreaMenuMain_LineView::ShowVeil(bool shown) {
  veil->SetActive(shown);
  const std::vector<Object*>& parts = veil->Children();
  for (size_t i = 0; i < parts.size(); i++) {
    if (i == cloudPlaces.size()) cloudPlaces.push_back(parts[i]->AnchoredPosition());
    Tweens::Kill(parts[i]);
    parts[i]->SetAnchoredPosition(cloudPlaces[i]);
  }
}

bool AreaMenuMain_LineView::PartVeil(int level) {
  constexpr float AWAY = 1500, LARGEST = 800, SECONDS = 1.1f;
  if (level != firstAbove) return false;
  float away = std::max(AWAY, (object->Size().x + LARGEST) / 2);
  for (Object* cloud : veil->Children()) {
    float x = cloud->AnchoredPosition().x;
    Tweens::MoveAnchoredX(cloud, x + (x < 0 ? -away : away), SECONDS).SetEase(eEase::InSine);
  }
  return true;
}

// ---- The lists

static void Appear(Object* object) {
  object->SetActive(true);
  Tweens::Kill(object);
  object->SetLocalScale(0);
  Tweens::Scale(object, 1, 0.25f).SetEase(eEase::OutBack);
}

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
// In a window of another shape the player still sees where he stands, if he did before.
void AreaMenuMain_ScrollLevelController::OnRectChange() {
  if (ScrollLevel->RowCount() && GetMaxLevelPlayedItem()) JumpToNext();
}
void AreaMenuMain_ScrollLevelController::OnMarksChanged() {
  if (!IsShowingWay() && !HasWayToShow()) ScrollLevel->RefreshVisible();
}
void AreaMenuMain_ScrollLevelController::OnChangeArea(eAreaMenu, eAreaMenu now) {
  if (now != eAreaMenu::Main) ScrollRect()->StopMovement();
}

ListRow* AreaMenuMain_ScrollLevelController::MakeRow(ListView* list, int index) {
  int cell = TotalCell - 1 - index;  // from the bottom
  if (list == ScrollLevel) {
    auto* levels = list->Take<AreaMenuMain_LevelView>(PrefabLevelView);
    levels->UpdateUI(cell * AreaMenuMain_LevelView::LEVELS, avatarLevelItem->Level());
    return levels;
  }
  auto* line = list->Take<AreaMenuMain_LineView>(PrefabLineView);
  line->UpdateUI(cell, avatarLevelItem->Level());
  return line;
}

// ---- Moving

int AreaMenuMain_ScrollLevelController::GetDataIndex(int levelIndex) {
  return std::max(TotalCell - 1 - levelIndex / AreaMenuMain_LevelView::LEVELS, 0);
}

void AreaMenuMain_ScrollLevelController::JumpToNext() {
  int target = GameData::I->MaxLevelPlayed() + 2;
  ScrollLevel->JumpTo(GetDataIndex(target), SCROLLER_OFFSET, GetCellOffsetValue(target));
}

void AreaMenuMain_ScrollLevelController::UpdateUI(Action<> onComplete) {
  if (!ScrollLevel->RowCount()) return;
  way.Kill();
  int next = GameData::I->MaxLevelPlayed();
  if (!HasWayToShow() || !GameManager::I->showPopup) avatarLevelItem->SetLevel(next);
  JumpToNext();
  ScrollLine->SetScrollPosition(ScrollLevel->ScrollPosition());
  ScrollLevel->RefreshVisible();
  ScrollLine->RefreshVisible();
  TellVisibility();
  if (onComplete) StartRoutine(CRCallLater(std::move(onComplete)));
}

// ---- The way on from a won level

// Of more than one nobody wants to see each.
bool AreaMenuMain_ScrollLevelController::HasWayToShow() const {
  return GameData::I->MaxLevelPlayed() == avatarLevelItem->Level() + 1;
}

Routine AreaMenuMain_ScrollLevelController::CRShowWay() {
  constexpr float FIRST = 0.05f, STAR = 0.13f, LAST = 0.15f;
  int next = GameData::I->MaxLevelPlayed();
  Ref<LevelItem> won = GetLevelItem(next - 1), opened = GetLevelItem(next);
  if (!won || !opened) {
    SkipWay();
    co_return;
  }
  std::vector<Object*> balls =
      dynamic_cast<AreaMenuMain_LevelView*>(ScrollLevel->RowAt(GetDataIndex(next - 1)))->BallsBehind(next - 1);
  AvatarLevelItem* player = avatarLevelItem;
  player->SetLevel(next);  // from now on the map is drawn so
  player->object->SetParent(opened->object, true);
  won->ShowAvatarRegion(false);
  won->SetUnlockedState(0, true);

  way = Tweens::Sequence().SetTarget(this).AppendInterval(FIRST);
  for (int i = 0; i < LevelUnlockData::I->GetStar(next - 1); i++)
    way.AppendCall(Do(won, [won, i] { won->GainStar(i); })).AppendInterval(STAR);
  way.AppendCall(Do(this, [this] { PartClouds(); }));
  for (Object* ball : balls)
    way.Append(player->HopOnBall(Vec2(ball->Position()))).AppendCall(Do(ball, [ball] {
      Appear(ball);
      CoreGameSoundExt::PlayRising("hit1");
    }));
  way.Append(player->HopOnLevel()).AppendCall(Do(opened, [opened, player] {
    opened->Open();
    player->Stand(opened);
  }));
  way.AppendInterval(LAST);
  co_await Until([this] { return !way.Running() || Input::PointerDown(); });
  SkipWay();
}

void AreaMenuMain_ScrollLevelController::PartClouds() {
  for (int i = ScrollLine->FirstVisible(); i <= ScrollLine->LastVisible(); i++)
    if (auto* line = dynamic_cast<AreaMenuMain_LineView*>(ScrollLine->RowAt(i)); line && line->PartVeil(avatarLevelItem->Level()))
      CoreGameSoundExt::PlaySound("Target_woosh");
}

void AreaMenuMain_ScrollLevelController::SkipWay() {
  if (!way.Running() && !HasWayToShow()) return;
  way.Kill();
  avatarLevelItem->SetLevel(GameData::I->MaxLevelPlayed());
  ScrollLevel->RefreshVisible();
  ScrollLine->RefreshVisible();
  TellVisibility();
}

Routine AreaMenuMain_ScrollLevelController::CRCallLater(Action<> onComplete) {
  co_await NextFrame();
  onComplete();
}

void AreaMenuMain_ScrollLevelController::Focus(int levelIndex) {
  ScrollLevel->JumpTo(GetDataIndex(levelIndex), SCROLLER_OFFSET, GetCellOffsetValue(levelIndex), 0.3f, eEase::OutQuad);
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
