// LuckySpinManager.cpp: draws the prizes of the wheel of fortune, and gives them.
#include "events/luckyspin/LuckySpinManager.h"

#include <cassert>
#include <numeric>

#include "config/rewards/AddRewards.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "events/luckyspin/LuckySpinPopup.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "liveops/tables/EventSlip.h"
#include "menus/greeting/HomeStep.h"
#include "menus/home/Home.h"
#include "player/GameData.h"
#include "services/analytics/ExportResourceManager.h"
#include "services/analytics/TrackingEnums.h"

// Decides from the day's count of spins, which GameData keeps, whether a spin is free, paid or for
// a video, and which table it uses. HandleConfig groups the rows of each table by field. Spin and
// SpinForVideo check whether a spin is allowed, and both end in Turn, which draws, pays, counts
// and gives in this order. Triple then adds to the prize that Turn has returned, so callers have
// nothing left to do but show it.
FIELDS_OF(LuckySpinConfig, randomValue)
FIELDS_OF(LuckySpinVipCoinConfig, Content, Coin)
FIELDS_OF(LuckySpinManager, saveData)
const eDynamicEventType LuckySpinManager::TYPE = eDynamicEventType::LuckySpin;

void LuckySpinManager::Awake() { Home::SetStep(eHomeStep::LuckySpin, {.run = &LuckySpinPopup::CRShowAtHome}); }

// ---- Today

int LuckySpinManager::SpinsToday() const { return GameData::I->Data.RotateLuckySpinCount; }
bool LuckySpinManager::IsFreeSpinDue() const { return !IsSpinVIP() && GameData::I->CanUseCasino(); }

int LuckySpinManager::GetTodayVIPCost() const {
  if (ListVIPCoinConfig.empty()) return 0;
  // The first spin of the day is free, so the first paid one, at 1 spin, reads row 0, and the
  // fifth, at 5, reads row 4. The clamp shows the first price before the free spin, and repeats
  // the last one if the table is shorter.
  const int paidSpins = SpinsToday() - 1;
  return ListVIPCoinConfig[size_t(Clamp(paidSpins, 0, int(ListVIPCoinConfig.size()) - 1))].Coin;
}

std::vector<int> LuckySpinManager::GetListRandomByVIPStatus(bool isVIP) const {
  std::vector<int> weights;
  for (const auto& slot : GetListConfigByVIPStatus(isVIP)) {
    // A field that gives nothing keeps its entry, with weight 0, because an index into the weights
    // is also the index of the field on the wheel.
    const bool givesAnything = PrimitiveRewardInfo::GiveAnything(GetRewards(slot));
    weights.push_back(givesAnything ? std::max(slot[0].randomValue, 0) : 0);
  }
  return weights;
}

int LuckySpinManager::Draw(const std::vector<int>& weights) {
  const int total = std::accumulate(weights.begin(), weights.end(), 0);
  assert(total > 0 && "ask CanWinAnything first");
  // With weights 3, 0 and 5 a drawn 4 is not below 3 and becomes 1, is not below 0, and is below
  // 5: index 2. A field with weight 0 can't be hit, since what is left of `drawn` doesn't go below
  // 0.
  int drawn = Random::Engine().Range(0, total);
  for (size_t i = 0; i < weights.size(); i++) {
    if (drawn < weights[i]) return int(i);
    drawn -= weights[i];
  }
  return int(weights.size()) - 1;
}

bool LuckySpinManager::CanWinAnything(bool isVIP) const {
  return std::ranges::any_of(GetListRandomByVIPStatus(isVIP), [](int weight) { return weight > 0; });
}

std::optional<LuckySpinPrize> LuckySpinManager::Spin() {
  GameData::I->CheckDay();  // After midnight the free spin comes first, even if the popup still offers a paid one.
  const bool isVIP = IsSpinVIP();
  const int price = isVIP ? GetTodayVIPCost() : 0;
  // All refusals come before Turn, which pays and counts without asking again. CanWinAnything also
  // makes sure that Draw gets a total above 0.
  if (!CanWinAnything(isVIP) || IsTodaySpinAll()) return {};
  if (price > 0 && !GameData::I->IsEnoughCoin(price)) return {};
  return Turn(isVIP, price, eCount::Yes);
}

std::optional<LuckySpinPrize> LuckySpinManager::SpinForVideo(int dayPlayed) {
  // The count may have changed during the video, so the limit is asked again. After midnight the
  // count belongs to the new day and is neither asked nor raised.
  const bool isOfToday = dayPlayed == GameData::I->DayPlayed();
  if (!CanWinAnything(true) || (isOfToday && !CanSpinForVideo())) return {};
  return Turn(true, 0, isOfToday ? eCount::Yes : eCount::No);
}

