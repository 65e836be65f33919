// EventFestivalMain.cpp: lets the festival's bar on the home fill up, and shows the prizes.
#include "events/festival/EventFestivalMain.h"

#include "config/GlobalTexts.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/tweens/Tween.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "events/festival/EventFestivalFlyPopup.h"
#include "events/festival/EventFestivalManager.h"
#include "events/festival/EventFestivalPopup.h"
#include "events/festival/FestivalProgress.h"
#include "framework/menus/BaseMenu.h"
#include "framework/sound/SoundController.h"
#include "liveops/OwedPrizes.h"
#include "menus/eventbase/TimeBoardItem.h"
#include "menus/greeting/HomeTurn.h"
#include "menus/home/AreaMenuMain.h"
#include "menus/home/AreaMenuMain_AnimPanelHandler.h"
#include "menus/home/ButtonQuickPlayUI.h"
#include "menus/home/Home.h"
#include "menus/rewards/BannerRewardItems.h"
#include "menus/rewards/BaseChestRewardPopup.h"
#include "menus/rewards/GlobalRewards.h"
#include "startup/GameManager.h"

// Fills the bar step by step after a won level and then gives the prizes. The manager knows both
// the present progress and the progress last shown, and the show moves the second towards the
// first. CRShowAtHome claims the prizes into `show` before CRShowProgress starts, so whoever
// breaks off the show must take them from there. Settle does this for SettleQuietly and
// SkipAtHome.
FIELDS_OF(EventFestivalMain, progress, TextDoubleFestivalTime, TagX2, AnimProgressBar, AnimReward)
eDynamicEventType EventFestivalMain::eventType() const { return EventFestivalManager::TYPE; }

static EventFestivalManager& Festival() { return *EventFestivalManager::I; }

// ---- The bar

bool EventFestivalMain::CanShow() const {
  // A running show keeps its bar, whatever has become of the festival meanwhile.
  if (IsAnimating()) return true;
  const EventFestivalManager& festival = Festival();
  const bool isLastPrizeOpen = festival.Track() == eFestivalTrack::Full;
  // After the last step, the bar stays while there is progress to show or the track is Full.
  const bool hasSomethingToShow = festival.CanShowAnimMain() || !festival.IsFinish() || isLastPrizeOpen;
  return festival.IsShowInMain() && festival.CanShowBarUIMain() && festival.GetRewardMilestone(festival.CurrentMilestone()) &&
         hasSomethingToShow;
}

void EventFestivalMain::OnButtonClicked() {
  ButtonMainBase::OnButtonClicked();
  if (GameManager::CheckNetwork()) BaseMenu::Show(EventFestivalPopup::identifier);
}

void EventFestivalMain::UpdateUI() {
  ButtonMainBase::UpdateUI();
  Festival().ShowTimeOn(*timeBoard);
  // Waiting doubles begin before the tag is updated, so that the tag already counts them.
  Festival().BeginWaitingDoubles();
  UpdateTagX2();
  // During a show, CRShowProgress moves the bar, and ShowState would make it jump back.
  if (!IsAnimating()) ShowState();
}

// This shows the progress the player has seen last, not the present one, so that new balls can
// still fill the bar.
void EventFestivalMain::ShowState() { progress->Show(Festival().LastMilestone(), Festival().LastScore()); }
void EventFestivalMain::OnColorblindChanged(bool) { progress->ImgTarget->SetSprite(Festival().GetFestivalSprite()); }

void EventFestivalMain::OnEnable() {
  ButtonMainBase::OnEnable();
  Listen(EventFestivalManager::OnDoubleFestivalTimeChanged, &EventFestivalMain::UpdateTagX2);
  Listen(SoundController::OnColorblindChanged, &EventFestivalMain::OnColorblindChanged);
}

// The player leaves the home while the bar fills.
void EventFestivalMain::OnDisable() {
  // The prizes of a running show are claimed already, so they must be handed on before the show is
  // dropped.
  if (IsAnimating()) SettleQuietly();
}

