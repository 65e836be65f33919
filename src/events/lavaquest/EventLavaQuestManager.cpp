#include "events/lavaquest/EventLavaQuestManager.h"

#include <cmath>

#include "config/eButtonMainType.h"
#include "config/ePrimitiveRewardType.h"
#include "engine/core/DeviceInfo.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "events/lavaquest/EventLavaQuestMenu.h"
#include "events/lavaquest/EventLavaQuestPopups.h"
#include "framework/core/SaveGameManager.h"
#include "gameplay/interface/ShowPopupController.h"
#include "gameplay/session/LevelEvents.h"
#include "gameplay/session/RollixController.h"
#include "liveops/EventSlip.h"
#include "liveops/EventTracking.h"
#include "liveops/LevelEventCollect.h"
#include "liveops/LevelStake.h"
#include "liveops/eDynamicEventType.h"
#include "menus/main/Home.h"
#include "menus/main/HomeStep.h"
#include "online/transport/TimeOnline.h"
#include "player/GameData.h"
#include "player/Lasting.h"
#include "player/PuzzleState.h"
#include "services/analytics/TrackingEnums.h"

FIELDS_OF(ConfigEventLavaQuestBotWinLose, stage, ratioWin)
FIELDS_OF(EventLavaQuestUser, fellAt)
FIELDS_OF(EventLavaQuestManager::SaveData, levelChallenge, shownChallenge, durationChallenge, nextChallenge, isTutorial,
          challengeInProgress, challengeCompleted, isNextChallengeTime, isWaitNextChallenge, hasRunOut, listUser, listReward,
          numMatch, saveLevel)
FIELDS_OF(EventLavaQuestManager, saveData)
METHODS_OF(EventLavaQuestManager, AddLevelChallenge, OnLevelLost, IsRunning, IsWaiting)
const eDynamicEventType EventLavaQuestManager::TYPE = eDynamicEventType::SpaceQuest;

static constexpr EventBots BOT_KIND{eBotEventType::LavaQuest};

EventLavaQuestManager::EventLavaQuestManager() {
  KeyDict = {{KEY_CONFIG_WAIT_TIME_LOSE, ""}, {KEY_CONFIG_WAIT_TIME_WIN, ""}, {KEY_CONFIG_REWARD_AMOUNT, "1600"}};
  KeyUrlDict = {{KEY_CONFIG_BOT_URL, ""}, {KEY_CONFIG_RATIO_WIN_URL, ""}};
}

void EventLavaQuestManager::Awake() {
  ShowPopupController::SetShow(eLevelEnd::LavaQuest, &EventLavaQuestMenu::ShowAfterLevel);
  Home::SetStep(
      eHomeStep::EventLavaQuest,
      {.run = &EventLavaQuestInfoPopup::CRShowAtHome, .priority = &EventLavaQuestInfoPopup::PriorityAtHome, .needsNetwork = true});
  LevelEvents::OnLevelPreLoad.Add(this, &EventLavaQuestManager::DressLevel);
  StartRoutine(CRCheckTimes());
}

// ---- Questions

int EventLavaQuestManager::challengeReward() const {
  int coins = 0;
  return FromText(KeyDict.Get(KEY_CONFIG_REWARD_AMOUNT), coins) && coins > 0 ? coins : 1600;
}

int EventLavaQuestManager::numberOfWinners() const { return 1 + int(GetListUserBotWin().size()); }

int EventLavaQuestManager::GetStanding(int stage) const {
  return 1 + int(std::ranges::count_if(saveData.listUser, [=](const EventLavaQuestUser& bot) { return bot.StandsAt(stage); }));
}

EventLavaQuestUser EventLavaQuestManager::userPlayer() const {
  EventLavaQuestUser player;
  player.SetPlayerLooks();
  player.Score = saveData.levelChallenge;
  player.fellAt = HasFallen() ? saveData.levelChallenge + 1 : 0;
  return player;
}

std::vector<EventLavaQuestUser> EventLavaQuestManager::GetListUserStart(int length) const {
  std::vector<EventLavaQuestUser> users = {userPlayer()};
  for (const EventLavaQuestUser& bot : saveData.listUser)
    if (int(users.size()) < length) users.push_back(bot);
  return users;
}

std::vector<EventLavaQuestUser> EventLavaQuestManager::GetListUserBotWin() const {
  std::vector<EventLavaQuestUser> winners = saveData.listUser;
  std::erase_if(winners, [](const EventLavaQuestUser& bot) { return bot.Score < numberOfLevels || bot.fellAt > 0; });
  return winners;
}

