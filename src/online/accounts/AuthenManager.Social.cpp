// AuthenManager.Social.cpp: the player signs in to an account and out of it, and chooses between two progresses.
#include "online/accounts/AuthenManager.h"

#include <cassert>

#include "framework/menus/BaseMenu.h"
#include "framework/menus/CanvasManager.h"
#include "liveops/rules/LiveOpsTrackingManager.h"
#include "menus/main/MainMenu.h"
#include "menus/main/MessageMenu.h"
#include "menus/popups/LoadingMenu.h"
#include "menus/popups/ServerMaintainPopup.h"
#include "online/accounts/AccountCopy.h"
#include "online/accounts/ChosenProgress.h"
#include "online/accounts/DataConflict.h"
#include "online/accounts/ServerWait.h"
#include "online/accounts/SignInSheet.h"
#include "online/api/MutedPlayers.h"
#include "online/api/OnlineManager.h"
#include "online/chat/ChatManager.h"
#include "player/GameData.h"
#include "player/GameDataProfile.h"
#include "services/server/OnlineConfig.h"
#include "services/server/ServerStatusChecker.h"
#include "startup/GameManager.h"

using enum eUserAuthenType;

static constexpr double DELAY_GG_SIGNIN_FAILED = 0.1;  // seconds
static constexpr const char* POST_CREATE_GOOGLE_API = "/user-gg/create";
static constexpr const char* POST_SIGN_OUT_API = "/home/signout";

// ---- Signing in

Task<> AuthenManager::LoginGoogle() {
  GameManager::PauseAds = true;
  auto waitBehindSheet = std::make_optional<ServerWait>();
  const std::optional<std::string> answer = co_await SignInSheet::Ask(Data.LastAccount);
  if (!answer) co_return;  // The player has changed their mind.
  const std::string idToken = *answer;
  ServerWait wait(ServerWait::MayLeave);  // begins before the other one ends, so that the sign of waiting stays in place
  waitBehindSheet.reset();
  if (idToken.empty()) {
    co_await RealSeconds(DELAY_GG_SIGNIN_FAILED);
    MessageMenu::Show(eMessageText::ErrorAPI);
    co_return;
  }
  googleIdToken = idToken;
  co_await LiveOpsTrackingManager::I->SendBeforeLeaving();
  co_await Until(&IsAuthenedGuest);  // The server has to know which game signs in.
  const bool isLinked = co_await CreateSocial(Google, idToken);
  eBackup backup = eBackup::Failed;
  if (isLinked) backup = co_await AccountCopy::I->GetProfileBackup();
  if (wait.IsLeft() || backup == eBackup::Conflict) co_return;  // DataConflict asks the player about a conflict.
  if (isLinked) MessageMenu::Show(backup == eBackup::Refused ? eMessageText::ConnectedWithoutCopy : eMessageText::Connected);
  else co_await ShowFailure();
}

// Links the account to this device. If that fails, the player is signed out of any account.
Task<bool> AuthenManager::CreateSocial(eUserAuthenType type, std::string idToken) {
  std::string url = OnlineConfig::GetURL(eOnlineDomainKey::AUTHEN_DOMAIN) + POST_CREATE_GOOGLE_API;
  std::string body = Json::Write(GoogleAccessTokenData{idToken});
  std::optional<ProfileAuthenData> reply = co_await Ask<ProfileAuthenData>("POST", url, body, UWROptions::Account());
  const bool hasSignedInAgain = idToken != googleIdToken;
  if (hasSignedInAgain) co_return false;
  const bool isLinked = reply && reply->IsSuccess() && reply->data.user.IsProfileValid();
  const bool isSameAccount = isLinked && reply->data.user.id == GetSocialId();
  // The player was signed in to another account until now, perhaps by a slip in its name.
  const bool isLeavingOther = !isSameAccount && !IsUserGuest();
  if (isLeavingOther && AccountCopy::I->HasAgreedWith(GetSocialId())) AccountCopy::I->ForgetAgreement();
  if (!isSameAccount) LogoutSocial(type);
  if (!isLinked) {
    if (isLeavingOther) StartAuthentication();  // Otherwise requests would still be made in the other account's name.
    co_return false;
  }
  Account(type) = reply->data.user;
  NoteAccountName(reply->data.user.name);
  SetGameAccessToken(type, reply->data.accessToken);
  SetUserType(type);
  Save();
  co_return true;
}

