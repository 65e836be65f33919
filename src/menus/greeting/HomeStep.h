// HomeStep.h: the list of all that may greet a player who comes home, in its order: gifts, news, events, offers. Each entry
// is a step. A feature hands in its own steps when its manager wakes. Each time the player comes home, the home makes a
// "pass": it runs through the list from top to bottom, and passes over steps that nobody has handed in.
//
//   void LuckySpinManager::Awake() { Home::SetStep(eHomeStep::LuckySpin, {.run = &LuckySpinPopup::CRShowAtHome}); }
//   Routine LuckySpinPopup::CRShowAtHome() {                    // static
//     if (!LuckySpinManager::I->IsFreeSpinDue()) co_return;     // ask first: most steps show nothing, and must not wait
//     co_await Home::CRWaitToShowCounted(identifier);
//   }
//
// What a step has to keep to:
//
// - Goods first: one call marks a prize as taken and gives it, after the wait and right before the show.
// - A step that doesn't open its menu by Home::CRWaitToShowPopup waits with Home::CRWaitUntilFree, and tells Home::SetShown
//   what it has opened.
// - A step waits for the player as long as it takes, and for anything else no longer than 10 seconds.
// - Screens of events take turns, because after a level only one of them opens: see HomeTurn.h. Such a step has a `priority`.
//
// HomeGreeting.h is the pass itself.
#pragma once
#include "config/LiveOpsEnums.h"
#include "engine/routines/Routine.h"
#include "engine/types/Fields.h"

// First come gifts and what the last level has brought. From EventWinStreak on follow events, from SubscriptionOffer on
// offers, and from ChangeBall on invitations, which have nothing to give. Count is no step: functions return it for "none".
ENUM(eHomeStep, AllowTracking, NewGameInstall, UpdateVersion, DecorationCompleted, ArrivedPayments, SubscriptionGift, WelcomeBack,
     DailyBonus, LuckySpin, CoinAndHammer, FestivalFly, ItemFly, LevelChest, StarChest, FirstTry, Streak, FlightsEnd, GiftBestLevel,
     LeaguePrize, EventRest, CardPacks, WeekGift, TopRaceReward, ProgressRest, PurchaseBonusRest, PromotionRest, EndlessRest,
     Endless2Rest, TutorialDecoration, TutorialMissionPass, TutorialCollection, TutorialUserLeague, EventWinStreak, EventFestival,
     EventDuckRace, EventStreak, EventArcheryArena, EventLavaQuest, EventMissionPass, EventInstantShowdown, SubscriptionOffer,
     OfferEndless, OfferPiggyBank, OfferMaxedOut, OfferProgress, OfferPurchaseBonus, OfferPickOne, OfferFestivalBundle,
     OfferWeekendPack, OfferStarterBundle, OfferLevelClear, OfferTravelDeal, OfferRemoveAds, ComboPack, SuperSale, Endless2,
     DiscountPack, Promotion, DailyAdsBonus, Offer7Days, ChangeBall, MissionPassStart, DailyBonusChange, Challenge, Pinatas, Quest,
     ChestChase, CollectItems, WeeklyContest, FollowUs, AirChest, LeagueResult, Count)

enum class eHomeKind : int {
  Usual,    // Runs when the list comes to it. With a `priority` it opens a screen, and only runs if it has the turn.
  Flight,   // Something flies over the home. All flights begin together, and nothing opens before all have landed.
  Gift,     // Has no screen of its own (HomeGift.h). One popup shows all gifts that are due.
  Offer,    // Sells something. OfferTurn.h decides which offer greets: one a day at most.
  Leisure,  // Runs only if nothing else was shown.
};

struct HomeGift;
struct HomeStep {
  // What `priority` returns: 0 if the step has nothing to show, 1 for an invitation to an event, and for prizes that wait
  // for the player URGENT plus their number. (Offers have a scale of their own: OfferTurn::SEEN, NEW and FIRST.) Some have a
  // fixed place:
  static constexpr int URGENT = 10;
  // Explains an event, and so comes before its first prize, which has URGENT + 1.
  static constexpr int EXPLAINS = URGENT + 2;
  // The player comes from a duel, and finds the next one where its result is shown. This is the highest priority, except for
  // what can't wait: HomeTurn::NOW.
  static constexpr int NEXT_DUEL = 98;
  // Until the player has seen that others were faster, new wins count for no race.
  static constexpr int LOST_RACE = NEXT_DUEL - 1;

  Routine (*run)() = nullptr;
  HomeGift (*gift)() = nullptr;  // In place of `run`, for the kind Gift: marks the gift as taken and gives it.
  // Only answers. The step with the highest one has the turn; of equal ones the first in the list.
  int (*priority)() = nullptr;
  // A hurried player taps on "Play": gives at once, without a show, what the step would have shown.
  void (*skip)() = nullptr;
  eHomeKind kind = eHomeKind::Usual;
  bool needsNetwork = false;
  eDynamicEventType offer{};  // For the kind Offer: what it sells.
  bool byRules = false;       // For the kind Offer: it greets only if the rules of DynamicLiveOpsManager name it now.

  // What was handed in for this step by Home::SetStep; empty if nobody has handed it in.
  static const HomeStep& Of(eHomeStep step);
  // All steps, from top to bottom.
  static const std::vector<eHomeStep>& All();
};
