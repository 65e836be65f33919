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

static constexpr int COUNTED_POPUPS = 3;

using HomeTurn::StepOf;

// ---- For steps

bool AreaMenuMain::InWaitShowNextPopup() const {
  if (Input::PointerHeld()) return true;  // what he presses comes first
  if (isPause || !MainMenu::IsHomeInFront() || DecorationManager::IsDecoEditMode || CanvasManager::IsPopupShown()) return true;
  if (PopupDetour::IsAway() || DataConflict::IsDue() || AuthenManager::I->IsLossUntold()) return true;
  if (firstShowPopup && !MainMenu::I->IsUncovered()) return true;  // later passes begin with flights
  if (RewardTurns::IsInstanceValid() && RewardTurns::I->IsShowing()) return true;
  return currentShowPopupMenu && currentShowPopupMenu->ActiveInTree();
}

Routine AreaMenuMain::CRWaitUntilFree() {
  co_await Until([this] { return !InWaitShowNextPopup(); });
}

Routine AreaMenuMain::CRWaitToFly() {
  auto* curtain = MainMenu::I->curtain->GetInParents<Curtain>();
  // The player's own way comes first.
  co_await Until([=, this] {
    return !isPause && AreaMenuMain_AnimPanelHandler::IsHomeFree() && curtain->IsWide() && scrollLevelController->LeavesRoom();
  });
  // Things fly over the home, so it lies free; whoever is in a hurry plays on.
  AnimPanelHandler->IsAnimShowPopup = false;
  BGPopup::Hide(true);
  ButtonQuickPlayUI::Show();
  AnimPanelHandler->CheckShowHideAnim(true);
}

Routine AreaMenuMain::CRWaitToShowPopup(std::string popupName, MenuParams initParams, bool isShowBlackUI, bool isForceDisableBg,
                                        bool isCheckPopupCount) {
  if (isCheckPopupCount && showPopupCount >= COUNTED_POPUPS) co_return;
  if (isCheckPopupCount) showPopupCount++;
  if (!BaseMenu::GetMenu(popupName)) co_await CanvasManager::TryCacheUIAsync(popupName);
  co_await CRWaitUntilFree();
  ShowOptions options;
  options.isShowBlackUI = isShowBlackUI;
  options.isForceDisableBg = isForceDisableBg;
  currentShowPopupMenu = BaseMenu::Show(popupName, initParams, options);
}

// ---- A pass

// What a pass holds back is given back however it ends: the home's touches, the background, the panels.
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

// An error in one step ends it alone.
static Routine CRRunGuarded(eHomeStep step) {
  try {
    co_await StepOf(step).run();
  } catch (const std::exception& error) {
    Log::Error("home, " + NameOf(step) + ": " + error.what());
  }
}

// A day's first greeting ends with one offer. If events have been announced lately, mere invitations wait for the first level then.
static bool IsPutOff(eHomeStep step) {
  return StepOf(step).priority() < HomeStep::URGENT && HomeTurn::HasInvitedLately() &&
         (OfferTurn::HasGreetedToday() || OfferTurn::Choose() != eHomeStep::Count);
}

Routine AreaMenuMain::CRRun(eHomeStep step) {
  if (!StepOf(step).run) co_return;
  if (!HomeTurn::OpensEvent(step)) {
    co_await CRRunGuarded(step);
    co_return;
  }
  if (!HomeTurn::IsIts(step) || (firstShowPopup && IsPutOff(step))) co_return;
  co_await CRWaitUntilFree();
  if (!HomeTurn::IsIts(step)) co_return;  // the player was faster
  int priority = StepOf(step).priority();  // the step may forget it
  Ref<BaseUIMenu> before = std::exchange(currentShowPopupMenu, {});
  co_await CRRunGuarded(step);
  if (!currentShowPopupMenu) {
    currentShowPopupMenu = before;
    co_return;
  }
  HomeTurn::Note(priority);
  hasPaid |= priority >= HomeStep::URGENT && priority < HomeTurn::NOW;  // lessons bring no prize
}

