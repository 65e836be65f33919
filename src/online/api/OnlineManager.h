// OnlineManager.h: all that the game asks its own server for the player: profile, rankings, gifts and teams.
//
//   const bool hasJoined = co_await OnlineManager::I->PostJoinTeam(teamId);
//
// While the player is not logged in, or the servers are closed, nothing is sent, and the caller hears at once that it
// failed. An answer is dropped when another player uses the device by then.
//
// Each job has a .cpp file, named at its section below. OnlineManager.cpp holds the record, the kept replies and the profile.
#pragma once
#include <any>
#include <cassert>

#include "engine/core/Clock.h"
#include "framework/core/ISaveData.h"
#include "framework/core/Singleton.h"
#include "online/accounts/Agreement.h"
#include "services/messages/GiftRecords.h"
#include "services/messages/ProfileRecords.h"
#include "services/messages/RankingRecords.h"
#include "services/server/UWRManager.h"

enum class eBackup;
enum class eLeagueType : int;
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

// Replies that are kept for a while. Each kind has one type of value.
enum class eOnlineCacheType : int {
  FindTeamInfo,             // std::vector<TeamFindInfo>
  GlobalRankCurrentPlayer,  // RankingPlayerData, like the next two
  GlobalRankLastPlayer,
  LocalRankPlayer,
  RankCurrentTeam,  // RankingTeamData, like the next one
  RankLastTeam,
  HallOfFame,     // OnlineHallOfFameData
  GameToken,      // std::string
  MyTeamFullInfo  // MyTeamFullInfoData; without a `teamid` the player is in no team
};

// Long lists come in pages. The answer to `Next` holds all earlier pages, too.
enum class ePage { First, Next };

// Rankings of players: those of the player's country, which have no seasons, and those of the world.
enum class ePlayerRanking { Local, CurrentSeason, LastSeason };

class OnlineManager : public SingletonMono<OnlineManager>, public ISaveData {
  FIELDS(OnlineManager)
  // What the server has told of the player who uses this device now. Begins anew when another player does.
  struct OfPlayer {
    std::vector<OnlineGiftInfo> GiftRankings, GiftInbox;
    bool hasNewGiftInbox = false;  // The mailbox has a badge.
    std::string CacheTeamid, DateJoinTeam;
  };
  struct OnlineDataSave : OfPlayer, Agreement {
    FIELDS(OnlineDataSave)
    ProfileFullInfo ProfileGame;   // the player's progress in the form in which servers read it; ProfileGame() updates it
    bool IsUpdateCountry = false;  // The country is known for sure, and isn't asked for again.
    OnlineEventInfo EventRanking;  // the season of the rankings
    bool IsShowNotifyRanking = true;
    std::vector<std::string> BlockList;      // muted players that the account's copy lacks; before 31 December 2026: all
    std::vector<std::string> DeleteGiftIds;  // gifts claimed before 29 December 2026; ClaimedGifts takes them over
    std::string TeamToPay;                   // the name of a team that the player founds, until its price is paid
    bool IsFirstTimeLoginSocial = false;     // The reward for the first sign-in was given.
    int64_t LastTimeUpdatePriceConvert = -1;
    float CheatAddHour = 0;
  };
  OnlineDataSave Data;  // Only this class changes it, and those to which it hands its jobs; tests prepare it.

  static constexpr double CACHE_DATA_TIME = 300;  // seconds for which a reply is kept

  static inline constinit Event<> EventOnConflictData;  // The server's copy differs from the one that this device agreed on.
  static inline constinit Event<bool> EventOnUpdateNotifyRanking;
  static inline constinit Event<> EventOnChangePlayerInfo;  // The player has a new name or picture.
  static inline constinit Event<> EventOnBlockUser;
  static inline constinit Event<int> EventServerIconNotifyMark;  // something new for the player: a mark of ResponsePostUserData

