// TableRules.h: what must hold in any table of an event, whatever it is for. Its columns say what they hold.
#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <vector>

struct PackWorth {
  std::string pack;  // of the store
  size_t line;
  double worth;      // of all that its rows bring, in coins
};
// Why a file is no table at all, as its first line shows; empty when it is one.
std::string SlipOfFile(std::string_view text);
// Calls `tell` with the line, what is wrong, and whether that is only a warning. Gives the packs that the table fills.
using TellTable = std::function<void(size_t line, const std::string& text, bool isWarning)>;
std::vector<PackWorth> CheckTable(std::string_view csv, const struct TypeInfo& rows, const TellTable& tell);
// What is wrong with a reward of a known kind, as "Bomb", "2", "Item"; no text when nothing is.
struct RewardSlip {
  std::string text;
  bool isWarning = false;
};
RewardSlip SlipOfReward(const std::string& kind, const std::string& amount, const std::string& way);

// A reward in coins; 0 of an unknown kind. An amount of time is in seconds.
double WorthOf(const std::string& kind, double amount, bool isTime);
constexpr double MOST_FREE = 1500;  // coins; more than that is rarely given away

// Everything that the table brings together.
double WorthOfTable(std::string_view csv);
