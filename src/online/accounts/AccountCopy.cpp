// AccountCopy.cpp: reads and writes the account's copy, and notes on which version of it device and server agree.
#include "online/accounts/AccountCopy.h"

#include "config/players/PlayerDevice.h"
#include "engine/data/Encoding.h"
#include "framework/menus/BaseMenu.h"
#include "framework/util/TrueWhile.h"
#include "liveops/rules/DynamicLiveOpsManager.h"
#include "menus/main/MainMenu.h"
#include "online/accounts/AuthenManager.h"
#include "online/accounts/Belongings.h"
#include "online/accounts/ConnectedReward.h"
#include "online/accounts/FirstTouch.h"
#include "online/accounts/KeptProgress.h"
#include "online/accounts/PlayerProgress.h"
#include "online/accounts/SyncDataPopup.h"
#include "online/api/MutedPlayers.h"
#include "online/api/OnlineManager.h"
#include "online/api/ProfileFields.h"
#include "sales/GameIAP.h"
#include "services/store/SubScriptionManager.h"

FIELDS_OF(AccountCopy)

static constexpr const char* GET_BACKUP_API = "/userData?accessToken={0}";
static constexpr const char* POST_BACKUP_API = "/userData";
static constexpr const char* POST_RESTORE_API = "/userData/resolveRestore";

// The agreement and the player's profile are saved with OnlineManager's record. Whoever changes them calls SetDataChanged.
static Agreement& Agreed() { return OnlineManager::I->Data; }
static ProfileFullInfo& SavedProfile() { return OnlineManager::I->Data.ProfileGame; }

static void NoteAgreed(const Belongings& owned) {
  Agreed().AgreedBelongings = owned.Mark();
  Agreed().AgreedStars = owned.InNumbers().stars;
}

static std::string AccountNow() { return AuthenManager::I->GetSocialId(); }
static std::string AccountKey() { return AuthenManager::I->GetSocialAccessToken(); }

// AuthenManager repeats the comparison until the server answers.
eBackup AccountCopy::TryLater() {
  AuthenManager::I->CompareLater();
  return eBackup::Failed;
}

// ---- Reading

// By this an upload is recognised whose answer was lost.
static std::string MarkOfUpload(const ProfileFullInfo& copy) { return Encoding::Md5(Json::Write(copy)); }

// Gives the server's copy as it is after all uploads of this device. None if there is no answer, or if the player has
// changed the account meanwhile.
Task<std::optional<ProfileFullData>> AccountCopy::AskForBackup() {
  const std::string account = AccountNow();
  std::optional<ProfileFullData> reply;
  // If an upload begins while the server answers, the answer may tell of the copy before it. Then the server is asked again.
  int uploadsWhenAsked = -1;
  while (uploadsWhenAsked != uploads) {
    co_await Until([] { return !isUploading; });
    if (!OnlineManager::CanRequestSocialAPI() || account != AccountNow()) co_return std::nullopt;
    uploadsWhenAsked = uploads;
    std::string url = OnlineManager::GetGameURL(GET_BACKUP_API, {AccountKey()});
    reply = co_await OnlineManager::I->Ask<ProfileFullData>("GET", url);
  }
  if (!OnlineManager::CanRequestSocialAPI() || account != AccountNow()) reply.reset();
  co_return reply;
}

Task<eBackup> AccountCopy::GetProfileBackup() {
  if (!OnlineManager::CanRequestSocialAPI()) co_return TryLater();
  // While the player chooses between copy and device, the copy must stay the one that the window shows.
  const bool isPlayerChoosing = backupData && BaseMenu::IsShow(SyncDataPopup::identifier);
  if (isPlayerChoosing) co_return eBackup::Conflict;

  std::optional<ProfileFullData> reply = co_await AskForBackup();
  const bool hasNoCopyYet = reply && reply->IsNotExist();
  if (hasNoCopyYet) {
    GiveConnectedReward(*OnlineManager::I);
    eBackup written = eBackup::Refused;
    if (!IsRefused()) written = co_await UploadBackup();
    co_return written;
  }
  if (!reply || !reply->IsSuccess() || reply->data.dataHash.empty()) co_return TryLater();

  ProfileFullInfo& profile = reply->data.userData;
  const bool isLastUpload = MarkOfUpload(profile) == Agreed().SentBackup;  // Only the answer to it was lost.
  TakeKept(reply->data);
  ProfileFields::Bound(profile);
  profile.NotePaymentsIn(profile, AccountNow());
  SavedProfile().NotePaymentsIn(profile, AccountNow());
  backupData = reply->data;
  if (isLastUpload) Agree(reply->data);
  if (IsBackupAgreed()) co_return eBackup::Same;
  OnlineManager::EventOnConflictData();
  co_return eBackup::Conflict;
}

