// EventPinatasManager.cpp: counts the candies, and gives the gifts.
#include "events/pinatas/EventPinatasManager.h"

#include <cassert>

#include "config/rewards/AddRewards.h"
#include "events/pinatas/PinatasPopup.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "liveops/tables/EventSlip.h"
#include "menus/greeting/HomeStep.h"
#include "menus/home/Home.h"
#include "player/GameData.h"

FIELDS_OF(EventPinatasManager::SaveData, isShowInit, candy, listCheckClaimed, formerGifts,
          Named(isFinished, "isHasRewardAllWhenEndEvent"))
FIELDS_OF(EventPinatasManager, saveData)
METHODS_OF(EventPinatasManager, AddCandy, AddMaxCandy)  // For testers.
const eDynamicEventType EventPinatasManager::TYPE = eDynamicEventType::Pinatas;

void EventPinatasManager::Awake() {
  Home::SetStep(eHomeStep::Pinatas,
                {.run = &PinatasPopup::CRShowAtHome, .priority = &PinatasPopup::PriorityAtHome, .needsNetwork = true});
}

// ---- Candies

void EventPinatasManager::CountCandy() {
  // Asked before the candy is added, so the one that fills the bar still counts for the popup. If
  // the last gift needs 50, the 50th candy raises both numbers and the 51st only the saved one.
  // Such extra candies come to count if an edited table asks for more.
  const bool isCandyShown = candy() < maxCandy();
  if (isCandyShown) cacheScore++;
  saveData.candy++;
  SetDataChanged();
}

void EventPinatasManager::AddCandy(bool isForce) {
  if (isForce || IsOn()) CountCandy();
}

void EventPinatasManager::AddMaxCandy(bool isForce) {
  if (!isForce && !IsAvailable()) return;
  while (candy() < maxCandy()) CountCandy();
}

void EventPinatasManager::SetShowInit(bool due) {
  if (saveData.isShowInit == due) return;
  saveData.isShowInit = due;
  SetDataChanged();
}

// With gifts at 10, 30 and 50 candies and 12 won, 18 are missing. This relies on rising values,
// and doesn't ask whether the gifts already reached have been claimed.
int EventPinatasManager::GetHasCandy() const {
  for (const ValueClaimInfo& gift : saveData.listCheckClaimed)
    if (gift.value > candy()) return gift.value - candy();
  return 0;
}

// ---- Gifts

int EventPinatasManager::curDataIndex() const {
  // The gift found may still be out of reach, as only the claim mark is asked here and not the
  // candies.
  for (size_t i = 0; i < saveData.listCheckClaimed.size(); i++)
    if (!saveData.listCheckClaimed[i].isClaimed) return int(i);
  return -1;
}

float EventPinatasManager::GetPercentItemPos(int index) const {
  const bool isKnown = index >= 0 && index < int(saveData.listCheckClaimed.size()) && maxCandy() > 0;
  // A gift for 30 candies on a bar of 50 stands at 0.6. An unknown index, or a bar without
  // candies, gives 0 instead of a division by zero.
  return isKnown ? float(saveData.listCheckClaimed[size_t(index)].value) / float(maxCandy()) : 0;
}

bool EventPinatasManager::GetClaimed(int index) const {
  return index >= 0 && index < int(saveData.listCheckClaimed.size()) && saveData.listCheckClaimed[size_t(index)].isClaimed;
}

// curDataIndex gives -1 for an empty list too. Without the first condition, CheckEndCondition
// would take an event whose gifts aren't known yet for one that is over.
bool EventPinatasManager::IsClaimedAllPack() const { return !saveData.listCheckClaimed.empty() && curDataIndex() < 0; }

std::vector<PrimitiveRewardInfo> EventPinatasManager::RewardsOf(size_t gift) const {
  // The index counts in the same list from which ReadGifts builds the marks, so gift and mark
  // belong together. The rewards are then looked up in the whole table by the gift's place.
  const std::vector<PinatasConfigRecord> gifts = PinatasConfig::GetListDataByDifferentType(listConfig);
  return gift < gifts.size() ? PinatasConfig::GetRewards(listConfig, gifts[gift].hookPoint) : std::vector<PrimitiveRewardInfo>();
}

bool EventPinatasManager::CanOpen(size_t gift) const {
  assert(gift < saveData.listCheckClaimed.size());
  const ValueClaimInfo& mark = saveData.listCheckClaimed[gift];
  return !mark.isClaimed && mark.value <= candy();
}

int EventPinatasManager::GetClaimableRewardCount() const {
  int count = 0;
  for (size_t gift = 0; gift < saveData.listCheckClaimed.size(); gift++) count += int(CanOpen(gift));
  return count;
}

