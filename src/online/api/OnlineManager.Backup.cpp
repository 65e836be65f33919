#include "online/api/OnlineManager.h"

#include <ranges>

#include "config/BoosterType.h"
#include "config/GameConfig.h"
#include "config/GlobalTexts.h"
#include "config/ReplacedLevels.h"
#include "config/ePrimitiveRewardType.h"
#include "engine/data/Encoding.h"
#include "framework/ui/BaseMenu.h"
#include "liveops/DynamicEventManager.h"
#include "liveops/DynamicLiveOpsManager.h"
#include "menus/main/MainMenu.h"
#include "menus/popups/BaseChestRewardPopup.h"
#include "menus/popups/LoadingMenu.h"
#include "online/accounts/AuthenManager.h"
#include "online/accounts/ChosenProgress.h"
#include "online/accounts/CopyState.h"
#include "online/accounts/FirstTouch.h"
#include "online/accounts/PlayerProgress.h"
#include "online/accounts/SyncDataPopup.h"
#include "online/transport/TimeOnline.h"
#include "player/GameData.h"
#include "player/GameDataProfile.h"
#include "player/LevelUnlockData.h"
#include "player/PuzzleData.h"
#include "services/analytics/TrackingEnums.h"
#include "shop/sales/GameIAP.h"
#include "shop/store/SubScriptionManager.h"
#include "social/chat/service/ChatManager.h"

static constexpr const char* GET_BACKUP_API = "/userData?accessToken={0}";
static constexpr const char* POST_BACKUP_API = "/userData";
static constexpr const char* POST_RESTORE_API = "/userData/resolveRestore";

// ---- What the player owns

Belongings OnlineManager::DeviceBelongings() { return {ProfileGame(), SavedRecords::OfPlayer()}; }
std::string OnlineManager::OwnMark() {
  const std::string& untouched = FirstTouch::I->belongings;
  return untouched.empty() ? DeviceBelongings().Mark() : untouched;
}
void OnlineManager::CountAsAgreed() {
  FirstTouch::I->Note(Data.AgreedBelongings = DeviceBelongings().Mark());
  SetDataChanged();
}

// Older games send only fields: all the rest stays with the device whichever progress is chosen.
static Belongings BelongingsIn(const ProfileFullInfo& cloud) {
  std::optional<PlayerProgress> progress = PlayerProgress::Unpack(cloud.progress);
  return {cloud, progress ? progress->records : SavedRecords::OfPlayer()};
}

Belongings OnlineManager::ChoiceOf(bool cloud) {
  const ProfileFullInfo &device = ProfileGame(), &copy = CloudData();
  Belongings choice = cloud ? BelongingsIn(copy) : DeviceBelongings();
  for (const PaidGoods& paid : (cloud ? copy : device).Missing(cloud ? device : copy, AuthenManager::I->GetSocialId()))
    choice.Add(GameIAP::GoodsOf(paid));
  return choice;
}

void OnlineManager::NotePaidGoods(const PaidGoods& paid, bool asAgreed) {
  Data.ProfileGame.paidGoods.push_back(paid);
  SetDataChanged();
  if (asAgreed) CountAsAgreed();
}

// ---- Which copy is newer

// Only of the same account: who changes to another one finds its copy as new as any.
static const CopyWrites& KnownWrites(const OnlineManager::OnlineDataSave& data) {
  static const CopyWrites none;
  return data.AgreedAccount == AuthenManager::I->GetSocialId() ? data.ProfileGame.writes : none;
}

bool OnlineManager::IsAllIn() const {
  if (backupData && CloudData().progress.empty()) return false;  // an older game has written it
  return !Data.IsReplacingCopy && std::ranges::count(Data.ProfileGame.paidGoods, "", &PaidGoods::account) == 0;
}
bool OnlineManager::IsRefused() { return !refusedBelongings.empty() && DeviceBelongings().Mark() == refusedBelongings; }