// ---- Double balls

void EventFestivalMain::UpdateTagX2() {
  const bool isDouble = Festival().HasDoubleFestival();
  TagX2->SetActive(isDouble);
  // UpdateTagX2 runs at every refresh; without this stop, each run would add another countdown.
  crDouble.Stop();
  if (isDouble && ActiveInTree()) crDouble = StartRoutine(CRCountDouble());
}

Routine EventFestivalMain::CRCountDouble() {
  while (Festival().HasDoubleFestival()) {
    TextDoubleFestivalTime->SetText(GlobalTexts::GetTextFromTimeSpan(Festival().GetRemainTimeDoubleFestival()));
    co_await Seconds(1);
  }
  // The time is over, so this call hides the tag and starts no new countdown.
  UpdateTagX2();
}

// ---- The show after a won level

// When the game has just started, what was won before is shown at once.
void EventFestivalMain::UpdateUIFlyItem() {
  if (IsAnimating()) return;
  // Otherwise the balls are left for CRShowAtHome to show.
  if (AreaMenuMain::IsFirstSkipAnimReward || !Festival().CanShowAnimMain()) SettleQuietly();
}

void EventFestivalMain::SettleQuietly() {
  const GivenRewards prizes = Settle();
  if (OwedPrizes::I) OwedPrizes::I->Add(eventType(), prizes);
}

GivenRewards EventFestivalMain::Settle() {
  GivenRewards unseen;
  // The prizes of a broken show are taken out before it is reset, and those not yet claimed are
  // added to them. The caller must give the result to the player.
  if (show) {
    show->routine.Stop();
    unseen = show->prizes;
  }
  show.reset();
  unseen.Add(Festival().ClaimCompleted());
  Festival().ForceFinishAnimMileston();
  AnimReward->Play("Complete_ChestDefault", true);
  // The number may have been stopped while enlarged, so its tween ends and its scale returns to 1.
  Tweens::Kill(progress->TextScore->object);
  progress->TextScore->object->SetLocalScale(1);
  ShowState();
  return unseen;
}

// The prizes open in a popup. If it is another popup's turn, a single one flies from the bar, and several wait for theirs.
void EventFestivalMain::ShowRewards(const GivenRewards& prizes) {
  if (!prizes.IsEmpty()) {
    if (HomeTurn::Take(eHomeStep::FestivalFly, HomeStep::URGENT + 1)) {
      BaseChestRewardPopup::ShowGiven(prizes);
      ButtonQuickPlayUI::Hide();
    } else if (prizes.infos.size() > 1 && OwedPrizes::I) {
      // The prizes of several steps wait together, since the bar has room for one flying reward
      // only.
      OwedPrizes::I->Add(eventType(), prizes);
    } else {
      progress->CurrentReward->SetUI(prizes.infos.front());
      GlobalRewards::ShowGiven({progress->CurrentReward}, prizes.coins);
      // The bar's reward was replaced by the won one for its flight, so the bar is drawn again.
      ShowState();
    }
  }
  Festival().TellTrackShown();
}

