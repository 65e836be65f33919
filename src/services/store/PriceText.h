// PriceText.h: writes a price as text.
#pragma once
#include <string>

struct PackageInfo;

namespace PriceText {
// The same in every language, for instance "$1.99" or "22,000 VND".
std::string Of(const PackageInfo& pack);
std::string Of(const std::string& currency, float amount);
// As the player's language writes it: "1,99 $", "1,99 EUR", "22.000 VND". In English, `english` is returned as it is.
std::string Spoken(const std::string& currency, double amount, const std::string& english);
}  // namespace PriceText