eCopyState OnlineManager::CopyState() {
  if (AuthenManager::I->IsUserGuest()) return eCopyState::Guest;
  if (!backupData) return eCopyState::Unknown;
  const Belongings there = BelongingsIn(CloudData());
  const CopyWrites &known = KnownWrites(Data), &writes = CloudData().writes;
  return CopySides{.agreedHash = ProfileHash(),
                   .agreedMark = Data.AgreedBelongings,
                   .mark = OwnMark(),
                   .isAllIn = IsAllIn(),
                   .copyHash = backupData->dataHash,
                   .copyMark = there.Mark(),
                   .isSame = there.all == DeviceBelongings().all,
                   .isPutBack = !writes.devices.empty() && writes.Lacks(known),  // copies of older games tell nothing
                   .hasGrown = known.Lacks(writes)}
      .State();
}

// One number must not stand for two copies: who goes on from an older one counts under a new name.
void OnlineManager::RememberWrites(const CopyWrites& writes) {
  if (writes.Of(Data.WriterName) < KnownWrites(Data).Of(Data.WriterName)) Data.WriterName.clear();
  Data.ProfileGame.writes = writes;
  Data.AgreedAccount = AuthenManager::I->GetSocialId();
  SetDataChanged();
  if (GameIAP::I) GameIAP::I->OnAgreed();
}

CopyWrites OnlineManager::NextWrites() {
  if (Data.WriterName.empty())
    Change(Data.WriterName, Encoding::Sha256(GlobalTexts::GetUDID() + std::to_string(DateTime::UnixNow())).substr(0, 12));
  CopyWrites writes = KnownWrites(Data);
  if (backupData) writes.Raise(CloudData().writes);
  writes.CountOne(Data.WriterName);
  return writes;
}

bool OnlineManager::IsDeviceOfOtherAccount() const {
  return !Data.AgreedAccount.empty() && Data.AgreedAccount != AuthenManager::I->GetSocialId();
}

void OnlineManager::ForgetAgreement() {
  if (GameIAP::I) GameIAP::I->ForgetAccount();
  for (PaidGoods& paid : Data.ProfileGame.paidGoods)
    if (paid.account == AuthenManager::I->GetSocialId()) paid.account.clear();
  Data.AgreedBelongings.clear();
  Data.AgreedAccount.clear();
  Data.WriterName.clear();
  SetDataChanged();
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
  ReplacedLevels::I->ForgetScores(profile.bestScores, profile.levelEdition);
  for (int& stars : profile.levels) stars = std::min(stars, 3);
  bound(profile.resInt, 1 + AllBoosters().size());
  bound(profile.attInt, 4);
  for (PaidGoods& paid : profile.paidGoods) bound(paid.amounts, 1 + AllBoosters().size());
}

// For the first account that this device is linked to. The thanks belong to the home, whenever the answer comes.
Task<> OnlineManager::GiveConnectedReward() {
  Change(Data.IsFirstTimeLoginSocial, true);
  GivenRewards given = GivenRewards::Give({PrimitiveRewardInfo(ePrimitiveRewardType::Coin, 10)}, eTLocationType::progression,
                                          eTEarnLocation::login_rewards);
  Save();
  co_await Until([] { return MainMenu::IsHomeInFront() && !LoadingMenu::IsShowing(); });
  BaseChestRewardPopup::ShowGiven(given, {.textTitle = "ConnectedReward_Name"});
}

static std::string MarkOf(const ProfileFullInfo& profile) { return Encoding::Md5(Json::Write(profile)); }

bool OnlineManager::IsCopyOfNewerGame() const { return HasCloudData() && PlayerProgress::IsOfNewerGame(CloudData().progress); }

// On a slow line an upload may overtake the answer, which then tells of yesterday: it is asked for again.
Task<std::optional<ProfileFullData>> OnlineManager::AskForBackup() {
  std::string account = AuthenManager::I->GetSocialId();
  std::optional<ProfileFullData> reply;
  int known = -1;
  while (known != uploads) {
    co_await Until([this] { return !isUploading; });
    if (!CanRequestSocialAPI() || AuthenManager::I->GetSocialId() != account) co_return std::nullopt;
    known = uploads;
    std::string url = GetGameURL(GET_BACKUP_API, {AuthenManager::I->GetSocialAccessToken()});
    reply = co_await Ask<ProfileFullData>("GET", url);
  }
  if (!CanRequestSocialAPI() || AuthenManager::I->GetSocialId() != account) reply.reset();
  co_return reply;
}

