#include "online/accounts/AuthenManager.h"

#include "framework/ui/BaseMenu.h"
#include "framework/ui/CanvasManager.h"
#include "liveops/LiveOpsTrackingManager.h"
#include "menus/main/MainMenu.h"
#include "menus/main/MessageMenu.h"
#include "menus/popups/LoadingMenu.h"
#include "menus/popups/ServerMaintainPopup.h"
#include "online/accounts/ChosenProgress.h"
#include "online/accounts/DataConflict.h"
#include "online/accounts/ServerWait.h"
#include "online/accounts/SignInSheet.h"
#include "online/api/OnlineManager.h"
#include "online/transport/OnlineConfig.h"
#include "online/transport/ServerStatusChecker.h"
#include "player/GameData.h"
#include "player/GameDataProfile.h"
#include "startup/GameManager.h"

using enum eUserAuthenType;

static constexpr double DELAY_GG_SIGNIN_FAILED = 0.1;
static constexpr const char* POST_CREATE_GOOGLE_API = "/user-gg/create";

// ---- Signing in

Task<> AuthenManager::LoginGoogle() {
  GameManager::PauseAds = true;
  auto sheet = std::make_optional<ServerWait>();
  std::string idToken = co_await SignInSheet::Ask(Data.LastAccount);
  ServerWait wait(ServerWait::MayLeave);
  sheet.reset();
  if (idToken.empty()) {
    co_await RealSeconds(DELAY_GG_SIGNIN_FAILED);
    MessageMenu::Show(eMessageText::ErrorAPI);
    co_return;
  }
  googleIdToken = idToken;
  co_await LiveOpsTrackingManager::I->SendBeforeLeaving();
  bool linked = co_await CreateSocial(Google, idToken);
  OnlineManager::eBackup backup = OnlineManager::eBackup::Failed;
  if (linked) backup = co_await OnlineManager::I->GetProfileBackup();
  if (wait.IsLeft() || backup == OnlineManager::eBackup::Conflict) co_return;
  if (linked) MessageMenu::Show(eMessageText::Connected);
  else co_await ShowFailure();
}

// Only the newest sign-in counts. An account that could not be linked leaves no trace.
Task<bool> AuthenManager::CreateSocial(eUserAuthenType type, std::string idToken) {
  std::string url = OnlineConfig::GetURL(eOnlineDomainKey::AUTHEN_DOMAIN) + POST_CREATE_GOOGLE_API;
  std::string body = Json::Write(GoogleAccessTokenData{idToken});
  std::optional<ProfileAuthenData> reply = co_await Ask<ProfileAuthenData>("POST", url, body);
  if (idToken != googleIdToken) co_return false;
  bool isLinked = reply && reply->IsSuccess() && reply->data.user.IsProfileValid();
  if (!isLinked || reply->data.user.id != GetSocialId()) {
    if (!IsUserGuest()) OnlineManager::I->ForgetAgreement();  // a slip in the name: he doesn't know what lies there
    LogoutSocial(type);
  }
  if (!isLinked) co_return false;
  Account(type) = reply->data.user;
  NoteAccountName(reply->data.user.name);
  GameAccessToken[type] = reply->data.accessToken;
  SetUserType(type);
  Save();
  co_return true;
}

Task<> AuthenManager::ShowFailure() {
  if (!ServerStatusChecker::IsServerActive()) co_await Until([] { return !ServerStatusChecker::IsChecking; });
  if (ServerStatusChecker::IsServerMaintain()) ServerMaintainPopup::Show();
  else MessageMenu::Show(eMessageText::ErrorAPI);
}

// At every start. A cloud copy that tells another story raises its conflict.
Routine AuthenManager::CRAuthenSocial() {
  if (Data.Type == Apple) LoseAccount(Apple);  // nothing here can confirm such an account
  if (IsUserGuest()) co_return;
  co_await CRPostAuthen(Data.Type, eUserTestType::None);
  co_await Until([] { return IsAuthenedGuest(); });
  if (!IsAuthenedSocial()) co_return;
  co_await Until([] { return GameData::IsAllDataLoaded; });
  co_await CRCompare(0);
}

void AuthenManager::CompareLater() {
  if (!IsAuthenedSocial() || crPostAuthenSocial.Running()) return;  // the login does so
  crPostAuthenSocial = StartRoutine(CRCompare(AUTHEN_WAIT_TIME));
}

