// AccountRecords.h: what the game exchanges with the login server, and with those for gift codes and the servers' status.
#pragma once
#include "services/messages/ServerRecords.h"

ENUM(eUserAuthenType, Guest, Facebook, Apple, Google)
ENUM(eUserTestType, None, Beta, Review)

// ---- What the login sends

struct AuthenBodyData {
  FIELDS(AuthenBodyData)
  std::string id, sig;
};
struct AuthenBodyDataTest : AuthenBodyData {
  FIELDS(AuthenBodyDataTest)
  int mode = 0;
  std::string testId;
};
struct AccessTokenData {
  FIELDS(AccessTokenData)
  std::string accessToken;
};
struct AppleAccessTokenData {
  FIELDS(AppleAccessTokenData)
  std::string idToken, nonce;
};
struct GoogleAccessTokenData {
  FIELDS(GoogleAccessTokenData)
  std::string idToken;
};
struct RegisterTestData {
  FIELDS(RegisterTestData)
  std::string id;
};

// ---- What it gets

// An account as this device knows it.
struct ProfileAuthenUserInfo {
  FIELDS(ProfileAuthenUserInfo)
  std::string id, usertype, nonce, status, updatedAt, updatedBy, createdAt;
  // This device's key to the account, in spite of its name: it is saved, and signs each login. Tokens are what logins bring, and
  // are called `accessToken`. Neither may ever get into a log.
  std::string token;
  std::string name;  // the name with which the player signs in; "" for a guest

  // Proves the account for one login. The server gives a new nonce with each.
  std::string GetSignature() const;
  AuthenBodyData GetAuthenBody() const;
  AuthenBodyDataTest GetAuthenBodyTest(eUserTestType testType, const std::string& testId) const;
  void Clear() { *this = {}; }
  bool IsProfileValid() const { return !id.empty(); }
};
struct ProfileAuthenInfo {
  FIELDS(ProfileAuthenInfo)
  std::string accessToken;
  ProfileAuthenUserInfo user;
};
struct ProfileAuthenData : ServerResponseData {
  FIELDS(ProfileAuthenData)
  ProfileAuthenInfo data;
};
struct NonceData : ServerResponseData {
  FIELDS(NonceData)
  std::string nonce;
};

// ---- Status

struct ServerStatusInfo {
  FIELDS(ServerStatusInfo)
  std::string status;
  int update = 0;  // 2: there is a newer version of the game
};
struct ServerStatusData : ServerResponseData {
  FIELDS(ServerStatusData)
  ServerStatusInfo data;
  bool IsActive() const;
  bool IsMaintain() const;
};

// ---- Gift codes

struct GiftCodeBodyData {
  FIELDS(GiftCodeBodyData)
  std::string code, pass, gameVer, deviceId;
};
struct GiftCodeKeyVal {
  FIELDS(GiftCodeKeyVal)
  std::string key, val;
};
struct TestUserValueInfo {
  FIELDS(TestUserValueInfo)
  int mode = 0;
  std::string id;
  int status = 0;
};
struct GiftCodeInfo {
  FIELDS(GiftCodeInfo)
  std::string code, mode;
  std::vector<GiftCodeKeyVal> infos;

  bool IsTestUser() const { return mode == "testuser"; }
  std::string GetValue(const std::string& key) const;
  std::optional<TestUserValueInfo> GetUserTestInfo() const;
};
struct GiftCodeData : ServerResponseData {
  FIELDS(GiftCodeData)
  GiftCodeInfo data;
};
