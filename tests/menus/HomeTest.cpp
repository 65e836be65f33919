// The home: what greets the player comes in its order and always gives the screen back; the areas follow any finger; the features'
// buttons keep their order.
#include <gtest/gtest.h>

#include "config/rewards/ePrimitiveRewardType.h"
#include "engine/files/Preferences.h"
#include "engine/layouts/Layouts.h"
#include "engine/lists/ScrollView.h"
#include "engine/net/Http.h"
#include "engine/screen/Device.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Layout.h"
#include "framework/menus/BGPopup.h"
#include "framework/menus/BaseMenu.h"
#include "framework/menus/CanvasManager.h"
#include "framework/ui/BaseButton.h"
#include "framework/ui/SimpleScrollSnap.h"
#include "levelscreens/start/PrePlayPopup.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "menus/StartAtHome.h"
#include "menus/eventbase/ButtonMainBase.h"
#include "menus/greeting/HomeGift.h"
#include "menus/greeting/HomeGreeting.h"
#include "menus/greeting/HomeStep.h"
#include "menus/greeting/HomeTurn.h"
#include "menus/greeting/OfferTurn.h"
#include "menus/home/AreaMenuMain_IconPanel.h"
#include "menus/home/Home.h"
#include "menus/home/QuickPlayButton.h"
#include "menus/main/BottomPanelMain.h"
#include "menus/main/MainMenu.h"
#include "menus/main/TopPanelMain.h"
#include "menus/map/AreaMenuMain_ScrollLevelController.h"
#include "menus/map/AvatarLevelItem.h"
#include "menus/map/LevelItem.h"
#include "menus/map/MainIslandScroller.h"
#include "menus/map/WayToNextLevel.h"
#include "menus/popups/Notices.h"
#include "menus/rewards/CoinFlyPopup.h"
#include "menus/widgets/CoinBar.h"
#include "menus/widgets/PopupDetour.h"
#include "player/GameData.h"
#include "services/ads/AdsManager.h"
#include "services/server/TimeOnline.h"
#include "startup/GameManager.h"
#include "support/Errors.h"
#include "town/BuildButton.h"

// Puts the player at home and tries the pass of greeting steps, the areas that are swiped and
// scrolled, and the layout of buttons and map. For the greeting, a test swaps steps for small
// routines with Home::SetStep, starts a pass with Greet and reads from seen which of them ran, in
// their order. Priorities decide who gets a turn, OnStartPlayLevel opens the count for the next
// level, and the server's clock brings the next day. The routines are plain functions that can't
// carry state, so they share the static seen.
struct HomeScreen : testing::Test {
  static inline std::string seen;  // a letter for each step that ran
  HomeScreen() {
    seen.clear();
    StartAtHome();
    LeaveLessonsOut();
  }
  // They would open by themselves, as soon as the player has reached their levels.
  static void LeaveLessonsOut() {
    // A step without a run has nothing to show, so setting an empty one takes the lesson out of
    // the pass.
    for (eHomeStep lesson : {eHomeStep::TutorialCollection, eHomeStep::ChangeBall}) Home::SetStep(lesson, {});
  }
  static AreaMenuMain* Main() { return AreaMenuMain::I; }
  static void Greet() {
    // Emptied for each pass, so the letters tell of this one alone.
    seen.clear();
    Main()->StartCRShowPopup();
  }
  // What a pass holds while it runs and must give back however it ends: the home's touches and the
  // popup background.
  static void ExpectFree() {
    EXPECT_FALSE(Main()->greeting->IsRunning());
    EXPECT_TRUE(Main()->Holder->Get<CanvasGroup>()->blocksTouches);
    EXPECT_FALSE(BGPopup::isHoldBG);
  }
  // The letter is a template argument because a step takes a plain function, which can't capture
  // anything. The routine ends at once and opens no screen, so it doesn't use up the turn of a
  // later step.
  template <char NAME>
  static Routine CRNote() {
    seen += NAME;
    co_return;
  }
  // A fixed priority in the form a step asks for, a function without arguments.
  template <int PRIORITY>
  static int Urgent() {
    return PRIORITY;
  }
};

// Waits for a frame first, so the error comes up while the pass is already waiting for the step,
// not when the step is called.
static Routine CRFail() {
  co_await NextFrame();
  throw std::runtime_error("a step that fails");
}
static Routine CRShowPopup() {
  // Noted before the wait, so the letter is there while the popup is still open.
  HomeScreen::seen += 'p';
  MenuParams none;
  co_await Home::CRWaitToShowCounted("Popup/NewVersionPopup");
}
// Unlike CRNote this opens a real popup and lasts until it is closed, so it counts as the screen
// that opened by itself.
template <char NAME>
static Routine CROpenScreen() {
  HomeScreen::seen += NAME;
  co_await Home::CRWaitToShowPopup("Popup/NewVersionPopup");
}
// Never ends by itself. A pass that waits for it can only be cut off, which is what the tests with
// it are about.
static Routine CRHang() {
  while (true) co_await NextFrame();
}

