#include "events/missionpass/MissionPassMain.h"

#include "config/ePrimitiveRewardType.h"
#include "engine/ui/Label.h"
#include "events/missionpass/MissionPassBundlePopup.h"
#include "events/missionpass/MissionPassManager.h"
#include "events/missionpass/MissionPassMenu.h"
#include "framework/ui/BaseMenu.h"
#include "liveops/StepProgress.h"
#include "liveops/eDynamicEventType.h"
#include "menus/main/MainFeatureProgress.h"
#include "menus/widgets/PopupDetour.h"
#include "menus/widgets/RewardItemBase.h"
#include "menus/widgets/TimeBoardItem.h"
#include "shop/SetColorObject.h"
#include "startup/GameManager.h"

FIELDS_OF(MissionPassMain, textTitle, progressController)
FIELDS_OF(BoardMissionPass, timeBoard, groupBG, textTitle, rewardCoin, rewardPrefab, plus, txtTotalBooster)
METHODS_OF(BoardMissionPass, OnActive)
eDynamicEventType MissionPassMain::eventType() const { return eDynamicEventType::MissionPass; }

void MissionPassMain::Awake() {
  EventMain::Awake();
  OnShown();
}

int MissionPassMain::Gained() const {
  std::vector<int> limits;
  for (const MissionPassRewardConfigItem& row : SeasonPass().MissionPassRewards()) limits.push_back(row.LimitScore);
  return StepProgress{SeasonPass().CurrentMileStone(), SeasonPass().CurrentScore()}.Since({lastMilestone, lastScore}, limits);
}

void MissionPassMain::OnShown() {
  lastMilestone = SeasonPass().CurrentMileStone();
  lastScore = SeasonPass().CurrentScore();
}

void MissionPassMain::ShowProgress(bool withGained, bool tweened) {
  float from = float(lastScore) / float(std::max(1, SeasonPass().GetLimitScore(lastMilestone))),
        to = SeasonPass().GetCurrentProgress();
  bool isFull = lastMilestone < SeasonPass().CurrentMileStone();  // it ends full, and begins anew
  if (!tweened) progressController->FillImmediate(withGained ? to : from);
  else
    progressController->FillTween(from, isFull ? 1 : to, Do(this, [=, this] {
      if (isFull) progressController->FillImmediate(to);
    }));
}

void MissionPassMain::OnButtonClicked() {
  EventMain::OnButtonClicked();
  if (HasShowReach()) BaseMenu::Show("Popup/MissionPassLockPopup");
  else if (GameManager::CheckNetwork()) BaseMenu::Show(MissionPassMenu::identifier);
}

void MissionPassMain::UpdateUI() {
  EventMain::UpdateUI();
  textTitle->object->Parent()->SetActive(true);
  textTitle->SetTerm(SeasonPass().termShort());
  SeasonPass().ShowTimeOn(*timeBoard);
}

// The padlock stands there.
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
  int64_t total = 0;
  size_t used = 0;
  rewardCoin->SetActive(false);
  for (const PrimitiveRewardInfo& reward : PrimitiveRewardInfo::CheckListConvertToCoin(SeasonPass().RewardsOnSale())) {
    bool isCoin = reward.Type == ePrimitiveRewardType::Coin;
    if (!isCoin && used == rewardItems.size())
      rewardItems.push_back(Instantiate(rewardPrefab.Get(), rewardPrefab->object->Parent()));
    RewardItemBase* item = isCoin ? rewardCoin : rewardItems[used++];
    item->SetActive(true);
    item->SetUI(reward);
    if (!isCoin) total += IsAddItem(reward.AddType) ? reward.Amount : 1;
  }
  for (size_t i = used; i < rewardItems.size(); i++) rewardItems[i]->SetActive(false);
  plus->SetActive(rewardCoin->object->ActiveSelf() && total > 0);
  txtTotalBooster->SetText(total > 0 ? "x" + std::to_string(total) : "");
}
void BoardMissionPass::OnActive() {
  PopupDetour::Go(GetInParents<BaseUIMenu>(), [] { BaseMenu::Show(MissionPassBundlePopup::identifier); });
}
