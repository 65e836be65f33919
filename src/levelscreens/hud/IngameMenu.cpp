// IngameMenu.cpp: a level begins, is paused, and is left.
#include "levelscreens/hud/IngameMenu.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/tweens/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "framework/menus/BaseMenu.h"
#include "framework/menus/CanvasManager.h"
#include "level/boosters/LevelBoosters.h"
#include "level/guns/BaseGun.h"
#include "level/session/CoreGame.h"
#include "level/session/LevelEvents.h"
#include "level/session/RollixController.h"
#include "levelscreens/hud/IngameCoinBar.h"
#include "levelscreens/hud/IngameMenu_BoosterButtonObj.h"
#include "levelscreens/hud/TargetViewer.h"
#include "levelscreens/hud/TimeBoardIngame.h"
#include "levelscreens/lessons/BoosterTutorial.h"
#include "levelscreens/result/ShowPopupController.h"
#include "levelscreens/start/BossIntroIngame.h"
#include "levelscreens/start/ReadyGoItem.h"
#include "menus/main/MainMenu.h"
#include "menus/popups/Curtain.h"
#include "player/levels/PuzzleState.h"
#include "services/analytics/GameTracking.h"
#include "services/analytics/TrackingManager.h"
#include "startup/GameManager.h"

FIELDS_OF(IngameMenu, intro, score, shots, danger, words, flights, closing, pause, topPanel, levelText, targetGroup,
          boosterItemList, pauseButton, curtain)
METHODS_OF(IngameMenu, OnPause, OnClickTouchToSkip)

void IngameMenu::Awake() {
  if (!instance) {
    instance = this;
    shown = this;  // for LevelView::Now
  }
  words->warning = shots->last5ShotObject;
}

void IngameMenu::OnDestroy() {
  if (instance.Get() != this) return;
  instance = nullptr;
  shown = nullptr;
}

void IngameMenu::OnEnable() {
  Listen(GameManager::OnStartShowUIWin, &IngameMenu::OnStartShowWinPopup);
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
  danger->Glow(Session()->Danger(), CoreGameTime::deltaTime());
  words->ShowNext(Session()->scoreTextQueue);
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

// This menu opens right before the level is loaded. So only CRBeginLevel can ask the level for anything.
void IngameMenu::Init(const MenuParams&) {
  isCurtainClosed = false;
  pause->BeginLevel();
  if (RollixController::IsInstanceValid()) Session()->scoreTextQueue.clear();
  words->Clear();
  flights->Clear();
  closing->Hide();
  intro->Hide();
  score->Clear();
  shots->HideWarning();
  danger->Hide();
  Tweens::Kill(pauseButton.Get());
  pauseButton->SetLocalScale(1.0f);
  StartRoutine(CRBeginLevel());
}

Routine IngameMenu::CRBeginLevel() {
  co_await Until([] { return RollixController::IsInstanceValid() && Session()->isLevelLoaded() && Session()->levelConfig; });
  topPanel->SetActive(Session()->levelMode != LevelMode::Pvp);
  co_await NextFrame();
  levelText->SetTerm("LevelNumber", {{"LevelView", std::to_string(PuzzleState::LevelView(Session()->LevelIndex))}});
  score->PlaceStars(Session()->StarScore);
  ShowShots();
  co_await Until([this] { return !GameManager::I->inRunIngameLoading && curtain->Get<Curtain>()->IsWide(); });
  co_await intro->CRShow(targetGroup->GetTargetGroupTranform());
}

// ---- What the level asks for

// In the closing show the points come fast, and the text counts slowly through them all. If the player skips the show, the
// sum must be there before the screen is dark.
void IngameMenu::ShowScore() {
  constexpr float USUAL_SECONDS = 0.35f, SECONDS_IN_CLOSING_SHOW = 0.9f;
  const RollixController& session = *Session();
  const bool isClosingShow = session.IsWin() && !session.IsShowSkipped();
  static const std::vector<int> NO_STARS;
  score->Show(session.Score, session.IsPvp() ? NO_STARS : session.StarScore,
              isClosingShow ? SECONDS_IN_CLOSING_SHOW : USUAL_SECONDS);
}

void IngameMenu::ShowShots() { shots->Show(*Session()); }
void IngameMenu::ShowTimeLeft(float seconds) { targetGroup->timeBoard->SetTimeLocal(seconds); }

IngameMenu_BoosterButtonObj* IngameMenu::BoosterItem(BoosterType type) const {
  for (const Ref<IngameMenu_BoosterButtonObj>& item : boosterItemList)
    if (item->type == type) return item;
  return nullptr;
}

Vec3 IngameMenu::BoosterPosition(BoosterType type) const {
  const IngameMenu_BoosterButtonObj* item = BoosterItem(type);
  return item ? item->object->Position() : LevelView::BoosterPosition(type);
}

void IngameMenu::PlayAnimSpawnBombBooster(const Object* gun, float angle, bool isBot, Action<> onComplete) {
  flights->FlyBomb(BoosterPosition(BoosterType::ColorBomb), gun, angle, isBot, onComplete);
}

// The player's combos fill the bomb's button.
void IngameMenu::ShowComboText(Vec3 position, int combo) {
  const bool isPlayers = LevelWords::GunNear(position) == Session()->CurrentGun();
  const bool isCharging = LevelBoosters::I->bomb.isBombUnlocked && LevelBoosters::I->bomb.BombActivationCounter() > 0;
  if (isPlayers && isCharging) flights->FlyCharge(position, BoosterPosition(BoosterType::ColorBomb));
  words->ShowCombo(position, combo);
}

// On levels with a miner, coins are the goal, and are counted there.
Object* IngameMenu::CoinCounter() const {
  const bool areCoinsGoal = Session()->IsLevelBonus || !IngameCoinBar::I;
  return areCoinsGoal ? targetGroup->GetTargetGroupTranform() : IngameCoinBar::I->coinIcon.Get();
}

Vec3 IngameMenu::CoinPosition() const {
  const Object* counter = CoinCounter();
  const bool isCoinBar = IngameCoinBar::I && counter == IngameCoinBar::I->coinIcon.Get();
  return isCoinBar ? IngameCoinBar::I->CoinPosition() : counter->Position();  // The coin bar may still be sliding in.
}

// ---- The pause

void IngameMenu::HandleSafeChoice() {
  if (BoosterTutorial::open) BoosterTutorial::open->OnBack();
  else OnPause();
}

void IngameMenu::OnPause() { pause->Open(); }

// ---- A level is left

Routine IngameMenu::CRUnloadIngameScene() {
  Tweens::KillAll();
  GamePoolManager::UI()->DespawnAll();
  if (instance) {
    instance->words->Clear();
    instance->flights->Clear();
  }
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
