// TeamChestLeagueManager.h: the team league. Teams race in rounds of a week: each new level that a member wins counts. Who fills his
// chest begins the next round a league higher, and a team's place in its league brings a prize for all who have helped.
//
// The server counts, ranks and gives; the game asks it at the event's start, whenever the team changes, and when somebody looks.
#pragma once
#include "engine/core/Routine.h"
#include "liveops/BaseDynamicEvent.h"
#include "liveops/EventArtConfigs.h"
#include "liveops/EventItemInfo.h"
#include "online/records/GiftRecords.h"
#include "online/records/TeamChestRecords.h"

enum class eChestType : int;

struct ConfigTeamChestLeagueLevelRecord {
  FIELDS(ConfigTeamChestLeagueLevelRecord)
  eTeamLeagueType chestLevel = eTeamLeagueType::Bronze;
  int finishScore = 0;  // that fills its chest
  eTeamLeagueType chestNextLevel = eTeamLeagueType::Bronze;
};
struct ConfigTeamChestLeagueRewardRecord : RewardLists {
  FIELDS(ConfigTeamChestLeagueRewardRecord)
  eTeamLeagueType chestLevel = eTeamLeagueType::Bronze;
  int rank = 0;  // the first one of a tier
};

struct EventSlip;

class TeamChestLeagueManager : public DynamicEvent<TeamChestLeagueManager> {
  FIELDS(TeamChestLeagueManager)
  static const eDynamicEventType TYPE;
  static constexpr const char* SAVE_NAME = "TeamChestLeagueSave";
  static constexpr const char *KEY_UNLOCK_LEVEL = "UnlockLevel", *KEY_ROUND_TIMES = "RoundTimes", *KEY_CONFIG_URL = "ConfigURL",
                              *KEY_CONFIG_REWARD_URL = "ConfigRewardURL";
  struct SaveData : BaseDynamicEventSaveData {
    FIELDS(SaveData)
    std::vector<ConfigTeamChestLeagueMyTeamInfo> myTeamList;  // members, by what they have won
    std::vector<ConfigTeamChestLeagueRankingInfo> rankingList;  // teams of the league, by place
    std::optional<ConfigTeamChestLeagueInfo> chestInfo;
    eTeamLeagueType currentTeamLeague = eTeamLeagueType::Bronze;
    int currentRound = -1;
    bool isEventNotFound = false;  // the team is in no league
    bool isFinishProgress = false;  // this round's chest is full
    bool isShowPopupResult = false;  // the player has seen that it is
    std::vector<std::string> claimGiftIds;
    int shownScore = 0;  // of the team, as he has seen it last
    std::string team;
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
  int GetCurrentTeamRanking() const;  // 0: none
  // Each league has a better chest.
  static eChestType ChestOf(eTeamLeagueType league);
  eTeamLeagueType GetNextLeague() const;  // of a full chest
  bool IsLastRound() const;  // after it all begin anew in the lowest league
  bool HasHelped() const;  // the player, in this round: its prize is his
  std::vector<PrimitiveRewardInfo> GetPrize(int rank) const;  // in this league
  bool HasGift() const { return !gifts.empty(); }

  // ---- Orders
  Task<> UpdateConfigOnline();  // asks the server
  void SetShown();
  void ClaimGifts();
  static inline constinit Event<> OnBoardChanged;

  // ---- The life of the event
  EVENT_PROGRESSION_TYPE ProgressType() const override { return EVENT_PROGRESSION_TYPE::Combo; }
  int GetClaimableRewardCount() const override { return int(gifts.size()); }
  void RegisterCallback() override;
  bool HandleConfig() override;
  void OnRunning() override { UpdateConfigOnline(); }

 private:
  void TakeMembers(const ConfigTeamChestLeagueMyTeamData& reply);
  void OnLeaveTeam();
  void OnTeamForgotten();
  void OnMyTeamInfoChanged();
  Task<> UpdatePrizes();
  EventSlip Problem() const;

  std::vector<ConfigTeamChestLeagueLevelRecord> listConfig;
  std::vector<ConfigTeamChestLeagueRewardRecord> listConfigReward;
  std::vector<OnlineGiftInfo> gifts;  // prizes of rounds that are over
};
