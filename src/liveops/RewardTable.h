// RewardTable.h: the text of an event's table, and what its rows give. The names of the columns say what they hold: "rewardType" stands
// with "amount" and "addType", "reward1Type" with "reward1Amount" and "reward1AddType". So one rule holds for the tables of all events.
//
// A row that names goods and gives none is a slip, as "Bonus,Coin,,Item" without its amount. A good table that the device has already
// then stays in use. Where there is none, the reader withholds the whole prize until the table is mended
// (PrimitiveRewardInfo::WITHHELD): a player who gets a part of a prize would never get the rest.
#pragma once
#include <string>
#include <string_view>
#include <vector>

struct RewardTable {
  using Row = std::vector<std::string>;
  // Columns that together say what is given. Some tables lack one: then it is NONE.
  struct Goods {
    size_t kind, amount, way;
  };
  static constexpr size_t NONE = std::string::npos;

  std::vector<Row> rows;  // the first one names the columns, the second one is for remarks
  size_t end = 0;  // behind the last row that counts: the first row with an empty first cell ends the table
  std::vector<Goods> goods;

  explicit RewardTable(std::string_view csv);
  const std::string& Cell(size_t row, size_t column) const;  // "" beyond the end of a row
  size_t Column(std::string_view name) const;

  // Why this row gives less than it names; "" when it gives all. A cell that doesn't fit its column at all is told by the reader.
  std::string SlipOf(size_t row) const;
  // A prize is a row that lists several goods, or else all rows with the same first cell. Where that cell is the reward itself, the whole
  // table is one prize.
  bool AreOnePrize(size_t row, size_t other) const;
  // Does this table have all that `last` has, in the same order? Amounts may have grown, and empty cells may have been filled.
  bool OnlyAddsTo(const RewardTable& last) const;

 private:
  std::vector<Goods> FindGoods() const;
  bool IsRowOf(size_t row, const RewardTable& last, size_t lastRow) const;
};
