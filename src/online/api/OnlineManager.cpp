// OnlineManager.cpp: the record, requests and kept replies, and the player's profile on the server.
#include "online/api/OnlineManager.h"

#include "config/remote/RemoteGates.h"
#include "engine/core/Log.h"
#include "framework/core/SaveGameManager.h"
#include "framework/core/SavedRecords.h"
#include "liveops/rules/DynamicLiveOpsManager.h"
#include "liveops/rules/LiveOpsTrackingManager.h"
#include "menus/home/IconNotifyManager.h"
#include "online/accounts/AccountCopy.h"
#include "online/accounts/AuthenManager.h"
#include "online/api/ClaimedGifts.h"
#include "online/api/ExchangeRates.h"
#include "online/api/GiftBox.h"
#include "online/api/ProfileFields.h"
#include "online/api/TeamManager.h"
#include "player/GameData.h"
#include "player/GameDataProfile.h"
#include "services/server/OnlineConfig.h"
#include "services/server/ServerStatusChecker.h"
#include "services/server/TimeOnline.h"
#include "services/store/SubScriptionManager.h"
#include "startup/GameManager.h"

FIELDS_OF(OnlineManager::OnlineDataSave, IsUpdateCountry, ProfileGame, ProfileHash, IsReplacingCopy, EventRanking,
          IsShowNotifyRanking, GiftRankings, GiftInbox, DeleteGiftIds, hasNewGiftInbox, CacheTeamid, DateJoinTeam, TeamToPay,
          BlockList, IsFirstTimeLoginSocial, LastTimeUpdatePriceConvert, CheatAddHour, SentBackup, AgreedBelongings, AgreedStars,
          AgreedAccount, WriterName)
FIELDS_OF(OnlineManager, Data)
METHODS_OF(OnlineManager, CheatAddHour)

static constexpr const char* GET_USER_API = "/api/user";
static constexpr const char* POST_USER_API = "/api/user/postUser";

// ---- Requests and kept replies

bool OnlineManager::CanRequestAPI() {
  // A player who has deleted all data must not bring it back to the server with the next request.
  const bool isDeleted = GameManager::IsDeleteAllSave;
  return AuthenManager::IsAuthenedGuest() && ServerStatusChecker::IsServerActive() && !isDeleted;
}
bool OnlineManager::CanRequestSocialAPI() { return CanRequestAPI() && AuthenManager::I->IsAuthenedSocial(); }

std::string OnlineManager::GetGameURL(const std::string& api, const std::vector<std::string>& args) {
  return OnlineConfig::GetURL(eOnlineDomainKey::GAME_DOMAIN) + OnlineConfig::FillPath(api, args);
}
std::nullopt_t OnlineManager::NoReply(const std::string& url, const char* reason) {
  Log::Info(url.substr(0, url.find('?')) + ": " + reason);
  return std::nullopt;
}
void OnlineManager::StopConnectServer() {
  if (UWRManager::IsInstanceValid()) UWRManager::I->StopAllUWR();
}

bool OnlineManager::HasOnlineDataCache(eOnlineCacheType type) const {
  const CachedReply* reply = cache.Find(type);
  return reply && Clock::SinceStart() <= reply->until;
}

void OnlineManager::ClearOnlineDataCache(const std::vector<eOnlineCacheType>& types) {
  using enum eOnlineCacheType;
  static const std::vector<eOnlineCacheType> CHANGED_BY_PLAYER = {FindTeamInfo, GlobalRankCurrentPlayer, LocalRankPlayer,
                                                                  RankCurrentTeam, MyTeamFullInfo};
  for (eOnlineCacheType type : types.empty() ? CHANGED_BY_PLAYER : types) cache.Remove(type);
}

void OnlineManager::Awake() {
  TimeOnline::SetCheatHour(0);  // SetData sets the hours of the record later.
  GameData::OnStarsEarned.Add(this, &OnlineManager::PostStarScore);
  GameData::OnSaveUpdated.Add(this, &OnlineManager::ResetCountry);
  SubScriptionManager::OnCharged.Add(this, &OnlineManager::PostProfileBackup);
}

// ---- The record

void OnlineManager::RegisterSaveData() { SavedRecords::RegisterDeviceData("OnlineDataSave", this); }
std::string OnlineManager::GetData() { return Json::Write(Data); }