// It is asked for until there is an answer.
OnlineManager::eBackup OnlineManager::TryLater() {
  AuthenManager::I->CompareLater();
  return eBackup::Failed;
}

Task<OnlineManager::eBackup> OnlineManager::GetProfileBackup() {
  if (!CanRequestSocialAPI()) co_return TryLater();
  if (backupData && BaseMenu::IsShow(SyncDataPopup::identifier)) co_return eBackup::Conflict;  // he is choosing, and sees this one
  std::optional<ProfileFullData> reply = co_await AskForBackup();
  if (reply && reply->IsNotExist()) {
    if (!Data.IsFirstTimeLoginSocial) GiveConnectedReward();
    eBackup written = eBackup::Same;
    if (!IsRefused()) written = co_await UploadBackup();
    co_return written;
  }
  if (!reply || !reply->IsSuccess() || reply->data.dataHash.empty()) co_return TryLater();

  std::string account = AuthenManager::I->GetSocialId();
  bool isOurs = MarkOf(reply->data.userData) == Data.SentBackup;  // only the answer to the last upload was lost
  Bound(reply->data.userData);
  for (ProfileFullInfo* profile : {&reply->data.userData, &Data.ProfileGame}) profile->OnPaidGoodsIn(reply->data.userData, account);
  backupData = reply->data;
  if (isOurs) Agree(reply->data);
  if (IsBackupAgreed()) co_return eBackup::Same;
  EventOnConflictData();
  co_return eBackup::Conflict;
}

// ---- Writing

Task<OnlineManager::eBackup> OnlineManager::PostProfileBackup() {
  if (!CanRequestSocialAPI()) co_return TryLater();
  if (!IsBackupAgreed() || !Data.SentBackup.empty()) {  // the last upload may have arrived, though its answer was lost
    eBackup compared = co_await GetProfileBackup();
    if (compared != eBackup::Same) co_return compared;
  }
  eBackup written = co_await UploadBackup();
  co_return written;
}

Task<OnlineManager::eBackup> OnlineManager::PostNewBelongings() {
  if (!CanRequestSocialAPI() || (OwnsWhatWasAgreed() && IsAllIn()) || IsRefused()) co_return eBackup::Same;
  eBackup written = co_await PostProfileBackup();
  co_return written;
}

// The phone may end the game there. Who comes back may have played on another device meanwhile.
void OnlineManager::OnApplicationPause(bool paused) {
  if (paused && MainMenu::IsHomeInFront()) FirstTouch::I->Await();  // a level may be won without another touch
  if (!CanRequestSocialAPI()) return;
  if (paused) PostNewBelongings();
  else GetProfileBackup();
}

