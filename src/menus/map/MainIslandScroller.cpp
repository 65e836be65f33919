#include "menus/map/MainIslandScroller.h"

#include "engine/input/Input.h"
#include "engine/lists/ScrollView.h"
#include "engine/tweens/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "level/effects/WorldLight.h"
#include "player/GameData.h"

FIELDS_OF(IslandUiController, groupInfoLocked, imgIsland, imgLock, levels, txtParamLevel, colorLocked)
FIELDS_OF(MainIslandScroller, scroller, islandTemplate, safeDragOffset, scrollerOffset, cellOffset, snapTime, snapEase)

// ---- An island

void IslandUiController::SetUI(const BackgroundConfig& island) {
  config = island;
  isActive = config.IsUnlocked(GameData::I->MaxLevelPlayed() + 1);
  const bool isSky = !config.Sprite;  // the cell above the last island
  imgIsland->SetActive(!isSky);
  imgIsland->SetSprite(config.Sprite);
  if (!isActive) imgIsland->SetColor(colorLocked);
  else if (!isSky) imgIsland->SetColor(WorldLight::I->At(config.Sprite->name, config.LevelRange.x));
  levels->SetText(std::to_string(config.LevelRange.x) + " – " + std::to_string(config.LevelRange.y));
  levels->object->Parent()->SetActive(!isSky);
  imgLock->SetActive(!isActive);
  groupInfoLocked->alpha = 0;
  txtParamLevel->SetTerm("IslandLocked_Name", {{"ValueLevel", std::to_string(config.LevelRange.x - 1)}});
}

void IslandUiController::OnPointerClick(PointerEvent&) {
  if (isActive) return;
  Tweens::Kill(groupInfoLocked.Get());
  constexpr float READING_SECONDS = 3, FADING_SECONDS = 0.5f;
  groupInfoLocked->alpha = 1;
  Tweens::Fade(groupInfoLocked, 0, FADING_SECONDS).SetDelay(READING_SECONDS);
}

// ---- All of them

static const std::vector<BackgroundConfig>& Islands() { return GameBackgroundConfig::I->listMainUI; }

// One cell more than there are islands: above the last one there is only sky.
int MainIslandScroller::Cells() { return std::max(int(Islands().size()) + 1, LEAST_CELLS); }
// The first island lies at the bottom, but the list counts its rows from the top. This turns one into the other, both ways.
int MainIslandScroller::Mirrored(int index) { return Cells() - 1 - index; }
int MainIslandScroller::LastIsland() { return int(Islands().size()) - 1; }

void MainIslandScroller::OnEnable() {
  isPointerDown = false;
  Listen(scroller->onScrolled, &MainIslandScroller::OnScrolled);
  if (Islands().empty()) return;
  if (isLoaded) scroller->RefreshVisible();
  else scroller->SetSource(this);
  isLoaded = true;
  const int islandOfPlayer = GameBackgroundConfig::I->GetBackgroundIndexFromLevel(GameData::I->MaxLevelPlayed() + 1);
  JumpTo(std::min(islandOfPlayer, LastIsland()), true);
}

ListRow* MainIslandScroller::MakeRow(ListView* list, int index) {
  auto* row = list->Take<IslandUiController>(islandTemplate);
  const size_t island = size_t(Mirrored(index));
  row->SetUI(island < Islands().size() ? Islands()[island] : BackgroundConfig());
  return row;
}

int MainIslandScroller::GetCenteredObjectIndex() const {
  const int row = scroller->IndexAt(scroller->ScrollPosition() + scroller->ViewSize() * scrollerOffset);
  return Mirrored(std::max(row, 0));
}

void MainIslandScroller::JumpTo(int dataIndex, bool isInstant) {
  startIndex = dataIndex;
  const RowSpot spot = {.row = Mirrored(dataIndex), .rowPart = cellOffset, .viewPart = scrollerOffset};
  scroller->JumpTo(spot, isInstant ? 0 : snapTime, snapEase, Do(this, [this] { restPosition = scroller->ScrollPosition(); }));
}

// Called for a finger that comes down on the list itself, not on something that lies over it.
void MainIslandScroller::OnPotentialDrag(PointerEvent& event) {
  const bool isFirstFinger = event.id == 0;
  if (!isFirstFinger) return;
  isPointerDown = true;
  startPos = event.position;
  startIndex = GetCenteredObjectIndex();
}

void MainIslandScroller::Update() {
  if (!isPointerDown || !Input::PointerUp()) return;
  isPointerDown = false;
  ComeToRest((Input::PointerPosition().y - startPos.y) / Canvas::Of(object)->ScaleFactor());
}

void MainIslandScroller::OnScrolled(float position) {
  wheel.Stop();
  const bool isByWheel = !isPointerDown && !scroller->Jumping() && position != restPosition;
  if (isByWheel) wheel = StartRoutine(CRRestAfterWheel());
}
Routine MainIslandScroller::CRRestAfterWheel() {
  constexpr double STILL_SECONDS = 0.15;
  co_await RealSeconds(STILL_SECONDS);
  if (!isPointerDown) ComeToRest(scroller->ScrollPosition() - restPosition);
}

// After a long enough drag, or turn of the wheel, the list rests at another island than before: at the next one at least.
void MainIslandScroller::ComeToRest(float way) {
  if (Islands().empty()) return;
  int target = startIndex;
  const bool isMeant = std::abs(way) >= safeDragOffset;
  if (isMeant) target = GetCenteredObjectIndex();
  if (isMeant && target == startIndex) target += way > 0 ? -1 : 1;
  JumpTo(std::clamp(target, 0, LastIsland()), false);
}