TEST_F(HomeScreen, GreetsInOrderWhateverASingleStepDoes) {
  ExpectFree();
  GameManager::OnStartPlayLevel();  // what the start has shown counts no more
  GameData::I->SetMaxLevelPlayed(OfferTurn::GREETS_FROM);
  using enum eHomeStep;
  // Set in another order than the one they run in: the bonus, set second, comes first.
  Home::SetStep(LuckySpin, {.run = &CRNote<'b'>});
  Home::SetStep(DailyBonus, {.run = &CRNote<'a'>});
  Home::SetStep(WelcomeBack, {.run = &CRFail});
  Home::SetStep(GiftBestLevel, {.run = &CRShowPopup});
  Home::SetStep(TutorialCollection, {.run = &CRNote<'c'>});
  // One below the threshold, so it stays out, while the next one is exactly on it and runs.
  Home::SetStep(EventDuckRace, {.run = &CRNote<'z'>, .priority = &Urgent<HomeStep::URGENT - 1>});
  Home::SetStep(EventLavaQuest, {.run = &CRNote<'u'>, .priority = &Urgent<HomeStep::URGENT>});
  Home::SetStep(OfferPiggyBank, {.run = &CRNote<'x'>, .priority = &Urgent<1>, .kind = eHomeKind::Offer});
  // Equal in priority to the weekend pack and ahead of it in the steps' order, so this one greets.
  Home::SetStep(OfferPickOne, {.run = &CRNote<'d'>, .priority = &Urgent<5>, .kind = eHomeKind::Offer});
  Home::SetStep(OfferWeekendPack, {.run = &CRNote<'y'>, .priority = &Urgent<5>, .kind = eHomeKind::Offer});
  // The failure has to be reported, and the steps after it have to run all the same.
  ExpectError("a step that fails");
  Greet();
  Bed::WaitFor("NewVersionPopup", 5);
  Bed::Run(0.5);
  EXPECT_TRUE(Main()->greeting->IsRunning()) << "a pass ends with its last popup";
  Bed::Tap("NewVersionPopup/Later");
  Bed::Until([] { return !Main()->greeting->IsRunning(); }, 5, "the end of the pass");
  // The bonus a, the spin b, then the failing step without a letter, the popup p, the lesson c,
  // the urgent event u and one offer d. Missing are z, just below urgent, x, the weaker offer, and
  // y, which is equal to d but later.
  EXPECT_EQ(seen, "abpcud") << "only an urgent event, and of the offers only the most urgent one, the first of equal ones";
  ExpectFree();

  // Cut off in the middle it gives back all that it held.
  Home::SetStep(DailyBonus, {.run = &CRHang});
  Greet();
  Bed::Run(0.2);
  // While a pass runs, the home takes no touches.
  EXPECT_FALSE(Main()->Holder->Get<CanvasGroup>()->blocksTouches);
  Main()->StopCRShowPopup();
  ExpectFree();
  Greet();
  Bed::Run(0.2);
  // The second way to cut a pass off, by the player's own tap. It has to free the home just as the
  // stop does.
  Main()->ForceSkipAnimAndClaimReward();
  ExpectFree();
}

