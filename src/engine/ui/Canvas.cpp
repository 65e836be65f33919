#include "engine/ui/Canvas.h"

#include "engine/core/Engine.h"
#include "engine/render/Batch.h"
#include "engine/render/Camera.h"
#include "engine/ui/FadingEdges.h"
#include "engine/ui/Graphic.h"

ENUM_NAMES(eCanvasScale)
FIELDS_OF(Canvas, Optional(camera), overrideSorting, receivesTouches)
FIELDS_OF(CanvasScaler, mode, referenceSize, match, scaleFactor)
FIELDS_OF(CanvasGroup, alpha, interactable, blocksTouches, ignoreParentGroups)
FIELDS_OF(RectMask, padding, fadeBeside)
FIELDS_OF(Mask, showGraphic, outside)

namespace {
std::vector<Canvas*> canvases;  // in the order in which they were switched on

// These are the moments after which a camera may have moved.
constexpr int BEFORE_OTHERS = -5, AFTER_OTHERS = 5;
Engine::Step followAtStart(ePhase::Input, &Canvas::FollowCameras, BEFORE_OTHERS);
Engine::Step followTweens(ePhase::Clips, &Canvas::FollowCameras, AFTER_OTHERS);
Engine::Step followRoutines(ePhase::Newcomers, &Canvas::FollowCameras, BEFORE_OTHERS);
Engine::Step followBeforeLayout(ePhase::Layout, &Canvas::FollowCameras, BEFORE_OTHERS);

// ---- Drawing a tree

// What the components of an object do to it and to all below it.
struct Effects {
  bool isDrawnHere = true;
  CanvasGroup* group = nullptr;
  RectMask* rectMask = nullptr;
  Mask* mask = nullptr;
  Renderer* firstRenderer = nullptr;
};

enum class eTreeLevel : uint8_t { Top, Below };

Effects FindEffects(const Object* object, eTreeLevel level) {
  Effects effects;
  for (Component* component : object->Components()) {
    auto* canvas = ComponentAs<Canvas>(component);
    const bool isSwitchedOff = canvas && !canvas->Enabled();
    const bool hasOwnOrder = canvas && component->Running() && canvas->overrideSorting && level != eTreeLevel::Top;
    if (isSwitchedOff || hasOwnOrder) effects.isDrawnHere = false;
    if (canvas || !component->Running()) continue;
    if (auto* renderer = ComponentAs<Renderer>(component)) {
      // The world draws renderers of objects without a rectangle.
      if (!effects.firstRenderer && object->HasRect()) effects.firstRenderer = renderer;
    } else if (auto* group = ComponentAs<CanvasGroup>(component)) {
      effects.group = group;
    } else if (auto* rectMask = ComponentAs<RectMask>(component)) {
      effects.rectMask = rectMask;
    } else if (auto* mask = ComponentAs<Mask>(component)) {
      effects.mask = mask;
    }
  }
  return effects;
}

void DrawWithAlpha(Renderer* renderer, float alpha) {
  Color shown = renderer->color;
  if (auto* graphic = ComponentAs<Graphic>(renderer)) shown = shown * graphic->stateTint;
  renderer->DrawIn(shown.WithAlpha(shown.a * alpha));
}

void DrawRenderers(const Object* object, float alpha) {
  for (size_t i = 0; i < object->Components().size(); i++) {  // Drawing may add components.
    Component* component = object->Components()[i];
    auto* renderer = component->Running() ? ComponentAs<Renderer>(component) : nullptr;
    if (renderer && !ComponentAs<Canvas>(component)) DrawWithAlpha(renderer, alpha);
  }
}

void BeginMask(const Mask& mask, Renderer* shape) {
  Batch::BeginMask(mask.outside ? Batch::eMask::ShowsOutside : Batch::eMask::ShowsInside);
  shape->DrawIn(shape->color.WithAlpha(1));  // A faint graphic masks as well as any other: only its shape counts.
  Batch::EndMask();
}

void BeginClip(const RectMask& mask) {
  auto* edges = mask.object->Get<FadingEdges>();
  const FadingEdges::Fade fade = edges && edges->Running() ? edges->Now() : FadingEdges::Fade();
  Batch::PushClip(mask.WorldRect(), {fade.below, fade.above, mask.fadeBeside * mask.object->Scale().x});
}

// `alpha` is that of all groups above.
void DrawTree(Object* object, float alpha, eTreeLevel level) {
  constexpr float INVISIBLE = 0.001f;
  if (!object->ActiveInTree() || object->Ending()) return;
  const Effects effects = FindEffects(object, level);
  if (!effects.isDrawnHere) return;
  if (const CanvasGroup* group = effects.group) alpha = group->ignoreParentGroups ? group->alpha : alpha * group->alpha;
  if (alpha <= INVISIBLE) return;

  Renderer* shape = effects.firstRenderer;
  const bool isMasked = effects.mask && shape;
  const bool showsItself = shape && (!effects.mask || effects.mask->showGraphic);
  if (showsItself) DrawRenderers(object, alpha);
  if (isMasked) BeginMask(*effects.mask, shape);
  if (effects.rectMask) BeginClip(*effects.rectMask);
  for (Object* child : object->Children()) DrawTree(child, alpha, eTreeLevel::Below);
  if (effects.rectMask) Batch::PopClip();
  if (isMasked) Batch::PopMask();
}

// A canvas that sorts itself isn't drawn by those around it, but it disappears and fades with them.
bool IsHiddenAbove(const Object* object) {
  for (const Object* above = object->Parent(); above; above = above->Parent()) {
    auto* canvas = above->Get<Canvas>();
    if (canvas && !canvas->Enabled()) return true;
  }
  return false;
}

float AlphaAbove(const Object* object) {
  float alpha = 1;
  for (const Object* above = object->Parent(); above; above = above->Parent()) {
    auto* group = above->Get<CanvasGroup>();
    if (!group) continue;
    alpha *= group->alpha;
    if (group->ignoreParentGroups) break;
  }
  return alpha;
}
}  // namespace

