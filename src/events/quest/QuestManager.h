// QuestManager.h: three quests, one after the other. For each the player has to burst a number of balls of one colour in new
// levels, and gets a chest for it.
#pragma once
#include "config/rewards/ChestConfig.h"
#include "liveops/BaseDynamicEvent.h"
#include "liveops/EventArtConfigs.h"

struct EventSlip;

// The three quests for balls of one colour. Each list has an entry for each quest.
struct EventQuestConfig {
  FIELDS(EventQuestConfig)
  eQuestType questName = eQuestType::Red;
  std::vector<int> quantity;
  std::vector<ePrimitiveRewardType> reward1Type, reward2Type;
  std::vector<int> reward1Amount, reward2Amount;
  std::vector<ePrimitiveRewardAddType> reward1AddType, reward2AddType;
  std::vector<PrimitiveRewardInfo> RewardsOf(int index) const;
};

class QuestManager : public DynamicEvent<QuestManager> {
  FIELDS(QuestManager)
  static const eDynamicEventType TYPE;
  static constexpr const char *SAVE_NAME = "QuestManagerSave", *KEY_QUEST_NAME = "QuestName",
                              *KEY_CONFIG_EVENT_URL = "ConfigEventURL";
  static constexpr int MAX_QUEST_NUM = 3;
  struct SaveData : BaseDynamicEventSaveData {
    FIELDS(SaveData)
    int currentIndex = 0;   // The present quest, from 0; 3 when all are done.
    int collectAmount = 0;  // Balls that count for it. There may be more than it needs.
    eQuestType questName = eQuestType::Red;
    int wanted = 0;  // The balls that it needed when its table was last read.
    std::vector<int> owedQuests;  // For GiveLate.
  };
  SaveData saveData;
  Res<QuestConfig> questConfig;

  QuestManager() {
    KeyDict = {{KEY_QUEST_NAME, ""}};
    KeyUrlDict = {{KEY_CONFIG_EVENT_URL, ""}};
  }

  // ---- The quests
  int CurrentIndex() const { return saveData.currentIndex; }
  int CollectAmount() const { return saveData.collectAmount; }
  bool IsComplete() const { return saveData.currentIndex >= MAX_QUEST_NUM; }
  bool HasReward() const;  // The present quest is done, and its chest can be opened.
  int GetQuestQuantity() const { return GetQuestQuantity(saveData.currentIndex); }
  int GetQuestQuantity(int index) const;  // The balls that the quest needs; -1 if there is no such quest.
  std::vector<PrimitiveRewardInfo> GetRewardInfo(int index) const;
  eChestNameType GetChest(int index) const { return ChestConfig::GetQuestChestType(index); }
  // Gives the rewards of the present quest, and begins the next one. That may be done already, by the balls that were left
  // over.
  GivenRewards ClaimReward();

  // ---- What is shown
  bool isShowQuestPopup() const { return HasShownNotify(); }
  bool CanShowInfoPopup() const { return IsAvailable() && IsEventReady(true) && !isShowQuestPopup(); }
  eQuestType CurrentQuest() const { return saveData.questName; }
  Res<Sprite> GetQuestSprite() const { return questConfig->GetSpriteQuest(saveData.questName); }
  std::string GetTitleName() const { return questConfig->GetTitleName(saveData.questName) + "_Name"; }

  // ---- For testers
  void CheatAddCollectAmount(int amount);
  void CheatResetQuest();

  // ---- The life of the event
  void Awake() override;
  bool CheckEndCondition() const override { return IsComplete(); }
  EVENT_PROGRESSION_TYPE ProgressType() const override { return EVENT_PROGRESSION_TYPE::Milestone; }
  std::vector<float> GetEventProgress() const override { return {Clamp01(float(saveData.currentIndex) / MAX_QUEST_NUM)}; }
  int GetClaimableRewardCount() const override { return HasReward(); }
  BallStyle GatheredBall() const override;
  void OnLevelWon(bool isFirstTry) override;
  LevelStake GetLevelStake(bool isWon) const override;
  void PayOwed(const std::string& window) override;
  void TakeOver(const SaveData& last) { saveData.owedQuests = last.owedQuests; }
  bool HandleConfig() override;
  void OnRunning() override;

 private:
  EventSlip Problem(const std::vector<EventQuestConfig>& rows) const;
  void ReadQuests(const std::vector<EventQuestConfig>& rows);
  EventQuestConfig CurrentConfigEvent;  // The quests of this event's colour. Without any if the table lacks that colour.
};