TEST_F(HomeScreen, BetweenTwoLevelsOneScreenOpensByItself) {
  GameManager::OnStartPlayLevel();
  GameData::I->SetMaxLevelPlayed(OfferTurn::GREETS_FROM);
  using enum eHomeStep;
  // The chest and the pass are both urgent, the event's 1 is a mere invitation, and the offer has
  // a priority of its own kind. The steps stay set until they are replaced, so each expectation
  // below also depends on what is left from those before it.
  Home::SetStep(LevelChest, {.run = &CROpenScreen<'c'>, .priority = &Urgent<HomeStep::URGENT + 1>});
  Home::SetStep(EventMissionPass, {.run = &CROpenScreen<'p'>, .priority = &Urgent<HomeStep::URGENT + 3>});
  Home::SetStep(OfferPiggyBank, {.run = &CROpenScreen<'o'>, .priority = &Urgent<5>, .kind = eHomeKind::Offer});
  Home::SetStep(Challenge, {.run = &CROpenScreen<'i'>, .priority = &Urgent<1>});
  // Checks one pass that shows at most one screen: after a single tap on Later it has to end, or
  // the wait fails.
  auto expect = [](const std::string& shown, const char* why) {
    Greet();
    Bed::Run(1);
    EXPECT_EQ(seen, shown) << why;
    if (!shown.empty()) Bed::Tap("NewVersionPopup/Later");
    Bed::Until([] { return !Main()->greeting->IsRunning(); }, 5, "the end of the pass");
  };
  expect("p", "that with the most to claim, and no offer after it");
  Home::SetStep(EventMissionPass, {});
  expect("", "the chest waits");
  // Without this the chest would go on waiting, as the screen of this level has been used.
  GameManager::OnStartPlayLevel();
  expect("c", "for the next level");
  Home::SetStep(LevelChest, {});
  GameManager::OnStartPlayLevel();
  expect("i", "what was claimed puts off no news");
  GameManager::OnStartPlayLevel();
  // NOW marks what can't wait for another pass. It takes the place of the offer here, and further
  // down a prize still follows it.
  Home::SetStep(WelcomeBack, {.run = &CROpenScreen<'w'>, .priority = &Urgent<HomeTurn::NOW>});
  expect("w", "what can't be shown later comes before an offer");
  Home::SetStep(EventMissionPass, {.run = &CROpenScreen<'p'>, .priority = &Urgent<HomeStep::URGENT + 3>});
  GameManager::OnStartPlayLevel();
  // Written out, because two screens are due and expect closes only one.
  Greet();
  Bed::Run(1);
  Bed::Tap("NewVersionPopup/Later");
  Bed::Run(2);
  EXPECT_EQ(seen, "wp") << "and puts off no prize";
  Bed::Tap("NewVersionPopup/Later");
  Home::SetStep(WelcomeBack, {});
  Home::SetStep(EventMissionPass, {});
  GameManager::OnStartPlayLevel();
  // The challenge is still set, but it has already invited on this day, so the turn passes to the
  // offer.
  expect("o", "one invitation a day");
}

// Whoever comes home after many levels isn't taught everything at once.
TEST_F(HomeScreen, OverdueLessonsComeOneByOne) {
  using enum eHomeStep;
  // Two lessons are due with the same priority, and a prize with them. A level's pass may hold one
  // lesson and the prize, so the second lesson has to wait for the next level.
  Home::SetStep(TutorialCollection, {.run = &CROpenScreen<'g'>, .priority = &Urgent<HomeTurn::LESSON>});
  Home::SetStep(EventMissionPass, {.run = &CROpenScreen<'p'>, .priority = &Urgent<HomeStep::URGENT + 3>});
  Home::SetStep(ChangeBall, {.run = &CROpenScreen<'b'>, .priority = &Urgent<HomeTurn::LESSON>});
  auto comeHome = [] {
    GameManager::OnStartPlayLevel();
    Greet();
    // Each round closes one of the two screens that are due. A third would keep the pass running
    // and fail the wait below.
    for (int screen = 0; screen < 2; screen++) {
      Bed::Run(2);
      Bed::Tap("NewVersionPopup/Later");
    }
    Bed::Until([] { return !Main()->greeting->IsRunning(); }, 5, "the end of the pass");
  };
  comeHome();
  EXPECT_EQ(seen, "gp") << "one lesson, and the prize";
  Home::SetStep(TutorialCollection, {});
  comeHome();
  // The prize comes before this lesson but came after the other, though the priorities are the
  // same as before. Priorities choose who comes; the steps' own order decides when.
  EXPECT_EQ(seen, "pb");
}

// Whatever else waits: it can't be skipped, so it would hold them back for ever.
TEST_F(HomeScreen, WhoTapsPlayAtOnceGetsOneFullChestAfterEachLevel) {
  using enum eHomeStep;
  // The highest priority, but no skip: it can't be settled in passing, so it must not stand in the
  // way of the chests.
  Home::SetStep(EventMissionPass, {.run = &CROpenScreen<'p'>, .priority = &Urgent<HomeStep::URGENT + 3>});
  // The run hangs, so a chest can only be given by its skip. Of two equal ones the first in order
  // has its turn.
  Home::SetStep(LevelChest, {.run = &CRHang, .priority = &Urgent<HomeStep::URGENT + 1>, .skip = [] { seen += 'l'; }});
  Home::SetStep(StarChest, {.run = &CRHang, .priority = &Urgent<HomeStep::URGENT + 1>, .skip = [] { seen += 's'; }});
  auto playOn = [] {
    seen.clear();
    Main()->ForceSkipAnimAndClaimReward();
  };
  GameManager::OnStartPlayLevel();
  playOn();
  EXPECT_EQ(seen, "l");
  playOn();
  EXPECT_EQ(seen, "") << "the second tap of a hurried player";
  Home::SetStep(LevelChest, {});
  GameManager::OnStartPlayLevel();
  playOn();
  // The star chest was passed over twice and is still there for the next level.
  EXPECT_EQ(seen, "s");
}