// The server lets only him write who knows its copy; the player has seen this one.
Task<bool> OnlineManager::OverwriteProfileBackup() {
  if (backupData) {
    for (const PaidGoods& paid : ProfileGame().Missing(CloudData(), AuthenManager::I->GetSocialId())) GameIAP::I->GiveAgain(paid);
    // Until the upload has worked, the server's copy is this one.
    Change(Data.AgreedBelongings, BelongingsIn(CloudData()).Mark());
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

// One after the other: a second one would break off the first, whose new hash it needs.
Task<OnlineManager::eBackup> OnlineManager::UploadBackup() {
  co_await Until([this] { return !isUploading; });
  if (!CanRequestSocialAPI()) co_return TryLater();
  isUploading = true;
  uploads++;
  std::string account = AuthenManager::I->GetSocialId();
  ProfileFullInfos sent{ProfileGame(), Statistics(), ""};
  ProfileFullInfo& copy = sent.userData;
  copy.OnPaidGoodsIn(copy, account);
  copy.progress = PlayerProgress::Now().Pack();
  copy.writes = NextWrites();
  Change(Data.SentBackup, MarkOf(copy));
  std::string body = Json::Write(ProfileFullBodyData{copy, sent.userStats, AuthenManager::I->GetSocialAccessToken()});
  co_await SaveGameManager::I->SaveAsync();  // if the game ends before the answer, its next start knows what was sent
  if (AuthenManager::I->GetSocialId() != account) {
    isUploading = false;
    co_return eBackup::Failed;
  }
  UWROptions options = UWROptions::Account();
  options.writesCopy = true;
  std::optional<ProfileBackupResponseData> reply = co_await Ask<ProfileBackupResponseData>("POST", GetGameURL(POST_BACKUP_API),
                                                                                           body, options);
  isUploading = false;
  if (AuthenManager::I->GetSocialId() != account) co_return eBackup::Failed;  // he has signed out meanwhile
  if (reply && reply->IsHashNotMatch()) {
    Change(Data.SentBackup, std::string());
    co_return eBackup::Conflict;
  }
  // The account has got another owner since he has chosen: he is asked again.
  if (reply && reply->IsNotApprove() && Data.IsReplacingCopy) SetProfileHash("");
  if (!reply || reply->IsServerNotReady() || reply->IsServerMaintain() || reply->IsNotApprove() ||
      reply->Is(eResponseCode::ERR_SYSTEM_ERROR))
    co_return TryLater();
  if (!reply->IsSuccess() || reply->data.dataHash.empty()) {
    refusedBelongings = BelongingsIn(copy).Mark();  // the same would be refused again
    co_return eBackup::Failed;
  }
  sent.dataHash = reply->data.dataHash;
  Agree(sent);
  if (!reply->data.userid.empty()) UpdateNewUserIdGuest(reply->data.userid);  // he is the account's player now
  co_return eBackup::Same;
}

Task<bool> OnlineManager::PostResolveRestore() {
  if (!CanRequestSocialAPI()) TryLater();
  if (!backupData || !CanRequestSocialAPI()) co_return false;
  const ProfileFullInfos chosen = *backupData;
  std::string account = AuthenManager::I->GetSocialId();
  std::string body = Json::Write(ResolveRestoreBodyData{AuthenManager::I->GetSocialAccessToken(), 0, UserId(), ProfileHash()});
  std::optional<ProfileBackupResponseData> reply = co_await Ask<ProfileBackupResponseData>("POST", GetGameURL(POST_RESTORE_API),
                                                                                           body);
  if (AuthenManager::I->GetSocialId() != account) co_return false;
  // Another device may have written meanwhile.
  bool isConfirmed = reply && reply->IsSuccess() && reply->data.dataHash == chosen.dataHash;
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

// The server has confirmed this copy: what he owned in it, and which payments have arrived, it says itself.
void OnlineManager::Agree(const ProfileFullInfos& confirmed) {
  const ProfileFullInfo& copy = confirmed.userData;
  const std::string mark = BelongingsIn(copy).Mark();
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

// A guest has no copy, and the server forgets him all the same.
Task<bool> OnlineManager::DeleteProfileBackup() {
  if (AuthenManager::I->IsUserGuest() ? !CanRequestAPI() : !CanRequestSocialAPI()) co_return false;
  std::string body = Json::Write(AccessTokenData{AuthenManager::I->GetSocialAccessToken()});
  std::optional<ServerResponseData> reply = co_await Ask<ServerResponseData>("DELETE", GetGameURL(POST_BACKUP_API), body);
  if (!reply || !reply->IsSuccess()) co_return false;
  AuthenManager::I->LogoutSocial();
  co_return true;
}

// ---- The cloud's progress becomes this device's

bool OnlineManager::TakeCloudData() {
  ChosenProgress chosen{*backupData, CloudData().Missing(ProfileGame(), AuthenManager::I->GetSocialId())};
  // Only other devices have played, but here he has called himself something else.
  const GameDataProfile& player = *GameDataProfile::I;
  bool isRenamed = player.NumChangeUserName() > ChosenProgress::LooksIn(CloudData()).numChangeUserName;
  if (OwnsWhatWasAgreed() && isRenamed) chosen.looks = player.Data;
  // Whom he has muted here since stays so; what somebody else has muted is no matter of this account.
  if (Data.AgreedAccount != AuthenManager::I->GetSocialId()) Change(Data.BlockList, {});
  return chosen.Keep();
}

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
  GameData& data = *GameData::I;
  data.SetMaxLevelPlayed(cloud.levelMax);
  data.ValidateLevelSave();
  data.Data.Star = cloud.totalStar;  // also those of cards and towns
  data.ValidateStarSave();
  // What these levels have opened came with a gift there.
  for (BoosterType type : AllBoosters())
    if (cloud.levelMax + 1 >= PuzzleData::I->GetBoosterUnlockLevel(type)) data.GetBoosterDataSave(type)->isUnlocked = true;
  for (BoosterType type : PuzzleData::I->GetListUnlockedPowerByLevel(cloud.levelMax + 1))
    data.GetRandomBoosterSave(type)->isAdded = true;
}

// The records are in place already, where the copy has any: only what the server has changed since still differs.
void OnlineManager::OverrideCloudToGameData(const ProfileFullInfos& chosen) {
  const ProfileFullInfo &cloud = chosen.userData, held = ProfileGame();
  auto differs = [&](auto field) { return cloud.*field != held.*field; };
  SetUserId(cloud.userid.empty() ? UserId() : cloud.userid);
  Data.ProfileGame.league = cloud.league;
  Data.ProfileGame.paidGoods = cloud.paidGoods;
  if (cloud.countryCode.empty()) Data.ProfileGame.SetDefaultCountry();
  else Data.ProfileGame.SetCountryCode(cloud.countryCode);
  TimeOnline::BeginStopwatch(cloud.countryCode);

  if (differs(&ProfileFullInfo::username)) GameDataProfile::I->SetUserName(cloud.username);
  if (differs(&ProfileFullInfo::avatarId)) GameDataProfile::I->SetAvatar(cloud.avatarId);
  if (differs(&ProfileFullInfo::frameId)) GameDataProfile::I->SetFrame(cloud.frameId);
  bool hasOtherLevels = differs(&ProfileFullInfo::levelMax) || differs(&ProfileFullInfo::totalStar) ||
                        !std::ranges::equal(cloud.levels, held.levels | std::views::take(cloud.levelMax)) ||
                        !std::ranges::equal(cloud.bestScores, held.bestScores | std::views::take(cloud.levelMax));
  if (hasOtherLevels) OverrideLevels(cloud);
  const TrackSourceInfo source{eCurrencyType::SIGNIN, "signin_data"};
  for (size_t i = 0; i < cloud.resInt.size(); i++) {
    if (cloud.resInt[i] == held.resInt[i]) continue;
    if (i == 0) GameData::I->SetCoin(cloud.resInt[0], source);
    else GameData::I->SetBoosterAmount(AllBoosters()[i - 1], cloud.resInt[i], source);
  }
  const std::vector<int>& progress = cloud.attInt;
  if (progress.size() > 0 && progress[0] != held.attInt[0]) GameData::I->OverrideLevelChestProgress(progress[0]);
  if (progress.size() > 1 && progress[1] != held.attInt[1]) GameData::I->OverrideStarChestProgress(progress[1]);
  if (progress.size() > 3 && ChatManager::I) {
    ChatManager::I->SetLastAskHelpTime(progress[2]);
    ChatManager::I->SetLastAskPackTime(progress[3]);
  }
  for (BaseDynamicEvent* event : DynamicEventManager::I->GetListBaseEvent())
    if (differs(&ProfileFullInfo::piggyInt)) event->ReadProfile(cloud);
  if (chosen.userStats.firstPlayTime > 0) DynamicLiveOpsManager::I->SetStatData(chosen.userStats);
  SubScriptionManager::I->OverrideSubInfoBackUp(chosen.userStats.subPayInfo);
  SetProfileHash(chosen.dataHash);
  RememberWrites(cloud.writes);
}