// After a sign-in, this device may have a newer copy than the server.
void AccountCopy::TakeKept(ProfileFullInfos& copy) {
  std::optional<ProfileFullInfos> kept;
  if (Agreed().ProfileHash.empty()) kept = KeptProgress::NewerThan(copy, AccountNow());
  isServersOlder = kept.has_value();
  if (!kept) return;
  kept->dataHash = copy.dataHash;
  copy = *kept;
}

void AccountCopy::OnHashNotMatch() {
  const bool isBeingSettled = backupData && !IsBackupAgreed();
  if (isBeingSettled) return;  // DataConflict settles a difference already, and will hear if the copy has changed again.
  backupData.reset();
  OnlineManager::EventOnConflictData();
}

bool AccountCopy::IsOfNewerGame() const { return backupData && PlayerProgress::IsOfNewerGame(CloudData().progress); }

// ---- Writing

Task<eBackup> AccountCopy::PostProfileBackup() {
  if (!OnlineManager::CanRequestSocialAPI()) co_return TryLater();
  const bool isAnswerMissing = !Agreed().SentBackup.empty();  // The last upload may have arrived all the same.
  if (!IsBackupAgreed() || isAnswerMissing) {
    eBackup compared = co_await GetProfileBackup();
    if (compared != eBackup::Same) co_return compared;
  }
  eBackup written = co_await UploadBackup();
  co_return written;
}

Task<eBackup> AccountCopy::PostNewBelongings() {
  if (!OnlineManager::CanRequestSocialAPI()) co_return eBackup::Same;
  const bool hasCopyAll = OwnsWhatWasAgreed() && HasAllThatMustLast();
  if (hasCopyAll || IsRefused()) co_return eBackup::Same;
  eBackup written = co_await PostProfileBackup();
  co_return written;
}

// The server has refused what the player owns now, and would refuse it again.
bool AccountCopy::IsRefused() const { return !refusedBelongings.empty() && Belongings::OnDevice().Mark() == refusedBelongings; }

void AccountCopy::OnApplicationPause(bool paused) {
  // In a level, goods may be won after the player's return without another touch; so only a pause at home counts as a new
  // beginning.
  if (paused && MainMenu::IsHomeInFront()) FirstTouch::I->Await();
  if (!OnlineManager::CanRequestSocialAPI()) return;
  if (paused) PostNewBelongings();  // The phone may end the game while it sleeps.
  else GetProfileBackup();  // The player may have used another device meanwhile.
}

Task<bool> AccountCopy::OverwriteProfileBackup() {
  if (backupData) {
    const ProfileFullInfo& device = OnlineManager::I->ProfileGame();
    for (const PaidGoods& paid : device.Missing(CloudData(), AccountNow())) GameIAP::I->GiveAgain(paid);
    // The server accepts an upload only from a device that knows its copy, which the player has seen now. Until the upload
    // has worked, device and server agree on that copy.
    NoteAgreed(Belongings::InCopy(CloudData()));
    Agreed().SetHash(backupData->dataHash);
    Agreed().IsReplacingCopy = true;
    OnlineManager::I->Save();
  }
  eBackup written = co_await UploadBackup();
  co_return written == eBackup::Same;
}

