#include "events/challenge/ChallengeManager.h"

#include "config/AddRewards.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "events/challenge/ChallengeOnlineLevelHandler.h"
#include "events/challenge/ChallengePopups.h"
#include "framework/core/SaveGameManager.h"
#include "framework/ui/BaseMenu.h"
#include "gameplay/interface/ShowPopupController.h"
#include "gameplay/session/LevelConfig.h"
#include "gameplay/session/LevelEvents.h"
#include "gameplay/session/LevelStatus.h"
#include "liveops/EventSlip.h"
#include "liveops/eDynamicEventType.h"
#include "menus/main/AreaMenuMain.h"
#include "menus/main/Home.h"
#include "menus/main/HomeStep.h"
#include "menus/main/MainMenu.h"
#include "menus/popups/LoadingMenu.h"
#include "menus/popups/TextFlyPopup.h"
#include "online/transport/TimeOnline.h"
#include "player/FreeAgain.h"
#include "player/GameData.h"
#include "player/PuzzleState.h"
#include "services/analytics/TrackingEnums.h"
#include "startup/GameManager.h"

ENUM_NAMES(CHALLENGELEVEL_STATE)
FIELDS_OF(ComboConfig, packName, levelList)
FIELDS_OF(SaveDataDateDailyChallenge, year, month, day, dayOfWeek, isComplete)
FIELDS_OF(ChallengeManager::SaveData, isFirstPlay, levelIds, levelStateList, titleBannerType, listDateDailyChallenge, formerDays,
          saveCurDay, isClearMapChallenge, isCanClaimReward, counterPlay, canCounterPlay, cacheLevelPlayed, hasHelp, owed)
FIELDS_OF(ChallengeManager, saveData)
const eDynamicEventType ChallengeManager::TYPE = eDynamicEventType::Challenge;

using eMode = PuzzleState::ePlayingMode;

void ChallengeManager::Awake() {
  LevelEvents::OnPreWin.Add(this, &ChallengeManager::HandleClearLevelChallenge);
  ShowPopupController::OnChallengeEnd.Add(this, &ChallengeManager::OnChallengeEnd);
  ShowPopupController::OnChallengeQuit.Add(this, &ChallengeManager::WarnQuitter);
  GameManager::OnStartPlayLevel.Add(this, &ChallengeManager::OnLevelBegun);
  GameManager::OnWin.Add(this, &ChallengeManager::OnCheered);
  GameData::OnDayPlayedChanged.Add(this, &ChallengeManager::OnCheered);
  Home::SetStep(
      eHomeStep::Challenge,
      {.run = &ChallengeAlertPopup::CRShowAtHome, .priority = &ChallengeAlertPopup::PriorityAtHome, .needsNetwork = true});
}

// Older games noted apart that it has greeted.
void ChallengeManager::SetData(const std::string& data) {
  DynamicEvent::SetData(data);
  saveData.hasShownNotify |= Text::Contains(data, "\"alreadyShowPopup\":true");
}

// ---- Questions

bool ChallengeManager::IsPlaying() { return PuzzleState::PlayingMode == eMode::Challenge; }

int ChallengeManager::GetCurrentChallengeIndex() const {
  auto next = std::ranges::find(saveData.levelStateList, CHALLENGELEVEL_STATE::UNLOCK);
  return next == saveData.levelStateList.end() ? -1 : int(next - saveData.levelStateList.begin());
}

CHALLENGELEVEL_STATE ChallengeManager::GetChallengeLevelState(int challengeIndex) const {
  return size_t(challengeIndex) < saveData.levelStateList.size() ? saveData.levelStateList[size_t(challengeIndex)]
                                                                 : CHALLENGELEVEL_STATE::LOCK;
}

int ChallengeManager::counterDayWinChallenge() const {
  return int(std::ranges::count(saveData.listDateDailyChallenge, true, &SaveDataDateDailyChallenge::isComplete));
}

