// MainIslandScroller.h: the player's journey from far above: one island for each world, from the first one up. It always comes to
// rest at one of them.
#pragma once
#include "engine/ui/ListView.h"
#include "engine/ui/Pointer.h"
#include "framework/ui/BaseUIComp.h"
#include "gameplay/session/GameBackgroundConfig.h"
#include "menus/main/eAreaMenu.h"

class CanvasGroup;
class Image;
class Label;

// An island. One that is still locked tells on a tap when it opens.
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
  bool isActive = false;
  BackgroundConfig config;
};

class MainIslandScroller : public BaseUIComp, public IListSource, public IPotentialDrag {
  FIELDS(MainIslandScroller)
  static constexpr int LEAST_CELLS = 5;
  Ref<ListView> scroller;
  Ref<IslandUiController> islandTemplate;
  float safeDragOffset = 60;       // a shorter drag leads back
  float scrollerOffset = 0.4f, cellOffset = 0.3f, snapTime = 0.25f;
  eEase snapEase = eEase::OutQuad;

  void JumpTo(int dataIndex, bool isInstant);
  int GetCenteredObjectIndex() const;

  int RowCount(ListView*) override { return Cells(); }
  float RowSize(ListView*, int) override { return IslandUiController::size; }
  ListRow* MakeRow(ListView* list, int index) override;

  void OnEnable() override;
  void OnPotentialDrag(PointerEvent& event) override;
  void Update() override;

 private:
  static int Cells();
  static int LastIsland();
  void ComeToRest(float way);
  void OnScrolled(float position);
  Routine CRRestAfterWheel();
  bool isPointerDown = false, loaded = false;
  Vec2 startPos;
  int startIndex = 0;
  float restPosition = 0;  // of the list
  RoutineHandle wheel;
};