static ProfileStatDataInfo Statistics() {
  const LiveOpsUserProfile& seen = DynamicLiveOpsManager::I->SegData();
  return {.firstPlayTime = seen.firstPlayTime,
          .firstPayTime = seen.firstPayTime,
          .lastPayTime = seen.lastPayTime,
          .lastMonthUpdate = seen.lastMonthUpdate,
          .totalPrice = seen.totalPrice,
          .maxPricePay = seen.maxPricePay,
          .monthPayCount = seen.monthPayCount,
          .lastMonthPayCount = seen.lastMonthPayCount,
          .firstRVTime = seen.firstWatchRVTime,
          .lastRVTime = seen.lastWatchRVTime,
          .totalRV = seen.totalWatchRV,
          .totalRVDay = seen.totalWatchRVDay,
          .maxRVDay = seen.maxWatchRVDay,
          .lastOpenTime = seen.lastOpenGameTime,
          .lastCloseTime = seen.lastCloseGameTime,
          .subPayInfo = SubScriptionManager::I->GetSubInfoForBackUp()};
}

// The player's progress as it is now, ready to be sent.
ProfileFullInfos AccountCopy::MakeCopy() {
  SavedProfile().ShortenPayments();  // Games from before 2 January 2027 have kept all of them.
  ProfileFullInfo profile = OnlineManager::I->ProfileGame();
  profile.NotePaymentsIn(profile, AccountNow());
  profile.progress = PlayerProgress::Now().Pack();
  profile.writes = NextWrites();
  return {.userData = profile, .userStats = Statistics(), .dataHash = ""};
}

// Uploads follow each other: each one has to tell the hash that the one before has brought.
Task<eBackup> AccountCopy::UploadBackup() {
  co_await Until([] { return !isUploading; });
  if (!OnlineManager::CanRequestSocialAPI()) co_return TryLater();
  const std::string account = AccountNow();
  ProfileFullInfos sent;
  std::optional<ProfileBackupResponseData> reply;
  {
    const TrueWhile uploading(isUploading);
    uploads++;
    sent = MakeCopy();
    Agreed().SentBackup = MarkOfUpload(sent.userData);
    OnlineManager::I->SetDataChanged();
    std::string body = Json::Write(ProfileFullBodyData{sent.userData, sent.userStats, AccountKey()});
    // If the game ends before the server answers, the next start knows by SentBackup what was sent.
    co_await SaveGameManager::I->SaveAsync();

    if (account == AccountNow()) {
      UWROptions options = UWROptions::Account();
      options.writesCopy = true;
      std::string url = OnlineManager::GetGameURL(POST_BACKUP_API);
      reply = co_await OnlineManager::I->Ask<ProfileBackupResponseData>("POST", url, body, options);
    }
  }
  if (account != AccountNow()) co_return eBackup::Failed;
  co_return TakeUploadAnswer(sent, reply);
}

eBackup AccountCopy::TakeUploadAnswer(ProfileFullInfos sent, const std::optional<ProfileBackupResponseData>& reply) {
  if (!reply) return TryLater();
  if (reply->IsHashNotMatch()) {
    Agreed().SentBackup.clear();
    OnlineManager::I->SetDataChanged();
    return eBackup::Conflict;
  }
  // The account has another owner since the player chose this device's progress. The player has to choose again.
  if (reply->IsNotApprove() && Agreed().IsReplacingCopy) DropCopy();
  const bool mayWorkLater = reply->IsServerNotReady() || reply->IsServerMaintain() || reply->IsNotApprove() ||
                            reply->Is(eResponseCode::ERR_SYSTEM_ERROR);
  if (mayWorkLater) return TryLater();
  if (!reply->IsSuccess() || reply->data.dataHash.empty()) {
    refusedBelongings = Belongings::InCopy(sent.userData).Mark();
    return eBackup::Refused;
  }
  sent.dataHash = reply->data.dataHash;
  Agree(sent);
  const std::string& playerOfAccount = reply->data.userid;
  if (!playerOfAccount.empty()) OnlineManager::I->UpdateNewUserIdGuest(playerOfAccount);
  return eBackup::Same;
}

