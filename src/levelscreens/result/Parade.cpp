// Parade.cpp: the bosses of the journey come back and bow.
#include "levelscreens/result/Parade.h"

#include "engine/animation/Skeleton.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/tweens/Tween.h"
#include "engine/ui/Label.h"
#include "framework/menus/SelfFade.h"
#include "framework/sound/SoundController.h"
#include "level/bosses/BaseBoss.h"
#include "level/config/LevelConfig.h"
#include "level/config/RollixGlobalConfig.h"
#include "level/effects/CoreGameSound.h"
#include "level/session/CoreGame.h"
#include "level/session/LevelEvents.h"
#include "level/session/LevelStatus.h"
#include "levelscreens/result/ShowPopupController.h"
#include "levelscreens/result/WonLevel.h"
#include "player/levels/TestPlay.h"

FIELDS_OF(ParadeInfo, level, title, text, cast)
FIELDS_OF(Parade, parades, stage, title, text, fireworks, night)
METHODS_OF(Parade, OnTap)

void Parade::OnEnable() { Listen(LevelEvents::OnWin, &Parade::OnWin); }

void Parade::OnDisable() {
  if (stage) stage->SetActive(false);
  SendCastAway();
  EndNight();
}

void Parade::OnWin() {
  const auto show = std::ranges::find(parades, LevelStatus::Now().LevelIndex, &ParadeInfo::level);
  const bool isOnMap = ShowPopupController::I->playedIn == PuzzleState::ePlayingMode::Normal;
  const bool isFirstWin = WonLevel::Latest().isFirst;
  if (show == parades.end() || !isOnMap || !isFirstWin || TestPlay::On()) return;
  End();
  isRunning = true;
  ShowPopupController::I->inShowTargetClear = true;
  SoundController::I->music->Raise();
  running = StartRoutine(CRShow(*show));
}

Routine Parade::CRShow(ParadeInfo show) {
  constexpr float SECONDS_BETWEEN_ENTRIES = 0.3f, SECONDS_OF_LONGEST_ENTRY = 2.4f;
  constexpr float SECONDS_BETWEEN_ATTACKS = 0.12f, SECONDS_OF_ATTACK = 2.6f, SECONDS_OF_EXIT = 0.9f;
  title->SetTerm(show.title);
  text->SetTerm(show.text);
  stage->SetActive(true);
  CoreGameSoundExt::PlaySound("CompleteDecor");
  BeginNight();
  LightFireworks();

  std::vector<Ref<Skeleton>> figures;
  for (size_t i = 0; i < show.cast.size(); i++) {
    Skeleton* figure = Enter(show.cast[i], i, show.cast.size());
    if (figure) figures.push_back(figure);
    co_await Seconds(SECONDS_BETWEEN_ENTRIES);
  }
  co_await Seconds(SECONDS_OF_LONGEST_ENTRY);

  // Each boss shows the attack that the player knows.
  LightFireworks();
  for (const Ref<Skeleton>& figure : figures) {
    figure->Play(BaseBoss::shoot);
    co_await Seconds(SECONDS_BETWEEN_ATTACKS);
  }
  co_await Seconds(SECONDS_OF_ATTACK);

  for (const Ref<Skeleton>& figure : figures) figure->Play(BaseBoss::escape);
  co_await Seconds(SECONDS_OF_EXIT);
  End();
}

void Parade::BeginNight() {
  constexpr float DARKNESS = 0.72f, SECONDS = 0.6f;
  if (!night) return;
  EndNight();
  sky = GamePoolManager::OtherPool()->Spawn(night, Vec3());
  auto* dark = sky->Get<SpriteRenderer>();
  dark->color.a = 0;
  Tweens::Fade(dark, DARKNESS, SECONDS);
}

