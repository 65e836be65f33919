// OnlineManager.Backup.cpp: reads and writes the copy of the progress that the server keeps with the player's account.
#include "online/api/OnlineManager.h"

#include "config/BoosterType.h"
#include "config/GameConfig.h"
#include "config/ReplacedLevels.h"
#include "config/ePrimitiveRewardType.h"
#include "engine/data/Encoding.h"
#include "framework/ui/BaseMenu.h"
#include "liveops/DynamicLiveOpsManager.h"
#include "menus/main/MainMenu.h"
#include "menus/popups/BaseChestRewardPopup.h"
#include "menus/popups/LoadingMenu.h"
#include "online/accounts/AuthenManager.h"
#include "online/accounts/FirstTouch.h"
#include "online/accounts/PlayerProgress.h"
#include "online/accounts/SyncDataPopup.h"
#include "services/analytics/TrackingEnums.h"
#include "shop/sales/GameIAP.h"
#include "shop/store/SubScriptionManager.h"
#include "social/chat/service/ChatManager.h"

static constexpr const char* GET_BACKUP_API = "/userData?accessToken={0}";
static constexpr const char* POST_BACKUP_API = "/userData";
static constexpr const char* POST_RESTORE_API = "/userData/resolveRestore";

// Has the player changed the account since then? An answer about the previous account is dropped.
static bool IsStillAccount(const std::string& account) { return AuthenManager::I->GetSocialId() == account; }

// AuthenManager repeats the comparison until the server answers.
OnlineManager::eBackup OnlineManager::TryLater() {
  AuthenManager::I->CompareLater();
  return eBackup::Failed;
}

// ---- Reading

// Brings the numbers of a copy into the range that the game can work with. They come from outside.
static void Bound(ProfileFullInfo& profile) {
  constexpr int MOST_STARS = 3;
  constexpr size_t ATTRIBUTES = 4;
  const size_t resources = 1 + AllBoosters().size();  // coins, then the boosters
  auto bound = [](std::vector<int>& list, size_t longest) {
    if (list.size() > longest) list.resize(longest);
    for (int& value : list) value = std::max(value, 0);
  };
  profile.levelMax = std::clamp(profile.levelMax, 0, GameConfig::MaxLevel - 1);
  bound(profile.levels, size_t(profile.levelMax));
  for (int& stars : profile.levels) stars = std::min(stars, MOST_STARS);
  bound(profile.bestScores, size_t(profile.levelMax));
  ReplacedLevels::I->ForgetScores(profile.bestScores, profile.levelEdition);
  bound(profile.resInt, resources);
  bound(profile.attInt, ATTRIBUTES);
  for (PaidGoods& paid : profile.paidGoods) bound(paid.amounts, resources);
}

// By this an upload is recognised whose answer was lost.
static std::string MarkOf(const ProfileFullInfo& copy) { return Encoding::Md5(Json::Write(copy)); }

// Gives the server's copy as it is after all uploads of this device, or none. If an upload begins while the server answers, the
// answer may tell of the copy before it; then the server is asked again.
Task<std::optional<ProfileFullData>> OnlineManager::AskForBackup() {
  const std::string account = AuthenManager::I->GetSocialId();
  std::optional<ProfileFullData> reply;
  int uploadsWhenAsked = -1;
  while (uploadsWhenAsked != uploads) {
    co_await Until([this] { return !isUploading; });
    if (!CanRequestSocialAPI() || !IsStillAccount(account)) co_return std::nullopt;
    uploadsWhenAsked = uploads;
    std::string url = GetGameURL(GET_BACKUP_API, {AuthenManager::I->GetSocialAccessToken()});
    reply = co_await Ask<ProfileFullData>("GET", url);
  }
  if (!CanRequestSocialAPI() || !IsStillAccount(account)) reply.reset();
  co_return reply;
}

Task<OnlineManager::eBackup> OnlineManager::GetProfileBackup() {
  if (!CanRequestSocialAPI()) co_return TryLater();
  // While the player chooses between copy and device, the copy must stay the one that the window shows.
  const bool isPlayerChoosing = backupData && BaseMenu::IsShow(SyncDataPopup::identifier);
  if (isPlayerChoosing) co_return eBackup::Conflict;

  std::optional<ProfileFullData> reply = co_await AskForBackup();
  const bool hasNoCopyYet = reply && reply->IsNotExist();
  if (hasNoCopyYet) {
    if (!Data.IsFirstTimeLoginSocial) GiveConnectedReward();
    eBackup written = eBackup::Same;
    if (!IsRefused()) written = co_await UploadBackup();
    co_return written;
  }
  if (!reply || !reply->IsSuccess() || reply->data.dataHash.empty()) co_return TryLater();

  ProfileFullInfo& copy = reply->data.userData;
  const bool isLastUpload = MarkOf(copy) == Data.SentBackup;  // Only the answer to it was lost.
  Bound(copy);
  const std::string account = AuthenManager::I->GetSocialId();
  copy.OnPaidGoodsIn(copy, account);
  Data.ProfileGame.OnPaidGoodsIn(copy, account);
  backupData = reply->data;
  if (isLastUpload) Agree(reply->data);
  if (IsBackupAgreed()) co_return eBackup::Same;
  EventOnConflictData();
  co_return eBackup::Conflict;
}