void OnlineManager::SetData(const std::string& data) {
  Data = Json::ReadNew<OnlineDataSave>(data);
  TimeOnline::SetCheatHour(Data.CheatAddHour);
  ExchangeRates::UpdatePriceConvert();
  UpdateCountry();
  SetDataChanged();
}

void OnlineManager::OnAllDataLoaded() {
  if (!IconNotifyManager::I) return;
  IconNotifyManager::I->RegisterSourceIconNotify(IconNotifyType::INBOX, [] { return I->Data.hasNewGiftInbox; });
  IconNotifyManager::I->RegisterSourceIconNotify(IconNotifyType::RANKING, [] {
    const int levelBefore = RemoteGates::Now().Unlock_Level_Event_Weekly_Contest - 1;
    const bool canTakePart = GameData::I->MaxLevelPlayed() >= levelBefore;
    return I->Data.IsShowNotifyRanking && canTakePart;
  });
  IconNotifyManager::I->VerifyActiveIcon(IconNotifyType::INBOX);
  IconNotifyManager::I->VerifyActiveIcon(IconNotifyType::RANKING);
}

void OnlineManager::Save() {
  SetDataChanged();
  SaveGameManager::I->SaveAsync();
}

// ---- The profile, as the game knows it

void OnlineManager::UpdateLeague(int league) {
  Change(Data.ProfileGame.league, league);
  Save();
  PostProfile();  // Some teams accept only players of a certain league, so the server must know it.
  PostProfileBackup();
}

void OnlineManager::SetUserId(const std::string& userid) {
  if (IsPlayer(userid)) return;
  Data.ProfileGame.userid = userid;
  // All that the server has told so far was for the previous player.
  cache.Clear();
  SetHasNewGiftInbox(false);
  OfPlayer& told = Data;
  told = {};
}

void OnlineManager::SetCheatAddHour(float hours) {
  Change(Data.CheatAddHour, hours);
  TimeOnline::SetCheatHour(hours);
}

// Until the server knows of a won level, teams that ask for it refuse the player. So a report that has failed is repeated,
// unless a newer one follows, which tells of all levels.
Task<> OnlineManager::PostStarScore(int amount) {
  constexpr double FIRST_PAUSE = 10, LONGEST_PAUSE = 600;  // seconds
  const int report = ++starReports;
  co_await NextFrame();  // The level that brought these stars is booked later in this frame, and belongs to the score.
  bool isPosted = co_await PostScore(amount);
  for (double pause = FIRST_PAUSE; !isPosted; pause = std::min(2 * pause, LONGEST_PAUSE)) {
    co_await RealSeconds(pause);
    if (report != starReports) co_return;
    isPosted = co_await PostScore(amount);
  }
  PostProfileBackup();
}

void OnlineManager::UpdateNewUserIdGuest(const std::string& userid) {
  const bool isOtherPlayer = !IsUserIdEmpty() && !IsPlayer(userid);
  SetUserId(userid);
  if (AuthenManager::I->IsUserGuest()) AccountCopy::I->DropCopy();  // A guest has no copy of the progress on the server.
  SetDataChanged();
  if (!isOtherPlayer) return;
  TeamManager::ForgetTeam();
  UpdateGiftData();
  LiveOpsTrackingManager::I->SendWhatWaits();
}

const ProfileFullInfo& OnlineManager::ProfileGame() {
  if (!GameData::IsAllDataLoaded) return Data.ProfileGame;
  ProfileFields::Update(Data.ProfileGame);
  return Data.ProfileGame;
}

// ---- The profile on the server

Task<bool> OnlineManager::GetProfile() {
  const std::string key = UWRManager::TokenAuthorized();
  std::optional<ProfileData> reply = co_await Fetch<ProfileData>(GetGameURL(GET_USER_API));
  const bool isAboutPreviousLogin = UWRManager::TokenAuthorized() != key;
  if (!reply || isAboutPreviousLogin) co_return false;
  UpdateNewUserIdGuest(reply->userData.userid);
  Save();
  co_return true;
}

