// AreaMenuMain_ScrollLevelController.h: the home's map, the player's way through thousands of levels. Two lists scroll
// together: the scenery with the way in it (AreaMenuMain_LineView), and above it the levels and the balls between them
// (AreaMenuMain_LevelView).
//
// Each row of a list is a "cell" with three levels. Both lists begin at the top, with the last levels; only cells in view
// exist. Level indices count from 0 and from the bottom.
#pragma once
#include "config/LiveOpsEnums.h"
#include "engine/lists/ListView.h"
#include "framework/ui/BaseUIComp.h"
#include "menus/main/eAreaMenu.h"

class AreaMenuMain_LevelView;
class AreaMenuMain_LineView;
class AvatarLevelItem;
class LevelItem;
class ScrollView;
class WayToNextLevel;

class AreaMenuMain_ScrollLevelController : public BaseUIComp, public IListSource {
  FIELDS(AreaMenuMain_ScrollLevelController)
  static constexpr float SCROLLER_OFFSET = 0.4f;  // The map stops with a level at this part of the view, from its top.
  static constexpr int TotalCell = 3338;
  static inline constinit Event<ListView*> OnCellViewVisibilityChanged;

  Ref<ListView> ScrollLine, ScrollLevel;
  Ref<AreaMenuMain_LineView> PrefabLineView;
  Ref<AreaMenuMain_LevelView> PrefabLevelView;
  // For each of a cell's three levels: the part of the cell at which the map stops, if it scrolls to that level. 0 is the cell's
  // top, 1 its bottom.
  std::vector<float> cellOffsetValue = {1, 0.7f, 0.4f};
  Ref<AvatarLevelItem> avatarLevelItem;

  Ref<WayToNextLevel> way;

  // Jumps to the next level that the player has to win. If the player has just won a level, the map still looks as before,
  // until `way` has shown that.
  void UpdateUI();
  // Draws what is in view anew.
  void RefreshCells();

  // Scrolls to a level.
  void Focus(int levelIndex);
  void FocusMaxLevel();
  // The row of the lists in which this level lies.
  static int GetDataIndex(int levelIndex);
  float GetCellOffsetValue(int levelIndex) const { return cellOffsetValue.at(size_t(levelIndex) % cellOffsetValue.size()); }
  // Null if the level is out of sight.
  LevelItem* GetLevelItem(int levelIndex) const;
  LevelItem* GetMaxLevelPlayedItem() const;    // the next level that the player has to win
  LevelItem* GetMaxLevelFinishedItem() const;  // the last one that the player has won
  ScrollView* ScrollRect() const { return ScrollLevel->Scroll(); }

  int RowCount(ListView* list) override;
  float RowSize(ListView* list, int index) override;
  ListRow* MakeRow(ListView* list, int index) override;

  void Awake() override;
  void Start() override;
  void OnEnable() override;
  void OnRectChange() override;

 private:
  RowSpot SpotOf(int levelIndex) const;
  void OnMarksChanged();
  void OnChangeArea(eAreaMenu before, eAreaMenu now);
  void TellVisibility() { OnCellViewVisibilityChanged(ScrollLevel); }
  void JumpToNext();
};
