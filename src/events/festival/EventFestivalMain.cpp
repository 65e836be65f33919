#include "events/festival/EventFestivalMain.h"

#include "config/GlobalTexts.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/animation/Tween.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "events/festival/EventFestivalFlyPopup.h"
#include "events/festival/EventFestivalManager.h"
#include "events/festival/EventFestivalPopup.h"
#include "events/festival/FestivalProgress.h"
#include "framework/sound/SoundController.h"
#include "framework/ui/BaseMenu.h"
#include "menus/main/AreaMenuMain.h"
#include "menus/main/AreaMenuMain_AnimPanelHandler.h"
#include "menus/main/Home.h"
#include "menus/main/HomeTurn.h"
#include "menus/main/QuickPlayButton.h"
#include "menus/popups/BaseChestRewardPopup.h"
#include "menus/widgets/GlobalRewards.h"
#include "menus/widgets/TimeBoardItem.h"
#include "startup/GameManager.h"

FIELDS_OF(EventFestivalMain, progress, TextDoubleFestivalTime, TagX2, AnimProgressBar, AnimReward)
eDynamicEventType EventFestivalMain::eventType() const { return EventFestivalManager::TYPE; }

static EventFestivalManager& Festival() { return *EventFestivalManager::I; }

// ---- The bar

bool EventFestivalMain::CanShow() const {
  const EventFestivalManager& festival = Festival();
  if (IsAnimating) return true;
  return festival.IsShowInMain() && festival.CanShowBarUIMain() && festival.GetRewardMilestone(festival.CurrentMilestone()) &&
         (festival.CanShowAnimMain() || !festival.IsFinish());
}

void EventFestivalMain::OnButtonClicked() {
  ButtonMainBase::OnButtonClicked();
  if (GameManager::CheckNetwork()) BaseMenu::Show(EventFestivalPopup::identifier);
}

void EventFestivalMain::UpdateUI() {
  ButtonMainBase::UpdateUI();
  Festival().ShowTimeOn(*timeBoard);
  UpdateTagX2();
  if (!IsAnimating) ShowState();
}

// As the player has seen it last.
void EventFestivalMain::ShowState() { progress->Show(Festival().LastMilestone(), Festival().LastScore()); }
void EventFestivalMain::OnColorblindChanged(bool) { progress->ImgTarget->SetSprite(Festival().GetFestivalSprite()); }

void EventFestivalMain::OnEnable() {
  ButtonMainBase::OnEnable();
  Listen(EventFestivalManager::OnDoubleFestivalTimeChanged, &EventFestivalMain::UpdateTagX2);
  Listen(SoundController::OnColorblindChanged, &EventFestivalMain::OnColorblindChanged);
}

// Whoever leaves the home while it fills has everything already.
void EventFestivalMain::OnDisable() {
  if (IsAnimating) Settle();
  given = {};
}

// ---- Double balls

void EventFestivalMain::UpdateTagX2() {
  Festival().BeginWaitingDoubles();
  bool isDouble = Festival().HasDoubleFestival();
  TagX2->SetActive(isDouble);
  crDouble.Stop();
  if (isDouble && ActiveInTree()) crDouble = StartRoutine(CRCountDouble());
}

Routine EventFestivalMain::CRCountDouble() {
  while (int64_t left = Festival().GetRemainTimeDoubleFestival()) {
    TextDoubleFestivalTime->SetText(GlobalTexts::GetTextFromTimeSpan(left));
    co_await Seconds(1);
  }
  UpdateTagX2();
}

// ---- What is new

// Before the first look at the home everything is settled without a show.
void EventFestivalMain::UpdateUIFlyItem() {
  if (!IsAnimating && (AreaMenuMain::IsFirstSkipAnimReward || !Festival().CanShowAnimMain())) Settle();
}

void EventFestivalMain::Settle() {
  crShow.Stop();
  IsAnimating = false;
  Festival().ClaimCompleted();
  Festival().ForceFinishAnimMileston();
  AnimReward->Play("Complete_ChestDefault", true);
  Tweens::Kill(progress->TextScore->object);
  progress->TextScore->object->SetLocalScale(1);
  ShowState();
}

