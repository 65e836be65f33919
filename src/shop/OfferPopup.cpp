#include "shop/OfferPopup.h"

#include "framework/ui/BaseMenu.h"
#include "liveops/BaseDynamicEvent.h"
#include "liveops/DynamicLiveOpsManager.h"
#include "menus/main/AreaMenuMain.h"
#include "menus/widgets/TimeBoardItem.h"
#include "online/transport/TimeOnline.h"
#include "services/analytics/TrackingEnums.h"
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
  timeBoard->SetActive(offer && offer->IsAvailable());
  if (!offer || !offer->IsAvailable()) return;
  end = TimeOnline::Now() + offer->GetRemainTime();
  offer->ShowTimeOn(*timeBoard);
  timeBoard->object->SetAsLast();  // it may stand on the edge of a picture
}

void OfferPopup::Close() {
  if (!IsClosing()) BaseMenu::Hide(UIIdentifier, {.onComplete = callback});
}

void OfferPopup::OnEnable() {
  EventPopup::OnEnable();
  StartRoutine(CRGoodsArrive());
}

// While it opens, card by card.
Routine OfferPopup::CRGoodsArrive() {
  constexpr float FIRST = 0.1f, NEXT = 0.07f;
  co_await NextFrame();  // Init has filled them
  float delay = FIRST;
  for (PackCard* card : object->GetAllInChildren<PackCard>()) {
    card->Arrive(delay);
    delay += NEXT;
  }
}

// One that ends because all is bought still has its rewards to show.
void OfferPopup::OnEventChanged(bool isAvailable) {
  if (isAvailable) UpdateUI();
  else if (end > 0 && event()->GetRemainTime() < 0) Close();
}
// So has an offer by a rule that begins anew at once. What others show can neither be claimed nor bought any more.
void OfferPopup::OnNextWindow() {
  bool isOver = end > 0 && TimeOnline::Now() >= end;
  if (isOver || !DynamicLiveOpsManager::IsLiveOpsEvent(eventType())) Close();
}
