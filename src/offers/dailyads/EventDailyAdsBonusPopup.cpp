// EventDailyAdsBonusPopup.cpp: shows what is open, plays videos, and sells the pack.
#include "offers/dailyads/EventDailyAdsBonusPopup.h"

#include "cards/CollectionManager.h"
#include "engine/data/Terms.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "menus/eventbase/TrackList.h"
#include "menus/popups/TextFlyPopup.h"
#include "offers/dailyads/EventDailyAdsBonusManager.h"
#include "sales/GameAds.h"
#include "sales/GameIAP.h"
#include "services/analytics/TrackingEnums.h"
#include "shop/PackCard.h"

FIELDS_OF(EventDailyAdsBonusPopup, track, pack)
FIELDS_OF(EventDailyAdsBonusMain)
const eDynamicEventType EventDailyAdsBonusPopup::TYPE = eDynamicEventType::DailyBonusAds;

// Both track callbacks drop their second argument, as the steps built in UpdateUI carry just a
// free reward.
void EventDailyAdsBonusPopup::Awake() {
  track->onTap = Do(this, [this](int step, bool) { WatchVideo(step); });
  track->onOther = Do(this, [this](int step, bool) { OnOther(step); });
  pack->onPaid = Do(this, [this] { ShowPack(); });  // The pack has another card now, which must be seen at once.
}

void EventDailyAdsBonusPopup::Init(const MenuParams& initParams) {
  callback = initParams.Get<Action<>>(0);
  OfferPopup::Init(initParams);
  ShowPack();
  UpdateUI();
}

// The text for a reward that opens in so many days.
static std::string WhenIn(int days) {
  // Zero and negative both mean open, since a day that opened earlier comes out below zero.
  if (days <= 0) return Terms::Get("DailyAdsOpen_Name");
  if (days == 1) return Terms::Get("DailyAdsTomorrow_Name");
  return Terms::Get("DailyAdsLater_Name", {{"x", std::to_string(days)}});
}

// Turns the rows of the table into steps, one for each day. A row's index is its day, counted from
// 0, and the same index goes to IsTaken, CanClaim and the track's callbacks.
void EventDailyAdsBonusPopup::UpdateUI() {
  const EventDailyAdsBonusManager& daily = *EventDailyAdsBonusManager::I;
  std::vector<Milestone> steps;
  int current = 0;
  for (const ConfigEventDailyAdsBonusRecord& row : daily.listConfig) {
    const int place = int(steps.size());
    // With indexData() at 3, places 0 to 2 give zero or less and are open, place 3 gives 1
    // (tomorrow) and place 4 gives 2. A taken reward counts as open whatever the day.
    const int daysUntilOpen = daily.IsTaken(place) ? 0 : place + 1 - daily.indexData();
    // This must end the loop, not skip the row: place is read from steps.size(), which matches the
    // row's index just as long as no row is left out.
    if (daysUntilOpen > DaysToCome()) break;  // The offer ends before.
    // Ends at the next reward to claim, or at the last step shown if the next one lies beyond it.
    if (place <= daily.Next()) current = place;
    Milestone& step = steps.emplace_back(Milestone{.number = row.id, .isReached = daysUntilOpen <= 0});
    step.text = WhenIn(daysUntilOpen);
    step.free.rewards = {row.Reward()};
    if (daily.IsTaken(place)) step.free.state = eMilestoneState::Claimed;
    else if (daily.CanClaim(place)) step.free.state = eMilestoneState::Ready;
  }
  track->Show(std::move(steps), current);
}

// Builds the offer afresh from the manager's save, so it can run again after each purchase, when
// the saved card has changed.
void EventDailyAdsBonusPopup::ShowPack() {
  const EventDailyAdsBonusManager& daily = *EventDailyAdsBonusManager::I;
  std::vector<PrimitiveRewardInfo> rewards;
  for (const ConfigEventDailyAdsBonusPackRecord& row : daily.listPackConfig) rewards.push_back(row.Reward());
  // A negative cardId means that the pack has no card at present.
  if (daily.saveData.cardId >= 0) rewards.push_back(PrimitiveRewardInfo::Card(daily.saveData.cardId));
  PackOffer offer = OfferOf(GameIAP::DailyBonusAds, rewards, eTEarnLocation::dailybonus_ads);
  // Replaces the pack that OfferOf was given by the one named in the save. GameIAP::DailyBonusAds
  // stays as the fallback.
  offer.pack = GameIAP::GetPackOr(daily.saveData.packageName, GameIAP::DailyBonusAds);
  const bool bringsCard = daily.saveData.cardId >= 0 && !CollectionManager::I->AreOpenAlbumsFull();  // Otherwise it brings coins.
  offer.title = bringsCard ? "DailyAdsPack_Name" : "DailyAdsPackAlone_Name";
  // The first row alone sets the price in videos, while the rewards come from all rows. The table
  // therefore needs at least one row.
  offer.price = daily.listPackConfig.at(0).adsChina;
  offer.repeats = true;
  pack->SetOffer(offer);
}

// ---- Videos. The reward comes even if the popup was closed while the video played

void EventDailyAdsBonusPopup::WatchVideo(int step) {
  // Remembers which run of the event the video was started in. If another has begun when the video
  // ends, nothing is claimed from the new one.
  auto answer = [popup = Ref<EventDailyAdsBonusPopup>(this), window = event()->CurrentEventId()](bool watched) {
    if (watched && window == EventDailyAdsBonusManager::I->CurrentEventId()) OnVideoWatched(popup);
  };
  // The answer is bound to GameAds, not to this popup, so that it still arrives when the popup has
  // gone. The popup is passed along as a Ref and tested before use.
  GameAds::ShowReward(Action<bool>(Do(GameAds::I.Get(), answer)), identifier,
                      NameOf(EventDailyAdsBonusManager::I->listConfig.at(size_t(step)).type));
}

// The table may have been edited during the video, so the next reward may be another one now.
void EventDailyAdsBonusPopup::OnVideoWatched(EventDailyAdsBonusPopup* popup) {
  const int step = EventDailyAdsBonusManager::I->Next();
  // Claims before looking at the popup, since the player has earned the reward whether or not
  // there is still something to draw on.
  const GivenRewards given = EventDailyAdsBonusManager::I->Claim(step);
  if (given.IsEmpty() || !popup || !popup->ActiveInTree()) return;
  popup->track->ShowGiven(step, false, given);
  popup->UpdateUI();
}

// Answers a tap on a step that can't be claimed now. If the next reward is ready, the player is
// told to take that first. Otherwise the text says when this step opens: step 4 with indexData()
// at 3 opens in 2 days.
void EventDailyAdsBonusPopup::OnOther(int step) {
  const EventDailyAdsBonusManager& daily = *EventDailyAdsBonusManager::I;
  if (daily.IsTaken(step)) return;
  bool isEarlierReady = daily.CanClaim(daily.Next());
  TextFlyPopup::Show({.text = isEarlierReady ? Terms::Get("ClaimPreviousOffer_Name") : WhenIn(step + 1 - daily.indexData())});
}
