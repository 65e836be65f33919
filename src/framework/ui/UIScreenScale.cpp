/*
 * Fits the interface to the shape of the screen in two separate ways. UpdateScale sets the
 * canvas's factor and the shared BaseScaleValue, which FixBottomUIScale reads, so it has to run
 * before UpdateScaleUI wakes. PanelGrowth and PageGrowth compare their parent's size with 1080
 * units instead, and change only the extra scale.
 */
#include "framework/ui/UIScreenScale.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "framework/ui/CanvasManager.h"
#include "framework/ui/StaysAt.h"
#include "framework/util/SharedHelper.h"

FIELDS_OF(UIScreenScale, baseResolution, scaleClamp, Optional(canvasScaler))
FIELDS_OF(UpdateScaleUIInfor, updateScaleRect, hasSetWidthFollowIpad, childInvert)
FIELDS_OF(UpdateScaleUI, updateScaleUIInfors)
FIELDS_OF(PanelGrowth)
FIELDS_OF(PageGrowth, most)

namespace {
constexpr float LONG_SCREEN = 1.77f;  // above it a screen counts as a phone's
constexpr float WIDTH = 1080, HEIGHT = 1920, SHAPE = WIDTH / HEIGHT;

// x is the longer side.
Vec2 LongFirst(Vec2 size) { return {std::max(size.x, size.y), std::min(size.x, size.y)}; }
bool IsLong(Vec2 longFirst) { return longFirst.x / longFirst.y > LONG_SCREEN; }

void ScaleByHeight(Object* piece, Vec2 room) { piece->SetLocalScale(room.y / HEIGHT); }
// A room of 1080 x 1440 has the shape 0.75 and gives 0.75 / 0.5625 = 1.33. One of 1080 x 2400 is
// narrower than 9:16 and gives 2400 / 1920 = 1.25.
void ScaleBySize(Object* piece, Vec2 room) {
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
    // With the default fields, 1080 x 2400 is 1.25 times as long as 9:16, which is cut to 1.21875.
    // The short sides are equal, so that is the canvas's factor too.
    BaseScaleValue = Clamp(screen.x / screen.y / (base.x / base.y), scaleClamp.x, scaleClamp.y);
    canvasScaler->scaleFactor = screen.y / base.y * BaseScaleValue;
  } else {
    BaseScaleValue = 1;
    canvasScaler->scaleFactor = screen.x / base.x;
  }
}

void UIScreenScale::FixBottomUIScale(Object* piece, bool childInvert, bool hasSetWidthWhenIpad) {
  bool phone = IsLong(LongFirst(SharedHelper::GetGameResolution()));
  if (phone) piece->SetLocalScale(childInvert ? BaseScaleValue : 1 / BaseScaleValue);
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

// How far something is drawn above (x) and below (y) the middle of the panel. Clips and pictures that bring it in may just have begun,
// so scales and colours don't count.
static Vec2 Reach(const Object* at, float y) {
  // A graphic 200 high around its middle, standing 300 up, reaches 400 above and -200 below. The
  // maximum further down drops such negative values in favour of the parent's.
  Rect rect = at->LocalRect();
  Vec2 reach = at->Get<Graphic>() ? Vec2(y + rect.Top(), -y - rect.y) : Vec2();
  // What lies below a mask is cut off at its edges, so it can't reach further.
  if (at->Get<RectMask>() || at->Get<Mask>()) return reach;
  for (const Object* child : at->Children()) {
    if (!child->ActiveSelf() || !child->HasRect() || child->Get<StaysAt>()) continue;
    Vec2 further = Reach(child, y + child->LocalPosition().y);
    reach = {std::max(reach.x, further.x), std::max(reach.y, further.y)};
  }
  return reach;
}

void PanelGrowth::LateUpdate() {
  constexpr float MARGIN = 24, LEAST_MARGIN = 10;
  Vec2 room = object->Parent()->Size(), at = object->AnchoredPosition();
  // A height other than the one last set here comes from outside and becomes the panel's own.
  // Without this check the shift above a floor would be taken for its wanted place.
  bool isMoved = at.y != placed;
  if (isMoved) own = placed = at.y;
  // Runs on only after a change of room or a reset of `fitted`, or when the panel was moved while
  // there is a floor.
  if (std::exchange(fitted, room) == room && !(isMoved && floor > 0)) return;
  if (isMoved || reach == Vec2()) reach = Reach(object, 0);
  auto [above, below] = reach;
  float most = std::min(room.x / WIDTH, MOST);
  float half = room.y / 2 - MARGIN - std::abs(own);  // tall ones stand a little higher than the middle
  // In a room of 1440 x 1920, `most` is 1.25 and `half` is 936 for a centred panel. If it reaches
  // 800 to both sides, it grows by 1.17.
  float give = most > 1 ? Clamp(half / std::max(above, below), 1.0f, most) : 1;
  placed = own;
  if (floor > 0) {
    // In the same room a floor of 400 leaves 1500 for 1600, so the scale falls to 0.9375. The
    // panel then moves up to 400 + 10 + 750 - 960 = 200, with 10 units left at both ends.
    give = std::min(give, (room.y - floor - 2 * LEAST_MARGIN) / (above + below));
    placed = std::max(own, floor + LEAST_MARGIN + below * give - room.y / 2);
  }
  object->SetExtraScale(give);
  if (placed != at.y) object->SetAnchoredPosition({at.x, placed});
}

void PageGrowth::OnRectChange() {
  Vec2 room = object->Parent()->Size();
  float growth = Clamp(room.x / WIDTH, 1.0f, most);
  object->SetExtraScale(growth);
  // The size is divided by the growth so that the drawn page still fills its parent: 1350 x 1800
  // grows by 1.25 and is laid out as 1080 x 1440. The room is subtracted because a size delta
  // counts from the anchors' rectangle.
  object->SetSizeDelta(Vec2(std::min(room.x, WIDEST), room.y) / growth - room);
}
