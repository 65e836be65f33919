/*
 * Plays a show after certain wins: figures enter one by one, each does a trick, and they leave,
 * under fireworks and a darkened field. OnWin starts CRShow, which a tap replaces with CRLeave;
 * both finish in End. While the show runs, inShowTargetClear is set on ShowPopupController, and
 * Clear takes it back, also when the component is disabled. Figures and sky come from a pool and
 * are remembered until they are returned to it.
 */
#include "gameplay/interface/Parade.h"

#include "engine/animation/Skeleton.h"
#include "engine/animation/Tween.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/ui/Label.h"
#include "framework/sound/SoundController.h"
#include "framework/ui/SelfFade.h"
#include "gameplay/balls/BaseBoss.h"
#include "gameplay/balls/CoreGameSound.h"
#include "gameplay/interface/ShowPopupController.h"
#include "gameplay/session/CoreGame.h"
#include "gameplay/session/LevelConfig.h"
#include "gameplay/session/LevelEvents.h"
#include "gameplay/session/LevelStatus.h"
#include "gameplay/session/RollixGlobalConfig.h"
#include "player/TestPlay.h"

FIELDS_OF(ParadeInfo, level, title, text, cast)
FIELDS_OF(Parade, parades, stage, title, text, fireworks, night)
METHODS_OF(Parade, OnTap)

void Parade::OnEnable() { Listen(LevelEvents::OnWin, &Parade::OnWin); }
void Parade::OnDisable() {
  if (stage) stage->SetActive(false);
  Clear();
  EndNight();
}

void Parade::OnWin() {
  const LevelStatus& session = LevelStatus::Now();
  auto show = std::ranges::find(parades, session.LevelIndex, &ParadeInfo::level);
  bool isOnMap = ShowPopupController::I->playedIn == PuzzleState::ePlayingMode::Normal;
  if (show == parades.end() || !isOnMap || !ShowPopupController::I->won.isFirst || TestPlay::On()) return;
  // End has to come before the flags are set and the routine starts, since its Clear resets the
  // one and stops the other.
  End();
  isRunning = ShowPopupController::I->inShowTargetClear = true;
  SoundController::I->RaiseMusic();
  running = StartRoutine(CRShow(*show));
}

// `show` is taken by value, so the coroutine keeps its own copy across the waits. With seven
// figures it lasts 7 * 0.3 + 2.4 + 7 * 0.12 + 2.6 + 0.9 = 8.84 seconds.
Routine Parade::CRShow(ParadeInfo show) {
  constexpr float NEXT = 0.3f, LONGEST_ENTRY = 2.4f, WAVE = 0.12f, TRICK = 2.6f, EXIT = 0.9f, DARK = 0.72f;
  title->SetTerm(show.title);
  text->SetTerm(show.text);
  stage->SetActive(true);
  CoreGameSoundExt::PlaySound("CompleteDecor");
  if (night) {
    // The sky of an earlier show may still be fading out. It goes back to the pool before `sky` is
    // overwritten.
    EndNight();
    sky = GamePoolManager::OtherPool()->Spawn(night, Vec3());
    auto* dark = sky->Get<SpriteRenderer>();
    dark->color.a = 0;
    Tweens::Fade(dark, DARK, NEXT * 2);
  }
  LightFireworks();
  std::vector<Ref<Skeleton>> figures;
  for (size_t i = 0; i < show.cast.size(); i++) {
    // A figure that can't be shown is left out of the later steps, but its pause remains.
    if (Skeleton* figure = Enter(show.cast[i], i, show.cast.size())) figures.push_back(figure);
    co_await Seconds(NEXT);
  }
  co_await Seconds(LONGEST_ENTRY);
  LightFireworks();
  for (const Ref<Skeleton>& figure : figures) {  // each does what he is known for
    figure->Play(BaseBoss::shoot);
    co_await Seconds(WAVE);
  }
  co_await Seconds(TRICK);
  for (const Ref<Skeleton>& figure : figures) figure->Play(BaseBoss::escape);
  co_await Seconds(EXIT);
  End();
}

