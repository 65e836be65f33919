// UIScreenScale.h: fits a canvas of constant pixel size, and single pieces of the interface, to screens that are longer or
// wider than 9:16. Sizes of screens are told by their long and short sides, so turning the screen changes nothing.
#pragma once
#include "engine/scene/Component.h"

class CanvasScaler;

class UIScreenScale : public Component {
  FIELDS(UIScreenScale)
  static inline float BaseScaleValue = 1;  // how much longer than 9:16 the screen is, within the bounds below

  Vec2 baseResolution = {1080, 1920};
  Vec2 scaleClamp = {1, 1.21875f};
  Ref<CanvasScaler> canvasScaler;  // that of this object when none

  void UpdateScale();
  void Awake() override;

  // Draws a piece smaller on long screens, as the canvas there is larger; or larger, when it stands in one that was drawn
  // smaller (`childInvert`). On wide screens it can take the width of the screen instead.
  static void FixBottomUIScale(Object* piece, bool childInvert, bool hasSetWidthWhenIpad);
  // By the size of the parent, or of the room for menus, against 1080 x 1920.
  static void ScaleUIToParentByHeight(Object* piece);
  static void ScaleUIToParentBySize(Object* piece);
  static void ScaleUIByScreenHeight(Object* piece);
  static void ScaleUIByScreenSize(Object* piece);
};

struct UpdateScaleUIInfor {
  FIELDS(UpdateScaleUIInfor)
  Ref<Object> updateScaleRect;
  bool hasSetWidthFollowIpad = true;
  bool childInvert = false;
};

// UpdateScaleUI: fits a list of pieces when it wakes.
class UpdateScaleUI : public Component {
  FIELDS(UpdateScaleUI)
  std::vector<UpdateScaleUIInfor> updateScaleUIInfors;
  void Awake() override;
};

// PanelGrowth: draws a panel, which is made for phones, larger on wider screens, as far as it and what stands out of it fit.
// Its size and scale stay what they are, so clips and layouts know nothing of it. Above a floor it moves up, and smaller where it must.
class PanelGrowth : public Component {
  FIELDS(PanelGrowth)
  static constexpr float MOST = 1.25f;
  void OnEnable() override { fitted = reach = {}; }
  void OnRectChange() override { fitted = reach = {}; }
  void LateUpdate() override;
  // So much of the room's lower edge is covered.
  void SetFloor(float height) {
    floor = height;
    fitted = reach = {};
  }

 private:
  Vec2 fitted;  // the room that it has been fitted to
  Vec2 reach;  // how far it is drawn. What has left it by the time the window changes doesn't count
  float floor = 0;
  float own = 0, placed = 0;  // its height in the room: as others set it, and as it is
};

// PageGrowth: the same for a page that fills its parent: it goes on filling it, with fewer and larger units. On screens wider
// than a tablet's it is a column in the middle.
class PageGrowth : public Component {
  FIELDS(PageGrowth)
  static constexpr float WIDEST = 1440;
  float most = PanelGrowth::MOST;  // less where its parts need the height

  void OnEnable() override { OnRectChange(); }  // its parent may have got its size while it was switched off
  void OnRectChange() override;
};
