// AreaMenuMain_ScrollLevelController.h: the player's way through thousands of levels. Two lists scroll together: the scenery with
// the way in it (assets/Art/make_map.py), and the levels upon it. Both begin at the top, with the last levels; only what is in
// view exists.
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

// Three levels, from the bottom up, and the balls that lie where the player has been.
class AreaMenuMain_LevelView : public ListRow {
  FIELDS(AreaMenuMain_LevelView)
  static constexpr float Size = 490;
  static constexpr int LEVELS = 3;
  std::vector<Ref<LevelItem>> levelList;
  Ref<Image> ball;                         // template
  std::vector<Res<Sprite>> ballSprites;

  void UpdateUI(int start, int next);  // `next`: where the player stands
  LevelItem* GetItem(int levelIndex) const;
  std::vector<Object*> BallsBehind(int levelIndex) const;
  void Refresh() override;

 private:
  struct Between {
    Ref<Image> ball;
    int item;
  };  // lies behind this level
  void Place();
  std::vector<Between> balls;
  int startLevelIndex = -1, placedFor = -1;
};

// The world behind them. Clouds lie where another world begins, and all over its first levels
// until the player gets there.
class AreaMenuMain_LineView : public ListRow {
  FIELDS(AreaMenuMain_LineView)
  Ref<RawImage> world;
  Ref<Object> clouds, veil;
  Ref<Object> life;           // who lives here, from the folder UI/MainMenu/Life

  void UpdateUI(int cellFromBottom, int next);  // `next`: where the player stands
  // He gets to this level: are there clouds that part for him?
  bool PartVeil(int level);
  void Refresh() override;

 private:
  void ShowVeil(bool shown);
  void ShowLife(const std::string& worldName);
  std::vector<Vec2> cloudPlaces;  // of the veil
  int cell = 0;
  int firstAbove = -1;            // the first level of the world that begins above this cell; -1: none does
};

class AreaMenuMain_ScrollLevelController : public BaseUIComp, public IListSource {
  FIELDS(AreaMenuMain_ScrollLevelController)
  static constexpr float SCROLLER_OFFSET = 0.4f;  // of the view, from its top
  static constexpr int TotalCell = 3338;
  static inline constinit Event<ListView*> OnCellViewVisibilityChanged;

  Ref<ListView> ScrollLine, ScrollLevel;
  Ref<AreaMenuMain_LineView> PrefabLineView;
  Ref<AreaMenuMain_LevelView> PrefabLevelView;
  std::vector<float> cellOffsetValue = {1, 0.7f, 0.4f};  // where a level lies in its cell, from its top
  Ref<AvatarLevelItem> avatarLevelItem;

  // Stands at the next level, at once. A level won since then still looks as before, until the home shows the way on from it.
  void UpdateUI(Action<> onComplete = {});
  bool HasWayToShow() const;
  // Its stars come, the player hops on, and the next level opens. A tap ends it.
  Routine CRShowWay();
  void SkipWay();
  bool IsShowingWay() const { return way.Running(); }
  bool LeavesRoom() const { return !way.Running() || way.Progress() > 0.6f; }  // for what else is new at home
  void Focus(int levelIndex);
  void FocusMaxLevel();
  static int GetDataIndex(int levelIndex);
  float GetCellOffsetValue(int levelIndex) const { return cellOffsetValue.at(size_t(levelIndex) % cellOffsetValue.size()); }
  LevelItem* GetLevelItem(int levelIndex) const;  // none when it is out of sight
  LevelItem* GetMaxLevelPlayedItem() const;
  LevelItem* GetMaxLevelFinishedItem() const;
  ScrollView* ScrollRect() const { return ScrollLevel->Scroll(); }

  // The scenery goes on below the first level.
  int RowCount(ListView* list) override { return TotalCell + (list == ScrollLine); }
  float RowSize(ListView*, int) override { return AreaMenuMain_LevelView::Size; }
  ListRow* MakeRow(ListView* list, int index) override;

  void Start() override;
  void OnEnable() override;
  void OnRectChange() override;

 private:
  void OnMarksChanged();  // something else lies at the levels
  void OnChangeArea(eAreaMenu before, eAreaMenu now);
  void TellVisibility() { OnCellViewVisibilityChanged(ScrollLevel); }
  Routine CRCallLater(Action<> onComplete);
  void PartClouds();
  void JumpToNext();
  Sequence way;  // the show of it
};