// After a lost race, what the player wins counts for none until the player has seen the result.
TEST_F(HomeScreen, WhatHisWinsDependOnComesBeforeTheNextLevelOfWhoIsInAHurry) {
  using enum eHomeStep;
  // Keeps the pass from ending by itself, so PlayOn comes in the middle of it.
  Home::SetStep(LuckySpin, {.run = &CRHang});
  // The pass is under way for 0.2 seconds when the player taps on. Greet also clears seen, so the
  // letters after it belong to this tap.
  auto playOn = [] {
    Greet();
    Bed::Run(0.2);
    Main()->greeting->PlayOn();
    Bed::Run(1);
  };
  GameManager::OnStartPlayLevel();
  // The result opens in place of the popup that starts the level.
  Home::SetStep(EventDuckRace, {.run = &CROpenScreen<'r'>, .priority = &Urgent<HomeStep::LOST_RACE>});
  playOn();
  EXPECT_EQ(seen, "r");
  EXPECT_FALSE(BaseMenu::IsShow("Popup/PrePlayPopup"));
  Bed::Tap("NewVersionPopup/Later");
  Bed::Run(0.5);
  playOn();
  EXPECT_TRUE(BaseMenu::IsShow("Popup/PrePlayPopup")) << "once after each level";
  Bed::Tap("PrePlayPopup/closeButton");
  Bed::Run(1);
  GameManager::OnStartPlayLevel();
  // It runs but shows no screen. The player's tap must then lead on to the level's popup and not
  // be lost.
  Home::SetStep(EventDuckRace, {.run = &CRNote<'x'>, .priority = &Urgent<HomeStep::LOST_RACE>});
  playOn();
  EXPECT_TRUE(BaseMenu::IsShow("Popup/PrePlayPopup")) << "what can't open holds up nobody";
  Bed::Tap("PrePlayPopup/closeButton");
  Bed::Run(1);

  // Where several wait, each has its turn, the one that counts most first.
  Home::SetStep(LevelChest, {.run = &CRHang, .priority = &Urgent<HomeStep::URGENT + 1>, .skip = [] { seen += 'l'; }});
  Home::SetStep(EventDuckRace, {.run = &CROpenScreen<'r'>, .priority = &Urgent<HomeStep::LOST_RACE>});
  // Both are set in the first round and the race wins. It is taken out at the end of that round,
  // and the chest has its turn after the next level.
  for (const auto& [step, shown] : {std::pair(EventDuckRace, "r"), std::pair(LevelChest, "l")}) {
    GameManager::OnStartPlayLevel();
    playOn();
    EXPECT_EQ(seen, shown);
    // The chest is given by its skip, which opens no popup here, so there is nothing to close.
    if (step != LevelChest) Bed::Tap("NewVersionPopup/Later");
    Bed::Run(0.5);
    Home::SetStep(step, {});
  }
}

TEST_F(HomeScreen, AMorningWithAnOfferAnnouncesAnEventWhereNoneWasLately) {
  // An invitation two days ago lets a new one follow the offer, one from yesterday doesn't. With
  // -30 the stored day lies a month ahead, as after a clock that was wrong, and that must not keep
  // events silent until then.
  for (auto [daysAgo, shown] : {std::pair(2, "oi"), std::pair(1, "o"), std::pair(-30, "oi")}) {
    // Each case needs a fresh home, and the lessons have to be taken out again for it.
    StartAtHome();
    LeaveLessonsOut();
    GameManager::OnStartPlayLevel();
    GameData::I->SetMaxLevelPlayed(OfferTurn::GREETS_FROM);
    using enum eHomeStep;
    Home::SetStep(OfferPiggyBank, {.run = &CRNote<'o'>, .priority = &Urgent<5>, .kind = eHomeKind::Offer});
    Home::SetStep(Challenge, {.run = &CRNote<'i'>, .priority = &Urgent<1>});
    Preferences::SetInt("EventInvited", TimeOnline::Today() - daysAgo);
    // Reports a day of play without changing its number, which makes the next pass a morning's.
    GameData::OnDayPlayedChanged(GameData::I->DayPlayed());
    Greet();
    Bed::Run(1);
    EXPECT_EQ(seen, shown) << "the last one came so many days ago: " << daysAgo;
  }
}

