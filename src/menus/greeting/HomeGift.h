// HomeGift.h: a gift that waits for the player at home and has no screen of its own, such as the prize of a race that has
// ended. The home gives all gifts that are due in one go, and shows them in one popup: see eHomeKind::Gift.
//
//   static HomeGift TakeGift() { return {I->TakePrize(), {.textTitle = "DuckRace_Name", .chestType = eChestType::Chest11}}; }
#pragma once
#include "menus/rewards/BaseChestRewardPopup.h"

struct HomeGift {
  GivenRewards given;  // The player owns them already.
  ChestReward look;    // How the popup looks if this is the only gift.
  // Terms for what the gift is for. A popup with several gifts lists them all.
  std::vector<std::string> names = {look.textTitle};

  // The highest priority among all gifts that are due; 0 if there is none.
  static int HighestPriority();
  // Gives all gifts that are due, as one gift. It may be empty.
  static HomeGift TakeAll();
};
