// EventItemInfo.h: rows of the tables of events and offers, and the marks that say which of them the player has taken.
//
// Most tables list rewards, packs or steps, with one reward in each row. Rows with the same `content` belong together and
// stand one below the other: they are one prize of several rewards.
//
//   struct ConfigRewardInfo : EventItemInfoWithReward { FIELDS(ConfigRewardInfo) int day = 0; };
//   for (const auto& row : ConfigEventItemManager::GetListDataByContent(rows, "Day1")) …
//
// BaseDynamicEvent::GetConfig reads a table. If a row type has a method SetData(), that is called for each row, to work out
// fields that aren't columns of the table.
#pragma once
#include "config/rewards/PrimitiveRewardInfo.h"
#include "services/analytics/TrackSourceInfo.h"

// ---- Rows

struct EventItemInfo {
  FIELDS(EventItemInfo)
  std::string content, subContent;  // The group that the row belongs to, and a part of that group.
};

struct EventItemInfoWithReward : EventItemInfo {
  FIELDS(EventItemInfoWithReward)
  ePrimitiveRewardType rewardType{};
  ePrimitiveRewardAddType addType = ePrimitiveRewardAddType::Item;
  int amount = 0;

  PrimitiveRewardInfo Reward() const { return PrimitiveRewardInfo(rewardType, amount, addType); }
};
struct EventItemInfoWithRewardAndPackage : EventItemInfoWithReward {
  FIELDS(EventItemInfoWithRewardAndPackage)
  std::string packageName;
};
struct EventItemInfoWithRewardAndPriceType : EventItemInfoWithReward {
  FIELDS(EventItemInfoWithRewardAndPriceType)
  ePriceType priceType = ePriceType::IAP;
  int price = 0;
};
struct EventItemInfoWithRewardAndOffer : EventItemInfoWithRewardAndPriceType {
  FIELDS(EventItemInfoWithRewardAndOffer)
  std::string packageName;
};
struct EventItemInfoWithRewardAndCardId : EventItemInfoWithRewardAndPriceType {
  FIELDS(EventItemInfoWithRewardAndCardId)
  int cardId = -1;
};

// Three columns that many tables have. Each cell lists several rewards: the first entries of the three lists are one
// reward.
struct RewardLists {
  FIELDS(RewardLists)
  std::vector<ePrimitiveRewardType> rewardTypeList;
  std::vector<int> rewardAmountList;
  std::vector<ePrimitiveRewardAddType> rewardAddTypeList;
  // Leaves out rewards that give nothing.
  std::vector<PrimitiveRewardInfo> Rewards() const;
};

// The rewards of rows that have one each.
template <class T>
std::vector<PrimitiveRewardInfo> GetRewards(const std::vector<T>& rows) {
  std::vector<PrimitiveRewardInfo> rewards;
  for (const T& row : rows) rewards.emplace_back(row.rewardType, row.amount, row.addType);
  return rewards;
}

// Does the row give anything? Row types whose rewards stand in other columns than the usual three answer this by a method
// of the same name. Row types without rewards count as giving something.
template <class T>
bool GivesAnything(const T& row) {
  if constexpr (requires { row.GivesAnything(); }) return row.GivesAnything();
  else if constexpr (requires { PrimitiveRewardInfo(row.rewardType, row.amount, row.addType); })
    return PrimitiveRewardInfo(row.rewardType, row.amount, row.addType).GivesAnything();
  else return true;
}

// ---- Prizes for ranks

// What the ranks from `from` to `to` win, both included. The first rank is 1.
struct RankPrize {
  int from = 0, to = 0;
  int tier = 0;  // The place in the list of prizes, from 0 on.
  eChestType chest{};  // The chest that screens show. FromTiers leaves it to the manager.
  std::vector<PrimitiveRewardInfo> rewards;

  // None if this rank wins nothing.
  static const RankPrize* Find(const std::vector<RankPrize>& prizes, int rank);
  // Reads rows that have one reward each, and the first `rank` of their tier. A tier ends before the next one begins. The
  // last tier has only one rank.
  template <class T>
  static std::vector<RankPrize> FromTiers(const std::vector<T>& rows) {
    std::vector<RankPrize> prizes;
    for (const T& row : rows) {
      const bool isNewTier = prizes.empty() || prizes.back().from != row.rank;
      if (isNewTier) {
        if (!prizes.empty()) prizes.back().to = row.rank - 1;
        prizes.push_back({.from = row.rank, .to = row.rank, .tier = int(prizes.size())});
      }
      const PrimitiveRewardInfo reward(row.rewardType, row.amount, row.addType);
      if (reward.GivesAnything()) prizes.back().rewards.push_back(reward);
    }
    return prizes;
  }
};

