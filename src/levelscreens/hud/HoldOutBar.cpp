// HoldOutBar.cpp: places the marks, and moves the figure.
#include "levelscreens/hud/HoldOutBar.h"

#include "config/GlobalTexts.h"
#include "engine/pictures/Sprite.h"
#include "engine/ui/Label.h"

// Shows the time of a level as a bar that fills, with a figure and marks along it.
// ResetUITargetLiving has to come first: it stores the length and the marks from LivingNodes,
// which ShowTime then compares with the seconds that have passed.
FIELDS_OF(HoldOutBar, avatar, holeOn, livingWinEffectObject, LivingProgress, targetLivingNodes, targetLivingTimes,
          livingNodeActiveSprite, livingNodeDeactiveSprite)

bool HoldOutBar::IsShown() const { return object->ActiveSelf(); }
void HoldOutBar::Hide() { SetActive(false); }

void HoldOutBar::ResetUITargetLiving(int seconds) {
  SetActive(true);
  // At least 1, as positions and progress are divided by it.
  length = std::max(seconds, 1);
  marks = LivingNodes(length, int(targetLivingNodes.size()));
  holeOn->SetActive(false);
  livingWinEffectObject->SetActive(false);
  const float barWidth = LivingProgress->object->Size().x;
  for (size_t i = 0; i < marks.size(); i++) {
    Object* node = targetLivingNodes[i]->object;
    node->SetAnchoredPosition({barWidth * float(marks[i]) / float(length), node->AnchoredPosition().y});
    targetLivingTimes.at(i)->SetText(std::to_string(marks[i]) + GlobalTexts::GetSecondLocalizeWord());
  }
}

void HoldOutBar::ShowTime(float remainingSeconds) {
  constexpr float LAST_SECONDS = 10;
  // With a length of 90 and 60 seconds remaining, 30 have passed: the bar is a third full, and a
  // mark at 30 is lit.
  const float passedSeconds = float(length) - remainingSeconds;
  const float progress = Clamp01(passedSeconds / float(length));
  LivingProgress->SetFill(progress);
  avatar->SetAnchoredPosition({LivingProgress->object->Size().x * progress, avatar->AnchoredPosition().y});
  for (size_t i = 0; i < marks.size(); i++) {
    const bool isReached = passedSeconds >= float(marks[i]);
    targetLivingNodes[i]->SetSprite(isReached ? livingNodeActiveSprite : livingNodeDeactiveSprite);
  }
  if (remainingSeconds < LAST_SECONDS && !holeOn->ActiveSelf()) holeOn->SetActive(true);
}

void HoldOutBar::Celebrate() { livingWinEffectObject->SetActive(IsShown()); }

// ---- The marks

std::vector<int> HoldOutBar::LivingNodes(int seconds, int count) {
  std::vector<int> marks;
  // A count of 0 or 1 ends here, so it reaches neither the remainder nor the division by count -
  // 1.
  const bool hasEqualParts = count < 2 || seconds % count == 0;
  if (hasEqualParts) {
    for (int i = 1; i <= count; i++) marks.push_back(seconds / count * i);
    return marks;
  }
  // For 100 seconds and 3 marks, part is 50 and firstPart 25, which gives 25, 50 and 100. The end
  // is added as it is, so rounding can't move it.
  const int part = seconds / (count - 1);
  const int firstPart = part / 2;
  marks.push_back(firstPart);
  for (int i = 1; i < count - 1; i++) marks.push_back(firstPart * 2 + part * (i - 1));
  marks.push_back(seconds);
  return marks;
}
