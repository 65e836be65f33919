// HomeGreeting.cpp: runs through all steps that greet the player, and ends early for a player in a hurry.
#include "menus/greeting/HomeGreeting.h"

#include "engine/core/Log.h"
#include "engine/input/Input.h"
#include "framework/menus/BaseMenu.h"
#include "framework/menus/CanvasManager.h"
#include "menus/greeting/HomeGift.h"
#include "menus/greeting/HomeStage.h"
#include "menus/greeting/HomeTurn.h"
#include "menus/greeting/OfferTurn.h"
#include "menus/home/AreaMenuMain.h"
#include "menus/home/AreaMenuMain_AnimPanelHandler.h"
#include "menus/home/ButtonQuickPlayUI.h"
#include "menus/home/Home.h"
#include "menus/main/BlockUI.h"
#include "menus/main/MainMenu.h"
#include "menus/main/TopPanelMain.h"
#include "menus/popups/LoadingMenu.h"
#include "menus/rewards/FlyPopup.h"
#include "player/GameData.h"
#include "player/times/FreeAgain.h"
#include "startup/GameManager.h"

FIELDS_OF(HomeGreeting)

void HomeGreeting::Awake() {
  stage = Get<HomeStage>();
  GameData::OnDayPlayedChanged.Add(this, &HomeGreeting::OnNewDay);
  GameManager::OnStartPlayLevel.Add(this, &HomeGreeting::OnStartPlayLevel);
}

// Right after a start on a slow line the game doesn't know yet whether this is a new day. If the home greeted before it
// knows, it might greet twice.
static bool HasDayBegun() { return FreeAgain::IsTimeSettled() && !FreeAgain::DAY.IsOpen(); }

// If the player begins a level before the first greeting has ended, the rest comes as after any level.
void HomeGreeting::OnStartPlayLevel() {
  HomeTurn::BeginVisit();
  if (HasDayBegun()) greeting = eGreeting::Later;
}

// In the first greeting of a day a touch ends what flies, so the player sees the next step at once.
void HomeGreeting::Update() {
  const bool isFirstOfDay = IsRunning() && greeting == eGreeting::FirstOfDay;
  if (isFirstOfDay && Input::PointerDown() && AreaMenuMain_AnimPanelHandler::IsHomeFree()) FlyPopup::EndAll();
}

// ---- From the first step to the last

// One run through all steps. When it ends, the home is as before, however that comes.
struct HomeGreeting::Pass {
  Ref<HomeStage> stage;
  std::vector<RoutineHandle> flights;
  bool hasFlown = false;
  bool hasOffered = false;

  ~Pass() {
    for (RoutineHandle& flight : flights) flight.Stop();
    if (!stage) return;
    stage->ResetOnShowPopupValue();
    BlockUI::Hide();
    ButtonQuickPlayUI::Hide();
    if (MainMenu::I && GameData::I) MainMenu::I->topPanel->UpdateStars();
  }
};

void HomeGreeting::Begin() {
  showPopupCR.Stop();
  showPopupCR = StartRoutine(CRShowPopups());
}

Routine HomeGreeting::CRShowPopups() {
  Pass pass{stage};
  hasPassBegun = false;
  if (greeting == eGreeting::FirstOfDay) co_await Until(&HasDayBegun);
  hasGivenPrize = false;
  if (isNewDay) {
    isNewDay = false;
    greeting = eGreeting::FirstOfDay;
    HomeTurn::BeginVisit();
  }
  hasPassBegun = true;
  if (!GameManager::I->showPopup) co_return;
  Home::OnStartPass();
  OfferTurn::BeginPass();
  stage->Reserve(greeting);
  co_await Until([] { return !LoadingMenu::IsShowing() && !CanvasManager::IsPopupShown(); });
  stage->BeginPopups();
  for (eHomeStep step : HomeStep::All()) co_await CRRun(step, &pass);
  co_await stage->CRWaitUntilFree();
  stage->EndPopups();
  greeting = eGreeting::Later;
  AreaMenuMain::IsFirstSkipAnimReward = false;
}

Routine HomeGreeting::CRRun(eHomeStep step, Pass* pass) {
  switch (HomeStep::Of(step).kind) {
    case eHomeKind::Usual:
      // The wheel opens the day. After a level it would hide what that has brought, so this flies first.
      if (step == eHomeStep::LuckySpin && greeting == eGreeting::Later) co_await CRFlyAll(pass);
      co_await CRShowScreen(step);
      break;
    case eHomeKind::Flight: co_await CRFlyAll(pass); break;
    case eHomeKind::Gift: {
      // The club's gift stands before the flights, because it opens the day. After a level it comes behind them, with the other
      // gifts: what the level has brought flies first.
      const bool opensDay = greeting == eGreeting::FirstOfDay && GameData::I->CollectCoinCount() <= 0;
      const bool isTooEarly = !pass->hasFlown && !opensDay;
      // All due gifts come at once, but each of their steps looks again: an event may have learned meanwhile what it owes.
      if (!isTooEarly) co_await CRShowGifts(step);
      break;
    }
    case eHomeKind::Offer: {
      // If the first greeting of a day has given a prize, the offer waits until the player comes home from a level.
      const bool mustWaitForLevel = greeting == eGreeting::FirstOfDay && hasGivenPrize;
      if (!pass->hasOffered && !mustWaitForLevel && HomeTurn::MayOffer(greeting)) co_await CRShowOffer();
      pass->hasOffered = true;
      break;
    }
    case eHomeKind::Leisure:
      if (stage->ShownCount() == 0 && HomeTurn::MayOffer(greeting)) co_await CRShowScreen(step);
      break;
  }
}

// ---- One step

