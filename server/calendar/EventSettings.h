// EventSettings.h: the settings of an event in the form in which games read them: a list of plain values, and of addresses
// at which its tables are.
//
//   {"keys": {"Days": 3}, "tables": {"ConfigURL": "pinatas"}}                                            in the calendar
//   [{"key": "Days", "val": "3"}, {"key": "ConfigURL", "val": "http://127.0.0.1:51002/tables/pinatas.csv"}]   for games
#pragma once
#include <filesystem>
#include <nlohmann/json.hpp>
#include <string>
#include <vector>

namespace home {

struct EventSettings {
  // `entry` is a line of the calendar, or one of the line's segments or tags.
  EventSettings(const std::string& contentFolder, const nlohmann::json& entry);

  nlohmann::json list = nlohmann::json::array();
  std::vector<std::filesystem::path> files;  // that the settings name: tables, and whatever else games download
};

}  // namespace home
