// MissionPassMenu.cpp: shows the steps of the season pass, and claims their rewards.
#include "events/missionpass/MissionPassMenu.h"

#include "config/GlobalConstants.h"
#include "config/GlobalLooks.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/core/Text.h"
#include "engine/data/Terms.h"
#include "engine/tweens/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "events/missionpass/MissionPassBundlePopup.h"
#include "events/missionpass/MissionPassManager.h"
#include "framework/menus/BaseMenu.h"
#include "framework/menus/SelfFade.h"
#include "framework/sound/SoundController.h"
#include "level/effects/CoreGameSound.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "menus/eventbase/TrackList.h"
#include "menus/home/Home.h"
#include "menus/popups/TextFlyPopup.h"
#include "menus/rewards/BaseChestRewardPopup.h"
#include "menus/rewards/InstantDuelRewardColumn.h"
#include "menus/widgets/TitleBannerItem.h"
#include "sales/GameAds.h"
#include "startup/GameManager.h"

// Draws the season pass from the state that SeasonPass() holds and hands taps back to it, keeping
// only the presentation to itself. `shownMilestone` is the step that the screen shows as being
// filled. It may lag behind the manager's current step, and CRUnlock raises it one by one until
// both agree. After a claim or a purchase UpdateUI reads everything anew, so no reward state is
// stored here. The routines at the end are the ones that the home runs to open this menu by
// itself.
FIELDS_OF(MissionPassMenu, ribbon, TextSeason, TextScore, TextMilestone, TextInfo, FillScore, AnimFillScore, track, ButtonActive,
          ButtonClaimAll, play, bonusBank, lockBonusBank, checkBonusBank, lastDay, HolderTutorial)
METHODS_OF(MissionPassMenu, OnButtonInfoClicked, OnButtonTapToContinueClicked, OnButtonActiveClicked, OnButtonClaimAllClicked,
           OnClickBonusBankInforButton, OnPlay)
eDynamicEventType MissionPassMenu::eventType() const { return eDynamicEventType::MissionPass; }

// "2/3 videos": how many were watched for this reward, where videos pay for it. "" if nothing is left to watch.
static std::string VideosFor(int milestone) {
  const MissionPassManager& pass = SeasonPass();
  if (!pass.IsPaidWithVideos(milestone)) return "";
  return Text::Format("{0}/{1} {2}", pass.GetChinaWatchedAdsAmount(milestone), pass.GetChinaAdsUnlockAmount(milestone),
                      Terms::Get("Ads_Name"));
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
  HolderTutorial->SetAsLast();  // It covers the plate with the time.
  // These values must be read before FinishAnimMilestone, which overwrites the last seen step and
  // score with the present ones. Example: last seen at step 3 with 2 of 5 tickets, now at step 5.
  // The part is 0.4, `shownMilestone` starts at 3, and CRUnlock opens steps 3 and 4.
  const int currentStep = pass.CurrentMileStone(), lastSeenStep = pass.LastMileStone();
  const float lastSeenPart = float(pass.LastScore()) / float(std::max(1, pass.GetLimitScore(lastSeenStep)));
  // 0 means that the player has not looked at this season's pass yet. It then starts at the
  // present step, with nothing to open.
  shownMilestone = lastSeenStep > 0 ? lastSeenStep : currentStep;
  pass.FinishAnimMilestone();  // The steps count as seen from now on, even if the player leaves before all have opened.
  UpdateUI();
  if (shownMilestone < currentStep) StartRoutine(CRUnlock(lastSeenPart));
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
  const bool areStepsOpening = shownMilestone < pass.CurrentMileStone();  // Then CRUnlock moves the bar.
  // GetCurrentProgress belongs to the manager's current step, so it fits only when that step is
  // the one shown. Thanks to this check a claim in the middle of the opening doesn't make the bar
  // jump.
  if (!areStepsOpening) ShowScore(shownMilestone, pass.GetCurrentProgress());
  ShowSteps();
}

