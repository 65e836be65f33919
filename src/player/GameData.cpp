// GameData.cpp: loads the player's main record, and begins sessions and days.
#include "player/GameData.h"

#include <algorithm>

#include "engine/data/Json.h"
#include "engine/files/Preferences.h"
#include "framework/core/SaveGameManager.h"
#include "framework/core/SavedRecords.h"
#include "player/OldGameData.h"
#include "player/levels/LevelUnlockData.h"
#include "player/times/FreeAgain.h"
#include "player/times/Lasting.h"
#include "player/times/TodaysTotals.h"
#include "services/server/TimeOnline.h"
#include "services/store/SubScriptionManager.h"
#include "startup/GameManager.h"

FIELDS_OF(GameData, Data)
METHODS_OF(GameData, Coin, GetStar, Gem, MaxLevelPlayed, GetBoosterAmount, DayPlayed, UserSession, GunIndex, IsLevelChestAvailable,
           IsStarChestAvailable, FreeGunChestOpenCount, VipGunChestOpenCount, BallGroupIndex)

GameData::GameData()
    : PlayerCoins(Data, *this),
      PlayerBoosters(Data, *this),
      PlayerLevels(Data, *this),
      PlayerChests(Data, Data, *this),
      PlayerDays(Data, *this),
      DailyBonusCalendar(Data, *this),
      PlayerLuckySpin(Data, Data, *this),
      PlayerPurchases(Data, *this),
      PlayerAds(Data, Data, *this),
      PlayerPrompts(Data, Data, *this),
      PlayerGuns(Data, Data, *this),
      OldProfile(Data, *this),
      TeamNews(Data, *this) {}

void GameData::Start() { SubScriptionManager::EventOnUpdateUISubScription.Add(this, &GameData::UpdateListStatusAvatar); }

void GameData::RegisterSaveData() {
  // These three come first, because records are read in this order: SetData needs them to tell whether a new day has begun.
  FreeAgain::RegisterSaveData();
  Lasting::RegisterSaveData();
  TimeOnline::RegisterSaveData();
  SaveGameManager::I->RegisterMandatoryData("gamedata", this);
}

std::string GameData::GetData() { return Json::Write(Data); }

void GameData::SetData(const std::string& data) {
  Data = Json::ReadNew<GameDataSave>(data);
  OldGameData::Migrate(Data);
  const bool isRecordLost = SavedRecords::WereLost() && data.empty();
  if (isRecordLost) RestoreProgressOfLostRecord();

  BeginSession();  // This comes first: what FitToConfiguration tells statistics belongs to the new session.
  FitToConfiguration();
  CheckUpdateGift();
  ValidateStarSave();
  SetDataChanged();
}

// The save file was damaged. LevelUnlockData keeps the levels elsewhere, so the
// player at least goes on behind the last won one.
void GameData::RestoreProgressOfLostRecord() {
  const std::vector<int>& stars = LevelUnlockData::I->GetAllStarInfo();
  const auto lastWon = std::ranges::find_if(stars.rbegin(), stars.rend(), [](int each) { return each > 0; });
  const int levelsUpToLastWon = int(stars.rend() - lastWon);
  SetMaxLevelPlayed(levelsUpToLastWon);
  SetIsFirstPlay(false);
}

// The configuration may have more boosters, guns or days than in the last session, or others.
void GameData::FitToConfiguration() {
  Data.ballGroupIndex = std::max(Data.ballGroupIndex, 0);
  RepairGun();
  if (GameManager::IsChina) {
    UpdateListStatusAvatar();
    CheckAvatarUnlockStatus();
  }
  RepairBoosters();
  RepairPacks();
  ReadNextCasinoTime();
  ResetDailyCheckRewardList();
  StartMissingChests();
}

// ---- Sessions and days

void GameData::BeginSession() {
  const bool hasEverHadDailyBonus = !Data.DailyBonusTime.empty();
  if (hasEverHadDailyBonus) FreeAgain::ReadOldRecord(Data.DailyBonusTime);
  else Data.IsFirstDaily = true;
  CheckDay();
  SetUserSession(Data.UserSession + 1);
  Data.IsShowRatingAfterIAP = false;
}

// However long the player was away, only one new day begins.
void GameData::CheckDay() {
  NoteFirstDay();
  TodaysTotals::CountPlayTime();
  if (!FreeAgain::DAY.IsOpen()) return;
  FreeAgain::DAY.Take();
  NoteEndOfDay();
  Data.DayPlayInYear = TimeOnline::DateLocalNow().DayOfYear();  // for games from before 26 December 2026 on other devices
  BeginCasinoDay();
  BeginCoinAdsDay();
  CheckDailyBonus();
  SetDataChanged();
  SetDayPlayed(Data.DayPlayed + 1);  // This raises an event. It comes last, so that listeners find the new day complete.
}

// ---- Stars

void GameData::ValidateStarSave() {
  // LevelUnlockData stands in a file of its own. If the game ended after that file was written, but before this record was,
  // the highest level has stars there, though its coins were never given. The player wins it once more, and gets them.
  LevelUnlockData* levels = LevelUnlockData::I;
  const std::vector<int>& stars = levels->GetAllStarInfo();
  const bool isWinHalfSaved = int(stars.size()) == Data.MaxLevelPlayed + 1 && stars.back() > 0;
  if (isWinHalfSaved) levels->ResetLevel(Data.MaxLevelPlayed, true);
  AddMissingStars(levels->GetTotalLevelStarCount());
}

// ---- After an update

// All records are read in one frame. Waiting for the next one lets the listeners find them all.
static Routine CRTellOfUpdate() {
  co_await NextFrame();
  GameData::OnSaveUpdated();
}

void GameData::CheckUpdateGift() {
  if (Data.currentSaveVersion == SAVE_GAME_VERSION) return;
  const bool isNewPlayer = Data.currentSaveVersion == 0;
  const bool isUpdate = !isNewPlayer && Data.currentSaveVersion < SAVE_GAME_VERSION;
  if (isUpdate) Data.isClaimGiftUpdateVersion = true;
  Data.currentSaveVersion = SAVE_GAME_VERSION;
  StartRoutine(CRTellOfUpdate());
  Preferences::Delete("tutorial_step");
}
