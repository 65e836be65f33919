// PathToolSettings.h: what the designer has set for the map and for test plays: the grid, and the speed of all chains. The
// preferences keep it. It is a part of EditPathManager.
#pragma once
#include "engine/core/Ref.h"

class SpriteRenderer;

class PathToolSettings {
 public:
  Ref<SpriteRenderer> grid;

  static float gridSize();  // The width of the grid's cells, in units of the world.
  void SetgridSize(float size);
  static bool isShowGrid();  // While the map is edited.
  void SetisShowGrid(bool on);
  static float scaleSpeed();  // 1 is the usual speed of chains.
  static void SetscaleSpeed(float speed);

 protected:
  void MakeGrid();
  void ShowGrid(bool isMapEdited);
  static void ApplyScaleSpeed();  // Call this after each load of a level, which sets the speed back to the usual one.

 private:
  bool isMapEdited = false;
};
