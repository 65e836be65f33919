/*
 * Draws a tree of objects depth first, so that children cover their parent and a later sibling
 * covers an earlier one. For each object DrawTree asks FindEffects what its components do, draws
 * the object's own renderers, then opens mask and clip around its children. Alpha is handed down
 * as an argument, while masks and clips are state of Batch that lasts as long as their scope.
 */
#include "engine/ui/DrawInterface.h"

#include "engine/lists/FadingEdges.h"
#include "engine/render/Batch.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"

namespace {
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
    // A canvas with its own order is left out here with all below it, since its own Draw starts a
    // separate pass. In that pass it is the top, and must get through or it would never be drawn.
    const bool hasOwnOrder = canvas && component->Running() && canvas->overrideSorting && level != eTreeLevel::Top;
    if (isSwitchedOff || hasOwnOrder) effects.isDrawnHere = false;
    // A Canvas is a Renderer too. Without this skip it could become firstRenderer and serve as the
    // shape of a mask.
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
  // The tint that Pressable sets is multiplied in here and kept apart from the color, so the usual
  // look returns when the tint is reset.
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

// As long as this lives, things are seen only where the mask's graphic has pixels, or only around them.
class InMask {
 public:
  InMask(const Mask& mask, Renderer* shape) {
    Batch::BeginMask(mask.outside ? Batch::eMask::ShowsOutside : Batch::eMask::ShowsInside);
    shape->DrawIn(shape->color.WithAlpha(1));  // A faint graphic masks as well as any other: only its shape counts.
    Batch::EndMask();
  }
  ~InMask() { Batch::PopMask(); }
  // A copy would pop the same mask a second time.
  InMask(const InMask&) = delete;
};

Batch::SoftEdges EdgesOf(const RectMask& mask) {
  auto* edges = mask.object->Get<FadingEdges>();
  const FadingEdges::Fade fade = edges && edges->Running() ? edges->Now() : FadingEdges::Fade();
  return {fade.below, fade.above, mask.fadeBeside * mask.object->Scale().x};
}

void DrawTree(Object* object, float alpha, eTreeLevel level) {
  constexpr float INVISIBLE = 0.001f;
  if (!object->ActiveInTree() || object->Ending()) return;
  const Effects effects = FindEffects(object, level);
  if (!effects.isDrawnHere) return;
  // With 0.5 from above and 0.8 of its own, a group gives 0.4, or 0.8 if it ignores its parents.
  if (const CanvasGroup* group = effects.group) alpha = group->ignoreParentGroups ? group->alpha : alpha * group->alpha;
  if (alpha <= INVISIBLE) return;

  Renderer* shape = effects.firstRenderer;
  const bool isMasked = effects.mask && shape;
  const bool showsItself = shape && (!effects.mask || effects.mask->showGraphic);
  // Drawn before mask and clip begin, so these cut the children but not the object's own graphic.
  if (showsItself) DrawRenderers(object, alpha);
  // Locals end in reverse order, so declaring the mask first keeps the two properly nested.
  std::optional<InMask> mask;
  std::optional<Batch::Clip> clip;  // ends before the mask does
  if (isMasked) mask.emplace(*effects.mask, shape);
  if (effects.rectMask) clip.emplace(effects.rectMask->WorldRect(), EdgesOf(*effects.rectMask));
  for (Object* child : object->Children()) DrawTree(child, alpha, eTreeLevel::Below);
}
}  // namespace

void DrawInterface(Object* top, float alpha) { DrawTree(top, alpha, eTreeLevel::Top); }
