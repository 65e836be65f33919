// TrackList.h: the steps of a pass, a festival or an offer below each other, each with its number and what it gives. It opens at
// the first one that is ready, else at the current one; claimed ones are grey.
//
//   track->onTap = Do(this, [this](int step, bool isPaid) { Claim(step, isPaid); });
//   track->Show(steps, current);                    // again whenever something has changed
//
// Layout: <TrackList name="track" use="Parts/TrackList"/> in the frame Parts/TrackPanel. With one kind of rewards take rows in
// which they have more room: row="UI/Parts/MilestoneRowWide". Rows with more in them have a layout, and a class, of their own.
#pragma once
#include "config/GivenRewards.h"
#include "config/PrimitiveRewardInfo.h"
#include "engine/ui/ListView.h"
#include "framework/ui/BaseUIComp.h"
#include "menus/widgets/GlobalRewards.h"

class Button;
class ChestItem;
class Image;
class InstantDuelRewardColumn;
class Label;

enum class eMilestoneState : int { Locked, Ready, Claimed };

// What a step gives on one of its sides; nothing when it holds no rewards.
struct MilestoneReward {
  std::vector<PrimitiveRewardInfo> rewards;
  eChestType chest = eChestType(-1);  // they are in it
  eMilestoneState state = eMilestoneState::Locked;
  bool isBarred = false;              // something else comes first, as buying the pass: it has a padlock
  std::string claimText = {};         // in place of "Claim"
  std::vector<bool> isRare = {};      // by reward: it glows
};
struct Milestone {
  int number = 0;
  bool isReached = false;
  MilestoneReward free, paid;
  std::string text = {};  // what it asks for; only some rows have room for it
};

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
  GlobalRewards::Items shown;
  float scale = 0;  // of few rewards
};

class MilestoneRow : public ListRow {
  FIELDS(MilestoneRow)
  Ref<Label> textMilestone, text;
  Ref<Object> reached, lineUp, lineDown;  // its number lit; the ways to its neighbours
  Ref<MilestoneSide> free, paid;

  virtual void Show(const Milestone& to, bool isFirst, bool isLast);
  void OnFree() { Tap(false); }
  void OnPaid() { Tap(true); }

 private:
  void Tap(bool isPaid);
};

class TrackList : public Component, public IListSource {
  FIELDS(TrackList)
  Ref<ListView> list;
  Ref<MilestoneRow> row;        // a template, for all rows
  Ref<InstantDuelRewardColumn> rewardColumn;

  // In their order, and the index of the current one. While it is open rows change in place.
  void Show(std::vector<Milestone> to, int current);
  void MoveTo(int step, float seconds, Action<> done = {});
  void MoveToReady(float seconds);
  // What the player has just been given for a step flies from its row.
  void ShowGiven(int step, bool isPaid, const GivenRewards& given);
  // A reward that is ready. Any other chest shows what it holds, until it is claimed.
  Action<int, bool> onTap;      // the step's index, and whether it was its paid side
  Action<int, bool> onOther;    // one that is neither ready nor in a closed chest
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
