// RewardTable.h: the text of an event's table, and what its rows give. The names of the columns say what they hold:
// "rewardType" stands with "amount" and "addType", "reward1Type" with "reward1Amount" and "reward1AddType". So the same
// rules hold for the tables of all events.
//
// A row that names goods and gives none has a slip, as "Bonus,Coin,,Item" without its amount. The rule for slips is: they may
// delay a prize, but never take away more than the faulty cell itself.
//   - If the device has a good table already, that one stays in use.
//   - If not, the whole prize is withheld until the table is mended (PrimitiveRewardInfo::WITHHELD): a player who got a part
//     of it now would never get the rest. An offer isn't sold until then: see SOLD_WHOLE in BaseDynamicEvent::GetConfigOf.
//   - When the player's last window is settled, nothing can wait any longer. Then only the faulty reward itself is missing.
//
// A reward of a kind that this version of the game doesn't know is no slip, since the server's tables may be made for a
// newer version. Only that reward is missing, and nothing waits for it.
#pragma once
#include <string>
#include <string_view>
#include <vector>

struct RewardTable {
  using Row = std::vector<std::string>;
  static constexpr size_t NONE = std::string::npos;  // Stands for a column that the table lacks.
  static constexpr size_t FIRST_ROW = 2;             // The first row names the columns, the second is for remarks.
  // The columns that together say what is given: a reward's kind, its amount, and how it counts ("Item" or "Time").
  struct Goods {
    size_t kind, amount, way;
    // "reward1Type" and "reward2Type" are two parts of one prize. "rewardFreeType" and "rewardPassType" are two prizes.
    bool isNumbered = false;
    bool AreComplete() const { return amount != NONE && way != NONE; }
  };

  explicit RewardTable(std::string_view csv);

  const std::vector<Row> rows;
  const size_t end;  // The row behind the last one that counts. A row with an empty first cell ends the table.
  const std::vector<Goods> goods;

  const std::string& Cell(size_t row, size_t column) const;  // "" if the row is shorter.
  size_t Column(std::string_view name) const;                // NONE if there is none.
  bool HasRow(std::string_view name) const;                  // By its first cell.

  // Why this row gives less than it names in these columns, or "" if it gives everything. Cells that don't fit their column
  // at all are not looked for here: TableReader finds them.
  std::string SlipOf(size_t row, const Goods& columns) const;
  // The rewards that one row names in one group of columns.
  struct Place {
    size_t row;
    const Goods& columns;
  };
  // Do the rewards of these two places belong to one prize?
  bool AreOnePrize(const Place& place, const Place& other) const;

  // A reward as its cells write it. A cell may list several, joined by semicolons.
  struct WrittenReward {
    std::string kind, amount, way;
    double Count() const;     // The amount as a number. 0 if it is none.
    bool NamesGoods() const;  // `kind` is the name of a reward.
    bool GivesAnything() const;
  };
  std::vector<WrittenReward> RewardsIn(size_t row, const Goods& columns) const;
  // Steps of the season pass may name a chest in place of a reward. The chest's own table says what is in it.
  bool NamesChest(size_t row, const Goods& columns) const;
};
