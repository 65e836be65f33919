// IngameMenu.cpp: leads the player into a level, pauses it, and leaves it.
#include "gameplay/interface/IngameMenu.h"

#include "config/remote/GameRemoteConfig.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/animation/Tween.h"
#include "engine/core/Engine.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "framework/ui/BaseMenu.h"
#include "framework/ui/CanvasManager.h"
#include "gameplay/interface/BoosterTutorial.h"
#include "gameplay/interface/BossIntroIngame.h"
#include "gameplay/interface/PausePopup.h"
#include "gameplay/interface/ReadyGoItem.h"
#include "gameplay/interface/ShowPopupController.h"
#include "gameplay/interface/TargetViewer.h"
#include "gameplay/session/CoreGame.h"
#include "gameplay/session/LevelBoosters.h"
#include "gameplay/session/LevelEvents.h"
#include "gameplay/session/LevelInput.h"
#include "gameplay/session/RollixController.h"
#include "menus/main/MainMenu.h"
#include "menus/popups/LoadingMenu.h"
#include "player/PuzzleState.h"
#include "player/TestPlay.h"
#include "services/analytics/GameTracking.h"
#include "services/analytics/TrackingManager.h"
#include "startup/GameManager.h"

FIELDS_OF(IngameMenu, levelText, scoreText, shotText, skipText, PreComplete, touchToSkip, progressBar, dangerFrame, shotGroup,
          infinite, stars, topPanel, targetGroup, readyGoItem, last5ShotObject, lastShotText, scoreTextContainer, coinTemplate,
          scoreTextObj, fillBoomPS1, bossIntroIngame, showTargetBoss, warningObject, boosterItemList, curtain, pauseButton)
METHODS_OF(IngameMenu, OnPause, OnClickTouchToSkip)

void IngameMenu::Awake() {
  if (!instance) {
    instance = this;
    shown = this;  // for LevelView::Now
  }
  coins = Pools::Create("Coins", object);
  coinTemplate->SetActive(false);
  scoreTextObj->SetActive(false);
  fillBoomPS1->SetActive(false);
  const Action<> rollAfterIntro = Do(this, [this] { RollAfterIntro(); });
  BossIntroIngame::OnHideBossIntro = rollAfterIntro;
  readyGoItem->actionAfterHide = rollAfterIntro;
}

void IngameMenu::OnDestroy() {
  if (instance.Get() != this) return;
  instance = nullptr;
  shown = nullptr;
}

void IngameMenu::OnEnable() {
  Listen(GameManager::OnStartShowUIWin, &IngameMenu::HideSkipText);
  Listen(LevelEvents::OnPreWin, &IngameMenu::OnPreWin);
  Listen(LevelEvents::OnRemainShootChanged, &IngameMenu::ShowShots);
  Listen(ScreenTime::OnShopShow, &IngameMenu::OnShopShow);
  Listen(CanvasManager::EventOnMenuPushed, &IngameMenu::OnMenuPushed);
  screenTime.Begin(*this, GameTracking::INGAMEMENU_NAME);
}

void IngameMenu::OnDisable() {
  if (TrackingManager::IsInstanceValid()) screenTime.End(*this);
  ResetActiveTime();
  light = nullptr;
}

void IngameMenu::OnShopShow(bool isShopShow) {
  screenTime.Begin(*this, isShopShow ? GameTracking::SHOP_NAME : GameTracking::INGAMEMENU_NAME);
}

// While the player has to aim a booster or to follow a lesson, nothing moves before the next touch. Only matches go on.
static bool IsWaitingForPlayer() {
  const bool isAimingBooster = LevelBoosters::IsAiming() && !Session()->IsPvp();
  return isAimingBooster || Session()->isTutorialRunning();
}

void IngameMenu::Update() {
  const bool isLoaded = RollixController::IsInstanceValid() && Session()->isLevelLoaded();
  // A player may watch a running level for a while without touching the screen.
  const bool isRunning = isLoaded && !LevelStatus::IsCovered() && !IsWaitingForPlayer();
  light = isRunning ? KeepScreenLight() : nullptr;
  if (!isLoaded) return;
  PauseForOtherWindow();
  ShowDanger();
  ShowNextText();
  ShowScore();
}

// ---- The curtain

void IngameMenu::CloseCurtain() {
  if (!I || !I->ActiveInTree() || I->isCurtainClosed) return;
  I->isCurtainClosed = true;
  I->curtain->Play("Close", true);
}

Task<> IngameMenu::CRCloseCurtain() {
  CloseCurtain();
  co_await Until([] { return !I || !I->ActiveInTree() || !I->isCurtainClosed || !I->curtain->IsPlaying(); });
}

// A popup that asks the player something shows the level behind it, not a black screen.
void IngameMenu::OnMenuPushed(BaseUIMenu* menu) {
  if (menu->UILayer != eUILayer::Popup || !isCurtainClosed) return;
  isCurtainClosed = false;
  curtain->Play("Open", true);
}

// ---- A level begins

