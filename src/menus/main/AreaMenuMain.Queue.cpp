// AreaMenuMain.Queue.cpp: a pass runs through all steps that may greet the player (HomeStep.h), one after another. It also
// ends early for a player in a hurry, and begins anew when the game has slept.
#include "menus/main/AreaMenuMain.h"

#include "engine/core/Clock.h"
#include "engine/core/DeviceInfo.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/data/Terms.h"
#include "engine/input/Input.h"
#include "engine/ui/Canvas.h"
#include "framework/ui/BGPopup.h"
#include "framework/ui/CanvasManager.h"
#include "liveops/DynamicEventManager.h"
#include "menus/main/AreaMenuMain_AnimPanelHandler.h"
#include "menus/main/AreaMenuMain_FlyItemHandler.h"
#include "menus/main/AreaMenuMain_ScrollLevelController.h"
#include "menus/main/BlockUI.h"
#include "menus/main/Home.h"
#include "menus/main/HomeGift.h"
#include "menus/main/HomeTurn.h"
#include "menus/main/MainMenu.h"
#include "menus/main/OfferTurn.h"
#include "menus/main/QuickPlayButton.h"
#include "menus/main/TopPanelMain.h"
#include "menus/popups/LoadingMenu.h"
#include "menus/popups/RewardTurns.h"
#include "menus/widgets/PopupDetour.h"
#include "online/accounts/AuthenManager.h"
#include "online/accounts/DataConflict.h"
#include "player/FreeAgain.h"
#include "player/GameData.h"
#include "startup/GameManager.h"
#include "town/DecorationManager.h"

ENUM_NAMES(eHomeStep)

using HomeTurn::StepOf;

// ---- For steps

bool AreaMenuMain::InWaitShowNextPopup() const {
  const bool isPlayerBusy = Input::PointerHeld() || DecorationManager::IsDecoEditMode;
  if (isPlayerBusy || isPause || !MainMenu::IsHomeInFront() || CanvasManager::IsPopupShown()) return true;

  const bool isQuestionDue = DataConflict::IsDue() || AuthenManager::I->IsLossUntold();
  if (isQuestionDue || PopupDetour::IsAway()) return true;
  // Later passes begin with flights, which wait for the curtain by themselves.
  if (firstShowPopup && !MainMenu::I->IsUncovered()) return true;
  if (RewardTurns::IsInstanceValid() && RewardTurns::I->IsShowing()) return true;
  return currentShowPopupMenu && currentShowPopupMenu->ActiveInTree();
}

Routine AreaMenuMain::CRWaitUntilFree() {
  co_await Until([this] { return !InWaitShowNextPopup(); });
}

Routine AreaMenuMain::CRWaitToFly() {
  auto* curtain = MainMenu::I->curtain->GetInParents<Curtain>();
  co_await Until([=, this] {
    // After a won level the player's figure first hops on to the next one.
    const bool isMapReady = scrollLevelController->LeavesRoom();
    return !isPause && AreaMenuMain_AnimPanelHandler::IsHomeFree() && curtain->IsWide() && isMapReady;
  });
  AnimPanelHandler->IsAnimShowPopup = false;
  BGPopup::Hide(true);
  ButtonQuickPlayUI::Show();  // With it a hurried player ends the flights, and plays on.
  AnimPanelHandler->CheckShowHideAnim(true);
}

Routine AreaMenuMain::CRWaitToShowCounted(std::string popupName, MenuParams initParams) {
  constexpr int MOST_COUNTED_POPUPS = 3;
  if (countedPopups >= MOST_COUNTED_POPUPS) co_return;
  countedPopups++;
  co_await CRWaitToShowPopup(std::move(popupName), std::move(initParams));
}

Routine AreaMenuMain::CRWaitToShowPopup(std::string popupName, MenuParams initParams) {
  if (!BaseMenu::GetMenu(popupName)) co_await CanvasManager::TryCacheUIAsync(popupName);
  co_await CRWaitUntilFree();
  currentShowPopupMenu = BaseMenu::Show(popupName, initParams);
}

// ---- One step

// An error ends only the step in which it happens.
static Routine CRRunGuarded(eHomeStep step) {
  try {
    co_await StepOf(step).run();
  } catch (const std::exception& error) {
    Log::Error("home, " + NameOf(step) + ": " + error.what());
  }
}

