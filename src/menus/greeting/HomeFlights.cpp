// HomeFlights.cpp: the flights themselves, and what happens when a hurried player skips them.
#include "menus/greeting/HomeFlights.h"

#include "config/rewards/CoinsOnTheWay.h"
#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "menus/eventbase/ButtonMainBase.h"
#include "menus/greeting/HomeStep.h"
#include "menus/home/AreaMenuMain.h"
#include "menus/home/AreaMenuMain_AnimPanelHandler.h"
#include "menus/home/AreaMenuMain_FlyItemHandler.h"
#include "menus/home/AreaMenuMain_IconAnimation.h"
#include "menus/home/ButtonQuickPlayUI.h"
#include "menus/home/Home.h"
#include "menus/home/QuickPlayButton.h"
#include "menus/main/MainMenu.h"
#include "menus/main/TopPanelMain.h"
#include "menus/map/AreaMenuMain_ScrollLevelController.h"
#include "menus/map/LevelItem.h"
#include "menus/map/WayToNextLevel.h"
#include "menus/rewards/HammerFlyPopup.h"
#include "menus/rewards/ItemRewardFlyPopup.h"
#include "menus/rewards/StarFlyPopup.h"
#include "player/GameData.h"
#include "town/BuildButton.h"
#include "town/DecorationData.h"

// ---- Coins, stars and hammers

// How many stars the counter doesn't show yet.
static int UnseenStars() { return GameData::I->GetStar() - MainMenu::I->topPanel->ShownStars(); }

// Pays the coins that the player has won, and lets them fly to the counter. The hammers fly in the same popup.
static void FlyCoins(int coins, Vec3 start, const HammerFlyAction& hammers) {
  auto onTheWay = std::make_shared<CoinsOnTheWay>();  // The counter shows these coins only when the first one lands.
  onTheWay->Add(coins);
  GameData::I->PayOwedCoins();
  Ref<TopPanelMain> top = MainMenu::I->topPanel;
  CoinFlyAction flight{.StartPos = start, .OnFirstCoin = Do(top, [onTheWay] { onTheWay->Land(); })};
  if (hammers.HammerAmount > 0) CollectibleFlyPopup::Show(flight, hammers);
  else CoinFlyPopup::Show(flight);
}

static void FlyCoinsAndHammers(Vec3 start) {
  const Ref<Object>& target = AreaMenuMain::I->ButtonBuild->buildIcon;
  const HammerFlyAction hammers{.Target = target, .HammerAmount = DecorationData::I->UnseenHammers()};
  DecorationData::I->SetHammersSeen();
  const int coins = GameData::I->CollectCoinCount();
  if (coins > 0) FlyCoins(coins, start, hammers);
  else if (hammers.HammerAmount > 0) HammerFlyPopup::Show(hammers);
}

static Routine CRShowCoinsAndStars() {
  constexpr int MOST_FLYING_STARS = 8;
  constexpr float SECONDS_UNTIL_STARS = 0.3f;
  AreaMenuMain* home = AreaMenuMain::I;
  AreaMenuMain_ScrollLevelController* map = home->scrollLevelController;
  if (map->way->IsDue()) {
    co_await Home::CRWaitToFly();
    co_await map->way->CRShow();
  }
  const bool hasAnythingToShow = GameData::I->CollectCoinCount() > 0 || UnseenStars() > 0 || DecorationData::I->UnseenHammers() > 0;
  if (!hasAnythingToShow) co_return;

  co_await Home::CRWaitToFly();
  const int stars = UnseenStars();
  const LevelItem* won = map->GetMaxLevelFinishedItem();
  const Vec3 start = won ? won->object->Position() : home->object->Position();
  FlyCoinsAndHammers(start);
  if (stars <= 0) co_return;
  co_await Seconds(SECONDS_UNTIL_STARS);
  if (AreaMenuMain_AnimPanelHandler::IsHomeFree()) StarFlyPopup::Show(start, {.valStarFly = std::min(stars, MOST_FLYING_STARS)});
}

void HomeFlights::Land() {
  CoinFlyPopup::HideAndForceStopAnimFly();
  CollectibleFlyPopup::HideAndForceStopAnimFly();
  HammerFlyPopup::HideAndForceStopAnimFly();
  StarFlyPopup::HideAndForceStopAnimFly();
  ItemRewardFlyPopup::HideAndForceStopAnimFly();
  MainMenu::I->topPanel->UpdateStars();
}

