// QuestManager.cpp: counts the balls of the quests, and gives their rewards.
#include "events/quest/QuestManager.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "events/quest/QuestPopup.h"
#include "level/balls/BallStyle.h"
#include "liveops/EventTracking.h"
#include "liveops/LevelEventCollect.h"
#include "liveops/LevelStake.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "liveops/tables/EventSlip.h"
#include "menus/greeting/HomeStep.h"
#include "menus/home/Home.h"
#include "services/analytics/TrackingEnums.h"

// Counts the balls from won levels towards the present quest, and pays for each quest that is
// done. HandleConfig picks the table's row for the event's colour, and the questions about quests
// are answered from that row and from `saveData`. OnLevelWon only adds balls; the reward waits
// until ClaimReward is called, which also moves on to the next quest. When the event's time is
// past, PayOwed settles what is left with the old event's table.
FIELDS_OF(EventQuestConfig, questName, quantity, reward1Type, reward1Amount, reward1AddType, reward2Type, reward2Amount,
          reward2AddType)
FIELDS_OF(QuestManager::SaveData, currentIndex, collectAmount, questName, wanted, owedQuests)
FIELDS_OF(QuestManager, saveData, questConfig)
METHODS_OF(QuestManager, CheatAddCollectAmount, CheatResetQuest)
const eDynamicEventType QuestManager::TYPE = eDynamicEventType::Quest;

std::vector<PrimitiveRewardInfo> EventQuestConfig::RewardsOf(int index) const {
  const size_t quest = size_t(index);
  std::vector<PrimitiveRewardInfo> rewards;
  auto addFrom = [&](const auto& types, const auto& amounts, const auto& addTypes) {
    // The lists may differ in length, and a reward counts only if its type, amount and kind are
    // all there. A negative index becomes a huge one as size_t and so finds nothing.
    const bool hasEntry = quest < types.size() && quest < amounts.size() && quest < addTypes.size();
    if (hasEntry) rewards.emplace_back(types[quest], amounts[quest], addTypes[quest]);
  };
  addFrom(reward1Type, reward1Amount, reward1AddType);
  addFrom(reward2Type, reward2Amount, reward2AddType);
  return rewards;
}

void QuestManager::Awake() {
  Home::SetStep(eHomeStep::Quest,
                {.run = &QuestPopup::CRShowAtHome, .priority = &QuestPopup::PriorityAtHome, .needsNetwork = true});
}

// ---- The quests

int QuestManager::GetQuestQuantity(int index) const {
  const bool isKnown = index >= 0 && index < int(CurrentConfigEvent.quantity.size());
  return isKnown ? CurrentConfigEvent.quantity[size_t(index)] : -1;
}

std::vector<PrimitiveRewardInfo> QuestManager::GetRewardInfo(int index) const {
  if (GetQuestQuantity(index) < 0) return {};
  std::vector<PrimitiveRewardInfo> rewards = CurrentConfigEvent.RewardsOf(index);
  std::erase_if(rewards, [](const PrimitiveRewardInfo& reward) { return !reward.GivesAnything(); });
  return rewards;
}

bool QuestManager::HasReward() const {
  const int neededBalls = GetQuestQuantity();
  // The check for -1 matters: without it, a quest that the table lacks would count as done with no
  // balls at all.
  return !IsComplete() && neededBalls >= 0 && saveData.collectAmount >= neededBalls;
}

GivenRewards QuestManager::ClaimReward() {
  if (!HasReward()) return {};
  // Read before the index moves on, as is the quantity below; afterwards both would belong to the
  // next quest. With quests of 20, 30 and 50 balls, 55 balls leave 35 after the first claim, so
  // the second quest is done at once, and its claim leaves 5 for the third.
  const std::vector<PrimitiveRewardInfo> rewards = GetRewardInfo(CurrentIndex());
  saveData.collectAmount -= GetQuestQuantity();  // What is left over counts for the next quest.
  saveData.currentIndex++;
  EventTracking::TrackEventQuest(saveData.currentIndex);
  // Past the end of the table this is -1, which HandleConfig takes as nothing to compare with.
  saveData.wanted = GetQuestQuantity();
  return GiveMarked(rewards, eTLocationType::Event, eTEarnLocation::event_quest);
}

