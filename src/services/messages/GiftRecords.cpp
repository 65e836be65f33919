// GiftRecords.cpp: reads what is in a gift, and sorts gifts by where they come from.
#include "services/messages/GiftRecords.h"

#include "config/rewards/PrimitiveRewardInfo.h"
#include "config/rewards/ePrimitiveRewardType.h"
#include "engine/core/Text.h"

ENUM_NAMES(eOnlineGiftType)
FIELDS_OF(OnlineGiftItemInfo, addType, rewardType, amount)
FIELDS_OF(OnlineGiftPlusInfo, name, value)
FIELDS_OF(OnlineGiftInfo, giftId, sourceType, content, expireTime, items, info)
FIELDS_OF(OnlineGiftData, data)
FIELDS_OF(GiftBodyData, giftIds)

using enum eOnlineGiftType;

// The number is checked before the cast, so one outside the list becomes None: 4 gives TeamHelp,
// 13 gives None. A type added after TeamChestLeague needs a new upper bound here.
eOnlineGiftType OnlineGiftInfo::GetGiftType() const {
  const bool isKnown = sourceType >= int(LocalPlayer) && sourceType <= int(TeamChestLeague);
  return isKnown ? eOnlineGiftType(sourceType) : None;
}

std::string OnlineGiftInfo::GetInfo(const std::string& name) const {
  for (const OnlineGiftPlusInfo& each : info)
    if (Text::Same(each.name, name)) return each.value;
  return "";
}
// A gift without a readable rank gets 0.
int OnlineGiftInfo::GetRank() const { return int(Text::ToInt(GetInfo("rank")).value_or(0)); }
// The value counts seconds, which are multiplied by the length of a second in DateTime's own unit.
DateTime OnlineGiftInfo::GetStartTime() const { return DateTime(Text::ToInt(GetInfo("starttime")).value_or(0) * DateTime::SECOND); }

// Both numbers must lie within their enums, whose last members are the bounds. Negative numbers
// fail too.
static bool IsKnown(const OnlineGiftItemInfo& item) {
  const bool isKnownAddType = item.addType >= 0 && item.addType <= int(ePrimitiveRewardAddType::CollectionPack);
  const bool isKnownReward = item.rewardType >= 0 && item.rewardType <= int(eRewardType::Mystery);
  return isKnownAddType && isKnownReward;
}
// One unknown item is enough to hold the gift back, but a gift without items passes.
bool OnlineGiftInfo::CanBeGiven() const { return std::ranges::all_of(items, &IsKnown); }

std::vector<PrimitiveRewardInfo> OnlineGiftInfo::GetPrimitiveRewardList() const {
  std::vector<PrimitiveRewardInfo> rewards;
  for (const OnlineGiftItemInfo& item : items) {
    // Leaves out what this game doesn't know, which also keeps the casts below in range. The list
    // can thus be shorter than `items`, so CanBeGiven has to be asked first.
    if (!IsKnown(item)) continue;
    const ePrimitiveRewardType type = ConvertRewardTypeToPrimitiveRewardType(eRewardType(item.rewardType));
    rewards.push_back(PrimitiveRewardInfo(type, item.amount, ePrimitiveRewardAddType(item.addType)));
  }
  return rewards;
}

std::vector<int> OnlineGiftInfo::GetCards(const std::string& name) const {
  std::vector<int> cards;
  // Parts that aren't numbers are skipped: "12;x;7" gives 12 and 7.
  for (const std::string& id : Text::Split(GetInfo(name), ';'))
    if (auto card = Text::ToInt(id)) cards.push_back(int(*card));
  return cards;
}

// Copies the gifts of the given types and keeps their order. Gifts of an unknown type count as
// None, which neither caller asks for.
static std::vector<OnlineGiftInfo> OfTypes(const std::vector<OnlineGiftInfo>& all, std::initializer_list<eOnlineGiftType> types) {
  std::vector<OnlineGiftInfo> chosen;
  for (const OnlineGiftInfo& gift : all)
    if (std::ranges::count(types, gift.GetGiftType())) chosen.push_back(gift);
  return chosen;
}
std::vector<OnlineGiftInfo> OnlineGiftData::GetGiftInbox() const {
  return OfTypes(data, {TeamHelp, TeamMemberShareIAP, TeamMemberShareMissionPass, TeamMemberGiftSet});
}
std::vector<OnlineGiftInfo> OnlineGiftData::GetGiftRankingsSortList() const {
  std::vector<OnlineGiftInfo> gifts = OfTypes(data, {LocalPlayer, GlobalPlayer, GlobalTeam, UpdateVersion});
  // The highest type number comes first: UpdateVersion (9), GlobalTeam (3), GlobalPlayer (2),
  // LocalPlayer (1). Gifts of the same type stay in the order of `data`.
  std::ranges::stable_sort(gifts, std::greater<>(), &OnlineGiftInfo::sourceType);
  return gifts;
}