// In the first greeting of a day mere invitations wait for the first level, if an offer greets and the player was invited
// lately.
static bool MustWaitForFirstLevel(eHomeStep step) {
  const bool isInvitation = StepOf(step).priority() < HomeStep::URGENT;
  if (!isInvitation || !HomeTurn::HasInvitedLately()) return false;
  return OfferTurn::HasGreetedToday() || OfferTurn::Choose() != eHomeStep::Count;
}

Routine AreaMenuMain::CRRun(eHomeStep step) {
  if (!StepOf(step).run) co_return;
  if (!HomeTurn::NeedsTurn(step)) {
    co_await CRRunGuarded(step);
    co_return;
  }
  if (!HomeTurn::HasTurn(step) || (firstShowPopup && MustWaitForFirstLevel(step))) co_return;
  co_await CRWaitUntilFree();
  if (!HomeTurn::HasTurn(step)) co_return;  // While this step waited, the player has opened its screen.

  const int priority = StepOf(step).priority();  // Asked before the step runs, since the step may change it.
  const Ref<BaseUIMenu> shownBefore = currentShowPopupMenu;
  currentShowPopupMenu = {};
  co_await CRRunGuarded(step);
  const bool hasOpened = bool(currentShowPopupMenu);
  if (!hasOpened) {
    currentShowPopupMenu = shownBefore;
    co_return;
  }
  HomeTurn::NoteOpened(priority);
  const bool isPrize = priority >= HomeStep::URGENT && priority < HomeTurn::NOW;
  if (isPrize) hasGivenPrize = true;
}

// ---- Gifts and offers

static bool IsGiftDue(const HomeStep& step) { return step.kind == eHomeKind::Gift && step.priority && step.priority() > 0; }

// The highest priority among all gifts that are due; 0 if there is none.
static int PriorityOfGifts() {
  int highest = 0;
  for (int i = 0; i < int(eHomeStep::Count); i++) {
    const HomeStep& step = StepOf(eHomeStep(i));
    if (IsGiftDue(step)) highest = std::max(highest, step.priority());
  }
  return highest;
}

// Gives all gifts that are due, as one gift.
static HomeGift TakeAllGifts() {
  HomeGift all;
  std::vector<std::string> names;
  for (int i = 0; i < int(eHomeStep::Count); i++) {
    const HomeStep& step = StepOf(eHomeStep(i));
    if (!IsGiftDue(step)) continue;
    const HomeGift gift = step.gift();
    if (gift.given.IsEmpty()) continue;
    if (all.given.IsEmpty()) all = gift;
    else all.given.Add(gift.given);
    for (const std::string& name : gift.names) names.push_back(Terms::Get(name));
  }
  if (names.size() > 1) all.look = {.textInfo = Text::Join(names, ", "), .chestType = eChestType::Chest03};
  return all;
}

Routine AreaMenuMain::CRShowGifts() {
  constexpr eHomeStep LAST_GIFT_STEP = eHomeStep::Endless2Rest;
  const int priority = PriorityOfGifts();
  if (priority == 0) co_return;
  const bool mayOpen = firstShowPopup || HomeTurn::Take(LAST_GIFT_STEP, priority);
  if (!mayOpen) co_return;
  co_await CRWaitUntilFree();
  const HomeGift gift = TakeAllGifts();
  if (gift.given.IsEmpty()) co_return;
  BaseChestRewardPopup::ShowGiven(gift.given, gift.look);
  currentShowPopupMenu = BaseMenu::GetMenu(BaseChestRewardPopup::identifier);
  hasGivenPrize = true;
}

bool AreaMenuMain::MayOffer() const {
  return firstShowPopup ? HomeTurn::MayOfferInFirstGreeting() : HomeTurn::MayOfferAfterLevel();
}

Routine AreaMenuMain::CRShowOffer() {
  if (OfferTurn::Choose() == eHomeStep::Count) co_return;
  co_await CRWaitUntilFree();
  const eHomeStep offer = OfferTurn::Choose();  // Asked again, since the player may have opened an offer meanwhile.
  if (offer == eHomeStep::Count) co_return;
  const Ref<BaseUIMenu> shownBefore = currentShowPopupMenu;
  currentShowPopupMenu = {};
  co_await CRRunGuarded(offer);
  if (currentShowPopupMenu) OfferTurn::NoteGreeting(StepOf(offer).offer);
  else currentShowPopupMenu = shownBefore;
}

