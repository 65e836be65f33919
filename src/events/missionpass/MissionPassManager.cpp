#include "events/missionpass/MissionPassManager.h"

#include "config/AddRewards.h"
#include "config/GameConfig.h"
#include "downloads/DLCManager.h"
#include "engine/core/Text.h"
#include "engine/ui/Label.h"
#include "events/missionpass/MissionPassMenu.h"
#include "liveops/DynamicEventConfigHandler.h"
#include "liveops/EventSlip.h"
#include "liveops/EventTracking.h"
#include "liveops/FormerWindows.h"
#include "liveops/LevelEventCollect.h"
#include "liveops/LevelStake.h"
#include "liveops/LiveOpsTrackingManager.h"
#include "liveops/OwedPrizes.h"
#include "liveops/eDynamicEventType.h"
#include "menus/main/AreaMenuMain.h"
#include "menus/main/Home.h"
#include "menus/main/HomeStep.h"
#include "menus/main/HomeTurn.h"
#include "menus/main/IconNotifyManager.h"
#include "player/GameData.h"
#include "services/analytics/ExportResourceManager.h"
#include "services/analytics/TrackingEnums.h"
#include "shop/store/PackOffer.h"
#include "startup/GameManager.h"

FIELDS_OF(MissionPassRewardConfigItem, Milestone, LimitScore, ChinaAdsUnlockAmount, ChestFree, rewardFreeType, rewardFreeAmount,
          rewardFreeAddType, ChestPass, rewardPassType, rewardPassAmount, rewardPassAddType)
FIELDS_OF(MissionPassChestConfigItem, NameChest)
FIELDS_OF(MissionPassManager::SaveData, Season, SeasonJoined, IsUnlockedPass, RewardUnlockPass, IsShowTutorialFirstTime,
          IsShowLastReward, CurrentMilestone, CurrentScore, LastMilestone, LastScore, ClaimedMilestoneFree, ClaimedMilestonePass,
          isBankClaimed, WatchedAdsMilestonePass, themeType, packageName, isPassWaiting, morePassesWaiting, passWaitsAfter,
          hasSeenEnd, daySeen)
FIELDS_OF(MissionPassManager, saveData)
METHODS_OF(MissionPassManager, AddScoreHasSetScoreNumber)
const eDynamicEventType MissionPassManager::TYPE = eDynamicEventType::MissionPass;

MissionPassManager::MissionPassManager() {
  KeyDict = {{KEY_SEASON, ""}, {KEY_THEME_TYPE, ""}, {KEY_PACKAGE_NAME, ""}};
  KeyUrlDict = {{KEY_CONFIG_EVENT_URL, ""}, {KEY_CONFIG_BOX_URL, ""}};
}

static int ProgressPriority() {
  const MissionPassManager& pass = *MissionPassManager::I;
  return pass.OpensByItself() ? HomeStep::URGENT + pass.GetClaimableRewardCount() : 0;
}
static int TutorialPriority() { return MissionPassManager::I->CanShowTutorial() ? HomeTurn::NOW : 0; }
static int SeasonPriority() { return MissionPassManager::I->IsNewSeason(); }

void MissionPassManager::Awake() {
  Home::SetStep(eHomeStep::TutorialMissionPass, {.run = &MissionPassMenu::CRShowTutorial, .priority = &TutorialPriority});
  Home::SetStep(eHomeStep::EventMissionPass,
                {.run = &MissionPassMenu::CRShowProgress, .priority = &ProgressPriority, .needsNetwork = true});
  Home::SetStep(eHomeStep::MissionPassStart,
                {.run = &MissionPassMenu::CRShowSeason, .priority = &SeasonPriority, .needsNetwork = true});
}

// The badge on the way home. Each claim tells of the event anew, too.
static void LookForRewards(eDynamicEventType type, bool) {
  if (type == MissionPassManager::TYPE && IconNotifyManager::I)
    IconNotifyManager::I->VerifyActiveIcon(IconNotifyType::NOTIFY_MISSION_PASS);
}
void MissionPassManager::OnAllDataLoaded() {
  if (!IconNotifyManager::I) return;
  IconNotifyManager::I->RegisterSourceIconNotify(IconNotifyType::NOTIFY_MISSION_PASS,
                                                 [] { return I->GetClaimableRewardCount() > 0; });
  OnAvailableChanged.Remove(&LookForRewards);
  OnAvailableChanged.Add(&LookForRewards);
  LookForRewards(TYPE, true);
}

