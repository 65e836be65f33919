// AuthenManager.h: signs the player in, as a guest or with an account.
#pragma once
#include "framework/core/Singleton.h"
#include "online/records/AccountRecords.h"

class AuthenManager : public ManualSingletonMono<AuthenManager> {
  FIELDS(AuthenManager)
  // The keys to the servers, for this run. Never into a file or a log.
  static inline Map<eUserAuthenType, std::string> GameAccessToken;

  static bool IsAuthened(eUserAuthenType authenType) { return !GameAccessToken.Get(authenType).empty(); }
  static bool IsAuthenedGuest() { return IsAuthened(eUserAuthenType::Guest); }
  bool IsAuthenedSocial() const { return false; }
  bool IsUserGuest() const { return true; }
  eUserTestType GetUserTestType() const { return eUserTestType::None; }
  void RestartAuthentication() {}
  void RegisterSaveData() {}
};
