#include "menus/map/InGameLoading.h"

#include "engine/data/Resources.h"
#include "engine/pictures/Sprite.h"
#include "engine/render/Camera.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/tweens/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "framework/screen/WideScene.h"
#include "level/config/LevelConfig.h"
#include "level/session/RollixController.h"
#include "player/levels/PuzzleState.h"
#include "startup/GameManager.h"

FIELDS_OF(InGameLoading, img, scenery, world, levelText)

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
