// ChestChaseManager.cpp: begins and ends the hunts of the chest chase, and gives what is in the chests.
#include "events/chestchase/ChestChaseManager.h"

#include <cassert>

#include "engine/core/Text.h"
#include "events/chestchase/ChestChasePopups.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "liveops/tables/EventSlip.h"
#include "menus/greeting/HomeStep.h"
#include "menus/home/Home.h"
#include "menus/rewards/GlobalRewards.h"
#include "player/GameData.h"
#include "player/times/Lasting.h"
#include "services/analytics/TrackingEnums.h"
#include "services/server/TimeOnline.h"
#include "startup/GameManager.h"

using EEventState = ChestChaseManager::EEventState;
using EPopup = ChestChaseManager::EPopup;
using Rewards = ChestChaseManager::Rewards;

// Leads the player through a chain of hunts, one for each chest in the table: first to the level
// of the chest, then to that of its key, each within a time. The saved data holds the place in the
// chain, and CurrentHunt derives the goal from it. Wins enter through HandleCurrentEventState,
// lost time through CRCountdown, and each new state ends in SetState, which saves it and tells the
// listeners. A chest whose key was reached is only marked as ready; ClaimStages gives what is in
// it.
FIELDS_OF(ConfigChestChaseRecord, chestLevel, keyLevel, chestDuration, keyDuration)
FIELDS_OF(ConfigChestChaseRewardRecord, index, rewardType, amount, addType)
ENUM_NAMES(EEventState)
ENUM_NAMES(EPopup)
FIELDS_OF(ChestChaseManager::SaveData, curEventIndex, curEventState, needShowPopup, endTime, levelUnlock, listCheckClaimed)
FIELDS_OF(ChestChaseManager, saveData)
METHODS_OF(ChestChaseManager, EndHunt)  // For testers.
const eDynamicEventType ChestChaseManager::TYPE = eDynamicEventType::ChestChase;

void ChestChaseManager::Awake() {
  Home::SetStep(
      eHomeStep::ChestChase,
      {.run = &ChestChaseInfoPopup::CRShowAtHome, .priority = &ChestChaseInfoPopup::PriorityAtHome, .needsNetwork = true});
  OnAvailableChanged.Add(this, &ChestChaseManager::OnEventChanged);
  GameData::OnMaxLevelChanged.Add(this, &ChestChaseManager::OnMaxLevelChanged);
}

void ChestChaseManager::OnEventChanged(eDynamicEventType type, bool) {
  if (type == TYPE) OnMarksChanged();
}

// ---- The hunt

const ConfigChestChaseRecord* ChestChaseManager::Chest() const {
  const int chest = saveData.curEventIndex;
  // Null before the first hunt, when the index is negative, and also if the table has become
  // shorter than the saved index.
  return chest >= 0 && chest < int(listConfig.size()) ? &listConfig[size_t(chest)] : nullptr;
}

std::optional<ChestChaseManager::Hunt> ChestChaseManager::CurrentHunt() const {
  const ConfigChestChaseRecord* chest = Chest();
  if (!chest) return {};
  if (CurEventState() == EEventState::FIND_THE_CHEST)
    return Hunt{eLevelMark::Chest, saveData.levelUnlock, EndChestLevel(), chest->chestDuration};
  // The way to the key begins where the way to the chest ended, so the progress starts again from
  // 0.
  if (CurEventState() == EEventState::FIND_THE_KEY)
    return Hunt{eLevelMark::Key, EndChestLevel(), EndKeyLevel(), chest->keyDuration};
  return {};
}

int64_t ChestChaseManager::EndOfHunt() const {
  const std::optional<Hunt> hunt = CurrentHunt();
  return Lasting::End(saveData.endTime, hunt ? hunt->seconds : 0, TimeOnline::Stopwatch());
}
int64_t ChestChaseManager::RemainTime() const {
  // This is 0 without a hunt as well, so 0 alone doesn't mean that time has run out. CRCountdown
  // therefore asks IsActive too.
  return IsActive() ? std::max<int64_t>(EndOfHunt() - TimeOnline::Stopwatch(), 0) : 0;
}

eLevelMark ChestChaseManager::MarkAt(int levelIndex) const {
  const std::optional<Hunt> hunt = CurrentHunt();
  return hunt && hunt->to == levelIndex && IsShowInMain() ? hunt->goal : eLevelMark::None;
}

ChestChaseManager::Progress ChestChaseManager::GetProgressLevel() const {
  const std::optional<Hunt> hunt = CurrentHunt();
  if (!hunt) return {0, 0};
  const int needed = hunt->to - hunt->from;
  // With a hunt from level 20 to 25 and 23 levels played, this gives 3 of 5. The clamp keeps the
  // bar within its ends when the player is before the start or past the goal.
  return {.current = Clamp(GameData::I->MaxLevelPlayed() - hunt->from, 0, needed), .needed = needed};
}

