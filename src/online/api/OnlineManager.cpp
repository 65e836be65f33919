#include "online/api/OnlineManager.h"

#include "config/BoosterType.h"
#include "config/PriceConvertConfig.h"
#include "config/remote/RemoteGates.h"
#include "engine/core/DeviceInfo.h"
#include "engine/core/Text.h"
#include "engine/data/Preferences.h"
#include "framework/core/GSheetAsset.h"
#include "framework/core/SaveGameManager.h"
#include "framework/core/SavedRecords.h"
#include "liveops/DynamicEventManager.h"
#include "liveops/LiveOpsTrackingManager.h"
#include "menus/main/IconNotifyManager.h"
#include "online/accounts/AuthenManager.h"
#include "online/api/TeamManager.h"
#include "online/transport/OnlineConfig.h"
#include "online/transport/ServerStatusChecker.h"
#include "online/transport/TimeOnline.h"
#include "player/GameData.h"
#include "player/GameDataProfile.h"
#include "player/LevelUnlockData.h"
#include "shop/store/SubScriptionManager.h"
#include "social/chat/service/ChatManager.h"
#include "startup/GameManager.h"

FIELDS_OF(OnlineManager::OnlineDataSave, IsUpdateCountry, ProfileGame, ProfileHash, IsReplacingCopy, EventRanking,
          IsShowNotifyRanking, GiftRankings, GiftInbox, DeleteGiftIds, hasNewGiftInbox, CacheTeamid, DateJoinTeam, TeamToPay,
          BlockList, IsFirstTimeLoginSocial, LastTimeUpdatePriceConvert, CheatAddHour, SentBackup, AgreedBelongings, AgreedAccount,
          WriterName)
FIELDS_OF(OnlineManager, Data)
METHODS_OF(OnlineManager, CheatAddHour)

static constexpr const char* GET_COUNTRY_CODE_API = "/convert/ip";
static constexpr const char* GET_USER_API = "/api/user";
static constexpr const char* POST_USER_API = "/api/user/postUser";
static constexpr const char* PriceConvertKey = "ConvertPrice";

// ---- Requests and the cache

// Whoever has deleted his data must not bring it back there.
bool OnlineManager::CanRequestAPI() {
  return AuthenManager::IsAuthenedGuest() && ServerStatusChecker::IsServerActive() && !GameManager::IsDeleteAllSave;
}
bool OnlineManager::CanRequestSocialAPI() { return CanRequestAPI() && AuthenManager::I->IsAuthenedSocial(); }

std::string OnlineManager::GetGameURL(const std::string& api, const std::vector<std::string>& args) {
  return OnlineConfig::GetURL(eOnlineDomainKey::GAME_DOMAIN) + OnlineConfig::FillPath(api, args);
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
  static const std::vector<eOnlineCacheType> clearCacheList = {FindTeamInfo, GlobalRankCurrentPlayer, LocalRankPlayer,
                                                               RankCurrentTeam, MyTeamFullInfo};
  for (eOnlineCacheType type : types.empty() ? clearCacheList : types) cache.Remove(type);
}

void OnlineManager::Awake() {
  TimeOnline::SetCheatHour(0);  // until the record is read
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
  UpdatePriceConvert();
  UpdateCountry();
  SetDataChanged();
}

