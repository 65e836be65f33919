// PlayerText.h: the rules for what players write. The game and the home server keep the same ones.
#pragma once
#include <set>
#include <string>
#include <string_view>

namespace PlayerText {
constexpr size_t SHORTEST_NAME = 3, LONGEST_NAME = 15;  // of players and teams, in 16-bit units
constexpr size_t SHORTEST_SECRET = 4, LONGEST_SECRET = 40;  // of an account's secret word, in letters
constexpr size_t LONGEST_MESSAGE = 80;                  // of the chat, in letters
// Letters of any script with the marks on them, digits, blanks and "_".
bool IsForNames(char32_t character);
// No picture signs, no loose accents.
bool IsForChat(char32_t character);
// To compare and to search: alike in capitals and small letters, and with accents that were typed by themselves.
std::string ToCompare(std::string_view text);

// Words that nobody should have to read: found whole, in any case. Digits and capitals within a name begin another word, so that "Hitler88" and
// "FuckYou" are found, too.
class BlockedWords {
 public:
  explicit BlockedWords(std::string_view list);  // each on a line of its own
  std::string Mask(const std::string& text) const;  // with "*" for each letter

 private:
  std::string MaskWord(const std::string& word) const;
  std::string MaskParts(const std::string& word) const;

  std::set<std::string> words;
};
}  // namespace PlayerText
