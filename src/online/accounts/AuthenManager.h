// AuthenManager.h: logs the player in to the servers. There are two kinds of accounts:
//
//   guest    Every installation gets one at its first start, without asking the player.
//   account  The player can also sign in to an account with a name. The server keeps a copy of the progress with it, which comes
//            to the player's other devices. The code calls it "social".
//
// Each has a player of its own on the server. A request plays as the account's player if the game has logged in both.
//
// AuthenManager.cpp logs both in at each start, .Social is what the player does with the account: signing in, signing out,
// and choosing between two progresses.
#pragma once
#include "framework/core/ISaveData.h"
#include "framework/core/Singleton.h"
#include "services/messages/AccountRecords.h"
#include "services/server/UWRManager.h"

enum class eChoice;
enum class eChosenBy;

class AuthenManager : public ManualSingletonMono<AuthenManager>, public ISaveData {
  FIELDS(AuthenManager)
  struct AuthenDataSave {
    FIELDS(AuthenDataSave)
    eUserAuthenType Type = eUserAuthenType::Guest;  // the account to which the player has signed in; Guest: to none
    bool HasProfileGuest = false;                   // The guest account was made.
    ProfileAuthenUserInfo ProfileGuest;
    std::vector<ProfileAuthenUserInfo> OtherGuests;  // as which this device has played at other servers
    eUserTestType TestType = eUserTestType::None;
    std::string TestId;
    ProfileAuthenUserInfo ProfileFB, ProfileApple, ProfileGoogle;
    std::string LastAccount;    // the name with which somebody last signed in on this device
    bool IsLossUntold = false;  // The account can't be logged in any more, and the player hasn't read that yet.
  };
  static constexpr float AUTHEN_WAIT_TIME = 5;  // seconds between two tries
  static constexpr int AUTHEN_COUNT_NONCE = 3;  // A login gives up after more fresh nonces than this.

  // A copy of a game from before 25 December 2026 was taken over. True: show it.
  static inline constinit Event<bool> EventOnSyncDataFromCloud;
  static inline constinit Event<eUserAuthenType> EventOnUserTypeChanged;
  static inline constinit Event<> EventOnShutOutChanged;

  // ---- Who plays
  bool IsUserGuest() const { return Data.Type == eUserAuthenType::Guest; }  // The player has signed in to no account.
  bool IsUserGoogle() const { return Data.Type == eUserAuthenType::Google; }
  eUserAuthenType GetUserType() const { return Data.Type; }
  eUserTestType GetUserTestType() const { return Data.TestType; }
  static bool HasAuthenUserTest() { return hasAuthenUserTest; }  // logged in as a tester
  std::string GetSocialId() const { return IsUserGuest() ? "" : Account(Data.Type).id; }

  // ---- The tokens that the logins bring, and by which the servers know the player. They live as long as the run, and must
  // never get into a file or a log.
  static std::string GameAccessToken(eUserAuthenType type) { return accessTokens.Get(type); }  // "" while not logged in
  // For the login, and for tests that play without one.
  static void SetGameAccessToken(eUserAuthenType type, const std::string& token) { accessTokens.Set(type, token); }
  static void ClearGameAccessTokens() { accessTokens.Clear(); }
  static std::string TokenInLogin() { return tokenInLogin; }  // the guest's, before the account has logged in, too
  static bool IsAuthened(eUserAuthenType type) { return !GameAccessToken(type).empty(); }
  static bool IsAuthenedGuest() { return IsAuthened(eUserAuthenType::Guest); }
  bool IsAuthenedSocial() const { return !IsUserGuest() && IsAuthenedGuest() && IsAuthened(Data.Type); }
  bool IsSocialPending() const { return !IsUserGuest() && !IsAuthenedSocial() && crLogin.Running(); }
  // The server has logged in the guest, but not the account.
  bool IsAccountRefused() const { return !IsUserGuest() && !tokenInLogin.empty() && !IsAuthened(Data.Type); }
  std::string GetSocialAccessToken() const { return IsUserGuest() ? "" : GameAccessToken(Data.Type); }

