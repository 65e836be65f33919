// AreaMenuMain_LineView.h: the scenery behind a cell of the home's map: a part of the world's picture. Clouds lie where another
// world begins. A thicker veil of clouds hides the first levels of that world until the player gets there.
#pragma once
#include "engine/lists/ListView.h"

class RawImage;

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
