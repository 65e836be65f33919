#include "menus/widgets/EventMain.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/ui/Label.h"
#include "liveops/BaseDynamicEvent.h"
#include "menus/main/AreaMenuMain.h"
#include "menus/main/AreaMenuMain_FlyItemHandler.h"
#include "menus/main/AreaMenuMain_IconPanel.h"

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

// It may have found room in the other column only.
static bool StandsLeft(const Object* button) { return button->IsChildOf(AreaMenuMain::I->LeftPanel->object); }

// A folded column shows only some of its buttons.
bool EventMain::IsInView() const {
  const AreaMenuMain* home = AreaMenuMain::I;
  return place != eHomePlace::Side || (StandsLeft(object) ? home->LeftPanel : home->RightPanel)->IsInView(object);
}

Routine EventMain::CRUpdate() {
  constexpr double LOOK = 1;  // seconds for what has landed
  int gain = Gained();
  ShowProgress(false, false);
  if (gain > 0 && IsInView() && !AreaMenuMain::IsFirstSkipAnimReward) {
    flyItemHandler->Register();
    co_await flyItemHandler->CRWaitToFly();
    itemFlyAmountText->SetText("+" + std::to_string(gain));
    flyItemHandler->PlayAnim(StandsLeft(object), Do(this, [this] { ShowProgress(true, true); }), {});
    co_await Until([this] { return !flyItemHandler->IsFlying(); });
    co_await Seconds(LOOK);
  } else {
    flyItemHandler->Stop();  // the next round may have begun while the last one's points waited for their turn
    ShowProgress(true, false);
  }
  OnShown();
}

void EventMain::ForceStopAnimFly() {
  crUpdate.Stop();
  flyItemHandler->Stop();
  ShowProgress(true, false);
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

void ScoreMain::OnShown() {
  shownScore = Score();
  shownRound = Round();
}
