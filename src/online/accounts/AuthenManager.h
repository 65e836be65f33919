// AuthenManager.h: who the player is on the servers. Every installation has a guest account of its own, made at the first
// start; an account that the player signs in with comes on top, and keeps a copy of his progress.
//
// AuthenManager.cpp is the guest and the login, .Social what the player does with his account.
#pragma once
#include "framework/core/ISaveData.h"
#include "framework/core/Singleton.h"
#include "online/records/AccountRecords.h"
#include "online/transport/UWRManager.h"

class AuthenManager : public ManualSingletonMono<AuthenManager>, public ISaveData {
  FIELDS(AuthenManager)
  struct AuthenDataSave {
    FIELDS(AuthenDataSave)
    eUserAuthenType Type = eUserAuthenType::Guest;  // how the player has signed in
    bool HasProfileGuest = false;
    ProfileAuthenUserInfo ProfileGuest;
    eUserTestType TestType = eUserTestType::None;
    std::string TestId;
    ProfileAuthenUserInfo ProfileFB, ProfileApple, ProfileGoogle;
    std::string LastAccount;    // the name by which somebody last signed in on this device
    bool IsLossUntold = false;  // his account can't be logged in any more, and he hasn't read it yet
  };
  static constexpr float AUTHEN_WAIT_TIME = 5;   // seconds between two tries
  static constexpr int AUTHEN_COUNT_NONCE = 3;   // more fresh nonces don't help either

  // The keys to the servers, for this run. Never into a file or a log.
  static inline Map<eUserAuthenType, std::string> GameAccessToken;
  static inline std::string NextGuestKey;  // of who plays once the account has been left
  static inline constinit Event<bool> EventOnSyncDataFromCloud;  // an older game's copy has been taken over; show it anew?
  static inline constinit Event<eUserAuthenType> EventOnUserTypeChanged;
  static inline bool HasAuthenUserTest = false;                  // logged in as a tester

  bool IsUserGuest() const { return Data.Type == eUserAuthenType::Guest; }
  bool IsUserGoogle() const { return Data.Type == eUserAuthenType::Google; }
  eUserAuthenType GetUserType() const { return Data.Type; }
  eUserTestType GetUserTestType() const { return Data.TestType; }
  static bool IsAuthened(eUserAuthenType authenType) { return !GameAccessToken.Get(authenType).empty(); }
  static bool IsAuthenedGuest() { return IsAuthened(eUserAuthenType::Guest); }
  bool IsAuthenedSocial() const { return !IsUserGuest() && IsAuthenedGuest() && IsAuthened(Data.Type); }
  bool IsSocialPending() const { return !IsUserGuest() && !IsAuthenedSocial() && crPostAuthenSocial.Running(); }  // on its way in
  std::string GetSocialId() const { return IsUserGuest() ? "" : Account(Data.Type).id; }
  std::string GetSocialAccessToken() const { return IsUserGuest() ? "" : GameAccessToken.Get(Data.Type); }

  void StartAuthentication();
  // The servers have refused the player's key.
  void RestartAuthentication();
  // Asks for what the servers have for this player: once he is logged in, and again when hours have passed.
  void UpdateOnlineData();

  // Makes this device one of a beta tester. True when it worked; it takes effect with the next login.
  Task<bool> PostRegisterTest();
  void ApplyUserTestInfo(eUserTestType testType, const std::string& testId);

  // ---- .Social
  // Asks the player for his account, links it, and tells him how it went.
  Task<> LoginGoogle();
  void LogoutSocial() { LogoutSocial(Data.Type); }
  void LogoutSocial(eUserAuthenType type);
  // A new guest in place of the player's account. When it fails, all stays as it was.
  Task<bool> CreateGuestByLogoutSocial();
  // Nothing on this device is replaced: it tells the server that the cloud's progress is the same, or that the device's goes on.
  // `refreshUI`: the player has chosen that, and hears how it went.
  Task<> SyncData(bool chooseCloudData, bool refreshUI);
  // Something about his account's copy got no answer: the server is asked until both agree, or the home has to settle it.
  void CompareLater();
  bool IsLossUntold() const { return Data.IsLossUntold; }  // his account is gone: nothing greets him before he has read it
  // Tells the player why something on the servers didn't work.
  Task<> ShowFailure();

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
  void NoteAccountName(const std::string& name);  // of the player's account, as the server knows it; "" for a guest
  // A call of the login server, which needs no key.
  template <class T>
  Task<std::optional<T>> Ask(std::string method, std::string url, std::string body = "");
  Task<std::optional<ProfileAuthenData>> PostCreateGuest();

  Routine CRLogin();
  Routine CRCreateGuest();
  Routine CRPostAuthen(eUserAuthenType type, eUserTestType userTestType);
  Task<bool> GetNonce(eUserAuthenType type);
  Routine CRUpdateOnlineData();
  bool hasUpdated = false;  // in this run

  void LoseAccount(eUserAuthenType type);
  Task<> TellLoss();
  Routine CRAuthenSocial();
  Routine CRCompare(double pause);
  Task<bool> CreateSocial(eUserAuthenType type, std::string idToken);

  AuthenDataSave Data;
  RoutineHandle crLogin, crPostAuthenSocial;
  std::string googleIdToken;  // of the newest sign-in
};

template <class T>
Task<std::optional<T>> AuthenManager::Ask(std::string method, std::string url, std::string body) {
  UWRReply answer = co_await UWRManager::I->Send(method, url, body);
  std::optional<T> reply = answer ? ReadReply<T>(answer.text) : std::nullopt;
  if (reply && !reply->IsSuccess()) reply->CheckServerStatus();
  co_return reply;
}