bool EventLavaQuestManager::EndsWithLoss() const { return IsRunning() && saveData.saveLevel >= GameData::I->MaxLevelPlayed(); }

// ---- A run

void EventLavaQuestManager::Tell() {
  SetDataChanged();
  OnUpdateLavaQuest();
  Home::UpdateButton(eButtonMainType::LavaQuest);
}

void EventLavaQuestManager::StartChallenge() {
  if (!CanStart()) return;
  ResetSetting();
  const auto* row = EventBots::RowFor(listConfigLevelBot, GameData::I->MaxLevelPlayed());
  for (const BotPlayerData& bot : BOT_KIND.Make(teamSize - 1, row ? row->levelBot : std::vector<float>(), saveData.Now()))
    saveData.listUser.push_back({bot});
  saveData.challengeInProgress = true;
  saveData.durationChallenge = TimeOnline::Now() + std::min(RUN_TIME, GetRemainTime());  // after the event no win counts
  saveData.numMatch++;
  saveData.saveLevel = GameData::I->MaxLevelPlayed();
  Tell();
}

void EventLavaQuestManager::ResetSetting() {
  saveData.listUser.clear();
  saveData.levelChallenge = saveData.shownChallenge = 0;
  saveData.durationChallenge = saveData.saveLevel = -1;
  saveData.challengeInProgress = saveData.challengeCompleted = false;
  Tell();
}

void EventLavaQuestManager::SetShown() {
  saveData.shownChallenge = saveData.levelChallenge;
  SetDataChanged();
}

void EventLavaQuestManager::AddLevelChallenge() {
  if (!IsRunning()) return;
  saveData.levelChallenge++;
  UpdateBotScore();
  if (saveData.levelChallenge == numberOfLevels) {
    saveData.challengeInProgress = false;
    saveData.challengeCompleted = true;
    saveData.listReward = {
        PrimitiveRewardInfo(ePrimitiveRewardType::Coin, CalculateRewardPerPlayer(), ePrimitiveRewardAddType::Item)};
  }
  Tell();
}

// Nobody is behind the player, nor more than two rocks ahead.
void EventLavaQuestManager::LevelUpChallenge(EventLavaQuestUser& bot, int steps) const {
  int stage = bot.Score + steps;
  if (stage > saveData.levelChallenge + 2) stage = bot.Score;
  bot.Score = std::clamp(stage, saveData.levelChallenge, numberOfLevels);
}

// Those who are on the last rock before the player are safe.
void EventLavaQuestManager::UpdateBotScore() {
  auto row = std::ranges::find(lstRatioWin, saveData.levelChallenge, &ConfigEventLavaQuestBotWinLose::stage);
  Random& random = Random::Game();
  int margin = random.Range(5, 15);
  if (random.Range(0, 100) < 50) margin = -margin;
  int ratio = row == lstRatioWin.end() ? 100 : row->ratioWin + margin;
  std::vector<EventLavaQuestUser*> standing;
  for (EventLavaQuestUser& bot : saveData.listUser)
    if (bot.fellAt == 0) standing.push_back(&bot);
  auto quota = int(std::nearbyint(float(ratio) / 100 * float(standing.size())));
  random.Shuffle(standing);
  int survivors = 0;
  for (EventLavaQuestUser* bot : standing) {
    if (bot->Score >= numberOfLevels) continue;
    LevelUpChallenge(*bot, BOT_KIND.Gain(*bot, saveData.Now(), true));
    if (bot->Score >= numberOfLevels) continue;
    if (survivors > quota) bot->fellAt = saveData.levelChallenge;
    else survivors++;
  }
}

GivenRewards EventLavaQuestManager::Claim() {
  std::vector<PrimitiveRewardInfo> share = std::exchange(saveData.listReward, {});
  if (share.empty()) return {};
  StartNextTimeChallenge(true);
  return EndClaim(share, eTLocationType::Event, eTEarnLocation::event_lava);
}

// ---- Times

int64_t EventLavaQuestManager::Minutes(const char* key) const {
  int minutes = 0;
  FromText(KeyDict.Get(key), minutes);
  return int64_t(minutes) * 60;
}

