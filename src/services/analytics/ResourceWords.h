// ResourceWords.h: the words with which statistics name the places from which things come, and to which they go. There are three
// vocabularies. What the game calls eTEarnLocation::luckyspin has the key "lucky_spin". The tables of ExportResourceManager say
// "Progress" and "Lucky Spin" for it, and the reports of GameTracking "play_event" and "reward".
#pragma once
#include "services/analytics/TrackSourceInfo.h"

enum class eTEarnLocation : int;
enum class eTLocationType : int;

namespace ResourceWords {
// From the game's reason to its key. Expenses have none: their key is the name of the reason.
TrackSourceInfo SourceOf(eTLocationType location, eTEarnLocation reason);

// From a key to the words of the tables.
struct SourceWords {
  std::string type, place;  // "Progress", "Lucky Spin"
};
SourceWords ConvertToResourceTypeReason(eCurrencyType currencyType, const std::string& reason);
std::string ConvertToSinkLocation(const std::string& reason);

// From a key to the words of the reports. They are empty if it isn't reported.
struct ItemWords {
  std::string item, itemType;  // "play_event", "reward"
};
ItemWords ConvertSourceToItemReason(const TrackSourceInfo& info);
ItemWords ConvertSinkToItemReason(const std::string& reason);
}  // namespace ResourceWords
