// OnlineManager.h: the game server: the player's profile, the cloud copy of his progress, rankings, gifts and teams.
//
//   bool joined = co_await OnlineManager::I->PostJoinTeam(teamId);
//
// Nothing is asked while the player is not logged in or the servers are closed; callers are then told at once. One .cpp for
// each job: .Rankings, .Gifts, .Teams, .Backup, .TeamChest; OnlineManager.cpp is the record, the cache, profile and country.
#pragma once
#include <any>

#include "engine/core/Clock.h"
#include "framework/core/ISaveData.h"
#include "framework/core/Singleton.h"
#include "online/records/GiftRecords.h"
#include "online/records/ProfileRecords.h"
#include "online/records/RankingRecords.h"
#include "online/transport/UWRManager.h"

enum class eCopyState;
enum class eLeagueType : int;
struct Belongings;
struct ChestReward;
struct ConfigEventTeamChestGiftCode;
struct ConfigEventTeamChestRecord;
struct ConfigTeamChestLeagueMyTeamRecord;
struct ConfigTeamChestLeagueRankingRecord;
struct MyTeamFullInfoData;
struct MyTeamInfo;
struct PrimitiveRewardInfo;
struct TeamBodyData;
struct TeamFindData;
struct TeamFindInfo;
struct TeamFullInfo;

// Replies that are kept for a while; each kind has one type of value.
enum class eOnlineCacheType : int {
  FindTeamInfo,             // std::vector<TeamFindInfo>
  GlobalRankCurrentPlayer,  // RankingPlayerData, also the next two
  GlobalRankLastPlayer,
  LocalRankPlayer,
  RankCurrentTeam,          // RankingTeamData, also the next
  RankLastTeam,
  HallOfFame,               // OnlineHallOfFameData
  GameToken,                // std::string
  MyTeamFullInfo            // MyTeamFullInfoData; without a teamid: in no team
};

// Places in ProfileFullInfo::resInt.
enum class eResourceType : int { Coin, Bomb, Rainbow, Thunder, Laser };

class OnlineManager : public SingletonMono<OnlineManager>, public ISaveData {
  FIELDS(OnlineManager)
  struct OfPlayer {  // what the servers have told of him: emptied as a whole when another one plays
    std::vector<OnlineGiftInfo> GiftRankings, GiftInbox;
    bool hasNewGiftInbox = false;
    std::string CacheTeamid, DateJoinTeam;
  };
  struct OfAccount {  // what this device knows of his account's copy; see online/accounts/CopyState.h
    std::string ProfileHash;       // of the data that device and server last agreed on
    std::string AgreedAccount;     // whose copy that was; its writes stand in the profile
    std::string WriterName;        // of this device among them
    bool IsReplacingCopy = false;  // his own progress is to replace the copy, and isn't uploaded yet
    std::string SentBackup;        // a mark of an upload that nobody has confirmed yet
    std::string AgreedBelongings;  // a mark of what he owned in the copy that device and server last agreed on
    std::vector<std::string> BlockList;  // whom he has muted here, and the copy doesn't. Older games kept all of them there
  };
  struct OnlineDataSave : OfPlayer, OfAccount {  // the rest is the device's, whoever plays
    FIELDS(OnlineDataSave)
    ProfileFullInfo ProfileGame;   // its progress, as the servers read it
    bool IsUpdateCountry = false;  // the country is known for sure
    OnlineEventInfo EventRanking;
    bool IsShowNotifyRanking = true;
    std::vector<std::string> DeleteGiftIds;  // of older games; see ClaimedGifts.h
    std::string TeamToPay;                   // the name of a team that he founds, until its price is paid
    bool IsFirstTimeLoginSocial = false;     // the reward for it has been shown
    int64_t LastTimeUpdatePriceConvert = -1;
    float CheatAddHour = 0;
  };
  OnlineDataSave Data;

  static constexpr double CACHE_DATA_TIME = 300;  // seconds

  static inline constinit Event<> EventOnConflictData;           // the cloud copy tells another story than this device
  static inline constinit Event<bool> EventOnUpdateNotifyRanking;
  static inline constinit Event<> EventOnChangePlayerInfo;       // the player has changed name or picture
  static inline constinit Event<> EventOnBlockUser;
  static inline constinit Event<int> EventServerIconNotifyMark;  // as in ResponsePostUserData

  // ---- Requests
  static bool CanRequestAPI();        // logged in, and the servers are open
  static bool CanRequestSocialAPI();  // with an account, too
  static std::string GetGameURL(const std::string& api, const std::vector<std::string>& args = {});
  static void StopConnectServer();

