// EventMain.h: base of the home's buttons into which things fly that a level has brought. Derive from it, and say how much there
// is to show:
//
//   int QuestButtonMain::Gained() const { return manager->Collected() - shown; }
//   void QuestButtonMain::OnShown() { shown = manager->Collected(); }
//   void QuestButtonMain::ShowProgress(bool withGained, bool tweened) { … }
//
// The layout has an AreaMenuMain_FlyItemHandler on `anim`, as Parts/ChestButton. What flies is the player's already.
#pragma once
#include "menus/widgets/ButtonMainBase.h"

class AreaMenuMain_FlyItemHandler;
class Label;

class EventMain : public ButtonMainBase, public IButtonMainFlyItem {
  FIELDS(EventMain)
  Ref<Label> itemFlyAmountText;  // "+n"

  virtual int Gained() const = 0;  // since it was last shown
  virtual void OnShown() = 0;      // it has landed, or was skipped
  // How far the player is: before the flight without what he has gained, then with it. `tweened`: it lands now.
  virtual void ShowProgress(bool withGained, bool tweened) {}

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

// ScoreMain: what flies in are points that only grow, and begin at 0 in each round.
class ScoreMain : public EventMain {
  FIELDS(ScoreMain)
  virtual int Score() const = 0;
  virtual std::string Round() const;  // the event's window, unless it holds several
  int Gained() const override { return Score() - (shownRound == Round() ? shownScore : 0); }
  void OnShown() override;
  void Awake() override;

 private:
  int shownScore = 0;
  std::string shownRound;
};
