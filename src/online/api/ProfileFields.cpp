// ProfileFields.cpp: each pair of functions below belongs to one group of fields in ProfileFullInfo: Update… writes it,
// Override… reads it.
#include "online/api/ProfileFields.h"

#include <cassert>
#include <ranges>

#include "config/BoosterType.h"
#include "config/GameConfig.h"
#include "config/ReplacedLevels.h"
#include "framework/util/ProgressLimits.h"
#include "liveops/calendar/DynamicEventManager.h"
#include "online/chat/ChatManager.h"
#include "player/GameData.h"
#include "player/GameDataProfile.h"
#include "player/levels/LevelUnlockData.h"
#include "player/levels/PuzzleData.h"
#include "services/analytics/TrackingEnums.h"
#include "services/messages/ProfileRecords.h"

static_assert(GameConfig::MaxLevel == ProgressLimits::LAST_LEVEL);

// ---- Name and picture

static void UpdateNameAvatar(ProfileFullInfo& profile) {
  const GameDataProfile& player = *GameDataProfile::I;
  profile.username = player.UserName();
  profile.avatarId = player.AvatarId();
  profile.frameId = player.FrameId();
}

static void OverrideNameAvatar(const ProfileFullInfo& cloud, const ProfileFullInfo& device) {
  GameDataProfile& player = *GameDataProfile::I;
  if (cloud.username != device.username) player.SetUserName(cloud.username);
  if (cloud.avatarId != device.avatarId) player.SetAvatar(cloud.avatarId);
  if (cloud.frameId != device.frameId) player.SetFrame(cloud.frameId);
}

// ---- Levels and stars

static void UpdateGameplayValue(ProfileFullInfo& profile) {
  profile.totalStar = std::min(GameData::I->GetStar(), ProgressLimits::MOST_STARS);
  profile.levelMax = GameData::I->MaxLevelPlayed();
  profile.totalBestScore = 0;
  const size_t levelCount = size_t(std::max(profile.levelMax, 0));
  if (profile.levels.size() < levelCount) profile.levels.resize(levelCount);
  if (profile.bestScores.size() < levelCount) profile.bestScores.resize(levelCount);
  for (size_t i = 0; i < levelCount; i++) {
    profile.levels[i] = LevelUnlockData::I->GetStar(int(i));
    profile.bestScores[i] = LevelUnlockData::I->GetScore(int(i));
    profile.totalBestScore += profile.bestScores[i];
  }
  profile.levelEdition = LevelUnlockData::I->dataSave.edition;
  profile.levelPack = LevelUnlockData::I->dataSave.levelPack;
}

static bool HasOtherLevels(const ProfileFullInfo& cloud, const ProfileFullInfo& device) {
  const auto levelCount = cloud.levelMax;
  return cloud.levelMax != device.levelMax || cloud.totalStar != device.totalStar ||
         !std::ranges::equal(cloud.levels, device.levels | std::views::take(levelCount)) ||
         !std::ranges::equal(cloud.bestScores, device.bestScores | std::views::take(levelCount));
}

// Each level of the copy was won. What only this device knows of it, as how often the player has lost it, stays.
static void OverrideLevels(const ProfileFullInfo& cloud) {
  LevelUnlockData& levels = *LevelUnlockData::I;
  std::vector<LevelUnlock> ofDevice;
  for (int i = 0; i < cloud.levelMax; i++) ofDevice.push_back(levels.GetLevelInfo(i));
  levels.ForceData({.version = LevelUnlockData::CURRENT_VERSION, .levelPack = cloud.levelPack});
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
  const bool isNextLevelThere = cloud.levelMax < GameConfig::MaxLevel;
  if (isNextLevelThere) levels.SetLevelUnlock(cloud.levelMax, true);
}

// The boosters that these levels unlock come with a gift. The player got it where the levels were won, so they only open
// here.
static void OpenBoosters(int nextLevel) {
  GameData& data = *GameData::I;
  for (BoosterType type : AllBoosters())
    if (nextLevel >= PuzzleData::I->GetBoosterUnlockLevel(type)) data.GetBoosterDataSave(type)->isUnlocked = true;
  for (BoosterType type : PuzzleData::I->GetListUnlockedPowerByLevel(nextLevel)) data.GetRandomBoosterSave(type)->isAdded = true;
}

static void OverrideGameplayValue(const ProfileFullInfo& cloud, const ProfileFullInfo& device) {
  if (!HasOtherLevels(cloud, device)) return;
  OverrideLevels(cloud);
  GameData& data = *GameData::I;
  data.SetMaxLevelPlayed(cloud.levelMax);
  data.ValidateLevelSave();
  data.Data.Star = cloud.totalStar;  // also holds the stars that cards and towns have brought
  data.ValidateStarSave();
  OpenBoosters(cloud.levelMax + 1);
}

// ---- Coins and boosters, in the order of eResourceType

static void UpdateResourceValue(ProfileFullInfo& profile) {
  GameData& data = *GameData::I;
  profile.resInt = {std::max(data.Coin(), 0)};
  for (BoosterType type : AllBoosters()) profile.resInt.push_back(data.GetBoosterAmount(type));
}

