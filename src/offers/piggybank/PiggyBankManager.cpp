#include "offers/piggybank/PiggyBankManager.h"

#include "engine/core/Text.h"
#include "gameplay/session/RollixController.h"
#include "liveops/EventRemoteConfigManager.h"
#include "liveops/eDynamicEventType.h"
#include "menus/main/Home.h"
#include "offers/piggybank/PiggyBankPopup.h"
#include "offers/piggybank/PiggyBankRewardPopup.h"
#include "online/records/ProfileRecords.h"
#include "online/transport/SharedDays.h"
#include "shop/store/PackSale.h"
#include "startup/GameManager.h"
#include "startup/config/eButtonMainType.h"
#include "startup/records/GameData.h"
#include "startup/records/PuzzleState.h"
#include "startup/remote/GameRemoteConfig.h"
#include "startup/remote/RemoteGates.h"

NAMES_OF(PiggyBankState, None, Enable, Disable)
FIELDS_OF(PiggyBankManager::SaveData, AccumulateRewards, CounterShowPiggyBankPopup, ActiveDayPiggyBank, IsStatusShowPiggyBankPopup,
          piggyBankState, LevelBecomeFull, UseCheatPiggy, isClaimed, isEndTimeWithNotBuy, packageName, priceType, price,
          watchAdsCount, listCounterShowPopup, saveLevel, counterLevel, counterEveryLevel, counterUserSession, lastTime)
FIELDS_OF(PiggyBankManager, saveData)
METHODS_OF(PiggyBankManager, GetCoinPiggy, IsFull, AddCoinInPiggy)
const eDynamicEventType PiggyBankManager::TYPE = eDynamicEventType::PiggyBank;

void PiggyBankManager::Awake() {
  Home::OnStartPass.Add(this, &PiggyBankManager::OnStartPass);
  GameManager::OnWin.Add(this, &PiggyBankManager::OnWin);
  EventRemoteConfigManager::OnGatesSent.Add(this, &PiggyBankManager::OnGatesSent);
  PiggyBankPopup::HandInStep();
  PiggyBankRewardPopup::HandInShow();
}

// ---- What is in it

int PiggyBankManager::CoinsIn(const SaveData& data) {
  return std::clamp(data.AccumulateRewards, 0, GameRemoteConfig::I->PiggyCoinMax());
}
bool PiggyBankManager::FullIn(const SaveData& data) { return CoinsIn(data) >= GameRemoteConfig::I->PiggyCoinMax(); }

bool PiggyBankManager::CanPushPiggyBankPopup() const {
  return saveData.piggyBankState == PiggyBankState::Enable && GetCoinPiggy() >= GameRemoteConfig::I->PiggyCoinMin();
}

int PiggyBankManager::RewardFor(int stars) {
  const auto& rewards = GameRemoteConfig::I->PiggyCoinReward;
  return rewards[size_t(std::clamp(stars, 1, int(rewards.size())) - 1)];
}

void PiggyBankManager::AddCoinInPiggy(int value) {
  saveData.AccumulateRewards = Saturated(int64_t(saveData.AccumulateRewards) + value);
  if (IsFull() && saveData.LevelBecomeFull == -1) saveData.LevelBecomeFull = GameData::I->MaxLevelPlayed() + 1;
  SetDataChanged();
}

void PiggyBankManager::OnWin() {
  run.isWin = true;
  bool counts = GameManager::IsFirstWinCurLevel && PuzzleState::PlayingMode == PuzzleState::ePlayingMode::Normal && CanShowAtMain();
  if (!counts || RollixController::I->LevelIndex < RemoteGates::Now().Unlock_Level_PiggyBank) return;
  gain = RewardFor(GameManager::I->GetStar());
  AddCoinInPiggy(gain);
}

int PiggyBankManager::TakeGain(int stars) {
  if (gain == 0) return 0;
  if (int more = RewardFor(stars) - gain; more > 0) {
    AddCoinInPiggy(more);
    gain += more;
  }
  return std::exchange(gain, 0);
}

int PiggyBankManager::GetCoinPiggyBefore(int gained) const {
  return std::clamp(saveData.AccumulateRewards - gained, 0, GameRemoteConfig::I->PiggyCoinMax());
}

// ---- Its time

