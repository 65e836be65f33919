// PaidOrder.h: what was bought, written as a short list of words. The player's progress keeps these lists, so that the
// goods can be given on the player's other devices, too.
#pragma once
#include "services/store/PackSale.h"

enum class eDynamicEventType : int;

struct PaidOrder {
  std::string storeId;
  eDynamicEventType eventType{};
  std::string eventId;
  PackSale sale;

  // The words are: the pack's store id, the event, the event's window, the sale's content, its location, its reason, and
  // then a word for each reward. A pack without event and rewards needs only its store id.
  std::vector<std::string> Write() const;
  static PaidOrder Read(const std::vector<std::string>& words);
};