Routine AuthenManager::CRCompare(double pause) {
  constexpr double FIRST = AUTHEN_WAIT_TIME, LONGEST = 300;
  for (auto compared = OnlineManager::eBackup::Failed; compared == OnlineManager::eBackup::Failed;) {
    co_await RealSeconds(pause);
    pause = std::clamp(pause * 2, FIRST, LONGEST);
    compared = co_await OnlineManager::I->GetProfileBackup();
    if (compared == OnlineManager::eBackup::Same) compared = co_await OnlineManager::I->PostNewBelongings();
  }
}

// ---- Signing out

void AuthenManager::LogoutSocial(eUserAuthenType type) {
  if (type != Guest) {
    Account(type).Clear();
    GameAccessToken.Remove(type);
  }
  SetUserType(Guest);
  OnlineManager::I->SetProfileHash("");
  crPostAuthenSocial.Stop();
  Save();
}

// From now on there is no copy of his progress: he hears of it, also when the game ends before he is at home.
void AuthenManager::LoseAccount(eUserAuthenType type) {
  OnlineManager::I->ForgetAgreement();  // who signs in anew chooses
  Data.IsLossUntold = true;
  LogoutSocial(type);
  TellLoss();
}

Task<> AuthenManager::TellLoss() {
  co_await Until([] {
    return MainMenu::IsHomeInFront() && MainMenu::I->IsUncovered() && !LoadingMenu::IsShowing() && !CanvasManager::IsPopupShown();
  });
  MessageMenu::Show(eMessageText::Disconnected);
  co_await Until([] { return !BaseMenu::IsShow(MessageMenu::identifier); });
  Data.IsLossUntold = false;
  SetDataChanged();
}

Task<bool> AuthenManager::CreateGuestByLogoutSocial() {
  std::optional<ProfileAuthenData> reply = co_await PostCreateGuest();
  if (!reply) co_return false;
  NextGuestKey = reply->data.accessToken;
  std::optional<ProfileData> profile = co_await OnlineManager::I->GetProfileWhenLogOutSocial(true);
  if (!profile) co_return false;
  // Only this player can say that he has claimed his gifts, also in the meantime; else they would wait for him again: as they shall
  // for who leaves "Which one?", since the account's copy lacks them.
  co_await OnlineManager::I->PostNewBelongings();
  co_await LiveOpsTrackingManager::I->SendBeforeLeaving();
  bool told = co_await OnlineManager::I->CheckDeleteGiftServer();
  if (!told && !DataConflict::IsAsking()) co_return false;

  // From here on all happens at once.
  const eUserAuthenType before = Data.Type;
  Data.Type = Guest;
  Data.HasProfileGuest = true;
  Data.ProfileGuest = reply->data.user;
  GameAccessToken[Guest] = reply->data.accessToken;
  LogoutSocial(before);
  GameDataProfile& player = *GameDataProfile::I;
  player.SetDefaultUserName(true);
  player.SetNumChangeUserName(0);
  player.SetAvatar(player.GetDefaultAvatarId());
  player.SetFrame(player.GetDefaultFrameId());
  EventOnUserTypeChanged(Guest);
  OnlineManager::I->UpdateNewUserIdGuest(profile->userData.userid);
  OnlineManager::I->PostProfile();
  Save();
  co_return true;
}

// ---- Two stories

// The account's player goes on under the name and picture that others know, unless a newer one was chosen here. Who signs out
// becomes somebody else, whose name nobody has chosen.
static void KeepName(const ProfileFullInfo& copy) {
  GameDataProfile::GameDataProfileSave there = ChosenProgress::LooksIn(copy);
  GameDataProfile& player = *GameDataProfile::I;
  if (player.NumChangeUserName() > there.numChangeUserName || copy.username.empty()) return;
  player.SetNumChangeUserName(there.numChangeUserName);
  player.SetUserName(copy.username);
  player.SetAvatar(copy.avatarId);
  player.SetFrame(copy.frameId);
  OnlineManager::EventOnChangePlayerInfo();
}

Task<> AuthenManager::SyncData(bool chooseCloudData, bool refreshUI) {
  KeepName(OnlineManager::I->CloudData());
  ServerWait wait(refreshUI ? ServerWait::MayLeave : ServerWait::Unasked);
  Task<bool> answer = chooseCloudData ? OnlineManager::I->PostResolveRestore() : OnlineManager::I->OverwriteProfileBackup();
  bool settled = co_await answer;
  co_await OnlineManager::I->GetProfile();  // the account's player goes on
  Save();
  if (wait.IsLeft()) co_return;  // what he has chosen holds, and is told to the server as soon as that can be
  if (settled) MessageMenu::Show(eMessageText::Connected);
  else if (refreshUI && OnlineManager::I->HasCloudData()) co_await ShowFailure();  // else it has just changed: he is asked again
}
