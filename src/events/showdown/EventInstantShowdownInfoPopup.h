// EventInstantShowdownInfoPopup.h: the lobby of EventInstantShowdownManager. One page shows the stakes, the row of wins and
// the way into the next duel, the other one the board on which the player climbs. When the event is over, the player claims
// the prize here.
#pragma once
#include "menus/rankings/BoardPopup.h"

class Button;
class EffectScaleObj;
class Image;
class TimeBoardItem;

class EventInstantShowdownInfoPopup : public BoardPopup {
  FIELDS(EventInstantShowdownInfoPopup)
  static constexpr const char* identifier = "Popup/EventInstantShowdownInfoPopup";
  Ref<Label> txtBattleReward, txtBattleFee, txtFreeChance;
  Ref<Image> freeChanceFill;
  Ref<Button> btnPlayFree, btnPlayPaid, btnClaim;
  Ref<Button> btnBattle;          // Opens the timed battle.
  Ref<Image> imgBattle;           // The booster that counts in it.
  Ref<Object> markBattle;         // Shown when the battle's result is waiting.
  Ref<TimeBoardItem> timeBattle;  // Shown while the battle runs.
  Ref<Object> btnShowRanking, btnCloseRanking;
  Ref<EffectScaleObj> btnRankingRequirementFx;  // Tells that only players who have won a duel are on the board.

  void OnRankingPressed();
  void CloseRanking() { Turn(); }
  void OnPlay();
  void OnBattle();
  void ClaimReward() { ClaimResult(); }

  // For the home: it shows the board after a duel, news of the timed battle, the prize of an event that is over, or an event
  // that the player hasn't seen yet.
  static Routine CRShowAtHome();
  static int PriorityAtHome();

  void OnEnable() override;

 private:
  BoardEvent& Board() const override;
  bool OpensOnBoard() const override;
  void UpdateUI() override;
  void ShowBattle();
  void ShowStart() override;
  void ShowRanking() override;
};