// Where something else opens, they fly from the bar.
void EventFestivalMain::ShowRewards() {
  GivenRewards shown = std::exchange(given, {});
  if (!shown.IsEmpty() && HomeTurn::Take(eHomeStep::FestivalFly, HomeStep::URGENT + 1)) {
    BaseChestRewardPopup::ShowGiven(shown);
    ButtonQuickPlayUI::Hide();
  } else if (!shown.IsEmpty()) {
    progress->CurrentReward->SetUI(shown.infos.front());
    GlobalRewards::ShowGiven({progress->CurrentReward}, shown.coins);
    ShowState();
  }
  Festival().OnAvailableChanged(eventType(), Festival().IsAvailable());  // with a full track the bar and the bundle go
}

Routine EventFestivalMain::CRShowProgress() {
  hasLanded = false;
  EventFestivalFlyPopup::ShowTargetFly(progress->ImgTarget->object, Do(this, [this] { hasLanded = true; }));
  while (!hasLanded) co_await NextFrame();
  EventFestivalManager& festival = Festival();
  // A rich win that reaches several steps takes no longer than one.
  constexpr float STEP = 1.55f, MOST = 1.1f;
  float pace = std::max(1.0f, float(festival.CurrentMilestone() - festival.LastMilestone() + 1) * STEP / MOST);
  AnimReward->speed = AnimProgressBar->speed = pace;
  while (festival.CanShowAnimMain()) {
    int step = festival.LastMilestone(), limit = festival.GetLimitScore(step);
    bool isFull = step < festival.CurrentMilestone() || festival.IsFinish();
    co_await CRFill(isFull ? limit : festival.CurrentScore(), limit, 1 / pace);
    if (isFull) {
      AnimReward->Play("Complete_ChestShow", true);
      SoundController::I->PlaySound(eSoundInfoType::clear_gift);
      co_await Seconds(AnimReward->LengthOf("Complete_ChestShow") / pace);
    }
    festival.FinishAnimMilestone(step);
    ShowState();
  }
  festival.ForceFinishAnimMileston();
  IsAnimating = false;
  ShowRewards();
}

Routine EventFestivalMain::CRFill(int to, int limit, float seconds) {
  Tweens::Scale(progress->TextScore->object, 1.25f, seconds / 4).SetLoops(2, eLoopType::Yoyo);
  AnimProgressBar->Play("Complete_HighlightShow", true);
  SoundController::I->PlaySound(eSoundInfoType::common_fill);
  float part = float(to) / float(std::max(1, limit));
  Tween fill = Tweens::Value(this, progress->FillScore->fillAmount, part, seconds,
                             [this, limit](float now) { progress->ShowFill(now, limit); });
  co_await fill;
}

// ---- At home

EventFestivalMain* EventFestivalMain::Find() {
  auto* bar = dynamic_cast<EventFestivalMain*>(AreaMenuMain::I->GetButton(eButtonMainType::Festival));
  return bar && bar->ActiveInTree() ? bar : nullptr;
}

// Its last balls came too late for the bar, which went with the festival.
static Routine CRPayAfterEnd() {
  co_await Home::CRWaitUntilFree();
  if (!HomeTurn::Take(eHomeStep::FestivalFly, HomeStep::URGENT + 1)) co_return;  // next time
  GivenRewards given = Festival().ClaimCompleted();
  if (given.IsEmpty()) co_return;
  BaseChestRewardPopup::ShowGiven(given);
  Home::SetShown(BaseMenu::GetMenu(BaseChestRewardPopup::identifier));
}

Routine EventFestivalMain::CRShowAtHome() {
  if (Festival().OwesAfterEnd()) co_await CRPayAfterEnd();
  if (!Find() || !Festival().CanShowAnimMain()) co_return;
  co_await Home::CRWaitToFly();
  Ref<EventFestivalMain> bar = Find();
  if (!bar) co_return;
  bar->IsAnimating = true;
  bar->given = Festival().ClaimCompleted();
  bar->crShow = bar->StartRoutine(bar->CRShowProgress());
  while (bar && bar->IsAnimating) co_await NextFrame();
}

void EventFestivalMain::SkipAtHome() {
  EventFestivalMain* bar = Find();
  if (!bar || (!bar->IsAnimating && !Festival().CanShowAnimMain())) return;
  EventFestivalFlyPopup::HideAndForceStopAnimFly();
  if (!bar->IsAnimating) bar->given = Festival().ClaimCompleted();
  bar->Settle();
  bar->ShowRewards();
}
