/*
 * Turns columns of event tables into rewards, finds the prize of a rank, and carries a player's
 * marks over when the steps of a table change.
 */
#include "liveops/EventItemInfo.h"

FIELDS_OF(EventItemInfo, content, Optional(subContent))
FIELDS_OF(EventItemInfoWithReward, rewardType, addType, amount)
FIELDS_OF(EventItemInfoWithRewardAndPackage, packageName)
FIELDS_OF(EventItemInfoWithRewardAndPriceType, priceType, price)
FIELDS_OF(EventItemInfoWithRewardAndOffer, packageName)
FIELDS_OF(EventItemInfoWithRewardAndCardId, cardId)
FIELDS_OF(RewardLists, rewardTypeList, rewardAmountList, rewardAddTypeList)
FIELDS_OF(PackClaimInfo, namePack, isClaimed)
FIELDS_OF(ValueClaimInfo, content, value, isClaimed, isReady)

std::vector<PrimitiveRewardInfo> RewardLists::Rewards() const {
  std::vector<PrimitiveRewardInfo> rewards;
  size_t count = std::min({rewardTypeList.size(), rewardAmountList.size(), rewardAddTypeList.size()});
  for (size_t i = 0; i < count; i++) rewards.emplace_back(rewardTypeList[i], rewardAmountList[i], rewardAddTypeList[i]);
  // Done after the pairing: dropping an entry from one column alone would shift it against the
  // other two.
  std::erase_if(rewards, [](const PrimitiveRewardInfo& reward) { return !reward.GivesAnything(); });
  return rewards;
}

// Where ranges overlap, the first one in the list wins.
const RankPrize* RankPrize::Find(const std::vector<RankPrize>& prizes, int rank) {
  for (const RankPrize& prize : prizes)
    if (rank >= prize.from && rank <= prize.to) return &prize;
  return nullptr;
}

void ConfigEventItemManager::CheckListClaimDynamic(const std::vector<std::string>& listContent, const std::vector<int>& listValue,
                                                   std::vector<ValueClaimInfo>& marks, std::vector<ValueClaimInfo>& gone) {
  auto take = [](std::vector<ValueClaimInfo>& from, const std::string& name) -> std::optional<ValueClaimInfo> {
    auto mark = std::ranges::find(from, name, &ValueClaimInfo::content);
    return mark != from.end() ? std::optional(std::exchange(*mark, {})) : std::nullopt;
  };
  std::vector<ValueClaimInfo> last = std::exchange(marks, {});
  std::vector<std::optional<ValueClaimInfo>> known;
  // All names are matched before any place is, or a new name could take the mark of a step that
  // has only moved. When A, B, C become A, X, C, X gets B's mark. When they become A, X, B, B has
  // taken its mark along and X starts afresh.
  for (const std::string& name : listContent) {
    known.push_back(take(last, name));
    if (!known.back()) known.back() = take(gone, name);
  }
  for (size_t i = 0; i < listContent.size(); i++) {
    if (!known[i] && i < last.size()) known[i] = std::exchange(last[i], {});
    ValueClaimInfo& mark = marks.emplace_back(known[i].value_or(ValueClaimInfo()));
    // The mark may come from a step with another name. `listValue` needs an entry for each name.
    mark.content = listContent[i];
    if (!mark.isClaimed && !mark.isReady) mark.value = listValue[i];
  }
  std::ranges::move(last, std::back_inserter(gone));
  // This also clears the blanks that std::exchange left where marks were taken out.
  std::erase_if(gone, [](const ValueClaimInfo& mark) { return !mark.isClaimed && !mark.isReady; });
}