// An error ends only the step in which it happens.
static Routine CRRunGuarded(eHomeStep step) {
  try {
    co_await HomeStep::Of(step).run();
  } catch (const std::exception& error) {
    Log::Error("home, " + NameOf(step) + ": " + error.what());
  }
}

Routine HomeGreeting::CRShowScreen(eHomeStep step) {
  if (!HomeStep::Of(step).run) co_return;
  if (!HomeTurn::NeedsTurn(step)) {
    co_await CRRunGuarded(step);
    co_return;
  }
  if (!HomeTurn::HasTurn(step, greeting)) co_return;
  co_await stage->CRWaitUntilFree();
  if (!HomeTurn::HasTurn(step, greeting)) co_return;  // While this step waited, the player has opened its screen.

  const int priority = HomeStep::Of(step).priority();  // Asked before the step runs, since the step may change it.
  const bool canWait = priority != HomeTurn::NOW && priority != HomeStep::LOST_RACE;
  if (canWait && stage->HasShownEnough()) co_return;
  const int shownBefore = stage->ShownCount();
  co_await CRRunGuarded(step);
  const bool hasOpened = stage->ShownCount() > shownBefore;
  if (!hasOpened) co_return;
  HomeTurn::NoteOpened(step, priority);
  const bool isPrize = priority >= HomeStep::URGENT && priority < HomeTurn::NOW;
  if (isPrize) hasGivenPrize = true;
}

// Only the first call in a pass does anything.
Routine HomeGreeting::CRFlyAll(Pass* pass) {
  if (std::exchange(pass->hasFlown, true)) co_return;
  for (eHomeStep step : HomeStep::All())
    if (HomeStep::Of(step).kind == eHomeKind::Flight) pass->flights.push_back(StartRoutine(CRRunGuarded(step)));
  co_await Until([pass] { return std::ranges::none_of(pass->flights, &RoutineHandle::Running); });
  stage->BeginPopups();  // HomeStage::CRWaitToFly has brought the side panels back.
}

Routine HomeGreeting::CRShowGifts(eHomeStep step) {
  const int priority = HomeGift::HighestPriority();
  if (priority == 0 || !HomeTurn::MayGive(priority, greeting)) co_return;
  co_await stage->CRWaitUntilFree();
  const HomeGift gift = HomeGift::TakeAll();
  if (gift.given.IsEmpty()) co_return;
  if (greeting != eGreeting::FirstOfDay) HomeTurn::NoteOpened(step, priority);
  BaseChestRewardPopup::ShowGiven(gift.given, gift.look);
  stage->SetShown(BaseMenu::GetMenu(BaseChestRewardPopup::identifier));
  hasGivenPrize = true;
}

Routine HomeGreeting::CRShowOffer() {
  if (stage->HasShownEnough() || OfferTurn::Choose() == eHomeStep::Count) co_return;
  co_await stage->CRWaitUntilFree();
  const eHomeStep offer = OfferTurn::Choose();  // Asked again, since the player may have opened an offer meanwhile.
  if (offer == eHomeStep::Count) co_return;
  const int shownBefore = stage->ShownCount();
  co_await CRRunGuarded(offer);
  if (stage->ShownCount() > shownBefore) OfferTurn::NoteGreeting(HomeStep::Of(offer).offer);
}

// ---- A hurried player

// Has another step with `skip` a higher priority, so that its screen should open in place of this one?
static bool HasMoreUrgentRival(eHomeStep step) {
  return std::ranges::any_of(HomeStep::All(), [priority = HomeStep::Of(step).priority()](eHomeStep other) {
    const bool canOpen = HomeStep::Of(other).skip && HomeTurn::NeedsTurn(other) && HomeTurn::MayOpen(other);
    return canOpen && HomeStep::Of(other).priority() > priority;
  });
}

// Steps without `skip` show nothing now and come another time. Of the events' screens at most one opens, and none if there
// is a screen that the player has to see before the next level: CRPlayOn opens that one.
void HomeGreeting::GiveWithoutShow() {
  for (eHomeStep step : HomeStep::All()) {
    void (*skip)() = HomeStep::Of(step).skip;
    if (!skip) continue;
    if (HomeTurn::NeedsTurn(step)) {
      if (!HomeTurn::MayOpen(step) || HomeTurn::BeforeNextLevel() || HasMoreUrgentRival(step)) continue;
      HomeTurn::NoteOpened(step, HomeStep::Of(step).priority());
    }
    Guarded("a step that was skipped", skip);
  }
}

void HomeGreeting::Skip() {
  Stop();
  GiveWithoutShow();
}

// False if a chest has opened. The rest of the greeting then follows that chest, and the tap must do nothing more.
bool HomeGreeting::SkipUnlessChestOpens() {
  Skip();
  const bool hasChestOpened = !AreaMenuMain_AnimPanelHandler::IsHomeFree();
  if (hasChestOpened) Begin();
  return !hasChestOpened;
}

void HomeGreeting::MakeWayFor(const std::function<void()>& onTap) {
  if (!IsRunning()) return onTap();
  if (!SkipUnlessChestOpens()) return;
  onTap();
  if (ActiveInTree()) Begin();
}

void HomeGreeting::PlayOn() {
  if (!IsRunning()) return Home::PlayNextLevel();
  if (SkipUnlessChestOpens()) showPopupCR = StartRoutine(CRPlayOn());
}

// If the screen that the player has to see first can't open, the level begins all the same.
Routine HomeGreeting::CRPlayOn() {
  const std::optional<eHomeStep> first = HomeTurn::BeforeNextLevel();
  const int shownBefore = stage->ShownCount();
  if (first) co_await CRShowScreen(*first);
  if (stage->ShownCount() > shownBefore) co_await CRShowPopups();
  else Home::PlayNextLevel(Do(this, [this] { Begin(); }));
}