// ---- Canvas

void Canvas::Awake() {
  object->MakeRect();
  FollowCameras();
}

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
  return seenBy ? seenBy->PixelSize() : Vec2(1080, 1920);
}

float Canvas::ScaleFactor() const {
  constexpr float USUAL_WIDTH = 1080;  // in units
  auto* scaler = Root()->Get<CanvasScaler>();
  return scaler ? scaler->Factor(PixelSize()) : PixelSize().x / USUAL_WIDTH;
}

Vec2 Canvas::RootSize() const { return PixelSize() / ScaleFactor(); }

Affine Canvas::RootWorld(float& z) const {
  const Camera* seenBy = GetCamera();
  z = 0;
  if (!seenBy) return {0.01f, 0, 0, 0.01f, 0, 0};
  const Vec3 place = seenBy->object->Position();
  z = place.z;
  const float worldPerUnit = seenBy->WorldSize().y / RootSize().y;
  const Vec2 right = Direction(seenBy->object->Angle()) * worldPerUnit;
  return {right.x, right.y, -right.y, right.x, place.x, place.y};
}

void Canvas::FollowCameras() {
  for (Canvas* canvas : canvases)
    if (canvas->IsRoot()) canvas->FollowCamera();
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
  DrawTree(object, AlphaAbove(object), eTreeLevel::Top);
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

// ---- Groups and masks

bool CanvasGroup::IsInteractable(const Object* object) {
  for (; object; object = object->Parent()) {
    auto* group = object->Get<CanvasGroup>();
    if (group && !group->interactable) return false;
    if (group && group->ignoreParentGroups) return true;
  }
  return true;
}

Rect RectMask::WorldRect() const {
  Rect rect = object->LocalRect();
  rect.x += padding.x;
  rect.y += padding.y;
  rect.width = std::max(0.0f, rect.width - padding.x - padding.z);
  rect.height = std::max(0.0f, rect.height - padding.y - padding.w);
  return object->World().ApplyRect(rect);
}
