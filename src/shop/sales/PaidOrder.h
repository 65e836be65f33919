// PaidOrder.h: what was bought, as the player's progress keeps it for his other devices: a few words, and the goods as numbers.
#pragma once
#include "shop/store/PackSale.h"

enum class eDynamicEventType : int;

struct PaidOrder {
  std::string storeId;
  eDynamicEventType eventType{};
  std::string eventId;
  PackSale sale;

  std::vector<std::string> Write() const;
  static PaidOrder Read(const std::vector<std::string>& words);
};
