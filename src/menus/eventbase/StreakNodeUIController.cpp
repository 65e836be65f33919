/*
 * Lights one node in a line by laying a group over its dim look and changing that group's alpha.
 * UpdateStreakNodes sets texts and light at once; PlayAnimStreakChanged fades from the node in
 * `currentStreak` to the new one, so it relies on an earlier update.
 */
#include "menus/eventbase/StreakNodeUIController.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/tweens/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"

FIELDS_OF(ProgressNode, listTxtNumber, groupActive, iconTrans)
FIELDS_OF(StreakNodeUIController, listWinStreakNode, amountPrefix)

// ---- A node

void ProgressNode::SetText(const std::string& text) {
  for (const Ref<Label>& label : listTxtNumber) label->SetText(text);
}

void ProgressNode::SetActive(bool isActive) {
  // A fade still running would go on changing the alpha that is set here.
  Tweens::Kill(groupActive.Get());
  groupActive->SetActive(isActive);
  groupActive->alpha = float(isActive);
}

void ProgressNode::Fade(float from, float to, float duration) {
  Tweens::Kill(groupActive.Get());
  groupActive->SetActive(true);
  groupActive->alpha = from;
  Tweens::Fade(groupActive, to, duration);
}
void ProgressNode::PlayAnimActive(float duration) { Fade(0, 1, duration); }
void ProgressNode::PlayAnimDeactive(float duration) { Fade(1, 0, duration); }

Vec3 ProgressNode::IconPosition() const { return iconTrans->Position(); }

// ---- The line

void StreakNodeUIController::UpdateStreakNodes(int winStreak, const std::vector<int>& milestones) {
  // The index is that of the next win: after 3 wins node 3 is lit, which reads "x20" by default.
  // With five nodes, 7 wins are clamped to node 4.
  currentStreak = NodeOf(winStreak);
  if (listWinStreakNode.size() != milestones.size())
    return Log::Error(Text::Format("Error Loading Streak Nodes: {0}|{1}", listWinStreakNode.size(), milestones.size()));
  for (size_t i = 0; i < milestones.size(); i++) {
    listWinStreakNode[i]->SetText(amountPrefix + std::to_string(milestones[i]));
    listWinStreakNode[i]->SetActive(int(i) == currentStreak);
  }
}

void StreakNodeUIController::PlayAnimStreakChanged(int winStreak) {
  constexpr float FADING_SECONDS = 1;
  const int next = NodeOf(winStreak);
  // Past the last node the light stays: with five nodes, 4 and 5 wins both give node 4.
  if (next == currentStreak) return;
  listWinStreakNode[size_t(currentStreak)]->PlayAnimDeactive(FADING_SECONDS);
  listWinStreakNode[size_t(next)]->PlayAnimActive(FADING_SECONDS);
  currentStreak = next;
}
