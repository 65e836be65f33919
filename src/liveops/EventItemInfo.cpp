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
  return rewards;
}

const RankPrize* RankPrize::Find(const std::vector<RankPrize>& prizes, int rank) {
  for (const RankPrize& prize : prizes)
    if (rank >= prize.from && rank <= prize.to) return &prize;
  return nullptr;
}

template <class TMark>
static bool InStep(const std::vector<std::string>& listContent, std::vector<TMark>& marks) {
  if (marks.size() == listContent.size()) return false;
  while (marks.size() < listContent.size()) marks.push_back(TMark{listContent[marks.size()]});
  marks.resize(listContent.size());
  return true;
}

bool ConfigEventItemManager::CheckListClaimDynamic(const std::vector<std::string>& listContent, std::vector<PackClaimInfo>& marks) {
  return InStep(listContent, marks);
}

bool ConfigEventItemManager::CheckListClaimDynamic(const std::vector<std::string>& listContent,
                                                   std::vector<ValueClaimInfo>& marks) {
  return InStep(listContent, marks);
}

bool ConfigEventItemManager::CheckListClaimDynamic(const std::vector<std::string>& listContent, const std::vector<int>& listValue,
                                                   std::vector<ValueClaimInfo>& marks) {
  bool changed = InStep(listContent, marks);
  for (size_t i = 0; i < marks.size(); i++) {
    // Who has reached a step keeps it, whatever it costs now.
    if (!marks[i].isClaimed && !marks[i].isReady) changed |= std::exchange(marks[i].value, listValue[i]) != listValue[i];
    changed |= std::exchange(marks[i].content, listContent[i]) != listContent[i];
  }
  return changed;
}
