#include "menus/main/BlockUI.h"

#include "engine/animation/Tween.h"
#include "engine/data/Resources.h"
#include "engine/render/Camera.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "framework/ui/BaseButton.h"
#include "framework/ui/CanvasManager.h"
#include "framework/ui/WideScene.h"
#include "gameplay/session/LevelConfig.h"
#include "gameplay/session/RollixController.h"
#include "online/accounts/ServerWait.h"
#include "player/PuzzleState.h"
#include "startup/GameManager.h"

FIELDS_OF(BlockUI)
FIELDS_OF(BlockWaitAPIMenu, button, Container, waiting)
FIELDS_OF(SimpleLoadingMenu, ButtonLeave)
METHODS_OF(SimpleLoadingMenu, HandleSafeChoice)
FIELDS_OF(InGameLoading, img, scenery, world, levelText)
FIELDS_OF(RunLoadingText, loadingText, waitStepLoadText)

// ---- BlockUI

BlockUI* BlockUI::Show() {
  BaseUIMenu* open = CanvasManager::IsSpecificUIShown(identifier);
  return dynamic_cast<BlockUI*>(open ? open : CanvasManager::Push(identifier));
}
void BlockUI::Hide() { CanvasManager::Pop(identifier); }

void BlockUI::Init(const MenuParams&) {
  object->SetAsLast();
  if (CanvasManager::IsSpecificUIShown("ButtonQuickPlayUI")) object->SetSiblingIndex(object->SiblingIndex() - 1);
}

// ---- BlockWaitAPIMenu

void BlockWaitAPIMenu::Awake() {
  I = this;
  button->AddListener(Do(this, [this] { DelayPop(); }));
}

BlockWaitAPIMenu* BlockWaitAPIMenu::Push(const MenuParams& initParams) {
  if (!I || !I->ActiveInTree()) CanvasManager::Push(identifier, initParams.Count() ? initParams : MenuParams());
  return I;
}
void BlockWaitAPIMenu::Hide() { CanvasManager::Pop(identifier); }

void BlockWaitAPIMenu::Init(const MenuParams& initParams) {
  button->getButton()->SetInteractable(bool(initParams));
  waiting->SetActive(!initParams);
  if (Object* bubble = initParams.As<Object>(0)) bubble->SetParent(Container);
  delayTime = initParams.Get(1, 0.0f);
  callbackBeforeDelay = initParams.Get<Action<>>(2);
  callbackAfterDelay = initParams.Get<Action<>>(3);
}

void BlockWaitAPIMenu::HandleSafeChoice() {
  if (button->getButton()->IsInteractable()) DelayPop();
}

void BlockWaitAPIMenu::DelayPop() {
  if (ActiveInTree()) StartRoutine(CRDelayPop());
}

Routine BlockWaitAPIMenu::CRDelayPop() {
  button->getButton()->SetInteractable(false);
  callbackBeforeDelay();
  co_await RealSeconds(double(delayTime));
  callbackAfterDelay();
  Hide();
}

// ---- Loading

void SimpleLoadingMenu::Update() {
  ServerWait::LeaveUnasked();
  ButtonLeave->SetActive(ServerWait::CanLeave());
}
void SimpleLoadingMenu::HandleSafeChoice() { ServerWait::Leave(); }

void InGameLoading::Init(const MenuParams&) {
  Tweens::Kill(img.Get());
  img->alpha = 1;
  GameManager::I->inRunIngameLoading = true;
  if (const RollixController* session = RollixController::I; session && session->levelConfig) {
    scenery->sprite = session->background->sprite;
    scenery->Get<WideScene>()->SetSide(session->background->Get<WideScene>()->side);
    if (Res<Sprite> view = Resources::Load<Sprite>("Worlds/" + session->levelConfig->customBg + "_Title")) world->sprite = view;
    world->color = session->background->color;
    levelText->SetTerm("LevelNumber", {{"LevelView", std::to_string(PuzzleState::LevelView(session->LevelIndex))}});
  }
  StartRoutine(CRLeave());
}

// The scenery lies where the level has it.
void InGameLoading::Update() {
  const RollixController* session = RollixController::I;
  if (!session || !scenery->sprite) return;
  float scale = object->Size().y / session->MainCamera->WorldSize().y;
  scenery->color = session->background->color;
  Rect ground = session->background->Bounds();
  scenery->object->SetSize(ground.Size() * scale);
  scenery->object->SetAnchoredPosition((ground.Center() - Vec2(session->MainCamera->object->Position())) * scale);
}

Routine InGameLoading::CRLeave() {
  constexpr double READING = 0.45;
  co_await NextFrame();  // loading took its time
  co_await RealSeconds(READING);
  Pop();
}

void InGameLoading::Pop() { StartRoutine(CRFade()); }

// Counts the time by itself: whoever ends all tweens must not leave the cover standing.
Routine InGameLoading::CRFade() {
  constexpr float FADE = 0.2f;
  GameManager::I->inRunIngameLoading = false;  // what comes next begins below it
  Tweens::Fade(img, 0, FADE).SetEase(eEase::Linear).SetRealTime();
  co_await RealSeconds(double(FADE));
  BaseUIMenu::Pop();
}

void InGameLoading::OnDisable() {
  if (GameManager::I) GameManager::I->inRunIngameLoading = false;
  scenery->sprite = {};  // large, and each world has its own
  scenery->Get<WideScene>()->SetSide("");
}

Routine RunLoadingText::CRRun() {
  std::string text = Terms::Get("Loading_Name");
  loadingText->SetText(text);
  co_await RealSeconds(double(waitStepLoadText));
  for (size_t dots = 1;; dots = dots % 3 + 1) {
    loadingText->SetText(text + std::string(dots, '.'));
    co_await RealSeconds(double(waitStepLoadText));
  }
}
