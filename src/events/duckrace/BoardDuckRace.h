// BoardDuckRace.h: the race below the popups of the next level: who is where, or the way into a new one.
#pragma once
#include "menus/widgets/FriendScoreBoards.h"

class Button;
class TimeBoardItem;

class BoardDuckRace : public BoardEventBase {
  FIELDS(BoardDuckRace)
  std::vector<Ref<FriendScoreView>> itemList;
  Ref<Object> grStarted, grNotStarted;
  Ref<Image> maskFill;  // how many are through
  Ref<Label> text;
  Ref<Button> start;
  Ref<TimeBoardItem> timeBoard;

  bool CanShow(const std::string& popup, bool isHardLevel) const override;
  void UpdateUI() override;
  void OnStart();
};
