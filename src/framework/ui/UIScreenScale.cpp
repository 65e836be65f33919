#include "framework/ui/UIScreenScale.h"

#include "engine/ui/Canvas.h"
#include "framework/ui/CanvasManager.h"
#include "framework/util/SharedHelper.h"

FIELDS_OF(UIScreenScale, baseResolution, scaleClamp, Optional(canvasScaler))
FIELDS_OF(UpdateScaleUIInfor, updateScaleRect, hasSetWidthFollowIpad, childInvert)
FIELDS_OF(UpdateScaleUI, updateScaleUIInfors)

namespace {
constexpr float LONG_SCREEN = 1.77f;  // above it a screen counts as a phone's
constexpr float HEIGHT = 1920, SHAPE = 1080.0f / 1920;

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
