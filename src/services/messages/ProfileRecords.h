// ProfileRecords.h: the player's profile on the game server, and the copy of the progress that the server keeps with an
// account.
#pragma once
#include "services/messages/ServerRecords.h"

struct CountryInfo : ServerResponseData {
  FIELDS(CountryInfo)
  std::string countryCode;
};
// The reply of the public service that tells the country, if our own can't.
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

// The reply to a profile or score. It tells whether the team or the mailbox has news for the player.
struct ResponsePostUserData : ServerResponseData {
  FIELDS(ResponsePostUserData)
  static constexpr int SRV_ICON_NOTIFY_MARK_TEAM = 1, SRV_ICON_NOTIFY_MARK_INBOX = 2;
  int notifyMark = 0;
  std::string username;  // the player's name as others see it; "" if the server doesn't tell it
};
struct ResponsePostUser : ServerResponseData {
  FIELDS(ResponsePostUser)
  ResponsePostUserData data;
};
using ResponsePostScore = ResponsePostUser;

// A payment with money. Its goods stay the player's, whichever of two progresses the player chooses.
struct PaidGoods {
  FIELDS(PaidGoods)
  std::string transactionId;
  std::vector<int> amounts;  // what it gave, by eResourceType; for games from before 25 December 2026, which can't read `order`
  std::string account;       // the account whose copy was the first to hold this payment; "": no copy holds it yet
  // What was bought, as GameIAP writes it. It is kept short, since there may be a thousand payments.
  std::vector<std::string> order;
};

// A count for each of a player's devices, by the names that they have given themselves.
struct DeviceCounts {
  FIELDS(DeviceCounts)
  struct Device {
    FIELDS(Device)
    std::string name;
    int count = 0;
  };
  std::vector<Device> devices;

  int Of(const std::string& device) const;
  void Raise(const DeviceCounts& other);  // Takes the higher count of each device.
  void CountOne(const std::string& device);
  bool Lacks(const DeviceCounts& other) const;  // `other` counts an upload that this doesn't.
};

// Places in ProfileFullInfo::resInt. After the coins come the amounts of AllBoosters(), in their order; the names here are
// older than those boosters.
enum class eResourceType : int { Coin, Bomb, Rainbow, Thunder, Laser };

// The player's progress. The server reads these fields. In the account's copy, `progress` holds all the rest, which it only
// keeps.
struct ProfileFullInfo {
  FIELDS(ProfileFullInfo)
  std::string userid, username;
  int avatarId = 0, frameId = 0;
  std::string avatarUrl, countryCode;
  int totalStar = 0, levelMax = 0, totalBestScore = 0, league = 0;
  std::vector<int> levels, bestScores;  // stars and best score of each level, by its index
  int levelEdition = 0;     // the edition of the levels of `bestScores` (see ReplacedLevels.h); 0 from before 1 January 2027
  std::string levelPack;  // the pack of levels of `bestScores` (see LevelUnlockDataSave); "" from games from before 3 January 2027
  std::vector<int> resInt;  // by eResourceType
  // The progress of the level chest and of the star chest; when the player last asked the team for help, and for a pack.
  std::vector<int64_t> attInt;
  std::vector<int64_t> piggyInt;  // of the piggy bank: state, coins, start, the level at which it was full, how often it was shown
  std::vector<PaidGoods> paidGoods;  // the newest few hundred
  DeviceCounts paidBefore;  // Payments of each device up to this number have gone from the list, but are in this progress, too.
  // See PlayerProgress.h; "" from games from before 25 December 2026. Where the fields above differ from it, they count.
  std::string progress;
  // How often each device has uploaded a copy. So a newer copy can be told from an older one, which the server has again after
  // its data was restored. Empty in copies of games from before 29 December 2026.
  DeviceCounts writes;

  // Also sets the time zone of the player's wall clock, if the device tells none.
  void SetCountryCode(const std::string& code);
  void SetDefaultCountry();  // guesses it from the device's language

  // Removes the oldest payments from the list when it gets too long for the server.
  void ShortenPayments();
  bool HasPayment(const PaidGoods& paid) const;
  // The account has this copy: notes which payments are in it.
  void NotePaymentsIn(const ProfileFullInfo& copy, const std::string& account);
  // The payments of another progress that this one lacks. Payments that belong to other accounts are left out.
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
// How much the player has paid and watched. RV is a video that brings a reward.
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