// If somebody else has had the player's name for longer, others see it with a number behind it. The player sees that, too, but
// the chosen name stays, and is sent again each time: one day it may be free.
static void ShowNameAsOthersSeeIt(const std::string& sent, const std::string& seen) {
  GameDataProfile& player = *GameDataProfile::I;
  const bool isRenamed = player.UserName() != sent;  // while the server answered
  if (seen.empty() || seen == player.SeenName() || isRenamed) return;
  player.SetSeenName(seen == sent ? "" : seen);
  OnlineManager::EventOnChangePlayerInfo();
}

Task<bool> OnlineManager::PostProfile() {
  if (!CanRequestAPI()) co_return false;
  ClearOnlineDataCache();
  const std::string name = GameDataProfile::I->UserName();
  std::string body = Json::Write(ProfileBodyData(ProfileGame()));
  std::optional<ResponsePostUser> reply = co_await Ask<ResponsePostUser>("POST", GetGameURL(POST_USER_API), body);
  if (!reply) co_return false;
  if (reply->IsSuccess()) ShowNameAsOthersSeeIt(name, reply->data.username);
  if (reply->IsSuccess() && reply->data.notifyMark > 0) EventServerIconNotifyMark(reply->data.notifyMark);
  co_return reply->IsSuccess() || reply->IsServerNotReady();
}

// ---- Gifts

Task<bool> OnlineManager::UpdateGiftData() { return GiftBox::I->Refresh(); }
Task<bool> OnlineManager::TryUpdateGiftDataWithTimeConstraint() { return GiftBox::I->RefreshIfOld(); }
bool OnlineManager::AddToDeleteGift(const std::string& giftId) { return GiftBox::I->Take(giftId).has_value(); }
void OnlineManager::AddToDeleteGiftTeamChest(const std::string& giftId) { ClaimedGifts::I->Add(giftId); }
Task<bool> OnlineManager::CheckDeleteGiftServer() { return ClaimedGifts::I->TellServer(); }
void OnlineManager::SetHasNewGiftInbox(bool has) { GiftBox::I->SetHasNewMail(has); }
Task<bool> OnlineManager::PostCheatUpgradeVersion() { return GiftBox::I->AskForUpdateGift(); }

// ---- The account's copy of the progress

void OnlineManager::OnHashNotMatch() { AccountCopy::I->OnHashNotMatch(); }
Task<eBackup> OnlineManager::GetProfileBackup() { return AccountCopy::I->GetProfileBackup(); }
Task<eBackup> OnlineManager::PostProfileBackup() { return AccountCopy::I->PostProfileBackup(); }
Task<bool> OnlineManager::PostResolveRestore() { return AccountCopy::I->PostResolveRestore(); }
Task<bool> OnlineManager::DeleteProfileBackup() { return AccountCopy::I->DeleteProfileBackup(); }
const ProfileFullInfo& OnlineManager::CloudData() const { return AccountCopy::I->CloudData(); }

// A copy of this version of the game has replaced the player's records already (ChosenProgress::PutInPlace). A copy of a game
// from before 25 December 2026 has no records, only the fields here. And the players' support changes fields. So each field
// that differs is taken over.
void OnlineManager::OverrideCloudToGameData(const ProfileFullInfos& chosen) {
  assert(GameData::IsAllDataLoaded && "the copy is compared with the records");
  const ProfileFullInfo& cloud = chosen.userData;
  const ProfileFullInfo device = ProfileGame();

  SetUserId(cloud.userid);  // If the copy names no player, the id is unknown until the login tells it.
  // The player may have claimed these gifts on the other device. The next look at the server tells what is left.
  Data.GiftRankings.clear();
  Data.GiftInbox.clear();
  Data.ProfileGame.league = cloud.league;
  Data.ProfileGame.paidGoods = cloud.paidGoods;
  Data.ProfileGame.paidBefore = cloud.paidBefore;
  if (cloud.countryCode.empty()) Data.ProfileGame.SetDefaultCountry();
  else Data.ProfileGame.SetCountryCode(cloud.countryCode);
  TimeOnline::BeginStopwatch(cloud.countryCode);

  ProfileFields::Override(cloud, device);
  if (chosen.userStats.firstPlayTime > 0) DynamicLiveOpsManager::I->SetStatData(chosen.userStats);
  SubScriptionManager::I->OverrideSubInfoBackUp(chosen.userStats.subPayInfo);
  AccountCopy::I->OnTakenOver(chosen);
}
