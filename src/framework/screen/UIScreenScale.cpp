/*
 * Works out scales from the size of the screen or of a parent. UpdateScale leaves its result in
 * the shared BaseScaleValue, which FixBottomUIScale reads, so the canvas must be scaled before the
 * pieces are. PanelGrowth measures its panel with ReachOf, lets FitPanel choose scale and height,
 * and applies both in LateUpdate; PageGrowth needs only its parent's size.
 */
#include "framework/screen/UIScreenScale.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "framework/menus/CanvasManager.h"
#include "framework/screen/ScreenShape.h"
#include "framework/ui/StaysAt.h"

FIELDS_OF(UIScreenScale, baseResolution, scaleClamp, Optional(canvasScaler))
FIELDS_OF(UpdateScaleUIInfor, updateScaleRect, hasSetWidthFollowIpad, childInvert)
FIELDS_OF(UpdateScaleUI, updateScaleUIInfors)
FIELDS_OF(PanelGrowth)
FIELDS_OF(PageGrowth, most)

namespace {
constexpr float LONG_SCREEN = 1.77f;  // Longer screens count as phones.
constexpr float WIDTH = 1080, HEIGHT = 1920, SHAPE = WIDTH / HEIGHT;

// Puts the longer side first.
Vec2 LongFirst(Vec2 size) { return {std::max(size.x, size.y), std::min(size.x, size.y)}; }
bool IsLong(Vec2 longFirst) { return longFirst.x / longFirst.y > LONG_SCREEN; }

void ScaleByHeight(Object* piece, Vec2 room) { piece->SetLocalScale(room.y / HEIGHT); }
void ScaleBySize(Object* piece, Vec2 room) {
  // A room of 1080 x 1440 has the shape 0.75, which gives 0.75 / 0.5625 = 1.33. A narrower one of
  // 1080 x 2400 goes by its height and gives 1.25.
  float shape = room.x / room.y;
  if (shape >= SHAPE) piece->SetLocalScale(shape / SHAPE);
  else ScaleByHeight(piece, room);
}
}  // namespace

void UIScreenScale::Awake() {
  if (!canvasScaler) canvasScaler = Get<CanvasScaler>();
  UpdateScale();
}

void UIScreenScale::UpdateScale() {
  if (!canvasScaler || canvasScaler->mode != eCanvasScale::ConstantPixelSize) return;
  Vec2 screen = LongFirst(SharedHelper::GetGameResolution()), base = LongFirst(baseResolution);
  if (IsLong(screen)) {
    // A screen of 1080 x 2160 gives 2 / 1.78 = 1.125. One of 1080 x 2400 would give 1.25 and is
    // held at 1.21875 by the default limits.
    BaseScaleValue = Clamp(screen.x / screen.y / (base.x / base.y), scaleClamp.x, scaleClamp.y);
    canvasScaler->scaleFactor = screen.y / base.y * BaseScaleValue;
  } else {
    BaseScaleValue = 1;
    // Shorter screens are fitted by their long side: 1536 x 2048 gives 2048 / 1920 = 1.07.
    canvasScaler->scaleFactor = screen.x / base.x;
  }
}

void UIScreenScale::FixBottomUIScale(Object* piece, bool childInvert, bool hasSetWidthWhenIpad) {
  const bool isPhone = IsLong(LongFirst(SharedHelper::GetGameResolution()));
  // The two factors cancel each other, so a child with `childInvert` inside a piece that was made
  // smaller regains its size.
  if (isPhone) piece->SetLocalScale(childInvert ? BaseScaleValue : 1 / BaseScaleValue);
  else if (hasSetWidthWhenIpad) piece->SetWidth(CanvasManager::UIRectTrans()->Size().x);
}

void UIScreenScale::ScaleUIToParentByHeight(Object* piece) { ScaleByHeight(piece, piece->Parent()->Size()); }
void UIScreenScale::ScaleUIToParentBySize(Object* piece) { ScaleBySize(piece, piece->Parent()->Size()); }
void UIScreenScale::ScaleUIByScreenHeight(Object* piece) { ScaleByHeight(piece, CanvasManager::UIRectTrans()->Size()); }
void UIScreenScale::ScaleUIByScreenSize(Object* piece) { ScaleBySize(piece, CanvasManager::UIRectTrans()->Size()); }

void UpdateScaleUI::Awake() {
  for (const UpdateScaleUIInfor& each : updateScaleUIInfors)
    if (each.updateScaleRect) UIScreenScale::FixBottomUIScale(each.updateScaleRect, each.childInvert, each.hasSetWidthFollowIpad);
}