std::vector<std::pair<int, std::string>> ChallengeManager::TargetDays() const {
  return {{7, BonusDay7}, {14, BonusDay14}, {int(saveData.listDateDailyChallenge.size()), BonusLastDay}};
}

std::vector<PrimitiveRewardInfo> ChallengeManager::RewardsOf(const std::string& content) const {
  return GetRewards(ConfigEventItemManager::GetListDataByContent(listConfig, content));
}

// ---- Days

void ChallengeManager::UpdateDate() {
  if (!IsPlaying()) BeginDay();
}

void ChallengeManager::BeginDay() {
  if (!FreeAgain::IsTimeSettled()) return;
  if (saveData.saveCurDay >= 0) {
    FreeAgain::CHALLENGE.Remember(curDate().DayNumber());
    if (!FreeAgain::CHALLENGE.IsOpen()) return;
  }
  FreeAgain::CHALLENGE.Take();
  DateTime today = TimeOnline::DateTimeZoneToday();
  saveData.saveCurDay = today.Seconds();
  saveData.isClearMapChallenge = false;
  saveData.isCanClaimReward = saveData.canCounterPlay = true;
  saveData.levelIds.clear();
  saveData.levelStateList.clear();
  auto& days = saveData.listDateDailyChallenge;
  if (days.empty() || days[0].year != today.Year() || days[0].month != today.Month()) {
    constexpr size_t MOST = 93;
    std::vector<SaveDataDateDailyChallenge>& former = saveData.formerDays;
    std::ranges::copy_if(days, std::back_inserter(former), &SaveDataDateDailyChallenge::isComplete);
    if (former.size() > MOST) former.erase(former.begin(), former.end() - MOST);
    days.clear();
    for (DateTime date(today.Year(), today.Month(), 1); date.Month() == today.Month(); date = date.AddDays(1)) {
      bool isComplete = std::erase_if(former, [&](const SaveDataDateDailyChallenge& day) { return day.IsDate(date); }) > 0;
      days.push_back({date.Year(), date.Month(), date.Day(), date.Weekday(), isComplete});
    }
  }
  SetDataChanged();
}

// A set for today. If his has been taken out of its table since, another one takes its place, and the lamps stay.
void ChallengeManager::ChooseLevels() {
  const std::vector<ComboConfig>& sets = isLevelCoinBonus() ? comboCoinConfig : comboConfig;
  if (sets.empty() || std::ranges::count(sets, saveData.levelIds, &ComboConfig::levelList)) return;
  saveData.levelIds = Random::Game().Pick(sets).levelList;
  SetDataChanged();
  if (saveData.levelStateList.size() == saveData.levelIds.size()) return;
  if (!std::exchange(saveData.isFirstPlay, false))
    saveData.titleBannerType = Random::Game().Range(0, 2) ? eTitleBannerType::Red : eTitleBannerType::Yellow;
  saveData.levelStateList.assign(saveData.levelIds.size(), CHALLENGELEVEL_STATE::LOCK);
  saveData.levelStateList.at(0) = CHALLENGELEVEL_STATE::UNLOCK;
}

// Which day it is, a start may learn only after some seconds.
Routine ChallengeManager::CRCheckChallenge(Action<> onComplete, Action<> onFail) {
  co_await Until(&FreeAgain::IsTimeSettled);
  UpdateDate();
  if (!EventInfo) {
    onFail();
    co_return;
  }
  ChooseLevels();
  ChallengeOnlineLevelHandler::I->CheckChallenge(KeyDict.Get(isLevelCoinBonus() ? KEY_LEVEL_COIN_FOLDER_URL : KEY_LEVEL_FOLDER_URL),
                                                 EventInfo->ver, saveData.levelIds, std::move(onComplete), std::move(onFail));
}

// ---- Playing