Routine EventFestivalMain::CRShowProgress() {
  EventFestivalFlyPopup::ShowTargetFly(progress->ImgTarget->object, Do(this, [this] {
    // The landing may be reported after Settle has removed the show.
    if (show) show->hasLanded = true;
  }));
  while (!show->hasLanded) co_await NextFrame();
  EventFestivalManager& festival = Festival();

  // A win that fills several steps is shown faster, so that it takes no longer than a win within one step.
  constexpr float SECONDS_PER_STEP = 1.55f, MOST_SECONDS = 1.1f;
  // The step where the bar stands counts, too: from step 2 to step 4 there are 3 to show.
  const int steps = festival.CurrentMilestone() - festival.LastMilestone() + 1;
  // One step gives a pace of about 1.41 and a fill of 0.71 seconds; three steps give about 4.23
  // and 0.24 seconds each.
  const float pace = float(steps) * SECONDS_PER_STEP / MOST_SECONDS;
  AnimReward->speed = AnimProgressBar->speed = pace;
  while (festival.CanShowAnimMain()) {
    // The step is read anew in each round, so the loop relies on FinishAnimMilestone to move the
    // shown progress on.
    const int step = festival.LastMilestone(), limit = festival.GetLimitScore(step);
    // Steps before the present one fill up to their limit. The present one stops at the current
    // score, unless the festival is finished.
    const bool isFull = step < festival.CurrentMilestone() || festival.IsFinish();
    co_await CRFill(isFull ? limit : festival.CurrentScore(), limit, 1 / pace);
    if (isFull) {
      AnimReward->Play("Complete_ChestShow", true);
      SoundController::I->PlaySound(eSoundInfoType::clear_gift);
      // The clip runs at the same pace, so its length is divided by it.
      co_await Seconds(AnimReward->LengthOf("Complete_ChestShow") / pace);
    }
    festival.FinishAnimMilestone(step);
    ShowState();
  }
  festival.ForceFinishAnimMileston();
  // The prizes are copied because the show owns them. It ends before they are given, so that
  // OnDisable doesn't hand them on a second time.
  const GivenRewards prizes = show->prizes;
  show.reset();
  ShowRewards(prizes);
}

Routine EventFestivalMain::CRFill(int to, int limit, float seconds) {
  // Growing and shrinking each take a quarter of the time, so the number is back at its size when
  // the bar is half done.
  Tweens::Scale(progress->TextScore->object, 1.25f, seconds / 4).SetLoops(2, eLoopType::Yoyo);
  AnimProgressBar->Play("Complete_HighlightShow", true);
  SoundController::I->PlaySound(eSoundInfoType::common_fill);
  // The lower bound of 1 avoids a division by zero. A score of 15 with a limit of 20 fills 0.75.
  const float part = float(to) / float(std::max(1, limit));
  Tween fill = Tweens::Value(this, progress->FillScore->fillAmount, part, seconds,
                             [this, limit](float now) { progress->ShowFill(now, limit); });
  co_await fill;
}

// ---- At home

EventFestivalMain* EventFestivalMain::Find() {
  auto* bar = dynamic_cast<EventFestivalMain*>(AreaMenuMain::I->GetButton(eButtonMainType::Festival));
  // A bar that is missing, of another type or not active counts as none.
  return bar && bar->ActiveInTree() ? bar : nullptr;
}

Routine EventFestivalMain::CRShowAtHome() {
  // If the festival has ended, its bar has left the home. So the prizes of the last balls come as a gift.
  if (Festival().OwesAfterEnd() && OwedPrizes::I) OwedPrizes::I->Add(EventFestivalManager::TYPE, Festival().ClaimCompleted());
  if (!Find() || !Festival().CanShowAnimMain()) co_return;
  co_await Home::CRWaitToFly();
  // The bar is looked up again, because it may have left the home during the wait.
  Ref<EventFestivalMain> bar = Find();
  if (!bar) co_return;
  bar->show = Show{.prizes = Festival().ClaimCompleted()};
  const RoutineHandle routine = bar->StartRoutine(bar->CRShowProgress());
  // The show may have ended by the time StartRoutine returns, so the handle is kept only if there
  // is still a show to stop.
  if (bar->show) bar->show->routine = routine;
  while (bar && bar->IsAnimating()) co_await NextFrame();
}

void EventFestivalMain::SkipAtHome() {
  EventFestivalMain* bar = Find();
  // Skipping also works before the show has begun, as long as there is progress to show.
  if (!bar || (!bar->IsAnimating() && !Festival().CanShowAnimMain())) return;
  // The flight ends first. Settle then stops the routine that waited for it and returns all
  // prizes, whether the show had claimed them or not, so skipping costs the player none.
  EventFestivalFlyPopup::HideAndForceStopAnimFly();
  bar->ShowRewards(bar->Settle());
}
