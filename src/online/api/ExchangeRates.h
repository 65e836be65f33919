// ExchangeRates.h: keeps the rates of PriceConvertConfig up to date, by which the game adds up payments in different
// currencies.
#pragma once
#include "engine/routines/Task.h"

namespace ExchangeRates {
// Downloads the table if the last one is a day old. Without an answer the last one stays in use.
Task<> UpdatePriceConvert();
}  // namespace ExchangeRates
