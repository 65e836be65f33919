// OnlineManager.Restore.cpp: the progress of the account's copy takes the place of this device's progress.
#include "online/api/OnlineManager.h"

#include <ranges>

#include "config/BoosterType.h"
#include "liveops/DynamicEventManager.h"
#include "liveops/DynamicLiveOpsManager.h"
#include "online/accounts/AuthenManager.h"
#include "online/accounts/ChosenProgress.h"
#include "online/transport/TimeOnline.h"
#include "player/GameData.h"
#include "player/GameDataProfile.h"
#include "player/LevelUnlockData.h"
#include "player/PuzzleData.h"
#include "services/analytics/TrackingEnums.h"
#include "shop/store/SubScriptionManager.h"
#include "social/chat/service/ChatManager.h"

// ---- In this run: the copy is kept for the next start

bool OnlineManager::TakeCloudData() {
  ChosenProgress chosen{*backupData, CloudData().Missing(ProfileGame(), AuthenManager::I->GetSocialId())};

  // Only the other devices have played on, but here the player has chosen a new name since. That stays.
  const GameDataProfile& player = *GameDataProfile::I;
  const bool isRenamed = player.NumChangeUserName() > ChosenProgress::LooksIn(CloudData()).numChangeUserName;
  if (OwnsWhatWasAgreed() && isRenamed) chosen.looks = player.Data;

  // Players that were muted on this device stay muted, unless somebody else with another account muted them.
  const bool isSameAccount = Data.AgreedAccount == AuthenManager::I->GetSocialId();
  if (!isSameAccount) Change(Data.BlockList, {});
  return chosen.Keep();
}

// ---- At the next start

// Replaces the levels by those of the copy. What only this device knows of a level, as how often it was played, stays.
static void OverrideLevels(const ProfileFullInfo& cloud) {
  LevelUnlockData& levels = *LevelUnlockData::I;
  std::vector<LevelUnlock> ofDevice;
  for (int i = 0; i < cloud.levelMax; i++) ofDevice.push_back(levels.GetLevelInfo(i));
  levels.ForceData({.version = LevelUnlockData::CURRENT_VERSION});
  for (int i = 0; i < cloud.levelMax; i++) {
    const size_t index = size_t(i);
    LevelUnlock level = ofDevice[index];
    level.IsUnlocked = true;
    level.Stars = index < cloud.levels.size() ? cloud.levels[index] : 1;
    level.Score = index < cloud.bestScores.size() ? cloud.bestScores[index] : 0;
    level.IsFirstPlay = false;
    level.winCount = 1;
    levels.SetLevelInfo(i, level);
  }
  levels.SetLevelUnlock(cloud.levelMax, true);

  GameData& data = *GameData::I;
  data.SetMaxLevelPlayed(cloud.levelMax);
  data.ValidateLevelSave();
  data.Data.Star = cloud.totalStar;  // also holds the stars that cards and towns have brought
  data.ValidateStarSave();

  // The boosters that these levels unlock come with a gift. The player got it where the levels were won, so they only open
  // here.
  const int nextLevel = cloud.levelMax + 1;
  for (BoosterType type : AllBoosters())
    if (nextLevel >= PuzzleData::I->GetBoosterUnlockLevel(type)) data.GetBoosterDataSave(type)->isUnlocked = true;
  for (BoosterType type : PuzzleData::I->GetListUnlockedPowerByLevel(nextLevel)) data.GetRandomBoosterSave(type)->isAdded = true;
}

static bool HasOtherLevels(const ProfileFullInfo& cloud, const ProfileFullInfo& device) {
  const auto levelCount = cloud.levelMax;
  return cloud.levelMax != device.levelMax || cloud.totalStar != device.totalStar ||
         !std::ranges::equal(cloud.levels, device.levels | std::views::take(levelCount)) ||
         !std::ranges::equal(cloud.bestScores, device.bestScores | std::views::take(levelCount));
}

static void OverrideLooks(const ProfileFullInfo& cloud, const ProfileFullInfo& device) {
  GameDataProfile& player = *GameDataProfile::I;
  if (cloud.username != device.username) player.SetUserName(cloud.username);
  if (cloud.avatarId != device.avatarId) player.SetAvatar(cloud.avatarId);
  if (cloud.frameId != device.frameId) player.SetFrame(cloud.frameId);
}

// Coins and boosters, in the order of eResourceType.
static void OverrideResources(const ProfileFullInfo& cloud, const ProfileFullInfo& device) {
  const TrackSourceInfo source{eCurrencyType::SIGNIN, "signin_data"};
  for (size_t i = 0; i < cloud.resInt.size(); i++) {
    if (cloud.resInt[i] == device.resInt[i]) continue;
    const bool isCoin = i == size_t(eResourceType::Coin);
    if (isCoin) GameData::I->SetCoin(cloud.resInt[i], source);
    else GameData::I->SetBoosterAmount(AllBoosters()[i - 1], cloud.resInt[i], source);
  }
}

// The numbers in ProfileFullInfo::attInt. Copies of older games have fewer.
static void OverrideAttributes(const std::vector<int>& cloud, const std::vector<int>& device) {
  if (cloud.size() > 0 && cloud[0] != device[0]) GameData::I->OverrideLevelChestProgress(cloud[0]);
  if (cloud.size() > 1 && cloud[1] != device[1]) GameData::I->OverrideStarChestProgress(cloud[1]);
  if (cloud.size() > 3 && ChatManager::I) {
    ChatManager::I->SetLastAskHelpTime(cloud[2]);
    ChatManager::I->SetLastAskPackTime(cloud[3]);
  }
}

// A copy of this version of the game has replaced the player's records already (ChosenProgress::PutInPlace). A copy of an older
// game has no records, only the fields here. And the players' support changes fields. So each field that differs is taken over.
void OnlineManager::OverrideCloudToGameData(const ProfileFullInfos& chosen) {
  const ProfileFullInfo& cloud = chosen.userData;
  const ProfileFullInfo device = ProfileGame();

  SetUserId(cloud.userid);  // If the copy names no player, the id is unknown until the login tells it.
  Data.ProfileGame.league = cloud.league;
  Data.ProfileGame.paidGoods = cloud.paidGoods;
  if (cloud.countryCode.empty()) Data.ProfileGame.SetDefaultCountry();
  else Data.ProfileGame.SetCountryCode(cloud.countryCode);
  TimeOnline::BeginStopwatch(cloud.countryCode);

  OverrideLooks(cloud, device);
  if (HasOtherLevels(cloud, device)) OverrideLevels(cloud);
  OverrideResources(cloud, device);
  OverrideAttributes(cloud.attInt, device.attInt);
  if (cloud.piggyInt != device.piggyInt)
    for (BaseDynamicEvent* event : DynamicEventManager::I->GetListBaseEvent()) event->ReadProfile(cloud);
  if (chosen.userStats.firstPlayTime > 0) DynamicLiveOpsManager::I->SetStatData(chosen.userStats);
  SubScriptionManager::I->OverrideSubInfoBackUp(chosen.userStats.subPayInfo);

  SetProfileHash(chosen.dataHash);
  RememberWrites(cloud.writes);
}
