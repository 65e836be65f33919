// GameData.cpp: loads the main record, and brings records of older games up to date.
#include "player/GameData.h"

#include <algorithm>

#include "config/BoosterType.h"
#include "engine/data/Json.h"
#include "engine/data/Preferences.h"
#include "framework/core/SaveGameManager.h"
#include "framework/core/SavedRecords.h"
#include "online/transport/TimeOnline.h"
#include "player/FreeAgain.h"
#include "player/Lasting.h"
#include "player/LevelUnlockData.h"
#include "shop/store/SubScriptionManager.h"
#include "startup/GameManager.h"

FIELDS_OF(GameData, Data)
METHODS_OF(GameData, Coin, GetStar, Gem, MaxLevelPlayed, GetBoosterAmount, DayPlayed, UserSession, GunIndex, IsLevelChestAvailable,
           IsStarChestAvailable, FreeGunChestOpenCount, VipGunChestOpenCount, BallGroupIndex)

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
  if (Data.SAVE_VERSION < SAVE_GAME_VERSION && !Data.LevelProgress.empty()) MigrateOldRecord();
  const bool isRecordLost = SavedRecords::WereLost() && data.empty();
  if (isRecordLost) RestoreProgressOfLostRecord();

  const bool hasEverHadDailyBonus = !Data.DailyBonusTime.empty();
  if (hasEverHadDailyBonus) FreeAgain::ReadOldRecord(Data.DailyBonusTime);
  else Data.IsFirstDaily = true;

  // A new session begins, and perhaps a new day.
  CheckDay();
  SetUserSession(Data.UserSession + 1);
  Data.IsShowRatingAfterIAP = false;

  // The configuration may have changed since the last session.
  Data.ballGroupIndex = std::max(Data.ballGroupIndex, 0);
  RepairGun();
  if (GameManager::IsChina) {
    UpdateListStatusAvatar();
    CheckAvatarUnlockStatus();
  }
  RepairBoosters();
  RepairPacks();
  RepairDays();
  RepairChests();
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

// ---- Records of versions up to 3

// These held the levels themselves, an own field for each booster, and coins under the name of jewelry.
void GameData::MigrateOldRecord() {
  LevelUnlockDataSave levels;
  for (const LevelSaveInfo& level : Data.LevelProgress) {
    const bool isWon = level._Star >= 1;
    levels.score.push_back(isWon ? level._BestScore : 0);
    levels.stars.push_back(isWon ? level._Star : 0);
    levels.winCount.push_back(isWon);
    levels.playCount.push_back(isWon);
    levels.winFirst.push_back(false);
    if (!isWon) break;  // This is the level to win next.
  }
  Data.MaxLevelPlayed = int(levels.score.size()) - 1;
  Data.LevelProgress.clear();
  LevelUnlockData::I->ForceData(std::move(levels));

  auto moveToList = [this](int& oldAmount, BoosterType type) {
    const bool isListed = std::ranges::count(Data.Boosters, type, &BoosterDataSave::Type) > 0;
    if (oldAmount > 0 && !isListed) Data.Boosters.push_back({type, oldAmount});
    oldAmount = 0;
  };
  moveToList(Data.FireBooster, BoosterType::Clock);
  moveToList(Data.BoomBooster, BoosterType::ColorBomb);
  moveToList(Data.RainbowBooster, BoosterType::Hammer);
  moveToList(Data.LightningBooster, BoosterType::TNT);

  if (Data.Jewelry > 0) {
    Data.Coin = Data.Jewelry;
    Data.Jewelry = 0;
  }
  Data.IsFirstPlay = false;
  Data.SAVE_VERSION = SAVE_GAME_VERSION;
}

// ---- After an update

// All records are read in one frame. Waiting for the next one lets the listeners find them all.
static Routine CRTellOfUpdate() {
  co_await NextFrame();
  GameData::OnSaveUpdated();
}

void GameData::CheckUpdateGift() {
  if (Data.currentSaveVersion == SAVE_GAME_VERSION) return;
  const bool isUpdate = Data.currentSaveVersion >= 1 && Data.currentSaveVersion < SAVE_GAME_VERSION;  // 0: a new player
  if (isUpdate) Data.isClaimGiftUpdateVersion = true;
  Data.currentSaveVersion = SAVE_GAME_VERSION;
  StartRoutine(CRTellOfUpdate());
  Preferences::Delete("tutorial_step");
}
