// EconomyTable.h: a table for the designers of the game's economy. ExportResourceManager has two: one of what the player got, and
// one of what the player spent. A row holds everything that came from one place, or went to it, in the same play of a level.
//
//   table.Book({.location = "Play Level"}, situation).Add(ePrimitiveRewardType::Coin, 900, ePrimitiveRewardAddType::Item);
//
// Such a table lasts for years. So rows of older days are summed up by day and place, and are saved packed.
#pragma once
#include "config/rewards/PrimitiveRewardInfo.h"

// When it happened. The fields of the records here are the columns of the tables, in this order.
struct EconomySituation {
  FIELDS(EconomySituation)
  int playId = 0;         // the number of the row, from 1
  std::string levelType;  // "story" or "challenge"
  int level = 0;
  std::string challengeId;
  int maxLevel = 0;       // the player's highest level
  int playOrder = 0;      // how often the level was played, with this play
  std::string winStatus;  // "0": never won, "1": won at the first try, "2": won later
  std::string day;        // GameData::DayPlayed
  bool IsSame(const EconomySituation& other) const;  // The number of the row doesn't matter.
};

// The columns of boosters and powers have older names; the .cpp file translates them.
struct EconomyAmounts {
  FIELDS(EconomyAmounts)
  int coin = 0, bomb = 0, rainbow = 0, thunder = 0, laser = 0, thunderBolt = 0, colorBrush = 0, rocket = 0;
  int64_t thunderBoltTime = 0, colorBrushTime = 0, rocketTime = 0;  // seconds
  int card = 0;
  void Add(ePrimitiveRewardType rewardType, int amount, ePrimitiveRewardAddType addType);
  void Add(const EconomyAmounts& other);
};

// Something that the player got.
struct ExportSourceDataItem {
  FIELDS(ExportSourceDataItem)
  EconomySituation situation;
  std::string resourceType, resourceReason, price;
  EconomyAmounts amounts;
  bool IsSamePlace(const ExportSourceDataItem& other) const;
};

// Something that the player spent.
struct ExportSinkDataItem {
  FIELDS(ExportSinkDataItem)
  EconomySituation situation;
  std::string location;
  EconomyAmounts amounts;
  bool IsSamePlace(const ExportSinkDataItem& other) const { return location == other.location; }
};

template <class Item>
class EconomyTable {
 public:
  std::vector<Item> rows;  // in the order of their days

  // The amounts to which something is added: those of the last row if it has the same place and situation, or else of a new one.
  EconomyAmounts& Book(const Item& place, const EconomySituation& now);
  // Leaves one row for each place on each day before this one.
  void SumUpBefore(int firstDayInFull);
  EconomyAmounts Total() const;
  std::string Write() const;  // as a table with a line of names

  // What is saved: the days before today packed, and today's rows as a table.
  struct Saved {
    std::string oldDays, today;
  };
  Saved Save(const std::string& today);
  void Load(const Saved& saved);  // adds the saved rows

 private:
  // The days before today are packed once, and used again for each save until SumUpBefore is called.
  struct PackedDays {
    std::string text;
    size_t rows = 0;
  };
  std::optional<PackedDays> packed;
};
