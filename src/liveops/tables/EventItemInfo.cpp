// EventItemInfo.cpp: lists of rewards, and marks that follow a table which was edited.
#include "liveops/tables/EventItemInfo.h"

#include <cassert>

// Registers the fields of rows and marks, pairs up lists of rewards, finds the prize of a rank,
// and carries the player's marks over to a changed table. For the last, `marks` ends up with one
// entry for each step of the present table, in its order, while `gone` keeps reached marks that
// found no step. TakeMark empties the place it takes from, so no mark is used twice.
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
  // The shortest list decides: three types with two amounts give at most two rewards.
  size_t count = std::min({rewardTypeList.size(), rewardAmountList.size(), rewardAddTypeList.size()});
  for (size_t i = 0; i < count; i++) rewards.emplace_back(rewardTypeList[i], rewardAmountList[i], rewardAddTypeList[i]);
  std::erase_if(rewards, [](const PrimitiveRewardInfo& reward) { return !reward.GivesAnything(); });
  return rewards;
}

// The result points into `prizes`, so it holds only while that vector is unchanged. If ranges
// overlap, the first one wins.
const RankPrize* RankPrize::Find(const std::vector<RankPrize>& prizes, int rank) {
  for (const RankPrize& prize : prizes)
    if (rank >= prize.from && rank <= prize.to) return &prize;
  return nullptr;
}

// Takes the mark of this name out of the list. An empty mark stays in its place, so that all others keep theirs.
static std::optional<ValueClaimInfo> TakeMark(std::vector<ValueClaimInfo>& marks, const std::string& name) {
  auto found = std::ranges::find(marks, name, &ValueClaimInfo::content);
  if (found == marks.end()) return std::nullopt;
  ValueClaimInfo mark = *found;
  *found = {};
  return mark;
}

void ConfigEventItemManager::CheckListClaimDynamic(const std::vector<std::string>& names, const std::vector<int>& values,
                                                   std::vector<ValueClaimInfo>& marks, std::vector<ValueClaimInfo>& gone) {
  assert(names.size() == values.size());
  std::vector<ValueClaimInfo> lastMarks = std::move(marks);
  marks.clear();

  // All known names come first. Only what they leave is free for new names.
  std::vector<std::optional<ValueClaimInfo>> marksByName;
  for (const std::string& name : names) {
    std::optional<ValueClaimInfo> mark = TakeMark(lastMarks, name);
    if (!mark) mark = TakeMark(gone, name);
    marksByName.push_back(mark);
  }
  for (size_t i = 0; i < names.size(); i++) {
    ValueClaimInfo mark;
    if (marksByName[i]) {
      mark = *marksByName[i];
    } else if (i < lastMarks.size()) {
      // The step takes the mark at its own place. If A, B becomes A, C, then C gets B's mark. If
      // it becomes X, A, B, place 0 was emptied when A was taken, so X starts blank.
      mark = lastMarks[i];
      lastMarks[i] = {};
    }
    mark.content = names[i];
    const bool isReached = mark.isClaimed || mark.isReady;
    // A step moved from 10 to 20 asks for 20, unless it was reached at 10.
    if (!isReached) mark.value = values[i];
    marks.push_back(mark);
  }

  gone.insert(gone.end(), lastMarks.begin(), lastMarks.end());
  // This also drops the empty marks that TakeMark left behind in both lists.
  std::erase_if(gone, [](const ValueClaimInfo& mark) { return !mark.isClaimed && !mark.isReady; });
}
