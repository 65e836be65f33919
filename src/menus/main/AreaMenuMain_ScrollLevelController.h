// AreaMenuMain_ScrollLevelController.h: the home's map, the player's way through thousands of levels. Two lists scroll
// together: the scenery with the way in it (drawn by assets/Art/make_map.py), and above it the levels and the balls between
// them.
//
// Each row of a list is a "cell" with three levels. Both lists begin at the top, with the last levels; only cells in view
// exist. Level indices count from 0 and from the bottom.
#pragma once
#include "config/LiveOpsEnums.h"
#include "engine/ui/ListView.h"
#include "framework/ui/BaseUIComp.h"
#include "menus/main/eAreaMenu.h"

class AvatarLevelItem;
class Image;
class LevelItem;
class RawImage;
class ScrollView;
class Sprite;

// AreaMenuMain_LevelView: a cell of the upper list: three levels, from the bottom up, and balls on the way behind each
// level. The balls are shown as far as the player has come.
class AreaMenuMain_LevelView : public ListRow {
  FIELDS(AreaMenuMain_LevelView)
  static constexpr float Size = 490;
  static constexpr int LEVELS = 3;
  std::vector<Ref<LevelItem>> levelList;
  Ref<Image> ball;  // a template
  std::vector<Res<Sprite>> ballSprites;

  // `start` is the cell's lowest level, `next` the one at which the player stands.
  void UpdateUI(int start, int next);
  // Null if the level belongs to another cell.
  LevelItem* GetItem(int levelIndex) const;
  // The balls between this level and the next one.
  std::vector<Object*> BallsBehind(int levelIndex) const;
  void Refresh() override;

 private:
  struct BallOnWay {
    Ref<Image> ball;
    int item;  // The ball lies behind this level of `levelList`.
  };
  void Place();
  void PlaceBallsBehind(int item, int side);
  std::vector<BallOnWay> balls;
  int startLevelIndex = -1;
  int placedSide = -1;  // Levels and balls stand as in cells that bend to this side: 0 or 1. -1: they aren't placed yet.
};

// AreaMenuMain_LineView: a cell of the lower list: a part of the world's picture. Clouds lie where another world begins. A
// thicker veil of clouds hides the first levels of that world until the player gets there.
class AreaMenuMain_LineView : public ListRow {
  FIELDS(AreaMenuMain_LineView)
  Ref<RawImage> world;
  Ref<Object> clouds, veil;
  Ref<Object> life;  // animals and the like, from the folder UI/MainMenu/Life

  void UpdateUI(int cellFromBottom, int next);  // `next`: the level at which the player stands
  // The player arrives at this level. If the veil of this cell hides it, the veil parts. False if it doesn't.
  bool PartVeil(int level);
  void Refresh() override;

 private:
  void ShowVeil(bool shown);
  void ShowLife(const std::string& worldName);
  std::vector<Vec2> cloudPlaces;  // where the clouds of the veil lie until it parts
  int cell = 0;                   // from the bottom
  int firstAbove = -1;            // the first level of the world that begins above this cell; -1 if none begins there
};

// AreaMenuMain_ScrollLevelController: the map as a whole.
class AreaMenuMain_ScrollLevelController : public BaseUIComp, public IListSource {
  FIELDS(AreaMenuMain_ScrollLevelController)
  static constexpr float SCROLLER_OFFSET = 0.4f;  // The map stops with a level at this part of the view, from its top.
  static constexpr int TotalCell = 3338;
  static inline constinit Event<ListView*> OnCellViewVisibilityChanged;

  Ref<ListView> ScrollLine, ScrollLevel;
  Ref<AreaMenuMain_LineView> PrefabLineView;
  Ref<AreaMenuMain_LevelView> PrefabLevelView;
  // Where the three levels lie in their cell: 0 is its top, 1 its bottom.
  std::vector<float> cellOffsetValue = {1, 0.7f, 0.4f};
  Ref<AvatarLevelItem> avatarLevelItem;

  // Jumps to the next level that the player has to win. If the player has just won a level, the map still looks as before,
  // until CRShowWay.
  void UpdateUI(Action<> onComplete = {});

  // Has the player won a level since the map was last drawn? (If it was more than one, the map shows the result at once.)
  bool HasWayToShow() const;
  // The won level gets its stars, the player's figure hops from ball to ball to the next level, and that opens. A tap ends
  // the show.
  Routine CRShowWay();
  void SkipWay();
  bool IsShowingWay() const { return way.Running(); }
  // Has the show come so far that other things may begin to fly over the home?
  bool LeavesRoom() const;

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
  float RowSize(ListView*, int) override { return AreaMenuMain_LevelView::Size; }
  ListRow* MakeRow(ListView* list, int index) override;

  void Start() override;
  void OnEnable() override;
  void OnRectChange() override;

 private:
  void OnMarksChanged();
  void OnChangeArea(eAreaMenu before, eAreaMenu now);
  void TellVisibility() { OnCellViewVisibilityChanged(ScrollLevel); }
  Routine CRCallLater(Action<> onComplete);
  void PartClouds();
  void JumpToNext();
  void RefreshCells();
  void AddHops(const std::vector<Object*>& balls);
  Sequence way;  // the show of CRShowWay
};
