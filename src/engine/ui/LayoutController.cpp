#include "engine/ui/LayoutController.h"

#include "engine/core/Engine.h"
#include "engine/scene/FrameCalls.h"

FIELDS_OF(LayoutController)

namespace {
constexpr int MOST_PASSES = 6;  // in a frame. What has not settled by then goes on in the next one.
std::vector<LayoutController*> controllers;  // all that run; none where one was switched off since the last pass
}  // namespace

void LayoutController::OnEnable() {
  arrangedSignature[0] = arrangedSignature[1] = 0;
  controllers.push_back(this);
}

void LayoutController::OnDisable() {
  std::replace(controllers.begin(), controllers.end(), this, static_cast<LayoutController*>(nullptr));
}

// One round through all controllers. A widget may call LayoutNow while it is measured or arranged, so passes may nest.
struct LayoutPass {
  LayoutPass() {
    const bool isOutermost = running == 0;
    if (isOutermost) SortByDepth();  // An inner pass must not move the controllers of the one around it.
    running++;
  }
  ~LayoutPass() { running--; }

  // Arranges the controllers below an object, or all (none). False if there was nothing to do.
  enum class eWhich : uint8_t { Changed, All };
  bool Run(const Object* top, eWhich which) {
    const size_t count = controllers.size();
    bool hasArranged = false;
    for (eAxis axis : {eAxis::Horizontal, eAxis::Vertical}) {
      const LayoutRound round;
      for (size_t i = count; i-- > 0;)
        if (IsDue(i, top) && controllers[i]->FitsContent()) hasArranged |= Arrange(i, axis, which);
      for (size_t i = 0; i < count; i++)
        if (IsDue(i, top) && !controllers[i]->FitsContent()) hasArranged |= Arrange(i, axis, which);
    }
    return hasArranged;
  }

 private:
  static inline int running = 0;

  // Parents come before children.
  static void SortByDepth() {
    std::erase(controllers, nullptr);
    for (LayoutController* controller : controllers) {
      controller->depth = 0;
      for (const Object* at = controller->object; at; at = at->Parent()) controller->depth++;
    }
    auto isHigher = [](const LayoutController* a, const LayoutController* b) { return a->depth < b->depth; };
    const bool isSorted = std::is_sorted(controllers.begin(), controllers.end(), isHigher);
    if (!isSorted) std::stable_sort(controllers.begin(), controllers.end(), isHigher);
  }

  static bool IsDue(size_t i, const Object* top) {
    const LayoutController* controller = controllers[i];
    return controller && !controller->object->Ending() && (!top || controller->object->IsChildOf(top));
  }

  // Never 0.
  static uint64_t SignatureOf(const LayoutController& controller, eAxis axis) { return controller.Signature(axis) | 1; }

  static bool Arrange(size_t i, eAxis axis, eWhich which) {
    LayoutController* controller = controllers[i];
    const bool hasChanged = SignatureOf(*controller, axis) != controller->arrangedSignature[size_t(axis)];
    if (!hasChanged && which == eWhich::Changed) return false;
    Guarded("a layout", [&] { controller->Arrange(axis); });
    const bool isStillThere = controllers[i];  // It may have switched itself off.
    if (!isStillThere) return false;
    controller->arrangedSignature[size_t(axis)] = SignatureOf(*controller, axis);
    return true;
  }
};

void LayoutNow(Object* top) {
  bool mayChangeMore = LayoutPass().Run(top, LayoutPass::eWhich::All);
  for (int pass = 1; pass < MOST_PASSES && mayChangeMore; pass++)
    mayChangeMore = LayoutPass().Run(top, LayoutPass::eWhich::Changed);
}

static void LayoutFrame() {
  for (int pass = 0; pass < MOST_PASSES; pass++) {
    if (!LayoutPass().Run(nullptr, LayoutPass::eWhich::Changed)) return;
    FrameCalls::RunRectChanges();  // Components that hear of their new size may change more.
  }
}
static Engine::Step layoutFrame(ePhase::Layout, &LayoutFrame);
