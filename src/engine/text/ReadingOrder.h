// ReadingOrder.h: the order of letters in texts that are read from the right, such as Arabic and Hebrew. Numbers and foreign
// words inside them are still read from the left, and may hold words that turn around again.
#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace ReadingOrder {
// For each byte of the text, how often the reading direction has turned there: 0, 2, … are read from the left, 1, 3, … from the
// right. The list is empty when all of the text is read from the left.
std::vector<uint8_t> Turns(std::string_view text);
// Takes the turns of the letters of one line. Gives the indexes of these letters in the order in which they stand on the
// screen, beginning at the left.
std::vector<int> FromTheLeft(const std::vector<uint8_t>& turns);
// Marks a text, such as a player's name, so that it can stand in another one without changing the order of that one.
std::string Apart(const std::string& text);
}  // namespace ReadingOrder