  // ---- Requests
  static bool CanRequestAPI();        // The player is logged in, and the servers are open.
  static bool CanRequestSocialAPI();  // The player has also signed in to an account.
  static std::string GetGameURL(const std::string& api, const std::vector<std::string>& args = {});
  static void StopConnectServer();
  // Sends a request to the game server, and reads the reply. Gives none if there was no answer, if nothing may be sent now
  // (CanRequestAPI), or if another player uses the device when the answer comes. The log tells which it was.
  template <class T>
  Task<std::optional<T>> Ask(std::string method, std::string url, std::string body = "",
                             UWROptions options = UWROptions::Account()) {
    if (!CanRequestAPI()) co_return NoReply(url, "not sent, nobody is logged in or the servers are closed");
    const std::string player = UserId(), hash = ProfileHash();
    UWRReply answer = co_await UWRManager::I->Send(method, url, body, options);
    std::optional<T> reply = answer ? ReadReply<T>(answer.text) : std::nullopt;
    const bool isOtherPlayer = !player.empty() && player != UserId();
    if (isOtherPlayer) co_return NoReply(url, "another player uses this device by now");
    if (!reply) co_return reply;
    if (!reply->IsSuccess()) reply->CheckServerStatus();
    if (reply->IsHashNotMatch() && hash == ProfileHash()) OnHashNotMatch();
    co_return reply;
  }

  // For questions: gives none also if the server refuses to answer.
  template <class T>
  Task<std::optional<T>> Fetch(std::string url) {
    std::optional<T> reply = co_await Ask<T>("GET", url);
    if (reply && !reply->IsSuccess()) reply.reset();
    co_return reply;
  }

  // ---- Kept replies
  template <class T>
  void AddOnlineDataCache(eOnlineCacheType type, T data) {
    cache.Set(type, {std::move(data), Clock::SinceStart() + CACHE_DATA_TIME});
  }
  template <class T>
  std::optional<T> GetOnlineDataCache(eOnlineCacheType type) const {
    if (!HasOnlineDataCache(type)) return std::nullopt;
    const T* data = std::any_cast<T>(&cache.Find(type)->data);
    assert(data && "each kind has one type of value: see eOnlineCacheType");
    return data ? std::optional<T>(*data) : std::nullopt;
  }
  bool HasOnlineDataCache(eOnlineCacheType type) const;
  // Forgets replies of these kinds. If none are named, it forgets those that change when the player wins a level or edits the
  // profile.
  void ClearOnlineDataCache(const std::vector<eOnlineCacheType>& types = {});

  // ---- The player
  const ProfileFullInfo& ProfileGame();  // Brings the profile up to date first.
  const std::string& UserId() const { return Data.ProfileGame.userid; }
  bool IsUserIdEmpty() const { return UserId().empty(); }
  bool IsPlayer(const std::string& userId) const { return userId == UserId(); }
  int ProfileLevelMax() { return ProfileGame().levelMax; }
  int ProfileTotalStar() { return ProfileGame().totalStar; }
  int CurrentLeague() const { return Data.ProfileGame.league; }
  eLeagueType CurrentLeagueType() const { return eLeagueType(CurrentLeague()); }
  void UpdateLeague(int league);
  float CheatAddHour() const { return Data.CheatAddHour; }
  void SetCheatAddHour(float hours);  // Puts the online clock forward.

  // The server has told which player uses this device. If it is another one than before, this asks for that player's team and
  // mail.
  void UpdateNewUserIdGuest(const std::string& userid);
  // Asks the server who the player is, and remembers it.
  Task<bool> GetProfile();
  // Sends the profile. Also true if the server has nothing yet with which to compare it.
  Task<bool> PostProfile();

  // ---- .Country: where the player lives
  bool HasCountryCode() const { return !GetCountryCode().empty(); }
  const std::string& GetCountryCode() const { return Data.ProfileGame.countryCode; }  // in lower case; "" while unknown
  bool IsCountryCertain() const { return Data.IsUpdateCountry; }                      // not merely guessed from the language
  void SetCountryCode(const std::string& code);
  void ResetCountry();      // The next start asks for the country again.
  int GetUserTier() const;  // 1 in the richest countries, 3 elsewhere

