// StreakNodeUIController.h: a line of nodes that shows how many points each win in a row brings. The node of the next win is
// lit.
//
//   streakLine->UpdateStreakNodes(arena.WinStreak());       // as the popup opens
//   streakLine->PlayAnimStreakChanged(arena.WinStreak());   // moves the light on, or back to the first node
//
// Layout: UI/Parts/StreakLine.
#pragma once
#include "engine/scene/Component.h"

class CanvasGroup;
class Label;

constexpr int STREAK_POINTS[] = {1, 5, 10, 20, 50};
// The points that the last one of so many wins in a row brings. From the fifth win on each brings the same.
constexpr int StreakPoints(int wins) { return wins < 1 ? 0 : STREAK_POINTS[std::min(wins, 5) - 1]; }

// ProgressNode: one node of the line.
class ProgressNode : public Component {
  FIELDS(ProgressNode)
  std::vector<Ref<Label>> listTxtNumber;
  Ref<CanvasGroup> groupActive;  // the lit look, which lies over the dim one
  Ref<Object> iconTrans;         // Things that fly to the node land here.

  void SetText(const std::string& text);
  // Lights the node, or makes it dim. (It doesn't hide the node.)
  void SetActive(bool isActive);
  void PlayAnimActive(float duration);
  void PlayAnimDeactive(float duration);
  Vec3 IconPosition() const;

 private:
  void Fade(float from, float to, float duration);
};

// StreakNodeUIController: the line.
class StreakNodeUIController : public Component {
  FIELDS(StreakNodeUIController)
  std::vector<Ref<ProgressNode>> listWinStreakNode;
  std::string amountPrefix = "x";

  // There must be as many nodes as milestones.
  void UpdateStreakNodes(int winStreak, const std::vector<int>& milestones = {std::begin(STREAK_POINTS), std::end(STREAK_POINTS)});
  void PlayAnimStreakChanged(int winStreak);

 private:
  int NodeOf(int winStreak) const { return Clamp(winStreak, 0, int(listWinStreakNode.size()) - 1); }
  int currentStreak = 0;  // the index of the lit node
};