BallStyle QuestManager::GatheredBall() const {
  return IsComplete() ? BallStyle::None : LevelEventCollect::BallOf(NameOf(saveData.questName));
}

LevelStake QuestManager::GetLevelStake(bool) const {
  constexpr int PRIORITY = 170;
  return LevelStake::Of(GetQuestSprite(), LevelEventCollect::GetCollectAmount(TYPE), PRIORITY);
}

void QuestManager::OnLevelWon(bool) {
  // Balls that are won after the last quest are not counted.
  if (IsComplete()) return;
  saveData.collectAmount += LevelEventCollect::GetCollectAmount(TYPE);
  SetDataChanged();
}

// ---- For testers

void QuestManager::CheatAddCollectAmount(int amount) {
  saveData.collectAmount += amount;
  SetDataChanged();
}
void QuestManager::CheatResetQuest() {
  saveData.currentIndex = saveData.collectAmount = 0;
  SetDataChanged();
}

// ---- The life of the event

// A quest that is done is paid by the table of the event in which it was done.
void QuestManager::PayOwed(const std::string& window) {
  const bool isAnythingOwed = saveData.collectAmount > 0 || !saveData.owedQuests.empty();
  if (!isAnythingOwed) return;
  // This replaces the quests in CurrentConfigEvent, so that HasReward, ClaimReward and OnRunning
  // all go by the table of `window`. The loop ends after three claims at most, since each one
  // raises the index and HasReward is false once all quests are done.
  ReadQuests(GetConfigOf<EventQuestConfig>(window, KEY_CONFIG_EVENT_URL));
  while (HasReward()) ClaimReward();
  OnRunning();
}

void QuestManager::OnRunning() {
  GiveLate(saveData.owedQuests, eTLocationType::Event, eTEarnLocation::event_quest,
           [this](int quest) { return GetRewardInfo(quest); });
}

void QuestManager::ReadQuests(const std::vector<EventQuestConfig>& rows) {
  // Goes by the colour in `saveData`, so that must be set before. Without a matching row the
  // quests become empty: each quantity is then -1, and no reward is ready.
  const auto row = std::ranges::find(rows, saveData.questName, &EventQuestConfig::questName);
  CurrentConfigEvent = row == rows.end() ? EventQuestConfig() : *row;
}

EventSlip QuestManager::Problem(const std::vector<EventQuestConfig>& rows) const {
  return FirstSlip(KEY_CONFIG_EVENT_URL, rows, [](const EventQuestConfig& row) {
    return std::ranges::is_sorted(row.quantity) ? "" : "quantity must grow from quest to quest";
  });
}

bool QuestManager::HandleConfig() {
  std::optional<eQuestType> name = Parse<eQuestType>(KeyDict.Get(KEY_QUEST_NAME));
  if (!name) NoSuchName(KEY_QUEST_NAME, KeyDict.Get(KEY_QUEST_NAME), NamesOf(eQuestType())).Tell();
  const std::vector<EventQuestConfig> rows = GetConfig<EventQuestConfig>(KEY_CONFIG_EVENT_URL);
  // Leaves before anything is saved, so a wrong name or an empty table changes neither the colour
  // nor the counts.
  if (!name || rows.empty()) return false;
  saveData.questName = *name;
  // A slip is only told; the table is used all the same.
  Problem(rows).Tell();
  ReadQuests(rows);
  if (CurrentConfigEvent.quantity.empty()) {
    Log::Warning("The table of quests has no row for " + NameOf(*name));
    return false;
  }
  // A quest that was done stays done, even if an edited table asks for more balls.
  const bool wasDone = saveData.wanted > 0 && saveData.collectAmount >= saveData.wanted;
  // `wasDone` compares with the old number, so it had to be worked out before this line. If a
  // quest needed 20 balls, 22 were there, and the table now asks for 30, the count rises to 30.
  // With only 15 balls it would stay at 15.
  saveData.wanted = GetQuestQuantity();
  if (wasDone) saveData.collectAmount = std::max(saveData.collectAmount, saveData.wanted);
  return true;
}
