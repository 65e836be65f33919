// EventItemInfo.h: rows of event tables. Most tables list rewards, packs or steps, one row each, and rows of one group have the
// same `content` and stand together.
//
//   struct ConfigRewardInfo : EventItemInfoWithReward { FIELDS(ConfigRewardInfo) int day = 0; };
//   for (const auto& row : ConfigEventItemManager::GetListDataByContent(rows, "Day1")) …
#pragma once
#include "config/PrimitiveRewardInfo.h"
#include "services/analytics/TrackSourceInfo.h"

struct EventItemInfo {
  FIELDS(EventItemInfo)
  std::string content, subContent;

  // A row type that works something out of its columns has its own. See DynamicEventConfigHandler::GetConfig.
  void SetData() {}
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

// Three columns of many tables, with an entry for each reward.
struct RewardLists {
  FIELDS(RewardLists)
  std::vector<ePrimitiveRewardType> rewardTypeList;
  std::vector<int> rewardAmountList;
  std::vector<ePrimitiveRewardAddType> rewardAddTypeList;
  std::vector<PrimitiveRewardInfo> Rewards() const;  // entries that all three have, and that give anything
};

// Of tables with one reward a row.
template <class T>
std::vector<PrimitiveRewardInfo> GetRewards(const std::vector<T>& rows) {
  std::vector<PrimitiveRewardInfo> rewards;
  for (const T& row : rows) rewards.emplace_back(row.rewardType, row.amount, row.addType);
  return rewards;
}

// Does a row give anything? It needs to say so only where other columns than these tell it.
template <class T>
bool GivesAnything(const T& row) {
  if constexpr (requires { row.GivesAnything(); }) return row.GivesAnything();
  else if constexpr (requires { PrimitiveRewardInfo(row.rewardType, row.amount, row.addType); })
    return PrimitiveRewardInfo(row.rewardType, row.amount, row.addType).GivesAnything();
  else return true;
}

// Does a slip in its table withhold this row's prize? See RewardTable.h.
template <class T>
bool IsWithheld(const T& row) {
  if constexpr (requires { row.reward1Amount; }) return row.reward1Amount == PrimitiveRewardInfo::WITHHELD;
  else if constexpr (requires { row.amount; }) return row.amount == PrimitiveRewardInfo::WITHHELD;
  else return false;
}

// In tables with a prize for some places each: the last place for which goods are named, also while a slip withholds them. None: 0.
template <class T>
int LastPaidPlace(const std::vector<T>& rows, Int2 T::* places) {
  int last = 0;
  for (const T& row : rows)
    if (!row.rewardTypeList.empty()) last = std::max(last, (row.*places).y);
  return last;
}

// What some ranks of a list win.
struct RankPrize {
  int from = 0, to = 0;  // ranks, both included
  eChestType chest{};
  std::vector<PrimitiveRewardInfo> rewards;

  bool isWithheld = false;  // by a slip in the table: it can't be claimed until that is mended
  static const RankPrize* Find(const std::vector<RankPrize>& prizes, int rank);  // none: that rank wins nothing
  // From rows with one reward each and the `rank` where its tier begins. A tier ends before the next one, the last one with
  // its own rank. Chests are the manager's choice.
  template <class T>
  static std::vector<RankPrize> FromTiers(const std::vector<T>& rows) {
    std::vector<RankPrize> prizes;
    for (const T& row : rows) {
      if (prizes.empty() || prizes.back().from != row.rank) {
        if (!prizes.empty()) prizes.back().to = row.rank - 1;
        prizes.push_back({row.rank, row.rank});
      }
      if (IsWithheld(row)) prizes.back().isWithheld = true;
      else prizes.back().rewards.emplace_back(row.rewardType, row.amount, row.addType);
    }
    return prizes;
  }
};

// ---- Marks in a player's record. They say what he has taken, and nothing else: what there is, what comes next and whether he has all of
// it, the table says that holds now, whenever somebody asks.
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
  int value = 0;
  bool isClaimed = false, isReady = false;
  const std::string& Content() const { return content; }
};

namespace ConfigEventItemManager {
// Of one group, or of one of its parts; none when there is none.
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
// The first row of each group. A group that comes again further down counts again.
template <class T>
std::vector<T> GetListDataByDifferentType(const std::vector<T>& listData) {
  std::vector<T> firsts;
  std::string last;
  for (const T& row : listData)
    if (std::exchange(last, row.content) != row.content) firsts.push_back(row);
  return firsts;
}
// The names of these groups.
template <class T>
std::vector<std::string> GetContents(const std::vector<T>& listData) {
  std::vector<std::string> contents;
  for (const T& row : GetListDataByDifferentType(listData)) contents.push_back(row.content);
  return contents;
}

template <class TMark>
bool IsClaimed(const std::vector<TMark>& marks, const std::string& content) {
  return std::ranges::any_of(marks, [&](const TMark& mark) { return mark.isClaimed && mark.Content() == content; });
}
template <class TMark>
size_t CountClaimed(const std::vector<TMark>& marks) {
  return size_t(std::ranges::count(marks, true, &TMark::isClaimed));
}
// He has taken as many as the table has. Without a table nobody knows.
template <class TMark>
bool AreAllClaimed(const std::vector<TMark>& marks, size_t all) {
  return all > 0 && CountClaimed(marks) >= all;
}
// For GetEventProgress.
template <class TMark>
std::vector<float> PartClaimed(const std::vector<TMark>& marks, size_t all) {
  if (all == 0) return {};
  return {float(std::min(CountClaimed(marks), all)) / float(all)};
}
// Made if there is none.
template <class TMark>
TMark& MarkOf(std::vector<TMark>& marks, const std::string& content) {
  auto mark = std::ranges::find(marks, content, &TMark::Content);
  return mark != marks.end() ? *mark : marks.emplace_back(TMark{content});
}
// Where he may choose, a thing is known by its name.
template <class TMark>
void Claim(std::vector<TMark>& marks, const std::string& content) {
  MarkOf(marks, content).isClaimed = true;
}
// Where one comes after the other, their number tells what he has, whatever they are called now.
template <class TMark>
void ClaimNext(std::vector<TMark>& marks) {
  auto next = std::ranges::find(marks, false, &TMark::isClaimed);
  (next != marks.end() ? *next : marks.emplace_back()).isClaimed = true;
}

// For records that must know their steps without a table: `marks` become those of its steps, as it has them now, each with its name and its
// `value`. They follow by name; a new name takes the mark of the one that has gone from its place. All others wait in `gone`, should a
// table that was cut short be mended. A step that he has reached keeps its `value`, whatever it costs now.
void CheckListClaimDynamic(const std::vector<std::string>& listContent, const std::vector<int>& listValue,
                           std::vector<ValueClaimInfo>& marks, std::vector<ValueClaimInfo>& gone);
}  // namespace ConfigEventItemManager