// Plays and wins of a level, counted while its event lasts.
static constexpr const char *PLAYS = "PLAY_ORDER_CHALLENGE_{0}", *WINS = "NUM_WIN_CHALLENGE_{0}";
static int Counted(const char* key, int levelId) { return Preferences::GetInt(Text::Format(key, levelId)); }
int ChallengeManager::Count(const char* key, int levelId) {
  std::vector<int>& counted = saveData.cacheLevelPlayed;
  if (!std::ranges::count(counted, levelId)) counted.push_back(levelId);
  int count = Counted(key, levelId) + 1;
  Preferences::SetInt(Text::Format(key, levelId), count);
  return count;
}

void ChallengeManager::TakeOver(const SaveData& last) {
  for (int levelId : last.cacheLevelPlayed)
    for (const char* key : {PLAYS, WINS}) Preferences::Delete(Text::Format(key, levelId));
  saveData.hasHelp |= last.hasHelp;
  saveData.owed = last.owed;
}

void ChallengeManager::TakeHelp() {
  saveData.hasHelp = true;
  SetDataChanged();
}

void ChallengeManager::StartCurrentLevelChallenge() {
  if (HasEnded()) return EndEvent();
  BeginDay();  // the map, or a note between two levels, may have been open all night
  int index = GetCurrentChallengeIndex();
  if (index < 0 || !EventInfo) return ShowMap();  // it knows today's
  int levelId = saveData.levelIds.at(size_t(index));
  std::string file = ChallengeOnlineLevelHandler::I->GetLocalSavePath(EventInfo->ver, levelId);
  if (!Files::Exists(file)) return ShowMap();  // its tables have changed since: the map fetches what is missing
  saveData.counterPlay += std::exchange(saveData.canCounterPlay, false);
  PuzzleState::IsUseHint = std::exchange(saveData.hasHelp, false);
  SetDataChanged();
  PuzzleState::PlayingMode = eMode::Challenge;
  PuzzleState::ChallengeFile = file;
  PuzzleState::ChallengeNumber = index + 1;
  PuzzleState::ChallengePlays = Count(PLAYS, levelId);
  PuzzleState::ChallengeWins = Counted(WINS, levelId);
  ShowPopupController::StopToPlay();
  AreaMenuMain::StartLevel(std::max(GameData::I->MaxLevelPlayed(), 1));  // its scenery and its boosters
}

void ChallengeManager::ShowMap() {
  if (HasEnded()) return EndEvent();  // before his eyes, as he looked at its month or a note between two levels
  ShowPopupController::CloseLevel();
  PuzzleState::PlayingMode = eMode::Normal;
  BaseMenu::Show(ChallengeMenu::identifier);
}

void ChallengeManager::GoHome() {
  ShowPopupController::CloseLevel();
  PuzzleState::PlayingMode = eMode::Normal;
  BaseMenu::Show(MainMenu::identifier, {1}, {.isPlaySound = false});
}

// It has days of its own, and they are over.
void ChallengeManager::EndEvent() {
  GoHome();
  TextFlyPopup::Show({.term = "EventOver_Name"});
}

// The home pays them, as those of other levels.
void ChallengeManager::PayCoins() {
  int coins = LevelStatus::Now().coinRewardAmount;
  GameData::I->OweCoins(coins - std::exchange(paidCoins, coins));
}

// As soon as it is won: the show that follows may be cut off by anything.
void ChallengeManager::HandleClearLevelChallenge() {
  if (!IsPlaying() || LevelStatus::Now().levelMode != LevelMode::Normal) return;
  int index = GetCurrentChallengeIndex();
  hasClearedDay = false;
  rewards.clear();
  paidCoins = 0;
  if (index < 0 || HasEnded()) return;
  PuzzleState::ChallengeWins = Count(WINS, saveData.levelIds.at(size_t(index)));
  auto& states = saveData.levelStateList;
  states[size_t(index)] = CHALLENGELEVEL_STATE::CLEAR;
  if (size_t(index) + 1 < states.size()) states[size_t(index) + 1] = CHALLENGELEVEL_STATE::UNLOCK;
  else ClearDay();
  PayCoins();
  SetDataChanged();
  SaveGameManager::I->SaveAsync();
}

