#include "engine/ui/Canvas.h"

#include "engine/core/Engine.h"
#include "engine/render/Camera.h"
#include "engine/ui/DrawInterface.h"

ENUM_NAMES(eCanvasScale)
FIELDS_OF(Canvas, Optional(camera), overrideSorting, receivesTouches)
FIELDS_OF(CanvasScaler, mode, referenceSize, match, scaleFactor)

namespace {
// Without a camera, a canvas has these measures.
constexpr Vec2 USUAL_SIZE = {1080, 1920};  // in units, and also in pixels
constexpr float WORLD_PER_UNIT = 0.01f;

std::vector<Canvas*> canvases;  // in the order in which they were switched on

// These are the moments after which a camera may have moved.
constexpr int BEFORE_OTHERS = -5, AFTER_OTHERS = 5;
Engine::Step followAtStart(ePhase::Input, &Canvas::FollowCameras, BEFORE_OTHERS);
Engine::Step followTweens(ePhase::Clips, &Canvas::FollowCameras, AFTER_OTHERS);
Engine::Step followRoutines(ePhase::Newcomers, &Canvas::FollowCameras, BEFORE_OTHERS);
Engine::Step followBeforeLayout(ePhase::Layout, &Canvas::FollowCameras, BEFORE_OTHERS);

// A canvas that sorts itself isn't drawn by those around it, but it disappears and fades with them.
bool IsHiddenAbove(const Object* object) {
  for (const Object* above = object->Parent(); above; above = above->Parent()) {
    auto* canvas = above->Get<Canvas>();
    if (canvas && !canvas->Enabled()) return true;
  }
  return false;
}
}  // namespace

void Canvas::Awake() { object->MakeRect(); }

void Canvas::OnEnable() {
  Renderer::OnEnable();
  canvases.push_back(this);
  FollowCameras();
}

void Canvas::OnDisable() {
  Renderer::OnDisable();
  std::erase(canvases, this);
}

Canvas* Canvas::Of(const Object* object) { return object ? object->GetInParents<Canvas>() : nullptr; }

Canvas* Canvas::Root() const {
  const Canvas* root = this;
  while (const Canvas* around = Of(root->object->Parent())) root = around;
  return const_cast<Canvas*>(root);
}

bool Canvas::IsRoot() const { return !Of(object->Parent()); }

Camera* Canvas::GetCamera() const {
  const Canvas* root = Root();
  return root->camera ? root->camera.Get() : Camera::Main();
}

Vec2 Canvas::PixelSize() const {
  const Camera* seenBy = GetCamera();
  return seenBy ? seenBy->PixelSize() : USUAL_SIZE;
}

float Canvas::ScaleFactor() const {
  auto* scaler = Root()->Get<CanvasScaler>();
  return scaler ? scaler->Factor(PixelSize()) : PixelSize().x / USUAL_SIZE.x;
}

Vec2 Canvas::RootSize() const { return PixelSize() / ScaleFactor(); }

Affine Canvas::RootWorld(float& z) const {
  const Camera* seenBy = GetCamera();
  z = 0;
  if (!seenBy) return {WORLD_PER_UNIT, 0, 0, WORLD_PER_UNIT, 0, 0};
  const Vec3 place = seenBy->object->Position();
  z = place.z;
  const float worldPerUnit = seenBy->WorldSize().y / RootSize().y;
  const Vec2 right = Direction(seenBy->object->Angle()) * worldPerUnit;
  return {right.x, right.y, -right.y, right.x, place.x, place.y};
}

void Canvas::FollowCameras() {
  for (Canvas* canvas : canvases) {
    if (canvas->IsRoot()) canvas->FollowCamera();
    else if (canvas->object->Layout().root) canvas->object->SetRoot(nullptr, nullptr);  // It was moved into another canvas.
  }
}

void Canvas::FollowCamera() {
  const Camera* seenBy = GetCamera();
  Object* source = seenBy ? seenBy->object : nullptr;
  const bool isPlacedByCamera = object->Layout().root && followedCamera.Get() == source;
  if (!isPlacedByCamera) {
    followedCamera = source;
    object->SetRoot(this, source);
  }
  if (!seenBy) return;
  const Seen now = {seenBy->WorldSize(), seenBy->PixelSize(), ScaleFactor()};
  if (now == seen) return;
  seen = now;
  object->MarkMoved();
}

void Canvas::Draw() {
  const bool isForOtherCamera = Camera::Drawing() && Camera::Drawing() != GetCamera();
  if (!SortsItself() || isForOtherCamera || IsHiddenAbove(object)) return;
  FollowCameras();
  DrawInterface(object, CanvasGroup::EffectOn(object->Parent()).alpha);
}

const std::vector<Canvas*>& Canvas::TopFirst() {
  static std::vector<Canvas*> topFirst;  // keeps its memory
  topFirst.clear();
  auto orderOf = [](const Canvas* canvas) { return std::pair(canvas->sortingLayer, canvas->sortingOrder); };
  for (size_t i = canvases.size(); i-- > 0;) {  // Of two with the same order, the one that was switched on last lies above.
    Canvas* canvas = canvases[i];
    if (!canvas->SortsItself() || IsHiddenAbove(canvas->object)) continue;
    auto firstBelow = std::ranges::find_if(topFirst, [&](const Canvas* other) { return orderOf(other) < orderOf(canvas); });
    topFirst.insert(firstBelow, canvas);
  }
  return topFirst;
}

float CanvasScaler::Factor(Vec2 pixels) const {
  if (mode == eCanvasScale::ConstantPixelSize) return std::max(scaleFactor, 0.001f);
  // A blend of logarithms, so that half the size and double the size are equally far.
  const float byWidth = std::log2(pixels.x / referenceSize.x), byHeight = std::log2(pixels.y / referenceSize.y);
  return std::exp2(Lerp(byWidth, byHeight, match));
}
