// TableRules.h: checks the tables of events by rules that hold for all of them. The names of the columns say what a table holds.
#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <vector>

struct PackWorth {
  std::string pack;  // Its name in the store.
  size_t line;
  double worth;      // The value in coins of all that its rows give.
};
// Calls `tell` for each mistake, with its line, a description, and whether it is only a warning. Returns the packs whose contents
// the table sets.
using TellTable = std::function<void(size_t line, const std::string& text, bool isWarning)>;
std::vector<PackWorth> CheckTable(std::string_view csv, const struct TypeInfo& rows, const TellTable& tell);
// What is wrong with a reward of a known kind, such as "Bomb", "2", "Item". The text is empty if nothing is.
struct RewardSlip {
  std::string text;
  bool isWarning = false;
};
RewardSlip SlipOfReward(const std::string& kind, const std::string& amount, const std::string& way);

// The value of a reward in coins; 0 for an unknown kind. If `isTime`, the amount is a time in seconds.
double WorthOf(const std::string& kind, double amount, bool isTime);
constexpr double MOST_FREE = 1500;  // In coins. Gifts are rarely worth more.

// The value in coins of all that the table gives.
double WorthOfTable(std::string_view csv);