// This menu opens right before the level is loaded. So only CRIntro can ask the level for anything.
void IngameMenu::Init(const MenuParams&) {
  shownScore = -1;
  countedScore = 0;
  isCurtainClosed = false;
  isPauseOwed = !Engine::Focused();
  if (RollixController::IsInstanceValid()) Session()->scoreTextQueue.clear();
  coins->DespawnAll();
  PreComplete->SetActive(false);
  touchToSkip->SetActive(false);
  bossIntroIngame->Hide();
  warningObject->SetActive(false);
  readyGoItem->ForceHideItem();
  last5ShotObject->SetActive(false);
  dangerFrame->color.a = 0;
  Tweens::Kill(pauseButton.Get());
  pauseButton->SetLocalScale(1.0f);
  Tweens::Kill(progressBar.Get());
  progressBar->fillAmount = 0;
  StartRoutine(CRIntro());
}

Routine IngameMenu::CRIntro() {
  co_await Until([] { return RollixController::IsInstanceValid() && Session()->isLevelLoaded() && Session()->levelConfig; });
  topPanel->SetActive(Session()->levelMode != LevelMode::Pvp);
  co_await NextFrame();
  levelText->SetTerm("LevelNumber", {{"LevelView", std::to_string(PuzzleState::LevelView(Session()->LevelIndex))}});
  PlaceStars();
  ShowShots();
  co_await Until([this] { return !GameManager::I->inRunIngameLoading && curtain->Get<Curtain>()->IsWide(); });

  // A player who tries the same level again knows its goal already.
  const bool isGoalNew = !Session()->isRetry && !Session()->IsPvp();
  const bool isBossComing = Session()->targetType == TargetType::Boss && Session()->isWaitBoss;
  if (isGoalNew && isBossComing) {
    constexpr float SECONDS_TO_READ = 1.5f;
    ShowBossIntro();
    co_await Seconds(SECONDS_TO_READ);
    // The boss appears while its introduction leaves. RollAfterIntro comes at its end.
    Session()->Advance(eLevelPhase::Light);
  } else if (isGoalNew && GameRemoteConfig::I->ShowTargetIngame()) {
    readyGoItem->RunAnimationShow(targetGroup->GetTargetGroupTranform());
    // The level shows its paths meanwhile. RollAfterIntro comes at the end of this, too.
    Session()->Advance(eLevelPhase::Light);
  } else {
    co_await StartMoveBallAfterShowStart(0);
  }
}

void IngameMenu::ShowBossIntro() {
  warningObject->SetActive(true);
  showTargetBoss->SetData(Session()->levelConfig->levelTargetInfos[0]);
  bossIntroIngame->ShowBossInTroWhenStartLevel();
}

void IngameMenu::RollAfterIntro() {
  warningObject->SetActive(false);
  StartRoutine(StartMoveBallAfterShowStart(0));
}

// Lets the chains roll in as soon as everything else has appeared.
Routine IngameMenu::StartMoveBallAfterShowStart(float delay) {
  if (delay > 0) {
    co_await Seconds(delay);
  }
  Session()->Advance(eLevelPhase::Light);
  co_await Until([] { return !Session()->isWaitBoss && !Session()->IsPlayingOpeningSequence(); });
  Session()->Advance(eLevelPhase::Push);
  GameManager::OnStartPlayLevel();
}

// ---- The pause

void IngameMenu::HandleSafeChoice() {
  if (BoosterTutorial::open) BoosterTutorial::open->OnBack();
  else OnPause();
}

void IngameMenu::OnPause() {
  const RollixController* session = Session();
  const bool canPause = session->isLevelLoaded() && !session->IsStopped() && !session->IsEnd() && !session->isTutorialRunning();
  if (canPause) BaseMenu::Show(PausePopup::identifier);
}

// The player comes back to the game, for instance after a call, and finds the level paused.
void IngameMenu::OnApplicationPause(bool paused) {
  if (!paused && RollixController::IsInstanceValid()) OnPause();
}

void IngameMenu::OnApplicationFocus(bool focused) {
  isPauseOwed = !focused;
  if (RollixController::IsInstanceValid()) PauseForOtherWindow();
}

// The level can't always be paused at once: it may still be loading, or a popup is just closing. So this is called in each
// frame until the pause has opened. Designers watch their levels beside an editor, and recorded games play to their end, so
// these two aren't paused.
void IngameMenu::PauseForOtherWindow() {
  if (!isPauseOwed || LevelReplay::Now() || TestPlay::On()) return;
  OnPause();
  const BaseUIMenu* pause = CanvasManager::IsSpecificUIShown(PausePopup::identifier);
  isPauseOwed = !pause || pause->IsClosing();
}

// ---- A level is left

Routine IngameMenu::CRUnloadIngameScene() {
  Tweens::KillAll();
  GamePoolManager::UI()->DespawnAll();
  if (instance) instance->coins->DespawnAll();
  Session()->ClearLevel();
  co_return;
}

Routine IngameMenu::CRLoadMenuScene(bool isScroll, bool hasStarAnim) {
  co_await CRUnloadIngameScene();
  CanvasManager::Pop(identifier);
  MainMenu::Return(isScroll, hasStarAnim);
}

// The level is won, so nothing is left to pause.
void IngameMenu::OnPreWin() {
  constexpr float SECONDS = 0.25f;
  HideLastShots();
  Tweens::Scale(pauseButton, 0, SECONDS).SetEase(eEase::InBack);
}
