// HomeStep.cpp: keeps the steps that features have handed in.
#include "menus/greeting/HomeStep.h"

#include <cassert>

#include "menus/home/Home.h"

// Keeps one slot for each step in a static table, indexed by the step's enum value: Home::SetStep
// fills a slot, and Of reads it.
ENUM_NAMES(eHomeStep)

static constinit HomeStep handedIn[size_t(eHomeStep::Count)];

void Home::SetStep(eHomeStep step, const HomeStep& handed) {
  assert(step < eHomeStep::Count);
  // Stores a copy, so the caller may pass a temporary. Handing in the same step again replaces the
  // first.
  handedIn[size_t(step)] = handed;
}

const HomeStep& HomeStep::Of(eHomeStep step) {
  assert(step < eHomeStep::Count && "Count stands for no step");
  return handedIn[size_t(step)];
}

const std::vector<eHomeStep>& HomeStep::All() {
  static const std::vector<eHomeStep> all = [] {
    std::vector<eHomeStep> steps;
    for (int i = 0; i < int(eHomeStep::Count); i++) steps.push_back(eHomeStep(i));
    return steps;
  }();
  return all;
}
