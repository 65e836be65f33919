#include "offers/welcomeback/OfferWelcomeBackManager.h"

#include "config/ePrimitiveRewardType.h"
#include "config/remote/RemoteGates.h"
#include "liveops/eDynamicEventType.h"
#include "offers/welcomeback/OfferWelcomeBackPopup.h"
#include "online/transport/SharedDays.h"
#include "online/transport/TimeOnline.h"
#include "player/Lasting.h"
#include "services/analytics/TrackingEnums.h"
#include "shop/store/PackSale.h"

FIELDS_OF(ConfigOfferWelcomeBackRecord, Named(content, "namePack"), tagValue, rewardType, amount, addType, adsChina)
FIELDS_OF(OfferWelcomeBackManager::SaveData, saveDateWelcomeBackPack, dateShowWelcomeBackPack, isClaimPack_1, isClaimPack_2,
          isFirstReward, listCheckClaimedChina)
FIELDS_OF(OfferWelcomeBackManager, saveData, hasShowWelcomebackPack)
const eDynamicEventType OfferWelcomeBackManager::TYPE = eDynamicEventType::WelcomeBack;

void OfferWelcomeBackManager::Awake() { OfferWelcomeBackPopup::HandInStep(); }

bool OfferWelcomeBackManager::HandleConfig() {
  listConfig = GetConfig<ConfigOfferWelcomeBackRecord>(KEY_CONFIG_URL);
  return !listConfig.empty();
}

// ---- Who comes back

int OfferWelcomeBackManager::OfflineTimeDay() const {
  return saveData.saveDateWelcomeBackPack < 0 ? 0 : int((TimeOnline::WallClock() - saveData.saveDateWelcomeBackPack) / 86400);
}

bool OfferWelcomeBackManager::HasBeenAway() const {
  int64_t lastVisit = saveData.saveDateWelcomeBackPack;  // it stays
  return IsAvailable() && SharedHelper::CheckPassedDays(lastVisit, RemoteGates::Now().Cheat_Welcome_Back, true);
}
bool OfferWelcomeBackManager::IsReturning() const { return HasBeenAway() && TimeOnline::IsServerTimeReady(); }

void OfferWelcomeBackManager::SetDateNow() {
  saveData.saveDateWelcomeBackPack = TimeOnline::WallClock();
  SetDataChanged();
}

std::vector<PrimitiveRewardInfo> OfferWelcomeBackManager::GetWelcomeBackGift() {
  std::vector<PrimitiveRewardInfo> gift;
  for (auto type : {ePrimitiveRewardType::Horseshoe, ePrimitiveRewardType::RocketBall, ePrimitiveRewardType::Colours})
    gift.emplace_back(type, 1800, ePrimitiveRewardAddType::Time);
  return gift;
}

GivenRewards OfferWelcomeBackManager::ClaimGift() {
  if (!std::exchange(saveData.isFirstReward, false)) return {};
  return EndClaim(GetWelcomeBackGift(), eTLocationType::progression, eTEarnLocation::welcomegift);
}

// ---- The packs

int64_t OfferWelcomeBackManager::PacksTimeLeft() const {
  int64_t now = TimeOnline::Stopwatch();
  return Lasting::End(saveData.dateShowWelcomeBackPack, TimeOnline::allSecondsInADay, now) - now;
}

void OfferWelcomeBackManager::OpenPacks() {
  if (PacksTimeLeft() > 0) return;
  saveData.dateShowWelcomeBackPack = TimeOnline::Stopwatch() + TimeOnline::allSecondsInADay;
  SetDataChanged();
  PrepareAvailable();
  OnAvailableChanged(TYPE, IsAvailable());  // the home looks at its button
}

void OfferWelcomeBackManager::PrepareAvailable() {
  crWatchPacks.Stop();
  if (PacksTimeLeft() > 0) crWatchPacks = StartRoutine(CRWatchPacks());
}

Routine OfferWelcomeBackManager::CRWatchPacks() {
  while (PacksTimeLeft() > 0) co_await Seconds(1);
  OnAvailableChanged(TYPE, IsAvailable());
}

int64_t OfferWelcomeBackManager::GetRemainTime() const {
  int64_t left = DynamicEvent::GetRemainTime(), ofPacks = PacksTimeLeft();
  return ofPacks > 0 ? std::min(left, ofPacks) : left;
}

// One that was renamed while he paid for it is the one that came next.
void OfferWelcomeBackManager::OnPackBought(const PackSale& sale) {
  bool isKnown = std::ranges::count(listConfig, sale.content, &ConfigOfferWelcomeBackRecord::content) > 0;
  bool isFirst = isKnown ? sale.content == listConfig[0].content : !saveData.isClaimPack_1;
  (isFirst ? saveData.isClaimPack_1 : saveData.isClaimPack_2) = true;
}
