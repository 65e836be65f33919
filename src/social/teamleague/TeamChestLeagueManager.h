// TeamChestLeagueManager.h: the league in which teams race. A round lasts a week, and each new level that a member wins
// counts for the team and fills its chest. A team whose chest gets full begins the next round a league higher. A team's
// place in its league brings a prize for all members who have helped.
//
// The server counts, ranks, and gives the prizes. The game asks it when the event starts, when the player's team changes, and
// when the player opens the league.
#pragma once
#include "engine/routines/Routine.h"
#include "liveops/BaseDynamicEvent.h"
#include "liveops/EventArtConfigs.h"
#include "liveops/tables/EventItemInfo.h"
#include "services/messages/GiftRecords.h"
#include "services/messages/TeamChestRecords.h"

enum class eChestType : int;

struct ConfigTeamChestLeagueLevelRecord {
  FIELDS(ConfigTeamChestLeagueLevelRecord)
  eTeamLeagueType chestLevel = eTeamLeagueType::Bronze;
  int finishScore = 0;  // With this score its chest is full.
  eTeamLeagueType chestNextLevel = eTeamLeagueType::Bronze;
};
struct ConfigTeamChestLeagueRewardRecord : RewardLists {
  FIELDS(ConfigTeamChestLeagueRewardRecord)
  eTeamLeagueType chestLevel = eTeamLeagueType::Bronze;
  int rank = 0;  // This row holds from this place on, up to the next row.
};

struct EventSlip;

class TeamChestLeagueManager : public DynamicEvent<TeamChestLeagueManager> {
  FIELDS(TeamChestLeagueManager)
  static const eDynamicEventType TYPE;
  static constexpr const char* SAVE_NAME = "TeamChestLeagueSave";
  static constexpr const char *KEY_UNLOCK_LEVEL = "UnlockLevel", *KEY_ROUND_TIMES = "RoundTimes", *KEY_CONFIG_URL = "ConfigURL",
                              *KEY_CONFIG_REWARD_URL = "ConfigRewardURL";
  // What the server has told of one team. It begins anew when the player changes the team.
  struct TeamState {
    std::string team;                                           // its id
    std::vector<ConfigTeamChestLeagueMyTeamInfo> myTeamList;    // its members, by their score
    std::vector<ConfigTeamChestLeagueRankingInfo> rankingList;  // teams in the same league, by their place
    std::optional<ConfigTeamChestLeagueInfo> chestInfo;
    eTeamLeagueType currentTeamLeague = eTeamLeagueType::Bronze;
    int currentRound = -1;
    bool isEventNotFound = false;    // The team is in no league.
    bool isFinishProgress = false;   // The chest of this round is full.
    bool isShowPopupResult = false;  // The player has seen that it is full.
    int shownScore = 0;              // the team's score when the player saw it last

    void TakeMembers(const ConfigTeamChestLeagueMyTeamData& reply);
  };
  struct SaveData : BaseDynamicEventSaveData, TeamState {
    FIELDS(SaveData)
    std::vector<std::string> claimGiftIds;
  };
  SaveData saveData;

  TeamChestLeagueManager() {
    KeyDict = {{KEY_UNLOCK_LEVEL, ""}, {KEY_ROUND_TIMES, ""}};
    KeyUrlDict = {{KEY_CONFIG_URL, ""}, {KEY_CONFIG_REWARD_URL, ""}};
  }

  // ---- As the server told it last
  bool IsConfigReady() const { return saveData.chestInfo && !saveData.myTeamList.empty() && !saveData.rankingList.empty(); }
  bool CanShowInMain() const;
  bool CanShowInChat() const;
  int64_t endRoundTime() const;
  int Score() const { return saveData.chestInfo ? saveData.chestInfo->score : 0; }
  int GetCurrentTeamRanking() const;  // its place in the league; 0: none
  // The chest that stands for a league. Higher leagues have better ones.
  static eChestType ChestOf(eTeamLeagueType league);
  eTeamLeagueType GetNextLeague() const;                      // the league to which a full chest leads
  bool IsLastRound() const;                                   // After the last round all teams begin again in the lowest league.
  bool HasScored() const;                                     // In this round, so the player gets its prize.
  std::vector<PrimitiveRewardInfo> GetPrize(int rank) const;  // for a place in the team's league
  bool HasGift() const { return !gifts.empty(); }             // A prize of an earlier round waits.

  // ---- Orders
  Task<> UpdateConfigOnline();  // Asks the server for the league as it is now.
  // Counts down to the end of the round, and then asks the server for the next one.
  void ShowTimeOfRound(TimeBoardItem& board);
  void SetShown();              // The player has seen the team's score.
  void ClaimGifts();
  static inline constinit Event<> OnBoardChanged;

  // ---- The life of the event
  EVENT_PROGRESSION_TYPE ProgressType() const override { return EVENT_PROGRESSION_TYPE::Combo; }
  int GetClaimableRewardCount() const override { return int(gifts.size()); }
  void RegisterCallback() override;
  bool HandleConfig() override;
  void OnRunning() override { UpdateConfigOnline(); }

 private:
  Routine CRAskForNextRound();
  void OnTeamForgotten();
  void NoteTeam();
  void OnMyTeamInfoChanged();
  Task<> UpdatePrizes();
  EventSlip Problem() const;
  std::vector<std::string> RoundTimes() const;  // in seconds, as the settings write them

  std::vector<ConfigTeamChestLeagueLevelRecord> listConfig;
  std::vector<ConfigTeamChestLeagueRewardRecord> listConfigReward;
  RoutineHandle crNextRound;
  std::vector<OnlineGiftInfo> gifts;  // prizes of earlier rounds
};
