// PiggyBankManager.cpp: the coins in the pig, its days, and when its popup opens by itself.
#include "offers/piggybank/PiggyBankManager.h"

#include "config/eButtonMainType.h"
#include "config/remote/GameRemoteConfig.h"
#include "config/remote/RemoteGates.h"
#include "config/rewards/ePrimitiveRewardType.h"
#include "engine/core/Text.h"
#include "levelscreens/result/WonLevel.h"
#include "liveops/calendar/EventRemoteConfigManager.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "menus/home/Home.h"
#include "offers/piggybank/MaxedOutPiggyBankManager.h"
#include "offers/piggybank/PiggyBankPopup.h"
#include "offers/piggybank/PiggyBankRewardPopup.h"
#include "player/GameData.h"
#include "player/levels/PuzzleState.h"
#include "player/times/Lasting.h"
#include "sales/GameIAP.h"
#include "services/analytics/TrackingEnums.h"
#include "services/messages/ProfileRecords.h"
#include "services/store/PackOffer.h"
#include "services/store/PackSale.h"
#include "startup/GameManager.h"

// Runs the piggy bank from its first day to its end: wins add coins, and a purchase or the clock
// closes it. Popups and the check of the time need piggyBankState to be Enable, which
// ActiveEventPiggyBanks sets and DisableEventPiggyBank takes away. The time left is derived from
// ActiveDayPiggyBank, so a new date there restarts or prolongs the pig. AccumulateRewards is the
// raw sum, while display and sale go through GetCoinPiggy, which limits it.
ENUM_NAMES(PiggyBankState)
FIELDS_OF(PiggyBankManager::SaveData, AccumulateRewards, CounterShowPiggyBankPopup, ActiveDayPiggyBank, IsStatusShowPiggyBankPopup,
          piggyBankState, LevelBecomeFull, cheatCoins, UseCheatPiggy, isClaimed, isEndTimeWithNotBuy, packageName, priceType, price,
          watchAdsCount, listCounterShowPopup, saveLevel, counterLevel, counterEveryLevel, counterUserSession, lastTime,
          dayFullShown)
FIELDS_OF(PiggyBankManager, saveData)
METHODS_OF(PiggyBankManager, GetCoinPiggy, IsFull, AddCoinInPiggy)
const eDynamicEventType PiggyBankManager::TYPE = eDynamicEventType::PiggyBank;

void PiggyBankManager::Awake() {
  Home::OnStartPass.Add(this, &PiggyBankManager::OnStartPass);
  GameManager::OnWin.Add(this, &PiggyBankManager::OnWin);
  WonLevel::OnMoreStars.Add(this, &PiggyBankManager::OnMoreStars);
  EventRemoteConfigManager::OnGatesSent.Add(this, &PiggyBankManager::OnGatesSent);
  PiggyBankPopup::HandInStep();
  PiggyBankRewardPopup::HandInShow();
}

// ---- What is in it

int PiggyBankManager::GetCoinPiggy() const {
  // The raw sum may pass the maximum: 1,200 saved with a maximum of 1,000 counts as 1,000.
  return std::clamp(saveData.AccumulateRewards, 0, GameRemoteConfig::I->PiggyCoinMax());
}
bool PiggyBankManager::IsFull() const { return GetCoinPiggy() >= GameRemoteConfig::I->PiggyCoinMax(); }

bool PiggyBankManager::CanPushPiggyBankPopup() const {
  // The pig can be broken from PiggyCoinMin on, not only when it is full.
  return saveData.piggyBankState == PiggyBankState::Enable && GetCoinPiggy() >= GameRemoteConfig::I->PiggyCoinMin();
}

int PiggyBankManager::RewardFor(int stars) {
  const auto& rewards = GameRemoteConfig::I->PiggyCoinReward;
  // The first entry is for one star. With three entries, 0 stars give the first and 5 stars the
  // last. The list needs at least one entry.
  return rewards[size_t(std::clamp(stars, 1, int(rewards.size())) - 1)];
}

void PiggyBankManager::AddCoinInPiggy(int value) {
  // The sum is made in 64 bits, so that it can't overflow before it is brought back into an int.
  saveData.AccumulateRewards = Saturated(int64_t(saveData.AccumulateRewards) + value);
  // -1 means that the pig hasn't been full yet, so later coins don't change the noted level.
  if (IsFull() && saveData.LevelBecomeFull == -1) saveData.LevelBecomeFull = GameData::I->MaxLevelPlayed() + 1;
  SetDataChanged();
}