// How far a part of the panel and everything in it are drawn above (x) and below (y) the panel's middle. `y` is the part's
// own height above the middle. Scales and colours don't count, because a clip that brings the part in may just have begun.
static Vec2 ReachOf(const Object* part, float y) {
  const Rect rect = part->LocalRect();
  // A part from -50 to 50 that stands 300 above the middle gives 350 above and -250 below. The
  // negative side loses against the other parts in the maximum. A part that draws nothing itself
  // counts as 0.
  Vec2 reach = part->Get<Graphic>() ? Vec2(y + rect.Top(), -y - rect.y) : Vec2();
  const bool isCutOff = part->Get<RectMask>() || part->Get<Mask>();
  // Nothing inside a mask is drawn beyond it, so the children can't reach further.
  if (isCutOff) return reach;
  for (const Object* child : part->Children()) {
    if (!child->ActiveSelf() || !child->HasRect() || child->Get<StaysAt>()) continue;
    const Vec2 ofChild = ReachOf(child, y + child->LocalPosition().y);
    reach = {std::max(reach.x, ofChild.x), std::max(reach.y, ofChild.y)};
  }
  return reach;
}

namespace {
struct PanelFit {
  float scale;
  float height;  // of its middle above that of the screen
};
}  // namespace

// `reach`: see ReachOf. `ownHeight`: where the panel stands by itself. `floor`: how much of the screen's lower edge is covered.
static PanelFit FitPanel(Vec2 reach, Vec2 screen, float ownHeight, float floor) {
  constexpr float MARGIN = 24, SMALLEST_MARGIN = 10;
  const float above = reach.x, below = reach.y;
  const float largestScale = std::min(screen.x / WIDTH, PanelGrowth::MOST);
  const float room = screen.y / 2 - MARGIN - std::abs(ownHeight);  // Tall panels stand a little higher than the middle.
  // On a screen of 1440 x 1920 the room is 936. A reach of 800 gives 1.17, and one of 600 is held
  // at 1.25. The lower limit of 1 means that a panel too tall for the room isn't made smaller
  // here.
  const float scale = largestScale > 1 ? Clamp(room / std::max(above, below), 1.0f, largestScale) : 1;
  if (floor <= 0) return {scale, ownHeight};

  // Here the scale may fall below 1. With a screen of 1080 x 1920, a floor of 200 and a reach of
  // 900 both ways it is 1700 / 1800 = 0.94. The lowest height is then 200 + 10 + 850 - 960 = 100,
  // which leaves 10 units free at either end.
  const float scaleAboveFloor = std::min(scale, (screen.y - floor - 2 * SMALLEST_MARGIN) / (above + below));
  const float lowestHeight = floor + SMALLEST_MARGIN + below * scaleAboveFloor - screen.y / 2;
  // The floor only ever lifts the panel; one that already stands high enough stays there.
  return {scaleAboveFloor, std::max(ownHeight, lowestHeight)};
}

void PanelGrowth::LateUpdate() {
  const Vec2 screen = object->Parent()->Size(), place = object->AnchoredPosition();
  // `placedHeight` is what was set here last, so another value means that a clip or other code has
  // moved the panel.
  const bool wasMovedByOthers = place.y != placedHeight;
  if (wasMovedByOthers) ownHeight = placedHeight = place.y;
  // Without a floor, a move alone doesn't cause a new fit: the panel stays where it was put and
  // keeps its scale.
  const bool isFitted = fitted == screen && !(wasMovedByOthers && floor > 0);
  fitted = screen;
  if (isFitted) return;
  if (wasMovedByOthers || reach == Vec2()) reach = ReachOf(object, 0);

  const PanelFit fit = FitPanel(reach, screen, ownHeight, floor);
  // Must be noted along with the move, or the next frame would take this move for one made by
  // others.
  placedHeight = fit.height;
  object->SetExtraScale(fit.scale);
  if (placedHeight != place.y) object->SetAnchoredPosition({place.x, placedHeight});
}

void PageGrowth::OnRectChange() {
  const Vec2 parent = object->Parent()->Size();
  const float scale = Clamp(parent.x / WIDTH, 1.0f, most);
  // A parent of 1600 x 1920 gives the scale 1.25 and a page of 1152 x 1536 units, drawn as 1440 x
  // 1920.
  const Vec2 size = Vec2(std::min(parent.x, WIDEST), parent.y) / scale;
  object->SetExtraScale(scale);
  // The size is set as a difference from the parent's, which is right only if the page's anchors
  // span the whole parent.
  object->SetSizeDelta(size - parent);
}
