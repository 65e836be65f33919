// ReadingOrder.h: texts that are read from the right, as Arabic and Hebrew, also with other words among them.
#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace ReadingOrder {
// How often the direction has turned at each byte: odd where it is read from the right. Empty when all is read from the left.
std::vector<uint8_t> Turns(std::string_view text);
// The places of letters with these turns, from the left to the right.
std::vector<int> FromTheLeft(const std::vector<uint8_t>& turns);
// For a text that others stand around: it turns by itself, and they stay where they are.
std::string Apart(const std::string& text);
}  // namespace ReadingOrder
