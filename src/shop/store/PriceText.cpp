/*
 * Writes prices in two ways: one fixed form for all languages, and one that follows the player's
 * language. Dong amounts go their own way in both, without decimals.
 */
#include "shop/store/PriceText.h"

#include <cmath>

#include "engine/core/Text.h"
#include "engine/data/Terms.h"
#include "shop/store/IAPPackages.h"

static std::string Dong(double amount) {
  std::string digits = Text::Format("{0:#}", int64_t(amount));
  // Goes from the right, so that a comma put in doesn't shift the places still to come: 1234567
  // becomes 1234,567 and then 1,234,567.
  for (int place = int(digits.size()) - 3; place > 0; place -= 3) digits.insert(size_t(place), 1, ',');
  return digits + " VND";
}

std::string PriceText::Of(const PackageInfo& pack) {
  if (pack.Currency.empty()) return Text::Format("$ {0:0.00}", pack.Price);
  return pack.Currency == "VND" ? Dong(pack.Price) : pack.DisplayPrice;
}

std::string PriceText::Of(const std::string& currency, float amount) {
  if (currency.empty() || currency == "USD") return Text::Format("$ {0:0.00}", amount);
  return currency == "VND" ? Dong(amount) : Text::Format("{0} {1}", amount, currency);
}

std::string PriceText::Spoken(const std::string& currency, double amount, const std::string& english) {
  if (Terms::Language() == "en") return english;
  // So 150 EUR is written without decimals, but 99 EUR and 150.5 EUR with two.
  bool isWhole = currency == "VND" || (amount >= 100 && amount == std::floor(amount));  // where nobody knows cents
  return Text::Format(isWhole ? "{0:N0}\u00A0{1}" : "{0:N2}\u00A0{1}", amount,
                      currency.empty() || currency == "USD" ? "$" : currency);
}
