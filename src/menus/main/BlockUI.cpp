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
  const bool isButtonOnTop = CanvasManager::IsSpecificUIShown("ButtonQuickPlayUI");
  if (isButtonOnTop) object->SetSiblingIndex(object->SiblingIndex() - 1);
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
  const bool isForBubble = bool(initParams);
  button->getButton()->SetInteractable(isForBubble);
  waiting->SetActive(!isForBubble);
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

// The scenery lies exactly where it lies in the level below, so that nothing jumps when this cover fades.
void InGameLoading::Update() {
  const RollixController* session = RollixController::I;
  if (!session || !scenery->sprite) return;
  const float uiUnitsPerWorldUnit = object->Size().y / session->MainCamera->WorldSize().y;
  const Rect ground = session->background->Bounds();
  scenery->color = session->background->color;
  scenery->object->SetSize(ground.Size() * uiUnitsPerWorldUnit);
  const Vec2 fromCamera = ground.Center() - Vec2(session->MainCamera->object->Position());
  scenery->object->SetAnchoredPosition(fromCamera * uiUnitsPerWorldUnit);
}

Routine InGameLoading::CRLeave() {
  constexpr double READING_SECONDS = 0.45;
  co_await NextFrame();  // Loading makes the first frame long, which must not count.
  co_await RealSeconds(READING_SECONDS);
  Pop();
}

void InGameLoading::Pop() { StartRoutine(CRFade()); }

// Doesn't wait for the tween: if somebody ended all tweens, the cover would stay for ever.
Routine InGameLoading::CRFade() {
  constexpr float FADING_SECONDS = 0.2f;
  GameManager::I->inRunIngameLoading = false;  // The level may begin now.
  Tweens::Fade(img, 0, FADING_SECONDS).SetEase(eEase::Linear).SetRealTime();
  co_await RealSeconds(double(FADING_SECONDS));
  BaseUIMenu::Pop();
}

void InGameLoading::OnDisable() {
  if (GameManager::I) GameManager::I->inRunIngameLoading = false;
  scenery->sprite = {};  // The picture is large, and another world has another one: don't keep it in memory.
  scenery->Get<WideScene>()->SetSide("");
}

Routine RunLoadingText::CRRun() {
  std::string text = Terms::Get("Loading_Name");
  loadingText->SetText(text);
  co_await RealSeconds(double(waitStepLoadText));
  while (true) {
    for (const char* dots : {".", "..", "..."}) {
      loadingText->SetText(text + dots);
      co_await RealSeconds(double(waitStepLoadText));
    }
  }
}
