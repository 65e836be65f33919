/*
 * Turns the names that designers write for goods into the numbers that games know, by two paths.
 * Rows of tables become a new list, which leaves out amounts below 1. Lists in JSON are changed in
 * place, and there a bad entry throws instead. Both paths look names up through the same two
 * functions, so a name means the same number in either.
 */
#include "gifts/Goods.h"

#include <algorithm>

#include "edited/Slips.h"

namespace home {

using json = nlohmann::json;

// The order is part of what games and stored mail rely on: a name put in the middle would shift
// the numbers of all after it.
const std::vector<std::string> REWARDS = {"Coin",       "Bomb",    "Hammer",        "Clock",  "TNT",     "Horseshoe",
                                          "RocketBall", "Colours", "DoubleCollect", "Live",   "Shooter", "Bronze",
                                          "Silver",     "Gold",    "Diamond",       "Mystery"};

int RewardKind(const std::string& name) {
  auto kind = std::ranges::find_if(REWARDS, [&](const std::string& each) { return IsSame(each, name); });
  if (kind == REWARDS.end()) throw UnknownName(UnknownName::Reward, name, "no reward is called \"" + name + "\"");
  return int(kind - REWARDS.begin());
}

// An unknown name counts as pieces, without an error. Callers that must notice a slip check for it
// themselves.
int RewardWay(const std::string& name) {
  if (IsSame(name, "Time")) return 1;
  return IsSame(name, "CollectionPack") ? 2 : 0;
}

// ---- In tables

json GoodsOf(const Row& row) {
  // The three lists belong together by position. If amounts or ways run out before kinds, `at`
  // throws.
  const std::vector<std::string> kinds = ToList(row.at("rewardTypeList")), amounts = ToList(row.at("rewardAmountList"));
  const std::vector<std::string> ways = ToList(row.at("rewardAddTypeList"));
  json goods = json::array();
  for (size_t i = 0; i < kinds.size(); i++) {
    const int amount = ToNumber(amounts.at(i));
    if (amount < 1) continue;  // a slip in the table must never take something from a player
    goods.push_back({{"rewardType", RewardKind(kinds[i])}, {"amount", amount}, {"addType", RewardWay(ways.at(i))}});
  }
  return goods;
}

bool GivesAll(const Row& row) {
  const std::string& kinds = row.at("rewardTypeList");
  // Kinds with the amounts 5, 0 and 1 give two goods for three names, so the answer is false.
  return kinds.empty() || GoodsOf(row).size() == ToList(kinds).size();
}

// ---- In codes.json and rewards.json

static void ReadReward(json& reward) {
  constexpr int MOST = 10'000'000;  // of one kind in one gift; pieces or seconds
  constexpr int LAST_WAY = 2;
  Expect(reward.is_object() && reward.contains("rewardType"),
         "rewardType is missing; as {\"rewardType\": \"Coin\", \"amount\": 200}");
  // `[]` adds a missing member as null. A missing way then becomes 0, while a missing amount is
  // refused below.
  json &kind = reward["rewardType"], &way = reward["addType"], &amount = reward["amount"];
  if (kind.is_string()) kind = RewardKind(kind);
  if (way.is_string()) {
    // `RewardWay` returns 0 for "Item" and for unknown names alike, so only the second test tells
    // them apart.
    Expect(RewardWay(way) > 0 || IsSame(way, "Item"), "addType can't be " + way.dump() + "; Item, Time or CollectionPack");
    way = RewardWay(way);
  }
  if (way.is_null()) way = 0;
  Expect(kind.is_number_integer() && kind >= 0 && kind < REWARDS.size(), "there is no reward " + kind.dump());
  Expect(way.is_number_integer() && way >= 0 && way <= LAST_WAY,
         "addType can't be " + way.dump() + "; Item, Time or CollectionPack");
  Expect(amount.is_number_integer() && amount >= 1, "amount is " + amount.dump() + "; a whole number from 1 on");
  Expect(amount <= MOST, "amount is " + amount.dump() + "; " + std::to_string(MOST) + " at most");
}

void ReadGoods(json& goods) {
  Expect(goods.is_array(), "goods stand in [ and ]");
  for (size_t i = 0; i < goods.size(); i++) {
    const bool isPlace = goods[i].is_object() && goods[i].contains("items");
    try {
      if (isPlace) ReadGoods(goods[i]["items"]);
      else ReadReward(goods[i]);
    } catch (Mistake& mistake) {
      const std::string entry = std::to_string(i) + (isPlace ? "/items" : "");
      // The place grows from the inside out: reward 2 of place 0 is first "2", then "0/items/2".
      mistake.place = mistake.place.empty() ? entry : entry + "/" + mistake.place;
      throw;
    }
  }
}

}  // namespace home