// If the first of them came each time, the last ones would end without anybody having heard of them.
TEST_F(HomeScreen, EventsInviteInTurn) {
  using enum eHomeStep;
  Home::SetStep(EventDuckRace, {.run = &CROpenScreen<'d'>, .priority = &Urgent<1>});
  Home::SetStep(EventArcheryArena, {.run = &CROpenScreen<'a'>, .priority = &Urgent<1>});
  Home::SetStep(Quest, {.run = &CROpenScreen<'q'>, .priority = &Urgent<1>});
  // All three have the same priority, so only the memory of who has invited decides. After the
  // third the turn goes back to the first.
  for (const char* invited : {"d", "a", "q", "d"}) {
    GameManager::OnStartPlayLevel();
    Greet();
    Bed::Run(1);
    EXPECT_EQ(seen, invited);
    Bed::Tap("NewVersionPopup/Later");
    // A whole day, since there is one invitation a day.
    TimeOnline::UpdateServerTime(TimeOnline::Now() + 86400);
    Bed::Run(1);
  }
}

// Kept outside the test because the step's functions can't capture; the bonus sets it and the gift
// clears it.
static bool isOwed = false;
static Routine CRHearWhatIsOwed() {
  isOwed = true;
  co_return;
}

// The server's list, which tells what an event owes, may come while the day's bonus is open.
TEST_F(HomeScreen, AMorningsGiftThatComesLateIsStillGivenBeforeAnOffer) {
  using enum eHomeStep;
  Home::SetStep(DailyBonus, {.run = &CRHearWhatIsOwed});
  // Clears the debt as it hands out the gift, so its priority falls back to 0 and it isn't given
  // twice.
  auto give = [] {
    isOwed = false;
    return HomeGift{GivenRewards::Of({PrimitiveRewardInfo(ePrimitiveRewardType::Coin, 10)}), {}};
  };
  // At the start of the pass this is 0, and urgent only after the bonus has run. A pass that read
  // all priorities once at its start would miss the gift.
  Home::SetStep(EventRest, {.gift = give, .priority = [] { return isOwed ? HomeStep::URGENT : 0; }, .kind = eHomeKind::Gift});
  Home::SetStep(OfferPiggyBank, {.run = &CRNote<'o'>, .priority = &Urgent<5>, .kind = eHomeKind::Offer});
  GameData::I->SetMaxLevelPlayed(OfferTurn::GREETS_FROM);
  GameData::OnDayPlayedChanged(GameData::I->DayPlayed());
  Greet();
  Bed::WaitFor("BaseChestRewardPopup", 5);
  Bed::Run(3);
  Bed::Tap("BaseChestRewardPopup/ButtonClaim");
  Bed::Until([] { return !Main()->greeting->IsRunning(); }, 10, "the end of the pass");
  EXPECT_EQ(seen, "") << "the offer waits for the way home from a level";
}

TEST_F(HomeScreen, OffersGreetInTurnAndOneADay) {
  using enum eHomeStep;
  GameData::I->SetMaxLevelPlayed(OfferTurn::GREETS_FROM);
  // Empties all offers between these two steps, so only the three below compete. It relies on the
  // offers standing side by side in the enum.
  for (int i = int(SubscriptionOffer); i <= int(Offer7Days); i++) Home::SetStep(eHomeStep(i), {.kind = eHomeKind::Offer});
  auto offer = [](eHomeStep step, int (*priority)(), eDynamicEventType type) {
    Home::SetStep(step, {.run = &CRNote<'o'>, .priority = priority, .kind = eHomeKind::Offer, .offer = type});
  };
  offer(OfferEndless, &Urgent<OfferTurn::NEW>, eDynamicEventType::Endless);
  offer(OfferPickOne, &Urgent<OfferTurn::NEW>, eDynamicEventType::PickOne);
  offer(Offer7Days, &Urgent<OfferTurn::SEEN>, eDynamicEventType::Offer7DaysPack);
  // Goes through a turn without any screen: a level and a pass begin, one offer is chosen and its
  // greeting noted. Without the note the same one would be chosen again. Count stands for no
  // offer.
  auto greets = [] {
    OfferTurn::BeginLevel();  // a level has been played
    OfferTurn::BeginPass();
    eHomeStep step = OfferTurn::Choose();
    if (step != Count) OfferTurn::NoteGreeting(HomeStep::Of(step).offer);
    return NameOf(step);
  };
  auto sleep = [] { TimeOnline::UpdateServerTime(TimeOnline::Now() + 86400); };
  EXPECT_EQ(greets(), "OfferEndless") << "the first of equal ones";
  EXPECT_EQ(greets(), NameOf(Count)) << "one a day";
  sleep();
  EXPECT_EQ(greets(), "OfferPickOne") << "the other one has greeted yesterday";
  sleep();
  // The third offer has not greeted yet, but what is NEW outranks what is SEEN, so the two new
  // ones go on taking turns.
  EXPECT_EQ(greets(), "OfferEndless") << "what is new comes before what he has seen";
  sleep();
  // A priority of 0 means nothing to show, which leaves the one that was seen.
  for (eHomeStep step : {OfferEndless, OfferPickOne}) offer(step, &Urgent<0>, eDynamicEventType::Endless);
  EXPECT_EQ(greets(), "Offer7Days");
}