DateTime PiggyBankManager::EndEventPiggy() const { return StartEventPiggy().AddDays(PiggyBankConfig::I->DurationEvent); }

bool PiggyBankManager::isHalfTime() const {
  return DateTime::UtcNow() >= StartEventPiggy().AddSeconds(PiggyBankConfig::I->DurationEvent * 86400 * 0.5);
}

int64_t PiggyBankManager::GetRemainTime() const { return EndEventPiggy().Seconds() - DateTime::UnixNow(); }

bool PiggyBankManager::CheckUnlockCondition() const {
  return saveData.piggyBankState == PiggyBankState::Enable && HasReached(RemoteGates::Now().Unlock_Level_PiggyBank);
}

// It waits for the player at home, with all its days, until he has met it.
void PiggyBankManager::OnStartPass() {
  if (saveData.IsStatusShowPiggyBankPopup && HasReached(RemoteGates::Now().Unlock_Level_PiggyBank - 1)) ActiveEventPiggyBanks();
}

void PiggyBankManager::ActiveEventPiggyBanks() {
  saveData.piggyBankState = GameRemoteConfig::StatusPiggyBank ? PiggyBankState::Enable : PiggyBankState::None;
  if (GameRemoteConfig::StatusPiggyBank) saveData.ActiveDayPiggyBank = DateTime::UtcNow().ToFileTime();
  SetDataChanged();
  CheckEventAvailable();
}

void PiggyBankManager::DisableEventPiggyBank() {
  saveData.piggyBankState = PiggyBankState::Disable;
  SetDataChanged();
  CheckAvailable();
  Home::UpdateButton(eButtonMainType::PiggyBank);
}

void PiggyBankManager::CheckAvailable() {
  if (saveData.piggyBankState == PiggyBankState::Enable && GetRemainTime() < 0) {
    saveData.isEndTimeWithNotBuy = true;
    return DisableEventPiggyBank();
  }
  BaseDynamicEvent::CheckAvailable();
}

// A clock that was ahead for an evening has ended it, or begun it too late.
void PiggyBankManager::OnAllDataLoaded() {
  if (saveData.ActiveDayPiggyBank < 0) return;
  bool beginsLater = StartEventPiggy() > DateTime::UtcNow();
  if (beginsLater) saveData.ActiveDayPiggyBank = DateTime::UtcNow().ToFileTime();
  bool goesOn = !saveData.isClaimed && GetRemainTime() >= 0 && std::exchange(saveData.isEndTimeWithNotBuy, false);
  if (goesOn) saveData.piggyBankState = PiggyBankState::Enable;
  if (beginsLater || goesOn) SetDataChanged();
}

// ---- As the server wants it

void PiggyBankManager::HandleConfig() {
  ReadPrice(KeyDict, saveData);
  SetDataChanged();
  CheckAvailable();
}

// Payments may take days, and it saves on meanwhile, whatever windows the server has.
void PiggyBankManager::GrantPack(const PackSale& sale, const std::string&) {
  PackSale grown = sale;
  for (PrimitiveRewardInfo& reward : grown.rewards) reward.Amount = std::max(reward.Amount, GetCoinPiggy());
  BaseDynamicEvent::GrantPack(grown, CurrentEventId());
}

void PiggyBankManager::OnPackBought(const PackSale&) {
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
  if (value == saveData.UseCheatPiggy) return;
  saveData.UseCheatPiggy = value;
  int most = GameRemoteConfig::I->PiggyCoinMax();
  if (value && saveData.AccumulateRewards < most) return AddCoinInPiggy(most);
  if (saveData.AccumulateRewards >= most) {
    saveData.AccumulateRewards -= most;
    saveData.LevelBecomeFull = -1;
  }
  SetDataChanged();
}

// ---- Opening by itself

bool PiggyBankManager::CheckShowPopup(int levelView, eShowPiggyBankPlace placeType) {
  SetDataChanged();
  return Decide(saveData, run, levelView, placeType);
}

bool PiggyBankManager::WouldShowPopup(int levelView, eShowPiggyBankPlace placeType) const {
  SaveData data = saveData;
  Run now = run;
  return Decide(data, now, levelView, placeType);
}

static int& ShownFor(PiggyBankManager::SaveData& data, eShowPiggyBankPopupType reason) {
  return data.listCounterShowPopup.at(size_t(reason));
}