void PiggyBankManager::OnWin() {
  // A win that brings no coins, such as a replay, leaves 0 here, and OnMoreStars then adds
  // nothing.
  gain = 0;
  // This is asked before the coins of this win are added, so the win that fills the pig isn't
  // counted itself.
  if (saveData.piggyBankState == PiggyBankState::Enable && IsFull()) {
    saveData.CountWin(run);
    SetDataChanged();
  }
  const bool isNewLevel = GameManager::IsFirstWinCurLevel && PuzzleState::PlayingMode == PuzzleState::ePlayingMode::Normal;
  if (!isNewLevel || !CanShowAtMain()) return;
  gain = RewardFor(GameManager::I->GetStar());
  AddCoinInPiggy(gain);
}

// The closing show of a level may raise the number of its stars after the win was saved.
void PiggyBankManager::OnMoreStars(int) {
  // Only the difference is added. If one star gave 10 coins and three are worth 30, this adds 20,
  // and `gain` becomes 30 for the next call.
  const int more = RewardFor(GameManager::I->GetStar()) - gain;
  if (gain == 0 || more <= 0) return;
  AddCoinInPiggy(more);
  gain += more;
}

// Hands out the gain once. After that, OnMoreStars finds 0 and adds nothing, so the stars must be
// final by then.
int PiggyBankManager::TakeGain() {
  const int taken = gain;
  gain = 0;
  return taken;
}

bool PiggyBankManager::TakeShowOf(int gained) {
  // A full pig doesn't grow, since both amounts are limited to the maximum. It is then shown once
  // per day played, and the question itself uses up the day.
  const bool hasGrown = GetCoinPiggyBefore(gained) < GetCoinPiggy();
  if (hasGrown) return true;
  const int today = GameData::I->DayPlayed();
  const bool isShownToday = saveData.dayFullShown == today;
  saveData.dayFullShown = today;
  SetDataChanged();
  return !isShownToday;
}

int PiggyBankManager::GetCoinPiggyBefore(int gained) const {
  // The gain is taken from the raw sum, and then the limit applies. With a maximum of 1,000 and
  // 100 gained, a sum of 1,050 was 950 before, but a sum of 1,200 was already 1,000.
  return std::clamp(saveData.AccumulateRewards - gained, 0, GameRemoteConfig::I->PiggyCoinMax());
}

// ---- Its time, in which the player can buy it

int64_t PiggyBankManager::GetRemainTime() const {
  const int64_t length = PiggyBankConfig::I->DurationEvent * DateTime::SECONDS_PER_DAY;
  const int64_t now = DateTime::UnixNow();
  // The result is negative once the time is over, which CheckAvailable and DisableEventPiggyBank
  // test for.
  return Lasting::End(StartEventPiggy().Seconds() + length, length, now) - now;
}

bool PiggyBankManager::isHalfTime() const {
  // The product comes before the division, so that odd numbers of days keep their half: 5 days
  // give 216,000 seconds. This stays true after the end.
  return GetRemainTime() <= PiggyBankConfig::I->DurationEvent * DateTime::SECONDS_PER_DAY / 2;
}

bool PiggyBankManager::CheckUnlockCondition() const {
  return saveData.piggyBankState == PiggyBankState::Enable && IsOpenFrom(RemoteGates::Now().Unlock_Level_PiggyBank);
}

// Until the player has seen the pig, its days begin anew with each visit at home.
void PiggyBankManager::OnStartPass() {
  // SetMet clears this flag, and from then on visits at home leave the start of the days alone.
  const bool isUnseenByPlayer = saveData.IsStatusShowPiggyBankPopup;
  if (isUnseenByPlayer && HasReached(RemoteGates::Now().Unlock_Level_PiggyBank - 1)) ActiveEventPiggyBanks();
}

void PiggyBankManager::ActiveEventPiggyBanks() {
  // If the pig is switched off, it gets None rather than Disable, and its start date stays.
  saveData.piggyBankState = GameRemoteConfig::StatusPiggyBank ? PiggyBankState::Enable : PiggyBankState::None;
  if (GameRemoteConfig::StatusPiggyBank) saveData.ActiveDayPiggyBank = DateTime::UtcNow().ToFileTime();
  SetDataChanged();
  CheckEventAvailable();
}

void PiggyBankManager::DisableEventPiggyBank() {
  saveData.piggyBankState = PiggyBankState::Disable;
  // Only a pig that ran out of time without a buyer is marked, and OnAllDataLoaded may bring that
  // one back. One that went with the offer for the full pig while time was left isn't marked, so
  // it stays away.
  saveData.isEndTimeWithNotBuy = !saveData.isClaimed && GetRemainTime() < 0;
  SetDataChanged();
  // The state is no longer Enable here, so CheckAvailable goes on to the base class and doesn't
  // call this method again.
  CheckAvailable();
  Home::UpdateButton(eButtonMainType::PiggyBank);
}