// ---- The steps

const MissionPassRewardConfigItem* MissionPassManager::Find(int milestone) const {
  auto row = std::ranges::find(missionPassRewards, milestone, &MissionPassRewardConfigItem::Milestone);
  return row == missionPassRewards.end() ? nullptr : &*row;
}
int MissionPassManager::GetLimitScore(int milestone) const {
  const MissionPassRewardConfigItem* row = Find(milestone);
  return row ? row->LimitScore : 0;
}
float MissionPassManager::GetCurrentProgress() const {
  return IsFinished() ? 1 : Clamp01(float(saveData.CurrentScore) / float(std::max(1, CurrentLimitScore())));
}
bool MissionPassManager::IsFinished() const {
  return !missionPassRewards.empty() && saveData.CurrentMilestone >= LastStep() && saveData.CurrentScore >= CurrentLimitScore();
}

// One step at most: what is left over is lost. Beyond the last one they are gathered until the table is mended.
void MissionPassManager::AddScoreHasSetScoreNumber(int tickets) {
  if (tickets < 1 || missionPassRewards.empty()) return;
  SetDataChanged();
  saveData.CurrentScore += tickets;
  int limit = CurrentLimitScore();
  if (limit < 1 || saveData.CurrentScore < limit) return;
  saveData.CurrentScore = limit;
  if (IsFinished()) return;
  EventTracking::TrackMissionPassMilestone(saveData.CurrentMilestone++, IsUnlockedPass());
  saveData.CurrentScore = 0;
}

// A ticket for each won level.
void MissionPassManager::OnPreWin() {
  if (TakesTickets()) LevelEventCollect::AddCollect(TYPE, 1);
}
LevelStake MissionPassManager::GetLevelStake(bool) const {
  return LevelStake::Of("Emblems/MissionPass", std::max(1, LevelEventCollect::GetCollectAmount(TYPE)), 180);
}
void MissionPassManager::OnLevelWon(bool) {
  AddScoreHasSetScoreNumber(LevelEventCollect::GetCollectAmount(TYPE));
  LookForRewards(TYPE, true);
}

// ---- Rewards

const MissionPassChestConfigItem* MissionPassManager::FindChest(const std::string& name) const {
  auto row = std::ranges::find(missionPassChests, name, &MissionPassChestConfigItem::NameChest);
  return row == missionPassChests.end() ? nullptr : &*row;
}

MissionPassManager::Rewards MissionPassManager::RewardsOf(int milestone, bool isFree) const {
  const MissionPassRewardConfigItem* row = Find(milestone);
  if (!row) return {};
  const std::string& chest = isFree ? row->ChestFree : row->ChestPass;
  if (!chest.empty()) return FindChest(chest) ? FindChest(chest)->Rewards() : Rewards();
  PrimitiveRewardInfo reward = isFree ? PrimitiveRewardInfo(row->rewardFreeType, row->rewardFreeAmount, row->rewardFreeAddType)
                                      : PrimitiveRewardInfo(row->rewardPassType, row->rewardPassAmount, row->rewardPassAddType);
  return reward.Amount > 0 ? Rewards{reward} : Rewards();
}

eChestType MissionPassManager::GetChest(int milestone, bool isFree) const {
  const MissionPassRewardConfigItem* row = Find(milestone);
  return row ? Parse<eChestType>(isFree ? row->ChestFree : row->ChestPass, true).value_or(eChestType::None) : eChestType::None;
}

RewardListItemState MissionPassManager::GetState(int milestone, bool isFree) const {
  const std::vector<int>& claimed = isFree ? saveData.ClaimedMilestoneFree : saveData.ClaimedMilestonePass;
  if (RewardsOf(milestone, isFree).empty()) return RewardListItemState::NONE;
  if (std::ranges::binary_search(claimed, milestone)) return RewardListItemState::CLAIMED;
  if (!isFree && !IsUnlockedPass()) return RewardListItemState::LOCKED;
  return IsFull(milestone) ? RewardListItemState::CAN_CLAIM : RewardListItemState::UNLOCKED;
}

