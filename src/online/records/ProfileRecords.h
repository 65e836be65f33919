// ProfileRecords.h: the player as the game server knows him, and the copy of his progress that it keeps.
#pragma once
#include "online/records/ServerRecords.h"

struct CountryInfo : ServerResponseData {
  FIELDS(CountryInfo)
  std::string countryCode;
};
// Of the second service, which is not ours.
struct CountryInfo2 {
  FIELDS(CountryInfo2)
  std::string status, country, countryCode;
  bool IsSuccess() const;
};

struct ProfileInfo {
  FIELDS(ProfileInfo)
  std::string userid, username;
  int avatarId = 0, frameId = 0;
  std::string countryCode;
  int totalStar = 0, levelMax = 0, league = 0;
};
struct ProfileData : ServerResponseData {
  FIELDS(ProfileData)
  ProfileInfo userData;
  int64_t serverTime = 0;  // Unix seconds
};

// After the profile or a score was sent: is there something new for the player?
struct ResponsePostUserData : ServerResponseData {
  FIELDS(ResponsePostUserData)
  static constexpr int SRV_ICON_NOTIFY_MARK_TEAM = 1, SRV_ICON_NOTIFY_MARK_INBOX = 2;
  int notifyMark = 0;
};
struct ResponsePostUser : ServerResponseData {
  FIELDS(ResponsePostUser)
  ResponsePostUserData data;
};
using ResponsePostScore = ResponsePostUser;

// A payment with money, which comes along whichever of the player's progresses goes on.
struct PaidGoods {
  FIELDS(PaidGoods)
  std::string transactionId;
  std::vector<int> amounts;  // by eResourceType: what it gave, for who can't read the order
  std::string account;  // whose copy was the first to hold it; empty: none does yet
  std::vector<std::string>
      order;  // what was bought, as GameIAP writes it: short, since there may be a thousand. Older games drop it
};

// How often each device has written to an account. Every copy tells so: else nobody could tell a newer one from an older one,
// as a server has it whose data was put back.
struct CopyWrites {
  FIELDS(CopyWrites)
  struct Device {
    FIELDS(Device)
    std::string name;
    int count = 0;
  };
  std::vector<Device> devices;

  int Of(const std::string& device) const;
  void Raise(const CopyWrites& other);  // to the higher number of each device
  void CountOne(const std::string& device);
  bool Lacks(const CopyWrites& other) const;  // something that was written there
};

// The whole progress: what the server reads, and with it, in the account's copy, all the rest. Lists of levels count from 0.
struct ProfileFullInfo {
  FIELDS(ProfileFullInfo)
  std::string userid, username;
  int avatarId = 0, frameId = 0;
  std::string avatarUrl, countryCode;
  int totalStar = 0, levelMax = 0, totalBestScore = 0, league = 0;
  std::vector<int> levels, bestScores;  // stars and best score of each level
  int levelEdition = 0;  // of the levels that `bestScores` is about: see ReplacedLevels.h. Older games send none
  std::vector<int> resInt;  // by eResourceType
  std::vector<int> attInt;  // level chest, star chest, last asked for help, last asked for a pack
  std::vector<int> piggyInt;  // state, coins, start, level at which it was full, times shown
  std::vector<PaidGoods> paidGoods;
  std::string progress;  // see PlayerProgress.h. Older games send none; where the fields differ from it, they hold
  CopyWrites writes;     // no record of the progress, which older games would send back unread

  // Also of his wall clock, where the device tells no zone.
  void SetCountryCode(const std::string& code);
  void SetDefaultCountry();  // by the device's language

  void OnPaidGoodsIn(const ProfileFullInfo& copy, const std::string& account);  // the server has this copy
  // Payments of the other progress that this one lacks. Those of other accounts stay with them.
  std::vector<PaidGoods> Missing(const ProfileFullInfo& other, const std::string& account) const;
};

struct ProfileBodyData {
  FIELDS(ProfileBodyData)
  std::string username;
  int avatarId = 0, frameId = 0;
  std::string countryCode;
  int totalStar = 0, levelMax = 0, league = 0;
  std::string gameVer;
  std::vector<int> resInt;

  ProfileBodyData() = default;
  explicit ProfileBodyData(const ProfileFullInfo& profile);
};

struct ProfileSubscriptionInfo {
  FIELDS(ProfileSubscriptionInfo)
  float totalPaidBefore = 0;
  std::string name;
  int64_t startTime = 0, endTime = 0;
};
// What the player has paid and watched. RV: a video that rewards.
struct ProfileStatDataInfo {
  FIELDS(ProfileStatDataInfo)
  int64_t firstPlayTime = 0, firstPayTime = 0, lastPayTime = 0, lastMonthUpdate = 0;
  float totalPrice = 0, maxPricePay = 0;
  int monthPayCount = 0, lastMonthPayCount = 0;
  int64_t firstRVTime = 0, lastRVTime = 0;
  int totalRV = 0, totalRVDay = 0, maxRVDay = 0;
  int64_t lastOpenTime = 0, lastCloseTime = 0;
  ProfileSubscriptionInfo subPayInfo;
};

struct ProfileFullInfos {
  FIELDS(ProfileFullInfos)
  ProfileFullInfo userData;
  ProfileStatDataInfo userStats;
  std::string dataHash;
};
struct ProfileFullData : ServerResponseData {
  FIELDS(ProfileFullData)
  ProfileFullInfos data;
};
struct ProfileFullBodyData {
  FIELDS(ProfileFullBodyData)
  ProfileFullInfo data;
  ProfileStatDataInfo stats;
  std::string accessToken;
};
struct ProfileBackupResponseInfo {
  FIELDS(ProfileBackupResponseInfo)
  std::string userid, dataHash;
};
struct ProfileBackupResponseData : ServerResponseData {
  FIELDS(ProfileBackupResponseData)
  ProfileBackupResponseInfo data;
};
struct ResolveRestoreBodyData {
  FIELDS(ResolveRestoreBodyData)
  std::string accessToken;
  int opt = 0;
  std::string userid, dataHash;
};