// For the first account to which this device is linked. The player is thanked at home, whenever the server's answer comes.
Task<> OnlineManager::GiveConnectedReward() {
  constexpr int COINS = 10;
  Change(Data.IsFirstTimeLoginSocial, true);
  GivenRewards given = GivenRewards::Give({PrimitiveRewardInfo(ePrimitiveRewardType::Coin, COINS)}, eTLocationType::progression,
                                          eTEarnLocation::login_rewards);
  Save();
  co_await Until([] { return MainMenu::IsHomeInFront() && !LoadingMenu::IsShowing(); });
  BaseChestRewardPopup::ShowGiven(given, {.textTitle = "ConnectedReward_Name"});
}

// ---- Writing

Task<OnlineManager::eBackup> OnlineManager::PostProfileBackup() {
  if (!CanRequestSocialAPI()) co_return TryLater();
  const bool isAnswerMissing = !Data.SentBackup.empty();  // The last upload may have arrived all the same.
  if (!IsBackupAgreed() || isAnswerMissing) {
    eBackup compared = co_await GetProfileBackup();
    if (compared != eBackup::Same) co_return compared;
  }
  eBackup written = co_await UploadBackup();
  co_return written;
}

Task<OnlineManager::eBackup> OnlineManager::PostNewBelongings() {
  if (!CanRequestSocialAPI()) co_return eBackup::Same;
  const bool hasCopyAll = OwnsWhatWasAgreed() && IsAllIn();
  if (hasCopyAll || IsRefused()) co_return eBackup::Same;
  eBackup written = co_await PostProfileBackup();
  co_return written;
}

// What the player owns now was refused by the server, and would be again.
bool OnlineManager::IsRefused() { return !refusedBelongings.empty() && DeviceBelongings().Mark() == refusedBelongings; }

void OnlineManager::OnApplicationPause(bool paused) {
  // In a level, goods may be won after the player's return without another touch; so only a pause at home counts as a new
  // beginning.
  if (paused && MainMenu::IsHomeInFront()) FirstTouch::I->Await();
  if (!CanRequestSocialAPI()) return;
  if (paused) PostNewBelongings();  // The phone may end the game while it sleeps.
  else GetProfileBackup();  // The player may have used another device meanwhile.
}

