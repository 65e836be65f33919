// HomeGift.cpp: puts all gifts that wait for the player together into one.
#include "menus/greeting/HomeGift.h"

#include "engine/core/Text.h"
#include "engine/data/Terms.h"
#include "menus/greeting/HomeStep.h"

// Merges the gifts of all due steps into a single one for one popup. HighestPriority only asks,
// while TakeAll calls each due step's `gift`, and both use the same test, in which a priority of 0
// or less means not due.
static bool IsGiftDue(const HomeStep& step) { return step.kind == eHomeKind::Gift && step.priority && step.priority() > 0; }

int HomeGift::HighestPriority() {
  int highest = 0;
  for (eHomeStep step : HomeStep::All()) {
    const HomeStep& handed = HomeStep::Of(step);
    if (IsGiftDue(handed)) highest = std::max(highest, handed.priority());
  }
  return highest;
}

HomeGift HomeGift::TakeAll() {
  HomeGift all;
  std::vector<std::string> names;
  for (eHomeStep step : HomeStep::All()) {
    const HomeStep& handed = HomeStep::Of(step);
    if (!IsGiftDue(handed)) continue;
    const HomeGift gift = handed.gift();
    if (gift.given.IsEmpty()) continue;
    // The first gift that isn't empty also lends its look, which stays if just one name is
    // collected.
    if (all.given.IsEmpty()) all = gift;
    else all.given.Add(gift.given);
    for (const std::string& name : gift.names) names.push_back(Terms::Get(name));
  }
  if (names.size() > 1) all.look = {.textInfo = Text::Join(names, ", "), .chestType = eChestType::Chest03};
  return all;
}