  // ---- .Rankings. Each gives none if there is no answer.
  Task<bool> PostScore(int amountStar, std::vector<ScoreBodyDataAddInfo> infos);
  Task<bool> PostScore(int amountStar) { return PostScore(amountStar, {}); }
  Task<std::optional<RankingPlayerData>> GetRankingPlayerOnline(ePage page, ePlayerRanking ranking);
  std::optional<RankingPlayerData> GetRankingPlayerCache(ePlayerRanking ranking) const;
  bool CanLoadMorePlayerCache(int amount, ePlayerRanking ranking) const;  // May more than this amount of players be ranked?
  Task<std::optional<RankingTeamData>> GetRankingTeamOnline(bool isCurrentSeason);
  std::optional<RankingTeamData> GetRankingTeamCache(bool isCurrentSeason) const;
  Task<std::optional<OnlineHallOfFameData>> GetHallOfFameOnline();  // the last six seasons, the newest first
  std::optional<OnlineHallOfFameData> GetHallOfFameCache() const;
  Task<std::optional<LevelScoresResponse>> GetRandomUserScores(int level);  // other players' scores in this level, from 1
  // Asks which season runs. The ranking gets a badge if it is a new one.
  Task<> UpdateEventRanking();
  const OnlineEventInfo& EventRanking() const { return Data.EventRanking; }
  bool IsShowNotifyRanking() const { return Data.IsShowNotifyRanking; }
  void SetIsShowNotifyRanking(bool show);

  // ---- What waits for the player on the server. GiftBox and ClaimedGifts do the work; see there.
  Task<bool> UpdateGiftData();
  Task<bool> TryUpdateGiftDataWithTimeConstraint();  // See GiftBox::RefreshIfOld.
  // Notes a gift as claimed, for code that gives the goods itself. It must do so in the same step, and only if this returns
  // true: otherwise the gift isn't there any more.
  [[nodiscard]] bool AddToDeleteGift(const std::string& giftId);
  void AddToDeleteGiftTeamChest(const std::string& giftId);  // the same for a gift that is in neither list
  // Tells the server which gifts were claimed. True when it knows all.
  Task<bool> CheckDeleteGiftServer();
  const std::vector<OnlineGiftInfo>& GiftRankings() const { return Data.GiftRankings; }
  const std::vector<OnlineGiftInfo>& GiftInbox() const { return Data.GiftInbox; }
  bool HasGiftInInbox() const { return !Data.GiftInbox.empty(); }
  bool HasNewGiftInbox() const { return Data.hasNewGiftInbox; }
  void SetHasNewGiftInbox(bool has);
  static inline constinit Event<const std::vector<OnlineGiftInfo>&> OnGiftInboxChanged;
  Task<bool> PostCheatUpgradeVersion();  // Asks for the gift that thanks the player for an update.

  // ---- .Teams: requests about teams. TeamManager knows the player's own team, and these keep that up to date. Those that
  // give a bool tell whether it was done.
  // The player has asked to leave, or to enter a team from another one, and there is no answer yet.
  static bool IsLeavingTeam() { return isLeavingTeam; }
  Task<bool> PostCreateTeam(TeamBodyData body);          // TeamFounding does the work.
  // `teamToLeave`: the team that the player leaves for this one.
  Task<bool> PostJoinTeam(std::string teamId, std::string teamToLeave = "");
  // Sends a request that brings the player into a team, and perhaps out of another one.
  Task<std::optional<MyTeamFullInfoData>> AskToEnter(std::string url, std::string body);
  Task<std::optional<std::string>> PostLeaveTeam();  // the name of the team that the player has left
  Task<bool> PostKickMember(std::string memberId);
  Task<bool> PutEditTeam(TeamBodyData body);
  Task<std::optional<std::vector<TeamFindInfo>>> GetFindTeamAll(ePage page);  // teams that the player may join
  Task<std::optional<TeamFindData>> FindTeamByName(std::string name);
  Task<std::optional<TeamFullInfo>> GetInfoTeam(std::string teamId);
  Task<std::optional<MyTeamFullInfoData>> GetMyTeamInfo();  // Its `teamid` is empty if the player is in no team.
  Task<std::string> GetGameToken();                         // for the team's chat; "" if there is none
  static std::string GetMyInfoValue(const MyTeamInfo& myInfo, const std::string& key);
  // Was the last page full, so that there may be another one? `count`: how many teams GetFindTeamAll has told so far.
  bool CanLoadMoreTeams(int count) const { return count >= totalAvailableTeam; }

