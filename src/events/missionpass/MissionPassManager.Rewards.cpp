// MissionPassManager.Rewards.cpp: what the steps of the season pass give, and claiming it.
#include "events/missionpass/MissionPassManager.h"

#include "config/AddRewards.h"
#include "player/GameData.h"
#include "services/analytics/ExportResourceManager.h"
#include "services/analytics/TrackingEnums.h"

// ---- What there is

const MissionPassChestConfigItem* MissionPassManager::FindChest(const std::string& name) const {
  // Gives null for an unknown name. The pointer leads into missionPassChests, so it holds only
  // while that list stays unchanged.
  auto row = std::ranges::find(missionPassChests, name, &MissionPassChestConfigItem::NameChest);
  return row == missionPassChests.end() ? nullptr : &*row;
}

// A named chest goes before the single reward of the row. An unknown step or an amount of zero
// gives an empty list, which GetState reports as NONE.
MissionPassManager::Rewards MissionPassManager::RewardsOf(int milestone, ePassSide side) const {
  const MissionPassRewardConfigItem* row = Find(milestone);
  if (!row) return {};
  const bool isFree = side == ePassSide::Free;
  const std::string& chestName = isFree ? row->ChestFree : row->ChestPass;
  if (!chestName.empty()) {
    const MissionPassChestConfigItem* chest = FindChest(chestName);
    // A name that isn't among the chests gives nothing; the row's single reward doesn't step in.
    return chest ? chest->Rewards() : Rewards();
  }
  const PrimitiveRewardInfo reward = isFree
                                         ? PrimitiveRewardInfo(row->rewardFreeType, row->rewardFreeAmount, row->rewardFreeAddType)
                                         : PrimitiveRewardInfo(row->rewardPassType, row->rewardPassAmount, row->rewardPassAddType);
  return reward.Amount > 0 ? Rewards{reward} : Rewards();
}

eChestType MissionPassManager::GetChest(int milestone, ePassSide side) const {
  const MissionPassRewardConfigItem* row = Find(milestone);
  if (!row) return eChestType::None;
  // An empty or unknown name becomes None. RewardsOf looks the name up in the table instead, so it
  // can still find rewards for a chest that has no value here.
  return Parse<eChestType>(side == ePassSide::Free ? row->ChestFree : row->ChestPass, true).value_or(eChestType::None);
}

// The order of the tests matters: a claimed reward stays CLAIMED whatever the pass says, and the
// paid side without a pass is LOCKED even when the step is full.
RewardListItemState MissionPassManager::GetState(int milestone, ePassSide side) const {
  const bool isFree = side == ePassSide::Free;
  const std::vector<int>& claimed = isFree ? saveData.ClaimedMilestoneFree : saveData.ClaimedMilestonePass;
  if (RewardsOf(milestone, side).empty()) return RewardListItemState::NONE;
  // The binary search needs the list in ascending order, which Take maintains.
  if (std::ranges::binary_search(claimed, milestone)) return RewardListItemState::CLAIMED;
  if (!isFree && !IsUnlockedPass()) return RewardListItemState::LOCKED;
  return IsFull(milestone) ? RewardListItemState::CAN_CLAIM : RewardListItemState::UNLOCKED;
}

int MissionPassManager::FullSteps() const {
  return int(std::ranges::count_if(missionPassRewards, [this](const auto& row) { return IsFull(row.Milestone); }));
}

int MissionPassManager::GetClaimableRewardCount() const {
  // GetState doesn't ask CanClaim, so a step can be CAN_CLAIM while nothing may be claimed.
  if (!CanClaim()) return 0;
  int count = 0;
  for (const MissionPassRewardConfigItem& row : missionPassRewards)
    for (const ePassSide side : {ePassSide::Free, ePassSide::Paid})
      if (GetState(row.Milestone, side) == RewardListItemState::CAN_CLAIM) count++;
  return count;
}

// ---- Claiming: first the rewards are marked in the record and collected in lists, then all lists are given and saved together

void MissionPassManager::TakeIfReady(int milestone, ePassSide side, Rewards& rewards) {
  // Take marks the step at once, so a second call for the same step and side finds it CLAIMED and
  // adds nothing.
  if (CanClaim() && GetState(milestone, side) == RewardListItemState::CAN_CLAIM) Take(milestone, side, rewards);
}

void MissionPassManager::Take(int milestone, ePassSide side, Rewards& rewards) {
  AddRewards(rewards, RewardsOf(milestone, side));
  // The bank has no step of its own: it comes with the paid side of the last one.
  if (side == ePassSide::Paid && milestone == LastStep()) TakeBank(rewards);
  std::vector<int>& claimed = side == ePassSide::Free ? saveData.ClaimedMilestoneFree : saveData.ClaimedMilestonePass;
  // Inserts in order: 4 goes into {1, 2, 5} before the 5.
  claimed.insert(std::ranges::lower_bound(claimed, milestone), milestone);
}

// While the table has nothing in the bank, it isn't marked as claimed: the player gets it when the table is mended.
void MissionPassManager::TakeBank(Rewards& rewards) {
  // Gives the field a value before the next line reads it.
  saveData.isBankClaimed = IsBankClaimed();
  if (*saveData.isBankClaimed || bonusBankRewards.empty()) return;
  saveData.isBankClaimed = true;
  AddRewards(rewards, bonusBankRewards);
}

GivenRewards MissionPassManager::Give(const Rewards& free, const Rewards& paid) {
  // Nothing is left unsaved here: a step is marked only if it has rewards, so empty lists mean
  // that no mark was set.
  if (free.empty() && paid.empty()) return {};
  auto give = [](const Rewards& rewards, const char* reason) {
    // Each side is given by itself, so that it carries its own reason.
    ExportResourceManager::Detail line({.reason = reason});
    return GivenRewards::Give(rewards, eTLocationType::Event, eTEarnLocation::event_missionpass);
  };
  GivenRewards given = give(free, "event_mission_pass_free");
  given.Add(give(paid, "event_mission_pass_pass"));
  GiveMarked({});  // Saves the marks together with what was given.
  return given;
}

GivenRewards MissionPassManager::Claim(int milestone, ePassSide side) {
  Rewards free, paid;
  // Only the list of the chosen side can fill; the other one stays empty.
  TakeIfReady(milestone, side, side == ePassSide::Free ? free : paid);
  return Give(free, paid);
}

GivenRewards MissionPassManager::ClaimAll() {
  Rewards free, paid;
  for (const MissionPassRewardConfigItem& row : missionPassRewards) {
    TakeIfReady(row.Milestone, ePassSide::Free, free);
    TakeIfReady(row.Milestone, ePassSide::Paid, paid);
  }
  // Comes after the loop, so all steps share one save.
  return Give(free, paid);
}