GivenRewards EventPinatasManager::ClaimReady() {
  // Without the table RewardsOf would find nothing, yet the gifts would be marked as claimed and
  // so be lost to the player.
  if (listConfig.empty()) return {};
  std::vector<PrimitiveRewardInfo> rewards;
  for (size_t gift = 0; gift < saveData.listCheckClaimed.size(); gift++) {
    if (!CanOpen(gift)) continue;
    // The mark is set before the rewards are given, so that a further call passes over this gift.
    saveData.listCheckClaimed[gift].isClaimed = true;
    AddRewards(rewards, RewardsOf(gift));
  }
  if (rewards.empty()) return {};
  return GiveMarked(rewards);
}

void EventPinatasManager::ResetAllSetting() {
  // The gifts and their numbers of candies stay in the list and only their marks fall, so the bar
  // keeps its length.
  for (ValueClaimInfo& gift : saveData.listCheckClaimed) gift.isClaimed = gift.isReady = false;
  saveData.formerGifts.clear();
  saveData.candy = cacheScore = 0;
  SetDataChanged();
}

// ---- The life of the event

bool EventPinatasManager::CheckDownloadDLCCondition() const {
  constexpr int LEVELS_AHEAD = 4;  // The pictures are fetched so many levels before the event opens.
  // For an event that unlocks at level 20, this asks about level 16.
  return IsOpenFrom(UnlockLevel() - LEVELS_AHEAD);
}

std::vector<float> EventPinatasManager::GetEventProgress() const {
  if (maxCandy() == 0) return {};
  return {Clamp01(float(candy()) / float(maxCandy()))};
}

void EventPinatasManager::PayOwed(const std::string& window) {
  // The table of the window that is being paid has to be read first, since ClaimReady looks up the
  // rewards in it and gives nothing without one.
  ReadGifts(window);
  ClaimReady();
}

void EventPinatasManager::TakeOver(const SaveData& last) {
  // Only this flag is carried over, so candies and marks aren't. The popup's count lies outside
  // the saved data and has to be cleared by itself.
  saveData.isShowInit = last.isShowInit;
  cacheScore = 0;
}

EventSlip EventPinatasManager::Problem() const {
  // The start of the bar is excluded and its end allowed: places 0.3 and 1 pass, while 0 and 1.2
  // are reported.
  EventSlip slip = FirstSlip(KEY_CONFIG_URL, listConfig, [](const PinatasConfigRecord& gift) {
    const bool isOnBar = gift.hookPoint > 0 && gift.hookPoint <= 1;
    return isOnBar ? "" : "hookPoint lies outside the bar, from 0 to 1";
  });
  // Looks at the last row as the table has it, without sorting, so a row at 1 further up isn't
  // enough. An empty table is no slip here; HandleConfig refuses it. A slip found above takes
  // precedence.
  const bool endsAtEndOfBar = listConfig.empty() || listConfig.back().hookPoint == 1;
  if (!slip && !endsAtEndOfBar)
    return {KEY_CONFIG_URL, "the last gift must stand at the end of the bar, where hookPoint is 1", listConfig.size() - 1};
  return slip;
}

bool EventPinatasManager::HandleConfig() {
  ReadGifts(EventInfo->id);
  // A slip is only told and doesn't stop the event. Just an empty table makes this return false.
  Problem().Tell();
  return !listConfig.empty();
}

// A gift is known by its place on the bar. One that the player has reached stays reached, even if an edited table asks for
// more candies.
void EventPinatasManager::ReadGifts(const std::string& window) {
  listConfig = GetConfigOf<PinatasConfigRecord>(window, KEY_CONFIG_URL);
  // If no table can be had, the saved marks stay as they are, and the player's progress with them.
  if (listConfig.empty()) return;
  // This compares with the numbers of candies from the former table, so it has to come before the
  // new ones are handed on. It uses the saved candies, including those beyond the last gift.
  for (ValueClaimInfo& gift : saveData.listCheckClaimed)
    if (gift.value <= saveData.candy) gift.isReady = true;
  std::vector<std::string> contents;
  std::vector<int> values;
  for (const PinatasConfigRecord& gift : PinatasConfig::GetListDataByDifferentType(listConfig)) {
    // This text is what a gift is known by, so another wording would make saved gifts look like
    // different ones. The two lists run in parallel, with a gift's text and its candies at the
    // same index.
    contents.push_back("at " + std::to_string(gift.hookPoint));
    values.push_back(gift.requireToken);
  }
  ConfigEventItemManager::CheckListClaimDynamic(contents, values, saveData.listCheckClaimed, saveData.formerGifts);
}