// Where videos pay for packs, the player may have watched most of them for the pig, or for the offer that sells it full.
bool PiggyBankManager::IsPartlyPaid() const {
  // The other manager may not exist, so the pointer is tested before its use.
  const MaxedOutPiggyBankManager* fullPig = MaxedOutPiggyBankManager::FindInstance();
  return saveData.watchAdsCount > 0 || (fullPig && fullPig->saveData.claimedChina.value > 0);
}

void PiggyBankManager::CheckAvailable() {
  const bool isTimeOver = saveData.piggyBankState == PiggyBankState::Enable && !IsTakenOff() && GetRemainTime() < 0;
  if (isTimeOver && !IsPartlyPaid()) return DisableEventPiggyBank();
  if (isTimeOver) {
    // The pig begins its days anew with the coins it holds, so that the videos already watched
    // still count.
    saveData.ActiveDayPiggyBank = DateTime::UtcNow().ToFileTime();
    SetDataChanged();
  }
  BaseDynamicEvent::CheckAvailable();
}

// Moves the start by the seconds of the pause, so that they don't use up the pig's days.
void PiggyBankManager::GoOnAfter(int64_t pause) {
  if (saveData.piggyBankState == PiggyBankState::Enable)
    saveData.ActiveDayPiggyBank = StartEventPiggy().AddSeconds(pause).ToFileTime();
}

// The pig comes back if its time isn't over after all: a clock may have been wrong for an evening, or designers have given
// it more days.
void PiggyBankManager::OnAllDataLoaded() {
  const bool wasEndedByTime = saveData.piggyBankState == PiggyBankState::Disable && saveData.isEndTimeWithNotBuy &&
                              !saveData.isClaimed;
  // A pig that was bought stays closed, as does one whose days are still over.
  if (!wasEndedByTime || GetRemainTime() < 0) return;
  saveData.piggyBankState = PiggyBankState::Enable;
  SetDataChanged();
}

// ---- Settings, and the purchase

bool PiggyBankManager::HandleConfig() {
  ReadPrice(KeyDict, saveData);
  return true;
}

// A payment may take days. The pig saves on meanwhile, and the player gets all that it holds now.
void PiggyBankManager::GrantPack(const PackSale& sale, const std::string&) {
  PackSale grown = sale;
  // An order for 800 coins pays 1,000 if the pig holds 1,000 now, and still 800 if it is empty by
  // then. Offer sells nothing but coins; a reward of another type would be raised to the number of
  // coins, too.
  for (PrimitiveRewardInfo& reward : grown.rewards) reward.Amount = std::max(reward.Amount, GetCoinPiggy());
  // The string that was passed in isn't used: the sale goes on under the id of the current event.
  BaseDynamicEvent::GrantPack(grown, CurrentEventId());
}

void PiggyBankManager::OnPackBought(const PackSale&) {
  // This comes first, because DisableEventPiggyBank reads it to tell a purchase from an end by
  // time.
  saveData.isClaimed = true;
  DisableEventPiggyBank();
}

void PiggyBankManager::SetMet() {
  if (!saveData.IsStatusShowPiggyBankPopup) return;
  saveData.IsStatusShowPiggyBankPopup = false;
  SetDataChanged();
  Home::UpdateButton(eButtonMainType::PiggyBank);
}

void PiggyBankManager::OnGatesSent(const RemoteGates& gates) { UpdateCheatPiggy(gates.Cheat_Coin_PiggyBank); }

void PiggyBankManager::UpdateCheatPiggy(bool value) {
  // Gates may arrive again with the same value. Without this line, each arrival would add the
  // coins once more.
  if (value == saveData.UseCheatPiggy) return;
  saveData.UseCheatPiggy = value;
  if (value) {
    // The added number is kept, so that switching off takes away just that: 300 coins with a
    // maximum of 1,000 become 1,300, and later 300 again. A full pig gets 0.
    saveData.cheatCoins = IsFull() ? 0 : GameRemoteConfig::I->PiggyCoinMax();
    return AddCoinInPiggy(saveData.cheatCoins);
  }
  saveData.AccumulateRewards = std::max(0, saveData.AccumulateRewards - std::exchange(saveData.cheatCoins, 0));
  // The noted level is cleared, so that the next filling can note its own.
  if (!IsFull()) saveData.LevelBecomeFull = -1;
  SetDataChanged();
}

// ---- Opening by itself

const ShowPiggyBankConfig* PiggyBankManager::ReasonToShow(int levelView, eShowPiggyBankPlace placeType) const {
  if (saveData.piggyBankState != PiggyBankState::Enable) return nullptr;
  // This only asks. CheckShowPopup is what notes the show in the save.
  return saveData.Reason({.level = levelView, .place = placeType, .canBreak = CanPushPiggyBankPopup(), .isFull = IsFull()}, run);
}

