// HomeStep.h: what greets a player who comes home, in its order. A feature hands in its own steps when its manager wakes; the
// home runs through them one after another, and passes over what nobody has handed in.
//
//   void LuckySpinManager::Awake() { Home::SetStep(eHomeStep::LuckySpin, {.run = &LuckySpinPopup::CRShowAtHome}); }
//   Routine LuckySpinPopup::CRShowAtHome() {                    // static
//     if (!LuckySpinManager::I->IsFreeSpinDue()) co_return;     // ask first: most steps show nothing, and must not wait
//     co_await Home::CRWaitToShowCounted(identifier);
//   }
//
// - Goods first: take the mark and give in one call, after the wait and right before the show.
// - Who opens something in another way waits with CRWaitUntilFree, and names what it opened: `Home::SetShown(…)`.
// - A step waits for the player as long as it takes, and for nothing else longer than 10 s.
// - A step with a `priority` opens a screen, and waits for its turn: HomeTurn.h. `priority` only answers: 0 when there is nothing
//   to show, 1 for an invitation, and for what was earned URGENT plus the number of rewards. FIRST goes before all of them, and a
//   few have a place of their own.
// - A gift has a `priority`, too, and `gift` in place of `run`: HomeGift.h.
// - An offer only shows itself: whether it greets, OfferTurn.h decides for all of them.
// - Its `kind` says what it is, and its place in the list only when it comes. Flights cross the free home: they begin together,
//   wait with CRWaitToFly, and nothing else opens before all have landed.
// - `skip`: a hurried player taps on Play; whatever the step would still have shown is settled without a show.
#pragma once
#include "config/LiveOpsEnums.h"
#include "engine/core/Fields.h"
#include "engine/core/Routine.h"

// What the last level has brought, and news; events, from EventWinStreak on; offers, from SubscriptionOffer on; invitations, from
// ChangeBall on. Count is none of them.
ENUM(eHomeStep, AllowTracking, NewGameInstall, UpdateVersion, DecorationCompleted, ArrivedPayments, SubscriptionGift, WelcomeBack,
     DailyBonus, LuckySpin, CoinAndHammer, FestivalFly, ItemFly, LeaguePrize, LevelChest, StarChest, FirstTry, Streak, AvatarFly,
     GiftBestLevel, EventRest, CardPacks, WeekGift, TopRaceReward, ProgressRest, PurchaseBonusRest, PromotionRest, EndlessRest,
     Endless2Rest, TutorialDecoration, TutorialMissionPass, TutorialCollection, TutorialUserLeague, EventWinStreak, EventFestival,
     EventDuckRace, EventStreak, EventArcheryArena, EventLavaQuest, EventMissionPass, EventInstantShowdown, SubscriptionOffer,
     OfferEndless, OfferPiggyBank, OfferMaxedOut, OfferProgress, OfferPurchaseBonus, OfferPickOne, OfferFestivalBundle,
     OfferWeekendPack, OfferStarterBundle, OfferLevelClear, OfferTravelDeal, OfferRemoveAds, ComboPack, SuperSale, Endless2,
     DiscountPack, Promotion, DailyAdsBonus, Offer7Days, ChangeBall, MissionPassStart, DailyBonusChange, Challenge, Pinatas, Quest,
     ChestChase, CollectItems, WeeklyContest, FollowUs, AirChest, Count)

enum class eHomeKind : int {
  Usual,  // runs when the list comes to it; with a priority only in its turn
  Flight,  // all of them at once
  Gift,  // all that are due at once, in one popup; after a level only in its turn
  Offer,  // sells something: one a day, and after a level only where no event's screen was shown
  Leisure,  // only where nothing else was shown
};

struct HomeGift;
struct HomeStep {
  static constexpr int URGENT = 10, FIRST = 99;
  static constexpr int EXPLAINS = URGENT + 2;   // an event, before its first prize, which is worth URGENT + 1
  static constexpr int NEXT_DUEL = FIRST - 1;   // he comes from one, and finds the next where he has seen its result
  static constexpr int LOST_RACE = FIRST - 2;   // until he has seen that others were faster, his wins count for no race
  Routine (*run)() = nullptr;
  HomeGift (*gift)() = nullptr;
  int (*priority)() = nullptr;  // the step with the highest one is run; of equal ones the first. 0: nothing to show
  void (*skip)() = nullptr;
  eHomeKind kind = eHomeKind::Usual;
  bool needsNetwork = false;
  eDynamicEventType offer{};  // what it sells
  bool byRules = false;  // an offer that may greet only when the live-ops manager names it
};
