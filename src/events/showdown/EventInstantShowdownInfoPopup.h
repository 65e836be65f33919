// EventInstantShowdownInfoPopup.h: the lobby of the duels: what there is to win, the row of wins, and the next opponent; then the
// board on which the player climbs, at the end his prize.
#pragma once
#include "menus/widgets/BoardPopup.h"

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
  Ref<Button> btnBattle;  // to the timed battle
  Ref<Image> imgBattle;
  Ref<Object> markBattle;  // its result waits
  Ref<TimeBoardItem> timeBattle;  // it runs
  Ref<Object> btnShowRanking, btnCloseRanking;
  Ref<EffectScaleObj> btnRankingRequirementFx;  // who is on the board: those who have won

  void OnRankingPressed();
  void CloseRanking() { Turn(); }
  void OnPlay();
  void OnBattle();
  void ClaimReward() { ClaimResult(); }

  // For the home: after a duel, its result on the board; how the timed battle goes; the prize of an event that is over, or one that he has not seen yet.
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
