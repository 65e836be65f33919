#include "shop/OfferPopup.h"

#include "engine/core/DeviceInfo.h"
#include "engine/data/Preferences.h"
#include "framework/ui/BaseMenu.h"
#include "liveops/BaseDynamicEvent.h"
#include "menus/main/AreaMenuMain.h"
#include "menus/widgets/TimeBoardItem.h"
#include "online/transport/TimeOnline.h"
#include "services/analytics/TrackingEnums.h"
#include "shop/PackCard.h"
#include "startup/records/GameData.h"

FIELDS_OF(OfferPopup, timeBoard)

BaseDynamicEvent* OfferPopup::event() const { return BaseDynamicEvent::Find(eventType()); }

static constexpr const char* GREETED = "OfferGreeted";  // the day
static int Today() { return int(TimeOnline::DateTimeZoneToday().DayNumber()); }

bool OfferPopup::HasGreetedToday() { return isTurnTaken || Preferences::GetInt(GREETED) == Today(); }
void OfferPopup::NoteGreeting() {
  Preferences::SetInt(GREETED, Today());
  isTurnTaken = true;
}

bool OfferPopup::TakeTurn(eDynamicEventType type) {
  std::string lastDay = "Offered" + NameOf(type);
  if (isTurnTaken || !DeviceInfo::Online() || GameData::I->MaxLevelPlayed() < GREETS_FROM || Preferences::GetInt(lastDay) == Today()) return false;
  Preferences::SetInt(lastDay, Today());
  return isTurnTaken = true;
}

bool OfferPopup::MayGreet(eDynamicEventType type) {
  const BaseDynamicEvent* event = BaseDynamicEvent::Find(type);
  return !HasGreetedToday() && event && event->IsShowInMain() && !event->HasShownNotify() && GameData::I->MaxLevelPlayed() >= GREETS_FROM;
}

Routine OfferPopup::CROpenAtHome(eDynamicEventType type, std::string popup, MenuParams parameters) {
  if (!MayGreet(type)) co_return;
  NoteGreeting();
  co_await AreaMenuMain::I->CRWaitToShowPopup(popup, parameters);
}

PackOffer OfferPopup::OfferOf(const std::string& content, const std::vector<PrimitiveRewardInfo>& rewards, eTEarnLocation reason) const {
  PackOffer offer{.event = eventType(), .location = UIIdentifier};
  offer.sale.content = content;
  offer.sale.rewards = rewards;
  offer.sale.locationType = eTLocationType::offer;
  offer.sale.reason = reason;
  return offer;
}

void OfferPopup::Init(const MenuParams& initParams) {
  BaseUIMenu::Init(initParams);
  BaseDynamicEvent* offer = event();
  timeBoard->SetActive(offer && offer->IsAvailable());
  if (!offer || !offer->IsAvailable()) return;
  offer->ShowTimeOn(*timeBoard);
  timeBoard->object->SetAsLast();  // it may stand on the edge of a picture
  offer->SetHasShownNotify(true);
}

void OfferPopup::Close() {
  if (!IsClosing()) BaseMenu::Hide(UIIdentifier, {.onComplete = callback});
}

void OfferPopup::OnEnable() {
  BaseDynamicEvent::OnAvailableChanged.Add(this, &OfferPopup::OnAvailableChanged);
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

void OfferPopup::OnDisable() { BaseDynamicEvent::OnAvailableChanged.Remove(this, &OfferPopup::OnAvailableChanged); }

// One that ends because all is bought still has its rewards to show.
void OfferPopup::OnAvailableChanged(eDynamicEventType type, bool available) {
  if (type == eventType() && !available && event()->GetRemainTime() < 0) Close();
}