int MissionPassManager::FullSteps() const {
  return int(std::ranges::count_if(missionPassRewards, [this](const auto& row) { return IsFull(row.Milestone); }));
}

MissionPassManager::Rewards MissionPassManager::RewardsOnSale() const {
  Rewards total;
  for (const MissionPassRewardConfigItem& row : missionPassRewards)
    if (!IsEnding() || IsFull(row.Milestone)) AddRewards(total, RewardsOf(row.Milestone, false));
  if (!IsEnding() || IsFinished()) AddRewards(total, bonusBankRewards);
  return total;
}

int MissionPassManager::TicketsMissing() const {
  int missing = -saveData.CurrentScore;
  for (const MissionPassRewardConfigItem& row : missionPassRewards)
    if (row.Milestone >= saveData.CurrentMilestone) missing += row.LimitScore;
  return std::max(0, missing);
}

void MissionPassManager::TellOnSale(Label& text) const {
  int missing = TicketsMissing();
  text.SetTerm(IsSoldWithNext()             ? "MissionPassWithNext_Name"
               : IsEnding() || missing == 0 ? "MissionPassReady_Name"
                                            : "MissionPassBundle_Name",
               {{"Count", std::to_string(missing)}});
}

void MissionPassManager::Mark(int milestone, bool isFree, Rewards& rewards) {
  if (CanClaim() && GetState(milestone, isFree) == RewardListItemState::CAN_CLAIM) Take(milestone, isFree, rewards);
}

void MissionPassManager::Take(int milestone, bool isFree, Rewards& rewards) {
  AddRewards(rewards, RewardsOf(milestone, isFree));
  if (!isFree && milestone == LastStep()) TakeBank(rewards);
  std::vector<int>& claimed = isFree ? saveData.ClaimedMilestoneFree : saveData.ClaimedMilestonePass;
  claimed.insert(std::ranges::lower_bound(claimed, milestone), milestone);
}

// While its table lacks what is in it, it stays his.
void MissionPassManager::TakeBank(Rewards& rewards) {
  saveData.isBankClaimed = IsBankClaimed();
  if (*saveData.isBankClaimed || bonusBankRewards.empty()) return;
  saveData.isBankClaimed = true;
  AddRewards(rewards, bonusBankRewards);
}

// All that was marked goes into one save.
GivenRewards MissionPassManager::Give(const Rewards& free, const Rewards& paid) {
  if (free.empty() && paid.empty()) return {};
  auto give = [](const Rewards& rewards, const char* side) {
    ExportResourceManager::Detail line({.reason = side});
    return GivenRewards::Give(rewards, eTLocationType::Event, eTEarnLocation::event_missionpass);
  };
  GivenRewards given = give(free, "event_mission_pass_free");
  given.Add(give(paid, "event_mission_pass_pass"));
  EndClaim({});
  return given;
}

GivenRewards MissionPassManager::Claim(int milestone, bool isFree) {
  Rewards free, paid;
  Mark(milestone, isFree, isFree ? free : paid);
  return Give(free, paid);
}

GivenRewards MissionPassManager::ClaimAll() {
  Rewards free, paid;
  for (const MissionPassRewardConfigItem& row : missionPassRewards) {
    Mark(row.Milestone, true, free);
    Mark(row.Milestone, false, paid);
  }
  return Give(free, paid);
}

int MissionPassManager::GetClaimableRewardCount() const {
  int count = 0;
  for (const MissionPassRewardConfigItem& row : missionPassRewards)
    for (bool isFree : {true, false}) count += CanClaim() && GetState(row.Milestone, isFree) == RewardListItemState::CAN_CLAIM;
  return count;
}

// ---- The pass

// Who has won the last level finds no more tickets.
bool MissionPassManager::IsOnSale() const {
  return !IsUnlockedPass() && !RewardsOnSale().empty() && GameData::I->MaxLevelPlayed() < GameConfig::MaxLevel;
}

