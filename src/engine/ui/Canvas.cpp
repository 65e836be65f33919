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
std::vector<Canvas*> topFirst;  // those that are drawn by themselves and can be seen
// Whenever something may have moved a camera.
Engine::Step followAtStart(ePhase::Input, &Canvas::Follow, -5);
Engine::Step followTweens(ePhase::Clips, &Canvas::Follow, 5);
Engine::Step followRoutines(ePhase::Newcomers, &Canvas::Follow, -5);
Engine::Step followBeforeLayout(ePhase::Layout, &Canvas::Follow, -5);

void DrawOne(Renderer* renderer, float alpha) {
  Color own = renderer->color;
  if (auto* graphic = ComponentAs<Graphic>(renderer)) renderer->color = own * graphic->stateTint;
  renderer->color.a *= alpha;
  Guarded("drawing", [renderer] { renderer->Draw(); });
  renderer->color = own;
}

// Draws a tree in its order. Each level keeps its own alpha.
void DrawTree(Object* object, float alpha, bool top) {
  if (!object->ActiveInTree() || object->Ending()) return;
  CanvasGroup* group = nullptr;
  RectMask* rectMask = nullptr;
  Mask* mask = nullptr;
  Renderer* first = nullptr;
  for (Component* component : object->Components()) {
    auto* canvas = ComponentAs<Canvas>(component);
    if (canvas && !canvas->Enabled()) return;
    if (!component->Running()) continue;
    if (auto* renderer = ComponentAs<Renderer>(component)) {
      // Others on objects without a rectangle, and canvases with an order of their own, are drawn by the world.
      if (canvas && !top && canvas->overrideSorting) return;
      if (!canvas && !first && object->HasRect()) first = renderer;
    } else if (auto* foundGroup = ComponentAs<CanvasGroup>(component)) {
      group = foundGroup;
    } else if (auto* foundRect = ComponentAs<RectMask>(component)) {
      rectMask = foundRect;
    } else if (auto* foundMask = ComponentAs<Mask>(component)) {
      mask = foundMask;
    }
  }
  if (group) alpha = group->ignoreParentGroups ? group->alpha : alpha * group->alpha;
  if (alpha <= 0.001f) return;

  if (first && (!mask || mask->showGraphic))
    for (size_t i = 0; i < object->Components().size(); i++) {
      Component* component = object->Components()[i];
      auto* renderer = component->Running() ? ComponentAs<Renderer>(component) : nullptr;
      if (renderer && !ComponentAs<Canvas>(component)) DrawOne(renderer, alpha);
    }
  if (mask && first) {
    Batch::BeginMask(mask->outside, 0.5f);
    float faint = std::exchange(first->color.a, 1.0f);  // only its shape counts
    Guarded("drawing a mask", [first] { first->Draw(); });
    first->color.a = faint;
    Batch::EndMask();
  }
  if (rectMask) {
    auto* edges = object->Get<FadingEdges>();
    FadingEdges::Fade fade = edges && edges->Running() ? edges->Now() : FadingEdges::Fade();
    Batch::PushClip(rectMask->WorldRect(), fade.below, fade.above, rectMask->fadeBeside * object->Scale().x);
  }
  for (Object* child : object->Children()) DrawTree(child, alpha, false);
  if (rectMask) Batch::PopClip();
  if (mask && first) Batch::PopMask();
}

// Lifted out of a page that is switched off?
bool HiddenAbove(const Object* object) {
  for (const Object* at = object->Parent(); at; at = at->Parent())
    if (Canvas* canvas = at->Get<Canvas>(); canvas && !canvas->Enabled()) return true;
  return false;
}

float AlphaAbove(const Object* object) {
  float alpha = 1;
  for (const Object* at = object->Parent(); at; at = at->Parent())
    if (CanvasGroup* group = at->Get<CanvasGroup>()) {
      alpha *= group->alpha;
      if (group->ignoreParentGroups) break;
    }
  return alpha;
}
}  // namespace

