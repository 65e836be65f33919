// PurchaseBonusManager.cpp: adds up what the player spends, and gives the rows that it opens.
#include "offers/purchasebonus/PurchaseBonusManager.h"

#include "liveops/EventTracking.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "offers/purchasebonus/PurchaseBonusPopup.h"
#include "sales/GameAds.h"
#include "sales/GameIAP.h"
#include "services/store/EvaluateUserManager.h"
#include "shop/OfferTag.h"
#include "startup/GameManager.h"

FIELDS_OF(PurchaseBonusManager::PackInfo, milestone, requirementMoney, reward1Type, reward1Amount, reward1AddType,
          Optional(reward1IsRare), Optional(reward2Type), Optional(reward2Amount), Optional(reward2AddType),
          Optional(reward2IsRare), Optional(reward3Type), Optional(reward3Amount), Optional(reward3AddType),
          Optional(reward3IsRare), Optional(reward4Type), Optional(reward4Amount), Optional(reward4AddType),
          Optional(reward4IsRare), Optional(priceType), price)
FIELDS_OF(PurchaseBonusManager::SaveData, claimedMilestones, startMoney, passedMilestones, priceType,
          Named(isFinished, "isComplete"))
FIELDS_OF(PurchaseBonusManager, saveData)
const eDynamicEventType PurchaseBonusManager::TYPE = eDynamicEventType::PurchaseBonus;

PurchaseBonusManager::PurchaseBonusManager() {
  KeyDict = {{KEY_REQUIRE_TYPE, ""}};
  KeyUrlDict = {{KEY_CONFIG_URL, ""}};
}

void PurchaseBonusManager::Awake() {
  HandInTrack<PurchaseBonusManager, PurchaseBonusPopup>(eHomeStep::OfferPurchaseBonus, eHomeStep::PurchaseBonusRest);
}

std::vector<PurchaseBonusManager::PackInfo::Bonus> PurchaseBonusManager::PackInfo::Bonuses() const {
  std::vector<Bonus> bonuses;
  auto add = [&](const std::optional<ePrimitiveRewardType>& type, int amount, ePrimitiveRewardAddType addType, bool isRare) {
    if (type && amount > 0) bonuses.push_back({PrimitiveRewardInfo(*type, amount, addType), isRare});
  };
  add(reward1Type, reward1Amount, reward1AddType, reward1IsRare);
  add(reward2Type, reward2Amount, reward2AddType, reward2IsRare);
  add(reward3Type, reward3Amount, reward3AddType, reward3IsRare);
  add(reward4Type, reward4Amount, reward4AddType, reward4IsRare);
  return bonuses;
}

PurchaseBonusManager::Rewards PurchaseBonusManager::PackInfo::RewardInfos() const {
  Rewards rewards;
  for (const Bonus& bonus : Bonuses()) rewards.push_back(bonus.reward);
  return rewards;
}

// ---- What was spent

bool PurchaseBonusManager::isAds() const { return saveData.priceType == ePriceType::Ads; }

float PurchaseBonusManager::Total() const {
  const EvaluateUserManager& user = *EvaluateUserManager::I;
  return isAds() ? float(user.TotalAdsRewardView()) : user.TotalIAPValue();
}

std::string PurchaseBonusManager::DisplayMoney(float money) const {
  const PriceConvertData& usual = PriceConvertConfig::I->GetDefaultPriceConvertData();
  const PriceConvertData& local = localPrice ? *localPrice : usual;
  const float localMoney = money * local.rate / usual.rate;
  return GameIAP::GetDisplayPrice(local.currencyCode, std::round(localMoney * 100) / 100);
}

void PurchaseBonusManager::FindLocalPrice() {
  for (const PackageRef& pack : GameIAP::ListAllPacks())
    if (!localPrice && !pack->Currency.empty()) localPrice = PriceConvertConfig::I->GetLocalPriceConvertData(pack->Currency);
}

// What the player has paid until now doesn't count for the bonus.
void PurchaseBonusManager::BeginCount() {
  if (saveData.startMoney >= 0) return;
  saveData.startMoney = Total();
  SetDataChanged();
}

void PurchaseBonusManager::OnOlderPaymentsFound(float sum) {
  if (isAds() || saveData.startMoney < 0) return;
  saveData.startMoney += sum;
  SetDataChanged();
}