// ---- A pass

// While a pass runs, the home takes no touches, and keeps the background and the side panels as the pass needs them. When
// this object is destroyed, all that is as before, however the pass has ended.
struct AreaMenuMain::Pass {
  Ref<AreaMenuMain> home;
  std::vector<RoutineHandle> flights;
  ~Pass() {
    for (RoutineHandle& flight : flights) flight.Stop();
    if (!home) return;
    home->ResetOnShowPopupValue();
    BlockUI::Hide();
    ButtonQuickPlayUI::Hide();
    if (MainMenu::I && GameData::I) MainMenu::I->topPanel->UpdateStars();
  }
};

void AreaMenuMain::ResetOnShowPopupValue() {
  BGPopup::isHoldBG = cacheIsHoldBG = false;
  SetTouchable(true);
  AnimPanelHandler->IsCheckPopup = AnimPanelHandler->IsAnimShowPopup = false;
}

void AreaMenuMain::SetTouchable(bool touchable) { Holder->Get<CanvasGroup>()->blocksTouches = touchable; }

void AreaMenuMain::StartCRShowPopup() {
  showPopupCR.Stop();
  showPopupCR = StartRoutine(CRShowPopups());
}

// Right after a start on a slow line the game doesn't know yet whether this is a new day. If the home greeted before it
// knows, it might greet twice.
static bool HasDayBegun() { return FreeAgain::IsTimeSettled() && !FreeAgain::DAY.IsOpen(); }

// If the player begins a level before the first greeting has ended, the rest comes as after any level.
void AreaMenuMain::OnStartPlayLevel() {
  if (HasDayBegun()) firstShowPopup = false;
}

Routine AreaMenuMain::CRFlyAll(Pass* pass) {
  for (int i = 0; i < int(eHomeStep::Count); i++) {
    const auto step = eHomeStep(i);
    if (StepOf(step).kind == eHomeKind::Flight) pass->flights.push_back(StartRoutine(CRRunGuarded(step)));
  }
  co_await Until([pass] { return std::ranges::none_of(pass->flights, &RoutineHandle::Running); });
  AnimPanelHandler->IsAnimShowPopup = true;  // The flights have switched this off: see CRWaitToFly.
}

Routine AreaMenuMain::CRShowPopups() {
  Pass pass{this};
  if (firstShowPopup) co_await Until(&HasDayBegun);
  isBack = hasGivenPrize = false;
  if (isNewDay) {
    isNewDay = false;
    firstShowPopup = true;
    HomeTurn::BeginVisit();
  }
  if (!GameManager::I->showPopup) co_return;
  Home::OnStartPass();
  OfferTurn::BeginPass();
  ResetOnShowPopupValue();
  SetTouchable(false);
  countedPopups = 0;
  currentShowPopupMenu = nullptr;
  co_await Until([] { return !LoadingMenu::IsShowing() && !CanvasManager::IsPopupShown(); });
  AnimPanelHandler->IsAnimShowPopup = true;
  BGPopup::isHoldBG = cacheIsHoldBG = true;

  bool hasFlown = false, hasOffered = false;
  for (int i = 0; i < int(eHomeStep::Count); i++) {
    const auto step = eHomeStep(i);
    switch (StepOf(step).kind) {
      case eHomeKind::Usual: co_await CRRun(step); break;
      case eHomeKind::Flight:
        if (!hasFlown) co_await CRFlyAll(&pass);
        hasFlown = true;
        break;
      case eHomeKind::Gift: {
        // The gift of the club, for which the player pays, opens the day before all others, unless coins from a level are
        // still to fly.
        const bool isTooEarly = step == eHomeStep::SubscriptionGift && (!firstShowPopup || GameData::I->CollectCoinCount() > 0);
        // All due gifts come at once, but each of their steps looks again: an event may have learned meanwhile what it owes.
        if (!isTooEarly) co_await CRShowGifts();
        break;
      }
      case eHomeKind::Offer: {
        // If the first greeting of a day has given a prize, the offer waits until the player comes home from a level.
        const bool mustWaitForLevel = firstShowPopup && hasGivenPrize;
        if (!hasOffered && !mustWaitForLevel && MayOffer()) co_await CRShowOffer();
        hasOffered = true;
        break;
      }
      case eHomeKind::Leisure:
        if (!currentShowPopupMenu && MayOffer()) co_await CRRun(step);
        break;
    }
  }
  co_await CRWaitUntilFree();

  BGPopup::isHoldBG = cacheIsHoldBG = false;
  BGPopup::Hide();
  AnimPanelHandler->CheckShowHideAnim(true);
  currentShowPopupMenu = nullptr;
  IsFirstSkipAnimReward = firstShowPopup = false;
}

