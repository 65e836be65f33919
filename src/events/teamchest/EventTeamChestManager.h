// EventTeamChestManager.h: the team chest. Each new level that a member wins fills the chest of his team; five of them, each greater
// than the last, as long as the event lasts. The server counts, and has a gift for each member who has helped with a full one.
//
// The game only asks: at the event's start, whenever the team changes, and when somebody looks. Gifts also wait in the mailbox.
#pragma once
#include "engine/core/Routine.h"
#include "liveops/BaseDynamicEvent.h"
#include "liveops/EventItemInfo.h"
#include "online/records/TeamChestRecords.h"

ENUM(eChestLevel, None = -1, Stone, Bronze, Silver, Gold, Diamond)
enum class eChestType : int;

struct ConfigEventTeamChestLevelRecord {
  FIELDS(ConfigEventTeamChestLevelRecord)
  eChestLevel chestLevel = eChestLevel::None;
  int finishScore = 0;  // of the whole team, since the event's beginning
};
struct ConfigEventTeamChestRewardRecord : RewardLists {
  FIELDS(ConfigEventTeamChestRewardRecord)
  eChestLevel chestLevel = eChestLevel::None;
  int rank = 0;  // the first one of a tier
};

struct EventSlip;

class EventTeamChestManager : public DynamicEvent<EventTeamChestManager> {
  FIELDS(EventTeamChestManager)
  static const eDynamicEventType TYPE;
  static constexpr const char* SAVE_NAME = "TeamChestSave";
  static constexpr const char *KEY_CONFIG_URL = "ConfigURL", *KEY_CONFIG_REWARD_URL = "ConfigRewardURL";
  struct SaveData : BaseDynamicEventSaveData {
    FIELDS(SaveData)
    int shownScore = 0;  // of the team, as the player has seen it last
    std::string team;
  };
  SaveData saveData;

  EventTeamChestManager() { KeyUrlDict = {{KEY_CONFIG_URL, ""}, {KEY_CONFIG_REWARD_URL, ""}}; }

  // ---- As the server told it last
  const std::vector<ConfigEventTeamUserInfo>& listConfigItem() const {
    return standing.topRankings;
  }  // the team's members by place
  int Score() const;  // of the team; 0 without one
  int OwnRank() const;  // 0: none
  const std::vector<ConfigEventTeamChestLevelRecord>& listConfig() const { return levels; }
  // How far this score has filled the row of chests: 1.5 is one, and half of the second.
  float GetFilled(int score) const;
  static eChestType GetChest(int index);
  // What the chest at this place in the row holds for the player.
  std::vector<PrimitiveRewardInfo> GetPrize(int index) const;
  bool HasGift() const;  // of his team. What an earlier one has for him lies in the mail alone

  // ---- Orders
  Task<> UpdateListConfigItem();  // asks the server
  // For who shows the chest: mates may fill it while he looks.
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
  void OnMyTeamInfoChanged();
  std::vector<std::string> GetGifts() const;  // that are in the mailbox
  EventSlip Problem() const;

  std::vector<ConfigEventTeamChestLevelRecord> levels;
  std::vector<ConfigEventTeamChestRewardRecord> rewards;
  ConfigEventTeamChestData standing;
  std::vector<std::string> giftIds;
  int scoreAsked = 0;  // the gifts of its full chests are known
};
