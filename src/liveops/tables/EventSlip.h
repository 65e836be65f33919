// EventSlip.h: a fault in a table or setting that only the event itself can see, such as a card that no album has. The event's
// manager finds the first one in a method Problem(), and HandleConfig reports it. Players get the event as it is. The program
// `content` tells designers the line. Rules that a table can be checked by alone stand in Services/TableColumns.json instead:
// the server refuses a table that breaks them.
//
//   EventSlip LadderManager::Problem() const {
//     return FirstSlip(KEY_CONFIG_URL, steps, [](const Step& step) { return IsCard(step.card) ? "" : "no album has this card"; });
//   }
//   bool LadderManager::HandleConfig() {
//     steps = GetConfig<Step>(KEY_CONFIG_URL);
//     Problem().Tell();
//     …
#pragma once
#include <string>
#include <vector>

#include "engine/core/Map.h"
#include "liveops/tables/TableFaults.h"

struct EventSlip {
  std::string key;  // The setting, or the setting that names the table.
  std::string text;  // What is wrong, and what would fit. Empty if there is no fault.
  size_t row = 0;  // The row of the table, from 0 on.

  explicit operator bool() const { return !text.empty(); }
  // Reports the fault, if there is one.
  void Tell() const {
    if (!text.empty() && TableFaults::onSlip) TableFaults::onSlip(key, TableFaults::LineOfRow(row), text);
  }
};

// The fault of a setting whose value must be one of these names, and isn't.
EventSlip NoSuchName(const char* key, const std::string& value, const struct EnumInfo& names);

// Finds the first of these settings that is no whole number from 0 on.
EventSlip FirstWithoutNumber(const Map<std::string, std::string>& settings, std::initializer_list<const char*> keys);

// Finds the first faulty row. `rule(row)` returns what is wrong with it, or "".
template <class Row, class F>
EventSlip FirstSlip(const char* key, const std::vector<Row>& rows, F&& rule) {
  for (size_t i = 0; i < rows.size(); i++) {
    const std::string text = rule(rows[i]);
    if (!text.empty()) return {key, text, i};
  }
  return {};
}