  // ---- Replies that are kept
  template <class T>
  void AddOnlineDataCache(eOnlineCacheType type, T data) {
    cache.Set(type, {std::move(data), Clock::SinceStart() + CACHE_DATA_TIME});
  }
  template <class T>
  std::optional<T> GetOnlineDataCache(eOnlineCacheType type) const {
    const T* data = HasOnlineDataCache(type) ? std::any_cast<T>(&cache.Find(type)->data) : nullptr;
    return data ? std::optional<T>(*data) : std::nullopt;
  }
  bool HasOnlineDataCache(eOnlineCacheType type) const;
  // Forgets replies of these kinds; when none are named, of all that the player himself may change.
  void ClearOnlineDataCache(const std::vector<eOnlineCacheType>& types = {});

  // ---- The player
  const ProfileFullInfo& ProfileGame();  // as he is now
  const std::string& UserId() const { return Data.ProfileGame.userid; }
  bool IsUserIdEmpty() const { return UserId().empty(); }
  bool IsPlayer(const std::string& userId) const { return userId == UserId(); }
  int ProfileLevelMax() { return ProfileGame().levelMax; }
  int ProfileTotalStar() { return ProfileGame().totalStar; }
  int CurrentLeague() const { return Data.ProfileGame.league; }
  eLeagueType CurrentLeagueType() const { return eLeagueType(CurrentLeague()); }
  void UpdateLeague(int league);

  const std::string& ProfileHash() const { return Data.ProfileHash; }
  // The hash that requests tell, to go on with the copy. While his own progress replaces that, only the upload tells it.
  std::string HashToTell(bool writesCopy) const { return Data.IsReplacingCopy && !writesCopy ? "" : ProfileHash(); }
  void SetProfileHash(const std::string& hash);
  float CheatAddHour() const { return Data.CheatAddHour; }
  void SetCheatAddHour(float hours);  // by which the clock goes ahead

  bool HasCountryCode() const { return !GetCountryCode().empty(); }
  const std::string& GetCountryCode() const { return Data.ProfileGame.countryCode; }  // lower case; "" while unknown
  void SetCountryCode(const std::string& code);
  void ResetCountry();  // it is asked for again at the next start
  int GetUserTier() const;  // 1 in the richest countries, else 3

  // Who plays now, as the server says. For another one than before his team and mail are asked for at once; a guest has no copy.
  void UpdateNewUserIdGuest(const std::string& userid);

  // Asks who the player is, and remembers it.
  Task<bool> GetProfile();
  Task<std::optional<ProfileData>> GetProfileWhenLogOutSocial(bool ofNextGuest = false);
  // True also when the server has nothing to compare it with yet.
  Task<bool> PostProfile();

  // ---- .Rankings. Each gives none when it can't be had; what is known stays so for five minutes.
  Task<bool> PostScore(int amountStar, std::vector<ScoreBodyDataAddInfo> infos);
  Task<bool> PostScore(int amountStar) { return PostScore(amountStar, {}); }
  // The first page, or (`isLoadNewData`) the next one together with all before it. A local ranking has no seasons.
  Task<std::optional<RankingPlayerData>> GetRankingPlayerOnline(bool isLoadNewData, bool isGlobal, bool isCurrentSeason);
  std::optional<RankingPlayerData> GetRankingPlayerCache(bool isGlobal, bool isCurrentSeason) const;
  // May there be more than these rows?
  bool CanLoadMorePlayerCache(int amount, bool isGlobal, bool isCurrentSeason) const;
  Task<std::optional<RankingTeamData>> GetRankingTeamOnline(bool isCurrentSeason);
  std::optional<RankingTeamData> GetRankingTeamCache(bool isCurrentSeason) const;
  Task<std::optional<OnlineHallOfFameData>> GetHallOfFameOnline();  // the newest first, a year at most
  std::optional<OnlineHallOfFameData> GetHallOfFameCache() const;
  // Other players' scores in this level, from 1.
  Task<std::optional<LevelScoresResponse>> GetRandomUserScores(int level);
  // The season; the ranking gets a badge when a new one has begun.
  Task<> UpdateEventRanking();
  const OnlineEventInfo& EventRanking() const { return Data.EventRanking; }
  bool IsShowNotifyRanking() const { return Data.IsShowNotifyRanking; }
  void SetIsShowNotifyRanking(bool show);

