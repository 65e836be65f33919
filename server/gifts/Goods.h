// Goods.h: what gifts and prizes consist of, such as 200 coins or a bomb for an hour.
//
// Games know each kind of goods by a number. Designers write names instead: into tables, and into codes.json and
// rewards.json.
//
//   json goods = GoodsOf(row);   // [{"rewardType": 0, "amount": 200, "addType": 0}]
#pragma once
#include <nlohmann/json.hpp>

#include "edited/Tables.h"

namespace home {

extern const std::vector<std::string> REWARDS;  // the names of all kinds; games know a kind by its place in this list
int RewardKind(const std::string& name);        // that place; throws an UnknownName if there is no such kind
int RewardWay(const std::string& name);         // how an amount counts: 0 pieces, 1 seconds, 2 packs of cards

// The goods of a table's row, as mail holds them. They stand in its columns `rewardTypeList`, `rewardAmountList` and
// `rewardAddTypeList`.
nlohmann::json GoodsOf(const Row& row);
// Whether `GoodsOf` has everything that the row names. If a designer's mistake costs a part of a prize, the whole row isn't
// used.
bool GivesAll(const Row& row);

// Replaces the names in a list of goods by numbers, and throws what can't be given. The entries of the list may also be
// places of a ranking, which have such a list as their "items".
void ReadGoods(nlohmann::json& goods);

}  // namespace home
