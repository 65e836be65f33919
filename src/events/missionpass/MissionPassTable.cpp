// MissionPassTable.cpp: finds steps and chests, and what is in them.
#include "events/missionpass/MissionPassTable.h"

FIELDS_OF(MissionPassRewardConfigItem, Milestone, LimitScore, ChinaAdsUnlockAmount, ChestFree, rewardFreeType, rewardFreeAmount,
          rewardFreeAddType, ChestPass, rewardPassType, rewardPassAmount, rewardPassAddType)
FIELDS_OF(MissionPassChestConfigItem, NameChest)

const MissionPassTable::Step* MissionPassTable::Find(int milestone) const {
  // Searches by number, so the rows needn't be in order; of two rows with the same number the
  // first counts. The pointer leads into the table's own list and is valid only as long as that
  // list is.
  auto step = std::ranges::find(missionPassRewards, milestone, &Step::Milestone);
  return step == missionPassRewards.end() ? nullptr : &*step;
}

int MissionPassTable::TicketsFor(int milestone) const {
  const Step* step = Find(milestone);
  // 0 is kept for a missing step, and AddTickets and FillBy recognise one by it. A row with a
  // limit of 0 or -5 therefore needs 1 ticket.
  return step ? std::max(step->LimitScore, 1) : 0;  // A limit that a designer has mistyped doesn't end the season here.
}

const MissionPassTable::Chest* MissionPassTable::FindChest(const std::string& name) const {
  auto chest = std::ranges::find(missionPassChests, name, &Chest::NameChest);
  return chest == missionPassChests.end() ? nullptr : &*chest;
}

MissionPassTable::Rewards MissionPassTable::BonusBankRewards() const {
  const Chest* bank = FindChest(BONUS_BANK);
  return bank ? bank->Rewards() : Rewards();
}

MissionPassTable::Rewards MissionPassTable::RewardsOf(int milestone, ePassSide side) const {
  const Step* step = Find(milestone);
  if (!step) return {};
  const bool isFree = side == ePassSide::Free;
  const std::string& chestName = isFree ? step->ChestFree : step->ChestPass;
  // A chest's name takes precedence over the single reward. If the table of chests has no such
  // row, the side gives nothing, even if a single reward is filled in.
  if (!chestName.empty()) {
    const Chest* chest = FindChest(chestName);
    return chest ? chest->Rewards() : Rewards();
  }
  const PrimitiveRewardInfo free(step->rewardFreeType, step->rewardFreeAmount, step->rewardFreeAddType);
  const PrimitiveRewardInfo paid(step->rewardPassType, step->rewardPassAmount, step->rewardPassAddType);
  const PrimitiveRewardInfo& reward = isFree ? free : paid;
  return reward.GivesAnything() ? Rewards{reward} : Rewards();  // Only newer versions of the game may know it.
}

eChestType MissionPassTable::ChestOf(int milestone, ePassSide side) const {
  const Step* step = Find(milestone);
  if (!step) return eChestType::None;
  // A name that is no eChestType gives None as well, though RewardsOf may still find a chest of
  // that name. None therefore doesn't prove that the side has a single reward.
  return Parse<eChestType>(side == ePassSide::Free ? step->ChestFree : step->ChestPass, true).value_or(eChestType::None);
}
