// PlayerText.h: the rules for texts that players write. The game and the home server share them.
#pragma once
#include <set>
#include <string>
#include <string_view>

namespace PlayerText {
constexpr size_t SHORTEST_NAME = 3, LONGEST_NAME = 15;      // names of players and teams, in 16-bit units
constexpr size_t SHORTEST_SECRET = 4, LONGEST_SECRET = 40;  // the secret word of an account, in letters
constexpr size_t LONGEST_MESSAGE = 80;                      // a message of the chat, in letters
constexpr int MOST_MARKS = 3;  // accents and the like on one letter; more would reach into the lines above
// May a name contain this character? Allowed are letters of any script with their accents, digits, blanks and "_".
bool IsForNames(char32_t character);
// May a message contain this character behind `before`? Pictures aren't allowed. Marks, such as accents and the vowels of
// Thai, need a letter before them.
bool IsForChat(std::string_view before, char32_t character);
// A form of the text for comparing and searching. It is the same for capital and small letters, and for letters whose
// accents were typed separately.
std::string ToCompare(std::string_view text);

// BlockedWords: hides words that nobody should have to read. They are found as whole words, in capital and small letters. A
// digit or a capital letter ends a word, so that "Hitler88" and "FuckYou" are found, too.
class BlockedWords {
 public:
  explicit BlockedWords(std::string_view list);     // each on a line of its own
  std::string Mask(const std::string& text) const;  // Replaces each letter of a blocked word by "*".

 private:
  std::string MaskWord(const std::string& word) const;
  std::string MaskParts(const std::string& word) const;

  std::set<std::string> words;
};
}  // namespace PlayerText