LuckySpinPrize LuckySpinManager::Turn(bool isVIP, int price, eCount counts) {
  // The prize remembers `isVIP`, because IsSpinVIP answers differently once the free spin has been
  // counted.
  LuckySpinPrize prize{.slot = Draw(GetListRandomByVIPStatus(isVIP)), .isVIP = isVIP};
  const std::vector<LuckySpinConfig>& won = GetListConfigByVIPStatus(isVIP)[size_t(prize.slot)];
  prize.isChest = won.size() > 1;
  // As long as a Detail exists, it says in analytics what coins were spent on, or where rewards come from.
  if (price > 0) {
    // The block ends this Detail before the one for the rewards begins, so that spending and
    // earning each get their own reason.
    const ExportResourceManager::Detail spin({.reason = "lucky_spin"});
    GameData::I->CoinSpend(price, eTLocationType::Event, eTSpendReason::join_event_instant);
  }
  if (counts == eCount::Yes) GameData::I->UseFreeCasino(waitNextTime);
  const ExportResourceManager::Detail wheel(
      {.reason = isVIP ? "lucky_spin_vip" : "lucky_spin", .priceType = price > 0 ? ePriceType::Coin : ePriceType::Free});
  // This also saves the spin, so that ending the game doesn't undo it.
  prize.given = GiveMarked(GetRewards(won), eTLocationType::progression, eTEarnLocation::luckyspin);
  return prize;
}

bool LuckySpinManager::Triple(LuckySpinPrize& prize, int dayPlayed) {
  const bool isOfToday = dayPlayed == GameData::I->DayPlayed();
  // If midnight has passed since the player asked, the new day's triple is not used up.
  if (isOfToday && !GameData::I->TakeTripleSpin()) return false;
  // Turn has given the prize once already, so twice more makes three: 10 coins get 20 added.
  prize.given.Add(GiveMarked(Times(prize.given.infos, 2), eTLocationType::progression, eTEarnLocation::luckyspin));
  return true;
}

// ---- Its tables

LuckySpinManager::Slots LuckySpinManager::GetListConfig(const std::vector<LuckySpinConfig>& rows) {
  Slots slots;
  for (const std::string& field : ConfigEventItemManager::GetContents(rows))
    slots.push_back(ConfigEventItemManager::GetListDataByContent(rows, field));
  return slots;
}

void LuckySpinManager::SetWaitNextTime(const std::string& strDuration) {
  // A text that isn't a number is logged and leaves the former value in place.
  if (auto seconds = Text::ToInt(strDuration)) waitNextTime = int(*seconds);
  else Log::Error("lucky spin, " + std::string(KEY_WAIT_NEXT_TIME) + ": " + strDuration);
}

bool LuckySpinManager::CheckUnlockCondition() const { return GameData::I->IsUnlockCasino() || HasTakenPart(); }

EventSlip LuckySpinManager::Problem() const {
  auto findSlip = [](const char* key, const Slots& slots) -> EventSlip {
    size_t row = 0;  // The rows stand in the order of the fields.
    for (size_t i = 0; i < slots.size(); i++) {
      // `row` is the first row of field i, from 0: after fields with 1 and 3 rows, the third field
      // is reported at row 4.
      if (i >= MOST_SLOTS) return {key, Text::Format("the wheel has {0} fields: nobody sees this one", MOST_SLOTS), row};
      if (slots[i][0].randomValue < 1) return {key, "randomValue is 0, so this field never comes; from 1 on", row};
      row += slots[i].size();
    }
    return {};
  };
  if (EventSlip slip = findSlip(KEY_CONFIG_URL, ListConfig)) return slip;
  if (EventSlip slip = findSlip(KEY_CONFIG_VIP_URL, ListVIPConfig)) return slip;
  return FirstWithoutNumber(KeyDict, {KEY_WAIT_NEXT_TIME});
}

bool LuckySpinManager::HandleConfig() {
  SetWaitNextTime(KeyDict.Get(KEY_WAIT_NEXT_TIME));
  ListConfig = GetListConfig(GetConfig<LuckySpinConfig>(KEY_CONFIG_URL));
  ListVIPConfig = GetListConfig(GetConfig<LuckySpinConfig>(KEY_CONFIG_VIP_URL));
  ListVIPCoinConfig = GetConfig<LuckySpinVipCoinConfig>(KEY_VIP_COST_URL);
  // Reads the tables that were just set, so it comes after them. Problems are only told; what
  // makes this return false is an empty table.
  Problem().Tell();
  return !ListConfig.empty() && !ListVIPConfig.empty() && !ListVIPCoinConfig.empty();
}
