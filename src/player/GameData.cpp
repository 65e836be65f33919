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
  FreeAgain::RegisterSaveData();  // it tells whether a new day has begun
  Lasting::RegisterSaveData();
  TimeOnline::RegisterSaveData();
  SaveGameManager::I->RegisterMandatoryData("gamedata", this);
}

std::string GameData::GetData() { return Json::Write(Data); }

void GameData::SetData(const std::string& data) {
  Data = Json::ReadNew<GameDataSave>(data);
  if (Data.SAVE_VERSION < SAVE_GAME_VERSION && !Data.LevelProgress.empty()) Migrate();

  if (SavedRecords::WereLost() && data.empty()) {  // the levels stand beside the save file
    const std::vector<int>& stars = LevelUnlockData::I->GetAllStarInfo();
    auto last = std::ranges::find_if(stars.rbegin(), stars.rend(), [](int each) { return each > 0; });
    SetMaxLevelPlayed(int(stars.rend() - last));
    SetIsFirstPlay(false);
  }
  if (Data.DailyBonusTime.empty()) Data.IsFirstDaily = true;  // its calendar begins when it opens for the player
  if (!Data.DailyBonusTime.empty()) FreeAgain::ReadOldRecord(Data.DailyBonusTime);
  CheckDay();
  SetUserSession(Data.UserSession + 1);
  Data.IsShowRatingAfterIAP = false;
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

// ---- Records of versions up to 3

void GameData::Migrate() {
  LevelUnlockDataSave levels;
  for (const LevelSaveInfo& level : Data.LevelProgress) {
    bool won = level._Star >= 1;
    levels.score.push_back(won ? level._BestScore : 0);
    levels.stars.push_back(won ? level._Star : 0);
    levels.winCount.push_back(won);
    levels.playCount.push_back(won);
    levels.winFirst.push_back(false);
    if (!won) break;  // the next one to play
  }
  Data.MaxLevelPlayed = int(levels.score.size()) - 1;
  Data.LevelProgress.clear();
  LevelUnlockData::I->ForceData(std::move(levels));

  auto move = [this](int& amount, BoosterType type) {
    bool listed = std::ranges::any_of(Data.Boosters, [=](const BoosterDataSave& booster) { return booster.Type == type; });
    if (amount > 0 && !listed) Data.Boosters.push_back({type, amount});
    amount = 0;
  };
  move(Data.FireBooster, BoosterType::Clock);
  move(Data.BoomBooster, BoosterType::ColorBomb);
  move(Data.RainbowBooster, BoosterType::Hammer);
  move(Data.LightningBooster, BoosterType::TNT);

  if (Data.Jewelry > 0) Data.Coin = std::exchange(Data.Jewelry, 0);
  Data.IsFirstPlay = false;
  Data.SAVE_VERSION = SAVE_GAME_VERSION;
}

// ---- After an update

// Once all records are there, which are read in this frame.
static Routine CRTellOfUpdate() {
  co_await NextFrame();
  GameData::OnSaveUpdated();
}

void GameData::CheckUpdateGift() {
  if (Data.currentSaveVersion == SAVE_GAME_VERSION) return;
  if (Data.currentSaveVersion >= 1 && Data.currentSaveVersion < SAVE_GAME_VERSION) Data.isClaimGiftUpdateVersion = true;
  Data.currentSaveVersion = SAVE_GAME_VERSION;
  StartRoutine(CRTellOfUpdate());
  Preferences::Delete("tutorial_step");
}