// The sound of a string of crackers is heard three times, as long as the rockets burst.
void Parade::LightFireworks() {
  if (!fireworks) return;
  rockets = GamePoolManager::SpawnFx(fireworks, {});
  for (float delay : {0.05f, 1.1f, 1.8f})
    Tweens::DelayedCall(delay, Do(this, [this] {
      if (rockets) SoundController::I->PlaySound(eSoundInfoType::item_firecracker);
    }));
}

// No new rockets rise. Sparks that are in the air still fall.
void Parade::PutOutFireworks() {
  if (!rockets) return;
  for (ParticleSystem* rocket : rockets->GetAllInChildren<ParticleSystem>()) rocket->Stop();
  rockets = nullptr;
}

// The bosses stand in rows in the upper part of the level, above the gun. Returns the place of one of them.
Parade::StagePlace Parade::PlaceInRows(size_t index, size_t count) {
  constexpr float WIDTH = 5, LARGEST_STEP = 2, USUAL_STEP = 1.75f;
  constexpr float TOP = 2.35f, TOP_WITH_FOUR_ROWS = 2.75f;
  size_t columns = 2;
  if (count > 4) columns = 3;
  if (count > 9) columns = 4;
  const size_t row = index / columns;
  const size_t countInRow = std::min(columns, count - row * columns);  // The last row may be shorter.
  const bool hasFourRows = count > columns * 3;
  const float step = std::min(WIDTH / float(columns), LARGEST_STEP);
  const float x = (float(index % columns) - float(countInRow - 1) / 2) * step;
  const float y = (hasFourRows ? TOP_WITH_FOUR_ROWS : TOP) - float(row) * step;
  return {.place = {x, y}, .scale = std::min(step / USUAL_STEP, 1.0f)};
}

Skeleton* Parade::Enter(BossStyle boss, size_t index, size_t count) {
  const Ref<Object>* original = RollixGlobalConfig::I->bossDict.Find(boss);
  if (!original || !*original) return nullptr;
  const StagePlace stagePlace = PlaceInRows(index, count);
  const float zoom = LevelStatus::Now().levelConfig->cameraScale;
  Object* shown = GamePoolManager::OtherPool()->Spawn(*original, Vec3(stagePlace.place) * zoom);
  shown->SetLocalScale((*original)->LocalScale() * (stagePlace.scale * zoom));
  cast.push_back(shown);
  Skeleton* figure = shown->Get<BaseBoss>()->figure;
  figure->SetActive(true);
  figure->ClearAll();
  figure->SetToSetupPose();
  figure->Play(BaseBoss::In);
  CoreGameSoundExt::PlaySound("flagAppear");
  return figure;
}

// ---- Its end

// The player may still be tapping to skip the closing show of the level. These taps don't count: four bosses must have
// appeared first.
void Parade::OnTap() {
  constexpr size_t FEWEST_SEEN = 4;
  if (cast.size() < FEWEST_SEEN || leaving.Running()) return;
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

void Parade::End() {
  constexpr float SECONDS_OF_DAWN = 0.35f;  // So long the dark layer behind the result takes to appear.
  if (isRunning) SoundController::I->music->Hush();  // so that the sounds of the result's stars are heard
  SelfFade::Turn(stage, false);
  SendCastAway();
  if (sky) Tweens::Fade(sky->Get<SpriteRenderer>(), 0, SECONDS_OF_DAWN).OnComplete(Do(this, [this] { EndNight(); }));
}

void Parade::EndNight() {
  if (sky && GamePoolManager::IsInstanceValid()) GamePoolManager::OtherPool()->Despawn(sky);
  sky = nullptr;
}

// Nobody is on the stage any more, so the result may come.
void Parade::SendCastAway() {
  running.Stop();
  leaving.Stop();
  PutOutFireworks();
  if (!cast.empty() && GamePoolManager::IsInstanceValid())
    for (const Ref<Object>& each : cast)
      if (each) GamePoolManager::OtherPool()->Despawn(each);
  cast.clear();
  if (isRunning) ShowPopupController::I->inShowTargetClear = false;
  isRunning = false;
}