  // ---- .Gifts. Who gives a gift's rewards calls AddToDeleteGift in the same step: from then on it is gone for good here,
  // whether the server has heard of it or not.
  Task<bool> UpdateGiftData();
  Task<bool> TryUpdateGiftDataWithTimeConstraint();  // when the last look is five minutes old
  Task<bool> CheckDeleteGiftServer();                // tells the server which gifts have been claimed; true: it knows all
  void AddToDeleteGift(const std::string& giftId);
  // Gives what is in these gifts, all together, and shows it. A second tap finds nothing.
  void ClaimGifts(const std::vector<std::string>& giftIds);
  void ClaimGifts(const std::vector<std::string>& giftIds, ChestReward show);  // with another title, chest or end
  void AddToDeleteGiftTeamChest(const std::string& giftId);  // of a gift that stands in neither list
  const std::vector<OnlineGiftInfo>& GiftRankings() const { return Data.GiftRankings; }
  const std::vector<OnlineGiftInfo>& GiftInbox() const { return Data.GiftInbox; }
  bool HasGiftInInbox() const { return !Data.GiftInbox.empty(); }
  bool HasNewGiftInbox() const { return Data.hasNewGiftInbox; }
  void SetHasNewGiftInbox(bool has);
  static inline constinit Event<const std::vector<OnlineGiftInfo>&> OnGiftInboxChanged;
  Task<bool> PostCheatUpgradeVersion();  // asks for the gift of an update
  bool HasUpdateGift() const;            // it lies in the mailbox

  // ---- .Teams. TeamManager holds the player's own team; these ask the server, and keep that up to date. True when it was done.
  static inline bool IsLeavingTeam = false;
  bool IsFoundingTeam = false;  // the server has been asked, and has not answered yet
  Task<bool> PostCreateTeam(TeamBodyData body);
  Task<bool> PostJoinTeam(std::string teamId);
  Task<std::optional<std::string>> PostLeaveTeam();  // the name of the team that was left
  Task<bool> PostKickMember(std::string memberId);
  Task<bool> PutEditTeam(TeamBodyData body);
  // Teams that the player may join: the first page, or the next one together with all before it.
  Task<std::optional<std::vector<TeamFindInfo>>> GetFindTeamAll(bool isLoadNewData);
  Task<std::optional<TeamFindData>> FindTeamByName(std::string name);
  Task<std::optional<TeamFullInfo>> GetInfoTeam(std::string teamId);
  // Without a teamid: the player is in no team.
  Task<std::optional<MyTeamFullInfoData>> GetMyTeamInfo();
  Task<std::string> GetGameToken();  // the key to the team's chat; "" when there is none
  static std::string GetMyInfoValue(const MyTeamInfo& myInfo, const std::string& key);
  const std::string& CacheTeamid() const { return Data.CacheTeamid; }
  const std::string& TeamToPay() const { return Data.TeamToPay; }
  void SetTeamToPay(const std::string& name) { Change(Data.TeamToPay, name); }
  void SetCacheTeamid(const std::string& id) { Change(Data.CacheTeamid, id); }
  const std::string& DateJoinTeam() const { return Data.DateJoinTeam; }
  void SetDateJoinTeam(const std::string& date) { Change(Data.DateJoinTeam, date); }
  int TotalAvailableTeam() const { return totalAvailableTeam; }
  // Whose messages the player doesn't want to see; his progress keeps them.
  void BlockUser(const std::string& userId);
  void UnblockUser(const std::string& userId);
  bool IsBlockUser(const std::string& userId) const;

  // ---- .TeamChest: of the running events; none when there is no answer
  Task<std::optional<ConfigEventTeamChestRecord>> GetTeamChestInfoOnline();
  Task<std::optional<ConfigEventTeamChestGiftCode>> GetTeamChestGift();  // the gifts themselves come by mail
  // IsTeamChestLeagueNotExist: the player's team is in no league.
  Task<std::optional<ConfigTeamChestLeagueMyTeamRecord>> GetTeamChestLeagueMyTeamInfo();
  Task<std::optional<ConfigTeamChestLeagueRankingRecord>> GetTeamChestLeagueRankingInfo();
  Task<std::vector<OnlineGiftInfo>> GetTeamChestLeagueGiftInfo();