Task<bool> OnlineManager::OverwriteProfileBackup() {
  if (backupData) {
    for (const PaidGoods& paid : ProfileGame().Missing(CloudData(), AuthenManager::I->GetSocialId())) GameIAP::I->GiveAgain(paid);
    // The server accepts an upload only from a device that knows its copy, which the player has seen now. Until the upload
    // has worked, device and server agree on that copy.
    Change(Data.AgreedBelongings, Belongings::InCopy(CloudData()).Mark());
    SetProfileHash(backupData->dataHash);
    Change(Data.IsReplacingCopy, true);
    Save();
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

// The player's progress as it is now, ready to be sent.
ProfileFullInfo OnlineManager::MakeCopy() {
  ProfileFullInfo copy = ProfileGame();
  copy.OnPaidGoodsIn(copy, AuthenManager::I->GetSocialId());
  copy.progress = PlayerProgress::Now().Pack();
  copy.writes = NextWrites();
  return copy;
}

// Uploads follow each other: each one has to tell the hash that the one before has brought.
Task<OnlineManager::eBackup> OnlineManager::UploadBackup() {
  co_await Until([this] { return !isUploading; });
  if (!CanRequestSocialAPI()) co_return TryLater();
  isUploading = true;
  uploads++;
  const std::string account = AuthenManager::I->GetSocialId();
  const ProfileFullInfos sent{MakeCopy(), Statistics(), ""};
  Change(Data.SentBackup, MarkOf(sent.userData));
  std::string body = Json::Write(ProfileFullBodyData{sent.userData, sent.userStats, AuthenManager::I->GetSocialAccessToken()});
  // If the game ends before the server answers, the next start knows by SentBackup what was sent.
  co_await SaveGameManager::I->SaveAsync();

  std::optional<ProfileBackupResponseData> reply;
  if (IsStillAccount(account)) {
    UWROptions options = UWROptions::Account();
    options.writesCopy = true;
    reply = co_await Ask<ProfileBackupResponseData>("POST", GetGameURL(POST_BACKUP_API), body, options);
  }
  isUploading = false;
  if (!IsStillAccount(account)) co_return eBackup::Failed;
  co_return TakeUploadAnswer(sent, reply);
}

OnlineManager::eBackup OnlineManager::TakeUploadAnswer(ProfileFullInfos sent,
                                                       const std::optional<ProfileBackupResponseData>& reply) {
  if (!reply) return TryLater();
  if (reply->IsHashNotMatch()) {
    Change(Data.SentBackup, std::string());
    return eBackup::Conflict;
  }
  // The account has another owner since the player chose this device's progress. The player has to choose again.
  if (reply->IsNotApprove() && Data.IsReplacingCopy) SetProfileHash("");
  const bool mayWorkLater = reply->IsServerNotReady() || reply->IsServerMaintain() || reply->IsNotApprove() ||
                            reply->Is(eResponseCode::ERR_SYSTEM_ERROR);
  if (mayWorkLater) return TryLater();
  if (!reply->IsSuccess() || reply->data.dataHash.empty()) {
    refusedBelongings = Belongings::InCopy(sent.userData).Mark();
    return eBackup::Failed;
  }
  sent.dataHash = reply->data.dataHash;
  Agree(sent);
  const std::string& playerOfAccount = reply->data.userid;
  if (!playerOfAccount.empty()) UpdateNewUserIdGuest(playerOfAccount);
  return eBackup::Same;
}

Task<bool> OnlineManager::PostResolveRestore() {
  if (!CanRequestSocialAPI()) TryLater();
  if (!backupData || !CanRequestSocialAPI()) co_return false;
  const ProfileFullInfos chosen = *backupData;
  const std::string account = AuthenManager::I->GetSocialId();
  std::string body = Json::Write(ResolveRestoreBodyData{AuthenManager::I->GetSocialAccessToken(), 0, UserId(), ProfileHash()});
  std::optional<ProfileBackupResponseData> reply = co_await Ask<ProfileBackupResponseData>("POST", GetGameURL(POST_RESTORE_API),
                                                                                           body);
  if (!IsStillAccount(account)) co_return false;
  // Another device may have written a newer copy meanwhile, which this one hasn't seen.
  const bool isConfirmed = reply && reply->IsSuccess() && reply->data.dataHash == chosen.dataHash;
  if (isConfirmed) Agree(chosen);
  else TryLater();
  co_return isConfirmed;
}

static std::vector<std::string> MutedIn(const ProfileFullInfo& copy) {
  ChatManager::ChatDataSave chat;
  std::optional<PlayerProgress> progress = PlayerProgress::Unpack(copy.progress);
  if (progress) Guarded("whom the copy mutes", [&] { Json::Read(progress->records.Get("ChatDataSave"), chat); });
  return chat.blockedUsers;
}

// The server has confirmed that this is its copy. From now on it is the one on which both agree.
void OnlineManager::Agree(const ProfileFullInfos& confirmed) {
  const ProfileFullInfo& copy = confirmed.userData;
  const std::string mark = Belongings::InCopy(copy).Mark();
  backupData = confirmed;
  SetProfileHash(confirmed.dataHash);
  RememberWrites(copy.writes);
  Data.ProfileGame.OnPaidGoodsIn(copy, AuthenManager::I->GetSocialId());
  if (!Data.BlockList.empty())
    for (const std::string& muted : MutedIn(copy)) std::erase(Data.BlockList, muted);
  Change(Data.AgreedBelongings, mark);
  if (DeviceBelongings().Mark() == mark) FirstTouch::I->Note(mark);
  Save();
}

// ---- Deleting

// A guest has no copy on the server, but a profile, which it deletes as well.
Task<bool> OnlineManager::DeleteProfileBackup() {
  const bool canRequest = AuthenManager::I->IsUserGuest() ? CanRequestAPI() : CanRequestSocialAPI();
  if (!canRequest) co_return false;
  std::string body = Json::Write(AccessTokenData{AuthenManager::I->GetSocialAccessToken()});
  std::optional<ServerResponseData> reply = co_await Ask<ServerResponseData>("DELETE", GetGameURL(POST_BACKUP_API), body);
  if (!reply || !reply->IsSuccess()) co_return false;
  AuthenManager::I->LogoutSocial();
  co_return true;
}