void OnlineManager::OnAllDataLoaded() {
  if (!IconNotifyManager::I) return;
  IconNotifyManager::I->RegisterSourceIconNotify(IconNotifyType::INBOX, [] { return I->Data.hasNewGiftInbox; });
  // A new contest is no news for who can't take part yet.
  IconNotifyManager::I->RegisterSourceIconNotify(IconNotifyType::RANKING, [] {
    return I->Data.IsShowNotifyRanking && GameData::I->MaxLevelPlayed() >= RemoteGates::Now().Unlock_Level_Event_Weekly_Contest - 1;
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
  PostProfile();  // teams ask for a league
  PostProfileBackup();
}

// Gifts belong to one player, and so does what the servers have told him.
void OnlineManager::SetUserId(const std::string& userid) {
  if (std::exchange(Data.ProfileGame.userid, userid) == userid) return;
  cache.Clear();
  SetHasNewGiftInbox(false);
  static_cast<OfPlayer&>(Data) = {};
}

void OnlineManager::SetCheatAddHour(float hours) {
  Change(Data.CheatAddHour, hours);
  TimeOnline::SetCheatHour(hours);
}

// With the level that has brought them, which is booked in the same frame.
Task<> OnlineManager::PostStarScore(int amount) {
  co_await NextFrame();
  bool posted = co_await PostScore(amount);
  if (posted) PostProfileBackup();
}

void OnlineManager::UpdateNewUserIdGuest(const std::string& userid) {
  bool isAnother = !IsUserIdEmpty() && !IsPlayer(userid);
  SetUserId(userid);
  if (AuthenManager::I->IsUserGuest()) SetProfileHash("");
  SetDataChanged();
  if (!isAnother) return;
  TeamManager::ForgetTeam();
  UpdateGiftData();
  LiveOpsTrackingManager::I->SendWhatWaits();
}

void OnlineManager::SetProfileHash(const std::string& hash) {
  Data.ProfileHash = hash;
  Data.IsReplacingCopy = false;
  Data.SentBackup.clear();
  if (hash.empty()) DropCloudData();  // he has signed out: what is known of the copy was his account's
  SetDataChanged();
}

const ProfileFullInfo& OnlineManager::ProfileGame() {
  if (!GameData::IsAllDataLoaded) return Data.ProfileGame;
  UpdateNameAvatar();
  UpdateGameplayValue();
  UpdateResourceValue();
  UpdateAttributeValue();
  UpdatePiggyBankValue();
  return Data.ProfileGame;
}

void OnlineManager::UpdateNameAvatar() {
  const GameDataProfile& profile = *GameDataProfile::I;
  Data.ProfileGame.username = profile.UserName();
  Data.ProfileGame.avatarId = profile.AvatarId();
  Data.ProfileGame.frameId = profile.FrameId();
}

void OnlineManager::UpdateGameplayValue() {
  ProfileFullInfo& profile = Data.ProfileGame;
  profile.totalStar = GameData::I->GetStar();
  profile.levelMax = GameData::I->MaxLevelPlayed();
  profile.totalBestScore = 0;
  size_t levels = size_t(std::max(profile.levelMax, 0));
  if (profile.levels.size() < levels) profile.levels.resize(levels);
  if (profile.bestScores.size() < levels) profile.bestScores.resize(levels);
  for (size_t i = 0; i < levels; i++) {
    profile.levels[i] = LevelUnlockData::I->GetStar(int(i));
    profile.bestScores[i] = LevelUnlockData::I->GetScore(int(i));
    profile.totalBestScore += profile.bestScores[i];
  }
  profile.levelEdition = LevelUnlockData::I->dataSave.edition;
}

void OnlineManager::UpdateResourceValue() {
  GameData& data = *GameData::I;
  Data.ProfileGame.resInt = {std::max(data.Coin(), 0)};
  for (BoosterType type : AllBoosters()) Data.ProfileGame.resInt.push_back(data.GetBoosterAmount(type));
}

void OnlineManager::UpdateAttributeValue() {
  std::vector<int>& values = Data.ProfileGame.attInt;
  values.resize(4);
  values[0] = GameData::I->LevelChest().Current;
  values[1] = GameData::I->StarChest().Current;
  if (!ChatManager::I) return;
  values[2] = ChatManager::I->LastAskHelpTime();
  values[3] = ChatManager::I->LastAskPackTime();
}

void OnlineManager::UpdatePiggyBankValue() {
  if (!DynamicEventManager::I) return;
  for (const BaseDynamicEvent* event : DynamicEventManager::I->GetListBaseEvent()) event->WriteProfile(Data.ProfileGame);
}

// ---- The profile on the server

Task<bool> OnlineManager::GetProfile() {
  std::string key = UWRManager::TokenAuthorized();
  std::optional<ProfileData> reply = co_await GetProfileWhenLogOutSocial();
  if (!reply || UWRManager::TokenAuthorized() != key) co_return false;  // else it tells of who he was
  UpdateNewUserIdGuest(reply->userData.userid);
  SetDataChanged();
  SaveGameManager::I->SaveAsync();  // the server has it, too
  co_return true;
}

Task<std::optional<ProfileData>> OnlineManager::GetProfileWhenLogOutSocial(bool ofNextGuest) {
  std::optional<ProfileData> reply;
  UWROptions options = UWROptions::Account();
  options.asNextGuest = ofNextGuest;
  if (CanRequestAPI()) reply = co_await Ask<ProfileData>("GET", GetGameURL(GET_USER_API), "", options);
  if (reply && !reply->IsSuccess()) reply.reset();
  co_return reply;
}

Task<bool> OnlineManager::PostProfile() {
  if (!CanRequestAPI()) co_return false;
  ClearOnlineDataCache();
  std::string body = Json::Write(ProfileBodyData(ProfileGame()));
  std::optional<ResponsePostUser> reply = co_await Ask<ResponsePostUser>("POST", GetGameURL(POST_USER_API), body);
  if (!reply) co_return false;
  if (reply->IsSuccess() && reply->data.notifyMark > 0) EventServerIconNotifyMark(reply->data.notifyMark);
  co_return reply->IsSuccess() || reply->IsServerNotReady();
}

// While a copy in hand is still to be settled, this is no news. If it has changed since, the answer to the player's choice tells.
void OnlineManager::OnHashNotMatch() {
  if (backupData && !IsBackupAgreed()) return;
  DropCloudData();
  EventOnConflictData();
}

// ---- Country

void OnlineManager::SetCountryCode(const std::string& code) {
  Data.ProfileGame.SetCountryCode(code);
  SetDataChanged();
}

void OnlineManager::ResetCountry() {
  Data.IsUpdateCountry = false;
  SetDataChanged();
}

int OnlineManager::GetUserTier() const {
  for (const char* country : {"us", "de", "uk", "ca", "au", "fr", "it", "kr", "jp", "tw", "hk"})
    if (GetCountryCode() == country) return 1;
  return 3;
}

// What the services can't tell, the device's language does, until the next start.
Task<> OnlineManager::UpdateCountry() {
  if (Data.IsUpdateCountry && HasCountryCode()) {
    TimeOnline::UpdateTimeZone(GetCountryCode());
    co_return;
  }
  if (GameManager::IsChina) {
    SetCountryCode("cn");
    Data.IsUpdateCountry = true;
    co_return;
  }
  TimeOnline::UpdateTimeZone("");
  co_await Until([] { return DeviceInfo::Online(); });

  UWRReply first = co_await UWRManager::I->Send(
      "GET", OnlineConfig::GetGlobalURL(eOnlineGlobalDomainKey::CONVERT_IP) + GET_COUNTRY_CODE_API);
  auto reply = ReadReply<CountryInfo>(first.text);
  if (reply && reply->IsSuccess() && !reply->countryCode.empty()) {
    SetCountryCode(Text::Lower(reply->countryCode));
    Data.IsUpdateCountry = true;
  }
  if (HasCountryCode()) co_return;

  UWRReply second = co_await UWRManager::I->Send("GET", OnlineConfig::GetGlobalURL(eOnlineGlobalDomainKey::CONVERT_IP_2));
  auto other = ReadReply<CountryInfo2>(second.text);
  if (other && other->IsSuccess() && !other->countryCode.empty()) {
    SetCountryCode(Text::Lower(other->countryCode));
    Data.IsUpdateCountry = true;
  } else {
    Data.ProfileGame.SetDefaultCountry();
    SetDataChanged();
  }
}

// ---- Rates of money

Task<> OnlineManager::UpdatePriceConvert() {
  int64_t age = std::abs(TimeLocal::Now() - Data.LastTimeUpdatePriceConvert);
  if (Data.LastTimeUpdatePriceConvert != -1 && age <= TimeOnline::allSecondsInADay) {
    ApplyPriceConvertFromSave();
    co_return;
  }
  UWRReply reply = co_await UWRManager::I->Send("GET", OnlineConfig::GetFolderURL(eOnlineFolderKey::CONVERT_PRICE));
  std::vector<PriceConvertData> rates;
  if (reply) Guarded("the table of prices", [&] { rates = GSheetAsset::ParseCSV<PriceConvertData>(reply.text, 0, 2); });
  std::erase_if(rates, [](const PriceConvertData& each) { return each.rate <= 0; });  // as of a web page in its place
  if (rates.empty()) {
    ApplyPriceConvertFromSave();
    co_return;
  }
  PriceConvertConfig::I->UpdateOnlineConfig(rates);
  Preferences::SetText(PriceConvertKey, Json::Write(rates));
  Data.LastTimeUpdatePriceConvert = TimeLocal::Now();
  SetDataChanged();
}

void OnlineManager::ApplyPriceConvertFromSave() {
  auto rates = ReadReply<std::vector<PriceConvertData>>(Preferences::GetText(PriceConvertKey));
  if (rates && !rates->empty()) PriceConvertConfig::I->UpdateOnlineConfig(*rates);
}
