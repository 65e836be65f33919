// AreaMenuMain.Steps.cpp: the steps of the greeting that belong to the home itself. What the player has won in the last
// level flies to where it belongs: coins, stars and hammers to their counters, event items into the events' buttons.
#include "menus/main/AreaMenuMain.h"

#include "config/CoinsOnTheWay.h"
#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/ui/ScrollView.h"
#include "framework/ui/BGPopup.h"
#include "menus/main/AirChest.h"
#include "menus/main/AreaMenuMain_AnimPanelHandler.h"
#include "menus/main/AreaMenuMain_FlyItemHandler.h"
#include "menus/main/AreaMenuMain_IconAnimation.h"
#include "menus/main/AreaMenuMain_ScrollLevelController.h"
#include "menus/main/Home.h"
#include "menus/main/HomeStep.h"
#include "menus/main/LevelItem.h"
#include "menus/main/MainMenu.h"
#include "menus/main/NewsPopups.h"
#include "menus/main/QuickPlayButton.h"
#include "menus/main/TopPanelMain.h"
#include "menus/popups/HammerFlyPopup.h"
#include "menus/popups/ItemRewardFlyPopup.h"
#include "menus/popups/StarFlyPopup.h"
#include "menus/widgets/ButtonMainBase.h"
#include "player/GameData.h"
#include "services/analytics/TrackingEnums.h"
#include "town/DecorationData.h"
#include "town/DecorationManager.h"

// ---- Coins, stars and hammers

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

Routine AreaMenuMain::CRShowCoinsAndStars() {
  constexpr int MOST_FLYING_STARS = 8;
  constexpr float SECONDS_UNTIL_STARS = 0.3f;
  AreaMenuMain* home = I;
  if (home->scrollLevelController->HasWayToShow()) {
    co_await home->CRWaitToFly();
    co_await home->scrollLevelController->CRShowWay();
  }
  const int stars = GameData::I->GetStar() - MainMenu::I->topPanel->ShownStars();
  const bool hasAnythingToShow = GameData::I->CollectCoinCount() > 0 || stars > 0 || DecorationData::I->UnseenHammers() > 0;
  if (!hasAnythingToShow) co_return;

  co_await home->CRWaitToFly();
  const LevelItem* won = home->scrollLevelController->GetMaxLevelFinishedItem();
  const Vec3 start = won ? won->object->Position() : home->object->Position();
  const HammerFlyAction hammers{.Target = home->ButtonBuild->buildIcon, .HammerAmount = DecorationData::I->UnseenHammers()};
  DecorationData::I->LastHammerAmount = DecorationData::I->HammerAmount();  // Marks them as seen.
  const int coins = GameData::I->CollectCoinCount();
  if (coins > 0) FlyCoins(coins, start, hammers);
  else if (hammers.HammerAmount > 0) HammerFlyPopup::Show(hammers);

  if (stars <= 0) co_return;
  co_await Seconds(SECONDS_UNTIL_STARS);
  if (AreaMenuMain_AnimPanelHandler::IsHomeFree()) StarFlyPopup::Show(start, {.valStarFly = std::min(stars, MOST_FLYING_STARS)});
}

static void LandFlights() {
  CoinFlyPopup::HideAndForceStopAnimFly();
  CollectibleFlyPopup::HideAndForceStopAnimFly();
  HammerFlyPopup::HideAndForceStopAnimFly();
  StarFlyPopup::HideAndForceStopAnimFly();
  ItemRewardFlyPopup::HideAndForceStopAnimFly();
}

// Flights lie above all areas, so they end when the player leaves the home for another one.
void AreaMenuMain::OnChangeArea(eAreaMenu before, eAreaMenu) {
  if (before != eAreaMenu::Main) return;
  LandFlights();
  MainMenu::I->topPanel->UpdateStars();
}

static void SkipCoinsAndStars() {
  AreaMenuMain::I->scrollLevelController->SkipWay();
  LandFlights();
  DecorationData::I->LastHammerAmount = DecorationData::I->HammerAmount();
  GameData::I->PayOwedCoins();
  MainMenu::I->topPanel->UpdateStars();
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

Routine AreaMenuMain::CRShowItemFly() {
  AreaMenuMain* home = I;
  if (AreaMenuMain_FlyItemHandler::AnyFlying()) {
    co_await home->CRWaitToFly();
    AreaMenuMain_FlyItemHandler::canFly = true;
    co_await CRWaitUntilItemsHaveLanded();
  }
  home->IconAnimController->Play();
}

static void SkipItemFly() {
  AreaMenuMain_FlyItemHandler::canFly = false;
  for (const Ref<ButtonMainBase>& button : AreaMenuMain::I->Buttons()) {
    auto* target = dynamic_cast<IButtonMainFlyItem*>(button.Get());
    if (target && button->ActiveInTree()) target->ForceStopAnimFly();
  }
}

// ---- The rest

static Routine CRShowStreak() {
  constexpr double SECONDS_UNTIL_STREAK = 0.4166667;
  QuickPlayButton* button = AreaMenuMain::I->ButtonQuickPlay;
  if (!button->HasAnim) co_return;
  co_await AreaMenuMain::I->CRWaitToFly();
  co_await Seconds(SECONDS_UNTIL_STREAK);
  co_await AreaMenuMain::I->CRWaitToFly();  // The player may have gone to another area meanwhile.
  co_await button->CRShowStreakAnim();
}
static void SkipStreak() { AreaMenuMain::I->ButtonQuickPlay->ForceSkipAnim(); }

static Routine CRAirChest() {
  AirChestFlyMain* balloon = AreaMenuMain::I->airChestFlyItem;
  AirChestManager::I->BeginTimeLoop();
  if (!AirChestManager::I->CanShowAirChest() || balloon->ActiveInTree()) co_return;
  co_await AreaMenuMain::I->CRWaitUntilFree();
  if (!AreaMenuMain::I->ActiveInTree()) co_return;  // The player has gone to another area.
  AirChestManager::I->NumShow++;
  balloon->UpdateUI();
}

// Runs when all flights have landed. From now on popups may follow, and the side panels stay away between them.
static Routine CREndFlights() {
  ButtonQuickPlayUI::Hide();
  AreaMenuMain::I->AnimPanelHandler->IsAnimShowPopup = true;
  co_return;
}

void AreaMenuMain::SetOwnSteps() {
  Home::SetStep(eHomeStep::CoinAndHammer, {.run = &CRShowCoinsAndStars, .skip = &SkipCoinsAndStars, .kind = eHomeKind::Flight});
  Home::SetStep(eHomeStep::ItemFly, {.run = &CRShowItemFly, .skip = &SkipItemFly, .kind = eHomeKind::Flight});
  Home::SetStep(eHomeStep::Streak, {.run = &CRShowStreak, .skip = &SkipStreak, .kind = eHomeKind::Flight});
  Home::SetStep(eHomeStep::AvatarFly, {.run = &CREndFlights});
  Home::SetStep(eHomeStep::AirChest, {.run = &CRAirChest});
  SetNewsSteps();
}
