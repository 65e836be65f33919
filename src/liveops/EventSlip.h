// EventSlip.h: a slip that only the event itself can see: each cell fits, but players get less than was meant, as from a chest that no
// row fills. Its manager names the first one in Problem(), and HandleConfig tells it. Players get the event as it is; the program
// `content` tells designers the line.
//
//   EventSlip LadderManager::Problem() const {
//     return FirstSlip(KEY_CONFIG_URL, steps, [](const Step& step) { return step.wins < 1 ? "a step without a win; from 1 on" : ""; });
//   }
//   bool LadderManager::HandleConfig() {
//     steps = GetConfig<Step>(KEY_CONFIG_URL);
//     Problem().Tell();
//     …
#pragma once
#include <string>
#include <vector>

#include "engine/core/Map.h"
#include "liveops/TableFaults.h"

struct EventSlip {
  std::string key;  // of the table or the setting
  std::string text;  // what is wrong; what would fit. Empty: nothing is
  size_t row = 0;  // of the table, from 0

  explicit operator bool() const { return !text.empty(); }
  void Tell() const {
    if (!text.empty() && TableFaults::onSlip) TableFaults::onSlip(key, row + 3, text);
  }
};

// A setting that should be one of these names, and isn't.
EventSlip NoSuchName(const char* key, const std::string& value, const struct EnumInfo& names);

// The first of these settings that is no number from 0 on.
EventSlip FirstWithoutNumber(const Map<std::string, std::string>& settings, std::initializer_list<const char*> keys);

// The first row for which the rule has words.
template <class Row, class F>
EventSlip FirstSlip(const char* key, const std::vector<Row>& rows, F&& rule) {
  for (size_t i = 0; i < rows.size(); i++)
    if (std::string text = rule(rows[i]); !text.empty()) return {key, text, i};
  return {};
}
