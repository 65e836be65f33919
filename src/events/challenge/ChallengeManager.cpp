// ChallengeManager.cpp: the days, levels and prizes of the daily challenge.
#include "events/challenge/ChallengeManager.h"

#include "config/rewards/AddRewards.h"
#include "engine/core/Text.h"
#include "engine/files/Files.h"
#include "engine/files/Preferences.h"
#include "events/challenge/ChallengeMenu.h"
#include "events/challenge/ChallengeOnlineLevelHandler.h"
#include "events/challenge/ChallengePopups.h"
#include "framework/core/PlayerPreference.h"
#include "framework/core/SaveGameManager.h"
#include "framework/menus/BaseMenu.h"
#include "level/config/LevelConfig.h"
#include "level/session/LevelEvents.h"
#include "level/session/LevelStatus.h"
#include "levelscreens/result/ShowPopupController.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "liveops/tables/EventSlip.h"
#include "menus/greeting/HomeStep.h"
#include "menus/home/Home.h"
#include "menus/main/MainMenu.h"
#include "menus/map/LevelDoor.h"
#include "menus/popups/Curtain.h"
#include "menus/popups/TextFlyPopup.h"
#include "player/GameData.h"
#include "player/levels/PuzzleState.h"
#include "player/times/FreeAgain.h"
#include "services/analytics/TrackingEnums.h"
#include "services/server/TimeOnline.h"
#include "startup/GameManager.h"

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

// Games from before 31 December 2026 kept `hasShownNotify` under another name.
void ChallengeManager::SetData(const std::string& data) {
  DynamicEvent::SetData(data);
  if (Text::Contains(data, "\"alreadyShowPopup\":true")) saveData.hasShownNotify = true;
}

// ---- Questions

bool ChallengeManager::IsPlaying() { return PuzzleState::PlayingMode == eMode::Challenge; }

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

// If midnight passes while the player is in the middle of the five levels, the lamps burn on until the player has been home.
// There the calendar calls UpdateDate before it leads to the map.
void ChallengeManager::UpdateDateOnMap() {
  const bool isHalfWon = saveData.StateOf(0) == CHALLENGELEVEL_STATE::CLEAR && saveData.NextLevel() >= 0;
  if (!isHalfWon) UpdateDate();
}

// Another window may begin at midnight, while the player is on the map.
void ChallengeManager::PrepareAvailable() {
  if (BaseMenu::IsShow(ChallengeMenu::identifier)) UpdateDateOnMap();
  else UpdateDate();
}

void ChallengeManager::BeginDay() {
  if (!FreeAgain::IsTimeSettled()) return;
  if (saveData.saveCurDay >= 0) {
    FreeAgain::CHALLENGE.Remember(curDate().DayNumber());  // Only records from before 26 December 2026 tell it anything new.
    if (!FreeAgain::CHALLENGE.IsOpen()) return;
  }
  FreeAgain::CHALLENGE.Take();
  const DateTime today = TimeOnline::DateTimeZoneToday();
  saveData.Begin(today);
  saveData.TurnTo(today);
  SetDataChanged();
}

Routine ChallengeManager::CRCheckChallenge(Action<> onComplete, Action<> onFail) {
  co_await Until(&FreeAgain::IsTimeSettled);  // When the game has just started, it may not know the day yet.
  UpdateDateOnMap();
  if (!EventInfo) {
    onFail();
    co_return;
  }
  if (saveData.Draw(isLevelCoinBonus() ? comboCoinConfig : comboConfig)) SetDataChanged();
  const std::string& folder = KeyDict.Get(isLevelCoinBonus() ? KEY_LEVEL_COIN_FOLDER_URL : KEY_LEVEL_FOLDER_URL);
  ChallengeOnlineLevelHandler::I->CheckChallenge(folder, EventInfo->ver, saveData.levelIds, std::move(onComplete),
                                                 std::move(onFail));
}

// ---- Playing