static void SkipCoinsAndStars() {
  AreaMenuMain::I->scrollLevelController->way->Skip();
  HomeFlights::Land();
  DecorationData::I->SetHammersSeen();
  GameData::I->PayOwedCoins();
}

// ---- Where other rewards fly to

Object* HomeFlights::BoosterTarget() { return MainMenu::IsHomeInFront() ? AreaMenuMain::I->ButtonQuickPlay->object : nullptr; }

static ButtonMainBase* FestivalBar() {
  return MainMenu::IsHomeInFront() ? AreaMenuMain::I->GetButton(eButtonMainType::Festival) : nullptr;
}

Object* HomeFlights::FestivalTarget() {
  ButtonMainBase* bar = FestivalBar();
  return bar && bar->ActiveInTree() ? bar->object : nullptr;
}

Routine HomeFlights::CRBringFestivalBack() {
  constexpr double SECONDS_TO_SLIDE_IN = 0.5;
  const bool isSlidingIn = FestivalBar() && AreaMenuMain::I->AnimPanelHandler->BringBack();
  if (isSlidingIn) co_await RealSeconds(SECONDS_TO_SLIDE_IN);
}

// ---- Items into the features' buttons

// Returns when all items have landed. If one never lands, the greeting goes on after some seconds.
static Routine CRWaitUntilItemsHaveLanded() {
  constexpr float LONGEST_WAIT_SECONDS = 10;  // Counts only while the home is free, because nothing flies otherwise.
  float remainingSeconds = LONGEST_WAIT_SECONDS;
  co_await Until([&remainingSeconds] {
    if (AreaMenuMain_AnimPanelHandler::IsHomeFree()) remainingSeconds -= Clock::RealDeltaTime();
    return !AreaMenuMain_FlyItemHandler::AnyFlying() || remainingSeconds < 0;
  });
  if (AreaMenuMain_FlyItemHandler::AnyFlying()) Log::Error("what flew to the home's buttons has not landed");
}

static Routine CRShowItemFly() {
  if (AreaMenuMain_FlyItemHandler::AnyFlying()) {
    co_await Home::CRWaitToFly();
    AreaMenuMain_FlyItemHandler::canFly = true;
    co_await CRWaitUntilItemsHaveLanded();
  }
  AreaMenuMain::I->IconAnimController->Play();
}

static void SkipItemFly() {
  AreaMenuMain_FlyItemHandler::canFly = false;
  for (ButtonMainBase* button : AreaMenuMain::I->buttons.All()) {
    auto* target = dynamic_cast<IButtonMainFlyItem*>(button);
    if (target && button->ActiveInTree()) target->ForceStopAnimFly();
  }
}

// ---- The winning streak, which grows on the button "Play"

static Routine CRShowStreak() {
  constexpr double SECONDS_UNTIL_STREAK = 0.4166667;
  QuickPlayButton* button = AreaMenuMain::I->ButtonQuickPlay;
  if (!button->HasAnim()) co_return;
  co_await Home::CRWaitToFly();
  co_await Seconds(SECONDS_UNTIL_STREAK);
  co_await Home::CRWaitToFly();  // The player may have gone to another area meanwhile.
  co_await button->CRShowStreakAnim();
}
static void SkipStreak() { AreaMenuMain::I->ButtonQuickPlay->ForceSkipAnim(); }

// ---- The end

// Runs when all flights have landed. From now on popups may follow, and the side panels stay away between them.
static Routine CREndFlights() {
  ButtonQuickPlayUI::Hide();
  AreaMenuMain::I->AnimPanelHandler->BeginGreeting();
  co_return;
}

void HomeFlights::HandInSteps() {
  Home::SetStep(eHomeStep::CoinAndHammer, {.run = &CRShowCoinsAndStars, .skip = &SkipCoinsAndStars, .kind = eHomeKind::Flight});
  Home::SetStep(eHomeStep::ItemFly, {.run = &CRShowItemFly, .skip = &SkipItemFly, .kind = eHomeKind::Flight});
  Home::SetStep(eHomeStep::Streak, {.run = &CRShowStreak, .skip = &SkipStreak, .kind = eHomeKind::Flight});
  Home::SetStep(eHomeStep::FlightsEnd, {.run = &CREndFlights});
}
