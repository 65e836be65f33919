// AccountRecords.cpp: fields of the account records, and the signature that proves an account.
#include "services/messages/AccountRecords.h"

#include "engine/core/Text.h"
#include "engine/data/Encoding.h"

ENUM_NAMES(eUserAuthenType)
ENUM_NAMES(eUserTestType)
FIELDS_OF(AuthenBodyData, id, sig)
FIELDS_OF(AuthenBodyDataTest, mode, testId)
FIELDS_OF(AccessTokenData, accessToken)
FIELDS_OF(AppleAccessTokenData, idToken, nonce)
FIELDS_OF(GoogleAccessTokenData, idToken)
FIELDS_OF(RegisterTestData, id)
FIELDS_OF(ProfileAuthenUserInfo, id, usertype, nonce, token, status, updatedAt, updatedBy, createdAt, name)
FIELDS_OF(ProfileAuthenInfo, accessToken, user)
FIELDS_OF(ProfileAuthenData, data)
FIELDS_OF(NonceData, nonce)
FIELDS_OF(ServerStatusInfo, status, update)
FIELDS_OF(ServerStatusData, data)
FIELDS_OF(GiftCodeBodyData, code, pass, gameVer, deviceId)
FIELDS_OF(GiftCodeKeyVal, key, val)
FIELDS_OF(TestUserValueInfo, mode, id, status)
FIELDS_OF(GiftCodeInfo, code, mode, infos)
FIELDS_OF(GiftCodeData, data)

std::string ProfileAuthenUserInfo::GetSignature() const { return Encoding::Md5(token + nonce); }
// Pairs the id with a signature that is computed at this moment, so `token` and `nonce` must both
// be set before the call.
AuthenBodyData ProfileAuthenUserInfo::GetAuthenBody() const { return {id, GetSignature()}; }
// The inner body fills the base record, and the other two follow in the order of their
// declaration. The test type travels as its number, so Beta is sent as 1.
AuthenBodyDataTest ProfileAuthenUserInfo::GetAuthenBodyTest(eUserTestType testType, const std::string& testId) const {
  return {GetAuthenBody(), int(testType), testId};
}

// Any other status makes both this and IsMaintain false, so one isn't the opposite of the other.
bool ServerStatusData::IsActive() const { return Text::Same(data.status, "active"); }
bool ServerStatusData::IsMaintain() const { return Text::Same(data.status, "maintenance"); }

// Takes the first entry whose key matches exactly. A missing key and an empty value both give "".
std::string GiftCodeInfo::GetValue(const std::string& key) const {
  auto found = std::ranges::find(infos, key, &GiftCodeKeyVal::key);
  return found == infos.end() ? "" : found->val;
}
// The value under this key is itself a record written as text, so it is read in a second step.
// `mode` isn't checked here; that is left to IsTestUser.
std::optional<TestUserValueInfo> GiftCodeInfo::GetUserTestInfo() const {
  return ReadReply<TestUserValueInfo>(GetValue("testuser"));
}