void MissionPassMenu::ShowScore(int milestone, float part) {
  constexpr float ROUNDING = 0.01f;
  milestone = std::min(milestone, SeasonPass().LastStep());  // An edited table may have fewer steps than the player has filled.
  int limit = SeasonPass().GetLimitScore(milestone);
  FillScore->SetFill(part);
  // The cast cuts off decimals, and `part` comes from a division of floats. A product of 2.9999998
  // would show as 2 without the small addition, while 2.5 in a moving bar still shows as 2.
  TextScore->SetText(Text::Format("{0}/{1}", int(part * float(limit) + ROUNDING), limit));
  TextMilestone->SetText(std::to_string(milestone));
}

// Shows the steps as they were when `shownMilestone` was being filled: later ones are still closed.
void MissionPassMenu::ShowSteps() {
  const MissionPassManager& pass = SeasonPass();
  const bool isOpeningSteps = shownMilestone < pass.CurrentMileStone();
  std::vector<Milestone> steps;
  for (const MissionPassRewardConfigItem& row : pass.MissionPassRewards()) {
    // The last step needs the second condition: with 30 steps and `shownMilestone` at 30, row 30
    // isn't below it and counts as reached only because the pass is finished. While steps are
    // opening that condition is held back, or all rows would light up at once.
    const bool isReached = row.Milestone < shownMilestone || (!isOpeningSteps && pass.IsFinished());
    Milestone& step = steps.emplace_back(Milestone{.number = row.Milestone, .isReached = isReached});
    step.free = RewardOf(row.Milestone, ePassSide::Free, isReached);
    step.paid = RewardOf(row.Milestone, ePassSide::Paid, isReached);
    step.paid.claimText = VideosFor(row.Milestone);
  }
  // Steps count from 1 and rows from 0, so step 4 is row 3.
  track->Show(std::move(steps), shownMilestone - 1);
  ShowButton();
  lastDay->SetActive(pass.IsLastDay());
}

// The manager may already report CAN_CLAIM for a step that CRUnlock has yet to open. Such a reward
// keeps its default state until `isReached` is true, so it doesn't light up ahead of the bar. A
// claimed one shows as claimed either way.
MilestoneReward MissionPassMenu::RewardOf(int milestone, ePassSide side, bool isReached) {
  const MissionPassManager& pass = SeasonPass();
  const RewardListItemState state = pass.GetState(milestone, side);
  MilestoneReward reward;
  reward.rewards = pass.RewardsOf(milestone, side);
  reward.chest = pass.GetChest(milestone, side);
  if (state == RewardListItemState::CLAIMED) reward.state = eMilestoneState::Claimed;
  if (state == RewardListItemState::CAN_CLAIM && isReached) reward.state = eMilestoneState::Ready;
  reward.isBarred = state == RewardListItemState::LOCKED;
  return reward;
}

// While the pass is on sale the button sells it. On the last day, after the season and with the pass it claims everything at
// once, if there is more than one reward. Otherwise it leads to the next level.
void MissionPassMenu::ShowButton() {
  const MissionPassManager& pass = SeasonPass();
  const bool isOnSale = pass.IsAvailable() && pass.IsOnSale();
  const bool isLastChance = !pass.IsAvailable() || pass.IsLastDay();
  // Exactly one of the three buttons is active. On the last day with the pass on sale, three
  // claimable rewards bring up the claim button, but a single one leaves the sale in place. Where
  // videos pay for the paid side, rewards are claimed one at a time.
  const bool canClaimAll = (!isOnSale || isLastChance) && !GameManager::IsChina && pass.GetClaimableRewardCount() > 1;
  ButtonActive->SetActive(isOnSale && !canClaimAll);
  ButtonClaimAll->SetActive(canClaimAll);
  play->SetActive(!isOnSale && !canClaimAll);
}

