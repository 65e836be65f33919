// MissionPassMain.cpp: the season pass on the home and below the popups of levels.
#include "events/missionpass/MissionPassMain.h"

#include "config/rewards/ePrimitiveRewardType.h"
#include "engine/ui/Label.h"
#include "events/missionpass/MissionPassBundlePopup.h"
#include "events/missionpass/MissionPassManager.h"
#include "events/missionpass/MissionPassMenu.h"
#include "framework/menus/BaseMenu.h"
#include "liveops/StepProgress.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "menus/eventbase/TimeBoardItem.h"
#include "menus/home/MainFeatureProgress.h"
#include "menus/rewards/RewardItemBase.h"
#include "menus/widgets/PopupDetour.h"
#include "shop/SetColorObject.h"
#include "startup/GameManager.h"

// Shows the season's progress on a button and the pass's rewards on a board. The button remembers
// the step and the score it showed last: Gained measures from there, ShowProgress moves the bar
// from there to the present progress, and OnShown then moves the memory on. Calling OnShown before
// ShowProgress would leave the bar nothing to travel. The board keeps its reward items between
// updates, and leads to the popup that sells the pass.
FIELDS_OF(MissionPassMain, textTitle, progressController)
FIELDS_OF(BoardMissionPass, timeBoard, groupBG, textTitle, rewardCoin, rewardPrefab, plus, txtTotalBooster)
METHODS_OF(BoardMissionPass, OnActive)
eDynamicEventType MissionPassMain::eventType() const { return eDynamicEventType::MissionPass; }

void MissionPassMain::Awake() {
  EventMain::Awake();
  // The remembered progress starts as zeros; without this, tickets won long ago would count as
  // new.
  OnShown();
}

// How many tickets the player has won since the button last showed its progress.
int MissionPassMain::Gained() const {
  // The score counts within its step, so a plain difference would be wrong once a step has been
  // filled. The limits let the count run across steps.
  std::vector<int> limits;
  for (const MissionPassRewardConfigItem& row : SeasonPass().MissionPassRewards()) limits.push_back(row.LimitScore);
  return StepProgress{SeasonPass().CurrentMileStone(), SeasonPass().CurrentScore()}.Since({lastMilestone, lastScore}, limits);
}

void MissionPassMain::OnShown() {
  lastMilestone = SeasonPass().CurrentMileStone();
  lastScore = SeasonPass().CurrentScore();
}

void MissionPassMain::ShowProgress(eGain gain) {
  // The limit is at least 1 here, so a step without a limit can't divide by zero. A score of 3
  // with a limit of 12 gives 0.25.
  const float shownPart = float(lastScore) / float(std::max(1, SeasonPass().GetLimitScore(lastMilestone)));
  const float presentPart = SeasonPass().GetCurrentProgress();
  // Only Landing moves the bar. Missing holds it at the old progress, and any other gain puts it
  // at the present one at once.
  if (gain != eGain::Landing) return progressController->FillImmediate(gain == eGain::Missing ? shownPart : presentPart);
  // A bar whose step has become full fills up, and then begins anew.
  const bool hasFilledStep = lastMilestone < SeasonPass().CurrentMileStone();
  // From 8 of 10 to 3 of 12 in the next step, the bar runs from 0.8 to 1, then jumps to 0.25. It
  // fills just once, even if several steps became full. The callback has its own copies of the
  // values, so OnShown may run meanwhile.
  progressController->FillTween(shownPart, hasFilledStep ? 1 : presentPart, Do(this, [=, this] {
    if (hasFilledStep) progressController->FillImmediate(presentPart);
  }));
}

void MissionPassMain::OnButtonClicked() {
  EventMain::OnButtonClicked();
  if (HasShowReach()) BaseMenu::Show("Popup/MissionPassLockPopup");
  else if (GameManager::CheckNetwork()) BaseMenu::Show(MissionPassMenu::identifier);
}

void MissionPassMain::UpdateUI() {
  EventMain::UpdateUI();
  // Brings back what UpdateUIForShowLock has hidden.
  textTitle->object->Parent()->SetActive(true);
  textTitle->SetTerm(SeasonPass().termShort());
  SeasonPass().ShowTimeOn(*timeBoard);
}

// The padlock stands in the title's place.
void MissionPassMain::UpdateUIForShowLock() {
  EventMain::UpdateUIForShowLock();
  textTitle->object->Parent()->SetActive(false);
}

// ---- Below the popups of levels

bool BoardMissionPass::CanShow(const std::string&, bool) const { return SeasonPass().CanShowBottomBoard(); }
void BoardMissionPass::UpdateUI() {
  SeasonPass().ShowTimeOn(*timeBoard);
  textTitle->SetTerm(SeasonPass().termPass());
  ShowRewards();
  groupBG->UpdateUI(GlobalLooks::GetColorBannerMissionPass(SeasonPass().themeType()));
}
void BoardMissionPass::ShowRewards() {
  int64_t things = 0;
  size_t usedItems = 0;
  rewardCoin->SetActive(false);
  for (const PrimitiveRewardInfo& reward : PrimitiveRewardInfo::CheckListConvertToCoin(SeasonPass().Offer().Rewards())) {
    if (reward.Type == ePrimitiveRewardType::Coin) {
      rewardCoin->SetActive(true);
      rewardCoin->SetUI(reward);
      continue;
    }
    // Items are made only when there are too few, and later updates use them again.
    if (usedItems == rewardItems.size()) rewardItems.push_back(Instantiate(rewardPrefab.Get(), rewardPrefab->object->Parent()));
    RewardItemBase* item = rewardItems[usedItems];
    usedItems++;
    item->SetActive(true);
    item->SetUI(reward);
    const bool isOneThing = IsAddTime(reward.AddType) || HasNumber(reward.Type);  // The amount doesn't count things.
    // Three boosters and one reward that lasts 30 minutes make "x4", not "x33".
    things += isOneThing ? 1 : reward.Amount;
  }
  // An earlier update may have needed more items than this one.
  for (size_t i = usedItems; i < rewardItems.size(); i++) rewardItems[i]->SetActive(false);
  plus->SetActive(rewardCoin->object->ActiveSelf() && things > 0);
  txtTotalBooster->SetText(things > 0 ? "x" + std::to_string(things) : "");
}
void BoardMissionPass::OnActive() {
  PopupDetour::Go(GetInParents<BaseUIMenu>(), [] { BaseMenu::Show(MissionPassBundlePopup::identifier); });
}
