// FlyPopup.cpp: the flights that a popup carries, the steps that wait for them, and the way that each piece flies.
#include "menus/popups/FlyPopup.h"

#include "engine/core/Random.h"
#include "engine/scene/Pool.h"
#include "engine/ui/Canvas.h"
#include "framework/ui/BaseMenu.h"
#include "framework/ui/CanvasManager.h"

FIELDS_OF(FlyConfig, randomX, randomY, moveToTargetEase, moveToTargetTime, moveDownSpeed, moveDownEase, targetScale)
FIELDS_OF(FlyPopup, maxCoin, Optional(pool), Optional(piece), config)

static Vec2 screenOfFlight;  // the size of the screen when the latest flight began

static float RandomBetween(float a, float b) { return Random::Engine().Range(a, b); }
static float RandomBetween(Vec2 range) { return RandomBetween(range.x, range.y); }

// ---- Flights and their steps

void FlyPopup::Flight::Reach(size_t count) {
  while (next < std::min(count, steps.size())) {
    const Action<> step = steps[next];
    next++;  // Counted before it runs, since the step may end the flight.
    step();
  }
}

BaseUIMenu* FlyPopup::OpenFor(const char* identifier, bool isForceDisableBg) {
  BaseUIMenu* open = CanvasManager::IsSpecificUIShown(identifier);
  if (open) return open;
  ShowOptions options;
  options.isShowBlackUI = options.isPlaySound = false;
  options.isForceDisableBg = isForceDisableBg;
  return BaseMenu::Show(identifier, {}, options);
}

FlyPopup::FlightRef FlyPopup::Begin(std::vector<Action<>> steps) {
  auto flight = std::make_shared<Flight>();
  flight->steps = std::move(steps);
  flights.push_back(flight);
  screenOfFlight = object->Size();
  return flight;
}

void FlyPopup::Skip(const std::vector<Action<>>& steps) {
  for (const Action<>& step : steps) step();
}

void FlyPopup::End(const FlightRef& flight, float delay) {
  if (delay > 0) {
    Tweens::DelayedCall(delay, Do(this, [=, this] { End(flight); }));
    return;
  }
  const bool wasFlying = std::erase(flights, flight) > 0;
  if (!wasFlying) return;
  if (flights.empty()) CloseQuietly();
  flight->Reach(flight->steps.size());
}

void FlyPopup::CloseQuietly() { BaseMenu::Hide(UIIdentifier, {.isUpdateSiblingBlackUI = false, .isPlaySound = false}); }

void FlyPopup::EndAll() {
  std::vector<Ref<FlyPopup>> open;  // A list of its own, since closing changes the one of CanvasManager.
  for (BaseUIMenu* menu : CanvasManager::GetAllOpenedUI()) {
    auto* popup = dynamic_cast<FlyPopup*>(menu);
    if (popup && !popup->IsClosing()) open.push_back(popup);
  }
  for (const Ref<FlyPopup>& popup : open)
    if (popup) popup->CloseQuietly();
}

// If the window has changed its shape, the counters are elsewhere now, so the flights end.
void FlyPopup::OnRectChange() {
  if (!IsClosing() && object->Size() != screenOfFlight) CloseQuietly();
}

void FlyPopup::OnDisable() {
  shown--;
  if (pool) {
    for (Object* flying : pool->Spawned()) Tweens::Kill(flying);  // Otherwise they would land unseen, but with their sounds.
    pool->DespawnAll();
  }
  if (flights.empty()) return;
  RunStepsLater(flights);
  flights.clear();
}

Task<> FlyPopup::RunStepsLater(std::vector<FlightRef> ended) {
  co_await NextFrame();
  for (const FlightRef& flight : ended) flight->Reach(flight->steps.size());
}

// ---- Pieces

void FlyPopup::Bump(Object* target) {
  constexpr float SECONDS = 0.25f;
  // One name for each target: a new bump replaces only an earlier one of the same target.
  const std::string id = "bump " + std::to_string(target->GetHandle().slot);
  Tweens::Kill(id);
  target->SetExtraScale(1.12f);
  Tweens::Field<&Object::ExtraScale, &Object::SetExtraScale>(target, 1, SECONDS).SetEase(eEase::OutBack).SetRealTime().SetId(id);
}

void FlyPopup::Fly(int count, const std::vector<Vec3>& starts, Vec3 end, bool isHalfCurve, Action<int> onLanded) {
  constexpr float SCATTER = 0.3f, SIZE_OF_PIECE = 60;  // Pieces start up to 0.3 of their size beside the common place.
  const bool isScattered = starts.size() == 1;
  for (int i = 0; i < count; i++) {
    Object* flying = pool->Spawn(piece, pool->object);
    Tweens::Kill(flying);
    flying->SetPosition(starts[isScattered ? 0 : size_t(i)]);
    if (isScattered) {
      const float y = RandomBetween(-SCATTER, SCATTER) * SIZE_OF_PIECE;
      const float x = RandomBetween(-SCATTER, SCATTER) * SIZE_OF_PIECE;
      flying->SetLocalPosition(flying->LocalPosition() + Vec3(x, y, 0));
    }
    FlyPiece(i, count, flying, end, isHalfCurve, onLanded);
  }
}

// Two movements follow each other: the piece swings out to a side, and before it would slowly reach the target, it dives
// there.
void FlyPopup::FlyPiece(int index, int count, Object* flying, Vec3 end, bool isHalfCurve, const Action<int>& onLanded) {
  constexpr float APPEARING_SECONDS = 0.25f;
  const float delay = (RandomBetween(0.05f, 0.1f) + 0.05f) * float(index);
  flying->SetLocalScale(0.5f);
  Tweens::Scale(flying, config.targetScale, APPEARING_SECONDS).SetEase(eEase::Linear).SetDelay(delay).SetRealTime();
  if (auto* group = flying->Get<CanvasGroup>()) {
    group->alpha = 0;
    Tweens::Kill(group);
    Tweens::Fade(group, 1, APPEARING_SECONDS).SetEase(eEase::Linear).SetDelay(delay).SetRealTime();
  }

  const float side = index % 2 == 0 || isHalfCurve ? 1.0f : -1.0f;
  const float up = RandomBetween(config.randomY);
  const Vec3 farthest = flying->LocalPosition() + Vec3(side * RandomBetween(config.randomX), up, 0);
  const Vec3 target = pool->object->ToLocal(end);
  Tween swing = Tweens::PathLocal(flying, {farthest, target}, config.moveDownSpeed)
                    .SetSpeedBased()
                    .SetEase(config.moveDownEase)
                    .SetDelay(delay)
                    .SetRealTime();

  // The pieces dive one after another. The more there are, the later the first one does.
  constexpr float SECONDS_UNTIL_DIVE = 0.5f, SECONDS_BETWEEN_DIVES = 0.07f, LATER_PER_PIECE = 0.035f;
  constexpr float LONGER_PER_PIECE = 0.015f;  // Later pieces dive a little more slowly.
  Tweens::Move(flying, end, config.moveToTargetTime + LONGER_PER_PIECE * float(index))
      .SetEase(config.moveToTargetEase)
      .SetDelay(SECONDS_BETWEEN_DIVES * float(index) + LATER_PER_PIECE * float(count - 1) + SECONDS_UNTIL_DIVE)
      .SetRealTime()
      .OnStart(Do(this, [swing] {
    swing.Kill();
  })).OnComplete(Do(this, [=, this, landed = Ref<Object>(flying)] {
    if (landed) pool->Despawn(landed);
    onLanded(index);
  }));
}
