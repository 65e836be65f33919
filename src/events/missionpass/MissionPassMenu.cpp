#include "events/missionpass/MissionPassMenu.h"

#include "config/GlobalConstants.h"
#include "config/GlobalLooks.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/animation/Tween.h"
#include "engine/core/Text.h"
#include "engine/data/Terms.h"
#include "engine/ui/Button.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "events/missionpass/MissionPassBundlePopup.h"
#include "events/missionpass/MissionPassManager.h"
#include "framework/sound/SoundController.h"
#include "framework/ui/BaseMenu.h"
#include "framework/ui/SelfFade.h"
#include "gameplay/balls/CoreGameSound.h"
#include "liveops/eDynamicEventType.h"
#include "menus/main/Home.h"
#include "menus/popups/BaseChestRewardPopup.h"
#include "menus/popups/TextFlyPopup.h"
#include "menus/widgets/InstantDuelRewardColumn.h"
#include "menus/widgets/TitleBannerItem.h"
#include "menus/widgets/TrackList.h"
#include "shop/sales/GameAds.h"
#include "startup/GameManager.h"

FIELDS_OF(MissionPassMenu, ribbon, TextSeason, TextScore, TextMilestone, TextInfo, FillScore, AnimFillScore, track, ButtonActive,
          ButtonClaimAll, play, bonusBank, lockBonusBank, checkBonusBank, lastDay, HolderTutorial)
METHODS_OF(MissionPassMenu, OnButtonInfoClicked, OnButtonTapToContinueClicked, OnButtonActiveClicked, OnButtonClaimAllClicked,
           OnClickBonusBankInforButton, OnPlay)
eDynamicEventType MissionPassMenu::eventType() const { return eDynamicEventType::MissionPass; }

// Where the pass can't be bought, videos pay for its rewards.
static std::string VideosFor(int milestone) {
  int wanted = SeasonPass().GetChinaAdsUnlockAmount(milestone), watched = SeasonPass().GetChinaWatchedAdsAmount(milestone);
  return GameManager::IsChina && watched < wanted ? Text::Format("{0}/{1} {2}", watched, wanted, Terms::Get("Ads_Name")) : "";
}

// ---- What it shows

void MissionPassMenu::Awake() {
  track->onTap = Action<int, bool>(this, &MissionPassMenu::OnTap);
  track->onOther = Action<int, bool>(this, &MissionPassMenu::OnOther);
}

void MissionPassMenu::Init(const MenuParams& initParams) {
  OfferPopup::Init(initParams);
  MissionPassManager& pass = SeasonPass();
  HolderTutorial->SetActive(initParams.Get(0, false));
  SelfFade::Settle(HolderTutorial);
  HolderTutorial->SetAsLast();  // above the time
  int current = pass.CurrentMileStone(), limit = pass.GetLimitScore(pass.LastMileStone());
  float shown = float(pass.LastScore()) / float(std::max(1, limit));
  shownMilestone = pass.LastMileStone() > 0 ? pass.LastMileStone() : current;
  pass.FinishAnimMilestone();
  UpdateUI();
  if (shownMilestone < current) StartRoutine(CRUnlock(shown));
}

void MissionPassMenu::UpdateUI() {
  const MissionPassManager& pass = SeasonPass();
  ribbon->SetTitle(pass.termPass());
  ribbon->SetColorTitle(GlobalLooks::GetColorBannerMissionPass(pass.themeType()));
  TextSeason->SetTerm("MissionPassSeason_Name", {{"ValueNum", std::to_string(pass.Season())}});
  TextInfo->SetTerm("MissionPassInfo_Name", {{"x", Terms::Get(pass.termPass())}});
  bool hasBank = pass.IsBankClaimed();
  lockBonusBank->SetActive(!hasBank);
  checkBonusBank->SetActive(hasBank);
  ShowScore(shownMilestone, pass.GetCurrentProgress());
  ShowSteps();
}

void MissionPassMenu::ShowScore(int milestone, float part) {
  constexpr float ROUNDING = 0.01f;
  milestone = std::min(milestone, SeasonPass().LastStep());  // an edited table may have fewer than he has filled
  int limit = SeasonPass().GetLimitScore(milestone);
  FillScore->SetFill(part);
  TextScore->SetText(Text::Format("{0}/{1}", int(part * float(limit) + ROUNDING), limit));
  TextMilestone->SetText(std::to_string(milestone));
}

// Those beyond the shown one are still closed.
void MissionPassMenu::ShowSteps() {
  const MissionPassManager& pass = SeasonPass();
  bool isMoving = shownMilestone < pass.CurrentMileStone();
  std::vector<Milestone> steps;
  for (const MissionPassRewardConfigItem& row : pass.MissionPassRewards()) {
    bool isReached = row.Milestone < shownMilestone || (!isMoving && pass.IsFinished());
    Milestone& step = steps.emplace_back(Milestone{.number = row.Milestone, .isReached = isReached});
    for (bool isFree : {true, false}) {
      MilestoneReward& side = isFree ? step.free : step.paid;
      side.rewards = PrimitiveRewardInfo::CheckListConvertToCoin(pass.RewardsOf(row.Milestone, isFree));
      side.chest = pass.GetChest(row.Milestone, isFree);
      RewardListItemState state = pass.GetState(row.Milestone, isFree);
      if (state == RewardListItemState::CLAIMED) side.state = eMilestoneState::Claimed;
      if (state == RewardListItemState::CAN_CLAIM && isReached) side.state = eMilestoneState::Ready;
      side.isBarred = state == RewardListItemState::LOCKED;
    }
    step.paid.claimText = VideosFor(row.Milestone);
  }
  track->Show(std::move(steps), shownMilestone - 1);
  bool isSold = pass.IsAvailable() && pass.IsOnSale(), isHurried = !pass.IsAvailable() || pass.IsLastDay();
  bool hasMuch = (!isSold || isHurried) && !GameManager::IsChina && pass.GetClaimableRewardCount() > 1;
  ButtonActive->SetActive(isSold && !hasMuch);
  ButtonClaimAll->SetActive(hasMuch);
  play->SetActive(!isSold && !hasMuch);
  lastDay->SetActive(pass.IsLastDay());
}