void ChestChaseManager::SetNeedShowPopup(EPopup popup) {
  if (saveData.needShowPopup == popup) return;
  saveData.needShowPopup = popup;
  SetDataChanged();
}

void ChestChaseManager::SetState(EEventState state) {
  saveData.curEventState = state;
  SetDataChanged();
  // The listeners read the saved data themselves, so it has to be complete before they are called.
  OnCurEventStateChanged(state);
  OnMarksChanged();
}

void ChestChaseManager::StartHunt(EEventState state, EPopup news) {
  // The state is set before SetState because CurrentHunt picks the duration by it. Time and news
  // follow, and only then SetState tells the others, so no listener sees the new hunt with the old
  // end.
  saveData.curEventState = state;
  assert(CurrentHunt() && "the table must have the chest");
  // A hunt never outlasts the event: if it should take 3600 seconds and the event has 1000 left,
  // it ends after 1000.
  saveData.endTime = TimeOnline::Stopwatch() + std::min(CurrentHunt()->seconds, GetRemainTime());
  saveData.needShowPopup = news;
  SetState(state);
}

void ChestChaseManager::TryStartNewEvent(EPopup news) {
  if (HasNext()) {
    saveData.curEventIndex++;
    return StartHunt(EEventState::FIND_THE_CHEST, news);
  }
  const bool isAboutLastHunt = news == EPopup::OVERTIME;
  // After the last chest there is no new one to announce, so that news is dropped. Only the news
  // that time ran out is still worth showing.
  saveData.needShowPopup = isAboutLastHunt ? news : EPopup::NONE;
  SetState(EEventState::FINISH);
}

void ChestChaseManager::HandleCurrentEventState(int level) {
  const bool isBeforeFirst = saveData.curEventIndex < 0;
  // A finished chain goes on if the table has received more chests since.
  const bool hasTableGrown = CurEventState() == EEventState::FINISH && HasNext();
  if (isBeforeFirst || hasTableGrown) TryStartNewEvent(EPopup::FIND_THE_CHEST);
  // Levels that were won while the hunt had to wait may have passed several goals.
  for (auto hunt = CurrentHunt(); hunt && level >= hunt->to; hunt = CurrentHunt()) ReachGoal(hunt->goal);
}

void ChestChaseManager::ReachGoal(eLevelMark goal) {
  if (goal == eLevelMark::Chest) return StartHunt(EEventState::FIND_THE_KEY, EPopup::FIND_THE_KEY);
  // The chest is marked before the next hunt begins, because that raises curEventIndex.
  // PrepareAvailable has made the list long enough; otherwise at() would throw.
  saveData.listCheckClaimed.at(size_t(saveData.curEventIndex)).isReady = true;
  TryStartNewEvent(EPopup::FIND_THE_CHEST);
}

void ChestChaseManager::EndHunt() {
  if (!IsActive()) return;
  // The chest isn't marked as ready, so a hunt that ran out brings no reward. The next chest's
  // hunt starts right away if there is one.
  TryStartNewEvent(EPopup::OVERTIME);
  CheckAvailable();
}

Routine ChestChaseManager::CRCountdown() {
  do {
    co_await RealSeconds(1);
    const bool isTimeKnown = TimeOnline::IsServerTimeReady();  // The device's clock alone ends no hunt.
    if (isTimeKnown && !IsTakenOff() && IsActive() && RemainTime() == 0) EndHunt();
  } while (IsAvailable());
}

// When a progress from the cloud replaces the player's own, chest and key lie as far ahead as before.
void ChestChaseManager::OnMaxLevelChanged(int old, int level) {
  if (!GameManager::IsSyncDataFromCloud) return;
  // If 20 was the start and the player goes from 23 to 50, the start becomes 47: still 3 levels
  // into the hunt. Levels won in the usual way leave the start alone.
  saveData.levelUnlock += level - old;
  SetDataChanged();
  OnMarksChanged();
}

void ChestChaseManager::OnLevelWon(bool) { HandleCurrentEventState(GameData::I->MaxLevelPlayed() + 1); }

// ---- Rewards

// Can the chest's reward be claimed? Only the program `content` notices if a designer has forgotten a chest in the table of
// rewards: such a chest stays closed. Before the table has come, nobody knows: then it counts as known.
bool ChestChaseManager::IsOwed(const ValueClaimInfo& chest) const {
  bool isKnown = listRewards.empty() || std::ranges::count(listRewards, chest.value, &ConfigChestChaseRewardRecord::index) > 0;
  return chest.isReady && !chest.isClaimed && isKnown;
}

int ChestChaseManager::GetClaimableRewardCount() const {
  return int(std::ranges::count_if(saveData.listCheckClaimed, [this](const ValueClaimInfo& chest) { return IsOwed(chest); }));
}

