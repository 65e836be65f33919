// AuthenManager.cpp: the record of the accounts, and the login at each start.
#include "online/accounts/AuthenManager.h"

#include "config/players/PlayerDevice.h"
#include "engine/core/DeviceInfo.h"
#include "framework/core/HandIn.h"
#include "framework/core/SaveGameManager.h"
#include "framework/core/SavedRecords.h"
#include "liveops/calendar/DynamicEventManager.h"
#include "liveops/rules/DynamicLiveOpsManager.h"
#include "online/api/OnlineManager.h"
#include "online/api/TeamManager.h"
#include "player/GameDataProfile.h"
#include "sales/GameIAP.h"
#include "services/server/OnlineConfig.h"
#include "services/server/ServerAccount.h"
#include "services/server/ServerStatusChecker.h"

FIELDS_OF(AuthenManager::AuthenDataSave, Type, HasProfileGuest, ProfileGuest, OtherGuests, TestType, TestId, ProfileFB,
          ProfileApple, ProfileGoogle, LastAccount, IsLossUntold)
FIELDS_OF(AuthenManager)  // Its record is no field, since it holds secrets that nobody else may read.
METHODS_OF(AuthenManager, IsUserGuest)

using enum eUserAuthenType;

static constexpr const char* POST_REGISTER_TEST_API = "/user-test/register";
static constexpr const char* SIGNED_OUT = "signed out";  // The server's message when this device's key has ended.

static std::string PathOf(eUserAuthenType type) {
  switch (type) {
    case Guest: return "/user-guest";
    case Facebook: return "/user-fb";
    case Apple: return "/user-app";
    default: return "/user-gg";
  }
}

// AuthenURL(Guest, "/create") ends with "/user-guest/create".
static std::string AuthenURL(eUserAuthenType type, const std::string& api, const std::vector<std::string>& args = {}) {
  return OnlineConfig::GetURL(eOnlineDomainKey::AUTHEN_DOMAIN) + PathOf(type) + OnlineConfig::FillPath(api, args);
}

// All requests to the servers ask these functions in whose name they are made.
static const HandIn whoAsks = [] {
  ServerAccount::UserId = [] { return OnlineManager::I ? OnlineManager::I->UserId() : ""; };
  ServerAccount::Token = [] { return AuthenManager::GameAccessToken(Guest); };
  ServerAccount::TokenInLogin = [] { return AuthenManager::TokenInLogin(); };
  ServerAccount::DataHash = [](bool writesCopy) { return OnlineManager::I ? OnlineManager::I->Data.HashToTell(writesCopy) : ""; };
  ServerAccount::IsBetaTester = [] { return AuthenManager::I && AuthenManager::I->GetUserTestType() == eUserTestType::Beta; };
  ServerAccount::LogInAnew = [] { AuthenManager::I->RestartAuthentication(); };
};

// ---- The record

void AuthenManager::RegisterSaveData() { SavedRecords::RegisterDeviceData("AuthenDataSave", this); }
std::string AuthenManager::GetData() { return Json::Write(Data); }
void AuthenManager::SetData(const std::string& data) {
  Data = Json::ReadNew<AuthenDataSave>(data);
  if (Data.IsLossUntold) TellLoss();
  StartAuthentication();
  SetDataChanged();
}
void AuthenManager::Save() {
  SetDataChanged();
  SaveGameManager::I->SaveAsync();
}

const ProfileAuthenUserInfo& AuthenManager::Account(eUserAuthenType type) const {
  switch (type) {
    case Guest: return Data.ProfileGuest;
    case Facebook: return Data.ProfileFB;
    case Apple: return Data.ProfileApple;
    default: return Data.ProfileGoogle;
  }
}

void AuthenManager::SetUserType(eUserAuthenType type) {
  if (Data.Type == type) return;
  Data.Type = type;
  SetDataChanged();
  EventOnUserTypeChanged(type);
}

// Guests have no name, so the last one stays.
void AuthenManager::NoteAccountName(const std::string& name) {
  if (!name.empty()) Data.LastAccount = name;
}

// ---- Logging in

void AuthenManager::SetShutOut(bool is) {
  const bool isNow = is && DeviceInfo::Online();
  if (isNow == isShutOut) return;
  isShutOut = isNow;
  EventOnShutOutChanged();
}

// A new login takes the place of one that runs already.
void AuthenManager::StartAuthentication() {
  crLogin.Stop();
  crCompare.Stop();
  ClearGameAccessTokens();
  tokenInLogin.clear();
  crLogin = StartRoutine(CRLogin());
}

void AuthenManager::RestartAuthentication() {
  StartAuthentication();
  DynamicEventManager::I->RestartDynamicEvent();
  DynamicLiveOpsManager::I->RestartDynamicLiveOps();
}