// The bar fills, and the step's rewards light up; the manager has left all this behind already.
Routine MissionPassMenu::CRUnlock(float part) {
  ShowScore(shownMilestone, part);
  co_await Until([this] { return !HolderTutorial->ActiveSelf(); });
  co_await Seconds(0.6f);
  while (shownMilestone < SeasonPass().CurrentMileStone()) {
    Tween fill = Tweens::Value(this, FillScore->fillAmount, 1.0f, 0.5f, [this](float now) { ShowScore(shownMilestone, now); });
    co_await fill;
    CoreGameSoundExt::PlaySound("TicketPunch");
    AnimFillScore->Play("MissionPassView_MilestonePass", true);
    shownMilestone++;
    ShowScore(shownMilestone, 0);
    ShowSteps();
    track->MoveTo(shownMilestone - 1, 0.6f);
    co_await Seconds(0.8f);
    if (shownMilestone == SeasonPass().CurrentMileStone()) track->MoveToReady(0.4f);
  }
  ShowScore(shownMilestone, SeasonPass().GetCurrentProgress());
}

// ---- Claiming

void MissionPassMenu::OnTap(int step, bool isPaid) {
  int milestone = SeasonPass().MissionPassRewards().at(size_t(step)).Milestone;
  if (isPaid && !VideosFor(milestone).empty()) WatchVideo(milestone);
  else Claim(milestone, !isPaid);
}

// Why it can't be claimed.
void MissionPassMenu::OnOther(int step, bool isPaid) {
  RewardListItemState state = SeasonPass().GetState(SeasonPass().MissionPassRewards().at(size_t(step)).Milestone, !isPaid);
  TextFlyPopup::Show({.term = state == RewardListItemState::CLAIMED  ? GlobalConstants::TermMissionPassItemClaimedContent
                              : state == RewardListItemState::LOCKED ? GlobalConstants::TermMissionPassItemActiveContent
                                                                     : GlobalConstants::TermMissionPassItemLockedContent});
}

void MissionPassMenu::WatchVideo(int milestone) {
  auto answer = [this, milestone](bool watched) {
    if (!watched) return;
    int count = SeasonPass().GetChinaWatchedAdsAmount(milestone) + 1;
    SeasonPass().SetChinaWatchedAdsAmount(milestone, count);
    if (count >= SeasonPass().GetChinaAdsUnlockAmount(milestone)) Claim(milestone, false);
    else if (ActiveInTree()) ShowSteps();
  };
  GameAds::ShowReward(Action<bool>(Do(this, answer)), "mission_pass_ads", "");
}

void MissionPassMenu::Claim(int milestone, bool isFree) {
  bool hadBank = SeasonPass().IsBankClaimed();
  GivenRewards given = SeasonPass().Claim(milestone, isFree);
  if (given.IsEmpty()) return;
  bool hasBank = !hadBank && SeasonPass().IsBankClaimed();
  eChestType chest = hasBank ? eChestType::Chest08 : SeasonPass().GetChest(milestone, isFree);
  if (chest != eChestType::None) BaseChestRewardPopup::ShowGiven(given, {.chestType = chest});
  else track->ShowGiven(milestone - 1, !isFree, given);
  UpdateUI();
}

void MissionPassMenu::OnButtonClaimAllClicked() {
  BaseChestRewardPopup::ShowGiven(SeasonPass().ClaimAll());
  UpdateUI();
}

void MissionPassMenu::OnClickBonusBankInforButton() {
  track->rewardColumn->SetUI(PrimitiveRewardInfo::CheckListConvertToCoin(SeasonPass().BonusBankRewards()));
  track->rewardColumn->Show(bonusBank->object);
}

void MissionPassMenu::OnButtonInfoClicked() { SelfFade::Turn(HolderTutorial, true); }
void MissionPassMenu::OnButtonTapToContinueClicked() { SelfFade::Turn(HolderTutorial, false); }

// ---- The pass

void MissionPassMenu::OnButtonActiveClicked() {
  auto bought = [this] {
    SoundController::I->PlaySound(eSoundInfoType::reward_get);
    UpdateUI();
  };
  BaseMenu::Show(MissionPassBundlePopup::identifier, {Action<>(Do(this, bought))});
}

void MissionPassMenu::OnPlay() {
  BaseMenu::Hide(identifier, {.onComplete = [] { Home::PlayNextLevel(); }});
}

void MissionPassMenu::HandleSafeChoice() {
  if (HolderTutorial->ActiveSelf()) OnButtonTapToContinueClicked();
  else Close();
}

// ---- At home

static Routine CROpen(bool isTutorial) {
  MenuParams params = {isTutorial};
  co_await Home::CRWaitToShowPopup(MissionPassMenu::identifier, params);
}

Routine MissionPassMenu::CRShowTutorial() {
  if (!SeasonPass().CanShowTutorial()) co_return;
  co_await CROpen(true);
  SeasonPass().saveData.IsShowTutorialFirstTime = true;
  SeasonPass().SetDataChanged();
}
Routine MissionPassMenu::CRShowProgress() {
  if (SeasonPass().OpensByItself()) co_await CROpen(false);
}
Routine MissionPassMenu::CRShowSeason() {
  if (SeasonPass().IsNewSeason()) co_await CROpen(false);
}