void MissionPassManager::OpenPass() {
  saveData.IsUnlockedPass = true;
  GameData::I->SetisHasAvatarXmas(true);
  SetDataChanged();
}

void MissionPassManager::LetPassWait(int64_t after) {
  saveData.morePassesWaiting += std::exchange(saveData.isPassWaiting, true);
  saveData.passWaitsAfter = after;
}

bool MissionPassManager::TakeWaitingPass() {
  if (!saveData.isPassWaiting || EventInfo->FromDate() <= saveData.passWaitsAfter) return false;
  saveData.isPassWaiting = saveData.morePassesWaiting > 0;
  saveData.morePassesWaiting -= saveData.isPassWaiting;
  return true;
}

void MissionPassManager::PutInto(PackOffer& offer) const {
  offer.sale.content = IsSoldWithNext() ? WITH_NEXT : SHOP_NAME;
  offer.later = RewardsOnSale();
  if (IsEnding()) offer.sale.ready = offer.later;
  offer.repeats = false;
}

// He gets what he was told, whenever he pays. In its last days a season sells what is ready: he takes that himself while it runs, and
// else it comes with the payment. Before that the pass is for a season, this one or the next.
void MissionPassManager::GrantPack(const PackSale& sale, const std::string& eventId) {
  sale.Claim();
  LiveOpsTrackingManager::I->PostLog_TeamGift(eventId, SHOP_NAME);
  bool isWithNext = sale.content == WITH_NEXT, isOfEnd = isWithNext || !sale.ready.empty(), isThis = eventId == CurrentEventId();
  if (isOfEnd && isThis && !HasEnded() && !IsUnlockedPass()) OpenPass();
  else if (isWithNext && sale.ready.empty()) GiveReadyOf(eventId);
  else PrimitiveRewardInfo::ClaimAll(sale.ready, eTLocationType::Event, eTEarnLocation::event_missionpass);
  if (!isOfEnd || isWithNext) OpenNext(isOfEnd && isThis);
  SetDataChanged();
  CheckAvailable();
}

// Orders of older games don't name what was ready: it is what was full in that season, and not claimed. Its record is the event's own
// until the next one begins.
void MissionPassManager::GiveReadyOf(const std::string& season) {
  bool isThis = season == CurrentEventId();
  std::string current = GetData(), record = isThis ? current : FormerWindows::TakeBack(TYPE, season);
  if (record.empty()) return;
  SetData(record);
  ReadSteps(season);
  if (missionPassRewards.empty() && EventInfo) ReadSteps(EventInfo->id);  // forgotten; seasons are alike
  Rewards ready;
  saveData.IsUnlockedPass = true;
  for (const MissionPassRewardConfigItem& row : missionPassRewards)
    if (GetState(row.Milestone, false) == RewardListItemState::CAN_CLAIM) Take(row.Milestone, false, ready);
  PrimitiveRewardInfo::ClaimAll(ready, eTLocationType::Event, eTEarnLocation::event_missionpass);
  if (isThis) return;
  FormerWindows::Keep(TYPE, season, GetData());
  SetData(current);
  if (EventInfo) ReadSteps(EventInfo->id);
}

// The first season that he has no pass for.
void MissionPassManager::OpenNext(bool afterThis) {
  if (!afterThis && IsAvailable() && !IsUnlockedPass()) return OpenPass();
  LetPassWait((afterThis || IsUnlockedPass()) && EventInfo ? EventInfo->FromDate() : 0);
}

eShopPlace MissionPassManager::PlaceInShop(const std::string& packName) const {
  return packName != SHOP_NAME ? eShopPlace::Usual : CanShowInShop() ? eShopPlace::Shown : eShopPlace::Hidden;
}

int MissionPassManager::GetChinaAdsUnlockAmount(int milestone) const {
  const MissionPassRewardConfigItem* row = Find(milestone);
  return row ? row->ChinaAdsUnlockAmount : 0;
}
int MissionPassManager::GetChinaWatchedAdsAmount(int milestone) const {
  size_t step = size_t(milestone) - 1;
  return step < saveData.WatchedAdsMilestonePass.size() ? saveData.WatchedAdsMilestonePass[step] : 0;
}
void MissionPassManager::SetChinaWatchedAdsAmount(int milestone, int amount) {
  saveData.WatchedAdsMilestonePass.at(size_t(milestone) - 1) = amount;
  SetDataChanged();
}