// The guest comes first, then the account, which shows the guest's token. So the server knows that both are this game. Other
// requests get the guest's token only when both have been answered: until then the server would take the player for the guest.
Routine AuthenManager::CRLogin() {
  while (tokenInLogin.empty()) co_await CRLoginGuest();
  if (Data.Type == Apple) co_await LoseAccount();  // This edition of the game can't confirm such an account.
  if (!IsUserGuest()) co_await CRPostAuthen(Data.Type, eUserTestType::None);
  SetGameAccessToken(Guest, tokenInLogin);
  SetShutOut(false);
  if (IsAuthenedSocial()) crCompare = StartRoutine(CRCompare(0));
  co_await OnlineManager::I->GetProfile();
  co_await CRUpdateOnlineData();
}

Routine AuthenManager::CRLoginGuest() {
  const std::vector<ProfileAuthenUserInfo> others = Data.OtherGuests;
  if (Data.HasProfileGuest) co_await CRPostAuthen(Guest, Data.TestType);
  const bool isTesterRefused = Data.HasProfileGuest && tokenInLogin.empty();  // Then the player plays as everybody does.
  if (isTesterRefused) co_await CRPostAuthen(Guest, eUserTestType::None);
  if (Data.HasProfileGuest && Data.TestType != eUserTestType::None) hasAuthenUserTest = true;
  // Perhaps this is the server of another user of the computer, at which this device has been another guest before.
  for (const ProfileAuthenUserInfo& guest : others) {
    if (Data.HasProfileGuest) co_return;
    std::erase_if(Data.OtherGuests, [&](const ProfileAuthenUserInfo& each) { return each.id == guest.id; });
    Data.ProfileGuest = guest;
    Data.HasProfileGuest = true;
    co_await CRPostAuthen(Guest, eUserTestType::None);
  }
  if (!Data.HasProfileGuest) co_await CRCreateGuest();
}

Task<std::optional<ProfileAuthenData>> AuthenManager::PostCreateGuest() {
  std::optional<ProfileAuthenData> reply = co_await Ask<ProfileAuthenData>("POST", AuthenURL(Guest, "/create"));
  if (reply && (!reply->IsSuccess() || !reply->data.user.IsProfileValid())) reply.reset();
  co_return reply;
}

Routine AuthenManager::CRCreateGuest() {
  while (!Data.HasProfileGuest) {
    std::optional<ProfileAuthenData> reply = co_await PostCreateGuest();
    if (reply) {
      Data.HasProfileGuest = true;
      Data.ProfileGuest = reply->data.user;
      tokenInLogin = reply->data.accessToken;
      Save();
    } else {
      co_await RealSeconds(AUTHEN_WAIT_TIME);
    }
  }
}

// Logs an account in. Goes on until the server has given a token, or has refused for good.
Routine AuthenManager::CRPostAuthen(eUserAuthenType type, eUserTestType userTestType) {
  int freshNonces = 0;
  bool isFirstTry = true;
  while (true) {
    const eLogin login = co_await TryLogin(type, userTestType);
    if (login == eLogin::Over) co_return;
    const bool isGivingUp = freshNonces > AUTHEN_COUNT_NONCE;
    // So many fresh nonces don't get used up one after the other: the server has forgotten this device's key, as after its
    // administrator has brought an older copy of the database back.
    const bool isKeyUnknown = isGivingUp && login == eLogin::NonceUsedUp && type != Guest;
    if (isKeyUnknown) co_await LoseAccount();
    if (isGivingUp) co_return;

    // The server gives a new nonce with each login. If another device has logged in to the account since, this one's is used
    // up. Then the player needn't wait before the next try.
    const bool mayTryAtOnce = isFirstTry && login == eLogin::NonceUsedUp;
    isFirstTry = false;
    if (!mayTryAtOnce) co_await RealSeconds(AUTHEN_WAIT_TIME);
    if (login != eLogin::NonceUsedUp) continue;
    // It is used right after it has come: where a whole class shares an account, others log in all the time.
    const bool hasFreshNonce = co_await GetNonce(type);
    if (hasFreshNonce) freshNonces++;
  }
}

