// BoardPopup.h: base of the popups of events in which the player climbs on a board of players (liveops/boards/BoardEvent.h). It has
// two pages: the rules of the event, and the board. Once the event is over it shows the result, and a button that claims the
// prize. Derive from it, name the event, and add the buttons:
//
//   <EventArcheryArenaInfoPopup UILayer="Popup" use="Parts/RanksPanel" groupRanking="ranks" play.click="OnPlay">
//     <StreakNodeUIController name="streakLine" …/>
//     <Object name="groupCongratulations">…</Object>
//     <Object name="groupInfo">…</Object>
#pragma once
#include "menus/eventbase/EventPopup.h"

class BoardEvent;
class Label;
class RankList;
class StreakNodeUIController;
class TimeBoardItem;

class BoardPopup : public EventPopup {
  FIELDS(BoardPopup)
  Ref<Object> groupInfo;  // the page with the rules, which also invites to the event
  Ref<Object> groupRanking;  // the page with the board
  Ref<Object> groupCongratulations;  // takes the place of the streak line once the event is over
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
  // Does the popup open on the page with the board? Once the event is over it always does.
  virtual bool OpensOnBoard() const;
  virtual void UpdateUI();
  virtual void ShowStart();
  virtual void ShowRanking();
  // Turns to the other page.
  void Turn();
  // Closes the popup, then gives and shows the prize.
  void ClaimResult();
  // The term on the button that calls ClaimResult.
  const char* ClaimTerm() const;
  bool isOver = false;  // The event's time had passed when the popup last looked.

 private:
  void ShowRows();
  void OnEventChanged(bool isAvailable) override;
};
