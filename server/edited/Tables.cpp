/*
 * Turns the text of a sheet into rows whose cells are found by column name in any case, and cells
 * into numbers or lists.
 */
#include "edited/Tables.h"

#include <strings.h>

#include "engine/core/Text.h"
#include "engine/data/SheetRows.h"

namespace home {

bool IsSame(const std::string& one, const std::string& other) { return ::strcasecmp(one.c_str(), other.c_str()) == 0; }
bool InAnyCase::operator()(const std::string& one, const std::string& other) const {
  return ::strcasecmp(one.c_str(), other.c_str()) < 0;
}

std::vector<Row> ReadTable(const std::string& csv) {
  constexpr size_t FIRST_ROW = 2;
  const std::vector<SheetRows::Row> rows = SheetRows::Split(csv);
  std::vector<Row> table;
  // An empty first cell ends the table, too, even if others in that row are filled.
  for (size_t i = FIRST_ROW; i < rows.size() && !rows[i].empty() && !rows[i][0].empty(); i++) {
    Row row;
    // A short row lacks its last columns altogether, and cells beyond the named columns are
    // dropped.
    for (size_t k = 0; k < rows[0].size() && k < rows[i].size(); k++) row[rows[0][k]] = rows[i][k];
    table.push_back(std::move(row));
  }
  return table;
}

int ToNumber(const std::string& cell) { return int(Text::ToInt(cell, true).value_or(0)); }

std::vector<std::string> ToList(const std::string& cell) {
  // Starts with one part, so an empty cell gives one empty name, not an empty list; "Coin;" gives
  // "Coin" and "".
  std::vector<std::string> parts(1);
  for (char letter : cell) {
    if (letter == ';') parts.emplace_back();
    else if (letter != ' ') parts.back() += letter;  // no name has a blank in it
  }
  return parts;
}

}  // namespace home
