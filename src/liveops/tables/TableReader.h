// TableReader.h: reads a table of an event, as a spreadsheet exports it, into records whose type lists its fields.
//
// The first row names the fields, the second is for remarks, and the first row with an empty first cell ends the table.
// Entries of a list are joined by ";", pairs by "-". A cell that doesn't fit is a fault, and leaves its field at the
// default. If it belongs to a reward, the whole prize is withheld: see RewardTable.h.
#pragma once
#include <string>
#include <string_view>
#include <vector>

struct TypeInfo;
struct ValueType;

namespace TableReader {
struct Fault {
  size_t line;  // In the spreadsheet, from 1 on.
  std::string text;
};

struct Findings {
  std::string problem;        // Why no event can use the table. Empty if events can.
  std::vector<Fault> faults;  // Cells that don't fit, and rewards that give nothing.

  // The first fault with its line. "" if there is none.
  std::string FirstFault() const;
};

// What becomes of prizes in which a cell is faulty. Players must not get a part of a prize. Designers see each row as it is.
enum class eFaultyPrizes { Withheld, Shown };

// Fills `rows`, a vector of the type `list`.
Findings Read(std::string_view csv, const ValueType& list, void* rows, eFaultyPrizes faultyPrizes);
// Reads the table only to see what is wrong with it. Here a table without rows is a problem, and one that lacks a column.
Findings Check(std::string_view csv, const ValueType& list);
// The first column that is missing, or "". A table needs a column for each field of its rows, unless FIELDS_OF marks that as
// Optional.
std::string MissingColumn(std::string_view csv, const TypeInfo& row);
}  // namespace TableReader