Routine AreaMenuMain::CRShowGifts() {
  int most = 0;
  auto isDue = [](const HomeStep& step) { return step.kind == eHomeKind::Gift && step.priority && step.priority() > 0; };
  for (int i = 0; i < int(eHomeStep::Count); i++)
    if (const HomeStep& step = StepOf(eHomeStep(i)); isDue(step)) most = std::max(most, step.priority());
  if (most == 0 || (!firstShowPopup && !HomeTurn::Take(eHomeStep::Endless2Rest, most))) co_return;
  co_await CRWaitUntilFree();
  HomeGift all;
  std::vector<std::string> names;
  for (int i = 0; i < int(eHomeStep::Count); i++) {
    if (!isDue(StepOf(eHomeStep(i)))) continue;
    HomeGift more = StepOf(eHomeStep(i)).gift();
    if (more.given.IsEmpty()) continue;
    if (all.given.IsEmpty()) all = more;
    else all.given.Add(more.given);
    for (const std::string& name : more.names) names.push_back(Terms::Get(name));
  }
  if (all.given.IsEmpty()) co_return;
  if (names.size() > 1) all.look = {.textInfo = Text::Join(names, ", "), .chestType = eChestType::Chest03};
  BaseChestRewardPopup::ShowGiven(all.given, all.look);
  currentShowPopupMenu = BaseMenu::GetMenu(BaseChestRewardPopup::identifier);
  hasPaid = true;
}

Routine AreaMenuMain::CRShowOffer() {
  if (OfferTurn::Choose() == eHomeStep::Count) co_return;
  co_await CRWaitUntilFree();
  eHomeStep offer = OfferTurn::Choose();  // the player may have opened one himself
  if (offer == eHomeStep::Count) co_return;
  Ref<BaseUIMenu> before = std::exchange(currentShowPopupMenu, {});
  co_await CRRunGuarded(offer);
  if (currentShowPopupMenu) OfferTurn::NoteGreeting(StepOf(offer).offer);
  else currentShowPopupMenu = before;
}

// Right after a start on a bad line nobody knows yet whether it is a new day. Who greeted before would do it twice.
static bool HasDayBegun() { return FreeAgain::IsTimeSettled() && !FreeAgain::DAY.IsOpen(); }

// Whoever plays before all has greeted him is on his way: what is left comes as after any level.
void AreaMenuMain::OnStartPlayLevel() {
  if (HasDayBegun()) firstShowPopup = false;
}

