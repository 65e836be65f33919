// PriceText.h: a price in words.
#pragma once
#include <string>

struct PackageInfo;

namespace PriceText {
// The same in every language, for what is booked: "$1.99", "22,000 VND".
std::string Of(const PackageInfo& pack);
std::string Of(const std::string& currency, float amount);
// As the player's language writes it: "1,99 $", "1,99 EUR", "22.000 VND". English keeps the words that it is given.
std::string Spoken(const std::string& currency, double amount, const std::string& english);
}  // namespace PriceText