Task<bool> AccountCopy::PostResolveRestore() {
  if (!OnlineManager::CanRequestSocialAPI()) {
    TryLater();
    co_return false;
  }
  if (!backupData) co_return false;
  const ProfileFullInfos chosen = *backupData;
  const std::string account = AccountNow(), player = OnlineManager::I->UserId();
  std::string body = Json::Write(
      ResolveRestoreBodyData{.accessToken = AccountKey(), .userid = player, .dataHash = Agreed().ProfileHash});
  std::string url = OnlineManager::GetGameURL(POST_RESTORE_API);
  std::optional<ProfileBackupResponseData> reply = co_await OnlineManager::I->Ask<ProfileBackupResponseData>("POST", url, body);
  if (account != AccountNow()) co_return false;
  // Another device may have written a newer copy meanwhile, which this one hasn't seen.
  const bool isConfirmed = reply && reply->IsSuccess() && reply->data.dataHash == chosen.dataHash;
  if (isConfirmed) Agree(chosen);
  else TryLater();
  co_return isConfirmed;
}

// A guest has no copy on the server, but a profile, which it deletes as well.
Task<bool> AccountCopy::DeleteProfileBackup() {
  const bool isGuest = AuthenManager::I->IsUserGuest();
  const bool canRequest = isGuest ? OnlineManager::CanRequestAPI() : OnlineManager::CanRequestSocialAPI();
  if (!canRequest) co_return false;
  std::string body = Json::Write(AccessTokenData{AccountKey()});
  std::string url = OnlineManager::GetGameURL(POST_BACKUP_API);
  std::optional<ServerResponseData> reply = co_await OnlineManager::I->Ask<ServerResponseData>("DELETE", url, body);
  if (!reply || !reply->IsSuccess()) co_return false;
  KeptProgress::Delete(AccountNow());
  AuthenManager::I->LogoutSocial();
  co_return true;
}

// ---- How device and copy stand to each other

bool AccountCopy::IsBackupAgreed() const { return backupData && backupData->dataHash == Agreed().ProfileHash; }

bool AccountCopy::OwnsWhatWasAgreed() const { return FirstTouch::I->OwnMark() == Agreed().AgreedBelongings; }

bool AccountCopy::HasAgreedWith(const std::string& account) const { return Agreed().IsWith(account); }

bool AccountCopy::IsDeviceOfAccount() const { return !Agreed().AgreedAccount.empty(); }

bool AccountCopy::IsDeviceOfOtherAccount() const { return IsDeviceOfAccount() && Agreed().AgreedAccount != AccountNow(); }

// What lay on this device at the last sign-out lies in an account's copy, too. The daily greeting and prizes of events may have
// arrived since, and arrive there as well. So after a sign-in only stars count, which somebody must have played for.
bool AccountCopy::HasWonHere() const {
  const bool hasJustSignedIn = Agreed().ProfileHash.empty();
  if (hasJustSignedIn) return Belongings::OnDevice().InNumbers().stars > std::max(Agreed().AgreedStars, 0);
  return !OwnsWhatWasAgreed();
}

eCopyState AccountCopy::State() const {
  if (AuthenManager::I->IsUserGuest()) return eCopyState::Guest;
  if (!backupData) return eCopyState::Unknown;
  const Belongings inCopy = Belongings::InCopy(CloudData()), onDevice = Belongings::OnDevice();
  const DeviceCounts &known = KnownWrites(), &writes = CloudData().writes;
  const bool isOfOlderGame = writes.devices.empty();
  const CopySides sides{.agreedHash = Agreed().ProfileHash,
                        .agreedMark = Agreed().AgreedBelongings,
                        .hasWonHere = HasWonHere(),
                        .isAllIn = HasAllThatMustLast(),
                        .copyHash = backupData->dataHash,
                        .copyMark = inCopy.Mark(),
                        .isSame = inCopy == onDevice && inCopy.Begun() <= onDevice.Begun(),
                        .isServersOlder = isServersOlder,
                        .isPutBack = !isOfOlderGame && writes.Lacks(known),
                        .hasGrown = known.Lacks(writes)};
  return sides.State();
}

// Some things must get into the copy even if the player has won nothing new.
bool AccountCopy::HasAllThatMustLast() const {
  const bool hasOlderGameWrittenLast = backupData && CloudData().progress.empty();  // It has left out most of the progress.
  const bool isPaymentMissing = std::ranges::count(SavedProfile().paidGoods, "", &PaidGoods::account) > 0;
  const bool isDeviceChosen = Agreed().IsReplacingCopy;
  const bool isBegunMissing = backupData && Belongings::InCopy(CloudData()).Begun() < Belongings::OnDevice().Begun();
  return !hasOlderGameWrittenLast && !isPaymentMissing && !isDeviceChosen && !isBegunMissing;
}

