// RankList.h: a ranking of players or teams, with the chests that its places win. The list opens at the player's own row.
// While that row is out of view, a copy of it stays pinned below the list.
//
//   ranks->prizesOf = [](int rank) { return EventArcheryArenaManager::I->GetListRewardConfigByRank(rank); };
//   ranks->Show(places);                            // again whenever something has changed
//   ranks->Climb(rankBefore, scoreBefore, Do(this, [this] { isAnimating = false; }));
//
// Layout: <RankList name="ranks" use="Parts/RankList"/> in the frame Parts/RanksPanel. If the rows need another score icon,
// or more in them, they get a layout of their own, made from Parts/RankRow: row="UI/Parts/…".
#pragma once
#include <cassert>

#include "config/rewards/PrimitiveRewardInfo.h"
#include "menus/rankings/RankRow.h"

class InstantDuelRewardColumn;
class RankClimb;

class RankList : public Component, public IListSource {
  FIELDS(RankList)
  Ref<ListView> list;
  Ref<RankRow> row;   // a template, for all rows
  Ref<Object> front;  // lies above the list, and holds the pinned row and the one that climbs
  Ref<InstantDuelRewardColumn> rewardColumn;

  // The contest still goes on, so the player's own row tells how far the next place is.
  bool isRunning = false;
  // With as many points as others the player stands before them. So for the next place it is enough to have as many points
  // as its owner.
  bool isOwnFirst = false;
  // Places above those of the list, which the screen shows elsewhere. The gap to the next place may be the gap to one of
  // them.
  std::vector<RankPlace> before;

  // Shows these places, in this order. `beyond` is the player's own place if it isn't among them. If the list is open, its
  // rows change where they are, and a running climb goes on. While a bubble is open on a row, the new places wait.
  void Show(std::vector<RankPlace> to, std::optional<RankPlace> beyond = {});
  // The player's own row flies from where the player saw it last to its present place, then `done` is called. If both places
  // are the same, `done` is called at once. If the list is closed on the way, it isn't called.
  void Climb(int fromRank, int64_t fromScore, Action<> done = {});
  bool IsClimbing() const;
  // Scrolls to the player's own row.
  void ShowOwn();
  // Answers what a place wins. A tap on its chest shows that.
  std::function<std::vector<PrimitiveRewardInfo>(int rank)> prizesOf;
  void ShowPrizes(const RankRow& of);

  int RowCount(ListView* list) override { return int(places.size()); }
  float RowSize(ListView* list, int index) override;
  ListRow* MakeRow(ListView* list, int index) override;
  void Awake() override;
  void LateUpdate() override;
  void OnDisable() override { opened = false; }

  // ---- For RankClimb, which runs only while the player's own place is in the list
  int OwnIndex() const { return own; }
  const RankPlace& OwnPlace() const {
    assert(own >= 0 && own < int(places.size()));
    return places[size_t(own)];
  }
  RankRow* OwnRow() const;  // null while it is out of view
  int IndexOf(int rank) const;
  // Scrolls so that this row is in view.
  void MoveTo(int index, float seconds = 0);
  // The pinned row appears if the own row is out of view.
  void ShowPinned();
  // A row in front of the list, hidden at first.
  RankRow* MakeFrontRow();

 private:
  void Open();
  void FindOwn();
  void ShowRow(RankRow* shown, int index);
  void RefreshRows();
  void RollIn();

  std::vector<RankPlace> places;
  std::optional<RankPlace> ownBeyond;  // the player's own place, if it isn't in `places`
  int own = -1;                        // the index of the player's own place in `places`; -1: it isn't there
  bool opened = false;
  Ref<RankRow> pinned;
  Ref<RankClimb> climb;
  Action<> waiting;  // Shows places that came while a bubble was open.
};