  // ---- .Backup: the copy of the player's progress that comes with his account
  enum class eBackup { Failed, Same, Conflict };
  // Compares the copy with this device. When there is none yet, this device's progress becomes it. What gets no answer is tried
  // again until there is one, and so are uploads.
  Task<eBackup> GetProfileBackup();
  // Never over a copy that this device doesn't know: that is a conflict, which the home settles.
  Task<eBackup> PostProfileBackup();
  Task<eBackup> PostNewBelongings();     // when the copy lacks some, and the server hasn't refused just them
  Task<bool> OverwriteProfileBackup();   // the player has chosen this device
  Task<bool> PostResolveRestore();       // both are the same
  Task<bool> DeleteProfileBackup();
  eCopyState CopyState();
  bool HasCloudData() const { return backupData.has_value(); }
  const ProfileFullInfo& CloudData() const { return backupData->userData; }
  void DropCloudData() { backupData.reset(); }  // the server has another one by now
  bool IsBackupAgreed() const { return backupData && backupData->dataHash == ProfileHash(); }  // but he may have won more since
  bool IsCopyOfNewerGame() const;        // then this game can do nothing with it
  bool IsDeviceOfOtherAccount() const;   // its progress was last another account's
  Belongings DeviceBelongings();
  Belongings ChoiceOf(bool cloud);       // what he owns with the cloud's progress, or this device's
  // What he owns by his own doing: a mark, and whether that is just what was agreed on. Payments come along anyway, and so does
  // what his other devices get by themselves, too: whoever gives it says `CountAsAgreed` if this was so before.
  std::string OwnMark();
  bool OwnsWhatWasAgreed() { return OwnMark() == Data.AgreedBelongings; }
  void CountAsAgreed();
  // The server doesn't know the player any more, or is another one: whatever it holds, he hasn't seen it.
  void ForgetAgreement();
  // The next start begins with the cloud's progress; see ChosenProgress.h. False: it can't be written, and all stays as it is.
  bool TakeCloudData();
  void OverrideCloudToGameData(const ProfileFullInfos& cloud);  // at that start
  // What a payment has given is the player's in either progress. `asAgreed` is what OwnsWhatWasAgreed said before it was given.
  void NotePaidGoods(const PaidGoods& paid, bool asAgreed);

  // ---- The record
  void Awake() override;
  void RegisterSaveData() override;
  std::string GetData() override;
  void SetData(const std::string& data) override;
  void OnAllDataLoaded() override;
  void Save();
  void OnApplicationPause(bool paused) override;

 private:
  template <class T>
  void Change(T& field, const T& value) {
    if (field == value) return;
    field = value;
    SetDataChanged();
  }
  // The game server's reply; none when there was no answer, or when the player has become somebody else meanwhile.
  template <class T>
  Task<std::optional<T>> Ask(std::string method, std::string url, std::string body = "",
                             UWROptions options = UWROptions::Account()) {
    std::string player = UserId(), hash = ProfileHash();
    UWRReply answer = co_await UWRManager::I->Send(method, url, body, options);
    std::optional<T> reply = answer ? ReadReply<T>(answer.text) : std::nullopt;
    if (!player.empty() && player != UserId()) reply.reset();
    if (reply && !reply->IsSuccess()) reply->CheckServerStatus();
    if (reply && reply->IsHashNotMatch() && hash == ProfileHash()) OnHashNotMatch();
    co_return reply;
  }
  void SetUserId(const std::string& userid);
  Task<> PostStarScore(int amount);
  // In place of a mere refusal, some calls tell that the cloud copy is not what this device last agreed on.
  void OnHashNotMatch();

  template <class T>
  Task<std::optional<T>> GetTeamChestLeague();

  struct PlayerRanking {
    eOnlineCacheType cache;
    int OnlineManager::* total;
  };
  static PlayerRanking Which(bool isGlobal, bool isCurrentSeason);
  void UpdateNameAvatar();
  void UpdateGameplayValue();
  void UpdateResourceValue();
  void UpdateAttributeValue();
  void UpdatePiggyBankValue();

  Task<> GiveConnectedReward();
  // The server's copy, as it is after all that this device has sent; none when it can't be had.
  Task<std::optional<ProfileFullData>> AskForBackup();
  Task<eBackup> UploadBackup();
  static eBackup TryLater();
  void Agree(const ProfileFullInfos& confirmed);
  bool IsAllIn() const;  // payments and his choice of this device outlive it only once the copy has them
  bool IsRefused();
  void RememberWrites(const CopyWrites& writes);
  CopyWrites NextWrites();
  void EnterTeam(const MyTeamFullInfoData& team);
  void TakeGifts(const OnlineGiftData* reply);

  Task<> UpdateCountry();
  Task<> UpdatePriceConvert();
  void ApplyPriceConvertFromSave();

  struct CachedReply {
    std::any data;
    double until = 0;
  };
  Map<eOnlineCacheType, CachedReply> cache;

  // Rows asked for so far: where the next page begins.
  int totalGlobalCurrentPlayer = 0, totalGlobalLastPlayer = 0, totalLocalPlayer = 0, totalAvailableTeam = 0;
  double lastUpdateGiftData = 0;
  bool isDeletingGifts = false;
  int giftUpdates = 0;                         // only the newest one may change the lists
  std::optional<ProfileFullInfos> backupData;  // the cloud copy, as this run has last heard of it
  std::string refusedBelongings;               // a mark: the server doesn't take them
  bool isUploading = false;
  int uploads = 0;                             // begun in this run
};