Task<> AuthenManager::ShowFailure() {
  if (!ServerStatusChecker::IsServerActive()) co_await Until([] { return !ServerStatusChecker::IsChecking(); });
  if (ServerStatusChecker::IsServerMaintain()) ServerMaintainPopup::Show();
  else MessageMenu::Show(eMessageText::ErrorAPI);
}

// ---- Comparing the copy

void AuthenManager::CompareLater() {
  const bool willLoginCompare = !IsAuthenedSocial();
  if (willLoginCompare || crCompare.Running()) return;
  crCompare = StartRoutine(CRCompare(AUTHEN_WAIT_TIME));
}

// Tries ever more rarely, until the server has answered.
Routine AuthenManager::CRCompare(double secondsBefore) {
  constexpr double SHORTEST_PAUSE = AUTHEN_WAIT_TIME, LONGEST_PAUSE = 300;  // seconds
  co_await Until([] { return GameData::IsAllDataLoaded; });
  double pause = secondsBefore;
  auto compared = eBackup::Failed;
  while (compared == eBackup::Failed) {
    co_await RealSeconds(pause);
    pause = std::clamp(pause * 2, SHORTEST_PAUSE, LONGEST_PAUSE);
    compared = co_await AccountCopy::I->GetProfileBackup();
    if (compared == eBackup::Same) compared = co_await AccountCopy::I->PostNewBelongings();
  }
}

// ---- Signing out

Task<bool> AuthenManager::PostSignOut() {
  constexpr int UNKNOWN_CALL = 404;
  std::string url = OnlineConfig::GetURL(eOnlineDomainKey::AUTHEN_DOMAIN) + POST_SIGN_OUT_API;
  std::string body = Json::Write(AccessTokenData{GetSocialAccessToken()});
  UWRReply answer = co_await UWRManager::I->Send("POST", url, body, UWROptions::Account());
  std::optional<ServerResponseData> reply = ReadReply<ServerResponseData>(answer.text);
  // Servers from before 2 January 2027 can't end the key, and take this guest for the account's player for ever. So the next
  // login makes a new one.
  if (answer.status == UNKNOWN_CALL) Data.HasProfileGuest = false;
  co_return answer.status == UNKNOWN_CALL || (reply && reply->IsSuccess());
}

void AuthenManager::LogoutSocial(eUserAuthenType type) {
  if (type != Guest) {
    Account(type).Clear();
    accessTokens.Remove(type);
  }
  SetUserType(Guest);
  AccountCopy::I->DropCopy();
  crCompare.Stop();
  Save();
}

// Name and picture wait in the account until the player signs in again.
static void TakeDefaultLooks() {
  GameDataProfile& player = *GameDataProfile::I;
  player.SetDefaultUserName();
  player.SetNumChangeUserName(0);
  player.SetAvatar(player.GetDefaultAvatarId());
  player.SetFrame(player.GetDefaultFrameId());
}

// The guest may ask a team at once, also if the account's player has just asked. Nobody can ask twice by that: the server counts
// the waits of each player, too.
static void EndWaitsForRequests() {
  ChatManager::I->SetLastAskHelpTime(0);
  ChatManager::I->SetLastAskPackTime(0);
}

// Nothing waits here: the guest takes the player's place in one step. Who the guest is, the next login tells.
void AuthenManager::BecomeGuest() {
  const bool wasAccountsPlayer = AccountCopy::I->HasAgreedWith(GetSocialId());  // No progress was chosen yet if not.
  AccountCopy::I->KeepForAccount();
  LogoutSocial();
  if (wasAccountsPlayer) {
    TakeDefaultLooks();
    EndWaitsForRequests();
    MutedPlayers::OnSignedOut();
  }
  OnlineManager::I->UpdateNewUserIdGuest("");
}

// The account can't be logged in any more: it has a new secret word, or too many other devices, or the server doesn't know it
// or this device's key. The player is told, if need be in the next run.
Task<> AuthenManager::LoseAccount() {
  co_await Until([] { return GameData::IsAllDataLoaded && GameDataProfile::IsAllDataLoaded(); });
  Data.IsLossUntold = true;
  BecomeGuest();
  TellLoss();
}

