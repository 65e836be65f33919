// OfferTeamGiftManager.cpp: gives the packs, and reports them for the team.
#include "offers/teamgift/OfferTeamGiftManager.h"

#include "config/eButtonMainType.h"
#include "config/remote/RemoteGates.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "liveops/rules/LiveOpsTrackingManager.h"
#include "menus/home/Home.h"
#include "online/api/TeamManager.h"

// Sells the team's packs and splits the rows of each into the buyer's goods and those for the
// other members. Being in a team is part of both unlock checks, so a change in the team's info
// runs the availability check again. For a sale, GrantPack gives the goods and reports them for
// the team, while OnPackBought refreshes the button at home.
ENUM_NAMES(eTeamGiftOfferType)
FIELDS_OF(ConfigOfferTeamGiftRecord, Named(content, "offerType"), rewardType, amount, addType, isOwner, adsChina, packageName)
FIELDS_OF(OfferTeamGiftManager::SaveData)
FIELDS_OF(OfferTeamGiftManager, saveData)
const eDynamicEventType OfferTeamGiftManager::TYPE = eDynamicEventType::TeamGift;

std::vector<PrimitiveRewardInfo> OfferTeamGiftManager::RewardsOf(const std::string& pack, bool isOwner) const {
  std::vector<ConfigOfferTeamGiftRecord> rows = RowsOf(pack);
  // Drops the rows of the other side: with isOwner true, only the buyer's rows stay.
  std::erase_if(rows, [isOwner](const ConfigOfferTeamGiftRecord& row) { return row.isOwner != isOwner; });
  return GetRewards(rows);
}

bool OfferTeamGiftManager::IsUnlocked() const { return PackListEvent::IsUnlocked() && TeamManager::IsInTeam(); }
bool OfferTeamGiftManager::CheckUnlockCondition() const {
  return IsOpenFrom(RemoteGates::Now().Unlock_Level_Team_Gift) && TeamManager::IsInTeam();
}

// The team gets its gifts even if the payment arrives after the offer's end.
void OfferTeamGiftManager::GrantPack(const PackSale& sale, const std::string& eventId) {
  PackListEvent::GrantPack(sale, eventId);
  // The team is taken from the sale, not from TeamManager, as the player may have changed teams
  // before a late payment arrives.
  LiveOpsTrackingManager::I->PostLog_TeamGift(eventId, sale.content, sale.team);
}

void OfferTeamGiftManager::OnPackBought(const PackSale& sale) {
  PackListEvent::OnPackBought(sale);
  Home::UpdateButton(eButtonMainType::TeamGift);  // The button goes with the last pack.
}

void OfferTeamGiftManager::RegisterCallback() {
  ListenUntilOver(TeamManager::OnMyTeamInfoChanged, &OfferTeamGiftManager::OnMyTeamInfoChanged);
}
void OfferTeamGiftManager::OnMyTeamInfoChanged() { CheckEventAvailable(); }
