#include "online/accounts/AuthenManager.h"

#include "config/GlobalTexts.h"
#include "framework/core/HandIn.h"
#include "framework/core/SaveGameManager.h"
#include "framework/core/SavedRecords.h"
#include "liveops/DynamicEventManager.h"
#include "liveops/DynamicLiveOpsManager.h"
#include "online/api/OnlineManager.h"
#include "online/api/TeamManager.h"
#include "online/transport/OnlineConfig.h"
#include "online/transport/ServerAccount.h"
#include "online/transport/ServerStatusChecker.h"
#include "player/GameDataProfile.h"

FIELDS_OF(AuthenManager::AuthenDataSave, Type, HasProfileGuest, ProfileGuest, TestType, TestId, ProfileFB, ProfileApple,
          ProfileGoogle, LastAccount, IsLossUntold)
FIELDS_OF(AuthenManager)  // its record holds secrets: nobody else may read it
METHODS_OF(AuthenManager, IsUserGuest)

using enum eUserAuthenType;

static constexpr const char* POST_REGISTER_TEST_API = "/user-test/register";

// "/user-guest/create".
static std::string AuthenURL(eUserAuthenType type, const std::string& api, const std::vector<std::string>& args = {}) {
  const char* kind = type == Guest ? "guest" : type == Facebook ? "fb" : type == Apple ? "app" : "gg";
  return OnlineConfig::GetURL(eOnlineDomainKey::AUTHEN_DOMAIN) + "/user-" + kind + OnlineConfig::FillPath(api, args);
}

static const HandIn whoAsks = [] {
  ServerAccount::UserId = [] { return OnlineManager::I ? OnlineManager::I->UserId() : ""; };
  ServerAccount::Key = [] { return AuthenManager::GameAccessToken.Get(Guest); };
  ServerAccount::NextGuestKey = [] { return AuthenManager::NextGuestKey; };
  ServerAccount::DataHash = [](bool writesCopy) { return OnlineManager::I ? OnlineManager::I->HashToTell(writesCopy) : ""; };
  ServerAccount::IsBetaTester = [] { return AuthenManager::I && AuthenManager::I->GetUserTestType() == eUserTestType::Beta; };
  ServerAccount::RenewKey = [] { AuthenManager::I->RestartAuthentication(); };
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

void AuthenManager::NoteAccountName(const std::string& name) {
  if (!name.empty()) Data.LastAccount = name;
}

// ---- Logging in

// Only one login runs at a time, however often it is asked for.
void AuthenManager::StartAuthentication() {
  crLogin.Stop();
  crPostAuthenSocial.Stop();
  crLogin = StartRoutine(CRLogin());
  if (Data.HasProfileGuest && !IsUserGuest()) crPostAuthenSocial = StartRoutine(CRAuthenSocial());
}

void AuthenManager::RestartAuthentication() {
  GameAccessToken.Clear();
  StartAuthentication();
  DynamicEventManager::I->RestartDynamicEvent();
  DynamicLiveOpsManager::I->RestartDynamicLiveOps();
}

Routine AuthenManager::CRLogin() {
  if (Data.HasProfileGuest) {
    co_await CRPostAuthen(Guest, Data.TestType);
    if (!IsAuthenedGuest()) co_await CRPostAuthen(Guest, eUserTestType::None);
    if (Data.TestType != eUserTestType::None) HasAuthenUserTest = true;
  }
  if (!Data.HasProfileGuest) co_await CRCreateGuest();
  co_await OnlineManager::I->GetProfile();
  co_await CRUpdateOnlineData();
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
      GameAccessToken[Guest] = reply->data.accessToken;
      Save();
    } else {
      co_await RealSeconds(AUTHEN_WAIT_TIME);
    }
  }
}

// Goes on until there is a key, or the server has refused for good.
Routine AuthenManager::CRPostAuthen(eUserAuthenType type, eUserTestType userTestType) {
  bool isTester = userTestType != eUserTestType::None;
  std::string url = AuthenURL(type, isTester ? "/authenticate/test" : "/authenticate");
  int countAuthenGetNonce = 0;
  while (true) {
    const ProfileAuthenUserInfo account = Account(type);
    std::string body = isTester ? Json::Write(account.GetAuthenBodyTest(userTestType, Data.TestId))
                                : Json::Write(account.GetAuthenBody());
    std::optional<ProfileAuthenData> reply = co_await Ask<ProfileAuthenData>("POST", url, body);
    if (Account(type).id != account.id) co_return;  // he has become somebody else, who has his own key
    if (reply && reply->IsSuccess()) {
      Account(type).nonce = reply->data.user.nonce;
      NoteAccountName(reply->data.user.name);
      GameAccessToken[type] = reply->data.accessToken;
      Save();
      co_return;
    }
    if (reply && isTester && reply->IsNotApprove()) co_return;
    if (reply && reply->IsNotExist()) {
      if (isTester) {
        ApplyUserTestInfo(eUserTestType::None, "");
      } else if (type != Guest) {
        LoseAccount(type);
      } else {  // the server has lost him: he gets a new account
        if (IsUserGuest()) OnlineManager::I->ForgetAgreement();
        Data.HasProfileGuest = false;
      }
      co_return;
    }
    if (countAuthenGetNonce > AUTHEN_COUNT_NONCE) co_return;
    bool fresh = false;
    if (reply && reply->IsInvalidParam()) fresh = co_await GetNonce(type);
    if (fresh) countAuthenGetNonce++;
    // Another device of the account has used up the old one: that is no reason to keep him waiting.
    if (!fresh || countAuthenGetNonce > 1) co_await RealSeconds(AUTHEN_WAIT_TIME);
  }
}

Task<bool> AuthenManager::GetNonce(eUserAuthenType type) {
  std::string id = Account(type).id;
  std::vector<std::string> values = {id};
  std::optional<NonceData> reply = co_await Ask<NonceData>("GET", AuthenURL(type, "/nonce?id={0}", values));
  if (!reply || !reply->IsSuccess() || Account(type).id != id) co_return false;
  Account(type).nonce = reply->nonce;
  SetDataChanged();
  co_return true;
}

// An account that can't be logged in holds up nothing but its cloud copy.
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
  if (!hasUpdated) return;  // the login will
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
  std::string id = GlobalTexts::GetUDID();
  if (id.empty()) co_return false;
  UWROptions options = UWROptions::Account();
  std::string body = Json::Write(RegisterTestData{id});
  UWRReply answer = co_await UWRManager::I->Send(
      "POST", OnlineConfig::GetURL(eOnlineDomainKey::AUTHEN_DOMAIN) + POST_REGISTER_TEST_API, body, options);
  auto reply = ReadReply<ServerResponseData>(answer.text);
  if (reply) reply->CheckServerStatus();
  if (!reply || (!reply->IsSuccess() && !reply->IsAlreadyExist())) co_return false;
  ApplyUserTestInfo(eUserTestType::Beta, id);
  co_return true;
}