void ChallengeManager::ClearDay() {
  hasClearedDay = true;
  if (std::exchange(saveData.isClearMapChallenge, true)) return;
  for (SaveDataDateDailyChallenge& day : saveData.listDateDailyChallenge) day.isComplete |= day.IsDate(curDate());
  Give(ChallengeWin);
  for (const auto& [days, content] : TargetDays())
    if (days == counterDayWinChallenge() && std::exchange(saveData.isCanClaimReward, false)) Give(content);
}

void ChallengeManager::Give(const std::string& content) {
  std::vector<PrimitiveRewardInfo> given = PrimitiveRewardInfo::CheckListConvertToCoin(RewardsOf(content));
  if (given.empty() && !std::ranges::count(saveData.owed, content)) saveData.owed.push_back(content);
  PrimitiveRewardInfo::ClaimAll(given, eTLocationType::Event, eTEarnLocation::event_challenge);
  AddRewards(rewards, given);
}

void ChallengeManager::OnRunning() {
  GiveLate(saveData.owed, eTLocationType::Event, eTEarnLocation::event_challenge,
           [this](const std::string& content) { return RewardsOf(content); });
}

void ChallengeManager::WarnQuitter() { ChallengePopup::Warn(); }

void ChallengeManager::OnChallengeEnd(bool isWon) { StartRoutine(CREndLevel(isWon)); }

Routine ChallengeManager::CREndLevel(bool isWon) {
  if (isWon) {
    PayCoins();  // with those of the closing show
    co_await SaveGameManager::I->SaveFirst();
  }
  if (HasEnded()) {
    Curtain::Close(Do(this, [this] { EndEvent(); }));
    co_return;
  }
  if (isWon && hasClearedDay) ChallengeAlertPopup::ShowComplete(rewards);
  else if (isWon) ChallengePopup::Show(CHALLENGE_TYPE::PLAY);
  else if (LevelStatus::Now().IsLose()) ChallengePopup::Show(CHALLENGE_TYPE::FAIL);
  else Curtain::Close(Do(this, [this] { ShowMap(); }));
}

// ---- Its tables

EventSlip ChallengeManager::Problem() const {
  EventSlip slip = FirstSlip(KEY_CONFIG_REWARD_URL, listConfig, [](const EventItemInfoWithReward& row) {
    for (const char* name : {ChallengeWin, BonusDay7, BonusDay14, BonusLastDay})
      if (row.content == name) return std::string();
    return Text::Format("nothing gives \"{0}\"; there are {1}, {2}, {3} and {4}", row.content, ChallengeWin, BonusDay7, BonusDay14,
                        BonusLastDay);
  });
  static constexpr size_t LEVELS = 5;  // of a day
  auto isDay = [](const ComboConfig& set) {
    return set.levelList.size() != LEVELS ? Text::Format("it has {0} levels; a day has {1}", set.levelList.size(), LEVELS) : "";
  };
  if (!slip) slip = FirstSlip(KEY_COMBO_URL, comboConfig, isDay);
  return slip ? slip : FirstSlip(KEY_COMBO_COIN_URL, comboCoinConfig, isDay);
}

bool ChallengeManager::HandleConfig() {
  listConfig = GetConfig<EventItemInfoWithReward>(KEY_CONFIG_REWARD_URL);
  comboConfig = GetConfig<ComboConfig>(KEY_COMBO_URL);
  comboCoinConfig = GetConfig<ComboConfig>(KEY_COMBO_COIN_URL);
  Problem().Tell();
  auto isWhole = [](const auto& sets) {
    return !sets.empty() && std::ranges::none_of(sets, [](const ComboConfig& set) { return set.levelList.empty(); });
  };
  return !listConfig.empty() && isWhole(comboConfig) && isWhole(comboCoinConfig);
}
