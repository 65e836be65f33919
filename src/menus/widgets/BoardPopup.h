// BoardPopup.h: base of the popups of events with a board (liveops/BoardEvent.h): how the event works, then the board on which the
// player climbs, at the end his prize. Derive from it, name the event, and add the buttons:
//
//   <EventArcheryArenaInfoPopup UILayer="Popup" use="Parts/RanksPanel" groupRanking="ranks" play.click="OnPlay">
//     <StreakNodeUIController name="streakLine" …/>   <Object name="groupCongratulations">…</Object>   <Object name="groupInfo">…</Object>
#pragma once
#include "menus/widgets/EventPopup.h"

class BoardEvent;
class Label;
class RankList;
class StreakNodeUIController;
class TimeBoardItem;

class BoardPopup : public EventPopup {
  FIELDS(BoardPopup)
  Ref<Object> groupInfo, groupRanking;  // the rules, which also invite; and the board
  Ref<Object> groupCongratulations;  // over the streak line, once the event is over
  Ref<Label> textResult;
  Ref<TimeBoardItem> timeBoard;
  Ref<StreakNodeUIController> streakLine;
  Ref<RankList> ranks;

  eDynamicEventType eventType() const override;
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;

  void Awake() override;
  void OnEnable() override;

 protected:
  virtual BoardEvent& Board() const = 0;
  // Does it open on the board? Once the event is over it always does.
  virtual bool OpensOnBoard() const;
  virtual void UpdateUI();
  virtual void ShowStart();
  virtual void ShowRanking();
  void Turn();  // to the other page
  void ClaimResult();
  const char* ClaimTerm() const;  // what its button says
  bool isOver = false;  // its time has passed

 private:
  void ShowRows();
  void OnEventChanged(bool isAvailable) override;
};
