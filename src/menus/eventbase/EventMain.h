// EventMain.h: base of the home's buttons into which things fly that the player has won for an event in the last level.
// Derive from it, and say how much there is to show:
//
//   int QuestButtonMain::Gained() const { return manager->Collected() - shown; }
//   void QuestButtonMain::OnShown() { shown = manager->Collected(); }
//   void QuestButtonMain::ShowProgress(eGain gain) { … }
//
// The layout needs an AreaMenuMain_FlyItemHandler on `anim`, as Parts/ChestButton has it. The player owns what flies already.
#pragma once
#include "menus/eventbase/ButtonMainBase.h"

class AreaMenuMain_FlyItemHandler;
class Label;

class EventMain : public ButtonMainBase, public IButtonMainFlyItem {
  FIELDS(EventMain)
  Ref<Label> itemFlyAmountText;  // "+n"

  // How much the player has gained since the button last showed it.
  virtual int Gained() const = 0;
  // The gain has landed, or its flight was skipped: from now on the player has seen it.
  virtual void OnShown() = 0;
  enum class eGain {
    Missing,  // It has yet to fly to the button.
    Landing,  // It lands now, before the player's eyes.
    Counted,
  };
  virtual void ShowProgress(eGain gain) {}  // how far the player has come

  void UpdateUI() override;
  void UpdateUIFlyItem() override {}
  void ForceStopAnimFly() override;
  void Awake() override;

 private:
  Routine CRUpdate();
  bool IsInView() const;
  Ref<AreaMenuMain_FlyItemHandler> flyItemHandler;
  RoutineHandle crUpdate;
};

// ScoreMain: an EventMain whose things are points. They only grow, and begin at 0 in each round of the event.
class ScoreMain : public EventMain {
  FIELDS(ScoreMain)
  virtual int Score() const = 0;
  // Names the round. Usually that is the event's window; events with several rounds in a window say more.
  virtual std::string Round() const;
  int Gained() const override;
  void OnShown() override;
  void Awake() override;

 private:
  int shownScore = 0;
  std::string shownRound;
};
