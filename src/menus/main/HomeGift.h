// HomeGift.h: what is owed to the player and has no screen of its own. A pass of the home gives all of it at once, and shows one
// list: see eHomeKind::Gift.
//
//   static HomeGift TakeGift() { return {I->TakePrize(), {.textTitle = "DuckRace_Name", .chestType = eChestType::Chest11}}; }
#pragma once
#include "menus/popups/BaseChestRewardPopup.h"

struct HomeGift {
  GivenRewards given;  // marked and given in the same frame
  ChestReward look;    // when nothing else is in the list
  std::vector<std::string> names = {look.textTitle};  // terms of what it is for: a longer list names all of them
};