  // Facts about the player's team, which TeamManager keeps here.
  const std::string& CacheTeamid() const { return Data.CacheTeamid; }
  void SetCacheTeamid(const std::string& id) { Change(Data.CacheTeamid, id); }
  const std::string& DateJoinTeam() const { return Data.DateJoinTeam; }
  void SetDateJoinTeam(const std::string& date) { Change(Data.DateJoinTeam, date); }
  const std::string& TeamToPay() const { return Data.TeamToPay; }
  void SetTeamToPay(const std::string& name) { Change(Data.TeamToPay, name); }

  // Muted players, whose messages the player doesn't want to see. MutedPlayers does the work.
  void BlockUser(const std::string& userId);
  void UnblockUser(const std::string& userId);
  bool IsBlockUser(const std::string& userId) const;

  // ---- .TeamChest: the events in which a team fills a chest. Each gives none if there is no answer.
  Task<std::optional<ConfigEventTeamChestRecord>> GetTeamChestInfoOnline();
  Task<std::optional<ConfigEventTeamChestGiftCode>> GetTeamChestGift();  // Asks for the prize, which then comes by mail.
  // IsTeamChestLeagueNotExist() is true if the player's team is in no league.
  Task<std::optional<ConfigTeamChestLeagueMyTeamRecord>> GetTeamChestLeagueMyTeamInfo();
  Task<std::optional<ConfigTeamChestLeagueRankingRecord>> GetTeamChestLeagueRankingInfo();
  Task<std::optional<std::vector<OnlineGiftInfo>>> GetTeamChestLeagueGiftInfo();

  // ---- The account's copy of the progress. AccountCopy does the work; see there.
  Task<eBackup> GetProfileBackup();
  Task<eBackup> PostProfileBackup();
  Task<bool> PostResolveRestore();
  Task<bool> DeleteProfileBackup();
  const ProfileFullInfo& CloudData() const;
  const std::string& ProfileHash() const { return Data.ProfileHash; }
  // Puts a copy in place of this device's progress, at the start of the game, when all records are loaded (see
  // ChosenProgress).
  void OverrideCloudToGameData(const ProfileFullInfos& chosen);

  // ---- The record
  void Awake() override;
  void RegisterSaveData() override;
  std::string GetData() override;
  void SetData(const std::string& data) override;
  void OnAllDataLoaded() override;
  void Save();

 private:
  static std::nullopt_t NoReply(const std::string& url, const char* reason);
  template <class T>
  void Change(T& field, const T& value) {
    if (field == value) return;
    field = value;
    SetDataChanged();
  }

  void OnHashNotMatch();

  // ---- The player
  void SetUserId(const std::string& userid);
  Task<> PostStarScore(int amount);
  int starReports = 0;  // begun in this run

  // ---- Country
  Task<> UpdateCountry();
  Task<bool> AskForCountry();
  void NoteCountry(const std::string& code);

  // ---- Rankings, teams
  template <class T>
  Task<std::optional<T>> GetTeamChestLeague();

  struct CachedReply {
    std::any data;
    double until = 0;  // seconds since the game's start
  };
  Map<eOnlineCacheType, CachedReply> cache;

  // How many rows were asked for so far, which is where the next page begins.
  Map<ePlayerRanking, int> askedPlayers;
  int totalAvailableTeam = 0;

  static inline bool isLeavingTeam = false;
};
