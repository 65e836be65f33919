// MissionPassTable.h: the steps of a season of the pass, and what they give. Two tables of the season say it.
#pragma once
#include "config/rewards/ChestConfig.h"
#include "liveops/tables/EventItemInfo.h"

// A step, as the table has it.
struct MissionPassRewardConfigItem {
  FIELDS(MissionPassRewardConfigItem)
  int Milestone = 0;                 // The step's number, from 1.
  int LimitScore = 0;                // Tickets that fill it.
  int ChinaAdsUnlockAmount = 0;      // In editions without payments: videos to watch for the reward of the paid side.
  std::string ChestFree, ChestPass;  // A row of the table of chests. Empty: the side has the single reward below.
  ePrimitiveRewardType rewardFreeType{}, rewardPassType{};
  int rewardFreeAmount = 0, rewardPassAmount = 0;
  ePrimitiveRewardAddType rewardFreeAddType = ePrimitiveRewardAddType::Item, rewardPassAddType = ePrimitiveRewardAddType::Item;
};

struct MissionPassChestConfigItem : RewardLists {
  FIELDS(MissionPassChestConfigItem)
  std::string NameChest;  // If this is the name of an eChestType, the chest looks like that one.
};

// The two sides of each step: for everybody, and for players who have the pass.
enum class ePassSide : int { Free, Paid };

class MissionPassTable {
 public:
  using Rewards = std::vector<PrimitiveRewardInfo>;
  using Step = MissionPassRewardConfigItem;
  using Chest = MissionPassChestConfigItem;
  static constexpr const char* BONUS_BANK = "Bonus Bank";  // The chest that comes with the last step. Each table has it.

  MissionPassTable() = default;
  MissionPassTable(std::vector<Step> steps, std::vector<Chest> chests)
      : missionPassRewards(std::move(steps)), missionPassChests(std::move(chests)) {}

  const std::vector<Step>& Steps() const { return missionPassRewards; }
  bool HasSteps() const { return !missionPassRewards.empty(); }
  bool HasChests() const { return !missionPassChests.empty(); }
  int LastStep() const { return missionPassRewards.empty() ? 0 : missionPassRewards.back().Milestone; }
  const Step* Find(int milestone) const;  // None if the table lacks this step.
  int TicketsFor(int milestone) const;    // What fills this step. 0 if the table lacks it.

  Rewards RewardsOf(int milestone, ePassSide side) const;
  eChestType ChestOf(int milestone, ePassSide side) const;  // None for a single reward.
  Rewards BonusBankRewards() const;

 private:
  const Chest* FindChest(const std::string& name) const;

  std::vector<Step> missionPassRewards;
  std::vector<Chest> missionPassChests;
};