// Whatever else flies or opens meanwhile.
TEST_F(HomeScreen, AnOffersTurnOutlivesARestartUntilALevelOrTheNextDay) {
  auto move = [](int days) { TimeOnline::UpdateServerTime(TimeOnline::Now() + days * 86400); };
  OfferTurn::Take();
  // Written out and read back in, which is what a restart does to the turn.
  Preferences::Flush();
  Preferences::Reload();
  EXPECT_TRUE(OfferTurn::IsTaken());
  move(-1);
  EXPECT_TRUE(OfferTurn::IsTaken()) << "the clock was ahead";
  // Counted from the day it was taken, -1 and then +2 make the next day, and only that frees the
  // turn.
  move(2);
  EXPECT_FALSE(OfferTurn::IsTaken()) << "a new day";
  OfferTurn::Take();
  GameManager::OnStartPlayLevel();
  EXPECT_FALSE(OfferTurn::IsTaken());
}

TEST_F(HomeScreen, ADetourLeadsBackUnlessThePlayerHasGoneOn) {
  // The letter would show that the action given to PlayNextLevel was called; at the end it must
  // not have been.
  Home::PlayNextLevel(Action<>([] { seen += 'q'; }));
  CoinFlyPopup::Show({});
  // Leaves the level's popup for another one. The first has to be gone while the second is open,
  // so they never lie on top of each other.
  auto detour = [] {
    PopupDetour::Go(BaseMenu::GetMenu(PrePlayPopup::identifier), [] { BaseMenu::Show("Popup/NewVersionPopup"); });
    Bed::WaitFor("NewVersionPopup", 3);
    EXPECT_FALSE(BaseMenu::IsShow(PrePlayPopup::identifier));
  };
  detour();
  Bed::Tap("NewVersionPopup/Later");
  Bed::WaitFor("PrePlayPopup", 5);
  detour();
  // The player goes back to the main menu during the second detour, so the level's popup must not
  // come back as it did after the first.
  MainMenu::Return(false, false);
  Bed::Run(1);
  EXPECT_FALSE(BaseMenu::IsShow(PrePlayPopup::identifier));
  EXPECT_EQ(seen, "");
}

TEST_F(HomeScreen, ALessonFollowsWhatItShowsAndEndsWithIt) {
  Object* button = Main()->ButtonBuild->object;
  GuideToMainPopup::Show({button});
  Bed::Run(0.5);
  // The button moves while the lesson is open, and the pointer has to follow within a few frames.
  // Depth is left out of the comparison.
  button->SetPosition(button->Position() + Vec3{0, 60, 0});
  Bed::Run(0.1);
  auto* lesson = dynamic_cast<GuideToMainPopup*>(BaseMenu::GetMenu(GuideToMainPopup::identifier));
  EXPECT_EQ(Vec2(lesson->pivot->Position()), Vec2(button->Position()));
  button->SetActive(false);
  Bed::Run(1.5);
  EXPECT_FALSE(BaseMenu::IsShow(GuideToMainPopup::identifier));
}

TEST_F(HomeScreen, TheIslandsStopAtOneAndFollowOnlyWhoTouchesThem) {
  Bed::Tap("MainMenu/worldsIcon");
  auto* islands = Bed::WaitFor("MainMenu/islands")->Get<MainIslandScroller>();
  Bed::Run(1);
  int first = islands->GetCenteredObjectIndex();
  // One notch of the wheel moves on by one island, and so does one drag, so the index is first + 1
  // and then first + 2.
  Bed::Wheel({540, 960}, 1);
  Bed::Run(1);
  EXPECT_EQ(islands->GetCenteredObjectIndex(), first + 1);
  Bed::Drag({540, 1200}, {540, 900});
  Bed::Run(1);
  EXPECT_EQ(islands->GetCenteredObjectIndex(), first + 2);
  // Read after a second of rest. While the scroller still glides, the comparison at the end would
  // fail for no reason.
  float rest = islands->scroller->ScrollPosition();
  BaseMenu::Show("Popup/NewVersionPopup");
  Bed::WaitFor("NewVersionPopup", 5);
  Bed::Run(0.5);
  // A long drag across the open popup. It belongs to the popup, and the islands behind must not
  // move at all.
  Bed::Drag({540, 600}, {540, 1200});
  Bed::Run(1);
  EXPECT_EQ(islands->scroller->ScrollPosition(), rest);
}