// The bar fills up from `part`, then the step's rewards light up, until the present step is reached.
Routine MissionPassMenu::CRUnlock(float part) {
  constexpr float FIRST_DELAY = 0.6f, FILL = 0.5f, MOVE = 0.6f, STEP_DELAY = 0.8f, MOVE_TO_READY = 0.4f;  // Seconds.
  ShowScore(shownMilestone, part);
  // The explanation covers the steps, so the opening waits until it is closed.
  co_await Until([this] { return !HolderTutorial->ActiveSelf(); });
  co_await Seconds(FIRST_DELAY);
  while (shownMilestone < SeasonPass().CurrentMileStone()) {
    // Starts from wherever ShowScore left the bar: at `part` in the first round, at 0 in later
    // ones.
    Tween fill = Tweens::Value(this, FillScore->fillAmount, 1.0f, FILL, [this](float now) { ShowScore(shownMilestone, now); });
    co_await fill;
    CoreGameSoundExt::PlaySound("TicketPunch");
    AnimFillScore->Play("MissionPassView_MilestonePass", true);
    // Has to rise before ShowSteps, which treats only steps below `shownMilestone` as reached; the
    // step just filled would stay dark otherwise.
    shownMilestone++;
    ShowScore(shownMilestone, 0);
    ShowSteps();
    track->MoveTo(shownMilestone - 1, MOVE);
    co_await Seconds(STEP_DELAY);
    if (shownMilestone == SeasonPass().CurrentMileStone()) track->MoveToReady(MOVE_TO_READY);
  }
  // The loop leaves the bar at 0, so the tickets already gathered for the present step are filled
  // in here.
  ShowScore(shownMilestone, SeasonPass().GetCurrentProgress());
}

// ---- Claiming

// `step` is the index of a row.
void MissionPassMenu::OnTap(int step, bool isPaid) {
  const int milestone = SeasonPass().MissionPassRewards().at(size_t(step)).Milestone;
  if (isPaid && SeasonPass().IsPaidWithVideos(milestone)) WatchVideo(milestone);
  else Claim(milestone, isPaid ? ePassSide::Paid : ePassSide::Free);
}

// The player has tapped a reward that can't be claimed: says why.
void MissionPassMenu::OnOther(int step, bool isPaid) {
  const int milestone = SeasonPass().MissionPassRewards().at(size_t(step)).Milestone;
  const RewardListItemState state = SeasonPass().GetState(milestone, isPaid ? ePassSide::Paid : ePassSide::Free);
  // This term remains for every state not named below, such as that of a step that isn't full yet.
  const char* term = GlobalConstants::TermMissionPassItemLockedContent;
  if (state == RewardListItemState::CLAIMED) term = GlobalConstants::TermMissionPassItemClaimedContent;
  else if (state == RewardListItemState::LOCKED) term = GlobalConstants::TermMissionPassItemActiveContent;
  TextFlyPopup::Show({.term = term});
}

void MissionPassMenu::WatchVideo(int milestone) {
  auto onAnswer = [this, milestone](bool isWatched) {
    if (!isWatched) return;
    // The video is counted before the check. With 2 of 3 watched, this one makes it 3, nothing is
    // missing any more, and the reward is claimed without another tap. An unfinished video changes
    // nothing.
    SeasonPass().SetChinaWatchedAdsAmount(milestone, SeasonPass().GetChinaWatchedAdsAmount(milestone) + 1);
    if (!SeasonPass().IsPaidWithVideos(milestone)) Claim(milestone, ePassSide::Paid);
    else if (ActiveInTree()) ShowSteps();
  };
  GameAds::ShowReward(Action<bool>(Do(this, onAnswer)), "mission_pass_ads", "");
}

