// PaidOrder.cpp: writes a purchase as a list of words, and reads it again.
#include "sales/PaidOrder.h"

#include "config/rewards/ePrimitiveRewardType.h"
#include "engine/core/Text.h"
#include "liveops/calendar/eDynamicEventType.h"

// A reward is written as its numbers: type, amount, kind of amount, and perhaps a second type. What stands between the
// numbers tells PackSale::rewards from PackSale::ready. Games from before 31 December 2026 don't know READY, and skip such
// words.
static constexpr char REWARD = ' ', READY = ',';

static std::string WriteGood(const PrimitiveRewardInfo& reward, char between) {
  std::vector<int> numbers = {int(reward.Type), reward.Amount, int(reward.AddType)};
  if (reward.SecondRewardType) numbers.push_back(int(*reward.SecondRewardType));
  std::string word;
  for (int number : numbers) {
    if (!word.empty()) word += between;
    word += std::to_string(number);
  }
  return word;
}

std::vector<std::string> PaidOrder::Write() const {
  std::vector<std::string> words = {storeId};
  if (eventType == eDynamicEventType::None && sale.rewards.empty()) return words;
  words.insert(words.end(), {NameOf(eventType), eventId, sale.content, std::to_string(int(sale.locationType)),
                             std::to_string(int(sale.reason))});
  for (const PrimitiveRewardInfo& each : sale.rewards) words.push_back(WriteGood(each, REWARD));
  for (const PrimitiveRewardInfo& each : sale.ready) words.push_back(WriteGood(each, READY));
  return words;
}

PaidOrder PaidOrder::Read(const std::vector<std::string>& words) {
  constexpr size_t FIRST_REWARD = 6;  // The words before it tell of the sale.
  auto number = [](const std::string& word) { return int(Text::ToInt(word).value_or(0)); };
  PaidOrder order;
  if (!words.empty()) order.storeId = words[0];
  if (words.size() < FIRST_REWARD) return order;
  order.eventType = Parse<eDynamicEventType>(words[1]).value_or(eDynamicEventType::None);
  order.eventId = words[2];
  order.sale.content = words[3];
  order.sale.locationType = eTLocationType(number(words[4]));
  order.sale.reason = eTEarnLocation(number(words[5]));
  for (size_t i = FIRST_REWARD; i < words.size(); i++) {
    const bool isReady = Text::Contains(words[i], std::string(1, READY));
    std::vector<std::string> numbers = Text::Split(words[i], isReady ? READY : REWARD);
    if (numbers.size() < 3) continue;
    PrimitiveRewardInfo reward(ePrimitiveRewardType(number(numbers[0])), number(numbers[1]),
                               ePrimitiveRewardAddType(number(numbers[2])));
    if (numbers.size() > 3) reward.SecondRewardType = ePrimitiveRewardType(number(numbers[3]));
    (isReady ? order.sale.ready : order.sale.rewards).push_back(reward);
  }
  return order;
}
