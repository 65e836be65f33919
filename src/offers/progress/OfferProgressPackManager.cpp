// OfferProgressPackManager.cpp: counts the wins, and gives the steps of the bundle.
#include "offers/progress/OfferProgressPackManager.h"

#include "engine/core/Text.h"
#include "framework/core/SaveGameManager.h"
#include "level/session/LevelEvents.h"
#include "liveops/LevelEventCollect.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "offers/progress/OfferProgressPackPopup.h"
#include "player/levels/TestPlay.h"
#include "shop/OfferTag.h"

FIELDS_OF(OfferProgressPackConfig, target)
FIELDS_OF(OfferProgressPackManager::SaveData, listCheckClaimed, packageName, priceType, price, checkClaimedPack, maxLevelPlayed)
FIELDS_OF(OfferProgressPackManager, saveData)
const eDynamicEventType OfferProgressPackManager::TYPE = eDynamicEventType::OfferProgress;

// The keys that HandleConfig reads. They start as empty texts, which HandleConfig takes as "not
// given".
OfferProgressPackManager::OfferProgressPackManager() { KeyDict = {{KEY_PACKAGE_NAME, ""}, {KEY_PRICE_TYPE, ""}, {KEY_PRICE, ""}}; }

void OfferProgressPackManager::Awake() {
  HandInTrack<OfferProgressPackManager, OfferProgressPackPopup>(eHomeStep::OfferProgress, eHomeStep::ProgressRest);
  // OnPreWin may run for the same win too, so OnOtherWin filters before it counts.
  LevelEvents::OnWinSure.Add(this, &OfferProgressPackManager::OnOtherWin);
  LevelEvents::OnWinPVP.Add(this, &OfferProgressPackManager::OnOtherWin);
}

// Each value replaces the saved one only if the config brings a usable text for it. A missing
// name, or a type or price that can't be parsed, keeps what the save holds, at first the defaults
// of SaveData.
bool OfferProgressPackManager::HandleConfig() {
  if (!KeyDict.Get(KEY_PACKAGE_NAME).empty()) saveData.packageName = KeyDict.Get(KEY_PACKAGE_NAME);
  saveData.priceType = Parse<ePriceType>(KeyDict.Get(KEY_PRICE_TYPE), true).value_or(saveData.priceType);
  saveData.price = int(Text::ToInt(KeyDict.Get(KEY_PRICE)).value_or(saveData.price));
  return TrackOffer::HandleConfig();
}

// The player pays for this offer, so every win counts: also without a network, in levels that were won before, and in
// duels.
void OfferProgressPackManager::OnPreWin() {
  saveData.maxLevelPlayed++;
  SetDataChanged();
}
void OfferProgressPackManager::OnOtherWin() {
  // Where events can collect, OnPreWin has its own call for the win. Without this check one win
  // would raise maxLevelPlayed by 2.
  const bool isCountedByOnPreWin = LevelEventCollect::CanCollect();
  if (!IsAvailable() || isCountedByOnPreWin || TestPlay::On()) return;
  OnPreWin();
  SaveGameManager::I->SaveInPlaceAsync();  // The win itself may be saved already.
}

// ---- The steps

std::vector<OfferProgressPackConfig> OfferProgressPackManager::StepsOf(const std::string& eventId) const {
  // Steps() reads listConfig directly. This one asks for the table of a given event, which
  // CountOpen and TakeOpen need for Window().
  return ConfigEventItemManager::GetListDataByDifferentType(TableOf(eventId, listConfig));
}

// With a target of 5 and 4 wins this is false while the offer is available, and true as soon as it
// isn't.
bool OfferProgressPackManager::IsReached(const OfferProgressPackConfig& step) const {
  return !IsAvailable() || step.target <= saveData.maxLevelPlayed;
}

int OfferProgressPackManager::CountOpen() const {
  if (!isHaveBuyPack()) return 0;
  std::vector<OfferProgressPackConfig> steps = StepsOf(Window());
  const int reached = int(std::ranges::count_if(steps, [this](const auto& step) { return IsReached(step); }));
  // Targets 0, 3 and 5 with 4 wins make 2 reached steps; with 1 taken, 1 is open. This matches
  // what Take gives as long as targets don't fall from row to row. The lower bound of 0 covers
  // more marks than reached steps.
  return std::max(0, reached - Taken());
}

// Marks a step as taken, and returns its reward. Empty unless it is the next step, and was reached.
OfferProgressPackManager::Rewards OfferProgressPackManager::Take(const std::vector<OfferProgressPackConfig>& steps, int step) {
  // Steps can only be taken in order. The size check must come before steps[step] is read below,
  // since Taken() equals the size once all are taken.
  const bool isNextStep = step == Taken() && size_t(step) < steps.size();
  if (!isHaveBuyPack() || !isNextStep || !IsReached(steps[size_t(step)])) return {};
  // The mark raises Taken(), so a second call with the same step returns nothing.
  ConfigEventItemManager::ClaimNext(Marks());
  return {steps[size_t(step)].Reward()};
}

// Works only while the offer is available; TakeOpen hands out what is left later. Take has already
// marked the step when GiveMarked gets the reward.
GivenRewards OfferProgressPackManager::Claim(int step) {
  Rewards rewards = IsAvailable() ? Take(Steps(), step) : Rewards();
  return rewards.empty() ? GivenRewards() : GiveMarked(rewards, eTLocationType::offer, eTEarnLocation::progress_pack_offer);
}

PackSale OfferProgressPackManager::TakeOpen() {
  std::vector<OfferProgressPackConfig> steps = StepsOf(Window());
  PackSale all;
  while (true) {
    // Taken() is read anew in each round, and Take moves it on by one. With 5 steps, 2 of them
    // taken and all reached, the loop takes indexes 2, 3 and 4, then stops at 5. Without a
    // purchase the first round already ends it.
    const Rewards next = Take(steps, Taken());
    if (next.empty()) return all;
    all.rewards.push_back(next[0]);
  }
}

// ---- The purchase

void OfferProgressPackManager::OnPackBought(const PackSale&) { saveData.checkClaimedPack.isClaimed = true; }
