// UIScreenScale.h: fits the interface to screens that are longer or wider than 9:16: the whole canvas (UIScreenScale),
// single pieces (UpdateScaleUI), panels (PanelGrowth) and pages (PageGrowth). Screens are measured by their long and their
// short side, so turning the device changes nothing.
#pragma once
#include "engine/scene/Component.h"

class CanvasScaler;

// UIScreenScale: sets the scale of a canvas of constant pixel size.
class UIScreenScale : public Component {
  FIELDS(UIScreenScale)
  static inline float BaseScaleValue = 1;  // how many times longer than 9:16 the screen is, within the limits of `scaleClamp`

  Vec2 baseResolution = {1080, 1920};
  Vec2 scaleClamp = {1, 1.21875f};
  Ref<CanvasScaler> canvasScaler;  // If the layout names none, that of this object is taken.

  void UpdateScale();
  void Awake() override;

  // On long screens the canvas is larger, so this draws the piece smaller. With `childInvert` it draws the piece larger, for
  // pieces within one that was made smaller. On wide screens the piece takes the width of the screen instead, if
  // `hasSetWidthWhenIpad` says so.
  static void FixBottomUIScale(Object* piece, bool childInvert, bool hasSetWidthWhenIpad);
  // Scale a piece as the parent, or the part of the screen for menus, is larger than 1080 x 1920.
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

// PanelGrowth: panels are made for phones. On wider screens this draws a panel larger, as far as the panel fits, together
// with all that stands out of it. The panel's own size and scale don't change, so clips and layouts needn't know of this. If
// something covers the lower edge of the screen (SetFloor), the panel moves up, and becomes smaller if it must.
class PanelGrowth : public Component {
  FIELDS(PanelGrowth)
  static constexpr float MOST = 1.25f;  // the largest scale
  void OnEnable() override { fitted = reach = {}; }
  void OnRectChange() override { fitted = reach = {}; }
  void LateUpdate() override;
  // So many units at the lower edge of the screen are covered, for example by a banner.
  void SetFloor(float height) {
    floor = height;
    fitted = reach = {};
  }

 private:
  Vec2 fitted;  // the size of the screen to which the panel is fitted; 0: fit it anew
  Vec2 reach;   // how far the panel is drawn above and below its middle; 0: measure it anew
  float floor = 0;
  float ownHeight = 0;     // where others have placed the panel, in the screen
  float placedHeight = 0;  // where it stands now
};

// PageGrowth: does the same for a page that fills its parent. The page still fills it, but consists of fewer and larger
// units. On screens that are wider than a tablet the page is a column in the middle.
class PageGrowth : public Component {
  FIELDS(PageGrowth)
  static constexpr float WIDEST = 1440;  // of the column, in units of the parent
  float most = PanelGrowth::MOST;        // the largest scale. Pages whose parts need the height set a smaller one.

  void OnEnable() override { OnRectChange(); }  // The parent may have changed its size while the page was switched off.
  void OnRectChange() override;
};
