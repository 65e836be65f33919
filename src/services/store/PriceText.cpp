#include "services/store/PriceText.h"

#include <cmath>

#include "engine/core/Text.h"
#include "engine/data/Terms.h"
#include "services/store/IAPPackages.h"

// Vietnamese money has no cents. Thousands are separated: "22,000 VND".
static std::string Dong(double amount) {
  constexpr int GROUP = 3;  // digits
  std::string digits = Text::Format("{0:#}", int64_t(amount));
  for (int place = int(digits.size()) - GROUP; place > 0; place -= GROUP) digits.insert(size_t(place), 1, ',');
  return digits + " VND";
}

std::string PriceText::Of(const PackageInfo& pack) {
  if (pack.Currency.empty()) return Text::Format("${0:0.00}", pack.Price);
  return pack.Currency == "VND" ? Dong(pack.Price) : pack.DisplayPrice;
}

std::string PriceText::Of(const std::string& currency, float amount) {
  if (currency.empty() || currency == "USD") return Text::Format("${0:0.00}", amount);
  return currency == "VND" ? Dong(amount) : Text::Format("{0} {1}", amount, currency);
}

std::string PriceText::Spoken(const std::string& currency, double amount, const std::string& english) {
  if (Terms::Language() == "en") return english;
  // A large price without cents is written without them: it is probably in a currency that has none.
  constexpr double LARGE = 100;
  const bool isLargeAndWhole = amount >= LARGE && amount == std::floor(amount);
  const bool hasCents = currency != "VND" && !isLargeAndWhole;
  const bool isDollar = currency.empty() || currency == "USD";
  return Text::Format(hasCents ? "{0:N2}\u00A0{1}" : "{0:N0}\u00A0{1}", amount, isDollar ? "$" : currency);
}
