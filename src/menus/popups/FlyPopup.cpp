#include "menus/popups/FlyPopup.h"

#include "engine/core/Random.h"
#include "engine/scene/Pool.h"
#include "engine/ui/Canvas.h"
#include "framework/ui/BaseMenu.h"
#include "framework/ui/CanvasManager.h"

FIELDS_OF(FlyConfig, randomX, randomY, moveToTargetEase, moveToTargetTime, moveDownSpeed, moveDownEase, targetScale)
FIELDS_OF(FlyPopup, maxCoin, Optional(pool), Optional(piece), config)

static Vec2 flightRoom;  // the screen, as the latest flight began

static float Between(float a, float b) { return Random::Engine().Range(a, b); }
static float Between(Vec2 range) { return Between(range.x, range.y); }

// ---- Flights and who waits for them

void FlyPopup::Flight::Reach(size_t count) {
  while (next < std::min(count, steps.size())) {
    Action<> step = steps[next++];
    step();
  }
}

BaseUIMenu* FlyPopup::OpenFor(const char* identifier, bool isForceDisableBg) {
  ShowOptions options;
  options.isShowBlackUI = options.isPlaySound = false;
  options.isForceDisableBg = isForceDisableBg;
  BaseUIMenu* open = CanvasManager::IsSpecificUIShown(identifier);
  return open ? open : BaseMenu::Show(identifier, {}, options);
}

FlyPopup::FlightRef FlyPopup::Begin(std::vector<Action<>> steps) {
  auto flight = std::make_shared<Flight>();
  flight->steps = std::move(steps);
  flights.push_back(flight);
  flightRoom = object->Size();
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
  if (!std::erase(flights, flight)) return;  // settled already
  if (flights.empty()) BaseMenu::Hide(UIIdentifier, {.isUpdateSiblingBlackUI = false, .isPlaySound = false});
  flight->Reach(flight->steps.size());
}

void FlyPopup::EndAll() {
  std::vector<std::string> open;
  for (const BaseUIMenu* menu : CanvasManager::GetAllOpenedUI())
    if (dynamic_cast<const FlyPopup*>(menu) && !menu->IsClosing()) open.push_back(menu->UIIdentifier);
  for (const std::string& identifier : open) BaseMenu::Hide(identifier, {.isUpdateSiblingBlackUI = false, .isPlaySound = false});
}

// The window has another shape, and what they fly to is elsewhere.
void FlyPopup::OnRectChange() {
  if (!IsClosing() && object->Size() != flightRoom)
    BaseMenu::Hide(UIIdentifier, {.isUpdateSiblingBlackUI = false, .isPlaySound = false});
}

void FlyPopup::OnDisable() {
  shown--;
  if (pool) {
    for (Object* each : pool->Spawned()) Tweens::Kill(each);  // else they would land unseen, and be heard
    pool->DespawnAll();
  }
  if (!flights.empty()) SettleLater(std::exchange(flights, {}));
}

Task<> FlyPopup::SettleLater(std::vector<FlightRef> left) {
  co_await NextFrame();
  for (const FlightRef& flight : left) flight->Reach(flight->steps.size());
}

// ---- Pieces

void FlyPopup::Bump(Object* target) {
  Tweens::Kill(std::string("bump"));
  target->SetExtraScale(1.12f);
  Tweens::Field<&Object::ExtraScale, &Object::SetExtraScale>(target, 1, 0.25f).SetEase(eEase::OutBack).SetRealTime().SetId("bump");
}

void FlyPopup::Fly(int count, const std::vector<Vec3>& starts, Vec3 end, bool isHalfCurve, Action<int> onLanded) {
  for (int i = 0; i < count; i++) {
    Object* each = pool->Spawn(piece, pool->object);
    Tweens::Kill(each);
    bool scatter = starts.size() == 1;
    each->SetPosition(starts[scatter ? 0 : size_t(i)]);
    if (scatter) {
      float y = Between(-0.3f, 0.3f) * 60;
      each->SetLocalPosition(each->LocalPosition() + Vec3(Between(-0.3f, 0.3f) * 60, y, 0));
    }
    each->SetLocalScale(0.5f);
    float delay = (Between(0.05f, 0.1f) + 0.05f) * float(i);
    Tweens::Scale(each, config.targetScale, 0.25f).SetEase(eEase::Linear).SetDelay(delay).SetRealTime();
    if (auto* group = each->Get<CanvasGroup>()) {
      group->alpha = 0;
      Tweens::Kill(group);
      Tweens::Fade(group, 1, 0.25f).SetEase(eEase::Linear).SetDelay(delay).SetRealTime();
    }

    Vec3 start = each->LocalPosition();
    float side = i % 2 == 0 || isHalfCurve ? 1.0f : -1.0f;
    float up = Between(config.randomY);
    Vec3 out = start + Vec3(side * Between(config.randomX), up, 0);
    Vec3 target = pool->object->ToLocal(end);
    Tween swing = Tweens::PathLocal(each, {out, target}, config.moveDownSpeed)
                      .SetSpeedBased()
                      .SetEase(config.moveDownEase)
                      .SetDelay(delay)
                      .SetRealTime();
    Tweens::Move(each, end, config.moveToTargetTime + 0.015f * float(i))
        .SetEase(config.moveToTargetEase)
        .SetDelay(0.07f * float(i) + 0.035f * float(count - 1) + 0.5f)
        .SetRealTime()
        .OnStart(Do(this, [swing] {
      swing.Kill();
    })).OnComplete(Do(this, [=, this, landed = Ref<Object>(each)] {
      if (landed) pool->Despawn(landed);
      onLanded(i);
    }));
  }
}
