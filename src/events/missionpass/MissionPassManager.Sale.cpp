// MissionPassManager.Sale.cpp: who can buy the season pass, and what happens when the payment comes.
#include "events/missionpass/MissionPassManager.h"

#include <cassert>

#include "config/GameConfig.h"
#include "liveops/FormerWindows.h"
#include "liveops/rules/LiveOpsTrackingManager.h"
#include "player/GameData.h"
#include "services/analytics/TrackingEnums.h"
#include "services/store/PackSale.h"
#include "startup/GameManager.h"

// ---- The offer

bool MissionPassManager::IsOnSale() const {
  const bool canWinTickets = GameData::I->MaxLevelPlayed() < GameConfig::MaxLevel;  // Only new levels bring some.
  return !IsUnlockedPass() && !Offer().Rewards().empty() && canWinTickets;
}

eShopPlace MissionPassManager::PlaceInShop(const std::string& packName) const {
  if (packName != SHOP_NAME) return eShopPlace::Usual;
  return CanShowInShop() ? eShopPlace::Shown : eShopPlace::Hidden;
}

// ---- The payment

// `sale` says what was offered when the player ordered the pass, and `eventId` in which season; the payment may come much
// later.
//
//   before the last days       a season's pass: for this season, or else for the next one
//   in the last days           the rewards that were ready. If the season still runs, the pass opens, and the player claims them
//   the same, but WITH_NEXT    these rewards, and the pass of the next season
void MissionPassManager::GrantPack(const PackSale& sale, const std::string& eventId) {
  sale.Claim();
  LiveOpsTrackingManager::I->PostLog_TeamGift(eventId, SHOP_NAME, sale.team);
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

// For orders of games from before 31 December 2026, which didn't note what was ready: gives the rewards of the paid side that
// are full and weren't claimed in that season. The season counts as one with a pass from here on, should it go on after all.
void MissionPassManager::GiveReadyOf(const std::string& season) {
  MissionPassTable tableOfSeason = ReadTable(season);
  const bool isTableForgotten = !tableOfSeason.HasSteps();
  if (isTableForgotten && EventInfo) tableOfSeason = ReadTable(EventInfo->id);  // The present one is much alike.

  Rewards ready;
  if (season == CurrentEventId()) {
    saveData.IsUnlockedPass = true;
    ready = saveData.TakeReady(ePassSide::Paid, tableOfSeason);
  } else {
    const std::string text = FormerWindows::TakeBack(TYPE, season);
    if (text.empty()) return;
    SaveData record = Json::ReadNew<SaveData>(text);
    record.IsUnlockedPass = true;
    ready = record.TakeReady(ePassSide::Paid, tableOfSeason);
    FormerWindows::Keep(TYPE, season, Json::Write(record));
  }
  PrimitiveRewardInfo::ClaimAll(ready, eTLocationType::Event, eTEarnLocation::event_missionpass);
}

// The pass opens this season if the player has no pass for it yet. Otherwise it waits for the next one.
void MissionPassManager::OpenFirstSeasonWithoutPass(bool isThisSeasonServed) {
  if (!isThisSeasonServed && IsAvailable() && !IsUnlockedPass()) return OpenPass();
  const bool needsLaterSeason = isThisSeasonServed || IsUnlockedPass();
  saveData.LetPassWait(needsLaterSeason && EventInfo ? EventInfo->FromDate() : 0);
}

// ---- Editions without payments, in which videos pay for each reward

int MissionPassManager::GetChinaAdsUnlockAmount(int milestone) const {
  const MissionPassRewardConfigItem* step = table.Find(milestone);
  return step ? step->ChinaAdsUnlockAmount : 0;
}

int MissionPassManager::GetChinaWatchedAdsAmount(int milestone) const {
  const size_t place = size_t(milestone) - 1;
  return place < saveData.WatchedAdsMilestonePass.size() ? saveData.WatchedAdsMilestonePass[place] : 0;
}

void MissionPassManager::SetChinaWatchedAdsAmount(int milestone, int amount) {
  assert(milestone >= 1);
  std::vector<int>& watched = saveData.WatchedAdsMilestonePass;
  watched.resize(std::max(watched.size(), size_t(milestone)));
  watched[size_t(milestone) - 1] = amount;
  SetDataChanged();
}

bool MissionPassManager::IsPaidWithVideos(int milestone) const {
  return GameManager::IsChina && GetChinaWatchedAdsAmount(milestone) < GetChinaAdsUnlockAmount(milestone);
}
