/*
 * Serves as the source of two lists and keeps them scrolled as one: the level list leads, and its
 * position is passed on to the scenery. Rows count from the top and levels from the bottom, so
 * MakeRow and GetDataIndex convert between the two, each the other's inverse. Rows are drawn for
 * the level that avatarLevelItem holds, not for the saved progress, so that level has to be set
 * before rows are made or refreshed. After a redraw or a change of the visible rows an event goes
 * out, by which the player's picture finds its cell again.
 */
#include "menus/map/AreaMenuMain_ScrollLevelController.h"

#include "engine/lists/ScrollView.h"
#include "liveops/BaseDynamicEvent.h"
#include "menus/main/MainMenu.h"
#include "menus/map/AreaMenuMain_LevelView.h"
#include "menus/map/AreaMenuMain_LineView.h"
#include "menus/map/AvatarLevelItem.h"
#include "menus/map/WayToNextLevel.h"
#include "player/GameData.h"
#include "player/levels/LevelUnlockData.h"
#include "startup/GameManager.h"

FIELDS_OF(AreaMenuMain_ScrollLevelController, ScrollLine, ScrollLevel, PrefabLineView, PrefabLevelView, cellOffsetValue,
          avatarLevelItem)

// ---- The lists

// The scenery has one cell more, which lies below the first level.
int AreaMenuMain_ScrollLevelController::RowCount(ListView* list) { return list == ScrollLine ? TotalCell + 1 : TotalCell; }

// One size for every row of both lists: a scroll position then means the same place in each of
// them.
float AreaMenuMain_ScrollLevelController::RowSize(ListView*, int) { return AreaMenuMain_LevelView::Size; }

// Added this early because OnMarksChanged and UpdateUI use `way` without a null check.
void AreaMenuMain_ScrollLevelController::Awake() { way = object->Add<WayToNextLevel>(); }

void AreaMenuMain_ScrollLevelController::Start() {
  ScrollLine->Scroll()->SetEnabled(false);
  ScrollLevel->onScrolled.Add(ScrollLine.Get(), &ListView::SetScrollPosition);
  ScrollLevel->onRowShown.Add(this, &AreaMenuMain_ScrollLevelController::TellVisibility);
  ScrollLevel->onRowHidden.Add(this, &AreaMenuMain_ScrollLevelController::TellVisibility);
  // Makes up for the extra row of the scenery: 3338 rows and this padding are as long as its 3339
  // rows, so both lists share one scroll range.
  ScrollLevel->paddingAfter = AreaMenuMain_LevelView::Size;
  // MakeRow reads this level. With the initial -1, every level would be drawn as locked.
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
  // There are no rows until Start has set the source. A null item means that the player has
  // scrolled elsewhere, and the map stays there.
  if (ScrollLevel->RowCount() && GetMaxLevelPlayedItem()) JumpToNext();
}
// An event has laid something at a level, or taken it away.
void AreaMenuMain_ScrollLevelController::OnMarksChanged() {
  if (!way->IsRunning() && !way->IsDue()) ScrollLevel->RefreshVisible();
}
void AreaMenuMain_ScrollLevelController::OnChangeArea(eAreaMenu, eAreaMenu now) {
  if (now != eAreaMenu::Main) ScrollRect()->StopMovement();
}

ListRow* AreaMenuMain_ScrollLevelController::MakeRow(ListView* list, int index) {
  // Row 0 gives cell 3337 and row 3337 gives cell 0. The scenery's extra row 3338 gives -1, the
  // cell below the first level.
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
  // Level 7 lies in cell 7 / 3 = 2, which is row 3335. Levels beyond the last cell end up in row
  // 0.
  return std::max(TotalCell - 1 - levelIndex / AreaMenuMain_LevelView::LEVELS, 0);
}

RowSpot AreaMenuMain_ScrollLevelController::SpotOf(int levelIndex) const {
  // For level 7 the part is cellOffsetValue[1], so the point at 0.7 of row 3335 comes to 0.4 of
  // the view's height.
  return {.row = GetDataIndex(levelIndex), .rowPart = GetCellOffsetValue(levelIndex), .viewPart = SCROLLER_OFFSET};
}

void AreaMenuMain_ScrollLevelController::JumpToNext() {
  constexpr int LEVELS_AHEAD = 2;  // The player sees more of the levels to come than of those that are won.
  const int target = GameData::I->MaxLevelPlayed() + LEVELS_AHEAD;
  ScrollLevel->JumpTo(SpotOf(target));
}

// The player hasn't won the next level yet. Stars for it can only come from a wrong record, so they are taken away.
static void TakeWrongStars() {
  const int next = GameData::I->MaxLevelPlayed();
  if (LevelUnlockData::I->GetStar(next) > 0) LevelUnlockData::I->ResetLevel(next, true);
}

void AreaMenuMain_ScrollLevelController::UpdateUI() {
  const bool hasStarted = ScrollLevel->RowCount() > 0;
  // A call before Start has set the source does nothing; Start makes the call itself once the rows
  // exist.
  if (!hasStarted) return;
  TakeWrongStars();
  way->Stop();
  // If the way is about to be shown, the picture keeps its old level, and the rows below are still
  // drawn for it. Otherwise it takes the new level at once.
  const bool willShowWay = way->IsDue() && GameManager::I->showPopup;
  if (!willShowWay) avatarLevelItem->SetLevel(GameData::I->MaxLevelPlayed());
  JumpToNext();
  ScrollLine->SetScrollPosition(ScrollLevel->ScrollPosition());
  RefreshCells();
}

void AreaMenuMain_ScrollLevelController::RefreshCells() {
  ScrollLevel->RefreshVisible();
  ScrollLine->RefreshVisible();
  // The picture's new level may lie in a row that was in view already, so no row is shown or
  // hidden. This call makes the picture look for its cell all the same.
  TellVisibility();
}

void AreaMenuMain_ScrollLevelController::Focus(int levelIndex) {
  constexpr float SECONDS = 0.3f;
  ScrollLevel->JumpTo(SpotOf(levelIndex), SECONDS, eEase::OutQuad);
}
void AreaMenuMain_ScrollLevelController::FocusMaxLevel() { Focus(GameData::I->MaxLevelPlayed()); }

LevelItem* AreaMenuMain_ScrollLevelController::GetLevelItem(int levelIndex) const {
  // -1 / 3 is 0 in C++, so without this check -1 would lead to the row of the first levels.
  if (levelIndex < 0) return nullptr;
  auto* levels = dynamic_cast<AreaMenuMain_LevelView*>(ScrollLevel->RowAt(GetDataIndex(levelIndex)));
  return levels ? levels->GetItem(levelIndex) : nullptr;
}
LevelItem* AreaMenuMain_ScrollLevelController::GetMaxLevelPlayedItem() const { return GetLevelItem(GameData::I->MaxLevelPlayed()); }
LevelItem* AreaMenuMain_ScrollLevelController::GetMaxLevelFinishedItem() const {
  // Before the first win this asks for level -1 and gets null.
  return GetLevelItem(GameData::I->MaxLevelPlayed() - 1);
}
