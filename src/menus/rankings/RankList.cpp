#include "menus/rankings/RankList.h"

#include "engine/tweens/Tween.h"
#include "engine/ui/Canvas.h"
#include "menus/rankings/RankClimb.h"
#include "menus/rankings/RowBubble.h"
#include "menus/rewards/ChestItem.h"
#include "menus/rewards/InstantDuelRewardColumn.h"

FIELDS_OF(RankList, list, row, front, rewardColumn)

void RankList::Awake() {
  pinned = MakeFrontRow();
  climb = object->Add<RankClimb>();
  list->onRowShown.Add(this, &RankList::ShowPinned);
  list->onRowHidden.Add(this, &RankList::ShowPinned);
}

RankRow* RankList::MakeFrontRow() {
  RankRow* made = Instantiate(row.Get(), front);
  made->SetActive(false);
  return made;
}

float RankList::RowSize(ListView*, int) { return row->object->Size().y; }

ListRow* RankList::MakeRow(ListView* from, int index) {
  auto* made = from->Take<RankRow>(row);
  Tweens::Kill(made->object);  // The row may be used again while it still rolls in at its old place.
  made->object->SetLocalScale(1);
  ShowRow(made, index);
  return made;
}

void RankList::ShowRow(RankRow* shown, int index) {
  shown->Show(places[size_t(index)]);
  const bool isFlying = IsClimbing() && index == own;
  shown->viewCanvasGroup->alpha = isFlying ? 0 : 1;
}

// Finds the player's own row, and prepares its pinned copy.
void RankList::FindOwn() {
  const auto found = std::ranges::find(places, true, &RankPlace::isOwn);
  own = found == places.end() ? -1 : int(found - places.begin());
  if (own < 0) climb->Cancel();
  if (own >= 0) pinned->Show(*found);
  else if (ownBeyond) pinned->Show(*ownBeyond);

  // If the pinned row is shown at the end of the list, there must be room for it below the last row.
  const float rowsInView = list->ViewSize() / (row->object->Size().y + list->spacing);
  const bool isPinnedAtEnd = own < 0 ? ownBeyond.has_value() : float(own) < float(places.size()) - rowsInView;
  list->paddingAfter = isPinnedAtEnd ? row->object->Size().y + 2 * list->spacing : list->spacing;
}

void RankList::ShowPinned() {
  const bool isOwnInView = own >= 0 && list->RowAt(own);
  pinned->SetActive(own < 0 ? ownBeyond.has_value() : !IsClimbing() && !isOwnInView);
}

// As the list opens, its rows come one after another, from the top.
void RankList::RollIn() {
  constexpr float STEP = 0.045f, SECONDS = 0.28f;  // STEP: seconds from one row to the next
  for (int i = list->FirstVisible(); i >= 0 && i <= list->LastVisible(); i++) {
    ListRow* shown = list->RowAt(i);
    if (!shown) continue;
    shown->object->SetLocalScale(0.8f);
    Tweens::Scale(shown->object, 1, SECONDS).SetDelay(STEP * float(i - list->FirstVisible())).SetEase(eEase::OutBack);
  }
}

void RankList::Open() {
  opened = true;
  FindOwn();
  list->SetSource(this);
  ShowOwn();
  RollIn();
}

void RankList::ShowOwn() {
  if (!opened) return;
  if (own >= 0 && !IsClimbing()) MoveTo(own);
  ShowPinned();
}

void RankList::MoveTo(int index, float seconds) {
  list->JumpTo({.row = index, .rowPart = 0.3f, .viewPart = 0.4f}, seconds, eEase::InOutQuad);
}

void RankList::Show(std::vector<RankPlace> to, std::optional<RankPlace> beyond) {
  waiting = {};
  if (RowBubble::IsOpenIn(object)) {
    waiting = Do(this, [this, to = std::move(to), beyond = std::move(beyond)] { Show(to, beyond); });
    return;
  }
  const size_t countBefore = places.size();
  places = std::move(to);
  ownBeyond = std::move(beyond);
  if (isRunning) RankPlace::SetOwnGap(places, before, isOwnFirst);
  if (!ActiveInTree()) return;  // LateUpdate opens the list as soon as it is seen.
  if (!opened) return Open();
  FindOwn();
  if (places.size() < countBefore) return list->ReloadInPlace();
  if (places.size() > countBefore) list->MeasureAgain();  // Doesn't disturb a finger that is scrolling.
  RefreshRows();
  ShowPinned();
}

void RankList::RefreshRows() {
  for (int i = list->FirstVisible(); i >= 0 && i <= list->LastVisible(); i++) {
    if (ListRow* shown = list->RowAt(i)) ShowRow(static_cast<RankRow*>(shown), i);
  }
}

void RankList::LateUpdate() {
  if (waiting && !RowBubble::IsOpenIn(object)) waiting();
  if (!opened && !places.empty()) Open();
}

void RankList::ShowPrizes(const RankRow& of) {
  std::vector<PrimitiveRewardInfo> prizes = prizesOf ? prizesOf(of.place.rank) : std::vector<PrimitiveRewardInfo>();
  if (prizes.empty()) return;
  rewardColumn->SetUI(prizes);
  rewardColumn->Show(of.chest->object);
}

// ---- The player's own row

RankRow* RankList::OwnRow() const { return own < 0 ? nullptr : static_cast<RankRow*>(list->RowAt(own)); }

int RankList::IndexOf(int rank) const {
  assert(!places.empty());
  return Clamp(rank - places.front().rank, 0, int(places.size()) - 1);
}

bool RankList::IsClimbing() const { return climb && climb->IsRunning(); }

void RankList::Climb(int fromRank, int64_t fromScore, Action<> done) {
  if (!opened && ActiveInTree()) Open();
  const bool hasMoved = own >= 0 && fromRank >= 1 && fromRank != OwnPlace().rank;
  if (IsClimbing() || !hasMoved) return done();
  climb->Begin(fromRank, fromScore, done);
}