// ---- What there is to show

bool MissionPassManager::CanShowAnimMain() const {
  if (!IsAvailableToCollect()) return false;
  if (IsFinished() && !saveData.IsShowLastReward) return true;
  for (int full = saveData.LastMilestone; full < saveData.CurrentMilestone; full++)
    if (full == 0 || IsUnlockedPass() || !RewardsOf(full, true).empty()) return true;
  return false;
}

bool MissionPassManager::IsLastDay() const { return IsAvailable() && GetRemainTime() < 86400 && GetClaimableRewardCount() > 0; }

void MissionPassManager::FinishAnimMilestone() {
  saveData.hasSeenEnd |= IsLastDay();
  saveData.daySeen = GameData::I->DayPlayed();
  saveData.LastMilestone = saveData.CurrentMilestone;
  saveData.LastScore = saveData.CurrentScore;
  saveData.IsShowLastReward = IsFinished();
  saveData.SeasonJoined = saveData.Season;
  SetDataChanged();
}

// In a run's first pass the home shows nothing of what was won before.
int MissionPassManager::GetPopupPriority() const {
  return !AreaMenuMain::IsFirstSkipAnimReward && CanShowAnimMain() ? DynamicEvent::GetPopupPriority() + 1 : 0;
}

bool MissionPassManager::OpensByItself() const {
  bool isFresh = saveData.CurrentMilestone > milestoneAtStart || IsFinished();
  bool isNew = isFresh && GetPopupPriority() > 0 && GetClaimableRewardCount() > 0 && saveData.daySeen != GameData::I->DayPlayed();
  return isNew || WarnsOfEnd();
}

bool MissionPassManager::HasRewardUnlockPass(ePrimitiveRewardType type, int id) const {
  return std::ranges::any_of(saveData.RewardUnlockPass,
                             [=](const PrimitiveRewardInfo& reward) { return reward.Type == type && reward.Amount == id; });
}

// ---- The life of the event

std::vector<float> MissionPassManager::GetEventProgress() const {
  if (missionPassRewards.empty()) return {};
  return {IsFinished() ? 1 : Clamp01(float(saveData.CurrentMilestone - 1) / float(missionPassRewards.size()))};
}

std::vector<std::string> MissionPassManager::Atlases() const {
  bool isUsual = saveData.themeType == eThemeMissionPassType::MissionPass;
  return {DLCManager::GetName(TYPE, isUsual ? "BattlePass" : NameOf(saveData.themeType))};
}

void MissionPassManager::ReadSteps(const std::string& window) {
  missionPassRewards = GetConfigOf<MissionPassRewardConfigItem>(window, KEY_CONFIG_EVENT_URL);
  missionPassChests = GetConfigOf<MissionPassChestConfigItem>(window, KEY_CONFIG_BOX_URL);
  if (const MissionPassChestConfigItem* bank = FindChest(BONUS_BANK)) bonusBankRewards = bank->Rewards();
}

// What is full and was not claimed. If the season's days aren't over, his pass leaves it with him: its line was given another id, and it
// opens what follows. So it does when the season has ended without its line. From one that lies ahead only a wrong clock leads back: then
// it waits for the next one that comes.
void MissionPassManager::PayOwed(const std::string& window) {
  ReadSteps(window);
  Rewards free, paid;
  for (const MissionPassRewardConfigItem& row : missionPassRewards) {
    if (GetState(row.Milestone, true) == RewardListItemState::CAN_CLAIM) Take(row.Milestone, true, free);
    bool isPaid = !GameManager::IsChina;  // there by videos, one after another
    if (isPaid && GetState(row.Milestone, false) == RewardListItemState::CAN_CLAIM) Take(row.Milestone, false, paid);
  }
  if (saveData.isBankClaimed == false && GetState(LastStep(), false) == RewardListItemState::CLAIMED) TakeBank(paid);
  GivenRewards given = Give(free, paid);
  if (OwedPrizes::I) OwedPrizes::I->Add(TYPE, given);
  bool isAhead = saveData.startTimePlay > saveData.Now() + GetRemainTime();  // begun after the end of the one that begins
  bool isReplaced = saveData.EndTime() > saveData.Now() && EventInfo->FromDate() <= saveData.endTimePlay;
  auto last = DynamicEventConfigHandler::I->LoadConfigStatusEventInfo(TYPE, DynamicEventInfo::IdTimeModeToNormalId(window));
  bool isCutShort = (isReplaced || (last && !last->IsStatusActive())) && !GameManager::IsChina;
  if (isCutShort && std::exchange(saveData.IsUnlockedPass, false)) LetPassWait(isAhead ? EventInfo->FromDate() : 0);
}

