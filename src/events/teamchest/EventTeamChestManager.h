// EventTeamChestManager.h: the team chest. Each new level that a member of the team wins fills the team's chest. There are
// five chests, each of which takes more than the last. The server counts the points, and has a gift for each member who has
// helped to fill a chest.
//
// The game asks the server when the event begins, when the player's team changes, and while the chest is on the screen.
// Gifts also wait in the mailbox.
#pragma once
#include "engine/routines/Routine.h"
#include "liveops/BaseDynamicEvent.h"
#include "liveops/tables/EventItemInfo.h"
#include "services/messages/TeamChestRecords.h"

ENUM(eChestLevel, None = -1, Stone, Bronze, Silver, Gold, Diamond)
enum class eChestType : int;

struct ConfigEventTeamChestLevelRecord {
  FIELDS(ConfigEventTeamChestLevelRecord)
  eChestLevel chestLevel = eChestLevel::None;
  int finishScore = 0;  // Points of the whole team that fill the chest, counted from the beginning of the event.
};
struct ConfigEventTeamChestRewardRecord : RewardLists {
  FIELDS(ConfigEventTeamChestRewardRecord)
  eChestLevel chestLevel = eChestLevel::None;
  int rank = 0;  // The first place in the team that gets this reward. It holds up to the next row's place.
};

class EventTeamChestManager : public DynamicEvent<EventTeamChestManager> {
  FIELDS(EventTeamChestManager)
  static const eDynamicEventType TYPE;
  static constexpr const char* SAVE_NAME = "TeamChestSave";
  static constexpr const char *KEY_CONFIG_URL = "ConfigURL", *KEY_CONFIG_REWARD_URL = "ConfigRewardURL";
  struct SaveData : BaseDynamicEventSaveData {
    FIELDS(SaveData)
    int shownScore = 0;  // The team's points, as the player has seen them last.
    std::string team;    // The id of the player's team.
  };
  SaveData saveData;

  EventTeamChestManager() { KeyUrlDict = {{KEY_CONFIG_URL, ""}, {KEY_CONFIG_REWARD_URL, ""}}; }

  // ---- As the server told it last
  // The members of the team, in the order of their points.
  const std::vector<ConfigEventTeamUserInfo>& listConfigItem() const { return answer.standing.topRankings; }
  int Score() const;    // The team's points; 0 without a team.
  int OwnRank() const;  // The player's place in the team; 0 if there is none.
  const std::vector<ConfigEventTeamChestLevelRecord>& listConfig() const { return levels; }
  // How many chests so many points fill: 1.5 is one, and half of the second.
  float GetFilled(int score) const;
  static eChestType GetChest(int index);
  // What this chest holds for the player.
  std::vector<PrimitiveRewardInfo> GetPrize(int index) const;
  // A gift of the player's present team waits. Gifts of earlier teams are only in the mailbox.
  bool HasGift() const;

  // ---- Orders
  Task<> UpdateListConfigItem();  // Asks the server.
  // Asks the server again and again. Screens with the chest run this, since other members may fill it meanwhile. Several at
  // once ask no more often than one.
  static Routine CRFollow();
  void SetShown();
  void ClaimGifts();
  static inline constinit Event<> OnBoardChanged;

  // ---- The life of the event
  std::vector<float> GetEventProgress() const override { return {levels.empty() ? 0 : GetFilled(Score()) / float(levels.size())}; }
  void RegisterCallback() override;
  void TakeOver(const SaveData& last);
  bool HandleConfig() override;
  void OnRunning() override { UpdateListConfigItem(); }

 private:
  void NoteTeam();
  void OnMyTeamInfoChanged();
  std::vector<std::string> MailedGiftIds() const;  // Of those gifts that are in the mailbox.

  std::vector<ConfigEventTeamChestLevelRecord> levels;
  std::vector<ConfigEventTeamChestRewardRecord> rewards;
  struct Answer {
    ConfigEventTeamChestData standing;
    std::vector<std::string> giftIds;  // Gifts for full chests.
    int scoreAsked = 0;                // The team's points when the server last named these gifts.
  } answer;
  double timeAsked = 0;  // When the server was last asked, by Clock::RealTime.
};