static bool IsHomeFree() {
  return MainMenu::IsHomeInFront() && MainMenu::I->IsUncovered() && !LoadingMenu::IsShowing() && !CanvasManager::IsPopupShown();
}

Task<> AuthenManager::TellLoss() {
  co_await Until(&IsHomeFree);
  MessageMenu::Show(eMessageText::Disconnected);
  co_await Until([] { return !BaseMenu::IsShow(MessageMenu::identifier); });
  Data.IsLossUntold = false;
  SetDataChanged();
}

// Later requests are made in the guest's name. So all that belongs to the account must be sent before, above all which gifts
// were claimed: else the server would offer them again. Only a player who is leaving the choice between two progresses may go
// without that. The account's copy lacks the goods of these gifts, so there they shall be offered again.
Task<bool> AuthenManager::SignOut() {
  assert(!IsUserGuest());
  const std::string account = GetSocialId();
  const AccountCopy& copy = *AccountCopy::I;
  const bool areMutesNew = copy.HasCloudData() && !MutedPlayers::AreIn(copy.CloudData());
  if (areMutesNew) co_await AccountCopy::I->PostProfileBackup();
  else co_await AccountCopy::I->PostNewBelongings();
  co_await LiveOpsTrackingManager::I->SendBeforeLeaving();
  const bool knowsServerClaimedGifts = co_await OnlineManager::I->CheckDeleteGiftServer();
  if (!knowsServerClaimedGifts && !DataConflict::IsAsking()) co_return false;
  if (GetSocialId() != account) co_return false;  // The player has signed in elsewhere meanwhile.
  const bool isSignedOut = co_await PostSignOut();
  if (!isSignedOut || GetSocialId() != account) co_return false;
  BecomeGuest();
  StartAuthentication();
  co_return true;
}

void AuthenManager::SignOutHere() {
  if (IsAuthenedSocial()) PostSignOut();
  BecomeGuest();
  StartAuthentication();
}

// ---- Two progresses

// The player keeps the name and picture of the account, which others know, unless they were changed on this device since.
static void TakeLooksOfCopy(const ProfileFullInfo& copy) {
  const GameDataProfile::GameDataProfileSave looks = ChosenProgress::LooksIn(copy);
  GameDataProfile& player = *GameDataProfile::I;
  const bool isNameHereNewer = player.NumChangeUserName() > looks.numChangeUserName;
  if (isNameHereNewer || copy.username.empty()) return;
  player.SetNumChangeUserName(looks.numChangeUserName);
  player.SetUserName(copy.username);
  player.SetAvatar(copy.avatarId);
  player.SetFrame(copy.frameId);
  OnlineManager::EventOnChangePlayerInfo();
}

Task<> AuthenManager::SyncData(eChoice progress, eChosenBy chosenBy) {
  assert(progress != eChoice::None);  // the copy would be overwritten
  const bool isChosenByPlayer = chosenBy == eChosenBy::Player;
  AccountCopy& copy = *AccountCopy::I;
  TakeLooksOfCopy(copy.CloudData());
  const bool hasJustSignedIn = !copy.HasAgreedWith(GetSocialId());
  if (hasJustSignedIn) MutedPlayers::OnSignedIn(copy.CloudData());
  ServerWait wait(isChosenByPlayer ? ServerWait::MayLeave : ServerWait::Unasked);
  Task<bool> answer = progress == eChoice::Cloud ? copy.PostResolveRestore() : copy.OverwriteProfileBackup();
  const bool isSettled = co_await answer;
  co_await OnlineManager::I->GetProfile();  // The server now knows the player as the one of the account.
  Save();
  // The choice holds even if the player has left the wait: the server is told as soon as it answers.
  if (wait.IsLeft()) co_return;
  if (isSettled) {
    MessageMenu::Show(eMessageText::Connected);
    co_return;
  }
  const bool hasCopyJustChanged = !copy.HasCloudData();  // Then DataConflict asks the player again.
  if (isChosenByPlayer && !hasCopyJustChanged) co_await ShowFailure();
}
