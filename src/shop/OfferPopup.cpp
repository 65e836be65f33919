// OfferPopup.cpp: shows the event's time, and decides when the popup closes.
#include "shop/OfferPopup.h"

#include "framework/menus/BaseMenu.h"
#include "liveops/BaseDynamicEvent.h"
#include "liveops/rules/DynamicLiveOpsManager.h"
#include "menus/eventbase/TimeBoardItem.h"
#include "menus/home/AreaMenuMain.h"
#include "services/analytics/TrackingEnums.h"
#include "services/server/TimeOnline.h"
#include "shop/PackCard.h"

FIELDS_OF(OfferPopup, timeBoard)

BaseDynamicEvent* OfferPopup::event() const { return BaseDynamicEvent::Find(eventType()); }

PackOffer OfferPopup::OfferOf(const std::string& content, const std::vector<PrimitiveRewardInfo>& rewards,
                              eTEarnLocation reason) const {
  return {.event = eventType(),
          .sale = {.content = content, .rewards = rewards, .locationType = eTLocationType::offer, .reason = reason},
          .location = UIIdentifier};
}

int OfferPopup::DaysToCome() const {
  int64_t lastMoment = TimeOnline::WallClock(TimeOnline::Now() + std::max<int64_t>(event()->GetRemainTime(), 1) - 1);
  return int(TimeOnline::FromTimeStamp(lastMoment).DayNumber()) - TimeOnline::Today();
}

void OfferPopup::Init(const MenuParams& initParams) {
  EventPopup::Init(initParams);
  end = 0;
  BaseDynamicEvent* offer = event();
  const bool isRunning = offer && offer->IsAvailable();
  timeBoard->SetActive(isRunning);
  if (!isRunning) return;
  end = TimeOnline::Now() + offer->GetRemainTime();
  offer->ShowTimeOn(*timeBoard);
  timeBoard->object->SetAsLast();  // In some layouts a picture would cover a part of it otherwise.
}

void OfferPopup::Close() {
  if (!IsClosing()) BaseMenu::Hide(UIIdentifier, {.onComplete = callback});
}

void OfferPopup::OnEnable() {
  EventPopup::OnEnable();
  StartRoutine(CRGoodsArrive());
}

// While the popup opens, the goods appear card by card.
Routine OfferPopup::CRGoodsArrive() {
  constexpr float FIRST_DELAY = 0.1f, DELAY_BETWEEN = 0.07f;  // seconds
  co_await NextFrame();  // Init fills the cards after OnEnable.
  float delay = FIRST_DELAY;
  for (PackCard* card : object->GetAllInChildren<PackCard>()) {
    card->Arrive(delay);
    delay += DELAY_BETWEEN;
  }
}

// Some events go on after their offer: the bundle for a celebrated level is on sale for three hours, for instance.
bool OfferPopup::IsTimeOver() const { return end > 0 && TimeOnline::Now() >= end; }

void OfferPopup::OnEventChanged(bool isAvailable) {
  // An event can also end early because the player has bought all packs. The popup still shows their rewards then, and
  // stays open.
  if (IsTimeOver()) Close();
  else if (isAvailable) UpdateUI();
}

void OfferPopup::OnNextWindow() {
  // An offer that comes by rules, not by the server's calendar, may begin anew as soon as all is bought. Then the popup
  // still shows the rewards of the last purchase, and stays open.
  const bool comesByRules = DynamicLiveOpsManager::IsLiveOpsEvent(eventType());
  if (IsTimeOver() || !comesByRules) Close();
}
