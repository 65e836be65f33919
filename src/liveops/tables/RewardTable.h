// RewardTable.h: the text of an event's table, and what its rows give. The names of the columns say what they hold:
// "rewardType" stands with "amount" and "addType", "reward1Type" with "reward1Amount" and "reward1AddType". So the same
// rules hold for the tables of all events.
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
    bool AreComplete() const { return amount != NONE && way != NONE; }
  };

  explicit RewardTable(std::string_view csv);

  const std::vector<Row> rows;
  const size_t end;  // The row behind the last one that counts. A row with an empty first cell ends the table.
  const std::vector<Goods> goods;

  const std::string& Cell(size_t row, size_t column) const;  // "" if the row is shorter.
  size_t Column(std::string_view name) const;                // NONE if there is none.
  bool HasRow(std::string_view name) const;                  // By its first cell.

  // A reward as its cells write it. A cell may list several, joined by semicolons.
  struct WrittenReward {
    std::string kind, amount, way;
    double Count() const;  // The amount as a number. 0 if it is none.
    bool GivesAnything() const;
  };
  std::vector<WrittenReward> RewardsIn(size_t row, const Goods& columns) const;
  // Steps of the season pass may name a chest in place of a reward. The chest's own table says what is in it.
  bool NamesChest(size_t row, const Goods& columns) const;
};
