// Tables.h: reads the tables that designers keep in content/tables, such as the prizes of an event.
#pragma once
#include <map>
#include <string>
#include <vector>

namespace home {

// The names in tables may be written in capitals or small letters.
bool IsSame(const std::string& one, const std::string& other);
struct InAnyCase {
  bool operator()(const std::string& one, const std::string& other) const;
};

using Row = std::map<std::string, std::string, InAnyCase>;  // the cells of a row, by column

// The first row of a table names its columns, the second one is for remarks, and an empty one ends it. The game reads tables
// in the same way.
std::vector<Row> ReadTable(const std::string& csv);

int ToNumber(const std::string& cell);                     // "1,500" is 1500, and a text without a number is 0
std::vector<std::string> ToList(const std::string& cell);  // "Coin; Bomb" is {"Coin", "Bomb"}

}  // namespace home
