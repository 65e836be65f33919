// AreaMenuMain_LevelView.h: a cell of the home's map: three levels, from the bottom up, and balls on the way behind each level.
// The balls are shown as far as the player has come.
#pragma once
#include "engine/lists/ListView.h"

class Image;
class LevelItem;
class Sprite;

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
