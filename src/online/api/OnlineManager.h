// OnlineManager.h: the game server: the player's profile, the cloud copy of his progress, rankings, gifts and teams.
//
//   OnlineManager::I->PostJoinTeam(teamId, {this, &TeamRow::OnJoined}, {this, &TeamRow::OnFailed});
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
#include "online/records/TeamRecords.h"
#include "online/transport/OnlineConfig.h"
#include "online/transport/UWRManager.h"
#include "startup/config/EventArtConfigs.h"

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
  MyTeamFullInfo,           // std::optional<TeamFullInfo>: none is kept too
  MyTeamInfo                // MyTeamInfo
};

// Places in ProfileFullInfo::resInt.
enum class eResourceType : int { Coin, Bomb, Rainbow, Thunder, Laser };

class OnlineManager : public SingletonMono<OnlineManager>, public ISaveData {
  FIELDS(OnlineManager)
  struct OnlineDataSave {
    FIELDS(OnlineDataSave)
    bool IsUpdateCountry = false;  // the country is known for sure
    ProfileFullInfo ProfileGame;
    std::string ProfileHash;       // of the data that device and server last agreed on
    OnlineEventInfo EventRanking;
    bool IsShowNotifyRanking = true;
    std::vector<OnlineGiftInfo> GiftRankings, GiftInbox;
    std::vector<std::string> DeleteGiftIds;  // claimed here, but not yet deleted on the server
    bool hasNewGiftInbox = false;
    std::string CacheTeamid, DateJoinTeam;
    std::vector<std::string> BlockList;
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
  // Of these kinds; when none are named, of all that the player himself may change.
  void ClearOnlineDataCache(const std::vector<eOnlineCacheType>& types = {});

  // ---- The player
  const ProfileFullInfo& ProfileGame() const { return Data.ProfileGame; }
  const std::string& UserId() const { return Data.ProfileGame.userid; }
  bool IsUserIdEmpty() const { return UserId().empty(); }
  bool IsPlayer(const std::string& userId) const { return userId == UserId(); }
  int ProfileLevelMax() const { return Data.ProfileGame.levelMax; }
  int ProfileTotalStar() const { return Data.ProfileGame.totalStar; }
  int CurrentLeague() const { return Data.ProfileGame.league; }
  eLeagueType CurrentLeagueType() const { return eLeagueType(CurrentLeague()); }
  void UpdateLeague(int league);

  const std::string& ProfileHash() const { return Data.ProfileHash; }
  void SetProfileHash(const std::string& hash) { Change(Data.ProfileHash, hash); }
  float CheatAddHour() const { return Data.CheatAddHour; }
  void SetCheatAddHour(float hours) { Change(Data.CheatAddHour, hours); }

  bool HasCountryCode() const { return !GetCountryCode().empty(); }
  const std::string& GetCountryCode() const { return Data.ProfileGame.countryCode; }  // lower case; "" while unknown
  void SetCountryCode(const std::string& code);
  void ResetCountry();  // it is asked for again at the next start
  int GetUserTier() const;  // 1 in the richest countries, else 3

  // Copies what the game knows into the profile.
  Task<> UpdateProfile(bool isAsync);
  void UpdateNameAvatar();
  void UpdateGameplayValue();
  void UpdateResourceValue();
  void UpdateAttributeValue();
  void UpdatePiggyBankValue();
  // A new guest: his data has no history on the server.
  void UpdateNewUserIdGuest(const std::string& userid);

  Task<> GetProfile(Action<bool> callback = {});
  Task<std::optional<ProfileData>> GetProfileWhenLogOutSocial();
  Task<> PostProfile(Action<> callback = {});

  // ---- .Rankings
  Task<> PostScore(int amountStar, std::vector<ScoreBodyDataAddInfo> infos = {}, Action<> onSuccess = {}, Action<> onFail = {});

  // ---- .Backup
  Task<> PostProfileBackup(Action<> callback = {});

  // ---- The record
  void RegisterSaveData() override;
  std::string GetData() override;
  void SetData(const std::string& data) override;
  void OnAllDataLoaded() override;
  void Save();

 private:
  template <class T>
  void Change(T& field, const T& value) {
    if (field == value) return;
    field = value;
    SetDataChanged();
  }
  // The game server's reply; none when there was no answer.
  template <class T>
  Task<std::optional<T>> Ask(std::string method, std::string url, std::string body = "", int timeout = 5) {
    UWROptions options = UWROptions::Account(timeout);
    UWRReply answer = co_await UWRManager::I->Send(method, url, body, options);
    std::optional<T> reply = answer ? ReadReply<T>(answer.text) : std::nullopt;
    if (reply && !reply->IsSuccess()) reply->CheckServerStatus();
    co_return reply;
  }
  void OnHashNotMatch();

  Task<> UpdateCountry();
  Task<> UpdatePriceConvert();
  void ApplyPriceConvertFromSave();

  struct CachedReply {
    std::any data;
    double until = 0;
  };
  Map<eOnlineCacheType, CachedReply> cache;
};