void MissionPassManager::TakeOver(const SaveData& last) {
  saveData.IsShowTutorialFirstTime = last.IsShowTutorialFirstTime;
  saveData.RewardUnlockPass = last.RewardUnlockPass;
  saveData.isPassWaiting = last.isPassWaiting;
  saveData.morePassesWaiting = last.morePassesWaiting;
  saveData.passWaitsAfter = last.passWaitsAfter;
  milestoneAtStart = -1;
}

EventSlip MissionPassManager::Problem() const {
  EventSlip slip = FirstSlip(KEY_CONFIG_EVENT_URL, missionPassRewards, [this](const MissionPassRewardConfigItem& step) {
    if (step.LimitScore < 1) return "LimitScore is " + std::to_string(step.LimitScore) + ", which no ticket fills; from 1 on";
    for (const std::string& chest : {step.ChestFree, step.ChestPass})
      if (!chest.empty() && !FindChest(chest)) return "the table of chests has no \"" + chest + "\", so it gives nothing";
    return std::string();
  });
  if (!slip && !FindChest(BONUS_BANK))
    return {KEY_CONFIG_BOX_URL, Text::Format("no row is called \"{0}\"; it ends the pass", BONUS_BANK)};
  return slip;
}

bool MissionPassManager::HandleConfig() {
  std::optional<int64_t> season = Text::ToInt(KeyDict.Get(KEY_SEASON));
  if (auto theme = Parse<eThemeMissionPassType>(KeyDict.Get(KEY_THEME_TYPE))) saveData.themeType = *theme;
  saveData.packageName = KeyDict.Get(KEY_PACKAGE_NAME);
  ReadSteps(EventInfo->id);
  Problem().Tell();
  if (!season || KeyDict.Get(KEY_THEME_TYPE).empty() || missionPassRewards.empty() || missionPassChests.empty()) return false;
  saveData.Season = int(*season);
  return true;
}

void MissionPassManager::PrepareAvailable() {
  if (saveData.CurrentMilestone == 0) saveData.CurrentMilestone = missionPassRewards[0].Milestone;
  if (milestoneAtStart < 0) milestoneAtStart = saveData.CurrentMilestone;
  saveData.WatchedAdsMilestonePass.resize(std::max(saveData.WatchedAdsMilestonePass.size(), missionPassRewards.size()));
  saveData.isBankClaimed = IsBankClaimed();
  // What he has gathered may fill more by this table than by the last one.
  while (CurrentLimitScore() > 0 && saveData.CurrentScore >= CurrentLimitScore() && !IsFinished()) {
    saveData.CurrentScore -= CurrentLimitScore();
    saveData.CurrentMilestone++;
  }
  if (IsUnlockedPass()) return;
  // By the server's word: a device whose clock is wrong may believe in a season that is over.
  if (GameManager::IsChina || (!IsLoadFromSave && TakeWaitingPass())) OpenPass();
}

// It may end now with a step that he has claimed before, or its bank was empty then.
void MissionPassManager::OnRunning() {
  if (!IsAvailable() || GetState(LastStep(), false) != RewardListItemState::CLAIMED) return;
  Rewards bank;
  TakeBank(bank);
  GivenRewards given = Give({}, bank);
  if (OwedPrizes::I) OwedPrizes::I->Add(TYPE, given);
}
