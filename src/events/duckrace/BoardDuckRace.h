// BoardDuckRace.h: the duck race below the popups of the next level. It shows the order of the ducks, or a button that
// starts a new race.
#pragma once
#include "menus/rankings/FriendScoreBoards.h"

class Button;
class TimeBoardItem;

class BoardDuckRace : public BoardEventBase {
  FIELDS(BoardDuckRace)
  std::vector<Ref<FriendScoreView>> itemList;
  Ref<Object> grStarted, grNotStarted;
  Ref<Image> maskFill;  // Covers the medals of places that are taken.
  Ref<Label> text;
  Ref<Button> start;
  Ref<TimeBoardItem> timeBoard;

  bool CanShow(const std::string& popup, bool isHardLevel) const override;
  void UpdateUI() override;
  void OnStart();
};
