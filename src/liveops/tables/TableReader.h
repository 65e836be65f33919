// TableReader.h: reads a table of an event, as a spreadsheet exports it, into records whose type lists its fields.
//
// The first row names the fields, the second is for remarks, and the first row with an empty first cell ends the table.
// Entries of a list are joined by ";", pairs by "-". A cell that doesn't fit is a fault, and leaves its field at the
// default. RewardTable.h says what becomes of the prize if the cell belongs to a reward.
#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "liveops/tables/EventTable.h"

struct TypeInfo;

namespace TableReader {
struct Fault {
  size_t line;  // In the spreadsheet, from 1 on.
  std::string text;
};

struct Findings {
  std::string problem;        // Why no event can use the table. Empty if events can.
  std::vector<Fault> faults;  // Cells that don't fit, and rewards that give nothing.
  // Rewards of kinds that this version of the game doesn't know. For players these are no faults: a newer version may know
  // them. For designers they are, since their game is as new as their tables.
  std::vector<Fault> unknownKinds;

  // The first fault with its line. "" if there is none.
  std::string FirstFault() const;
};

// What is withheld if a cell of a reward is faulty. Usually the whole prize waits until the table is mended. If it can't wait,
// the faulty reward alone is missing. Designers see each row as it is.
enum class eWithhold { WholePrize, FaultyReward, Nothing };

// Fills `rows`, a vector of the type `list`.
Findings Read(std::string_view csv, const ValueType& list, void* rows, eWithhold withhold);
// Reads the table only to see what is wrong with it. Here a table without rows is a problem, and one that lacks a column. A
// missing row that the event needs is a fault.
Findings Check(std::string_view csv, const EventTable& table);
// The first column that is missing, or "". A table needs a column for each field of its rows, unless FIELDS_OF marks that as
// Optional.
std::string MissingColumn(std::string_view csv, const TypeInfo& row);
}  // namespace TableReader