static bool IsDone(PiggyBankManager::SaveData& data, eShowPiggyBankPopupType reason) {
  return ShownFor(data, reason) >= PiggyBankConfig::I->DataShow.at(size_t(reason)).targetShow;
}

bool PiggyBankManager::Decide(SaveData& data, Run& run, int levelView, eShowPiggyBankPlace placeType) {
  if (data.piggyBankState != PiggyBankState::Enable) return false;
  const std::vector<ShowPiggyBankConfig>& rows = PiggyBankConfig::I->DataShow;
  data.listCounterShowPopup.resize(rows.size());
  for (const ShowPiggyBankConfig& row : rows) {
    if (row.placeType != placeType || IsDone(data, row.showType) || !FiresNow(data, run, levelView, row)) continue;
    ShownFor(data, row.showType)++;
    return true;
  }
  return false;
}

bool PiggyBankManager::FiresNow(SaveData& data, Run& run, int levelView, const ShowPiggyBankConfig& row) {
  using enum eShowPiggyBankPopupType;
  switch (row.showType) {
    case Half: return CoinsIn(data) >= GameRemoteConfig::I->PiggyCoinMin();
    case Full: return IsDone(data, Half) && FullIn(data);
    case Three_Level: {  // every so many wins
      if (!FullIn(data)) return false;
      if (std::exchange(run.isInitSession, false)) {
        run.isNewSession = false;
        SharedHelper::CheckPassedDays(data.lastTime, 1, true);
      }
      bool isWin = std::exchange(run.isWin, false);
      if (data.counterLevel == -1) {  // the first look only begins to count
        data.counterLevel = 0;
        return false;
      }
      data.counterEveryLevel += isWin;
      bool isStep = row.everyValueLevel == 0 ? data.counterEveryLevel == 0 : data.counterEveryLevel % row.everyValueLevel == 0;
      if (data.counterLevel >= row.targetShow || !isStep || data.saveLevel >= levelView) return false;
      data.saveLevel = levelView;
      data.counterLevel++;
      return true;
    }
    case Win_Two_Levels_In_Session: {  // once, in the first run of a day
      if (!run.isNewSession || !FullIn(data) || !IsDone(data, Three_Level) || !run.isWin) return false;
      constexpr int maxSession = 1;
      run.counterWin++;
      run.isWin = false;
      if (SharedHelper::CheckPassedDays(data.lastTime, 1, true)) data.counterUserSession = 0;
      data.counterUserSession += std::exchange(run.isInitSession, false);
      return data.counterUserSession <= maxSession && run.counterWin == row.everyValueLevel;
    }
    default: return false;
  }
}

// ---- The cloud's copy: state, coins, start, level at which it was full, times shown

void PiggyBankManager::WriteProfile(ProfileFullInfo& profile) const { profile.piggyInt = ForCloud(); }
void PiggyBankManager::ReadProfile(const ProfileFullInfo& profile) { OverridePiggyBankFromCloud(profile.piggyInt); }

std::vector<int> PiggyBankManager::ForCloud() const {
  int start = saveData.ActiveDayPiggyBank == -1 ? -1 : int(StartEventPiggy().Seconds());
  return {int(saveData.piggyBankState), saveData.AccumulateRewards, start, saveData.LevelBecomeFull,
          saveData.CounterShowPiggyBankPopup};
}

void PiggyBankManager::OverridePiggyBankFromCloud(const std::vector<int>& values) {
  if (values.size() < 5) return;
  bool isAny = values[2] > 0;  // copies of older versions hold zeros
  saveData.piggyBankState = isAny ? PiggyBankState(std::clamp(values[0], -1, 1)) : PiggyBankState::None;
  saveData.AccumulateRewards = isAny ? std::max(values[1], 0) : 0;
  saveData.ActiveDayPiggyBank = isAny ? DateTime::FromSeconds(values[2]).ToFileTime() : -1;
  saveData.LevelBecomeFull = isAny ? values[3] : -1;
  saveData.CounterShowPiggyBankPopup = isAny ? values[4] : 0;
  saveData.IsStatusShowPiggyBankPopup = !isAny;
  SetDataChanged();
  CheckEventAvailable();
}