Task<AuthenManager::eLogin> AuthenManager::TryLogin(eUserAuthenType type, eUserTestType userTestType) {
  const bool isTester = userTestType != eUserTestType::None;
  const ProfileAuthenUserInfo account = Account(type);
  std::string url = AuthenURL(type, isTester ? "/authenticate/test" : "/authenticate");
  std::string body = isTester ? Json::Write(account.GetAuthenBodyTest(userTestType, Data.TestId))
                              : Json::Write(account.GetAuthenBody());
  const UWROptions options{.useCustomHeader = type != Guest, .isLogin = type != Guest};
  std::optional<ProfileAuthenData> reply = co_await Ask<ProfileAuthenData>("POST", url, body, options);
  const bool isOtherAccount = Account(type).id != account.id;
  if (isOtherAccount) co_return eLogin::Over;  // The player has changed the account, and the new one has its own login.
  if (!reply) co_return eLogin::Failed;
  const bool isRefusedTester = isTester && reply->IsNotApprove();
  const bool isSignedOut = type != Guest && reply->IsNotExist() && reply->message == SIGNED_OUT;
  if (reply->IsSuccess()) TakeLogin(type, reply->data);
  else if (isSignedOut) co_await LoseAccount();
  else if (reply->IsNotExist()) co_await OnAccountUnknown(type, isTester);
  else if (!isRefusedTester) co_return reply->IsInvalidParam() ? eLogin::NonceUsedUp : eLogin::Failed;
  co_return eLogin::Over;
}

void AuthenManager::TakeLogin(eUserAuthenType type, const ProfileAuthenInfo& login) {
  ProfileAuthenUserInfo& account = Account(type);
  account.nonce = login.user.nonce;
  const bool isKeyNew = !login.user.token.empty();  // The device has shared its key with others, and now has one of its own.
  if (isKeyNew) account.token = login.user.token;
  NoteAccountName(login.user.name);
  if (type == Guest) tokenInLogin = login.accessToken;
  else SetGameAccessToken(type, login.accessToken);
  Save();
}

// The server doesn't know this tester, account or guest any more.
Task<> AuthenManager::OnAccountUnknown(eUserAuthenType type, bool isTester) {
  constexpr size_t MOST_GUESTS = 10;
  if (isTester) {
    ApplyUserTestInfo(eUserTestType::None, "");
    co_return;
  }
  if (type != Guest) {
    GameIAP::I->ForgetAccount();
    co_await LoseAccount();
    co_return;
  }
  Data.OtherGuests.push_back(Data.ProfileGuest);
  if (Data.OtherGuests.size() > MOST_GUESTS) Data.OtherGuests.erase(Data.OtherGuests.begin());
  Data.HasProfileGuest = false;  // CRLoginGuest tries the others, or makes a new one.
}

Task<bool> AuthenManager::GetNonce(eUserAuthenType type) {
  const std::string id = Account(type).id;
  std::vector<std::string> values = {id};
  std::optional<NonceData> reply = co_await Ask<NonceData>("GET", AuthenURL(type, "/nonce?id={0}", values));
  if (!reply || !reply->IsSuccess() || Account(type).id != id) co_return false;
  Account(type).nonce = reply->nonce;
  SetDataChanged();
  co_return true;
}

// Waits until the player is logged in and known, then asks for all that the servers have. An account that can't be logged in
// delays that only as long as its login is tried.
Routine AuthenManager::CRUpdateOnlineData() {
  co_await Until([] { return IsAuthenedGuest(); });
  co_await Until([this] { return !IsSocialPending(); });
  while (OnlineManager::I->IsUserIdEmpty()) {
    co_await RealSeconds(AUTHEN_WAIT_TIME);
    co_await OnlineManager::I->GetProfile();
  }
  co_await Until([] { return OnlineManager::I->HasCountryCode() && GameDataProfile::IsAllDataLoaded(); });
  hasUpdated = true;
  UpdateOnlineData();
}

void AuthenManager::UpdateOnlineData() {
  if (!hasUpdated) return;
  OnlineManager::I->ClearOnlineDataCache();
  OnlineManager::I->PostProfile();
  OnlineManager::I->UpdateGiftData();
  OnlineManager::I->UpdateEventRanking();
  TeamManager::UpdateMyTeamInfo();
  DynamicEventManager::I->UpdateDynamicEvent();
  ServerStatusChecker::OnCheckUpdate();
}

// ---- Testers

void AuthenManager::ApplyUserTestInfo(eUserTestType testType, const std::string& testId) {
  Data.TestType = testType;
  Data.TestId = testId;
  SetDataChanged();
}

Task<bool> AuthenManager::PostRegisterTest() {
  std::string id = PlayerDevice::GetUDID();
  if (id.empty()) co_return false;
  std::string url = OnlineConfig::GetURL(eOnlineDomainKey::AUTHEN_DOMAIN) + POST_REGISTER_TEST_API;
  std::string body = Json::Write(RegisterTestData{id});
  std::optional<ServerResponseData> reply = co_await Ask<ServerResponseData>("POST", url, body, UWROptions::Account());
  if (!reply || (!reply->IsSuccess() && !reply->IsAlreadyExist())) co_return false;
  ApplyUserTestInfo(eUserTestType::Beta, id);
  co_return true;
}
