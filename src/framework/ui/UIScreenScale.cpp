#include "framework/ui/UIScreenScale.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "framework/ui/CanvasManager.h"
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

// How far something is drawn above or below the middle of the panel. Clips and pictures that bring it in may just have begun,
// so scales and colours don't count.
static float Reach(const Object* at, float y) {
  Rect rect = at->LocalRect();
  float reach = at->Get<Graphic>() ? std::max(y + rect.Top(), -y - rect.y) : 0;
  if (at->Get<RectMask>() || at->Get<Mask>()) return reach;
  for (const Object* child : at->Children())
    if (child->ActiveSelf() && child->HasRect()) reach = std::max(reach, Reach(child, y + child->LocalPosition().y));
  return reach;
}

void PanelGrowth::LateUpdate() {
  constexpr float MARGIN = 24;
  Vec2 room = object->Parent()->Size();
  if (std::exchange(fitted, room) == room) return;
  float most = std::min(room.x / WIDTH, MOST);
  float half = room.y / 2 - MARGIN - std::abs(object->AnchoredPosition().y);  // tall ones stand a little higher than the middle
  object->SetGive(most > 1 ? Clamp(half / Reach(object, 0), 1.0f, most) : 1);
}

void PageGrowth::OnRectChange() {
  Vec2 room = object->Parent()->Size();
  float growth = Clamp(room.x / WIDTH, 1.0f, most);
  object->SetGive(growth);
  object->SetSizeDelta(Vec2(std::min(room.x, WIDEST), room.y) / growth - room);
}