GivenRewards ChestChaseManager::ClaimStages() {
  Rewards rewards;
  // IsOwed counts chests as known while the table is empty. Without this return they would be
  // marked as claimed and bring nothing.
  if (listRewards.empty()) return {};
  for (ValueClaimInfo& chest : saveData.listCheckClaimed) {
    if (!IsOwed(chest)) continue;
    // Marked even before the rewards are given, so a further call can't pay the same chest again.
    // A chest may have several rows, and all of them are collected.
    chest.isClaimed = true;
    for (const ConfigChestChaseRewardRecord& row : listRewards)
      if (row.index == chest.value) GlobalRewards::AddRewardItem(rewards, row.rewardType, row.amount, row.addType);
  }
  if (rewards.empty()) return {};
  return GiveMarked(rewards, eTLocationType::Event, eTEarnLocation::event_chestchase);
}

// ---- The life of the event

std::vector<float> ChestChaseManager::GetEventProgress() const {
  if (!Chest()) return {};
  const int wonLevels = GameData::I->MaxLevelPlayed() - saveData.levelUnlock;
  const int neededLevels = EndKeyLevel() - saveData.levelUnlock;
  // One bar covers chest and key together: from 20 to a key at 30, with 25 played, it stands at
  // 0.5. The 1 prevents a division by zero.
  return {Clamp01(float(wonLevels) / float(std::max(neededLevels, 1)))};
}

void ChestChaseManager::PayOwed(const std::string& window) {
  // IsOwed and ClaimStages look only at listRewards, so the table of the given window has to be
  // loaded before anything is claimed.
  listRewards = GetConfigOf<ConfigChestChaseRewardRecord>(window, KEY_CONFIG_REWARD_URL);
  ClaimStages();
}

EventSlip ChestChaseManager::Problem() const {
  int lastKeyLevel = 0;  // Where the chest before was opened.
  EventSlip slip = FirstSlip(KEY_CONFIG_URL, listConfig, [&](const ConfigChestChaseRecord& chest) {
    const bool isInOrder = chest.chestLevel > lastKeyLevel && chest.keyLevel > chest.chestLevel;
    // The key's level is passed on even if the row is wrong, so the next row is compared with its
    // direct neighbour. After a key at 8, a chest at 8 is reported, while a chest at 9 with its
    // key at 12 is in order.
    const int keyBefore = std::exchange(lastKeyLevel, chest.keyLevel);
    if (isInOrder) return std::string();
    return Text::Format("chest and key lie {0} and {1} levels away; the chest comes after level {2}, and its key behind it",
                        chest.chestLevel, chest.keyLevel, keyBefore);
  });
  if (slip) return slip;
  // Both directions are checked: here each chest needs at least one row of rewards, and below each
  // row needs a chest that exists.
  for (size_t i = 0; i < listConfig.size(); i++)
    if (!std::ranges::count(listRewards, int(i), &ConfigChestChaseRewardRecord::index))
      return {KEY_CONFIG_URL, Text::Format("the table of rewards has no row for chest {0}", i), i};
  return FirstSlip(KEY_CONFIG_REWARD_URL, listRewards, [this](const ConfigChestChaseRewardRecord& row) {
    const bool isKnown = row.index >= 0 && row.index < int(listConfig.size());
    return isKnown ? "" : Text::Format("there is no chest {0}; they count from 0", row.index);
  });
}

bool ChestChaseManager::HandleConfig() {
  listConfig = GetConfig<ConfigChestChaseRecord>(KEY_CONFIG_URL);
  listRewards = GetConfig<ConfigChestChaseRewardRecord>(KEY_CONFIG_REWARD_URL);
  // A problem is only reported. Whether the event can run depends on both tables having rows.
  Problem().Tell();
  return !listConfig.empty() && !listRewards.empty();
}

void ChestChaseManager::PrepareAvailable() {
  // Only before the first hunt. Later the start must stay where it is, or chest and key would move
  // away from the player.
  if (saveData.curEventIndex < 0) saveData.levelUnlock = GameData::I->MaxLevelPlayed();
  // The list only grows, so a shorter table doesn't erase which chests were claimed.
  if (saveData.listCheckClaimed.size() < listConfig.size()) saveData.listCheckClaimed.resize(listConfig.size());
  // The value ties a chest to the index in the table of rewards, by which IsOwed and ClaimStages
  // find its rows.
  for (size_t i = 0; i < listConfig.size(); i++) saveData.listCheckClaimed[i].value = int(i);
  // Comes after the list is filled, as it may reach goals at once and mark chests in it.
  HandleCurrentEventState(GameData::I->MaxLevelPlayed());
  // The old countdown has to stop first, or two would run side by side after a second call.
  crTimer.Stop();
  crTimer = StartRoutine(CRCountdown());
}