// ---- Marks
// Marks stand in the player's record, and say only what the player has taken. What there is to take, what comes next, and
// whether the player has everything, is worked out from the present table each time, since designers may change it while
// the event runs.
//
//   bool CheckEndCondition() const override { return ConfigEventItemManager::AreAllClaimed(saveData.taken, Packs().size()); }

struct PackClaimInfo {
  FIELDS(PackClaimInfo)
  std::string namePack;
  bool isClaimed = false;
  const std::string& Content() const { return namePack; }
};
struct ValueClaimInfo {
  FIELDS(ValueClaimInfo)
  std::string content;
  int value = 0;  // The manager's own: what the player must reach for this step, or the videos watched for this pack.
  bool isClaimed = false;
  bool isReady = false;  // The player has reached the step, and can claim it.
  const std::string& Content() const { return content; }
};

namespace ConfigEventItemManager {
// ---- Rows of a group. With `subContent`, only those of that part of the group

// The first of them, or none.
template <class T>
const T* GetDataByContent(const std::vector<T>& listData, const std::string& content, const std::string* subContent = nullptr) {
  for (const T& row : listData)
    if (row.content == content && (!subContent || row.subContent == *subContent)) return &row;
  return nullptr;
}
template <class T>
std::vector<T> GetListDataByContent(const std::vector<T>& listData, const std::string& content,
                                    const std::string* subContent = nullptr) {
  std::vector<T> rows;
  for (const T& row : listData)
    if (row.content == content && (!subContent || row.subContent == *subContent)) rows.push_back(row);
  return rows;
}

// The first row of each group. If a group's name comes again further down, that counts as another group.
template <class T>
std::vector<T> GetListDataByDifferentType(const std::vector<T>& listData) {
  std::vector<T> firstRows;
  std::string group;
  for (const T& row : listData) {
    if (row.content != group) firstRows.push_back(row);
    group = row.content;
  }
  return firstRows;
}
// The names of these groups.
template <class T>
std::vector<std::string> GetContents(const std::vector<T>& listData) {
  std::vector<std::string> contents;
  for (const T& row : GetListDataByDifferentType(listData)) contents.push_back(row.content);
  return contents;
}

// ---- Marks

template <class TMark>
bool IsClaimed(const std::vector<TMark>& marks, const std::string& content) {
  return std::ranges::any_of(marks, [&](const TMark& mark) { return mark.isClaimed && mark.Content() == content; });
}
template <class TMark>
size_t CountClaimed(const std::vector<TMark>& marks) {
  return size_t(std::ranges::count(marks, true, &TMark::isClaimed));
}
// `countInTable` is the number of things that the present table has. It is 0 while the table is missing: then the answer is
// no.
template <class TMark>
bool AreAllClaimed(const std::vector<TMark>& marks, size_t countInTable) {
  return countInTable > 0 && CountClaimed(marks) >= countInTable;
}
// The claimed part of 1, as BaseDynamicEvent::GetEventProgress returns it.
template <class TMark>
std::vector<float> PartClaimed(const std::vector<TMark>& marks, size_t countInTable) {
  if (countInTable == 0) return {};
  return {float(std::min(CountClaimed(marks), countInTable)) / float(countInTable)};
}
// Adds a new mark if there is none of this name.
template <class TMark>
TMark& MarkOf(std::vector<TMark>& marks, const std::string& content) {
  auto mark = std::ranges::find(marks, content, &TMark::Content);
  return mark != marks.end() ? *mark : marks.emplace_back(TMark{content});
}
// For things that the player takes in any order: each is marked by its name.
template <class TMark>
void Claim(std::vector<TMark>& marks, const std::string& content) {
  MarkOf(marks, content).isClaimed = true;
}
// For steps that follow each other: only the number of marks matters, so designers may rename the steps.
template <class TMark>
void ClaimNext(std::vector<TMark>& marks) {
  auto next = std::ranges::find(marks, false, &TMark::isClaimed);
  if (next == marks.end()) next = marks.insert(marks.end(), TMark());
  next->isClaimed = true;
}

// For records that keep the steps of their table, since they must tell what they owe before the table has arrived. Adapts
// `marks` to the present table, whose steps have these names and values:
//   - A step keeps its mark, wherever it stands now. A step with a new name takes the mark of the one that it has replaced.
//   - A step that the player has reached keeps its old value.
//   - Marks of steps that the table no longer has wait in `gone`, in case the table was cut short by mistake.
void CheckListClaimDynamic(const std::vector<std::string>& names, const std::vector<int>& values,
                           std::vector<ValueClaimInfo>& marks, std::vector<ValueClaimInfo>& gone);
}  // namespace ConfigEventItemManager
