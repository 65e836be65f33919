// TrackList.h: the steps of a pass, a festival or an offer, one below the other. Each shows its number and its rewards;
// claimed ones are grey. The list opens at the first step whose reward can be claimed, or else at the current step.
//
//   track->onTap = Do(this, [this](int step, bool isPaid) { Claim(step, isPaid); });
//   track->Show(steps, current);                    // again whenever something has changed
//
// Layout: <TrackList name="track" use="Parts/TrackList"/> in the frame Parts/TrackPanel. If all rewards are free, rows in
// which they have more room look better: row="UI/Parts/MilestoneRowWide". Rows with more in them get a layout, and a class,
// of their own.
#pragma once
#include "config/rewards/GivenRewards.h"
#include "config/rewards/PrimitiveRewardInfo.h"
#include "engine/lists/ListView.h"
#include "framework/ui/BaseUIComp.h"
#include "menus/rewards/GlobalRewards.h"

class Button;
class ChestItem;
class Image;
class InstantDuelRewardColumn;
class Label;

enum class eMilestoneState : int { Locked, Ready, Claimed };

// MilestoneReward: what a step gives to everybody, or what it gives to players who have paid. Without rewards that side of
// the step stays empty.
struct MilestoneReward {
  std::vector<PrimitiveRewardInfo> rewards;  // as the table has them: TrackList shows coins where the player will get those
  eChestType chest = eChestType(-1);  // If it isn't None, the rewards are in this chest.
  eMilestoneState state = eMilestoneState::Locked;
  bool isBarred = false;          // Has a padlock: something else comes first, such as buying the pass.
  std::string claimText = {};     // stands on the button in place of "Claim"
  std::vector<bool> isRare = {};  // for each reward: it glows
};

// Milestone: a step, with both sides.
struct Milestone {
  int number = 0;
  bool isReached = false;
  MilestoneReward free, paid;
  std::string text = {};  // what the player has to do for it; only some rows have room for that
};

// MilestoneSide: shows a MilestoneReward.
class MilestoneSide : public BaseUIComp {
  FIELDS(MilestoneSide)
  Ref<Image> board;
  Ref<Object> items, claim, check, lock;
  Ref<Label> claimLabel;
  Ref<ChestItem> chest;
  Res<class Sprite> normalBoard, readyBoard;

  void Show(const MilestoneReward& reward);
  const GlobalRewards::Items& Items() const { return shown; }

 private:
  void ScaleToFit();
  GlobalRewards::Items shown;
  float fullScale = 0;  // the scale of `items` in the layout; 0: not known yet
};

// MilestoneRow: shows a Milestone.
class MilestoneRow : public ListRow {
  FIELDS(MilestoneRow)
  Ref<Label> textMilestone, text;
  Ref<Object> reached;           // lights the number
  Ref<Object> lineUp, lineDown;  // lead to the steps above and below
  Ref<MilestoneSide> free, paid;

  virtual void Show(const Milestone& to, bool isFirst, bool isLast);
  void OnFree() { Tap(false); }
  void OnPaid() { Tap(true); }

 private:
  void Tap(bool isPaid);
};

// TrackList: the list of all steps.
class TrackList : public Component, public IListSource {
  FIELDS(TrackList)
  Ref<ListView> list;
  Ref<MilestoneRow> row;  // a template, for all rows
  Ref<InstantDuelRewardColumn> rewardColumn;

  // Shows these steps, in this order. `current` is the index of the current one. If the list is open, its rows change where
  // they are.
  void Show(std::vector<Milestone> to, int current);
  void MoveTo(int step, float seconds, Action<> done = {});
  void MoveToReady(float seconds);
  // The rewards that the player has just been given for a step fly out of its row.
  void ShowGiven(int step, bool isPaid, const GivenRewards& given);

  // Called with the step's index, and true for its paid side.
  Action<int, bool> onTap;  // The player has tapped on a reward that can be claimed.
  // The player has tapped on another one. Chests that can't be claimed yet don't call it: they show what is in them.
  Action<int, bool> onOther;
  void Tap(int step, bool isPaid);

  int RowCount(ListView* list) override { return int(steps.size()); }
  float RowSize(ListView* list, int index) override { return row->object->Size().y; }
  ListRow* MakeRow(ListView* list, int index) override;
  void LateUpdate() override;
  void OnDisable() override { opened = false; }

 private:
  void Open();
  void Fill(MilestoneRow& row, int step) { row.Show(steps[size_t(step)], step == 0, step + 1 == int(steps.size())); }
  std::vector<Milestone> steps;
  int current = 0;
  bool opened = false;
};