TEST_F(HomeScreen, WildFingersEndAtOneArea) {
  const char* tabs[] = {"Shop", "Ranking", "Collection", "Team", "Home", "Ranking"};
  // Mixes level drags with taps on the tabs from a fixed pattern, so a failure can be repeated.
  // For i = 3 the finger goes from x = 500 to 450 at y = 900 within 0.14 seconds.
  for (int i = 0; i < 30; i++) {
    if (i % 3 == 0)
      Bed::Drag({200 + float(i % 7) * 100, i % 2 ? 900.0f : 100}, {900 - float(i % 5) * 150, i % 2 ? 900.0f : 100},
                0.05 + 0.03 * (i % 4));
    else Bed::Tap(Bed::PlaceOf(std::string("MainMenu/") + tabs[i % 6]));
    // At most 0.32 seconds, often too short for a slide to end, so the next gesture catches it on
    // its way.
    Bed::Run(0.04 * (i % 9));
  }
  Bed::Run(1.5);
  int page = MainMenu::I->ScrollSnap->CurrentPage();
  EXPECT_EQ(int(MainMenu::I->CurrentArea()), page);
  for (const EnumInfo::Member& each : NamesOf(eAreaMenu()).members) {
    AreaMenuBase* area = MainMenu::I->Area(eAreaMenu(each.value));
    // The values of eAreaMenu are page numbers. Only the area in view may be drawn, while each of
    // them must take touches again, as one left without them would be dead on the next visit.
    EXPECT_EQ(area->areaCanvas->Enabled(), each.value == page) << each.name;
    EXPECT_TRUE(area->areaCanvas->receivesTouches) << each.name;
  }
  MainMenu::ChooseAreaMenu(eAreaMenu::Main);
  Bed::Run(1);
  // The last proof that the home still answers after all this.
  Bed::Tap("MainMenu/ButtonQuickPlay");
  Bed::WaitFor("PrePlayPopup", 2);
}

TEST_F(HomeScreen, ManyButtonsKeepTheirOrderAndFoldUp) {
  // Twelve buttons for each side, with priorities from 886 to 900 in a scattered order: i = 1
  // gives 893, i = 2 gives 886, i = 3 gives 894. No number comes twice on one side, so the
  // expected order is clear.
  for (int i = 0; i < 24; i++) {
    std::string text = "<ButtonMainBase use=\"Parts/MainButton\" type=\"Quest\" isLeft=\"" + std::string(i % 2 ? "true" : "false") +
                       "\" buttonPriority=\"" + std::to_string(900 - i * 7 % 15) + "\"/>";
    Main()->buttons.Add(Layouts::Parse(text, "Test" + std::to_string(i)));
  }
  // Reads the priorities in the order the icons stand in the panel, leaving out hidden ones.
  auto orderOf = [](const Ref<AreaMenuMain_IconPanel>& panel) {
    std::vector<int> priorities;
    for (Object* icon : panel->content->object->Children())
      if (icon->ActiveSelf()) priorities.push_back(icon->Get<ButtonMainBase>()->GetButtonPriority());
    return priorities;
  };
  // With the network again at the end, because the panels have to unfold after they were folded
  // up.
  for (bool online : {true, false, true}) {
    Http::SetOffline(!online);
    Main()->UpdateIcons();
    for (const Ref<AreaMenuMain_IconPanel>& panel : {Main()->LeftPanel, Main()->RightPanel}) {
      std::vector<int> order = orderOf(panel);
      EXPECT_TRUE(std::ranges::is_sorted(order));
      EXPECT_EQ(order.size() >= 7, online) << "without a network only chests are there";
      EXPECT_EQ(panel->State() == AreaMenuMain_IconPanel::EState::DISABLE, !online);
    }
  }
}

