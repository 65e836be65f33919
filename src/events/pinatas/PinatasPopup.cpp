#include "events/pinatas/PinatasPopup.h"

#include "engine/animation/Tween.h"
#include "engine/ui/Label.h"
#include "events/pinatas/EventPinatasManager.h"
#include "events/pinatas/PinatasProgress.h"
#include "gameplay/balls/CoreGameSound.h"
#include "liveops/eDynamicEventType.h"
#include "menus/main/Home.h"
#include "menus/main/HomeStep.h"
#include "player/GameData.h"

FIELDS_OF(PinatasPopup, timeBoard, pinatasProgress, text)
FIELDS_OF(PinatasRewardPopup, whole, burst)
METHODS_OF(PinatasPopup, OnPlay)
FIELDS_OF(EventPinatasMain)
const eDynamicEventType PinatasPopup::TYPE = eDynamicEventType::Pinatas;

void PinatasPopup::Init(const MenuParams& initParams) {
  EventPopup::Init(initParams);
  StopAllRoutines();
  callback = initParams.Get<Action<>>(0);
  EventPinatasManager& pinatas = *EventPinatasManager::I;
  pinatas.SetShowInit(false);
  int shown = pinatas.candy() - std::exchange(pinatas.cacheScore, 0);
  pinatasProgress->SetGifts(pinatas);
  given = pinatas.ClaimReady();
  ShowText();
  StartRoutine(CRShowProgress(std::max(0, shown)));
}

void PinatasPopup::ShowText() {
  const EventPinatasManager& pinatas = *EventPinatasManager::I;
  pinatas.ShowTimeOn(*timeBoard);
  int missing = pinatas.GetHasCandy();
  text->SetTerm(!missing             ? "PinatasDone_Name"
                : pinatas.HasEnded() ? "EventOver_Name"
                                     : "PinatasText_Name",
                {{"Count", std::to_string(missing)}});
}

void PinatasPopup::OnEventChanged(bool isAvailable) {
  ShowText();
  if (!isAvailable || !given.IsEmpty()) return;  // gifts that are about to open are still closed
  pinatasProgress->SetGifts(*EventPinatasManager::I);
  pinatasProgress->UpdateUI(float(EventPinatasManager::I->candy()));
}

Routine PinatasPopup::CRShowProgress(int shown) {
  const EventPinatasManager& pinatas = *EventPinatasManager::I;
  pinatasProgress->UpdateUI(float(shown));
  co_await Seconds(0.4f);
  co_await pinatasProgress->CRFill(pinatas.candy());
  if (given.IsEmpty()) co_return;
  constexpr float SEEN = 0.4f;
  co_await Seconds(SEEN);
  Burst({});
}

void PinatasPopup::Burst(Action<> onClosed) {
  const EventPinatasManager& pinatas = *EventPinatasManager::I;
  BurstPopup::Show(PinatasRewardPopup::identifier, {.given = std::exchange(given, {}), .onClosed = std::move(onClosed)});
  pinatasProgress->UpdateUI(float(pinatas.candy()));
  pinatasProgress->SetGifts(pinatas);
}

// Whoever leaves before the bar is full sees his gift first.
void PinatasPopup::Leave(Action<> next) {
  StopAllRoutines();
  if (given.IsEmpty()) BaseMenu::Hide(identifier, {.onComplete = std::move(next)});
  else Burst(Do(this, [this, next = std::move(next)] { Leave(next); }));
}

// ---- PinatasRewardPopup

void PinatasRewardPopup::Open() {
  whole->SetActive(true);
  burst->SetActive(false);
  StartRoutine(CROpen());
}

Routine PinatasRewardPopup::CROpen() {
  constexpr float LOOK = 0.45f, BLOW = 0.08f, SWING = 0.3f, SQUASH = 0.12f;
  whole->SetLocalAngle(0);
  whole->SetLocalScale(0.6f);
  Tweens::Scale(whole, 1, 0.3f).SetEase(eEase::OutBack).SetRealTime();
  co_await RealSeconds(double(LOOK));
  for (float side : {1.0f, -1.0f}) {
    CoreGameSoundExt::PlaySound("HeadKnock");
    Tweens::Sequence()
        .SetTarget(whole)
        .SetRealTime()
        .Append(Tweens::Rotate(whole, side * 16, BLOW).SetEase(eEase::OutQuad))
        .Join(Tweens::Scale(whole, {0.88f, 1.08f, 1}, BLOW).SetEase(eEase::OutQuad))
        .Append(Tweens::Rotate(whole, 0, SWING).SetEase(eEase::OutBack))
        .Join(Tweens::Scale(whole, 1, SWING).SetEase(eEase::OutBack));
    co_await RealSeconds(double(BLOW + SWING));
  }
  co_await Tweens::Scale(whole, {1.25f, 0.72f, 1}, SQUASH).SetEase(eEase::OutQuad).SetRealTime();
  Burst();
}

void PinatasRewardPopup::Burst() {
  whole->SetActive(false);
  burst->SetActive(true);
  burst->SetLocalScale(0.75f);
  Tweens::Scale(burst, 1, 0.3f).SetEase(eEase::OutBack).SetRealTime();
  BurstPopup::Open();
}

void PinatasRewardPopup::PlayOpenSound() { CoreGameSoundExt::PlaySound("PinataBurst"); }

// A tap before it has burst spares it the rest.
void PinatasRewardPopup::HandleSafeChoice() {
  if (burst->ActiveSelf()) return BurstPopup::HandleSafeChoice();
  StopAllRoutines();
  Tweens::Kill(whole.Get());
  Burst();
}

void PinatasPopup::HandleSafeChoice() { Leave(callback); }

void PinatasPopup::OnDisable() { given = {}; }

int PinatasPopup::PriorityAtHome() {
  const EventPinatasManager& pinatas = *EventPinatasManager::I;
  int gifts = pinatas.listConfig.empty() || !pinatas.HasDataDLC() ? 0 : pinatas.GetClaimableRewardCount();
  return gifts > 0 ? HomeStep::URGENT + gifts : pinatas.IsShowInMain() && pinatas.saveData.isShowInit;
}

Routine PinatasPopup::CRShowAtHome() { return Home::CRWaitToShowPopup(identifier); }

void PinatasPopup::OnPlay() {
  Leave([] { Home::PlayNextLevel(); });
}