static void OverrideResourceValue(const ProfileFullInfo& cloud, const ProfileFullInfo& device) {
  assert(cloud.resInt.size() <= device.resInt.size() && "ProfileFields::Bound comes first");
  const TrackSourceInfo source{eCurrencyType::SIGNIN, "signin_data"};
  for (size_t i = 0; i < cloud.resInt.size(); i++) {
    if (cloud.resInt[i] == device.resInt[i]) continue;
    const bool isCoin = i == size_t(eResourceType::Coin);
    if (isCoin) GameData::I->SetCoin(cloud.resInt[i], source);
    else GameData::I->SetBoosterAmount(AllBoosters()[i - 1], cloud.resInt[i], source);
  }
}

// ---- Chests and requests to the team: the places in ProfileFullInfo::attInt

enum eAttribute : size_t { LEVEL_CHEST, STAR_CHEST, LAST_HELP, LAST_PACK, ATTRIBUTES };

static void UpdateAttributeValue(ProfileFullInfo& profile) {
  std::vector<int64_t>& values = profile.attInt;
  values.resize(ATTRIBUTES);
  values[LEVEL_CHEST] = GameData::I->LevelChest().Current;
  values[STAR_CHEST] = GameData::I->StarChest().Current;
  if (!ChatManager::I) return;
  values[LAST_HELP] = ChatManager::I->LastAskHelpTime();
  values[LAST_PACK] = ChatManager::I->LastAskPackTime();
}

static void OverrideAttributeValue(const ProfileFullInfo& cloud, const ProfileFullInfo& device) {
  const std::vector<int64_t>& values = cloud.attInt;  // Copies of games from before 23 December 2026 have fewer.
  const auto hasChanged = [&](eAttribute place) { return place < values.size() && values[place] != device.attInt[place]; };
  if (hasChanged(LEVEL_CHEST)) GameData::I->OverrideLevelChestProgress(int(values[LEVEL_CHEST]));
  if (hasChanged(STAR_CHEST)) GameData::I->OverrideStarChestProgress(int(values[STAR_CHEST]));
  if (values.size() > LAST_PACK && ChatManager::I) {
    ChatManager::I->SetLastAskHelpTime(values[LAST_HELP]);
    ChatManager::I->SetLastAskPackTime(values[LAST_PACK]);
  }
}

// ---- The piggy bank, which writes and reads its part itself

static void UpdatePiggyBankValue(ProfileFullInfo& profile) {
  if (!DynamicEventManager::I) return;
  for (const BaseDynamicEvent* event : DynamicEventManager::I->GetListBaseEvent()) event->WriteProfile(profile);
}

static void OverridePiggyBankValue(const ProfileFullInfo& cloud, const ProfileFullInfo& device) {
  if (cloud.piggyInt == device.piggyInt) return;
  for (BaseDynamicEvent* event : DynamicEventManager::I->GetListBaseEvent()) event->ReadProfile(cloud);
}

// ---- All fields

void ProfileFields::Update(ProfileFullInfo& profile) {
  UpdateNameAvatar(profile);
  UpdateGameplayValue(profile);
  UpdateResourceValue(profile);
  UpdateAttributeValue(profile);
  UpdatePiggyBankValue(profile);
}

void ProfileFields::Override(const ProfileFullInfo& cloud, const ProfileFullInfo& device) {
  OverrideNameAvatar(cloud, device);
  OverrideGameplayValue(cloud, device);
  OverrideResourceValue(cloud, device);
  OverrideAttributeValue(cloud, device);
  OverridePiggyBankValue(cloud, device);
}

// Games from before 1 January 2027 don't tell the edition of the levels (ReplacedLevels.h) when they send the scores back that
// they have got from this one. So a score that this device has noted, too, is one of the present edition.
static void ForgetOldScores(ProfileFullInfo& profile) {
  const std::vector<int> sent = profile.bestScores;
  ReplacedLevels::I->ForgetScores(profile.bestScores, profile.levelEdition);
  for (size_t i = 0; i < sent.size(); i++)
    if (sent[i] == LevelUnlockData::I->GetScore(int(i))) profile.bestScores[i] = sent[i];
}

void ProfileFields::Bound(ProfileFullInfo& profile) {
  constexpr int MOST_STARS = 3;
  const size_t resources = 1 + AllBoosters().size();
  const auto bound = [](auto& list, size_t longest) {
    if (list.size() > longest) list.resize(longest);
    for (auto& value : list)
      if (value < 0) value = 0;
  };
  profile.levelMax = std::clamp(profile.levelMax, 0, GameConfig::MaxLevel);
  bound(profile.levels, size_t(profile.levelMax));
  for (int& stars : profile.levels) stars = std::min(stars, MOST_STARS);
  bound(profile.bestScores, size_t(profile.levelMax));
  ForgetOldScores(profile);
  bound(profile.resInt, resources);
  bound(profile.attInt, ATTRIBUTES);
  for (PaidGoods& paid : profile.paidGoods) bound(paid.amounts, resources);
}
