#include <random>

#include "engine/data/Encoding.h"
#include "gameplay/session/BoosterType.h"
#include "liveops/DynamicEventManager.h"
#include "liveops/DynamicLiveOpsManager.h"
#include "menus/popups/BaseChestRewardPopup.h"
#include "online/accounts/AuthenManager.h"
#include "online/api/OnlineManager.h"
#include "services/analytics/TrackingEnums.h"
#include "shop/SubScriptionManager.h"
#include "social/chat/ChatManager.h"
#include "startup/config/GameConfig.h"
#include "startup/config/GlobalTexts.h"
#include "startup/records/GameData.h"
#include "startup/records/GameDataProfile.h"
#include "startup/records/LevelUnlockData.h"
#include "startup/records/PuzzleData.h"

static constexpr const char* GET_BACKUP_API = "/userData?accessToken={0}";
static constexpr const char* POST_BACKUP_API = "/userData";
static constexpr const char* POST_RESTORE_API = "/userData/resolveRestore";

static constexpr BoosterType BOOSTERS[] = {BoosterType::ColorBomb, BoosterType::Clock, BoosterType::Hammer, BoosterType::TNT};

// By eResourceType. Short lists leave the rest as it is.
static void SetResources(const std::vector<int>& amounts) {
  const TrackSourceInfo source{eCurrencyType::SIGNIN, "signin_data"};
  for (size_t i = 0; i < amounts.size(); i++) {
    if (i == 0) GameData::I->SetCoin(amounts[i], source);
    else GameData::I->SetBoosterAmount(BOOSTERS[i - 1], amounts[i], source);
  }
}

// ---- Reading

// What came from outside must not break the player's progress.
static void Bound(ProfileFullInfo& profile) {
  auto bound = [](std::vector<int>& list, size_t longest) {
    if (list.size() > longest) list.resize(longest);
    for (int& value : list) value = std::max(value, 0);
  };
  profile.levelMax = std::clamp(profile.levelMax, 0, GameConfig::MaxLevel - 1);
  bound(profile.levels, size_t(profile.levelMax));
  bound(profile.bestScores, size_t(profile.levelMax));
  for (int& stars : profile.levels) stars = std::min(stars, 3);
  bound(profile.resInt, 5);
  bound(profile.attInt, 4);
  for (PaidGoods& paid : profile.paidGoods) bound(paid.amounts, 5);
  for (SpentCoins& spent : profile.spentCoins) spent.coins = std::max(spent.coins, 0);
}

// For the first account that this device is linked to.
void OnlineManager::GiveConnectedReward() {
  Change(Data.IsFirstTimeLoginSocial, true);
  BaseChestRewardPopup::Show({.textTitle = "ConnectedReward_Name",
                              .infos = {PrimitiveRewardInfo(ePrimitiveRewardType::Coin, 10)},
                              .locationType = eTLocationType::progression,
                              .claimReason = eTEarnLocation::login_rewards});
  UpdateResourceValue();
  Save();
}

static std::string MarkOf(const ProfileFullInfo& profile) { return Encoding::Md5(Json::Write(profile)); }

Task<OnlineManager::eBackup> OnlineManager::GetProfileBackup() {
  if (!CanRequestSocialAPI()) co_return eBackup::Failed;
  std::string url = GetGameURL(GET_BACKUP_API, {AuthenManager::I->GetSocialAccessToken()});
  std::optional<ProfileFullData> reply = co_await Ask<ProfileFullData>("GET", url);
  if (reply && reply->IsNotExist()) {
    isBackupAgreed = true;
    if (!Data.IsFirstTimeLoginSocial) GiveConnectedReward();
    UploadBackup();
    co_return eBackup::Same;
  }
  if (!reply || !reply->IsSuccess()) co_return eBackup::Failed;

  // Perhaps only the answer to the last upload was lost.
  std::string account = AuthenManager::I->GetSocialId(), mark = MarkOf(reply->data.userData);
  if (mark == Data.SentBackup) SetProfileHash(reply->data.dataHash);
  backupData = reply->data;
  Bound(backupData->userData);
  if (backupData->userData.purse.empty()) backupData->userData.purse = account;  // written by an older version
  for (ProfileFullInfo* profile : {&backupData->userData, &Data.ProfileGame}) profile->OnPaidGoodsIn(backupData->userData, account);
  isBackupAgreed = ProfileHash() == backupData->dataHash;
  if (isBackupAgreed) co_return eBackup::Same;
  UpdateProfile(false);
  EventOnConflictData();
  co_return eBackup::Conflict;
}

ProfileFullInfo OnlineManager::CloudData() const {
  ProfileFullInfo cloud = backupData->userData;
  cloud.GoOnAfter(Data.ProfileGame, AuthenManager::I->GetSocialId());
  return cloud;
}

ProfileFullInfo OnlineManager::DeviceData() const {
  ProfileFullInfo device = Data.ProfileGame;
  if (backupData) device.GoOnAfterCopy(backupData->userData, AuthenManager::I->GetSocialId());
  return device;
}