bool PiggyBankManager::CheckShowPopup(int levelView, eShowPiggyBankPlace placeType) {
  const ShowPiggyBankConfig* reason = ReasonToShow(levelView, placeType);
  if (!reason) return false;
  saveData.NoteShown(*reason, levelView);
  SetDataChanged();
  return true;
}

bool PiggyBankManager::HasNewsAtHome() const {
  // The level after the highest one played stands for the one that comes next.
  return CanShowAtMain() && (IsNew() || WouldShowPopup(GameData::I->MaxLevelPlayed() + 1, eShowPiggyBankPlace::Main));
}

void PiggyBankManager::NoteNewsShown() {
  // The call is made for its note, not for its result. A new pig is news by itself and uses up no
  // reason.
  if (!IsNew()) CheckShowPopup(GameData::I->MaxLevelPlayed() + 1, eShowPiggyBankPlace::Main);
}

// ---- Its sale

PackOffer PiggyBankManager::Offer() const {
  const PrimitiveRewardInfo coins(ePrimitiveRewardType::Coin, GetCoinPiggy());
  PackOffer offer{.pack = GameIAP::GetPack(saveData.packageName), .event = TYPE, .location = PiggyBankPopup::identifier};
  if (!offer.pack) offer.pack = GameIAP::GetPack(PACK_NAME);
  // The saved price applies to coins and videos only. For a purchase in the store it isn't passed
  // on.
  if (saveData.priceType != ePriceType::IAP) offer.price = saveData.price;
  offer.sale = {.content = PACK_NAME,
                .locationType = eTLocationType::offer,
                .reason = eTEarnLocation::piggy_bank,
                .priceType = saveData.priceType};
  // An empty pig adds no reward of 0 coins. One that can't be broken yet lists its coins in
  // `later` as well.
  if (GetCoinPiggy() > 0) offer.sale.rewards.push_back(coins);
  if (!CanPushPiggyBankPopup()) offer.later.push_back(coins);
  if (saveData.isClaimed) offer.state = ePackState::Sold;
  return offer;
}

// ---- The cloud's copy: five numbers in a fixed order

void PiggyBankManager::WriteProfile(ProfileFullInfo& profile) const { profile.piggyInt = ForCloud(); }
void PiggyBankManager::ReadProfile(const ProfileFullInfo& profile) { OverridePiggyBankFromCloud(profile.piggyInt); }

// OverridePiggyBankFromCloud reads these by position, and accepts longer lists. So the order must
// stay, and a new number belongs at the end.
std::vector<int64_t> PiggyBankManager::ForCloud() const {
  // -1 stands for a pig without a start and goes out as it is, not as a date.
  const int64_t start = saveData.ActiveDayPiggyBank == -1 ? -1 : StartEventPiggy().Seconds();
  return {int(saveData.piggyBankState), saveData.AccumulateRewards, start, saveData.LevelBecomeFull,
          saveData.CounterShowPiggyBankPopup};
}

void PiggyBankManager::OverridePiggyBankFromCloud(const std::vector<int64_t>& values) {
  // A list that is too short leaves the pig of this device as it is.
  if (values.size() < 5) return;
  const int state = int(values[0]);
  const int coins = int(values[1]);
  const int64_t start = values[2];
  const int levelOfFullPig = int(values[3]);
  const int timesShown = int(values[4]);
  const bool hasPig = start > 0;  // Copies of games from before 24 December 2026 hold zeros if there is none.
  // This must be compared before ActiveDayPiggyBank is overwritten below, or it would compare the
  // copy with itself.
  const bool isPigOfThisDevice = start == StartEventPiggy().Seconds();
  // The limits keep a number from outside within -1 to 1 before it becomes a state.
  saveData.piggyBankState = hasPig ? PiggyBankState(std::clamp(state, -1, 1)) : PiggyBankState::None;
  saveData.AccumulateRewards = hasPig ? std::max(coins, 0) : 0;
  saveData.ActiveDayPiggyBank = hasPig ? DateTime::FromSeconds(start).ToFileTime() : -1;
  saveData.LevelBecomeFull = hasPig ? levelOfFullPig : -1;
  saveData.CounterShowPiggyBankPopup = hasPig ? timesShown : 0;
  // With a pig from the copy, the flag is false, so that OnStartPass doesn't restart the days that
  // were just taken over.
  saveData.IsStatusShowPiggyBankPopup = !hasPig;
  // The copy doesn't say why a pig has gone. Only the device from which it went knows that.
  if (!isPigOfThisDevice || saveData.piggyBankState == PiggyBankState::Enable)
    saveData.isClaimed = saveData.isEndTimeWithNotBuy = false;
  OnAllDataLoaded();  // The pig may have been ended by a wrong clock when the copy was made.
  SetDataChanged();
  CheckEventAvailable();
}