TEST_F(HomeScreen, NothingOverlapsAtAnyShapeEvenAboveABanner) {
  for (int i = 0; i < 24; i++) {
    std::string side = i % 2 ? "true" : "false";
    Main()->buttons.Add(Layouts::Parse("<ButtonMainBase use=\"Parts/MainButton\" type=\"Quest\" isLeft=\"" + side + "\"/>",
                                       "Test" + std::to_string(i)));
  }
  Main()->UpdateIcons();
  TopPanelMain* top = MainMenu::I->topPanel;
  // Whatever a player has to reach on the home, for a check of each against the others.
  const Object* parts[] = {Main()->LeftPanel->scroller->object,
                           Main()->RightPanel->scroller->object,
                           Main()->LeftPanel->expandShrinkGroup,
                           Main()->RightPanel->expandShrinkGroup,
                           Main()->ButtonQuickPlay->button->object,
                           Main()->ButtonBuild->object,
                           Bed::Find("worldsIcon"),
                           top->CoinBarMain->object,
                           top->ButtonStar->object,
                           top->ButtonSetting->object,
                           MainMenu::I->bottomPanel->object};
  // The usual 9:16, a narrower screen and a wide one of 3:4; the height stays the same.
  for (Int2 shape : {Int2(540, 960), Int2(432, 960), Int2(720, 960)}) {
    Device::SetFrameSize(shape);
    for (bool banner : {false, true}) {
      AdsManager::EventOnBannerAdsChanged(banner);
      // Time for the layout to settle before its bounds are read.
      Bed::Run(0.5);
      for (const Object* a : parts)
        for (const Object* b : parts)
          EXPECT_FALSE(a < b && a->WorldBounds().Overlaps(b->WorldBounds()))
              << shape.x << (banner ? " with a banner: " : ": ") << a->name << ", " << b->name;
    }
  }
}

TEST_F(HomeScreen, TheMapReachesFromTheFirstLevelToTheLast) {
  using Map = AreaMenuMain_ScrollLevelController;
  struct {
    // Three levels share a cell and the count runs backwards, 3337 - level / 3: level 2 is still
    // in 3337, level 3 in 3336, level 10011 in 0. Beyond that the index stays at 0 and doesn't
    // become negative.
    int level, cell;
  } const table[] = {{0, 3337}, {2, 3337}, {3, 3336}, {10011, 0}, {20000, 0}};
  for (auto [level, cell] : table) EXPECT_EQ(Map::GetDataIndex(level), cell) << level;
  Map& map = *Main()->scrollLevelController;
  for (int next : {0, 57, 4000, 9999}) {
    GameData::I->SetMaxLevelPlayed(next);
    map.UpdateUI();
    Bed::Frames(2);
    EXPECT_TRUE(map.GetMaxLevelPlayedItem()) << next;
    // The level after the last one played has to be in view and free to tap, not merely present.
    EXPECT_EQ(Bed::WhyNotTap(Bed::Find("MainMenu/" + std::to_string(next + 1))), "") << next;
  }
}

// Watched, tapped away, or interrupted by a refresh: the player stands at the next level.
TEST_F(HomeScreen, TheMapCatchesUpHoweverItsShowEnds) {
  AreaMenuMain_ScrollLevelController& map = *Main()->scrollLevelController;
  for (int way = 0; way < 3; way++) {
    // Each round goes one level further, so the avatar has a way to go again.
    int next = GameData::I->MaxLevelPlayed() + 1;
    GameData::I->SetMaxLevelPlayed(next);
    Main()->UpdateUI(true);
    EXPECT_TRUE(map.way->IsRunning()) << way;
    if (way == 0) Bed::Run(3);
    else Bed::Run(0.5);
    if (way == 1) Main()->ForceSkipAnimAndClaimReward();
    // A second refresh while the avatar is still walking. It must neither start the way anew nor
    // leave the avatar between two levels.
    if (way == 2) {
      Main()->UpdateUI(true);
      Bed::Run(0.5);
    }
    EXPECT_FALSE(map.way->IsDue()) << way;
    LevelItem* item = map.GetMaxLevelPlayedItem();
    ASSERT_TRUE(item) << way;
    EXPECT_TRUE(item->avatarRegion->ActiveInTree()) << way;
    // The avatar hangs on the item itself, so it moves with the map; being near the right place
    // would not be enough.
    EXPECT_EQ(map.avatarLevelItem->object->Parent(), item->avatarRegion.Get()) << way;
  }
  map.SetActive(false);  // behind a town
  map.SetActive(true);
  // Hiding the map stops what moves on it, so the ball of the next level has to be set going again
  // when the map comes back.
  EXPECT_TRUE(Tweens::Running(map.GetMaxLevelPlayedItem()->imgBall->object));
}