// Its rockets burst as long as three strings of crackers.
void Parade::LightFireworks() {
  if (!fireworks) return;
  rockets = GamePoolManager::SpawnFx(fireworks, {});
  for (float delay : {0.05f, 1.1f, 1.8f})
    Tweens::DelayedCall(delay, Do(this, [this] {
      // PutOutFireworks sets `rockets` to null, which also silences the crackers that are still
      // due.
      if (rockets) SoundController::I->PlaySound(eSoundInfoType::item_firecracker);
    }));
}

// What has burst still falls.
void Parade::PutOutFireworks() {
  if (rockets)
    for (ParticleSystem* rocket : rockets->GetAllInChildren<ParticleSystem>()) rocket->Stop();
  rockets = nullptr;
}

// In rows, in the upper part of the field: the gun stands below.
Skeleton* Parade::Enter(BossStyle who, size_t index, size_t count) {
  // Seven figures stand in 3 columns with a step of 5 / 3 = 1.67. Index 6 is alone in row 2, so
  // inRow is 1, x is 0 and y is 2.35 - 2 * 1.67 = -0.98. Its scale is 1.67 / 1.75 = 0.95 of the
  // usual. Place and scale are multiplied by the camera's scale, so the rows fill the same part of
  // the view in each level.
  constexpr float WIDTH = 5, HIGHEST = 2.35f, HIGHER = 2.75f, USUAL = 1.75f;  // with a fourth row
  const Ref<Object>* kind = RollixGlobalConfig::I->bossDict.Find(who);
  if (!kind || !*kind) return nullptr;
  size_t columns = count <= 4 ? 2 : count <= 9 ? 3 : 4, row = index / columns, inRow = std::min(columns, count - row * columns);
  float zoom = LevelStatus::Now().levelConfig->cameraScale, step = std::min(WIDTH / float(columns), 2.0f),
        x = (float(index % columns) - float(inRow - 1) / 2) * step,
        y = (count > columns * 3 ? HIGHER : HIGHEST) - float(row) * step;
  Object* shown = GamePoolManager::OtherPool()->Spawn(*kind, Vec3(x, y, 0) * zoom);
  shown->SetLocalScale((*kind)->LocalScale() * (std::min(step / USUAL, 1.0f) * zoom));
  cast.push_back(shown);
  Skeleton* figure = shown->Get<BaseBoss>()->figure;
  figure->SetActive(true);
  // The object comes from a pool and may have been used before, so animation and pose are reset
  // before the entry.
  figure->ClearAll();
  figure->SetToSetupPose();
  figure->Play(BaseBoss::In);
  CoreGameSoundExt::PlaySound("flagAppear");
  return figure;
}

// Who is still tapping away what came before sees at least that they come.
void Parade::OnTap() {
  constexpr size_t SEEN = 4;
  // A tap counts once four figures have been spawned, and only the first one: while CRLeave runs,
  // others are ignored.
  if (cast.size() < SEEN || leaving.Running()) return;
  running.Stop();
  leaving = StartRoutine(CRLeave());
}

Routine Parade::CRLeave() {
  constexpr float SECONDS = 0.25f;
  SelfFade::Turn(stage, false);
  PutOutFireworks();
  for (const Ref<Object>& each : cast)
    if (each) Tweens::Scale(each, 0, SECONDS).SetEase(eEase::InBack);
  co_await Seconds(SECONDS);
  End();
}

// Until the stars of the result have been heard.
void Parade::End() {
  constexpr float DAWN = 0.35f;  // as the dark behind the result comes
  // This has to be asked before Clear, which resets isRunning.
  if (isRunning) SoundController::I->HushMusic();
  SelfFade::Turn(stage, false);
  Clear();
  if (sky) Tweens::Fade(sky->Get<SpriteRenderer>(), 0, DAWN).OnComplete(Do(this, [this] { EndNight(); }));
}

void Parade::EndNight() {
  if (sky && GamePoolManager::IsInstanceValid()) GamePoolManager::OtherPool()->Despawn(sky);
  sky = nullptr;
}

void Parade::Clear() {
  running.Stop();
  leaving.Stop();
  PutOutFireworks();
  if (!cast.empty() && GamePoolManager::IsInstanceValid())
    for (const Ref<Object>& each : cast)
      if (each) GamePoolManager::OtherPool()->Despawn(each);
  cast.clear();
  // Only a show that was running takes the flag back, so a mere disabling leaves inShowTargetClear
  // as it is.
  if (std::exchange(isRunning, false)) ShowPopupController::I->inShowTargetClear = false;
}
