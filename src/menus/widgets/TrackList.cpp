/*
 * Fills the rows of a scrolling list with milestones and passes taps on them to the owner's
 * callbacks. The list asks TrackList for rows: MakeRow takes one made from the template, Fill
 * calls MilestoneRow::Show, and that hands each side to a MilestoneSide. Taps go the other way,
 * from the row with its index to TrackList::Tap. Steps that arrive while the track is inactive are
 * kept until LateUpdate opens the list.
 */
#include "menus/widgets/TrackList.h"

#include "config/GlobalLooks.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "menus/widgets/ChestItem.h"
#include "menus/widgets/GlobalRewards.h"
#include "menus/widgets/InstantDuelRewardColumn.h"
#include "menus/widgets/RewardItemBase.h"

FIELDS_OF(MilestoneSide, board, items, claim, check, lock, claimLabel, chest, normalBoard, readyBoard)
FIELDS_OF(MilestoneRow, textMilestone, Optional(text), reached, lineUp, lineDown, free, Optional(paid))
METHODS_OF(MilestoneRow, OnFree, OnPaid)
FIELDS_OF(TrackList, list, row, rewardColumn)

static constexpr float ITEM = 145;  // the width of a reward
// Where the current step stands in the view.
static constexpr float VIEW_PART = 0.4f, ROW_PART = 0.5f;

// ---- A step

// With rays that are seen on a board, and stay on it.
static void Glow(const RewardItemBase& item) {
  if (!item.glowFx) return;
  item.glowFx->SetActive(true);
  item.glowFx->SetLocalScale(0.8f);
  item.glowFx->Get<Image>()->SetColor(Color::Hex(0xB04CFF));
}

void MilestoneSide::Show(const MilestoneReward& reward) {
  object->SetActive(!reward.rewards.empty());
  bool hasChest = reward.chest != eChestType::None, isClaimed = reward.state == eMilestoneState::Claimed;
  bool isReady = reward.state == eMilestoneState::Ready;
  board->SetSprite(isReady ? readyBoard : normalBoard);
  board->material = GlobalLooks::GetMaterialButtonGray(!isClaimed);
  claim->SetActive(isReady);
  if (reward.claimText.empty()) claimLabel->SetTerm("Claim_Name");
  else claimLabel->SetText(reward.claimText);
  check->SetActive(isClaimed);
  lock->SetActive(reward.isBarred);
  chest->SetActive(hasChest);
  chest->SetUI(reward.chest);
  items->SetActive(!hasChest);
  // A chest stands for its contents, so the item list gets no rewards then.
  GlobalRewards::UpdateRewardItemChest(hasChest ? std::vector<PrimitiveRewardInfo>() : reward.rewards, shown, items, {});
  for (size_t i = 0; i < shown.size(); i++) {
    shown[i]->SetUI(reward.rewards[i]);
    // isRare may be shorter than the rewards; those beyond its end count as not rare.
    if (i < reward.isRare.size() && reward.isRare[i] && !isClaimed) Glow(*shown[i]);
  }
  // The layout's scale is read once, while it is still untouched. Reading it again after the next
  // line has changed it would keep a reused row small.
  if (scale == 0) scale = items->LocalScale().x;
  // At a width of 290, four rewards give 290 / (145 * 4) = 0.5, while one would give 2 and is held
  // at the layout's scale. The lower bound of 1 avoids a division by zero when there are no items.
  items->SetLocalScale(std::min(scale, items->Size().x / (ITEM * float(std::max<size_t>(shown.size(), 1)))));  // many are smaller
}

void MilestoneRow::Show(const Milestone& to, bool isFirst, bool isLast) {
  textMilestone->SetText(std::to_string(to.number));
  if (text) text->SetText(to.text);
  reached->SetActive(to.isReached);
  lineUp->SetActive(!isFirst);
  lineDown->SetActive(!isLast);
  free->Show(to.free);
  if (paid) paid->Show(to.paid);
}

// The row must lie below a TrackList, which is looked up at each tap.
void MilestoneRow::Tap(bool isPaid) { GetInParents<TrackList>()->Tap(index, isPaid); }

// ---- The track

ListRow* TrackList::MakeRow(ListView* from, int index) {
  auto* made = from->Take<MilestoneRow>(row);
  Fill(*made, index);
  return made;
}

void TrackList::Open() {
  opened = true;
  list->SetSource(this);
  MoveToReady(0);
}

void TrackList::Show(std::vector<Milestone> to, int at) {
  // Compared before the move, after which the old count is gone.
  bool asMany = to.size() == steps.size();
  steps = std::move(to);
  current = at;
  // The steps are stored already. OnDisable clears `opened`, so LateUpdate opens the list with
  // them later.
  if (!ActiveInTree()) return;
  if (!opened) return Open();
  if (!asMany) return list->ReloadInPlace();
  // With the same count only the visible rows are refilled; the others get the new steps when
  // MakeRow fills them. A negative first index ends the loop at once.
  for (int i = list->FirstVisible(); i >= 0 && i <= list->LastVisible(); i++)
    if (ListRow* shown = list->RowAt(i)) Fill(static_cast<MilestoneRow&>(*shown), i);
}

void TrackList::LateUpdate() {
  if (!opened && !steps.empty()) Open();
}

void TrackList::MoveTo(int step, float seconds, Action<> done) {
  list->JumpTo(step, VIEW_PART, ROW_PART, seconds, eEase::InOutQuad, std::move(done));
}

void TrackList::MoveToReady(float seconds) {
  auto isReady = [](const Milestone& step) {
    return step.free.state == eMilestoneState::Ready || step.paid.state == eMilestoneState::Ready;
  };
  // Either side being ready is enough. If steps 3 and 5 are ready, the track goes to 3.
  auto ready = std::ranges::find_if(steps, isReady);
  MoveTo(ready == steps.end() ? current : int(ready - steps.begin()), seconds);
}

void TrackList::ShowGiven(int step, bool isPaid, const GivenRewards& given) {
  auto* row = static_cast<MilestoneRow*>(list->RowAt(step));
  // A step without a row at the moment passes an empty set of items.
  GlobalRewards::ShowGiven(row ? (isPaid ? row->paid : row->free)->Items() : GlobalRewards::Items(), given.coins);
}

void TrackList::Tap(int step, bool isPaid) {
  // at() throws for an index outside the steps, including a negative one, which becomes huge as
  // size_t.
  const Milestone& of = steps.at(size_t(step));
  const MilestoneReward& reward = isPaid ? of.paid : of.free;
  if (reward.state == eMilestoneState::Ready) return onTap(step, isPaid);
  auto* shown = static_cast<MilestoneRow*>(list->RowAt(step));
  // Only an unclaimed chest whose row exists goes on to the column, since the column needs that
  // side's object to be shown at.
  if (!shown || reward.chest == eChestType::None || reward.state == eMilestoneState::Claimed) return onOther(step, isPaid);
  rewardColumn->SetUI(reward.rewards);
  rewardColumn->Show((isPaid ? shown->paid : shown->free)->object);
}