// ---- A game that has slept

void AreaMenuMain::OnNewDay() {
  isNewDay = true;
  returnTime = Clock::RealTime();
}

void AreaMenuMain::OnApplicationPause(bool paused) {
  constexpr double SHORTEST_ABSENCE_SECONDS = 300;
  if (paused) {
    leaveTime = Clock::SinceStart();
    return;
  }
  const bool wasAway = Clock::SinceStart() - leaveTime >= SHORTEST_ABSENCE_SECONDS;
  if (!wasAway) return;
  isBack = true;
  returnTime = Clock::RealTime();
}

bool AreaMenuMain::IsBusy() const { return IsShowingPopups() || LoadingMenu::IsShowing() || InWaitShowNextPopup(); }

void AreaMenuMain::ShowLateGift() {
  if (IsBusy()) return;
  const eHomeStep gift = *lateGift;
  lateGift.reset();
  const bool hasComeMeanwhile = StepOf(gift).priority() == 0;  // The greeting that has just ended has shown it.
  if (hasComeMeanwhile) return;
  HomeTurn::BeginVisit();
  StartCRShowPopup();
}

// A new day is greeted as a start of the game is. On the same day only a prize calls for another pass.
void AreaMenuMain::GreetReturn() {
  // Time for events to end, and for the server's new list of events to arrive.
  constexpr double SETTLING_SECONDS = 1.5, LONGEST_WAIT_FOR_LIST_SECONDS = 5;
  const double waitedSeconds = Clock::RealTime() - returnTime;
  const bool isListOnItsWay = DynamicEventManager::I->IsUpdating() && waitedSeconds < LONGEST_WAIT_FOR_LIST_SECONDS;
  if (waitedSeconds < SETTLING_SECONDS || isListOnItsWay || IsBusy()) return;
  if (isNewDay) return UpdateUI(true);
  isBack = false;
  HomeTurn::BeginVisit();
  if (HomeTurn::IsPrizeWaiting()) StartCRShowPopup();
}

// ---- A hurried player

// Steps without `skip` show nothing now and come another time. Of the events' screens at most one opens, and none if there
// is a screen that the player has to see before the next level: PlayOn opens that one.
void AreaMenuMain::ForceSkipAnimAndClaimReward() {
  showPopupCR.Stop();
  BlockUI::Hide();
  currentShowPopupMenu = nullptr;
  for (int i = 0; i < int(eHomeStep::Count); i++) {
    const auto step = eHomeStep(i);
    void (*skip)() = StepOf(step).skip;
    if (!skip) continue;
    if (HomeTurn::NeedsTurn(step)) {
      const bool maySkipOpenIt = HomeTurn::MayOpen(step) && HomeTurn::BeforeNextLevel() == eHomeStep::Count;
      if (!maySkipOpenIt) continue;
      HomeTurn::NoteOpened(StepOf(step).priority());
    }
    Guarded("a step that was skipped", skip);
  }
}

bool AreaMenuMain::SkipGreeting() {
  if (!IsShowingPopups()) return true;
  ForceSkipAnimAndClaimReward();
  const bool hasChestOpened = !AreaMenuMain_AnimPanelHandler::IsHomeFree();
  if (hasChestOpened) StartCRShowPopup();  // The rest of the greeting follows the chest.
  return !hasChestOpened;
}

void AreaMenuMain::PlayOn() {
  if (!IsShowingPopups()) return Home::PlayNextLevel();
  if (SkipGreeting()) showPopupCR = StartRoutine(CRPlayOn());
}

// If the screen that the player has to see first can't open, the level begins all the same.
Routine AreaMenuMain::CRPlayOn() {
  const eHomeStep first = HomeTurn::BeforeNextLevel();
  if (first != eHomeStep::Count) co_await CRRun(first);
  if (currentShowPopupMenu) co_await CRShowPopups();
  else Home::PlayNextLevel(Do(this, [this] { StartCRShowPopup(); }));
}
