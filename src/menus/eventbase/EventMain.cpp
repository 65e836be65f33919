// EventMain.cpp: waits for the turn of a button, lets what was gained fly into it, and notes that the player has seen it.
#include "menus/eventbase/EventMain.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/ui/Label.h"
#include "liveops/BaseDynamicEvent.h"
#include "menus/home/AreaMenuMain.h"
#include "menus/home/AreaMenuMain_FlyItemHandler.h"
#include "menus/home/AreaMenuMain_IconPanel.h"

FIELDS_OF(EventMain, itemFlyAmountText)
FIELDS_OF(ScoreMain)

void EventMain::Awake() {
  ButtonMainBase::Awake();
  flyItemHandler = anim->Get<AreaMenuMain_FlyItemHandler>();
}

void EventMain::UpdateUI() {
  ButtonMainBase::UpdateUI();
  if (!ActiveInTree()) return;
  crUpdate.Stop();
  crUpdate = StartRoutine(CRUpdate());
}

// Asks where the button really stands: it may have found room only in the other column than its own.
static bool StandsLeft(const Object* button) { return button->IsChildOf(AreaMenuMain::I->LeftPanel->object); }

// A folded column shows only some of its buttons.
bool EventMain::IsInView() const {
  if (place != eHomePlace::Side) return true;
  const AreaMenuMain* home = AreaMenuMain::I;
  const AreaMenuMain_IconPanel* column = StandsLeft(object) ? home->LeftPanel : home->RightPanel;
  return column->IsInView(object);
}

Routine EventMain::CRUpdate() {
  constexpr double SECONDS_TO_LOOK = 1;
  const int gain = Gained();
  ShowProgress(eGain::Missing);
  const bool flies = gain > 0 && IsInView() && !AreaMenuMain::IsFirstSkipAnimReward;
  if (flies) {
    flyItemHandler->Register();
    co_await flyItemHandler->CRWaitToFly();
    itemFlyAmountText->SetText("+" + std::to_string(gain));
    flyItemHandler->PlayAnim(StandsLeft(object), Do(this, [this] { ShowProgress(eGain::Landing); }), {});
    co_await Until([this] { return !flyItemHandler->IsFlying(); });
    co_await Seconds(SECONDS_TO_LOOK);
  } else {
    flyItemHandler->Stop();  // Points may still wait for their turn although their round has ended.
    ShowProgress(eGain::Counted);
  }
  OnShown();
}

void EventMain::ForceStopAnimFly() {
  crUpdate.Stop();
  flyItemHandler->Stop();
  ShowProgress(eGain::Counted);
  OnShown();
}

void ScoreMain::Awake() {
  EventMain::Awake();
  OnShown();
}

std::string ScoreMain::Round() const {
  const BaseDynamicEvent* event = BaseDynamicEvent::Find(eventType());
  return event ? event->CurrentEventId() : "";
}

int ScoreMain::Gained() const {
  const bool isSameRound = shownRound == Round();
  return isSameRound ? Score() - shownScore : Score();
}

void ScoreMain::OnShown() {
  shownScore = Score();
  shownRound = Round();
}