  // ---- Logging in
  // True if there is a network, but the login gets no answer. Then the servers can tell this player nothing.
  static bool IsShutOut() { return isShutOut; }
  void StartAuthentication();
  void RestartAuthentication();  // The servers have refused the token.
  // Asks for all that the servers have for this player. Does nothing before the first login of the run, which asks by itself.
  void UpdateOnlineData();
  // Makes this device one of a beta tester, from the next login on. True if the server has agreed.
  Task<bool> PostRegisterTest();
  void ApplyUserTestInfo(eUserTestType testType, const std::string& testId);

  // ---- .Social
  // Asks the player for the account, signs in, and tells how it went.
  Task<> LoginGoogle();
  // Ends this device's key to the account. True if that is done.
  Task<bool> PostSignOut();
  void LogoutSocial() { LogoutSocial(Data.Type); }
  void LogoutSocial(eUserAuthenType type);
  // Signs out, and goes on as this device's guest with the same progress. If it fails, all stays as it was.
  [[nodiscard]] Task<bool> SignOut();
  void SignOutHere();  // The same at once, without waiting for the server.
  // Tells the server which progress goes on: the copy, with which this device agrees already, or this device's.
  // A player who has chosen it also hears how it went.
  Task<> SyncData(eChoice progress, eChosenBy chosenBy);
  // Compares the copy with this device until the server has answered.
  void CompareLater();
  bool IsLossUntold() const { return Data.IsLossUntold; }
  Task<> ShowFailure();  // Tells the player why something on the servers didn't work.

  // ---- The record
  void RegisterSaveData() override;
  std::string GetData() override;
  void SetData(const std::string& data) override;
  void Save();

 private:
  const ProfileAuthenUserInfo& Account(eUserAuthenType type) const;
  ProfileAuthenUserInfo& Account(eUserAuthenType type) {
    return const_cast<ProfileAuthenUserInfo&>(std::as_const(*this).Account(type));
  }
  void SetUserType(eUserAuthenType type);
  void NoteAccountName(const std::string& name);

  static void SetShutOut(bool is);
  // Calls the login server. Most of these calls need no token.
  template <class T>
  Task<std::optional<T>> Ask(std::string method, std::string url, std::string body = "", UWROptions options = {});
  Task<std::optional<ProfileAuthenData>> PostCreateGuest();

  // ---- Logging in
  Routine CRLogin();
  Routine CRLoginGuest();
  Routine CRCreateGuest();
  Routine CRPostAuthen(eUserAuthenType type, eUserTestType userTestType);
  enum class eLogin { Over, NonceUsedUp, Failed };  // Over: The account is logged in, or the server has refused it for good.
  Task<eLogin> TryLogin(eUserAuthenType type, eUserTestType userTestType);
  void TakeLogin(eUserAuthenType type, const ProfileAuthenInfo& login);
  Task<> OnAccountUnknown(eUserAuthenType type, bool isTester);
  Task<bool> GetNonce(eUserAuthenType type);
  Routine CRUpdateOnlineData();

  // ---- The account
  void BecomeGuest();
  Task<bool> CreateSocial(eUserAuthenType type, std::string idToken);
  Routine CRCompare(double secondsBefore);
  Task<> LoseAccount();
  Task<> TellLoss();

  AuthenDataSave Data;
  static inline Map<eUserAuthenType, std::string> accessTokens;
  static inline std::string tokenInLogin;
  static inline bool hasAuthenUserTest = false, isShutOut = false;
  bool hasUpdated = false;  // UpdateOnlineData has run once.
  RoutineHandle crLogin;
  RoutineHandle crCompare;
  std::string googleIdToken;         // of the newest sign-in, which alone counts
};

template <class T>
Task<std::optional<T>> AuthenManager::Ask(std::string method, std::string url, std::string body, UWROptions options) {
  UWRReply answer = co_await UWRManager::I->Send(method, url, body, options);
  std::optional<T> reply = answer ? ReadReply<T>(answer.text) : std::nullopt;
  if (reply && !reply->IsSuccess()) reply->CheckServerStatus();
  if (!reply && !IsAuthenedGuest()) SetShutOut(true);
  co_return reply;
}
