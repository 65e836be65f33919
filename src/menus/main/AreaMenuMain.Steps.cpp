// The home's own steps: what the last level has brought flies to where it belongs.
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

static constexpr float PATIENCE = 10;   // seconds that a pass waits for anything but the player

// ---- Coins, stars and hammers

Routine AreaMenuMain::CRShowCoinsAndStars() {
  AreaMenuMain* home = I;
  if (home->scrollLevelController->HasWayToShow()) {
    co_await home->CRWaitToFly();
    co_await home->scrollLevelController->CRShowWay();
  }
  Ref<TopPanelMain> top = MainMenu::I->topPanel;
  int stars = GameData::I->GetStar() - top->ShownStars();
  DecorationData* place = DecorationData::I;
  if (GameData::I->CollectCoinCount() <= 0 && stars <= 0 && place->UnseenHammers() <= 0) co_return;
  co_await home->CRWaitToFly();
  LevelItem* won = home->scrollLevelController->GetMaxLevelFinishedItem();
  Vec3 start = won ? won->object->Position() : home->object->Position();
  int hammers = place->UnseenHammers();
  place->LastHammerAmount = place->HammerAmount();
  HammerFlyAction hammer{.Target = home->ButtonBuild->buildIcon, .HammerAmount = hammers};
  if (int coins = GameData::I->CollectCoinCount(); coins > 0) {
    auto onTheWay = std::make_shared<CoinsOnTheWay>();
    onTheWay->Add(coins);
    GameData::I->PayOwedCoins();
    CoinFlyAction flight{.StartPos = start, .OnFirstCoin = Do(top, [onTheWay] { onTheWay->Land(); })};
    if (hammers > 0) CollectibleFlyPopup::Show(flight, hammer);
    else CoinFlyPopup::Show(flight);
  } else if (hammers > 0) {
    HammerFlyPopup::Show(hammer);
  }
  if (stars <= 0) co_return;
  constexpr float AFTER_COINS = 0.3f;
  co_await Seconds(AFTER_COINS);
  if (AreaMenuMain_AnimPanelHandler::IsHomeFree()) StarFlyPopup::Show(start, {.valStarFly = std::min(stars, 8)});
}

static void LandFlights() {
  CoinFlyPopup::HideAndForceStopAnimFly();
  CollectibleFlyPopup::HideAndForceStopAnimFly();
  HammerFlyPopup::HideAndForceStopAnimFly();
  StarFlyPopup::HideAndForceStopAnimFly();
  ItemRewardFlyPopup::HideAndForceStopAnimFly();
}

// What flies over the home is not seen over another page.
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

Routine AreaMenuMain::CRShowItemFly() {
  AreaMenuMain* home = I;
  if (AreaMenuMain_FlyItemHandler::AnyFlying()) {
    co_await home->CRWaitToFly();
    AreaMenuMain_FlyItemHandler::canFly = true;
    float left = PATIENCE;
    co_await Until([&left] {
      if (AreaMenuMain_AnimPanelHandler::IsHomeFree()) left -= Clock::RealDeltaTime();
      return !AreaMenuMain_FlyItemHandler::AnyFlying() || left < 0;
    });
    if (AreaMenuMain_FlyItemHandler::AnyFlying()) Log::Error("what flew to the home's buttons has not landed");
  }
  home->IconAnimController->Play();
}

static void SkipItemFly() {
  AreaMenuMain_FlyItemHandler::canFly = false;
  for (const Ref<ButtonMainBase>& button : AreaMenuMain::I->Buttons())
    if (auto* taker = button ? dynamic_cast<IButtonMainFlyItem*>(button.Get()) : nullptr; taker && button->ActiveInTree())
      taker->ForceStopAnimFly();
}

// ---- The rest

static Routine CRShowStreak() {
  QuickPlayButton* button = AreaMenuMain::I->ButtonQuickPlay;
  if (!button->HasAnim) co_return;
  co_await AreaMenuMain::I->CRWaitToFly();
  co_await Seconds(0.4166667);
  co_await AreaMenuMain::I->CRWaitToFly();  // the player may have turned the page
  co_await button->CRShowStreakAnim();
}
static void SkipStreak() { AreaMenuMain::I->ButtonQuickPlay->ForceSkipAnim(); }

static Routine CRAirChest() {
  AirChestFlyMain* balloon = AreaMenuMain::I->airChestFlyItem;
  AirChestManager::I->BeginTimeLoop();
  if (!AirChestManager::I->CanShowAirChest() || balloon->ActiveInTree()) co_return;
  co_await AreaMenuMain::I->CRWaitUntilFree();
  if (!AreaMenuMain::I->ActiveInTree()) co_return;  // the player has turned the page
  AirChestManager::I->NumShow++;
  balloon->UpdateUI();
}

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