// The server has confirmed that this is its copy. From now on it is the one on which both agree.
void AccountCopy::Agree(const ProfileFullInfos& confirmed) {
  const ProfileFullInfo& profile = confirmed.userData;
  const Belongings inCopy = Belongings::InCopy(profile);
  const std::string mark = inCopy.Mark();
  backupData = confirmed;
  Agreed().SetHash(confirmed.dataHash);
  RememberWrites(profile.writes);
  SavedProfile().NotePaymentsIn(profile, AccountNow());
  MutedPlayers::OnCopied(profile);
  NoteAgreed(inCopy);
  if (Belongings::OnDevice().Mark() == mark) FirstTouch::I->Note(mark);
  OnlineManager::I->Save();
}

void AccountCopy::CountAsAgreed() {
  NoteAgreed(Belongings::OnDevice());
  FirstTouch::I->Note(Agreed().AgreedBelongings);
  OnlineManager::I->SetDataChanged();
}

void AccountCopy::NotePaidGoods(const PaidGoods& paid) {
  SavedProfile().paidGoods.push_back(paid);
  SavedProfile().ShortenPayments();
  OnlineManager::I->SetDataChanged();
}

void AccountCopy::ReplaceServersCopy() {
  Agreed().IsReplacingCopy = true;
  OnlineManager::I->SetDataChanged();
}

void AccountCopy::OnTakenOver(const ProfileFullInfos& taken) {
  Agreed().SetHash(taken.dataHash);
  RememberWrites(taken.userData.writes);
}

void AccountCopy::DropCopy() {
  Agreed().SetHash("");
  backupData.reset();
  OnlineManager::I->SetDataChanged();
}

void AccountCopy::KeepForAccount() {
  const std::string account = AccountNow();
  if (!HasAgreedWith(account)) return;  // The progress here isn't the account's yet.
  const bool hasCopyAll = IsBackupAgreed() && OwnsWhatWasAgreed() && MutedPlayers::AreIn(CloudData());
  KeptProgress::Keep(account, hasCopyAll ? Copy() : MakeCopy());
}

void AccountCopy::ForgetAgreement() {
  if (GameIAP::I) GameIAP::I->ForgetAccount();
  for (PaidGoods& paid : SavedProfile().paidGoods)
    if (paid.account == AccountNow()) paid.account.clear();
  Agreed().ForgetAccount();
  OnlineManager::I->SetDataChanged();
}

// ---- Which copy is newer: each device counts its uploads, and every copy holds these counts

// The counts in the copy on which both agreed last. There are none for an account to which the player has just changed.
const DeviceCounts& AccountCopy::KnownWrites() const {
  static const DeviceCounts none;
  return Agreed().AgreedAccount == AccountNow() ? SavedProfile().writes : none;
}

void AccountCopy::RememberWrites(const DeviceCounts& writes) {
  // The agreed copy may be an older one than this device has written before. Its next upload must not get a count that
  // another copy has already, so it counts under a new name.
  const std::string& writer = Agreed().WriterName;
  const bool isOlder = writes.Of(writer) < KnownWrites().Of(writer);
  if (isOlder) Agreed().WriterName.clear();
  SavedProfile().writes = writes;
  Agreed().AgreedAccount = AccountNow();
  OnlineManager::I->SetDataChanged();
  if (GameIAP::I) GameIAP::I->OnAgreed();
}

// The counts for the next upload.
DeviceCounts AccountCopy::NextWrites() {
  std::string& writer = Agreed().WriterName;
  if (writer.empty()) {
    constexpr size_t LENGTH = 12;
    const std::string unique = PlayerDevice::GetUDID() + std::to_string(DateTime::UnixNow());
    writer = Encoding::Sha256(unique).substr(0, LENGTH);
    OnlineManager::I->SetDataChanged();
  }
  DeviceCounts writes = KnownWrites();
  if (backupData) writes.Raise(CloudData().writes);
  writes.CountOne(writer);
  return writes;
}