int64_t EventLavaQuestManager::RunEnd() const { return Lasting::End(saveData.durationChallenge, RUN_TIME); }
int64_t EventLavaQuestManager::WaitEnd() const {
  return Lasting::End(saveData.nextChallenge,
                      Minutes(saveData.isWaitNextChallenge ? KEY_CONFIG_WAIT_TIME_WIN : KEY_CONFIG_WAIT_TIME_LOSE));
}

void EventLavaQuestManager::StartNextTimeChallenge(bool isPlayAgainOnWin) {
  (isPlayAgainOnWin ? saveData.isWaitNextChallenge : saveData.isNextChallengeTime) = true;
  saveData.nextChallenge = TimeOnline::Now() + Minutes(isPlayAgainOnWin ? KEY_CONFIG_WAIT_TIME_WIN : KEY_CONFIG_WAIT_TIME_LOSE);
  Tell();
}

Routine EventLavaQuestManager::CRCheckTimes() {
  while (true) {
    CheckTimes();
    co_await RealSeconds(1);
  }
}

// A fall that nobody has looked at is forgotten with its wait.
void EventLavaQuestManager::CheckTimes() {
  if (!TimeOnline::IsServerTimeReady()) return;
  if (IsWaiting() && TimeOnline::Now() >= WaitEnd()) {
    bool hasFallen = HasFallen();
    saveData.isNextChallengeTime = saveData.isWaitNextChallenge = false;
    hasFallen ? ResetSetting() : Tell();
  }
  if (IsRunning() && !IsTakenOff() && TimeOnline::Now() >= RunEnd()) {
    saveData.hasRunOut = true;
    ResetSetting();
  }
}

// ---- Levels

// While a run lasts, all levels lie among the stars.
void EventLavaQuestManager::DressLevel() {
  RollixController* session = RollixController::I;
  bool isNormal = session->levelMode == LevelMode::Normal && PuzzleState::PlayingMode == PuzzleState::ePlayingMode::Normal;
  session->isSpaceQuest = session->hasShowBackgroundGalaxy = isNormal && IsAvailable() && IsRunning();
}

void EventLavaQuestManager::OnLevelWon(bool) {
  CheckTimes();
  if (!IsRunning()) return;
  saveData.saveLevel = GameData::I->MaxLevelPlayed() + 1;  // with this one
  AddLevelChallenge();
  EventTracking::TrackEventSpaceQuestMilestone(true, saveData.numMatch, saveData.levelChallenge);
}

void EventLavaQuestManager::OnLevelLost() {
  CheckTimes();
  if (!EndsWithLoss() || !DeviceInfo::Online()) return;
  StartNextTimeChallenge(false);
  SaveGameManager::I->SaveInPlaceAsync();  // who ends the game now has fallen all the same
  EventTracking::TrackEventSpaceQuestMilestone(false, saveData.numMatch, saveData.levelChallenge + 1);
}

eLevelLoss EventLavaQuestManager::LostByLeaving() const {
  bool counts = IsAvailable() && DeviceInfo::Online() && LevelEventCollect::CanCollect();
  return counts && EndsWithLoss() ? eLevelLoss::Streak : eLevelLoss::None;
}

// The rocks that he has behind him; he may also stand before the first.
LevelStake EventLavaQuestManager::GetLevelStake(bool) const {
  LevelStake stake = LevelStake::Of("Emblems/SpaceQuest", 1, 280);
  stake.amount = std::to_string(saveData.levelChallenge);
  return stake;
}

// ---- The life of the event

bool EventLavaQuestManager::GoesOnInNextWindow() const { return IsRunning() && TimeOnline::Now() < RunEnd(); }

bool EventLavaQuestManager::HandleConfig() {
  FirstWithoutNumber(KeyDict, {KEY_CONFIG_WAIT_TIME_LOSE, KEY_CONFIG_WAIT_TIME_WIN, KEY_CONFIG_REWARD_AMOUNT}).Tell();
  for (const char* key : {KEY_CONFIG_WAIT_TIME_LOSE, KEY_CONFIG_WAIT_TIME_WIN})
    if (KeyDict.Get(key).empty()) {
      Log::Error(Text::Format("Event {0}: {1} is empty!", NameOf(TYPE), key));
      return false;
    }
  listConfigLevelBot = GetConfig<ConfigLevelBot>(KEY_CONFIG_BOT_URL);
  lstRatioWin = GetConfig<ConfigEventLavaQuestBotWinLose>(KEY_CONFIG_RATIO_WIN_URL);
  return !listConfigLevelBot.empty() && !lstRatioWin.empty();
}
