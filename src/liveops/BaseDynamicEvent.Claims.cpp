// BaseDynamicEvent.Claims.cpp: gives the goods of prizes and packs, and saves them together with the event's marks.
#include "liveops/BaseDynamicEvent.h"

#include "config/rewards/AddRewards.h"
#include "framework/core/SaveGameManager.h"
#include "liveops/OwedPrizes.h"
#include "services/analytics/TrackingEnums.h"
#include "services/store/PackSale.h"

// ---- Prizes

GivenRewards BaseDynamicEvent::GiveMarked(const std::vector<PrimitiveRewardInfo>& rewards, eTLocationType locationType,
                                          eTEarnLocation reason) {
  GivenRewards given = GivenRewards::Give(rewards, locationType, reason);
  const bool isShownByOffer = locationType == eTLocationType::offer;  // See TrackOffer.h.
  // While the last window is paid no popup may open, so the goods are noted in OwedPrizes, except
  // those of an offer.
  if (isPayingLastWindow && !isShownByOffer && OwedPrizes::I) OwedPrizes::I->Add(EventType(), given);
  SetDataChanged();
  // Goods and mark both stand by now, so one save holds them together.
  SaveGameManager::I->SaveInPlaceAsync();
  if (isPayingLastWindow) return given;  // The next window is only half begun, so no listener is told yet.
  if (eventStatus == eEventStatus::Running) CheckAvailable();
  // CheckAvailable stays silent if the answer is the same, but a claim has changed what there is
  // to show. So listeners are told here in any case, at times twice.
  OnAvailableChanged(EventType(), IsAvailable());
  return given;
}

GivenRewards BaseDynamicEvent::GiveMarked(const std::vector<PrimitiveRewardInfo>& rewards) {
  return GiveMarked(rewards, eTLocationType::Event, ReasonOf(EventType()));
}

GivenRewards BaseDynamicEvent::EndClaim(const std::vector<PrimitiveRewardInfo>& rewards, eTLocationType locationType,
                                        eTEarnLocation reason, const std::function<void()>& mark) {
  // With nothing to give, the mark isn't set, so the prize stays open for a later claim.
  if (!PrimitiveRewardInfo::GiveAnything(rewards)) return {};
  mark();
  return GiveMarked(rewards, locationType, reason);
}

GivenRewards BaseDynamicEvent::EndClaim(const std::vector<PrimitiveRewardInfo>& rewards, const std::function<void()>& mark) {
  return EndClaim(rewards, eTLocationType::Event, ReasonOf(EventType()), mark);
}

void BaseDynamicEvent::GiveLate(const std::vector<PrimitiveRewardInfo>& rewards, eTLocationType locationType,
                                eTEarnLocation reason) {
  std::vector<PrimitiveRewardInfo> all;
  AddRewards(all, rewards);
  if (all.empty()) return;
  const GivenRewards given = GiveMarked(all, locationType, reason);
  // GiveMarked has dealt with OwedPrizes itself while the last window is paid. Adding here too
  // would note the goods twice.
  const bool isShownAlready = isPayingLastWindow;
  if (!isShownAlready && OwedPrizes::I) OwedPrizes::I->Add(EventType(), given);
}

// ---- Packs

void BaseDynamicEvent::GrantPack(const PackSale& sale, const std::string& eventId) {
  // Claim comes before the check of the window: a pack whose window has gone is still claimed, but
  // the record of the present window must not count it.
  sale.Claim();
  const bool isSoldByPresentWindow = eventId == CurrentEventId();
  if (!isSoldByPresentWindow) return;
  OnPackBought(sale);
  SetDataChanged();
  CheckAvailable();
}

int BaseDynamicEvent::VideosFor(const std::string& content) {
  const int* watched = AdsOf(content);
  return watched ? *watched : 0;
}

bool BaseDynamicEvent::CountVideoFor(const std::string& content, int price) {
  int* watched = AdsOf(content);
  if (!watched) return false;
  SetDataChanged();
  // With a price of 3 and a count of 0, two videos give false and the third gives true.
  return CountVideo(*watched, price);
}
