// MissionPassManager.Sale.cpp: the season pass as a thing that is sold: what a buyer gets, and what happens when the payment
// comes.
#include "events/missionpass/MissionPassManager.h"

#include "config/AddRewards.h"
#include "config/GameConfig.h"
#include "engine/ui/Label.h"
#include "liveops/FormerWindows.h"
#include "liveops/LiveOpsTrackingManager.h"
#include "player/GameData.h"
#include "services/analytics/TrackingEnums.h"
#include "shop/store/PackOffer.h"

// ---- The offer

bool MissionPassManager::IsOnSale() const {
  const bool canWinTickets = GameData::I->MaxLevelPlayed() < GameConfig::MaxLevel;  // Only new levels bring some.
  return !IsUnlockedPass() && !RewardsOnSale().empty() && canWinTickets;
}

MissionPassManager::Rewards MissionPassManager::RewardsOnSale() const {
  Rewards total;
  for (const MissionPassRewardConfigItem& row : missionPassRewards)
    if (!IsEnding() || IsFull(row.Milestone)) AddRewards(total, RewardsOf(row.Milestone, ePassSide::Paid));
  if (!IsEnding() || IsFinished()) AddRewards(total, bonusBankRewards);
  return total;
}

int MissionPassManager::TicketsMissing() const {
  int needed = 0;
  for (const MissionPassRewardConfigItem& row : missionPassRewards)
    if (row.Milestone >= saveData.CurrentMilestone) needed += row.LimitScore;
  return std::max(0, needed - saveData.CurrentScore);
}

void MissionPassManager::TellOnSale(Label& text) const {
  const int missing = TicketsMissing();
  const char* term = "MissionPassBundle_Name";
  if (IsSoldWithNext()) term = "MissionPassWithNext_Name";
  else if (IsEnding() || missing == 0) term = "MissionPassReady_Name";
  text.SetTerm(term, {{"Count", std::to_string(missing)}});
}

void MissionPassManager::PutInto(PackOffer& offer) const {
  offer.sale.content = IsSoldWithNext() ? WITH_NEXT : SHOP_NAME;
  offer.later = RewardsOnSale();
  if (IsEnding()) offer.sale.ready = offer.later;
  offer.repeats = false;
}

eShopPlace MissionPassManager::PlaceInShop(const std::string& packName) const {
  if (packName != SHOP_NAME) return eShopPlace::Usual;
  return CanShowInShop() ? eShopPlace::Shown : eShopPlace::Hidden;
}

// ---- The payment

// `sale` says what was offered when the player ordered the pass, and `eventId` in which season; the payment may come much later.
//
//   before the last days       a season's pass: for this season, or else for the next one
//   in the last days           the rewards that were ready. If the season still runs, the pass opens, and the player claims them
//   the same, but WITH_NEXT    these rewards, and the pass of the next season
void MissionPassManager::GrantPack(const PackSale& sale, const std::string& eventId) {
  sale.Claim();
  LiveOpsTrackingManager::I->PostLog_TeamGift(eventId, SHOP_NAME);
  const bool isThisSeason = eventId == CurrentEventId();
  const bool isWithNext = sale.content == WITH_NEXT;
  const bool isOfLastDays = isWithNext || !sale.ready.empty();

  if (isOfLastDays) {
    const bool canOpenPass = isThisSeason && !HasEnded() && !IsUnlockedPass();
    const bool isOrderOfOlderGame = sale.ready.empty();  // Those didn't note what was ready.
    if (canOpenPass) OpenPass();
    else if (isOrderOfOlderGame) GiveReadyOf(eventId);
    else PrimitiveRewardInfo::ClaimAll(sale.ready, eTLocationType::Event, eTEarnLocation::event_missionpass);
  }
  const bool isThisSeasonServed = isOfLastDays && isThisSeason;
  if (!isOfLastDays || isWithNext) OpenFirstSeasonWithoutPass(isThisSeasonServed);
  SetDataChanged();
  CheckAvailable();
}

void MissionPassManager::OpenPass() {
  saveData.IsUnlockedPass = true;
  GameData::I->SetisHasAvatarXmas(true);  // The avatars that come with a pass.
  SetDataChanged();
}

// Gives the rewards of the paid side that were full and not claimed in that season. For this the record and the tables of that
// season are put in place of the present ones for a moment, unless it is the present season.
void MissionPassManager::GiveReadyOf(const std::string& season) {
  const bool isThisSeason = season == CurrentEventId();
  const std::string presentRecord = GetData();
  const std::string record = isThisSeason ? presentRecord : FormerWindows::TakeBack(TYPE, season);
  if (record.empty()) return;
  SetData(record);
  ReadSteps(season);
  const bool areTablesForgotten = missionPassRewards.empty();
  if (areTablesForgotten && EventInfo) ReadSteps(EventInfo->id);  // The present ones are much alike.

  Rewards ready;
  saveData.IsUnlockedPass = true;
  for (const MissionPassRewardConfigItem& row : missionPassRewards)
    if (GetState(row.Milestone, ePassSide::Paid) == RewardListItemState::CAN_CLAIM) Take(row.Milestone, ePassSide::Paid, ready);
  PrimitiveRewardInfo::ClaimAll(ready, eTLocationType::Event, eTEarnLocation::event_missionpass);

  if (isThisSeason) return;
  FormerWindows::Keep(TYPE, season, GetData());
  SetData(presentRecord);
  if (EventInfo) ReadSteps(EventInfo->id);
}

// ---- Passes that wait for a season

// The pass opens this season if the player has no pass for it yet. Otherwise it waits for the next one.
void MissionPassManager::OpenFirstSeasonWithoutPass(bool isThisSeasonServed) {
  if (!isThisSeasonServed && IsAvailable() && !IsUnlockedPass()) return OpenPass();
  const bool needsLaterSeason = isThisSeasonServed || IsUnlockedPass();
  LetPassWait(needsLaterSeason && EventInfo ? EventInfo->FromDate() : 0);
}

void MissionPassManager::LetPassWait(int64_t after) {
  if (saveData.isPassWaiting) saveData.morePassesWaiting++;
  saveData.isPassWaiting = true;
  saveData.passWaitsAfter = after;
}

// True if a pass was waiting for this season. It is used up then.
bool MissionPassManager::TakeWaitingPass() {
  if (!saveData.isPassWaiting || EventInfo->FromDate() <= saveData.passWaitsAfter) return false;
  if (saveData.morePassesWaiting > 0) saveData.morePassesWaiting--;
  else saveData.isPassWaiting = false;
  return true;
}

// ---- Editions without payments, in which videos pay for each reward

int MissionPassManager::GetChinaAdsUnlockAmount(int milestone) const {
  const MissionPassRewardConfigItem* row = Find(milestone);
  return row ? row->ChinaAdsUnlockAmount : 0;
}
int MissionPassManager::GetChinaWatchedAdsAmount(int milestone) const {
  const size_t step = size_t(milestone) - 1;
  return step < saveData.WatchedAdsMilestonePass.size() ? saveData.WatchedAdsMilestonePass[step] : 0;
}
void MissionPassManager::SetChinaWatchedAdsAmount(int milestone, int amount) {
  saveData.WatchedAdsMilestonePass.at(size_t(milestone) - 1) = amount;
  SetDataChanged();
}