bool OnlineManager::IsDataCloudSameAsDevice() const {
  const ProfileFullInfo cloud = CloudData(), device = DeviceData();
  return cloud.levelMax == device.levelMax && cloud.resInt.size() > 4 && device.resInt.size() >= cloud.resInt.size() &&
         std::equal(cloud.resInt.begin(), cloud.resInt.end(), device.resInt.begin());
}

// ---- Writing

Task<OnlineManager::eBackup> OnlineManager::PostProfileBackup() {
  if (!CanRequestSocialAPI()) co_return eBackup::Failed;
  if (!isBackupAgreed || !Data.SentBackup.empty()) {  // the last upload may have arrived, though its answer was lost
    eBackup compared = co_await GetProfileBackup();
    if (compared != eBackup::Same) co_return compared;
  }
  eBackup written = co_await UploadBackup();
  co_return written;
}

// The server lets only him write who knows its copy; the player has seen this one.
Task<bool> OnlineManager::OverwriteProfileBackup() {
  if (backupData) {
    UpdateResourceValue();
    Data.ProfileGame = DeviceData();
    SetResources(Data.ProfileGame.resInt);
    SetProfileHash(backupData->dataHash);
  }
  eBackup written = co_await UploadBackup();
  co_return written == eBackup::Same;
}

static ProfileStatDataInfo Statistics() {
  const LiveOpsUserProfile& seen = DynamicLiveOpsManager::I->SegData();
  return {seen.firstPlayTime,    seen.firstPayTime,     seen.lastPayTime,       seen.lastMonthUpdate,
          seen.totalPrice,       seen.maxPricePay,      seen.monthPayCount,     seen.lastMonthPayCount,
          seen.firstWatchRVTime, seen.lastWatchRVTime,  seen.totalWatchRV,      seen.totalWatchRVDay,
          seen.maxWatchRVDay,    seen.lastOpenGameTime, seen.lastCloseGameTime, SubScriptionManager::I->GetSubInfoForBackUp()};
}

// One after the other: a second one would break off the first, whose new hash it needs.
Task<OnlineManager::eBackup> OnlineManager::UploadBackup() {
  co_await Until([this] { return !isUploading; });
  if (!CanRequestSocialAPI()) co_return eBackup::Failed;
  isUploading = true;
  UpdateResourceValue();  // coins that were just spent are gone in the copy, too
  ProfileFullInfo& progress = Data.ProfileGame;
  progress.OnPaidGoodsIn(progress, AuthenManager::I->GetSocialId());
  Change(Data.SentBackup, MarkOf(progress));
  std::string body = Json::Write(ProfileFullBodyData{progress, Statistics(), AuthenManager::I->GetSocialAccessToken()});
  std::optional<ProfileBackupResponseData> reply = co_await Ask<ProfileBackupResponseData>("POST", GetGameURL(POST_BACKUP_API),
                                                                                           body);
  isUploading = false;
  if (reply && reply->IsHashNotMatch()) {
    Change(Data.SentBackup, std::string());
    OnHashNotMatch();
    co_return eBackup::Conflict;
  }
  co_return Agree(reply) ? eBackup::Same : eBackup::Failed;
}

Task<bool> OnlineManager::PostResolveRestore() {
  std::string chosen = backupData ? backupData->dataHash : "";
  backupData.reset();
  if (!CanRequestSocialAPI()) co_return false;
  std::string body = Json::Write(ResolveRestoreBodyData{AuthenManager::I->GetSocialAccessToken(), 0, UserId(), ProfileHash()});
  std::optional<ProfileBackupResponseData> reply = co_await Ask<ProfileBackupResponseData>("POST", GetGameURL(POST_RESTORE_API),
                                                                                           body);
  // Another device may have written while he was choosing. The next start compares them.
  if (reply && reply->IsSuccess() && reply->data.dataHash != chosen) co_return false;
  bool agreed = Agree(reply);
  co_return agreed;
}

// From now on both tell the same story. Until then every start asks again, so that a lost answer costs nothing.
bool OnlineManager::Agree(const std::optional<ProfileBackupResponseData>& reply) {
  if (!reply || !reply->IsSuccess()) return false;
  SetProfileHash(reply->data.dataHash);
  isBackupAgreed = true;
  Save();
  return true;
}

// A guest has no copy, and the server forgets him all the same.
Task<bool> OnlineManager::DeleteProfileBackup() {
  if (AuthenManager::I->IsUserGuest() ? !CanRequestAPI() : !CanRequestSocialAPI()) co_return false;
  std::string body = Json::Write(AccessTokenData{AuthenManager::I->GetSocialAccessToken()});
  std::optional<ServerResponseData> reply = co_await Ask<ServerResponseData>("DELETE", GetGameURL(POST_BACKUP_API), body);
  if (!reply || !reply->IsSuccess()) co_return false;
  AuthenManager::I->LogoutSocial();
  co_return true;
}