Routine AreaMenuMain::CRShowPopups() {
  Pass pass{this};
  if (firstShowPopup) co_await Until(&HasDayBegun);
  isBack = hasPaid = false;
  if (std::exchange(isNewDay, false)) {
    firstShowPopup = true;
    HomeTurn::BeginVisit();
  }
  if (!GameManager::I->showPopup) co_return;
  Home::OnStartPass();
  OfferTurn::BeginPass();
  ResetOnShowPopupValue();
  SetTouchable(false);
  showPopupCount = 0;
  currentShowPopupMenu = nullptr;
  co_await Until([] { return !LoadingMenu::IsShowing() && !CanvasManager::IsPopupShown(); });
  AnimPanelHandler->IsAnimShowPopup = true;
  BGPopup::isHoldBG = cacheIsHoldBG = true;

  bool hasFlown = false, hasOffered = false;
  for (int i = 0; i < int(eHomeStep::Count); i++) {
    auto step = eHomeStep(i);
    switch (StepOf(step).kind) {
      case eHomeKind::Usual: co_await CRRun(step); break;
      case eHomeKind::Flight:
        if (std::exchange(hasFlown, true)) break;
        for (int flight = i; flight < int(eHomeStep::Count); flight++)
          if (StepOf(eHomeStep(flight)).kind == eHomeKind::Flight)
            pass.flights.push_back(StartRoutine(CRRunGuarded(eHomeStep(flight))));
        co_await Until([&pass] { return std::ranges::none_of(pass.flights, &RoutineHandle::Running); });
        AnimPanelHandler->IsAnimShowPopup = true;  // they have left the home free for the player
        break;
      case eHomeKind::Gift:
        // What he has paid for begins his day, but not before a level's coins have flown home.
        if (step == eHomeStep::SubscriptionGift && (!firstShowPopup || GameData::I->CollectCoinCount() > 0)) break;
        co_await CRShowGifts();  // later in a morning, too: what an event owes is known when its list has come
        break;
      case eHomeKind::Offer:  // on a morning that has paid a prize, it waits for the way home from a level
        if (!std::exchange(hasOffered, true) && !(firstShowPopup && hasPaid) && HomeTurn::MayOffer(firstShowPopup))
          co_await CRShowOffer();
        break;
      case eHomeKind::Leisure:
        if (!currentShowPopupMenu && HomeTurn::MayOffer(firstShowPopup)) co_await CRRun(step);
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
  constexpr double VISIT = 300;  // whoever is back sooner has not been away
  if (paused) {
    leaveTime = Clock::SinceStart();
  } else if (Clock::SinceStart() - leaveTime >= VISIT) {
    isBack = true;
    returnTime = Clock::RealTime();
  }
}

bool AreaMenuMain::IsBusy() const { return IsShowingPopups() || LoadingMenu::IsShowing() || InWaitShowNextPopup(); }

// It came after the greeting, or that has shown it.
void AreaMenuMain::ShowLateGift() {
  if (IsBusy()) return;
  eHomeStep gift = *std::exchange(lateGift, {});
  if (StepOf(gift).priority() == 0) return;
  HomeTurn::BeginVisit();
  StartCRShowPopup();
}

// A new day greets as a start does. Within a day only a prize calls for a pass. Both wait for the player, and a moment for what has
// ended, and for the server's new list.
void AreaMenuMain::GreetReturn() {
  constexpr double SETTLING = 1.5, PATIENCE = 5;
  double waited = Clock::RealTime() - returnTime;
  if (waited < SETTLING || (DynamicEventManager::I->IsUpdating() && waited < PATIENCE)) return;
  if (IsBusy()) return;
  if (isNewDay) return UpdateUI(true);
  isBack = false;
  HomeTurn::BeginVisit();
  if (HomeTurn::IsOwed()) StartCRShowPopup();
}

// ---- A hurried player

// What can't be skipped comes another time, and holds back nothing that can: of that the first opens. Only what has to come before the
// next level goes before it.
void AreaMenuMain::ForceSkipAnimAndClaimReward() {
  showPopupCR.Stop();
  BlockUI::Hide();
  currentShowPopupMenu = nullptr;
  for (int i = 0; i < int(eHomeStep::Count); i++) {
    auto step = eHomeStep(i);
    void (*skip)() = StepOf(step).skip;
    bool isEvent = HomeTurn::OpensEvent(step);
    if (!skip || (isEvent && (!HomeTurn::MayOpen(step) || HomeTurn::ComesFirst() != eHomeStep::Count))) continue;
    if (isEvent) HomeTurn::Note(StepOf(step).priority());
    Guarded("a step that was skipped", skip);
  }
}

bool AreaMenuMain::EndShow() {
  if (!IsShowingPopups()) return true;
  ForceSkipAnimAndClaimReward();
  if (AreaMenuMain_AnimPanelHandler::IsHomeFree()) return true;
  StartCRShowPopup();
  return false;
}

// What has to come first, but can't open, holds up nobody.
Routine AreaMenuMain::CRPlayOn() {
  eHomeStep first = HomeTurn::ComesFirst();
  if (first != eHomeStep::Count) co_await CRRun(first);
  if (currentShowPopupMenu) co_await CRShowPopups();
  else Home::PlayNextLevel(Do(this, [this] { StartCRShowPopup(); }));
}

void AreaMenuMain::PlayOn() {
  if (!IsShowingPopups()) Home::PlayNextLevel();
  else if (EndShow()) showPopupCR = StartRoutine(CRPlayOn());
}