void MissionPassMenu::Claim(int milestone, ePassSide side) {
  // Read before the claim, because claiming a step may bring the bonus bank along. Only the change
  // from false to true tells that it came with this claim, and then its chest replaces the step's
  // own.
  const bool hadBank = SeasonPass().IsBankClaimed();
  const GivenRewards given = SeasonPass().Claim(milestone, side);
  // Empty when the reward couldn't be claimed, for example because it already was. There is
  // nothing to show then.
  if (given.IsEmpty()) return;
  const bool isWithBank = !hadBank && SeasonPass().IsBankClaimed();
  const eChestType chest = isWithBank ? eChestType::Chest08 : SeasonPass().GetChest(milestone, side);
  if (chest != eChestType::None) BaseChestRewardPopup::ShowGiven(given, {.chestType = chest});
  else track->ShowGiven(milestone - 1, side == ePassSide::Paid, given);
  UpdateUI();
}

void MissionPassMenu::OnButtonClaimAllClicked() {
  // ClaimAll goes by the record and not by `shownMilestone`, so it also takes rewards of steps
  // that CRUnlock hasn't opened yet. They are given and marked before the popup appears; the popup
  // only displays them.
  BaseChestRewardPopup::ShowGiven(SeasonPass().ClaimAll());
  UpdateUI();
}

void MissionPassMenu::OnClickBonusBankInforButton() {
  const std::vector<PrimitiveRewardInfo> rewards = SeasonPass().BonusBankRewards();
  track->rewardColumn->SetUI(PrimitiveRewardInfo::CheckListConvertToCoin(rewards));
  track->rewardColumn->Show(bonusBank->object);
}

// CRUnlock waits for the explanation only before its first step, so opening it later doesn't halt
// steps that are already moving.
void MissionPassMenu::OnButtonInfoClicked() { SelfFade::Turn(HolderTutorial, true); }
void MissionPassMenu::OnButtonTapToContinueClicked() { SelfFade::Turn(HolderTutorial, false); }

// ---- The pass

void MissionPassMenu::OnButtonActiveClicked() {
  auto onBought = [this] {
    SoundController::I->PlaySound(eSoundInfoType::reward_get);
    UpdateUI();
  };
  BaseMenu::Show(MissionPassBundlePopup::identifier, {Action<>(Do(this, onBought))});
}

void MissionPassMenu::OnPlay() {
  // The level starts only from `onComplete`, once this menu has been hidden.
  BaseMenu::Hide(identifier, {.onComplete = [] { Home::PlayNextLevel(); }});
}

void MissionPassMenu::HandleSafeChoice() {
  // With the explanation open, the first call closes just that, and the next one closes the menu.
  if (HolderTutorial->ActiveSelf()) OnButtonTapToContinueClicked();
  else Close();
}

// ---- At home

enum class ePassPage : int { Steps, Explanation };
// The flag travels as the first menu parameter, which Init reads to decide whether the explanation
// is visible.
static Routine CROpen(ePassPage page) {
  const bool withExplanation = page == ePassPage::Explanation;
  MenuParams params = {withExplanation};
  co_await Home::CRWaitToShowPopup(MissionPassMenu::identifier, params);
}

Routine MissionPassMenu::CRShowTutorial() {
  if (!SeasonPass().CanShowTutorial()) co_return;
  co_await CROpen(ePassPage::Explanation);
  // Noted only after CROpen has come back. If the game ends before that, CanShowTutorial stays
  // true and the explanation is offered again.
  SeasonPass().SetExplained();
}
Routine MissionPassMenu::CRShowProgress() {
  // Init calls FinishAnimMilestone, which notes the day and, on the last day, the warning. That
  // keeps this from opening the pass again and again.
  if (SeasonPass().OpensByItself()) co_await CROpen(ePassPage::Steps);
}
Routine MissionPassMenu::CRShowSeason() {
  // One look at the pass by whatever way ends this condition, since FinishAnimMilestone stores the
  // season as joined.
  if (SeasonPass().IsNewSeason()) co_await CROpen(ePassPage::Steps);
}
