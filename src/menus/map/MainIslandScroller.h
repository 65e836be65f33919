// MainIslandScroller.h: the view of all worlds, which the home opens above its map: a list of islands, one for each world,
// from the first one at the bottom up. It always comes to rest at an island.
#pragma once
#include "engine/input/Pointer.h"
#include "engine/lists/ListView.h"
#include "framework/ui/BaseUIComp.h"
#include "level/config/GameBackgroundConfig.h"
#include "menus/main/eAreaMenu.h"

class CanvasGroup;
class Image;
class Label;

// IslandUiController: an island. If it is still locked, a tap tells which level opens it.
class IslandUiController : public ListRow, public IPointerClick {
  FIELDS(IslandUiController)
  Ref<CanvasGroup> groupInfoLocked;
  Ref<Image> imgIsland;
  Ref<Object> imgLock;
  Ref<Label> txtParamLevel, levels;
  Color colorLocked = Color::Hex(0x8f96c0);
  static constexpr float size = 760;

  void SetUI(const BackgroundConfig& island);
  void Refresh() override { SetUI(config); }
  void OnPointerClick(PointerEvent& event) override;

 private:
  bool isActive = false;    // The player has reached this world.
  BackgroundConfig config;  // the world
};

class MainIslandScroller : public BaseUIComp, public IListSource, public IPotentialDrag {
  FIELDS(MainIslandScroller)
  static constexpr int LEAST_CELLS = 5;  // so that a short list fills the screen, too
  Ref<ListView> scroller;
  Ref<IslandUiController> islandTemplate;
  float safeDragOffset = 60;    // After a shorter drag, in units, the list returns to the same island.
  float scrollerOffset = 0.4f;  // The list rests with an island at this part of the view, from its top,
  float cellOffset = 0.3f;      // measured at this part of the island.
  float snapTime = 0.25f;       // seconds
  eEase snapEase = eEase::OutQuad;

  void JumpTo(int dataIndex, bool isInstant);
  int GetCenteredObjectIndex() const;  // the island that is nearest to the place of rest

  int RowCount(ListView*) override { return Cells(); }
  float RowSize(ListView*, int) override { return IslandUiController::size; }
  ListRow* MakeRow(ListView* list, int index) override;

  void OnEnable() override;
  void OnPotentialDrag(PointerEvent& event) override;
  void Update() override;

 private:
  static int Cells();
  static int LastIsland();
  static int Mirrored(int index);
  // `way`: how far the player has moved the list, in units.
  void ComeToRest(float way);
  void OnScrolled(float position);
  Routine CRRestAfterWheel();
  bool isLoaded = false;
  bool isPointerDown = false;
  Vec2 startPos;           // where the finger came down
  int startIndex = 0;      // the island at which the list rested
  float restPosition = 0;  // how far the list was scrolled then
  RoutineHandle wheel;     // waits until the mouse wheel stands still
};
