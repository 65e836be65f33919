// StreakNodeUIController.h: a line of nodes that shows what wins in a row are worth; the one that the next win brings is lit.
//
//   streakLine->UpdateStreakNodes(arena.WinStreak());       // as it opens
//   streakLine->PlayAnimStreakChanged(arena.WinStreak());   // the light moves on, or back to the first node
//
// Layout: UI/Parts/StreakLine.
#pragma once
#include "engine/scene/Component.h"

class CanvasGroup;
class Label;

constexpr int STREAK_POINTS[] = {1, 5, 10, 20, 50};
// What the last of so many wins in a row brings; no win brings none.
constexpr int StreakPoints(int wins) { return wins < 1 ? 0 : STREAK_POINTS[std::min(wins, 5) - 1]; }

class ProgressNode : public Component {
  FIELDS(ProgressNode)
  std::vector<Ref<Label>> listTxtNumber;
  Ref<CanvasGroup> groupActive;  // its lit look, over the dim one
  Ref<Object> iconTrans;         // what flies to the node ends here

  void SetText(const std::string& text);
  void SetActive(bool isActive);  // lit, not shown
  void PlayAnimActive(float duration);
  void PlayAnimDeactive(float duration);
  Vec3 IconPosition() const;

 private:
  void Fade(float from, float to, float duration);
};

class StreakNodeUIController : public Component {
  FIELDS(StreakNodeUIController)
  std::vector<Ref<ProgressNode>> listWinStreakNode;
  std::string amountPrefix = "x";

  // There must be as many nodes as milestones.
  void UpdateStreakNodes(int winStreak, const std::vector<int>& milestones = {std::begin(STREAK_POINTS), std::end(STREAK_POINTS)});
  void PlayAnimStreakChanged(int winStreak);

 private:
  int NodeOf(int winStreak) const { return Clamp(winStreak, 0, int(listWinStreakNode.size()) - 1); }
  int currentStreak = 0;  // the lit node
};