// ---- Canvas

void Canvas::Awake() {
  object->MakeRect();
  Follow();
}

void Canvas::OnEnable() {
  Renderer::OnEnable();
  canvases.push_back(this);
  Follow();
}

void Canvas::OnDisable() {
  Renderer::OnDisable();
  std::erase(canvases, this);
}

Canvas* Canvas::Of(const Object* object) { return object ? object->GetInParents<Canvas>() : nullptr; }

Canvas* Canvas::Root() const {
  auto* root = const_cast<Canvas*>(this);
  while (Canvas* above = root->object->Parent() ? Of(root->object->Parent()) : nullptr) root = above;
  return root;
}

bool Canvas::IsRoot() const { return !object->Parent() || !Of(object->Parent()); }

Camera* Canvas::GetCamera() const {
  const Canvas* root = Root();
  return root->camera ? root->camera.Get() : Camera::Main();
}

Vec2 Canvas::PixelSize() const {
  Camera* seen = GetCamera();
  return seen ? seen->PixelSize() : Vec2(1080, 1920);
}

float Canvas::ScaleFactor() const {
  auto* scaler = Root()->Get<CanvasScaler>();
  return scaler ? scaler->Factor(PixelSize()) : PixelSize().x / 1080;
}

Vec2 Canvas::RootSize() const { return PixelSize() / ScaleFactor(); }

Affine Canvas::RootWorld(float& z) const {
  Camera* seen = GetCamera();
  z = 0;
  if (!seen) return {0.01f, 0, 0, 0.01f, 0, 0};
  Vec3 place = seen->object->Position();
  z = place.z;
  float unit = seen->WorldSize().y / RootSize().y;
  Vec2 right = Direction(seen->object->Angle()) * unit;
  return {right.x, right.y, -right.y, right.x, place.x, place.y};
}

void Canvas::Follow() {
  for (Canvas* canvas : canvases) {
    if (!canvas->IsRoot()) continue;
    Camera* seen = canvas->GetCamera();
    Object* source = seen ? seen->object : nullptr;
    if (!canvas->object->Layout().root || canvas->followed.Get() != source) {
      canvas->followed = source;
      canvas->object->SetRoot(canvas, source);
    }
    if (!seen) continue;
    Vec2 size = seen->WorldSize(), pixels = seen->PixelSize();
    float factor = canvas->ScaleFactor();
    if (size == canvas->seenSize && pixels == canvas->seenPixels && factor == canvas->seenFactor) continue;
    canvas->seenSize = size;
    canvas->seenPixels = pixels;
    canvas->seenFactor = factor;
    canvas->object->MarkMoved();
  }
}

void Canvas::Draw() {
  if (!SortsItself() || (Camera::Drawing() && Camera::Drawing() != GetCamera())) return;
  if (HiddenAbove(object)) return;
  Follow();
  DrawTree(object, AlphaAbove(object), true);
}

const std::vector<Canvas*>& Canvas::TopFirst() {
  topFirst.clear();
  for (size_t i = canvases.size(); i-- > 0;) {
    Canvas* canvas = canvases[i];
    if (!canvas->SortsItself() || HiddenAbove(canvas->object)) continue;
    auto below = std::find_if(topFirst.begin(), topFirst.end(), [canvas](const Canvas* other) {
      return std::pair(other->sortingLayer, other->sortingOrder) < std::pair(canvas->sortingLayer, canvas->sortingOrder);
    });
    topFirst.insert(below, canvas);
  }
  return topFirst;
}

float CanvasScaler::Factor(Vec2 pixels) const {
  if (mode == eCanvasScale::ConstantPixelSize) return std::max(scaleFactor, 0.001f);
  // Between the two in powers of two, so that half and double size are equally far.
  float width = std::log2(pixels.x / referenceSize.x), height = std::log2(pixels.y / referenceSize.y);
  return std::exp2(Lerp(width, height, match));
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
