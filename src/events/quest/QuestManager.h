// QuestManager.h: three quests in a row: so many balls of one colour, from newest levels that were won. Each has a chest at its end.
#pragma once
#include "config/ChestConfig.h"
#include "liveops/BaseDynamicEvent.h"
#include "liveops/EventArtConfigs.h"

struct EventSlip;

// All quests of one colour: lists with an entry for each.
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
    int currentIndex = 0;  // the quest, from 0; 3: all are done
    int collectAmount = 0;  // for it; may be more than it asks for
    eQuestType questName = eQuestType::Red;
    int wanted = 0;  // what it asks for, as he has seen it last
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
  bool HasReward() const;  // the current one is done
  int GetQuestQuantity() const { return GetQuestQuantity(saveData.currentIndex); }
  int GetQuestQuantity(int index) const;  // -1 when there is none
  std::vector<PrimitiveRewardInfo> GetRewardInfo(int index) const;
  eChestNameType GetChest(int index) const { return ChestConfig::GetQuestChestType(index); }
  // Marks the current quest, gives its rewards, and begins the next one.
  GivenRewards ClaimReward();

  // ---- What is shown
  bool isShowQuestPopup() const { return HasShownNotify(); }
  bool CanShowInfoPopup() const { return IsAvailable() && IsEventReady(true) && !isShowQuestPopup(); }
  eQuestType CurrentQuest() const { return saveData.questName; }
  Res<Sprite> GetQuestSprite() const { return questConfig->GetSpriteQuest(saveData.questName); }
  std::string GetTitleName() const { return questConfig->GetTitleName(saveData.questName) + "_Name"; }

  // ---- For developers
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
  bool CountsOfflineWins() const override { return true; }  // of what he has gathered with a network
  LevelStake GetLevelStake(bool isWon) const override;
  void PayOwed(const std::string& window) override;
  bool HandleConfig() override;
  EventSlip Problem() const;

 private:
  void ReadQuests(const std::string& eventId);
  EventQuestConfig CurrentConfigEvent;  // of its colour; without quests when the table has none
};
