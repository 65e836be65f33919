// EventTable.h: what is known of a table before it is read: the event's manager says it when it asks for the rows.
#pragma once
#include <string>

struct ValueType;

struct EventTable {
  std::string key;                  // The setting that names the table.
  const ValueType* rows = nullptr;  // The type of the vector that takes its rows. It lives as long as the game.
  std::string neededRow;            // The first cell of a row that the table can't lack. "" if there is none.
};