// The bonus is only for players who have paid, or watched videos, before. The first payment may come while it runs.
bool PurchaseBonusManager::HasSpentBefore() const { return isAds() ? Total() > 0 : EvaluateUserManager::I->IsPU(); }

// Notes which milestones are reached now. What the player pays after the end opens nothing more.
void PurchaseBonusManager::CheckPassMilestone() {
  for (const PackInfo& row : ConfigPack) {
    if (CurMoney() < RequirementOf(row) || IsMilestonePassed(row.milestone)) continue;
    saveData.passedMilestones.push_back(row.milestone);
    SetDataChanged();
    EventTracking::TrackEventPurchaseBonus(row.milestone);
    OnNotifyShowStatusChanged(TYPE, HasShownNotify());  // The button at home gets its mark.
  }
}

std::vector<float> PurchaseBonusManager::GetEventProgress() const {
  if (ConfigPack.empty()) return {};
  return {Clamp01(float(saveData.passedMilestones.size()) / float(ConfigPack.size()))};
}

// ---- Claims

std::vector<int> PurchaseBonusManager::GetUnclaimedMilestones() const {
  std::vector<int> open;
  for (const PackInfo& row : TableOf(Window(), ConfigPack))
    if (IsMilestonePassed(row.milestone) && !IsMilestoneClaimed(row.milestone)) open.push_back(row.milestone);
  return open;
}

// Marks a milestone as claimed, and returns its rewards. Empty if it can't be claimed.
PurchaseBonusManager::Rewards PurchaseBonusManager::Take(const std::vector<PackInfo>& rows, int milestone) {
  auto row = std::ranges::find(rows, milestone, &PackInfo::milestone);
  if (row == rows.end() || IsMilestoneClaimed(milestone) || !IsMilestonePassed(milestone)) return {};
  saveData.claimedMilestones.push_back(milestone);
  return row->RewardInfos();
}

GivenRewards PurchaseBonusManager::ClaimPack(int milestone) {
  Rewards rewards = IsAvailable() ? Take(ConfigPack, milestone) : Rewards();
  return rewards.empty() ? GivenRewards() : GiveMarked(rewards, eTLocationType::offer, eTEarnLocation::purchase_bonus);
}

// By the table of the window in which they were earned.
PackSale PurchaseBonusManager::TakeOpen() {
  std::vector<PackInfo> rows = TableOf(Window(), ConfigPack);
  PackSale all;
  for (int milestone : GetUnclaimedMilestones())
    for (const PrimitiveRewardInfo& reward : Take(rows, milestone)) all.rewards.push_back(reward);
  return all;
}

void PurchaseBonusManager::TestShowPurchaseBonusPopup() {
  I->CheckAvailable();
  if (I->IsAvailable()) BaseMenu::Show(PurchaseBonusPopup::identifier);
}

// ---- The life of the event

void PurchaseBonusManager::RegisterCallback() {
  ListenUntilOver(GameAds::OnWatchAdsSuccess, &PurchaseBonusManager::CheckEventAvailable);
  ListenUntilOver(EvaluateUserManager::OnTotalIAPValueChanged, &PurchaseBonusManager::OnSpent);
  ListenUntilOver(EvaluateUserManager::OnOlderPaymentsFound, &PurchaseBonusManager::OnOlderPaymentsFound);
  ListenUntilOver(IAPManager::EventOnIAPPackRefreshed, &PurchaseBonusManager::CheckEventAvailable);
}

bool PurchaseBonusManager::HandleConfig() {
  const bool countedVideos = isAds();
  saveData.priceType = Parse<ePriceType>(KeyDict.Get(KEY_REQUIRE_TYPE), true).value_or(saveData.priceType);
  if (GameManager::IsChina) saveData.priceType = ePriceType::Ads;  // There nobody pays with money.
  // Money can't be compared with videos. So the count begins anew, but what was reached stays reached.
  if (countedVideos != isAds() && saveData.startMoney >= 0) saveData.startMoney = Total();
  ConfigPack = GetConfig<PackInfo>(KEY_CONFIG_URL);
  return !ConfigPack.empty();
}

void PurchaseBonusManager::CheckAvailable() {
  if (!isAds()) FindLocalPrice();
  const bool canShowPrices = isAds() || localPrice;
  if (IsOn()) BeginCount();  // Also for players who have never paid: their first payment counts.
  if (!HasSpentBefore() || !canShowPrices) return SetIsAvailable(false);
  TrackOffer::CheckAvailable();
  if (IsAvailable()) CheckPassMilestone();
}
