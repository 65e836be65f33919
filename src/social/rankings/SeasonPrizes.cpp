// SeasonPrizes.cpp: claims the prizes that wait on the server, and shows them with the player's place.
#include "social/rankings/SeasonPrizes.h"

#include "config/GlobalConstants.h"
#include "config/rewards/ePrimitiveRewardType.h"
#include "engine/core/Text.h"
#include "engine/data/Terms.h"
#include "menus/rewards/BaseChestRewardPopup.h"
#include "online/api/GiftBox.h"
#include "online/api/OnlineManager.h"
#include "services/analytics/GameTracking.h"
#include "services/analytics/TrackingEnums.h"
#include "social/rankings/RankingRows.h"

// Places 1 to 3 get coins and all four boosters: place 2 gets 300 coins and 2 of each. Below that
// there is a single reward.
std::vector<PrimitiveRewardInfo> SeasonPrizes::OfTeamMember(int rank) {
  using enum ePrimitiveRewardType;
  auto coinsAndBoosters = [](int coins, int ofEachBooster) {
    std::vector<PrimitiveRewardInfo> rewards = {PrimitiveRewardInfo(Coin, coins)};
    for (ePrimitiveRewardType type : {Bomb, Hammer, Clock, TNT}) rewards.emplace_back(type, ofEachBooster);
    return rewards;
  };
  if (rank == 1) return coinsAndBoosters(500, 3);
  if (rank == 2) return coinsAndBoosters(300, 2);
  if (rank == 3) return coinsAndBoosters(100, 1);
  static const struct {
    int lastRank;
    ePrimitiveRewardType type;
    int amount;
  } OTHERS[] = {{10, TNT, 2},   {20, Clock, 2},  {30, Hammer, 2}, {40, Bomb, 2},  {50, TNT, 1},
                {60, Clock, 1}, {70, Hammer, 1}, {80, Bomb, 1},   {90, Coin, 100}};
  // The first match wins, so OTHERS must stay sorted by `lastRank`. Place 35 passes 10, 20 and 30
  // and stops at 40, for 2 bombs. Place 95 matches nothing and gets the 50 coins below, as does a
  // rank of 0 or less.
  for (const auto& each : OTHERS)
    if (rank > 0 && rank <= each.lastRank) return {PrimitiveRewardInfo(each.type, each.amount)};
  return {PrimitiveRewardInfo(Coin, 50)};
}

// Those that only a newer version of the game can give stay on the server.
static std::vector<OnlineGiftInfo> Waiting() {
  // Works on its own list, so what is erased here stays in the manager's.
  std::vector<OnlineGiftInfo> gifts = OnlineManager::I->GiftRankings();
  std::erase_if(gifts, [](const OnlineGiftInfo& gift) { return !gift.CanBeGiven(); });
  return gifts;
}

bool SeasonPrizes::AreWaiting() { return !Waiting().empty(); }

void SeasonPrizes::GiveNext(Action<> onClosed) {
  constexpr int SHOWN_ALONE = 2;
  const std::vector<OnlineGiftInfo> gifts = Waiting();
  // `onClosed` isn't called in this case, so a caller who waits for it should ask AreWaiting
  // first.
  if (gifts.empty()) return;
  // Of five prizes with goods, the first and second are shown alone. Then `shownPrizes` is 2, and
  // the remaining three come together.
  const bool isTogether = shownPrizes >= SHOWN_ALONE || gifts.size() == 1;
  if (isTogether) Give(gifts, onClosed);
  else Give({gifts.front()}, onClosed);
}

static const char* StatisticsNameOf(eOnlineGiftType type) {
  switch (type) {
    case eOnlineGiftType::LocalPlayer: return "local";
    case eOnlineGiftType::GlobalPlayer: return "global";
    // All types but the two player rankings are counted as the team ranking.
    default: return "global_team";
  }
}

// A single prize is shown with its season, and with the player's place in it.
static ChestReward LookOf(const OnlineGiftInfo& gift) {
  ChestReward look;
  look.rank = gift.GetRank();
  look.textTitle = Text::Format(std::string(GlobalConstants::TermTitleRankingReward), NameOf(gift.GetGiftType()));
  // Without a place the date is left out as well.
  if (look.rank > 0) look.textInfo = Terms::Get("SeasonDate_Name", {{"ValueDate", MonthAndYear(gift.GetStartTime())}});
  look.chestType = ChestConfig::GetRankingChestType(look.rank);
  return look;
}

// Reports each gift to the statistics, then claims all of them in one call with one popup.
void SeasonPrizes::Give(const std::vector<OnlineGiftInfo>& gifts, Action<> onClosed) {
  std::vector<std::string> ids;
  for (const OnlineGiftInfo& gift : gifts) {
    GameTracking::TrackingRankingReward(StatisticsNameOf(gift.GetGiftType()), gift.GetRank());
    ids.push_back(gift.giftId);
    const bool hasGoods = !gift.GetPrimitiveRewardList().empty();
    // A prize without goods doesn't use up one of the two that are shown alone.
    if (hasGoods) shownPrizes++;
  }
  // Compared before the claim, while the gifts given here still count as waiting: 3 given of 3
  // waiting is the last time, 1 of 3 is not.
  const bool isLast = gifts.size() == Waiting().size();
  if (isLast) shownPrizes = 0;  // Prizes of the next season are shown alone again.
  ChestReward look = {.textInfo = "RankingPrizes_Name", .chestType = eChestType::Chest03};
  // Replaces the whole look for several prizes, so the fields that both kinds share must be set
  // after this.
  if (gifts.size() == 1) look = LookOf(gifts.front());
  look.locationType = eTLocationType::progression;
  look.claimReason = eTEarnLocation::ranking;
  look.onEnd = onClosed;
  GiftBox::I->Claim(ids, look);
}
