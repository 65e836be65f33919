// StreakButtonPlayView.cpp: shows the powers that the next level begins with.
#include "liveops/streak/StreakButtonPlayView.h"

#include "liveops/streak/StreakManager.h"

// The number of crowns becomes a list of powers, and a power's picture is shown only if the list
// has it.
FIELDS_OF(StreakButtonPlayView, content, colorBallObject, boomerangObject, rocketBallObject)

void StreakButtonPlayView::UpdateUI(int count) {
  // The list is asked for by index: 2 crowns give index 1 and two powers, and 0 crowns give -1 and
  // an empty list.
  const std::vector<BoosterType> powers = StreakManager::I->GetListBoosters(count - 1);
  auto has = [&powers](BoosterType type) { return std::ranges::count(powers, type) > 0; };
  content->SetActive(!powers.empty());
  colorBallObject->SetActive(has(BoosterType::ColourBall));
  boomerangObject->SetActive(has(BoosterType::Boomerang));
  rocketBallObject->SetActive(has(BoosterType::RocketBall));
}