// How often each level was played and won. TakeOver deletes these numbers with the next window.
static const PlayerPreference PLAYS("PLAY_ORDER_CHALLENGE_*"), WINS("NUM_WIN_CHALLENGE_*");
static int Counted(const PlayerPreference& key, int levelId) { return Preferences::GetInt(key + std::to_string(levelId)); }

// Adds one, and returns the new number.
int ChallengeManager::Count(const PlayerPreference& key, int levelId) {
  std::vector<int>& countedLevels = saveData.cacheLevelPlayed;
  if (!std::ranges::count(countedLevels, levelId)) countedLevels.push_back(levelId);
  const int count = Counted(key, levelId) + 1;
  Preferences::SetInt(key + std::to_string(levelId), count);
  return count;
}

void ChallengeManager::TakeOver(const SaveData& last) {
  for (int levelId : last.cacheLevelPlayed)
    for (const PlayerPreference* key : {&PLAYS, &WINS}) Preferences::Delete(*key + std::to_string(levelId));
  // A day and its month belong to no single window. So the player can't win the same day again in the next one.
  static_cast<ChallengeDay&>(saveData) = last;
  static_cast<ChallengeCalendar&>(saveData) = last;
  saveData.hasHelp = last.hasHelp;
  saveData.owed = last.owed;
}

void ChallengeManager::TakeHelp() {
  saveData.hasHelp = true;
  SetDataChanged();
}

// The level that the help was for has ended. If the game is closed in the middle of that level, the next one gets the help.
void ChallengeManager::UseUpHelp() {
  if (!PuzzleState::IsUseHint) return;
  PuzzleState::IsUseHint = false;
  saveData.hasHelp = false;
  SetDataChanged();
}

void ChallengeManager::StartCurrentLevelChallenge() {
  if (HasEnded()) return EndEvent();
  const int index = GetCurrentChallengeIndex();
  if (index < 0 || !EventInfo) return ShowMap();  // The map draws today's levels.
  const int levelId = saveData.levelIds.at(size_t(index));
  const std::string file = ChallengeOnlineLevelHandler::I->GetLocalSavePath(EventInfo->ver, levelId);
  if (!Files::Exists(file)) return ShowMap();  // The event's tables have changed since: the map fetches the new levels.
  saveData.CountPlay();
  PuzzleState::IsUseHint = saveData.hasHelp;
  SetDataChanged();
  PuzzleState::PlayingMode = eMode::Challenge;
  PuzzleState::ChallengeFile = file;
  PuzzleState::ChallengeNumber = index + 1;
  PuzzleState::ChallengePlays = Count(PLAYS, levelId);
  PuzzleState::ChallengeWins = Counted(WINS, levelId);
  ShowPopupController::StopToPlay();
  // The scenery and the boosters are those of the last level that the player has won.
  LevelDoor::Begin(std::max(GameData::I->MaxLevelPlayed(), 1));
}

void ChallengeManager::PlayNext() {
  Curtain::Close(Do(this, [this] { StartCurrentLevelChallenge(); }));
}

void ChallengeManager::ShowMap() {
  if (HasEnded()) return EndEvent();
  ShowPopupController::CloseLevel();
  PuzzleState::PlayingMode = eMode::Normal;
  BaseMenu::Show(ChallengeMenu::identifier);
}

void ChallengeManager::GoHome() {
  ShowPopupController::CloseLevel();
  PuzzleState::PlayingMode = eMode::Normal;
  BaseMenu::Show(MainMenu::identifier, {}, {.isPlaySound = false});
}

// The event has ended while the player was in it.
void ChallengeManager::EndEvent() {
  GoHome();
  TextFlyPopup::Show({.term = "EventOver_Name"});
}

// Gives the coins that the level has brought since the last call. The home shows them, like those of other levels.
void ChallengeManager::PayCoins() {
  const int coins = LevelStatus::Now().coinRewardAmount;
  GameData::I->OweCoins(coins - result.paidCoins);
  result.paidCoins = coins;
}

