#include "engine/ui/LayoutSizes.h"

namespace {
struct KnownSizes {
  uint32_t round = 0;  // in which they were asked for
  LayoutSizes sizes;
};
std::vector<KnownSizes> knownSizes[2];  // for each axis, by the slots of objects
uint32_t roundNow = 0;  // 0: there is no LayoutRound
uint32_t lastRound = 0;

// Collects what the components of an object say: the answer of the highest priority, and the largest one of equal
// priorities.
struct BestAnswer {
  float value = -1;
  int priority = INT32_MIN;

  void Take(float answer, int answerPriority) {
    if (answer < 0 || answerPriority < priority) return;
    value = answerPriority > priority ? answer : std::max(value, answer);
    priority = answerPriority;
  }
};

// Logs the error that is being handled: once for each widget, not in every frame.
void ReportOnce(const Component* component) {
  static std::vector<Handle> reported;
  if (std::ranges::find(reported, component->GetHandle()) != reported.end()) return;
  reported.push_back(component->GetHandle());
  ReportError(("the measuring of \"" + component->object->Path() + "\"").c_str());
}

LayoutSizes AskComponents(const Object* object, eAxis axis) {
  BestAnswer min, preferred, flexible;
  for (Component* component : object->Components()) {
    auto* widget = component->Enabled() ? ComponentAs<ILayoutSize>(component) : nullptr;
    if (!widget) continue;
    try {
      const int priority = widget->LayoutPriority();
      min.Take(widget->MinSize(axis), priority);
      preferred.Take(widget->PreferredSize(axis), priority);
      flexible.Take(widget->FlexibleSize(axis), priority);
    } catch (...) {
      ReportOnce(component);
    }
  }
  LayoutSizes sizes;
  sizes.min = std::max(0.0f, min.value);
  sizes.preferred = std::max(sizes.min, preferred.value);
  sizes.flexible = std::max(0.0f, flexible.value);
  return sizes;
}
}  // namespace

LayoutRound::LayoutRound() : isOutermost(roundNow == 0) { roundNow = ++lastRound; }
LayoutRound::~LayoutRound() { roundNow = isOutermost ? 0 : ++lastRound; }

LayoutSizes LayoutSizes::Of(const Object* object, eAxis axis) {
  if (roundNow == 0) return AskComponents(object, axis);
  const size_t slot = object->GetHandle().slot;
  std::vector<KnownSizes>& known = knownSizes[size_t(axis)];
  if (known.size() <= slot) known.resize(RefTable::Slots().size());
  if (known[slot].round != roundNow) {
    const LayoutSizes sizes = AskComponents(object, axis);  // This asks the objects below, too, so `known` may grow.
    known[slot] = {roundNow, sizes};
  }
  return known[slot].sizes;
}