void OnlineManager::NotePaidGoods(const std::string& transactionId, const std::vector<int>& before) {
  std::vector<int> amounts = Resources();
  for (size_t i = 0; i < amounts.size(); i++) amounts[i] -= before[i];
  Data.ProfileGame.paidGoods.push_back({transactionId, amounts});
  SetDataChanged();
}

static bool IsInCopy(const PrimitiveRewardInfo& goods) {
  if (goods.SecondRewardType && !IsInCopy(PrimitiveRewardInfo(*goods.SecondRewardType))) return false;
  PrimitiveRewardInfo given = PrimitiveRewardInfo::ConvertToCoin(goods);
  if (IsCoinType(given.Type)) return true;
  return IsBoosterType(given.Type) && IsAddItem(given.AddType) &&
         std::ranges::count(BOOSTERS, ConvertToBoosterType(given.Type)) > 0;
}
bool OnlineManager::IsAllInCopy(const std::vector<PrimitiveRewardInfo>& goods) { return std::ranges::all_of(goods, IsInCopy); }

void OnlineManager::NoteSpentForGood(int coins) {
  UpdateResourceValue();
  int& held = Data.ProfileGame.resInt[0];
  held = Saturated(int64_t(held) + coins);  // they have left already
  Data.ProfileGame.SpendForGood(Data.Device, coins);
}

// Coins that were won on this device before it was ever linked lie in a purse of its name.
void OnlineManager::BeginPurse() {
  static std::random_device random;  // devices that are tested side by side have the same Random
  while (Data.Device.size() < 16) Data.Device += "0123456789abcdef"[random() & 15];
  std::string account = AuthenManager::I->GetSocialId();
  if (Data.ProfileGame.purse.empty()) Data.ProfileGame.purse = account.empty() ? Data.Device : account;
  SetDataChanged();
}

// ---- The cloud's progress becomes this device's

static void OverrideLevels(const ProfileFullInfo& cloud) {
  LevelUnlockData& levels = *LevelUnlockData::I;
  std::vector<LevelUnlock> device;
  for (int i = 0; i < cloud.levelMax; i++) device.push_back(levels.GetLevelInfo(i));
  levels.ForceData({.version = LevelUnlockData::CURRENT_VERSION});
  for (int i = 0; i < cloud.levelMax; i++) {
    LevelUnlock level = device[size_t(i)];
    level.IsUnlocked = true;
    level.Stars = size_t(i) < cloud.levels.size() ? cloud.levels[size_t(i)] : 1;
    level.Score = size_t(i) < cloud.bestScores.size() ? cloud.bestScores[size_t(i)] : 0;
    level.IsFirstPlay = false;
    level.winCount = 1;
    levels.SetLevelInfo(i, level);
  }
  levels.SetLevelUnlock(cloud.levelMax, true);
}

bool OnlineManager::OverrideCloudToGameData() {
  if (!backupData) return false;
  ProfileFullInfo cloud = backupData->userData;
  bool isAhead = cloud.GoOnAfter(Data.ProfileGame, AuthenManager::I->GetSocialId());
  if (!cloud.userid.empty()) SetUserId(cloud.userid);
  std::string userid = UserId();
  Data.ProfileGame = cloud;
  Data.ProfileGame.userid = userid;
  Data.ProfileGame.SetCountryCode(cloud.countryCode.empty() ? GlobalTexts::GetDefaultCountry() : cloud.countryCode);

  GameDataProfile::I->SetUserName(cloud.username);
  GameDataProfile::I->SetAvatar(cloud.avatarId);
  GameDataProfile::I->SetFrame(cloud.frameId);

  GameData& data = *GameData::I;
  OverrideLevels(cloud);
  data.SetMaxLevelPlayed(cloud.levelMax);
  data.ValidateLevelSave();
  data.ValidateStarSave();

  SetResources(cloud.resInt);
  // What its levels have opened came with a gift there.
  for (BoosterType type : BOOSTERS)
    if (cloud.levelMax + 1 >= PuzzleData::I->GetBoosterUnlockLevel(type)) data.GetBoosterDataSave(type)->isUnlocked = true;
  for (BoosterType type : PuzzleData::I->GetListUnlockedPowerByLevel(cloud.levelMax + 1))
    data.GetRandomBoosterSave(type)->isAdded = true;
  if (cloud.attInt.size() > 0) data.OverrideLevelChestProgress(cloud.attInt[0]);
  if (cloud.attInt.size() > 1) data.OverrideStarChestProgress(cloud.attInt[1]);
  if (cloud.attInt.size() > 3 && ChatManager::I) {
    ChatManager::I->SetLastAskHelpTime(cloud.attInt[2]);
    ChatManager::I->SetLastAskPackTime(cloud.attInt[3]);
  }
  if (backupData->userStats.firstPlayTime > 0) DynamicLiveOpsManager::I->SetStatData(backupData->userStats);
  for (BaseDynamicEvent* event : DynamicEventManager::I->GetListBaseEvent()) event->ReadProfile(cloud);
  SubScriptionManager::I->OverrideSubInfoBackUp(backupData->userStats.subPayInfo);
  SetDataChanged();
  return isAhead;
}