// Notes the win and gives its prizes as soon as the level is won: the player may leave during the closing show.
void ChallengeManager::HandleClearLevelChallenge() {
  if (!IsPlaying() || LevelStatus::Now().levelMode != LevelMode::Normal) return;
  UseUpHelp();
  result = {};
  const int index = GetCurrentChallengeIndex();
  if (index < 0 || HasEnded()) return;
  PuzzleState::ChallengeWins = Count(WINS, saveData.levelIds.at(size_t(index)));
  const bool wasLastLevel = saveData.Win(index);
  if (wasLastLevel) ClearDay();
  PayCoins();
  SetDataChanged();
  SaveGameManager::I->SaveAsync();
}

void ChallengeManager::ClearDay() {
  result.hasClearedDay = true;
  if (saveData.isClearMapChallenge) return;
  saveData.isClearMapChallenge = true;
  saveData.SetWon(curDate());
  Give(ChallengeWin);
  for (const auto& [neededDays, bonus] : TargetDays()) {
    if (neededDays != counterDayWinChallenge() || !saveData.isCanClaimReward) continue;
    saveData.isCanClaimReward = false;
    Give(bonus);
  }
}

void ChallengeManager::Give(const std::string& content) {
  const std::vector<PrimitiveRewardInfo> prize = PrimitiveRewardInfo::CheckListConvertToCoin(RewardsOf(content));
  PrimitiveRewardInfo::ClaimAll(prize, eTLocationType::Event, eTEarnLocation::event_challenge);
  AddRewards(result.rewards, prize);
}

void ChallengeManager::PayOwed(const std::string& window) {
  listConfig = GetConfigOf<EventItemInfoWithReward>(window, KEY_CONFIG_REWARD_URL);
  OnRunning();
}

void ChallengeManager::OnRunning() {
  GiveLate(saveData.owed, eTLocationType::Event, eTEarnLocation::event_challenge,
           [this](const std::string& content) { return RewardsOf(content); });
}

void ChallengeManager::WarnQuitter() { ChallengePopup::Warn(); }

void ChallengeManager::OnChallengeEnd(bool isWon) {
  UseUpHelp();
  StartRoutine(CREndLevel(isWon));
}

Routine ChallengeManager::CREndLevel(bool isWon) {
  if (isWon) {
    PayCoins();                                // The closing show may have brought more.
    co_await SaveGameManager::I->SaveFirst();  // What was won is safe before the player sees it.
  }
  if (HasEnded()) {
    Curtain::Close(Do(this, [this] { EndEvent(); }));
    co_return;
  }
  if (isWon && result.hasClearedDay) ChallengeAlertPopup::ShowComplete(result.rewards);
  else if (isWon) ChallengePopup::Show(CHALLENGE_TYPE::PLAY);
  else if (LevelStatus::Now().IsLose()) ChallengePopup::Show(CHALLENGE_TYPE::FAIL);
  else Curtain::Close(Do(this, [this] { ShowMap(); }));
}

// ---- Its tables

EventSlip ChallengeManager::Problem() const {
  return FirstSlip(KEY_CONFIG_REWARD_URL, listConfig, [](const EventItemInfoWithReward& row) {
    for (const char* name : {ChallengeWin, BonusDay7, BonusDay14, BonusLastDay})
      if (row.content == name) return std::string();
    return Text::Format("nothing gives \"{0}\"; there are {1}, {2}, {3} and {4}", row.content, ChallengeWin, BonusDay7, BonusDay14,
                        BonusLastDay);
  });
}

bool ChallengeManager::HandleConfig() {
  listConfig = GetConfig<EventItemInfoWithReward>(KEY_CONFIG_REWARD_URL);
  comboConfig = GetConfig<ComboConfig>(KEY_COMBO_URL);
  comboCoinConfig = GetConfig<ComboConfig>(KEY_COMBO_COIN_URL);
  Problem().Tell();
  return !listConfig.empty() && !comboConfig.empty() && !comboCoinConfig.empty();
}
