// TrackList.cpp: how a step and its rewards look, where the list opens, and what a tap on a reward does.
#include "menus/eventbase/TrackList.h"

#include "config/GlobalLooks.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "menus/rewards/ChestItem.h"
#include "menus/rewards/GlobalRewards.h"
#include "menus/rewards/InstantDuelRewardColumn.h"
#include "menus/rewards/RewardItemBase.h"

// Turns a list of steps into rows and sends taps on rewards back to the owner. TrackList::Show
// stores the steps; the list view asks MakeRow for a row when it needs one, and Fill hands the
// step down to the row and its sides. `steps` is the one source of what rows show, so a change has
// to go through TrackList::Show again. A tap climbs from the row to TrackList::Tap, which looks
// the step up by its index.
FIELDS_OF(MilestoneSide, board, items, claim, check, lock, claimLabel, chest, normalBoard, readyBoard)
FIELDS_OF(MilestoneRow, textMilestone, Optional(text), reached, lineUp, lineDown, free, Optional(paid))
METHODS_OF(MilestoneRow, OnFree, OnPaid)
FIELDS_OF(TrackList, list, row, rewardColumn)

// The list stops so that this part of a step lies at this part of the view, both from the top.
static constexpr float STEP_VIEW_PART = 0.4f, STEP_PART = 0.5f;

// ---- A step

static void Glow(const RewardItemBase& item) {
  const Color visibleOnBoards = Color::Hex(0xB04CFF);
  constexpr float SCALE_WITHIN_BOARD = 0.8f;
  if (!item.glowFx) return;
  item.glowFx->SetActive(true);
  item.glowFx->SetLocalScale(SCALE_WITHIN_BOARD);
  item.glowFx->Get<Image>()->SetColor(visibleOnBoards);
}

void MilestoneSide::Show(const MilestoneReward& reward) {
  object->SetActive(!reward.rewards.empty());
  const bool hasChest = reward.chest != eChestType::None;
  const bool isClaimed = reward.state == eMilestoneState::Claimed;
  const bool isReady = reward.state == eMilestoneState::Ready;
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
  const std::vector<PrimitiveRewardInfo> visible = hasChest ? std::vector<PrimitiveRewardInfo>() : reward.rewards;
  // The loop below runs over `shown` but also indexes `visible`, so this call must not leave more
  // items than there are rewards.
  GlobalRewards::UpdateRewardItemChest(visible, shown, items, {});
  for (size_t i = 0; i < shown.size(); i++) {
    shown[i]->SetUI(visible[i]);
    // `isRare` may be shorter than the rewards, or empty: a reward without an entry doesn't glow.
    const bool isRare = i < reward.isRare.size() && reward.isRare[i];
    if (isRare && !isClaimed) Glow(*shown[i]);
  }
  ScaleToFit();
}

// Many rewards are smaller than few.
void MilestoneSide::ScaleToFit() {
  constexpr float WIDTH_OF_REWARD = 145;
  // Read once, before the first shrinking. Read later, it would be the reduced scale, and a row
  // reused for fewer rewards could not grow back.
  if (fullScale == 0) fullScale = items->LocalScale().x;
  // For 5 rewards this is 725: items 580 wide get the scale 0.8. For 2 it is 290, and the quotient
  // 2 is capped at `fullScale`. Counting at least one avoids a division by zero.
  const float neededWidth = WIDTH_OF_REWARD * float(std::max<size_t>(shown.size(), 1));
  items->SetLocalScale(std::min(fullScale, items->Size().x / neededWidth));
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

// What can still be claimed is shown as the player will get it. What was taken stays as the table has it: the player has the gun
// now, for instance, and would see coins in its place.
static void ShowAsGiven(MilestoneReward& reward) {
  if (reward.state != eMilestoneState::Claimed) reward.rewards = PrimitiveRewardInfo::CheckListConvertToCoin(reward.rewards);
}

void TrackList::Show(std::vector<Milestone> to, int at) {
  for (Milestone& step : to) {
    ShowAsGiven(step.free);
    ShowAsGiven(step.paid);
  }
  // Compared before the move below replaces the old steps.
  const bool hasSameLength = to.size() == steps.size();
  steps = std::move(to);
  current = at;
  // An inactive list only keeps the steps. LateUpdate opens it once it is active.
  if (!ActiveInTree()) return;
  if (!opened) return Open();
  if (!hasSameLength) return list->ReloadInPlace();
  // With the same length the visible rows are refilled and the list doesn't move. Rows out of view
  // get the new data from MakeRow. A negative first index ends the loop at once.
  for (int i = list->FirstVisible(); i >= 0 && i <= list->LastVisible(); i++)
    if (ListRow* shown = list->RowAt(i)) Fill(static_cast<MilestoneRow&>(*shown), i);
}

void TrackList::LateUpdate() {
  // OnDisable clears `opened`, so a list that is shown again also passes here and jumps anew to a
  // claimable step.
  if (!opened && !steps.empty()) Open();
}

void TrackList::MoveTo(int step, float seconds, Action<> done) {
  // Puts the middle of the row at 40% of the view: in a view 1000 high, a row of 200 reaches from
  // 300 to 500.
  list->JumpTo({.row = step, .rowPart = STEP_PART, .viewPart = STEP_VIEW_PART}, seconds, eEase::InOutQuad, std::move(done));
}

void TrackList::MoveToReady(float seconds) {
  auto isReady = [](const Milestone& step) {
    return step.free.state == eMilestoneState::Ready || step.paid.state == eMilestoneState::Ready;
  };
  const auto firstReady = std::ranges::find_if(steps, isReady);
  // If steps 0 to 2 are claimed and 3 is ready on either side, this goes to 3, whatever `current`
  // is.
  MoveTo(firstReady == steps.end() ? current : int(firstReady - steps.begin()), seconds);
}

void TrackList::ShowGiven(int step, bool isPaid, const GivenRewards& given) {
  const auto* row = static_cast<MilestoneRow*>(list->RowAt(step));
  if (!row) return GlobalRewards::ShowGiven({}, given.coins);  // The row is out of view.
  const MilestoneSide* side = isPaid ? row->paid : row->free;
  GlobalRewards::ShowGiven(side->Items(), given.coins);
}

void TrackList::Tap(int step, bool isPaid) {
  const Milestone& milestone = steps.at(size_t(step));
  const MilestoneReward& reward = isPaid ? milestone.paid : milestone.free;
  // Comes before the check for a chest, so a chest that is ready gets claimed and doesn't show its
  // contents.
  if (reward.state == eMilestoneState::Ready) return onTap(step, isPaid);
  const auto* row = static_cast<MilestoneRow*>(list->RowAt(step));
  const bool isClosedChest = reward.chest != eChestType::None && reward.state != eMilestoneState::Claimed;
  if (!row || !isClosedChest) return onOther(step, isPaid);
  const MilestoneSide* side = isPaid ? row->paid : row->free;
  rewardColumn->SetUI(reward.rewards);
  rewardColumn->Show(side->object);
}
